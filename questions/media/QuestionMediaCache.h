#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/events/Event.h"

namespace Engine {
class AudioClip;
class Texture;
}

namespace Kelvex::Questions::Assets {

enum class UpdateType { Added, Removed };

/// Media of questions by their paths. When there are too many, the one that was not used for longest goes.
template <class Media>
class QuestionMediaCache {
public:
    explicit QuestionMediaCache(int sizeBound) : _sizeBound(sizeBound) { _cache.reserve(sizeBound); }

    Engine::Event<const std::string&, UpdateType> OnCacheUpdated;

    /// None when it is not there.
    std::shared_ptr<Media> GetMedia(const std::string& key) {
        auto found = _cache.find(key);
        if (found == _cache.end()) return nullptr;
        auto media = found->second;
        Use(key);
        return media;
    }

    /// What is there already stays, and counts as used.
    void CacheMedia(const std::string& key, std::shared_ptr<Media> media) {
        Use(key);
        if (_cache.contains(key)) return;
        if (int(_lruList.size()) > _sizeBound) {
            auto oldest = _lruList.front();
            _lruList.erase(_lruList.begin());
            _cache.erase(oldest);
            OnCacheUpdated(oldest, UpdateType::Removed);
        }
        _cache.emplace(key, std::move(media));
        OnCacheUpdated(key, UpdateType::Added);
    }

    /// The paths, the one used last at the end.
    const std::vector<std::string>& CurrentCacheContent() const { return _lruList; }

private:
    void Use(const std::string& key) {
        auto at = std::find(_lruList.begin(), _lruList.end(), key);
        if (at == _lruList.end())
            _lruList.push_back(key);
        else
            std::rotate(at, at + 1, _lruList.end());
    }

    int _sizeBound;
    std::vector<std::string> _lruList;
    std::unordered_map<std::string, std::shared_ptr<Media>> _cache;
};

/// The pictures of questions.
class QuestionImageCache : public QuestionMediaCache<Engine::Texture> {
public:
    QuestionImageCache() : QuestionMediaCache(100) {}
    static QuestionImageCache& Instance();
    std::shared_ptr<Engine::Texture> GetImage(const std::string& path) { return GetMedia(path); }
    void CacheImage(const std::string& path, std::shared_ptr<Engine::Texture> image) { CacheMedia(path, std::move(image)); }
};

/// Questions as they are spoken.
class QuestionAudioCache : public QuestionMediaCache<Engine::AudioClip> {
public:
    QuestionAudioCache() : QuestionMediaCache(25) {}
    static QuestionAudioCache& Instance();
    std::shared_ptr<Engine::AudioClip> GetAudio(const std::string& path) { return GetMedia(path); }
    void CacheAudio(const std::string& path, std::shared_ptr<Engine::AudioClip> clip) { CacheMedia(path, std::move(clip)); }
};

}
