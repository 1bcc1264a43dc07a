/*
 * Fetches the pictures and the voice of a question through the shared caches and reports the
 * outcome with one callback. PreloadAssets waits for two parts, pictures and voice, and
 * PreloadImages waits in the same way for its single pictures, so one counter sits inside another.
 * DownloadImage and DownloadAudio ask the cache first and may call back before they return;
 * otherwise they store what arrives and then report. A missing voice fails the whole only when the
 * question needs it, and is otherwise recorded as a metric.
 */
#include "questions/media/QuestionAssetDownloader.h"

#include "core/text/StringExtension.h"
#include "engine/base/ProcessWide.h"
#include "engine/language/Format.h"
#include "engine/object/World.h"
#include "engine/sound/AudioClip.h"
#include "online/config/GlobalConfiguration.h"
#include "online/metrics/Metrics.h"
#include "online/requests/NetworkingUtil.h"
#include "questions/markup/Markup.h"
#include "questions/media/QuestionMediaCache.h"

namespace Kelvex::Questions {

namespace {
Engine::ProcessWide<QuestionImageCache> images;
Engine::ProcessWide<QuestionAudioCache> voices;
}
QuestionImageCache& QuestionImageCache::Instance() { return *images; }
QuestionAudioCache& QuestionAudioCache::Instance() { return *voices; }

}

namespace Kelvex::Questions::Assets {

using GamesFramework::App::GlobalConfiguration;
using Networking::NetworkingUtilDetailedMax;

namespace {

/// Several downloads that are waited for together.
struct Preparation {
    // Parts still awaited. It must hold the full number before the first download starts, since
    // cached media count down at once.
    int left;
    Callback<> onSuccess;
    QuestionAssetDownloader::OnFailure onError;
    bool isOver = false;

    // Success needs every part: with 2 parts the first call leaves 1 and returns, the second
    // reaches 0 and reports. A failed part does not count down.
    void OneDone() {
        if (--left > 0 || std::exchange(isOver, true)) return;
        onSuccess();
    }
    // The first failure reports at once, without waiting for the rest; isOver swallows the later
    // ones.
    void Fail(const HttpReply& reply) {
        if (!std::exchange(isOver, true)) onError(reply);
    }
};

// The catch around the whole body keeps a failed report from reaching PreloadAssets, which calls
// OneDone right after this; without it the preparation would never finish.
void RecordSilentError(const Question& question, const HttpReply& reply) try {
    auto payload = std::make_shared<SilentQuestionAudioErrorMetricPayload>();
    payload->error = Format("Failed to load question audio (handled silently): {0}, {1}", {reply.status, reply.error});
    payload->error_code = GamesFramework::Utils::StringExtension::GetShortHash(payload->error);
    payload->request_response_code = reply.status;
    payload->request_url = reply.url;
    payload->request_result = ResultName(reply);
    // Any status counts as complete, even a 404; a reply with status 0 counts as nothing loaded.
    payload->request_download_progress = reply.status ? 1 : 0;
    payload->request_downloaded_bytes = float(reply.body.size());
    payload->question_text_no_answer = question.textNoAnswer;
    payload->question_presentation_type = question.presentationType;
    ::Common::Metrics::RecordEventNR("SilentQuestionAudioError", payload);
} catch (const std::exception& problem) {
    ::Common::Metrics::RecordError(std::string("Unable to log SilentQuestionAudioErrorMetricPayload due to: ") + problem.what());
}

}

std::string ResultName(const HttpReply& reply) {
    constexpr const char* names[] = {"Success", "ConnectionError", "ProtocolError", "DataProcessingError"};
    // The table is indexed by the outcome's number, so its order must follow that enum.
    return names[int(reply.outcome)];
}

Ref<QuestionAssetDownloader> QuestionAssetDownloader::GetDownloader() {
    if (auto found = World::Now().Find<QuestionAssetDownloader>()) return found;
    auto& object = SceneObject::Create("Question Asset Downloader");
    KeepAcrossScenes(object);
    return object.Add<QuestionAssetDownloader>();
}

void QuestionAssetDownloader::PreloadAssets(const Question& question, Callback<> onSuccess, OnFailure onError) {
    auto all = std::make_shared<Preparation>(2, std::move(onSuccess), std::move(onError));
    PreloadImages(question.AllTextItems(), {all, &Preparation::OneDone}, {all, &Preparation::Fail});
    // The question is copied into the callback, as the caller's one may be gone when the reply
    // comes.
    DownloadAudio(question.audioPath, {all, &Preparation::OneDone}, [all, question](const HttpReply& reply) {
        if (question.NeedsAudioAssets()) return all->Fail(reply);
        RecordSilentError(question, reply);
        all->OneDone();
    });
}

void QuestionAssetDownloader::PreloadImages(const std::vector<std::string>& texts, Callback<> onSuccess, OnFailure onError) {
    std::vector<std::string> paths;
    for (auto& text : texts)
        for (auto& path : Markup::PicturesIn(text))
            if (std::find(paths.begin(), paths.end(), path) == paths.end()) paths.push_back(path);
    // With no picture nothing would ever count down, so success is reported here.
    if (paths.empty()) return onSuccess();
    auto all = std::make_shared<Preparation>(int(paths.size()), std::move(onSuccess), std::move(onError));
    for (auto& path : paths) DownloadImage(path, {all, &Preparation::OneDone}, {all, &Preparation::Fail});
}

void QuestionAssetDownloader::DownloadImage(const std::string& path, Callback<> onSuccess, OnFailure onError) {
    // A hit also marks the picture as used, which keeps it longer in the cache.
    if (QuestionImageCache::Instance().GetMedia(path)) return onSuccess();
    NetworkingUtilDetailedMax::DownloadTexture(GlobalConfiguration::Now().QuestionImageAssets + "/" + path + "?cacheBust=1",
                                               [path, onSuccess](std::shared_ptr<Texture> picture) {
                                                   // Stored before the report, so that the receiver
                                                   // finds it in the cache.
                                                   QuestionImageCache::Instance().CacheMedia(path, std::move(picture));
                                                   onSuccess();
                                               },
                                               std::move(onError));
}

void QuestionAssetDownloader::DownloadAudio(const std::string& path, Callback<> onSuccess, OnFailure onFailure) {
    if (path.empty() || QuestionAudioCache::Instance().GetMedia(path)) return onSuccess();
    NetworkingUtilDetailedMax::DownloadAudio(GlobalConfiguration::Now().QuestionAudioAssets + "/" + path + "?cacheBust=1",
                                             [path, onSuccess](std::shared_ptr<AudioClip> voice) {
                                                 // As with pictures, a voice that arrives a second
                                                 // time leaves the first one in place.
                                                 QuestionAudioCache::Instance().CacheMedia(path, std::move(voice));
                                                 onSuccess();
                                             },
                                             std::move(onFailure));
}

REGISTER_TYPE(QuestionAssetDownloader)
REGISTER_TYPE(SilentQuestionAudioErrorMetricPayload)

}
