/*
 * Makes pictures by drawing a scene or template with the engine itself. Take reads the order,
 * gathers the subject with all that it names, and looks for a finished file under a digest of
 * everything that went in; only when there is none does Draw open the things as bundles, run the
 * world for a while and let a camera draw. Find packs single things on demand and keeps them, and
 * may come back to Take when a subject shows another drawn picture. Faults in the description are
 * reported, and exceptions while drawing become faults too.
 */
#include "tools/pack/Photographer.h"

#include <filesystem>
#include <fstream>

#include "engine/animation/Animate.h"
#include "engine/content/Library.h"
#include "engine/content/ObjectBuilder.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SceneShaders.h"
#include "engine/maths/Rotation.h"
#include "engine/object/SceneEnd.h"
#include "engine/random/Digest.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace fs = std::filesystem;

namespace Pack {

using namespace Engine;

namespace {

/// What the designer may say beside `of`.
const std::vector<std::string> words = {"of", "size", "from", "turn", "clear", "seconds", "pivot"};

/// What a picture shows is the work of these; a game that runs would ask for its server.
bool IsSeen(const Component& component) {
    if (dynamic_cast<const Renderer*>(&component)) return true;
    auto* type = Type::Of(component);
    auto name = type ? type->fullName : std::string();
    // The search starts at 7, just behind "Engine.", so Engine.A counts as seen while Engine.A.B
    // does not. A component without a known type has an empty name and goes, unless it is a
    // Renderer.
    return (name.starts_with("Engine.") && name.find('.', 7) == name.npos) || name.starts_with("Kelvex.Utils.Splines.");
}

void KeepWhatIsSeen(SceneObject& object) {
    // An object with a canvas is switched off with all below it, so its children need no look.
    if (object.Find<Canvas>()) return object.SetActive(false);
    for (int i = 0; i < object.ComponentCount(); ++i)
        if (!IsSeen(object.ComponentAt(i))) Destroy(object.ComponentAt(i));
    for (int i = 0; i < object.ChildCount(); ++i) KeepWhatIsSeen(object.Child(i));
}

}

bool Photographer::IsWanted(const Declared& declared) {
    return declared.kind == "picture" && declared.node.IsMap() && declared.node.Find("of");
}

std::optional<Photographer::Thing> Photographer::Take(const Declared& declared) {
    auto order = Read(declared);
    if (!order) return {};
    auto things = Gather(*order->subject);
    // Any fault will do, even one from another folder: PackContent drops the whole round then, so
    // drawing would be wasted time.
    if (!_faults.IsEmpty()) return {};

    // Other when anything is that can be seen.
    std::string print = std::string(order->clear ? "2 " : "3 ") + Shaders::common + Shaders::toyVertex + Shaders::toyFragment +
                        Shaders::skyFragment + declared.node.ToJson().dump();
    // The digest of each thing goes in, so a change in a template deep inside the subject leads to
    // a new file. The name of the picture is left out, and two pictures with equal descriptions
    // and things share one file.
    for (auto* packed : things) print += Sha256(packed->thing.bytes + packed->thing.options.dump());
    auto file = _cache + "/photo-" + Sha256(print).substr(0, 32);
    Thing picture{declared.name, "picture", {{"area", {0, 0, order->size.x, order->size.y}}}, ""};
    picture.options["pivot"] = {order->pivot.x, order->pivot.y};
    if (fs::exists(file)) {
        picture.bytes = ReadWhole(file);
        return picture;
    }
    try {
        auto drawn = Draw(*order, things);
        // A whole scene has no clear places, and takes a quarter of the bytes that way: children wait for them.
        auto bytes = order->clear ? drawn.EncodePng() : drawn.EncodeJpeg();
        picture.bytes.assign(bytes.begin(), bytes.end());
    } catch (const std::exception& error) {
        _faults.Add(declared.node.place, error.what());
        return {};
    }
    // Whole or not at all, should the packer be stopped meanwhile.
    std::ofstream(file + "~", std::ios::binary) << picture.bytes;
    fs::rename(file + "~", file);
    return picture;
}

std::optional<Photographer::Order> Photographer::Read(const Declared& declared) {
    auto& description = declared.node;
    // Only faults added from here on count, and they are checked at the end, so that one run can
    // report several mistakes in the description.
    int faults = _faults.Count();
    for (auto& [word, value] : description.members)
        if (std::find(words.begin(), words.end(), word) == words.end())
            _faults.Add(value.place, "pictures of something have no " + word + Suggest(word, words));
    // The type of the default picks the reader. A missing word gives the default; an unreadable
    // one adds a fault, which makes Read give nothing in the end.
    auto read = [&]<class T>(const char* word, T value) {
        auto* node = description.Find(word);
        if (!node) return value;
        try {
            KindOf<T>().Read(node->ToJson(), &value, Reader());
        } catch (const ReadError& error) {
            _faults.Add(node->place, std::string(word) + ": " + error.what());
        }
        return value;
    };

    // Needs IsWanted to have said yes, which both callers of Take ask first; otherwise there might
    // be no such member to point to.
    auto& of = *description.Find("of");
    // A scene wins over a template of the same name.
    auto* subject = _sources.Find(of.Text(), declared.folder, "scene");
    if (!subject) subject = _sources.Find(of.Text(), declared.folder, "template");
    if (!subject) {
        auto names = _sources.Names("template", declared.folder);
        for (auto& scene : _sources.Names("scene", declared.folder)) names.push_back(scene);
        _faults.Add(of.place, "there is no scene or template " + of.Text() + Suggest(of.Text(), names));
        return {};
    }
    // Scenes are opaque and templates clear unless the description says otherwise. Without turn
    // the order holds none, and LookAt picks the angle, which differs from a written [0, 0].
    Order order{subject,
                read("clear", subject->kind != "scene"),
                Int2(read("size", Vec2(256))),
                read("from", std::string()),
                description.Find("turn") ? std::optional(read("turn", Vec2(0))) : std::nullopt,
                read("seconds", 0.5f),
                read("pivot", Vec2(0.5f))};
    if (order.size.x < 1 || order.size.y < 1 || order.size.x > 2048 || order.size.y > 2048)
        _faults.Add(description.place, "size: each side has 1 to 2048 pixels");
    if (_faults.Count() > faults) return {};
    return order;
}

const Photographer::Packed* Photographer::Find(const std::string& kind, const std::string& fullName,
                                               const std::string& fromFolder) {
    auto key = std::pair(kind, fullName);
    if (auto known = _packed.find(key); known != _packed.end()) return &known->second;
    auto* declared = _sources.Find(fullName, fromFolder, kind);
    // Gather tries any text with a slash in it, so only a thing of exactly this kind and full name
    // counts.
    if (!declared || declared->kind != kind || declared->FullName() != fullName) return nullptr;
    if (IsWanted(*declared)) {
        // One picture may show others, but not itself.
        if (!_shown.insert(fullName).second) return nullptr;
        auto picture = Take(*declared);
        return picture ? &_packed.emplace(key, Packed{declared->folder, std::move(*picture), {}}).first->second : nullptr;
    }
    auto& parcel = _parcels[{declared->folder, declared->builtIn}];
    parcel.folder = declared->folder, parcel.builtIn = declared->builtIn;
    _documents.Pack(*declared, parcel);
    // What it draws or writes out in place comes along.
    for (auto& thing : std::exchange(parcel.things, {})) {
        Json document;
        if (thing.kind == "scene" || thing.kind == "template" || thing.kind == "data")
            document = BundleFile::Read(BundleFile::Write({thing}))->Entries()[0].Document();
        // Must be built before the next line moves the thing away.
        auto name = std::pair(thing.kind, parcel.folder + "/" + thing.name);
        _packed.emplace(name, Packed{parcel.folder, std::move(thing), std::move(document)});
    }
    // Gather holds such addresses while more things are added, so _packed must be a container that
    // leaves its elements in place.
    auto made = _packed.find(key);
    return made == _packed.end() ? nullptr : &made->second;
}

std::vector<const Photographer::Packed*> Photographer::Gather(const Declared& subject) {
    std::vector<const Packed*> all;
    auto add = [&](const std::string& kind, const std::string& name) {
        auto* found = Find(kind, name, subject.folder);
        // Comparing addresses is enough, since Find gives the same one for the same thing. It also
        // ends circles: if a names b and b names a, the list is a, b.
        if (found && std::find(all.begin(), all.end(), found) == all.end()) all.push_back(found);
    };
    auto walk = [&](auto& self, const Json& data) -> void {
        if (data.is_structured())
            for (auto& item : data) self(self, item);
        else if (data.is_string() && data.get_ref<const std::string&>().find('/') != std::string::npos)
            for (auto* kind : {"template", "data", "picture", "sound", "font"}) add(kind, data.get<std::string>());
    };
    // The subject must come first, as Draw builds its objects from the first thing. The loop below
    // then also walks what it adds itself.
    add(subject.kind, subject.FullName());
    for (std::size_t i = 0; i < all.size(); ++i) walk(walk, all[i]->document);
    return all;
}

Picture Photographer::Draw(const Order& order, const std::vector<const Packed*>& things) const {
    std::map<std::string, std::vector<Thing>> folders;
    for (auto* packed : things) folders[packed->folder].push_back(packed->thing);
    struct Open {
        std::vector<std::shared_ptr<OpenBundle>> bundles;
        Scene* scene = nullptr;
        // Runs on exceptions too. The scene ends before the bundles that its objects were built
        // from are unloaded.
        ~Open() {
            if (scene) SceneEnd::Now(*scene);
            for (auto& bundle : bundles) bundle->Unload();
        }
    } open;
    for (auto& [folder, all] : folders)
        open.bundles.push_back(Library::Now().Open(folder, BundleFile::Read(BundleFile::Write(all))));

    ObjectBuilder builder(things.at(0)->document, "picture of " + order.subject->name);
    auto roots = builder.TakeRoots();
    builder.ReadFields();
    // Done before the scene opens, and followed by RunDestruction, so that the removed components
    // are gone before the first start or frame runs.
    for (auto& root : roots) KeepWhatIsSeen(*root);
    auto& world = World::Now();
    world.RunDestruction();
    auto& scene = world.Open("picture of " + order.subject->name, std::move(roots));
    open.scene = &scene;
    world.SetActiveScene(scene);

    // A template may bring its own camera, which is then used as it stands; one without gets a new
    // camera that LookAt places. A scene must have its own.
    auto camera = Camera::Main();
    if (!camera && order.subject->kind == "scene") throw std::runtime_error(order.subject->name + " has no camera that is on");
    bool isFramed = !camera;
    if (isFramed) camera = SceneObject::Create("Camera").Add<Camera>();
    bool driven = Time::IsDriven();
    Time::Drive(true);
    // Steps of a thirtieth of a second, and at least one: the usual 0.5 seconds make 15 frames, 0
    // seconds still make one.
    for (int frame = std::max(1, int(order.seconds * 30)); frame-- > 0;) {
        Time::BeginFrame(1 / 30.0);
        world.RunStarts();
        world.RunFrames();
        Animate::Run();
        world.RunLateFrames();
        world.RunDestruction();
    }
    Time::Drive(driven);

    camera->target = LiveTexture::Make(order.size);
    if (order.clear) camera->ground = CameraGround::Nothing;
    // Comes after the frames, so that the bounds are those of the moment drawn, and after the
    // target is set, since LookAt asks for the aspect.
    if (isFramed) LookAt(*camera, scene, order.turn);
    // Overrides the place and rotation of either camera, but keeps its field of view.
    if (!order.from.empty()) {
        auto place = world.Find(order.from);
        if (!place) throw std::runtime_error("from: there is no object " + order.from);
        camera->Object().SetPosition(place->Position());
        camera->Object().SetRotation(place->Rotation());
    }
    Drawing::CurrentSettings().finestEdges = true;
    camera->DrawNow();
    return camera->target->Read();
}

/// So near that everything just fits in.
void Photographer::LookAt(Camera& camera, const Scene& scene, std::optional<Vec2> turn) {
    std::vector<Vec3> corners;
    for (auto* renderer : Renderer::Live()) {
        if (renderer->Object().HomeScene() != &scene) continue;
        auto box = renderer->WorldBounds();
        // The three bits of i pick a side on each axis: 5 gives (1, 0, 1), less a half (0.5, -0.5,
        // 0.5), times the size.
        for (int i = 0; i < 8; ++i)
            corners.push_back(box.centre + box.size * (Vec3(i & 1, i >> 1 & 1, i >> 2) - 0.5f));
    }
    if (corners.empty()) throw std::runtime_error("there is nothing to be seen");
    auto all = Bounds::Around(corners);
    // Flat means a depth below 2 percent of the longer side: 10 by 5 by 0.1 is flat, as 0.1 < 0.2,
    // and is seen straight on unless turn says otherwise.
    bool isPaper = all.size.z < 0.02f * std::max(all.size.x, all.size.y);
    if (!turn) turn = isPaper ? Vec2(0) : Vec2(12, -25);
    Quat rotation = FromEuler({turn->x, turn->y, 0});
    camera.fieldOfView = 20;
    float up = std::tan(glm::radians(camera.fieldOfView / 2)), across = up * camera.Aspect(), away = 0;
    for (Vec3 corner : corners) {
        Vec3 seen = glm::inverse(rotation) * (corner - all.centre);
        // A corner lies away + seen.z before the camera and fits when its sideways distance is at
        // most that depth times the tangent. Solved for away, a corner at (1, 0, -0.5) in a square
        // picture needs 1 / 0.176 + 0.5, about 6.2. The largest need of all corners wins.
        away = std::max({away, std::abs(seen.x) / across - seen.z, std::abs(seen.y) / up - seen.z});
    }
    // Leaves a narrow margin: 6.2 becomes about 6.4. The near and far limits below grow with this
    // distance, so small and large subjects both lie between them.
    away *= 1.04f;
    camera.subjectDistance = away;
    camera.nearest = std::max(0.01f, away / 100), camera.farthest = away * 10;
    camera.Object().SetRotation(rotation);
    camera.Object().SetPosition(all.centre - rotation * Vec3(0, 0, away));
}

}
