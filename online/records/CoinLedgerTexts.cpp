// How the coin ledger is told to children.
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "online/records/AchievementRecords.h"

namespace Kelvex::Achievements {

using Engine::Language;
using ::Utils::SafeString::Format;
namespace Texts = ScriptLocalization::CoinLedger;

std::string CoinLedgerData::FormattedAmount() const { return Engine::FormatValue(amount).Text("##,#"); }

// Uses the entry's own message where its category allows, and otherwise a general one that tells
// whether money was gained. In the messages {0} takes the item and {1} the other user's screen
// name.
std::string CoinLedgerData::LocalisedDescription() const {
    // An empty code skips the lookup, so the bare prefix is not taken for a key.
    auto textOf = [](const std::string& code) { return code.empty() ? "" : Language::Now().Text("CoinLedger/" + code); };
    auto fallback = [this] {
        auto text = HasGainedMoney() ? Texts::generic_balance_increase() : Texts::generic_balance_reduction();
        return text.empty() ? "Balance updated" : text;
    };
    auto item = [this] {
        // Any type but "Avatar::Item" is looked up among the world items: the code "lamp" becomes
        // "WorldItems/lamp".
        const char* kind = associated_item_type == "Avatar::Item" ? "AvatarItems/" : "WorldItems/";
        return Engine::LocalisedText{kind + associated_item_code, associated_item_code}.Text();
    };
    auto text = textOf(user_facing_message_code);
    using enum Achievements::LedgerCategory;
    switch (LedgerCategory()) {
        case unknown:
        case unassigned: return fallback();
        case teacher_reward:
        case teacher_reward_generic: return Texts::teacher_reward_generic();
        case parent_reward:
        case parent_reward_generic: return Texts::parent_reward_generic();
        case gift:
            // Some come from nobody in particular.
            if (!text.empty() && associated_user_screen_name.empty()) {
                // A code "gift_sent" is looked up here as "gift_sent_nameless", and that text is
                // given only the item.
                text = textOf(user_facing_message_code + "_nameless");
                return text.empty() ? fallback() : Format(text, item());
            }
            // A gift with a sender, or one without a text, is treated like the two item categories
            // below.
            [[fallthrough]];
        case avatar:
        case world: return text.empty() ? fallback() : Format(text, item(), associated_user_screen_name);
        default:
            // There is nothing to fill in.
            return text.empty() || text.find("{0}") != text.npos || text.find("{1}") != text.npos ? fallback() : text;
    }
}

}
