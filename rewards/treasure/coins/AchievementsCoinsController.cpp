/*
 * Fetches the coin ledger page by page and hands the pages to the list. The first page takes a
 * longer way through LoadCoins, which gets the icons before it shows anything and then asks for
 * the balance. Later pages go straight to the list. A page begun with BeginPage is closed by
 * AddPage or, when it fails or the first one is empty, by DropPage.
 */
#include "rewards/treasure/coins/AchievementsCoinsController.h"

#include "core/tasks/PersistentTaskRunner.h"
#include "core/text/SafeString.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/records/AccountRecords.h"
#include "rewards/treasure/AchievementsDispatcher.h"

namespace Kelvex::Core::Achievements {

using ::Synchronisation::WebAPI;

void AchievementsCoinsController::GetCoinLedgerEntries() {
    auto& list = *coinsArea.coinLedgerListAdapter;
    if (!list.BeginPage()) return;
    // Only the first page shows the waiting state; later on, the rows already there stay in view.
    if (list.IsFirstPage()) coinsArea.ShowWaiting();
    else coinsArea.ShowContent();
    WebAPI::GetCoinLedger({this, &AchievementsCoinsController::OnCoinLedgerDataReceived},
                          {this, [this](int code, const std::string& message) {
                               Fail();
                               AchievementsDispatcher::OnError(code, message);
                           }},
                          list.NextPage());
}

void AchievementsCoinsController::Fail() {
    coinsArea.ShowFailure();
    coinsArea.coinLedgerListAdapter->DropPage();
}

void AchievementsCoinsController::OnCoinLedgerDataReceived(const Page& page) {
    auto& list = *coinsArea.coinLedgerListAdapter;
    if (!list.IsFirstPage()) return AddPage(page);
    // An empty first page hides the button of the tab, and a later answer with entries brings it
    // back.
    coinsArea.tabButton->SetActive(!page.empty());
    if (page.empty()) return list.DropPage();
    _loading.Stop();
    _loading = Tasks::PersistentTaskRunner::RunTask(LoadCoins(page));
}

void AchievementsCoinsController::AddPage(const Page& page) {
    coinsArea.coinLedgerListAdapter->AddPage(page, GamesFramework::App::GlobalConfiguration::Now().PerPageLimits.coin_ledger);
}

// The page is taken by value, because the routine goes on after the callback that lent it has
// returned.
Routine AchievementsCoinsController::LoadCoins(Page page) {
    auto& list = *coinsArea.coinLedgerListAdapter;
    co_await _icons.Fetch();
    list.categories = _icons.Find<CoinLedger::CoinLedgerCategoryContainer>("CoinLedgerMappingContainer");
    // Null covers both a bundle that didn't come and one without this container.
    if (!list.categories) {
        Fail();
        co_return;
    }
    // The categories are set by now, so the list has them when its first rows arrive.
    AddPage(page);
    coinsArea.ShowContent();
    // Blank until the balance is known, and it stays so if that request fails.
    coinsArea.coinBalanceText->SetText("");
    // The balance is told as it is when somebody looks.
    co_await Until([shown = &list] { return shown->IsLive(); });
    WebAPI::GetCurrentCoins({this, [this](const ::Synchronisation::CoinsResponse& answer) {
                                 coinsArea.coinBalanceText->SetText(::Utils::SafeString::Format(
                                     coinsArea.coinBalanceFormat, FormatValue(answer.coins).Text("n0")));
                             }},
                            {});
}

REGISTER_TYPE(CoinsArea)
REGISTER_TYPE(AchievementsCoinsController)

}
