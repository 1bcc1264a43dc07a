/*
 * Turns counts of questions into places on a bar: a stretch for the right answers, one for the
 * wrong, a marker for each milestone and one for the learner. The counts go through Part, and its
 * results become anchors. LoadBar throws away the markers of the last call, copies new ones from
 * the templates, and has each fill itself through its Initialise.
 */
#include "hub/contests/ContestProgressBar.h"

#include "core/helpers/TransformExtensions.h"
#include "core/language/ScriptLocalization.h"
#include "engine/language/Format.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

using ::Common::Components::GraphicsGrayscaler;
using CoinBonuses::CoinBonusType;
using GamesFramework::Utils::TransformExtensions::DestroyChildren;

// The clamp keeps what lies beyond the end on the bar: 25 points of 20 questions would be 1.25 and
// become 1.
float ContestProgressBarData::Part(int questions) const {
    return totalContestQuestions > 0 ? std::clamp(float(questions) / float(totalContestQuestions), 0.0f, 1.0f) : 0;
}

void ContestProgressBarMilestone::Initialise(const ContestMilestone& milestone, bool reached, Clicked onClicked) {
    bool isGift = milestone.type == ContestMilestone::GIFT;
    text->SetText(std::to_string(milestone.points));
    presentParent->SetActive(isGift);
    coinMultiplierParent->SetActive(!isGift);
    if (milestone.type == ContestMilestone::MULTIPLIER) ShowBonus(milestone);
    filledBackground->SetActive(reached);
    emptyBackground->SetActive(!reached);
    if (button) {
        // Only a gift that was reached takes presses. One already seen can still be opened, but no
        // longer shakes.
        bool opens = isGift && reached;
        button->SetOn(opens);
        if (mouseHover) mouseHover->SetOn(opens);
        if (opens && !milestone.seen && rectTransformShaker) rectTransformShaker->PlayShakeAnimation();
        // The milestone is copied into the handler, as the list it came from may be gone by the
        // time of the click.
        button->onClick.Add({this, [this, milestone, onClicked] {
                                 if (rectTransformShaker) rectTransformShaker->StopShakeAnimation();
                                 onClicked(milestone);
                             }});
    }
    // Has to come after ShowBonus, which adds the GraphicsGrayscaler that Fade looks for.
    if (!reached) Fade();
}

void ContestProgressBarMilestone::ShowBonus(const ContestMilestone& milestone) {
    namespace Texts = ScriptLocalization::Vovez;
    // A factor of 2 is a bonus, one of 3 a megabonus.
    bool mega = milestone.factor > 2;
    multiplierAmountText->SetText(Format("x{0}", {milestone.factor}));
    bonusTypeText->SetText(mega ? Texts::Contest_ProgressArea_Milestone_Megabonus() : Texts::Contest_ProgressArea_Milestone_Bonus());
    ShowGraphic(mega ? CoinBonusType::ContestMegabonus_3x : CoinBonusType::ContestBonus_2x);
}

void ContestProgressBarMilestone::ShowGraphic(CoinBonusType type) {
    // The old graphic goes before the model is looked up, so a type without a template leaves the
    // place empty.
    DestroyChildren(*coinBonusElementParent);
    auto* model = coinBonusModelContainer ? coinBonusModelContainer->GetCoinBonusModel(type) : nullptr;
    if (!model || !model->bonusGraphicTemplate) return;
    auto& graphic = Copy(*model->bonusGraphicTemplate, coinBonusElementParent.Get());
    graphic.Add<GraphicsGrayscaler>().SetShader(grayscalerToCopy->GreyscaleShader());
}

// Works in one direction only. A milestone that is reached later looks right because LoadBar makes
// a new copy for it.
void ContestProgressBarMilestone::Fade() {
    for (auto& object : fadedObjs) object->SetActive(true);
    for (auto& object : unfadedObjs) object->SetActive(false);
    for (auto& label : {multiplierAmountText, bonusTypeText}) label->SetOpacity(fadedTextAlpha);
    // Pictures that are switched off at the moment turn grey as well.
    for (auto& grey : fadableContentsParent->FindAllBelow<GraphicsGrayscaler>(Also::Inactive)) grey->SetToGrayscale();
}

