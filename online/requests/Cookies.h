#pragma once
#include <string>

namespace Networking {

/// The decoded value of the first cookie in a joined "Set-Cookie" header whose name contains the wanted one;
/// the empty text without it.
std::string ExtractCookie(const std::string& setCookie, const std::string& name);

/// Keeps the newest anti-forgery token of an answer, which later writes send back.
void KeepXsrfToken(const std::string& setCookie);

}
