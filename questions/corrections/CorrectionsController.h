#pragma once
#include "core/progress/AnimatedBar.h"
#include "questions/corrections/CoinReward.h"
#include "questions/corrections/CorrectionsData.h"
#include "questions/markup/Fragments.h"
#include "questions/media/QuestionAssetDownloader.h"

/// After a game: what went wrong, how it is right, and the coins.
namespace Corrections {

class MathsCorrectionItem : public Component {
public:
    void FillCorrection(const Correction& correction);

private:
    Ref<Kelvex::Questions::MultipleChoiceContent> _body, _correctAnswer, _givenAnswer;
    DESCRIBE(MathsCorrectionItem, (Component), _body, _correctAnswer, _givenAnswer)
};

class SpellingCorrectionItem : public Component {
public:
    void FillCorrection(const Correction& correction);

private:
    Ref<Text> _correctAnswer, _givenAnswer;
    DESCRIBE(SpellingCorrectionItem, (Component), _correctAnswer, _givenAnswer)
};

/// Stands for a correction whose pictures did not come.
class UnloadedCorrectionElement : public Component {
public:
    void Initialise(Callback<> retry);
    void OnFail() { Show(true); }
    void OnSuccess() { Destroy(Object()); }

private:
    void Show(bool failed);
    Ref<Button> button;
    Ref<SceneObject> onFailParent, onLoadingParent;
    DESCRIBE(UnloadedCorrectionElement, (Component), button, onFailParent, onLoadingParent)
};

/// A list of corrections, which fills itself from top to bottom, a page at a time.
class CorrectionsControllerBase : public Component {
public:
    virtual void OnAwake();
    virtual void NextPage() {}
    void OnLoadMorePressed();

protected:
    /// Lists these from the first one on.
    void Load(CorrectionsData corrections);
    virtual void OnCorrectionsLoaded();
    const CorrectionsData& Record() const { return _corrections; }

    Ref<SceneObject> _spinner, _correctionContainer;

private:
    /// How many are to be listed: a page more, or all.
    void SetAmountToLoad();
    void LoadCorrectionsRecursively();
    void LoadMaths(int index);
    MathsCorrectionItem& AddMaths(const Correction& correction);
    void Scale(SceneObject& item) const;
    void Retry(Ref<UnloadedCorrectionElement> element, int index);

    Ref<MathsCorrectionItem> _mathsCorrectionTemplate;
    Ref<SpellingCorrectionItem> _spellingCorrectionTemplate;
    // Any of these may be missing.
    Ref<UnloadedCorrectionElement> _unloadedCorrectionTemplate;
    Ref<SceneObject> dividerTemplate, loadMoreParent;
    bool isPaginated = false;
    int amountPerPage = 20;
    std::optional<Vec3> ElementScaleOverride;

    CorrectionsData _corrections;
    int _currentlyLoadingQuestion = 0, _amountToLoad = 0;
    DESCRIBE(CorrectionsControllerBase, (Component), _spinner, _mathsCorrectionTemplate, _spellingCorrectionTemplate,
             _unloadedCorrectionTemplate, _correctionContainer, dividerTemplate, isPaginated, amountPerPage, loadMoreParent,
             ElementScaleOverride, OnLoadMorePressed)
};

/// The corrections of a game, then how well it went, then the way back.
class CorrectionsController : public CorrectionsControllerBase {
public:
    void OnAwake() override;
    void NextPage() override;

private:
    Ref<SceneObject> kelvexMessageParent, correctionsContentParent, educationalResultsParent;
    Ref<Kelvex::ProgressionBar::AnimatedBar> animatedBar;
    Ref<CoinRewardArea> coinRewardArea;
    Ref<CoinRewardButton> nextButton;
    bool isTest = false;
    bool _educationalResultsSeen = false;
    DESCRIBE(CorrectionsController, (CorrectionsControllerBase), kelvexMessageParent, correctionsContentParent, educationalResultsParent,
             animatedBar, coinRewardArea, nextButton, isTest, NextPage)
};

class CorrectionsSceneManager : public Component {
public:
    void OnStarted() override;

private:
    Ref<CorrectionsController> correctionsController;
    DESCRIBE(CorrectionsSceneManager, (Component), correctionsController)
};

}
