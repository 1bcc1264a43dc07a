#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/events/Callback.h"

namespace Engine {

class Picture;

struct CameraInfo {
    std::string name;
    bool facesFront = false;
};

/// What the user says when asked whether the app may look through the camera.
enum class CameraPermission { Granted, Refused, RefusedForGood };

/// An open camera; it closes with this object.
class CameraFeed {
public:
    virtual ~CameraFeed() = default;
    /// What came since the last call; null when there is nothing new. The first pictures may be tiny stand-ins.
    virtual const Picture* NewPicture() = 0;
    /// How far the picture must be turned clockwise to stand upright: 0, 90, 180 or 270 degrees.
    virtual int Rotation() const { return 0; }
    /// Whether its rows come from the foot up, before it is turned.
    virtual bool IsMirrored() const { return false; }
};

/// The device's cameras.
///
///     Cameras::Now().Ask([this](CameraPermission answer) {
///         if (answer == CameraPermission::Granted) _feed = Cameras::Now().Open(Cameras::Now().List().at(0).name);
///     });
///
/// This class is a plain computer's; tests derive their own and hand it to `Use`.
class Cameras {
public:
    static Cameras& Now();
    /// From now on this one serves.
    static void Use(std::unique_ptr<Cameras> cameras);
    virtual ~Cameras() = default;

    /// Whether the app may look without asking.
    virtual bool IsAllowed() const { return true; }
    /// The answer may take a while.
    virtual void Ask(Callback<CameraPermission> onAnswer) { onAnswer(CameraPermission::Granted); }
    virtual std::vector<CameraInfo> List() const;
    /// Null, with a log line, when it can't be opened.
    virtual std::unique_ptr<CameraFeed> Open(const std::string& name);
};

}
