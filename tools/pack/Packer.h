#pragma once
#include <string>

namespace Pack {

/// Packs all of a content folder into another one:
///
///     app/NAME.bundle          what ships with the app, a file a folder
///     bundles/NAME-HASH.bundle what the content server offers, named by its fingerprint
///     bundles.json             the record of these: name, file name, checksum, hash, dependencies
///     cache/                   pictures and sounds that were made before
///
/// Gives all faults, one a line, or nothing. With a fault everything stays as it was.
std::string PackContent(const std::string& from, const std::string& to);

}
