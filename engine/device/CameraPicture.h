#pragma once
#include "engine/device/Cameras.h"
#include "engine/ui/Image.h"

namespace Engine {

/// What the first camera sees, upright, and the QR codes that are held before it.
class CameraPicture : public RawImage {
public:
    /// The text of a code, once for as long as it is in sight.
    Event<std::string> onCode;

    void OnDisabled() override;
    void OnFrame() override;

private:
    void Open(CameraPermission answer);
    std::unique_ptr<CameraFeed> _feed;
    bool _asked = false;
    std::string _inSight;
    DESCRIBE(CameraPicture, (RawImage), onCode)
};

}
