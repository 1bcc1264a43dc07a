#include "questions/media/QuestionAssetDownloader.h"

#include "core/text/StringExtension.h"
#include "engine/object/World.h"
#include "online/config/GlobalConfiguration.h"
#include "online/metrics/Metrics.h"
#include "online/requests/NetworkingUtil.h"
#include "questions/media/QuestionMediaCache.h"

namespace Kelvex::Questions::Assets {

using Engine::HttpReply;
using GamesFramework::App::GlobalConfiguration;
using GamesFramework::Comms::Question;
using Networking::NetworkingUtilDetailedMax;

REGISTER_TYPE(QuestionAssetDownloader)

namespace {

/// The pictures that the texts name, each once.
std::vector<std::string> PicturesOf(const Question& question) {
    static const std::string opening = "image(";
    std::vector<std::string> paths;
    for (auto& text : question.AllTextItems())
        for (std::size_t at = 0; (at = text.find(opening, at)) != text.npos;) {
            at += opening.size();
            auto end = text.find(')', at);
            if (end == text.npos) break;
            auto path = text.substr(at, end - at);
            if (!path.empty() && std::find(paths.begin(), paths.end(), path) == paths.end()) paths.push_back(path);
        }
    return paths;
}

void ReportSilently(const Question& question, const HttpReply& reply) {
    static const char* const results[] = {"Success", "ConnectionError", "ProtocolError", "DataProcessingError"};
    auto payload = std::make_shared<QuestionAssetDownloader::SilentQuestionAudioErrorMetricPayload>();
    payload->error = "Failed to load question audio (handled silently): " + std::to_string(reply.status) + ", " + reply.error;
    payload->error_code = GamesFramework::Utils::StringExtension::GetShortHash(payload->error);
    payload->request_response_code = reply.status;
    payload->request_url = reply.url;
    payload->request_result = results[int(reply.outcome)];
    payload->request_download_progress = reply.status ? 1 : 0;
    payload->request_downloaded_bytes = float(reply.body.size());
    payload->question_text_no_answer = question.textNoAnswer;
    payload->question_presentation_type = question.presentationType;
    Common::Metrics::RecordEventNR("SilentQuestionAudioError", payload);
}

}

QuestionAssetDownloader& QuestionAssetDownloader::GetDownloader() {
    if (auto found = Engine::World::Now().Find<QuestionAssetDownloader>()) return *found;
    auto& object = Engine::SceneObject::Create("Question Asset Downloader");
    Engine::KeepAcrossScenes(object);
    return object.Add<QuestionAssetDownloader>();
}

void QuestionAssetDownloader::PreloadAssets(const Question& question, OnSuccess onSuccess, OnError onError) {
    auto pictures = PicturesOf(question);
    // The voice counts as one more.
    auto missing = std::make_shared<std::size_t>(pictures.size() + 1);
    auto failed = std::make_shared<bool>(false);
    auto arrived = [=] {
        if (--*missing == 0) onSuccess();
    };
    auto fail = [=](const HttpReply& reply) {
        if (!std::exchange(*failed, true)) onError(reply);
    };
    for (auto& path : pictures) DownloadImage(path, arrived, fail);
    DownloadAudio(question.audioPath, arrived, [=](const HttpReply& reply) {
        if (question.NeedsAudioAssets()) return fail(reply);
        ReportSilently(question, reply);
        arrived();
    });
}

void QuestionAssetDownloader::DownloadImage(const std::string& path, OnSuccess onSuccess, OnError onError) {
    if (QuestionImageCache::Instance().GetImage(path)) return onSuccess();
    NetworkingUtilDetailedMax::DownloadTexture(
        GlobalConfiguration::Now().QuestionImageAssets + "/" + path + "?cacheBust=1",
        [=](std::shared_ptr<Engine::Texture> image) {
            QuestionImageCache::Instance().CacheImage(path, image);
            onSuccess();
        },
        onError);
}

void QuestionAssetDownloader::DownloadAudio(const std::string& path, OnSuccess onSuccess, OnError onFailure) {
    if (path.empty() || QuestionAudioCache::Instance().GetAudio(path)) return onSuccess();
    NetworkingUtilDetailedMax::DownloadAudio(
        GlobalConfiguration::Now().QuestionAudioAssets + "/" + path + "?cacheBust=1",
        [=](std::shared_ptr<Engine::AudioClip> clip) {
            QuestionAudioCache::Instance().CacheAudio(path, clip);
            onSuccess();
        },
        onFailure);
}

}
