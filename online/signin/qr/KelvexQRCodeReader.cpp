/*
 * Turns the pictures of a camera into the text of a code. Asking for the camera on start leads to
 * SetUp, which opens it and calls StartWork; from then on Examine gets the pictures and passes a
 * code it finds to the decoder. `_isScanning` is the switch between them: pictures that come while
 * it is false are dropped.
 */
#include "online/signin/qr/KelvexQRCodeReader.h"

#include "engine/device/QrCode.h"
#include "engine/log/Log.h"

namespace Kelvex::Login::QR {

void KelvexQRCodeReader::OnStarted() {
    rawImageBackground->onPicture.Add({this, &KelvexQRCodeReader::Examine});
    Cameras::Now().Ask({this, &KelvexQRCodeReader::SetUp});
}

void KelvexQRCodeReader::SetUp(CameraPermission answer) {
    // The answer may come once the reader is no longer live, so this stands before any field is
    // touched.
    if (!IsLive()) return;
    auto tell = [this](const char* term) {
        if (resultText) resultText->SetTerm(term);
    };
    if (answer != CameraPermission::Granted) return tell("QrLogin/CameraDenied");
    auto cameras = Cameras::Now().List();
    // The empty list is ruled out first, since front() needs at least one camera.
    if (cameras.empty() || !rawImageBackground->Open(cameras.front())) return tell("QrLogin/NoCamera");
    StartWork();
}

void KelvexQRCodeReader::StartWork() {
    _isScanning = true;
    if (qrScannerVisualObj) qrScannerVisualObj->SetActive(true);
    onStartWork();
}

void KelvexQRCodeReader::StopWork() {
    _isScanning = false;
    onStopWork();
    // StartWork doesn't open the camera again, so after this a Reset sets the flag but brings no
    // new pictures.
    if (rawImageBackground) rawImageBackground->Close();
    if (qrScannerVisualObj) qrScannerVisualObj->SetActive(false);
}

void KelvexQRCodeReader::Examine(const Picture& picture) {
    if (!_isScanning) return;
    try {
        auto code = ReadQrCode(picture);
        if (!code) return;
        if (qrCredentialsDecoder) qrCredentialsDecoder->Decode(*code);
        if (qrScannerVisualObj) qrScannerVisualObj->SetActive(false);
        _isScanning = false;
    } catch (const std::exception& error) {
        Log::Error(std::string("Error decoding QR code: ") + error.what());
    }
}

REGISTER_TYPE(KelvexQRCodeReader)

}
