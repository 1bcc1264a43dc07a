#include "hub/profile/CoinTotalBar.h"

#include "engine/language/Format.h"
#include "online/api/WebAPI.h"

namespace Kelvex::Vovez::LearningSummary {

void CoinTotalBar::OnCreated() {
    _coinValue->SetText("");
    ::Synchronisation::WebAPI::GetCurrentCoins({this, &CoinTotalBar::Show}, {});
}

void CoinTotalBar::Show(const ::Synchronisation::CoinsResponse& answer) {
    _coinValue->SetText(FormatValue(answer.coins).Text("##,#"));
}

REGISTER_TYPE(CoinTotalBar)

}
