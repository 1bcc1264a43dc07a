/*
 * Scans the whole board for runs of equal pieces, first along the rows and then along the columns.
 * Neighbours gather in one shared run; a gap, another type or the end of a row or column closes
 * it. A run that is long enough adds to the score, sends off a projectile, raises the combo and
 * kills its pieces. Dying pieces keep their cells for now, so a piece used in a row still counts
 * in its column.
 */
#include "games/zirizizuri/board/MatchDetector.h"

#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "games/zirizizuri/board/MatchGrid.h"

namespace Kelvex::Games::ZirizIzuri {

void MatchDetector::StartMatching() {
    for (int y = 0; y < Grid->SizeY; ++y) {
        for (int x = 0; x < Grid->SizeX; ++x) CheckCellForMatch(x, y);
        CheckForWinningLineAndReset();
    }
    for (int x = 0; x < Grid->SizeX; ++x) {
        for (int y = 0; y < Grid->SizeY; ++y) CheckCellForMatch(x, y);
        CheckForWinningLineAndReset();
    }
}

void MatchDetector::CheckCellForMatch(int x, int y) {
    auto piece = Grid->GetObjectAt(x, y);
    if (!piece || (!_run.empty() && piece->TypeId != _run.front()->TypeId)) CheckForWinningLineAndReset();
    if (piece) _run.push_back(piece.Get());
}

void MatchDetector::CheckForWinningLineAndReset() {
    // Empties the run whether or not it was long enough, so the next cell starts a new one.
    auto run = std::exchange(_run, {});
    if (int(run.size()) >= MinimumLine) ConsumeLine(run);
}

void MatchDetector::ConsumeLine(const std::vector<MatchGridObject*>& line) {
    auto& first = *line.front();
    // With a MinimumLine of 3, three pieces are worth 1, four 2 and five 3.
    int worth = int(line.size()) - MinimumLine + 1;
    Score += worth;
    Interface->SetScore(Score);
    Interface->SetItemCombined(first.DisplayName() + (worth > 1 ? " x" + std::to_string(worth) : ""));
    Copy(ProjectileTemplate, &Object()).Launch(line, worth, Tower, ProjectileTargetOffset);
    if (first.MatchSoundEffect) AudioPlayer->PlayOneShot(first.MatchSoundEffect);
    else Log::Warning("Match piece " + first.Object().Name() + " (type id = " + std::to_string(first.TypeId) + ") has no sound effect");
    RaiseCombo();
    for (auto* piece : line) piece->Kill();
}

void MatchDetector::RaiseCombo() {
    // The first line of a combo gives -1 and shows nothing, the second gives 0 and the fourth 2.
    int index = ++_comboLevel - 2;
    if (index < 0 || index >= int(ComboMessages.size())) return;
    _bestComboMessageIndex = std::max(_bestComboMessageIndex, index);
    Interface->SetCombo(ComboMessages[std::size_t(index)].DisplayMessage());
    if (index >= BADGE_ACHIEVEMENT_COMBO_INDEX && Scenes::ActiveName() == "ZirizIzuri")
        MessageBroker::Instance().PublishMessage(Message("Ziriz Izuri Combo"));
}

std::optional<std::string> MatchDetector::BestComboMessage() const {
    if (_bestComboMessageIndex < 0) return {};
    return ComboMessages[std::size_t(_bestComboMessageIndex)].DisplayMessage();
}

REGISTER_TYPE(MatchDetector)

}
