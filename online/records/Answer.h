#pragma once
#include <string>

namespace Kelvex::GamesFramework::Comms {

/// An answer given in a game.
struct Answer {
    int QuestionId = 0;
    std::string AnswerText;
    bool Correct = false;
    /// What the game spends as its own currency.
    int Value = 0;
    /// In milliseconds.
    int Elapsed = 0;
    /// Counting from 1.
    int Attempt = 1;
};

}
