/*
 * Treats a run of questions as one: it collects the media of all of them on construction, and
 * derives an id and a hash from its questions.
 */
#include "questions/records/QuestionSequence.h"

#include <algorithm>

#include "questions/markup/Markup.h"

namespace Kelvex::GamesFramework::Questions {

QuestionSequence::QuestionSequence(std::vector<Question> questions) : _questions(std::move(questions)) {
    for (auto& question : _questions) {
        // A picture named both in the answer and in its option gets two entries.
        for (auto& text : question.AllTextItems())
            for (auto& path : Kelvex::Questions::Markup::PicturesIn(text)) Assets.push_back({path, QuestionAssetType::Image, this});
        if (question.HasAudio()) Assets.push_back({question.audioPath, QuestionAssetType::Audio, this});
    }
}

int QuestionSequence::Id() const {
    // Stays -1 for an empty sequence; otherwise the highest id counts.
    int id = -1;
    for (auto& question : _questions) id = std::max(id, question.id);
    return id;
}

bool QuestionSequence::AllAssetsDownloaded() const {
    // With no assets this is true from the start.
    return std::all_of(Assets.begin(), Assets.end(), [](auto& asset) { return asset.DownloadState == DownloadState::Completed; });
}

std::int32_t QuestionSequence::Hash() const {
    auto hash = std::uint32_t(_questions.size());
    for (auto& question : _questions) hash = hash * 41 + std::uint32_t(question.Hash());
    return std::int32_t(hash);
}

}
