#pragma once
#include <map>
#include <optional>
#include <set>
#include <string>

#include "engine/camera/Camera.h"
#include "tools/pack/Documents.h"
#include "tools/pack/Sources.h"

namespace Pack {

/// Takes the pictures of scenes and templates that the content asks for:
///
///     pictures:
///       tile: {of: minigolf, size: [344, 272], from: TilePlace}
///       hat: {of: Hat, size: [200, 200]}
///
/// The interface is not on them, and of what moves only what the engine moves by itself. A picture is taken anew when
/// anything that can be seen on it has changed; after a change of the drawing code, delete the folder `cache`.
class Photographer {
public:
    using Thing = Engine::BundleFile::Thing;

    Photographer(const Sources& sources, Documents& documents, std::string cache, Faults& faults)
        : _sources(sources), _documents(documents), _cache(std::move(cache)), _faults(faults) {}

    /// Whether this is a picture to be taken.
    static bool IsWanted(const Declared& declared);
    std::optional<Thing> Take(const Declared& declared);

private:
    struct Order {
        /// The scene or template.
        const Declared* subject;
        bool clear;
        Engine::Int2 size;
        std::string from;
        /// Unless told, solid things are seen a little from above and aside, and what is as thin as paper from the front.
        std::optional<Engine::Vec2> turn;
        float seconds;
        /// The point that is placed, in parts of the picture.
        Engine::Vec2 pivot;
    };
    /// A thing as it is packed, and the folder that it is found in.
    struct Packed {
        std::string folder;
        Thing thing;
        Engine::Json document;
    };

    std::optional<Order> Read(const Declared& declared);
    const Packed* Find(const std::string& kind, const std::string& fullName, const std::string& fromFolder);
    /// The subject and all that it refers to.
    std::vector<const Packed*> Gather(const Declared& subject);
    Engine::Picture Draw(const Order& order, const std::vector<const Packed*>& things) const;
    static void LookAt(Engine::Camera& camera, const Engine::Scene& scene, std::optional<Engine::Vec2> turn);

    const Sources& _sources;
    Documents& _documents;
    std::string _cache;
    Faults& _faults;
    /// By kind and full name.
    std::map<std::pair<std::string, std::string>, Packed> _packed;
    std::map<std::pair<std::string, bool>, Parcel> _parcels;
    /// Pictures that were taken because others show them.
    std::set<std::string> _shown;
};

}