void ContestProgressBarPlayerAccuracyDisplay::Initialise(int correct, int total) {
    // Multiplied before dividing, so that whole numbers suffice, and in 64 bits, so that the
    // product does not overflow. The rest is cut off: 13 of 15 is 1300 / 15, shown as 86%. Without
    // answers nothing is divided and the display is hidden.
    if (total > 0) text->SetText(Format(TEXT_FORMAT, {int(std::int64_t(correct) * 100 / total)}));
    Object().SetActive(total > 0);
}

void ContestProgressBarPlayerMarker::Initialise(const ContestProgressBarData& data) {
    int correct = data.correctQuestions, answered = data.totalAnsweredQuestions, all = data.totalContestQuestions;
    // The first case that fits wins, so a finished learner with few right answers still gets
    // finishedRect. The half is a whole number: of 15 questions it is 7, and 7 right answers
    // already count as past it.
    auto& place = answered == 0      ? justStartedRect
                  : data.IsFinished()        ? finishedRect
                  : correct < all / 2 ? lessThanHalfwayRect
                                      : greaterThanHalfwayRect;
    infoBoxTf->SetAnchoredPosition({place.x, place.y});
    infoBoxTf->SetSize(place.Size());
    justStartedText->Object().SetActive(answered == 0);
    inProgressText->Object().SetActive(answered != 0);
    finalScoreText->Object().SetActive(data.IsFinished());
    accuracyDisplay->Initialise(correct, answered);
    if (answered != 0) inProgressText->SetText(Format(messageFormat, {correct, answered}));
}

SceneObject& ContestProgressBar::Place(SceneObject& marker, float part) const {
    auto* rect = Rectangle::Of(marker);
    // Both anchors share one point, at this part of the parent's width and half its height; the
    // zero offset below then puts the marker exactly there.
    rect->SetAnchors({part, 0.5f}, {part, 0.5f});
    rect->SetAnchoredPosition({0, 0});
    return marker;
}

void ContestProgressBar::LoadBar(const ContestProgressBarData& data, ContestProgressBarMilestone::Clicked onMilestoneClicked,
                                 bool hasExpired) {
    // The learner's marker lies under the same parent and goes with the milestones.
    DestroyChildren(*_detailsParentTf);
    for (auto& milestone : data.milestones) {
        auto& marker = Copy(_milestoneMarkerTemplate, _detailsParentTf.Get());
        Place(marker.Object(), data.Part(milestone.points)).SetName(milestone.type);
        marker.Initialise(milestone, data.correctQuestions >= milestone.points, onMilestoneClicked);
    }
    _progress = data.Part(data.correctQuestions);
    float answered = data.Part(data.totalAnsweredQuestions);
    questionsRightBarElement->SetAnchors({0, 0}, {_progress, 1});
    // Begins where the right answers end: 13 right of 15 answered, out of 20, reaches from 0.65 to
    // 0.75. The maximum keeps the stretch from turning inside out if fewer were answered than were
    // right.
    questionsWrongBarElement->SetAnchors({_progress, 0}, {std::max(_progress, answered), 1});
    // Who never took part in a contest that is over gets no marker; the stretches are set by then.
    if (data.totalAnsweredQuestions == 0 && hasExpired) return;
    auto& marker = Copy(_playerMarkerTemplate, _detailsParentTf.Get());
    Place(marker.Object(), _progress);
    marker.Initialise(data);
}

REGISTER_TYPE(ContestProgressBarData)
REGISTER_TYPE(ContestProgressBarMilestone)
REGISTER_TYPE(ContestProgressBarPlayerAccuracyDisplay)
REGISTER_TYPE(ContestProgressBarPlayerMarker)
REGISTER_TYPE(ContestProgressBar)

}
