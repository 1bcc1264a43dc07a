/*
 * Looks the key up in whichever language is current at the call.
 */
#include "core/language/ScriptLocalization.h"

#include "engine/language/Language.h"

std::string ScriptLocalization::Text(const char* key) { return Engine::Language::Now().Text(key); }
