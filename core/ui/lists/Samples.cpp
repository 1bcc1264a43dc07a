/*
 * Fills sample rows with a number, a text and a picture that comes late, and registers the sample
 * components.
 */
#include "core/ui/lists/Samples.h"

#include "engine/animation/Animate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kelvex::ListViews {

void Samples::Show(RowHolder& row) const {
    auto& object = row.Object();
    auto number = std::size_t(row.Index());
    if (auto label = object.Below("Label"))
        label->Find<Text>()->SetText(std::to_string(number) + (texts.empty() ? "" : " " + texts[number % texts.size()]));
    auto picture = object.Below("Picture");
    if (!picture || pictures.empty()) return;
    auto image = picture->Find<Image>();
    image->SetOpacity(0);
    // The wait goes from 0.1 to 0.7 seconds: item 9 gets 0.1 + 2 * 0.1 = 0.3. If the row is filled
    // again before that, WhileShown drops the call.
    Animate::Call(object, 0.1f + float(number % 7) * 0.1f, row.WhileShown([image, sprite = pictures[number % pictures.size()]] {
        image->SetSprite(sprite);
        image->SetOpacity(1);
    }));
}

REGISTER_TYPE(Samples)
REGISTER_TYPE(SampleList)
REGISTER_TYPE(SampleGrid)

}
