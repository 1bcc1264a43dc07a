#pragma once
#include <algorithm>
#include <list>
#include <map>
#include <memory>
#include <string>

#include "engine/events/Event.h"

namespace Engine {
class AudioClip;
class Texture;
}

namespace Kelvex::Questions {

/// Keeps the media of questions that were used last, by the path that stands in the question.
template <class Media>
class QuestionMediaCache {
public:
    enum class UpdateType { Added, Removed };
    explicit QuestionMediaCache(int sizeBound) : _sizeBound(sizeBound) {}

    /// Null when it is not kept.
    std::shared_ptr<const Media> GetMedia(const std::string& key) {
        auto found = _cache.find(key);
        if (found == _cache.end()) return nullptr;
        Use(key);
        return found->second;
    }
    /// What is kept already stays.
    void CacheMedia(const std::string& key, std::shared_ptr<const Media> media) {
        Use(key);
        if (_cache.contains(key)) return;
        if (int(_lruList.size()) > _sizeBound) {
            auto oldest = _lruList.front();
            _lruList.pop_front();
            _cache.erase(oldest);
            OnCacheUpdated(oldest, UpdateType::Removed);
        }
        _cache[key] = std::move(media);
        OnCacheUpdated(key, UpdateType::Added);
    }
    /// The keys, from the longest unused one on.
    const std::list<std::string>& CurrentCacheContent() const { return _lruList; }

    Engine::Event<const std::string&, UpdateType> OnCacheUpdated;

private:
    void Use(const std::string& key) {
        auto at = std::find(_lruList.begin(), _lruList.end(), key);
        if (at == _lruList.end()) _lruList.push_back(key);
        else _lruList.splice(_lruList.end(), _lruList, at);
    }
    int _sizeBound;
    std::list<std::string> _lruList;
    std::map<std::string, std::shared_ptr<const Media>> _cache;
};

struct QuestionImageCache : QuestionMediaCache<Engine::Texture> {
    QuestionImageCache() : QuestionMediaCache(100) {}
    static QuestionImageCache& Instance();
};
struct QuestionAudioCache : QuestionMediaCache<Engine::AudioClip> {
    QuestionAudioCache() : QuestionMediaCache(25) {}
    static QuestionAudioCache& Instance();
};

}
