#pragma once
#include "engine/ui/TextInput.h"
#include "questions/session/GameApiSession.h"
#include "questions/session/QuestionDisplayManager.h"

/// For staff: questions without a game around them.
namespace Kelvex::Questions {

/// Fetches questions by hand, and shows what waits to be asked.
class QuestionPoolTestHarness : public Component {
public:
    void ReadyToGetQuestions() { _readyToGetQuestions = true; }
    void Sync();
    void AskQuestion();
    void OnStarted() override;

private:
    void ShowPools();
    void ReportError(const std::string& message);

    Ref<QuestionDisplayManager> _questionDisplayManager;
    Ref<Text> _syncQuestionsLog, _primaryQuestionsLog, _easyQuestionsLog, _errorLog;

    /// It has no game, and all the time in the world.
    Synchronisation::GameApiSession _gameApiSession{"", 9999, 99999};
    bool _readyToGetQuestions = false;
    DESCRIBE(QuestionPoolTestHarness, (Component), _questionDisplayManager, _syncQuestionsLog, _primaryQuestionsLog, _easyQuestionsLog,
             _errorLog, Sync, AskQuestion)
};

namespace Testing {

struct ExampleQuestionDatabase : DataAsset {
    Question small, large, cover, audio_only;
    DESCRIBE(ExampleQuestionDatabase, (), small, large, cover, audio_only)
};

/// Shows an example of each kind in the panel that games use, or any step of the questions service.
class QuestionDisplayTestHarness : public Component {
public:
    /// By its place among the examples.
    void ChooseExample(int type) { _questionType = type; }
    void GenerateQuestion();
    void ShowQuestion() { _questionDisplay->Show(); }
    void HideQuestion() { _questionDisplay->Hide(); }
    void ToggleMute();
    void FetchQuestion();
    void OnCreated() override;

private:
    void Prepare(const Question& question);
    void OnFetched(const std::string& reply);

    Ref<QuestionDisplay> _questionDisplayTemplate;
    AssetRef<ExampleQuestionDatabase> _exampleQuestions;
    Ref<Text> _muteButtonText;
    Ref<TextInput> _serverInputField, _stepRefInputField;

    Ref<QuestionDisplay> _questionDisplay;
    int _questionType = 0;
    DESCRIBE(QuestionDisplayTestHarness, (Component), _questionDisplayTemplate, _exampleQuestions, _muteButtonText, _serverInputField,
             _stepRefInputField, ChooseExample, GenerateQuestion, ShowQuestion, HideQuestion, ToggleMute, FetchQuestion)
};

/// Lists in its text which pictures or voices are on the device.
class CacheView : public Component {
public:
    enum class CacheType { Image, Audio };
    void OnCreated() override;

private:
    void Update(const std::string& key, bool isAdded);
    CacheType _cacheType = CacheType::Image;
    std::vector<std::string> _currentCache;
    DESCRIBE(CacheView, (Component), _cacheType)
};
DESCRIBE_ENUM(CacheView::CacheType, Image, Audio)

}
}
