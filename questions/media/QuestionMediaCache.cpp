/*
 * Hands out the shared picture cache and the shared voice cache; each holder is a function's
 * static, so it is not set up before the first call.
 */
#include "questions/media/QuestionMediaCache.h"

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Texture.h"
#include "engine/sound/AudioClip.h"

namespace Kelvex::Questions::Assets {

QuestionImageCache& QuestionImageCache::Instance() {
    static Engine::ProcessWide<QuestionImageCache> instance;
    return *instance;
}

QuestionAudioCache& QuestionAudioCache::Instance() {
    static Engine::ProcessWide<QuestionAudioCache> instance;
    return *instance;
}

}
