/*
 * Reads and writes QR codes through ZXing, whose rows run downwards from the top, while a
 * picture's run upwards from the bottom.
 */
#include "engine/device/QrCode.h"

#include <ZXing/BitMatrix.h>
#include <ZXing/MultiFormatWriter.h>
#include <ZXing/ReadBarcode.h>
#include <ZXing/TextUtfEncoding.h>

#include "engine/drawing/Picture.h"

namespace Engine {

std::optional<std::string> ReadQrCode(const Picture& picture) {
    if (picture.IsEmpty()) return {};
    // The rows run from the bottom up: read backwards from the last one.
    auto size = picture.Size();
    int stride = size.x * 4;
    // The negative stride makes each next row lie earlier in memory: for a picture 64 wide, 256
    // bytes before the one above it.
    ZXing::ImageView view(picture.Row(size.y - 1), size.x, size.y, ZXing::ImageFormat::RGBX, -stride);
    auto found = ZXing::ReadBarcode(view, ZXing::DecodeHints().setFormats(ZXing::BarcodeFormat::QRCode));
    return found.isValid() ? std::optional(ZXing::TextUtfEncoding::ToUtf8(found.text())) : std::nullopt;
}

Picture MakeQrCode(const std::string& text, int size) {
    auto dots = ZXing::MultiFormatWriter(ZXing::BarcodeFormat::QRCode)
                    .setEncoding(ZXing::CharacterSet::UTF8)
                    .encode(text, size, size);
    // Sized by the matrix and not by `size`, as a code that does not fit comes out larger.
    Picture picture({dots.width(), dots.height()}, {1, 1, 1, 1});
    for (int y = 0; y < dots.height(); ++y)
        for (int x = 0; x < dots.width(); ++x)
            if (dots.get(x, y)) picture.Set(x, dots.height() - 1 - y, {0, 0, 0, 1});
    return picture;
}

}
