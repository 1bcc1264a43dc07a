#include "engine/device/CameraPicture.h"

namespace Engine {

bool CameraPicture::Open(const CameraInfo& camera) {
    _feed = Cameras::Now().Open(camera.name);
    _facesFront = camera.facesFront;
    return _feed != nullptr;
}

void CameraPicture::Close() {
    _feed.reset();
    texture = _texture = nullptr;
}

void CameraPicture::OnDisabled() {
    Close();
    RawImage::OnDisabled();
}

/// A mirror stands before the turned picture, so it turns the other way.
void CameraPicture::Place(Vec2 size) {
    int turned = _feed->Rotation();
    bool lies = turned % 180 != 0;
    auto upright = lies ? Vec2(size.y, size.x) : size;
    auto room = Rectangle::Of(*Object().Parent())->Size() / upright;
    Box().SetAnchors(Vec2(0.5f), Vec2(0.5f));
    Box().SetAnchoredPosition(Vec2(0));
    Box().SetSize(size * std::max(room.x, room.y));
    Object().SetEuler({0, 0, float(_facesFront ? turned : -turned)});
    Object().SetLocalScale({_facesFront ? -1 : 1, _feed->IsMirrored() ? -1 : 1, 1});
}

void CameraPicture::OnFrame() {
    auto* picture = _feed ? _feed->NewPicture() : nullptr;
    if (!picture || picture->IsEmpty()) return;
    if (_texture && _texture->Size() == picture->Size()) _texture->Upload({0, 0}, *picture);
    else texture = _texture = Texture::Make(*picture, false);
    Place(Vec2(picture->Size()));
    onPicture(*picture);
}

REGISTER_TYPE(CameraPicture)

}
