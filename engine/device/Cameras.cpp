#include "engine/device/Cameras.h"

#include <fcntl.h>
#include <linux/videodev2.h>
#include <sys/ioctl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Picture.h"
#include "engine/log/Log.h"

namespace Engine {

namespace {

ProcessWide<std::unique_ptr<Cameras>> cameras;

/// An open device file.
class File {
public:
    explicit File(const std::string& path) : _file(open(path.c_str(), O_RDWR | O_NONBLOCK)) {}
    ~File() {
        if (_file >= 0) close(_file);
    }
    File(const File&) = delete;
    bool IsOpen() const { return _file >= 0; }
    int Number() const { return _file; }
    template <class T>
    bool Ask(unsigned long what, T& with) const {
        return ioctl(_file, what, &with) == 0;
    }

private:
    int _file;
};

/// The name of a device that takes pictures; empty for others.
std::string NameOf(const File& file) {
    v4l2_capability ability{};
    bool takes = file.IsOpen() && file.Ask(VIDIOC_QUERYCAP, ability) &&
                 (ability.device_caps & V4L2_CAP_VIDEO_CAPTURE) && (ability.device_caps & V4L2_CAP_STREAMING);
    return takes ? reinterpret_cast<const char*>(ability.card) : "";
}

std::vector<std::string> DeviceFiles() {
    std::vector<std::string> files;
    std::error_code none;
    for (auto& entry : std::filesystem::directory_iterator("/dev", none))
        if (entry.path().filename().string().starts_with("video")) files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    return files;
}

std::uint8_t Byte(float value) { return std::uint8_t(std::clamp(value, 0.0f, 255.0f)); }

class Feed : public CameraFeed {
public:
    explicit Feed(const std::string& path) : _file(path) {
        v4l2_format format{};
        format.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        format.fmt.pix = {.width = 640, .height = 480, .pixelformat = V4L2_PIX_FMT_YUYV, .field = V4L2_FIELD_NONE};
        v4l2_requestbuffers wanted{};
        wanted.count = 4;
        wanted.type = format.type;
        wanted.memory = V4L2_MEMORY_MMAP;
        if (!_file.Ask(VIDIOC_S_FMT, format) || format.fmt.pix.pixelformat != V4L2_PIX_FMT_YUYV ||
            !_file.Ask(VIDIOC_REQBUFS, wanted))
            return;
        _width = int(format.fmt.pix.width);
        _height = int(format.fmt.pix.height);
        _stride = format.fmt.pix.bytesperline;
        for (unsigned i = 0; i < wanted.count; ++i) {
            auto buffer = Buffer(i);
            if (!_file.Ask(VIDIOC_QUERYBUF, buffer)) return;
            void* memory = mmap(nullptr, buffer.length, PROT_READ, MAP_SHARED, _file.Number(), buffer.m.offset);
            if (memory == MAP_FAILED) return;
            _memory.push_back({memory, buffer.length});
            if (!_file.Ask(VIDIOC_QBUF, buffer)) return;
        }
        int type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        _runs = _file.Ask(VIDIOC_STREAMON, type);
    }
    ~Feed() override {
        for (auto& [memory, length] : _memory) munmap(memory, length);
    }
    bool Runs() const { return _runs; }

    const Picture* NewPicture() override {
        bool isNew = false;
        for (auto buffer = Buffer(0); _file.Ask(VIDIOC_DQBUF, buffer); buffer = Buffer(0)) {
            Take(static_cast<const std::uint8_t*>(_memory[buffer.index].first));
            isNew = true;
            _file.Ask(VIDIOC_QBUF, buffer);
        }
        return isNew ? &_picture : nullptr;
    }

private:
    static v4l2_buffer Buffer(unsigned index) {
        v4l2_buffer buffer{};
        buffer.index = index;
        buffer.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        buffer.memory = V4L2_MEMORY_MMAP;
        return buffer;
    }
    /// Two pixels share their colour: brightness, blue, brightness, red.
    void Take(const std::uint8_t* data) {
        if (_picture.IsEmpty()) _picture = Picture({_width, _height});
        for (int y = 0; y < _height; ++y) {
            auto* to = _picture.Row(_height - 1 - y);
            auto* from = data + std::size_t(y) * _stride;
            for (int x = 0; x < _width; ++x, to += 4) {
                auto* pair = from + x / 2 * 4;
                float light = pair[x % 2 * 2], blue = pair[1] - 128.0f, red = pair[3] - 128.0f;
                to[0] = Byte(light + 1.402f * red);
                to[1] = Byte(light - 0.344f * blue - 0.714f * red);
                to[2] = Byte(light + 1.772f * blue);
                to[3] = 255;
            }
        }
    }

    File _file;
    std::vector<std::pair<void*, std::size_t>> _memory;
    int _width = 0, _height = 0;
    std::size_t _stride = 0;
    bool _runs = false;
    Picture _picture;
};

}

Cameras& Cameras::Now() {
    if (!*cameras) *cameras = std::make_unique<Cameras>();
    return **cameras;
}

void Cameras::Use(std::unique_ptr<Cameras> other) { *cameras = std::move(other); }

std::vector<CameraInfo> Cameras::List() const {
    std::vector<CameraInfo> found;
    for (auto& path : DeviceFiles())
        if (auto name = NameOf(File(path)); !name.empty()) found.push_back({name, true});
    return found;
}

std::unique_ptr<CameraFeed> Cameras::Open(const std::string& name) {
    for (auto& path : DeviceFiles()) {
        if (NameOf(File(path)) != name) continue;
        auto feed = std::make_unique<Feed>(path);
        if (feed->Runs()) return feed;
    }
    Log::Fault("The camera " + name + " can't be opened");
    return nullptr;
}

}
