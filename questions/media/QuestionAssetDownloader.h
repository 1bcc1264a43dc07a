#pragma once
#include "engine/http/Http.h"
#include "engine/object/SceneObject.h"
#include "online/metrics/MetricsRecords.h"
#include "questions/records/Question.h"

namespace Kelvex::Questions::Assets {
using namespace Engine;
using GamesFramework::Comms::Question;

/// Fetches the pictures and voices that questions name, before they are asked. What is on the device already is there at
/// once.
///
///     QuestionAssetDownloader::GetDownloader()->PreloadAssets(question, {this, &Panel::Show}, {this, &Panel::Skip});
class QuestionAssetDownloader : public Component {
public:
    using OnFailure = Callback<const HttpReply&>;

    /// The first in the loaded scenes, or a new one that is kept across scenes.
    static Ref<QuestionAssetDownloader> GetDownloader();

    /// Calls exactly one of the two, once.
    void PreloadAssets(const Question& question, Callback<> onSuccess, OnFailure onError);
    /// The pictures that some texts name.
    void PreloadImages(const std::vector<std::string>& texts, Callback<> onSuccess, OnFailure onError);
    void DownloadImage(const std::string& path, Callback<> onSuccess, OnFailure onError);
    /// An empty path is there at once.
    void DownloadAudio(const std::string& path, Callback<> onSuccess, OnFailure onFailure);
    DESCRIBE(QuestionAssetDownloader, (Component))
};

/// "ConnectionError" and the like, for reports.
std::string ResultName(const HttpReply& reply);

/// A voice was missing where the question can do without.
struct SilentQuestionAudioErrorMetricPayload : ::Common::MetricsPayload {
    std::string error, error_code;
    std::int64_t request_response_code = 0;
    std::string request_url, request_result;
    float request_download_progress = 0, request_downloaded_bytes = 0;
    std::string question_text_no_answer, question_presentation_type;
    DESCRIBE(SilentQuestionAudioErrorMetricPayload, (MetricsPayload), error, error_code, request_response_code, request_url,
             request_result, request_download_progress, request_downloaded_bytes, question_text_no_answer, question_presentation_type)
};

}
