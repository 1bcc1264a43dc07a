#pragma once
#include "engine/describe/Type.h"

/// Signing in with the code on a pupil's card, before the camera or as a link.
namespace Kelvex::Login::QR {
using namespace Engine;

enum class QRDecodeFailReason { StringNullOrEmpty, InvalidCode };
DESCRIBE_ENUM(QRDecodeFailReason, StringNullOrEmpty, InvalidCode)

/// Reads the account out of a card's text: anything, "?", the user name, "#", the password, both in Base64. Such a text is
/// never shown or logged.
class KelvexQRCredentialsDecoder : public Component {
public:
    /// User name and password.
    Event<std::string, std::string> onDecodeSuccess;
    Event<QRDecodeFailReason> onDecodeFailed;

    /// Raises one of the events before it returns. Throws when a part is no Base64.
    void Decode(std::string payload);
    /// None for an empty text.
    static std::optional<std::string> Base64Decode(std::string_view text);

private:
    DESCRIBE(KelvexQRCredentialsDecoder, (Component), onDecodeSuccess, onDecodeFailed, Decode)
};

}
