#pragma once
#include "engine/ui/Text.h"
#include "online/records/AccountRecords.h"

namespace Kelvex::Vovez::LearningSummary {
using namespace Engine;

/// The learner's coins, as they are when the home screen opens.
class CoinTotalBar : public Component {
public:
    void Load();

    void OnCreated() override { Load(); }

private:
    void Show(const ::Synchronisation::CoinsResponse& answer);
    Ref<Text> _coinValue;
    DESCRIBE(CoinTotalBar, (Component), _coinValue, Load)
};

}
