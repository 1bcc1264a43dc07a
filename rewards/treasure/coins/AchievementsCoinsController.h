#pragma once
#include "rewards/treasure/AchievementsArea.h"
#include "rewards/treasure/Parcel.h"
#include "rewards/treasure/coins/CoinLedgerListAdapter.h"

namespace Kelvex::Core::Achievements {

struct CoinsArea : AchievementsArea {
    Ref<Text> coinBalanceText;
    /// With a place for the number of coins.
    LocalisedText coinBalanceFormat;
    Ref<CoinLedger::CoinLedgerListAdapter> coinLedgerListAdapter;
    DESCRIBE(CoinsArea, (AchievementsArea), coinBalanceText, coinBalanceFormat, coinLedgerListAdapter)
};

/// Where the learner's coins came from and went. The tab stays away until there is something to tell.
class AchievementsCoinsController : public Component {
public:
    CoinsArea coinsArea;

    /// The next page, unless one is on its way.
    void GetCoinLedgerEntries();
    void OnDestroyed() override { _loading.Stop(); }

private:
    using Page = std::vector<CoinLedger::CoinLedgerData>;
    void OnCoinLedgerDataReceived(const Page& page);
    void Fail();
    void AddPage(const Page& page);
    Routine LoadCoins(Page page);

    Parcel _icons{"coin-ledger"};
    RunningRoutine _loading;
    DESCRIBE(AchievementsCoinsController, (Component), coinsArea, GetCoinLedgerEntries)
};

}
