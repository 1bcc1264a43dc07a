#pragma once

namespace School {

/// Whether this machine can read words aloud.
bool CanSpeak();

}
