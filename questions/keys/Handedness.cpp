/*
 * Places the question and the keys for the left or right hand. Apply picks the side from the
 * user's settings and calls one of two virtual methods; the subclasses answer with Place and the
 * configuration of that side. As Apply runs again each late frame, a position set elsewhere lasts
 * only until then.
 */
#include "questions/keys/Handedness.h"

#include "online/user/User.h"

namespace Kelvex::Questions {

void HandednessHandler::Apply() {
    auto user = ::Common::User::Current();
    user && user->Settings && user->Settings->left_handed ? ApplyLeftHandConfig() : ApplyRightHandConfig();
}

void HandednessFTEHandler::Place(const HandednessFTEConfig& config) const {
    // Only x is set; the height stays as the layout has it.
    for (auto [rect, x] : {std::pair{questionParentTf.Get(), config.questionParentX}, {keypadTf.Get(), config.keypadX}})
        rect->SetAnchoredPosition({x, rect->AnchoredPosition().y});
}

void HandednessFTETestsHandler::Place(const HandednessFTETestsConfig& config) const {
    auto& keys = config.keypadConfig;
    keypadRect->SetAnchors(keys.minAnchor, keys.maxAnchor);
    keypadRect->SetAnchoredPosition({keys.xPos, keypadRect->AnchoredPosition().y});
    auto& question = config.questionScrollViewConfig;
    questionScrollViewRect->SetAnchors(question.minAnchor, question.maxAnchor);
    // The right distance is counted inwards, so its sign is turned: 20 puts the right edge at -20
    // from its anchor.
    questionScrollViewRect->SetOffsets({question.left, questionScrollViewRect->OffsetMin().y},
                                       {-question.right, questionScrollViewRect->OffsetMax().y});
}

REGISTER_TYPE(HandednessFTEConfig)
REGISTER_TYPE(HandednessFTEHandler)
REGISTER_TYPE(RectConfig)
REGISTER_TYPE(HandednessFTETestsConfig)
REGISTER_TYPE(HandednessFTETestsHandler)

}
