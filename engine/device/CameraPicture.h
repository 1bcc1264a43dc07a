#pragma once
#include "engine/device/Cameras.h"
#include "engine/ui/Image.h"

namespace Engine {

/// What a camera sees, live: upright however the device is held, and as in a mirror when the camera looks at its user. It
/// covers its parent, which may clip it.
///
///     if (picture.Open(Cameras::Now().List().at(0))) picture.onPicture.Add({this, &Reader::Examine});
class CameraPicture : public RawImage {
public:
    /// False when the camera can't be opened.
    bool Open(const CameraInfo& camera);
    /// Closes the camera and clears the picture.
    void Close();

    /// Each new picture, as the camera took it.
    Event<const Picture&> onPicture;

    void OnFrame() override;
    void OnDisabled() override;

private:
    void Place(Vec2 size);
    std::unique_ptr<CameraFeed> _feed;
    std::shared_ptr<Texture> _texture;
    bool _facesFront = false;
    DESCRIBE(CameraPicture, (RawImage))
};

}
