/*
 * Opens a question's picture by scaling its parent up from nothing, and closes it by scaling down
 * before switching the object off. The minimising flag ties the two together: it stops a second
 * closing, and Show clears it so that a closing still under way does not hide the new picture. A
 * separate component runs the dots of a message.
 */
#include "questions/display/ImageFragmentViewer.h"

#include "engine/time/Time.h"

using namespace Engine;

void ImageFragmentViewer::OnCreated() {
    for (auto& button : minimiseButtons) button->onClick.Add({this, &ImageFragmentViewer::Minimise});
}

float ImageFragmentViewer::ScaleFor(float area) const {
    float start = startShrinkingSize.x * startShrinkingSize.y, stop = stopShrinkingSize.x * stopShrinkingSize.y;
    // With the default sizes the areas are 15625 and 4096. A picture of 100 by 100 lies about 0.51
    // of the way up and gets a scale of about 0.76; one of 64 by 64 or less gets 0.5.
    if (area > start || start <= stop) return 1;
    return glm::mix(maxSizeReductionAmount, 1.0f, std::clamp((std::max(area, stop) - stop) / (start - stop), 0.0f, 1.0f));
}

void ImageFragmentViewer::Show(AssetRef<Sprite> picture) {
    if (!CanMaximiseImages || !picture) return;
    image->SetSprite(picture);
    image->Object().SetLocalScale(originalImageSize * ScaleFor(picture->Size().x * picture->Size().y));
    Object().SetActive(true);
    contentParentTf->SetLocalScale(0);
    contentParentTf->SetActive(true);
    minimising = false;
    Animate::Scale(*contentParentTf, Vec3(1), scaleInDuration);
}

void ImageFragmentViewer::HideIfVisible() {
    if (Object().IsActive()) Minimise();
}

void ImageFragmentViewer::Minimise() {
    if (std::exchange(minimising, true)) return;
    Animate::Scale(*contentParentTf, Vec3(0), scaleInDuration, {.onComplete = {this, [this] {
                                                                                  // It may have been opened again.
                                                                                  if (std::exchange(minimising, false)) Object().SetActive(false);
                                                                              }}});
}

void InterQuestionMessageAnimation::OnFrame() {
    _progress += Time::Step();
    if (_progress <= _speed) return;
    _progress = 0;
    // Cycles through one to five dots.
    _text->SetText(std::string(std::size_t(++_currentValue % 5 + 1), '.'));
}

REGISTER_TYPE(ImageFragmentViewer)
REGISTER_TYPE(InterQuestionMessageAnimation)
