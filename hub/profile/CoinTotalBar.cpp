/*
 * Clears the figure, then asks for the current coins and shows them as a whole number; without a
 * user, or when the request fails, the text stays empty.
 */
#include "hub/profile/CoinTotalBar.h"

#include "engine/language/Format.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::LearningSummary {

void CoinTotalBar::Load() {
    _coinValue->SetText("");
    if (!::Common::User::Current()) return;
    ::Synchronisation::WebAPI::GetCurrentCoins({this, &CoinTotalBar::Show}, {});
}

void CoinTotalBar::Show(const ::Synchronisation::CoinsResponse& answer) {
    _coinValue->SetText(FormatValue(answer.coins).Text("n0"));
}

REGISTER_TYPE(CoinTotalBar)

}
