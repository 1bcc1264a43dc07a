#pragma once
#include "engine/device/CameraPicture.h"
#include "engine/ui/Text.h"
#include "online/signin/qr/KelvexQRCredentialsDecoder.h"

namespace Kelvex::Login::QR {

/// Looks through the first camera for a card and hands its text on. It stops at the first code, good or bad, until it is
/// told to try again.
class KelvexQRCodeReader : public Component {
public:
    Event<> onStartWork, onStopWork;

    void StartWork();
    void Reset() { StartWork(); }
    /// Closes the camera, for as long as the scene lasts.
    void StopWork();

    void OnStarted() override;
    void OnDisabled() override { StopWork(); }

private:
    void SetUp(CameraPermission answer);
    void Examine(const Picture& picture);

    Ref<CameraPicture> rawImageBackground;
    /// Tells why there is no picture.
    Ref<Text> resultText;
    /// The frame to hold the card in.
    Ref<SceneObject> qrScannerVisualObj;
    Ref<KelvexQRCredentialsDecoder> qrCredentialsDecoder;
    bool _isScanning = false;
    DESCRIBE(KelvexQRCodeReader, (Component), onStartWork, onStopWork, rawImageBackground, resultText, qrScannerVisualObj,
             qrCredentialsDecoder, StartWork, Reset, StopWork)
};

}
