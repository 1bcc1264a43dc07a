#pragma once
#include "core/content/AssetBundleManager.h"
#include "engine/content/Assets.h"

namespace Kelvex::Core::Achievements {
using namespace Engine;

/// A content bundle with pictures for the treasure. Nobody waits for it for ever.
///
///     co_await _medals.Fetch();
///     if (_medals.IsThere()) Copy(*_medals.FindTemplate("MinigolfBadge"), parent);
class Parcel {
public:
    /// In seconds, since more of it has come.
    static constexpr float TIMEOUT = 6;
    explicit Parcel(std::string name) : _name(std::move(name)) {}

    /// Ends when it is there, when it can't be had, or when the time is up.
    Routine Fetch();
    bool IsThere() const { return _load && _load->IsDone() && !_load->Failed(); }

    template <class T>
    AssetRef<T> Find(const std::string& name) const {
        return IsThere() ? std::dynamic_pointer_cast<const T>(_load->GetTemplate(name)) : nullptr;
    }
    /// The template of that name, or else the one called "default"; may be null.
    const SceneObject* FindTemplate(const std::string& name) const;

private:
    std::string _name;
    std::shared_ptr<GamesFramework::Assets::ITemplatesLoad> _load;
};

}
