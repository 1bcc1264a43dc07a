#pragma once

namespace Kelvex::GamesFramework {

/// Whether what the child does counts in the game: not while the game stands still, nor while the child reads how to play or is
/// asked whether to leave. In a match time goes on behind both.
///
///     if (MayPlay() && Input::KeyWentDown(Key::Space)) Jump();
bool MayPlay();
/// Whether one of these two lies over the game.
bool IsCovered();

}
