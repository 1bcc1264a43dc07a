#include "engine/device/CameraPicture.h"

#include "engine/device/QrCode.h"

namespace Engine {

void CameraPicture::OnDisabled() {
    _feed.reset();
    _asked = false;
    RawImage::OnDisabled();
}

void CameraPicture::Open(CameraPermission answer) {
    auto cameras = Cameras::Now().List();
    if (answer == CameraPermission::Granted && IsLive() && !cameras.empty()) _feed = Cameras::Now().Open(cameras[0].name);
}

void CameraPicture::OnFrame() {
    if (!std::exchange(_asked, true)) Cameras::Now().Ask({this, &CameraPicture::Open});
    auto* picture = _feed ? _feed->NewPicture() : nullptr;
    if (!picture) return;
    texture = Texture::Make(*picture, false);
    Object().SetEuler({0, 0, float(-_feed->Rotation())});
    Object().SetLocalScale({1, _feed->IsMirrored() ? -1 : 1, 1});
    auto code = ReadQrCode(*picture).value_or("");
    if (code != std::exchange(_inSight, code) && !code.empty()) onCode(code);
}

REGISTER_TYPE(CameraPicture)

}
