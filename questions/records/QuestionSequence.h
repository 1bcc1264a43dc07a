#pragma once
#include "questions/records/Question.h"

namespace Kelvex::GamesFramework::Questions {

enum class QuestionAssetType { Image, Audio };
enum class DownloadState { NotStarted, Started, Completed };

class QuestionSequence;

/// A picture or voice that a sequence needs.
struct QuestionAsset {
    std::string RelativePath;
    QuestionAssetType AssetType;
    const QuestionSequence* Sequence;
    Questions::DownloadState DownloadState = Questions::DownloadState::NotStarted;
};

/// Questions that belong together, and the media that must be there before the first one is asked.
class QuestionSequence {
public:
    explicit QuestionSequence(std::vector<Question> questions);
    /// Its assets point to it.
    QuestionSequence(const QuestionSequence&) = delete;

    std::vector<QuestionAsset> Assets;

    /// The largest of its questions' ids; -1 without any.
    int Id() const;
    const std::vector<Question>& Questions() const { return _questions; }
    /// Null once all were asked.
    const Question* Next() { return AllAsked() ? nullptr : &_questions[_position++]; }
    bool AllAsked() const { return _position == _questions.size(); }
    bool IsEmpty() const { return _questions.empty(); }
    bool HasAssets() const { return !Assets.empty(); }
    bool AllAssetsDownloaded() const;
    bool IsDownloadedAndNotAsked() const { return HasAssets() && AllAssetsDownloaded() && !_asked; }
    /// Each time counts.
    void SetAsked(bool asked) { _asked = asked, ++_askCount; }
    bool Asked() const { return _asked; }
    int AskCount() const { return _askCount; }

    friend bool operator==(const QuestionSequence& a, const QuestionSequence& b) { return a._questions == b._questions; }
    std::int32_t Hash() const;

private:
    std::vector<Question> _questions;
    std::size_t _position = 0;
    bool _asked = false;
    int _askCount = 0;
};

}
