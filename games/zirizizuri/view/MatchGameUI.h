/*
 * Shows the score as a label with a number, and passes other news on to two notices. No score is
 * kept here: SetScore takes the full total, and OnStarted shows 0 until the first one comes.
 */
#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::ZirizIzuri {
using namespace Engine;

/// A name and a number.
class MatchTowerScoreElement : public Component {
public:
    void Initialise(const std::string& label, int value);

private:
    Ref<Text> _label, _value;
    DESCRIBE(MatchTowerScoreElement, (Component), _label, _value)
};

/// Tells what was made of a line, and how it goes.
class MatchGameUI : public Component {
public:
    void OnStarted() override { SetScore(0); }
    void SetScore(int score) { Score->Initialise(ScoreLabel.Text(), score); }
    void SetItemCombined(const std::string& name) { ItemNotice->Burst(name); }
    void SetCombo(const std::string& message);

private:
    Ref<MatchTowerScoreElement> Score;
    LocalisedText ScoreLabel;
    // The full name keeps the type apart from the member ComboNotice, which is called the same.
    Ref<Kelvex::Games::ComboNotice> ItemNotice, ComboNotice;
    Ref<ObjectShaker> CameraShaker;
    DESCRIBE(MatchGameUI, (Component), Score, ScoreLabel, ItemNotice, ComboNotice, CameraShaker)
};

}
