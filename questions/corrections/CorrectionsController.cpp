/*
 * Lists what was answered wrongly in the last game, then shows how well it went, then leaves the
 * scene. The scene manager wakes the controller, which copies the process-wide record and fills
 * the container from it. _currentlyLoadingQuestion is the next correction to list and
 * _amountToLoad is where the page ends. Spelling items are added at once, while maths items wait
 * for their pictures and then enter the loop again. If pictures fail, a placeholder is left when
 * there is a template for it, and it can be retried without holding up the rest.
 */
#include "questions/corrections/CorrectionsController.h"

#include "core/audio/SimpleMixer.h"
#include "core/scenes/KelvexCore.h"

namespace Corrections {

using Kelvex::GamesFramework::Comms::PresentationType;
using Kelvex::Questions::Assets::QuestionAssetDownloader;

void MathsCorrectionItem::FillCorrection(const Correction& correction) {
    _body->SetContent(correction.QuestionBody);
    _givenAnswer->SetContent(correction.GivenAnswerBody);
    _correctAnswer->SetContent(correction.CorrectAnswerBody);
}

void SpellingCorrectionItem::FillCorrection(const Correction& correction) {
    _givenAnswer->SetText(correction.GivenAnswerBody);
    _correctAnswer->SetText(correction.CorrectAnswerBody);
}

void UnloadedCorrectionElement::Initialise(Callback<> retry) {
    if (!button) return;
    Show(true);
    button->onClick.Add({this, [this, retry] {
                             Show(false);
                             retry();
                         }});
}

void UnloadedCorrectionElement::Show(bool failed) {
    onFailParent->SetActive(failed);
    onLoadingParent->SetActive(!failed);
}

void CorrectionsControllerBase::OnAwake() { Load(CorrectionsDataContainer::Instance().CorrectionsData); }

void CorrectionsControllerBase::Load(CorrectionsData corrections) {
    // The parameter is already a copy of the shared record, so moving from it leaves the
    // container's record as it was.
    _corrections = std::move(corrections);
    _correctionContainer->SetActive(!_corrections.Corrections.empty());
    // The page end is worked out from this index, so it goes back to 0 first.
    _currentlyLoadingQuestion = 0;
    SetAmountToLoad();
    LoadCorrectionsRecursively();
}

void CorrectionsControllerBase::SetAmountToLoad() {
    int all = int(_corrections.Corrections.size());
    // With 45 corrections and 20 a page the successive ends are 20, 40 and 45.
    _amountToLoad = isPaginated ? std::min(_currentlyLoadingQuestion + amountPerPage, all) : all;
}

void CorrectionsControllerBase::OnLoadMorePressed() {
    loadMoreParent->SetActive(false);
    SetAmountToLoad();
    LoadCorrectionsRecursively();
}

void CorrectionsControllerBase::OnCorrectionsLoaded() {
    if (!isPaginated || !loadMoreParent) return;
    loadMoreParent->SetActive(_currentlyLoadingQuestion < int(_corrections.Corrections.size()));
    // Keeps the button below the items that the page has added.
    loadMoreParent->MoveToLast();
}

void CorrectionsControllerBase::Scale(SceneObject& item) const {
    if (ElementScaleOverride) item.SetLocalScale(*ElementScaleOverride);
}

/// Each one begins the next: pictures are waited for, so that the order stays.
void CorrectionsControllerBase::LoadCorrectionsRecursively() {
    while (_currentlyLoadingQuestion < _amountToLoad) {
        if (dividerTemplate) Copy(*dividerTemplate, _correctionContainer.Get());
        auto& correction = _corrections.Corrections[std::size_t(_currentlyLoadingQuestion)];
        auto type = correction.PresentationType;
        // Leaves the loop without advancing. LoadMaths raises the index once the pictures have
        // come or failed and then calls this method again, which goes on with the next correction.
        if (type != PresentationType::Cover && type != PresentationType::AudioOnly) return LoadMaths(_currentlyLoadingQuestion);
        auto& item = Copy(_spellingCorrectionTemplate, _correctionContainer.Get());
        item.FillCorrection(correction);
        Scale(item.Object());
        ++_currentlyLoadingQuestion;
    }
    if (_spinner) _spinner->SetActive(false);
    OnCorrectionsLoaded();
}

MathsCorrectionItem& CorrectionsControllerBase::AddMaths(const Correction& correction) {
    auto& item = Copy(_mathsCorrectionTemplate, _correctionContainer.Get());
    item.FillCorrection(correction);
    Scale(item.Object());
    return item;
}

namespace {
std::vector<std::string> TextsOf(const Correction& correction) {
    return {correction.QuestionBody, correction.GivenAnswerBody, correction.CorrectAnswerBody};
}
}

void CorrectionsControllerBase::LoadMaths(int index) {
    auto& correction = _corrections.Corrections[std::size_t(index)];
    // Runs after success and failure alike, so one missing picture does not stop the list. It is
    // called after the item or placeholder is added, or the next correction would land above it.
    auto goOn = [this] {
        ++_currentlyLoadingQuestion;
        LoadCorrectionsRecursively();
    };
    QuestionAssetDownloader::GetDownloader()->PreloadImages(TextsOf(correction),
        {this, [this, index, goOn] {
             AddMaths(_corrections.Corrections[std::size_t(index)]);
             goOn();
         }},
        {this, [this, index, goOn](const HttpReply&) {
             if (_unloadedCorrectionTemplate) {
                 Ref<UnloadedCorrectionElement> element = Copy(_unloadedCorrectionTemplate, _correctionContainer.Get());
                 element->Initialise({this, [this, element, index] { Retry(element, index); }});
                 Scale(element->Object());
             }
             goOn();
         }});
}

void CorrectionsControllerBase::Retry(Ref<UnloadedCorrectionElement> element, int index) {
    QuestionAssetDownloader::GetDownloader()->PreloadImages(TextsOf(_corrections.Corrections[std::size_t(index)]),
        {element.Get(), [this, element, index] {
             // The list may have grown since, and AddMaths puts its item at the end, so the item
             // is moved to the placeholder's place. That place is read before OnSuccess destroys
             // the placeholder.
             int place = element->Object().Index();
             AddMaths(_corrections.Corrections[std::size_t(index)]).Object().SetIndex(place);
             element->OnSuccess();
         }},
        {element.Get(), [element](const HttpReply&) { element->OnFail(); }});
}

void CorrectionsController::OnAwake() {
    // Runs first because Record() is empty until the base class has loaded the data.
    CorrectionsControllerBase::OnAwake();
    bool any = !Record().Corrections.empty();
    kelvexMessageParent->SetActive(any);
    educationalResultsParent->SetActive(false);
    coinRewardArea->Initialise(Record().CoinsAwarded);
    nextButton->Initialise(*this, Record().CoinsAwarded);
    correctionsContentParent->SetActive(any);
    if (!any) NextPage();
}

void CorrectionsController::NextPage() {
    // The exchange makes the first call show the results and each later one go on to leave. With
    // no corrections OnAwake makes that first call itself.
    if (!std::exchange(_educationalResultsSeen, true)) {
        correctionsContentParent->SetActive(false);
        kelvexMessageParent->SetActive(false);
        educationalResultsParent->SetActive(true);
        if (!animatedBar) return;
        animatedBar->Initialise(Record().RightAnswers(), Record().TotalQuestions);
        constexpr float beforeTheBar = 0.5f;
        if (Record().RightAnswers() > 0)
            Animate::Call(*this, beforeTheBar, {animatedBar.Get(), &Kelvex::ProgressionBar::AnimatedBar::Play});
        return;
    }
    if (isTest) return;
    // Recorded before the transition, since its duration counts from the loading of the scene that
    // is about to be left.
    CorrectionsMetricPayload::Record(Record());
    KelvexCore::Scenes::TransitionToVovez();
}

void CorrectionsSceneManager::OnStarted() {
    // A spelling game was silent.
    Kelvex::Audio::SimpleMixer::Instance().EnableAudioForNonSpellingGame();
    correctionsController->Object().SetActive(true);
    correctionsController->OnAwake();
}

REGISTER_TYPE(MathsCorrectionItem)
REGISTER_TYPE(SpellingCorrectionItem)
REGISTER_TYPE(UnloadedCorrectionElement)
REGISTER_TYPE(CorrectionsController)
REGISTER_TYPE(CorrectionsSceneManager)

}
