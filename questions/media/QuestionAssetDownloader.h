#pragma once
#include "engine/http/Http.h"
#include "engine/object/Component.h"
#include "online/metrics/MetricsRecords.h"
#include "questions/records/Question.h"

namespace Kelvex::Questions::Assets {

/// Fetches the pictures and the voice of a question into the caches before it is shown:
///
///     QuestionAssetDownloader::GetDownloader().PreloadAssets(question, {this, &Panel::Show}, {this, &Panel::TryAnother});
class QuestionAssetDownloader : public Engine::Component {
public:
    using OnSuccess = Engine::Callback<>;
    using OnError = Engine::Callback<const Engine::HttpReply&>;

    /// The one of the app, made when it is first needed.
    static QuestionAssetDownloader& GetDownloader();

    /// Calls one of the two, once. A voice that the question can do without may be missing.
    void PreloadAssets(const GamesFramework::Comms::Question& question, OnSuccess onSuccess, OnError onError);
    /// What is in the cache succeeds at once.
    void DownloadImage(const std::string& path, OnSuccess onSuccess, OnError onError);
    void DownloadAudio(const std::string& path, OnSuccess onSuccess, OnError onFailure);

    /// A voice was missing, and the question was asked without it.
    struct SilentQuestionAudioErrorMetricPayload : Common::MetricsPayload {
        std::string error, error_code;
        std::int64_t request_response_code = 0;
        std::string request_url, request_result;
        float request_download_progress = 0, request_downloaded_bytes = 0;
        std::string question_text_no_answer, question_presentation_type;
        DESCRIBE(SilentQuestionAudioErrorMetricPayload, (MetricsPayload), error, error_code, request_response_code, request_url,
                 request_result, request_download_progress, request_downloaded_bytes, question_text_no_answer,
                 question_presentation_type)
    };
    DESCRIBE(QuestionAssetDownloader, (Engine::Component))
};

}
