#pragma once
#include <string>

namespace Pack {

/// Packs all of a content folder into another one:
///
///     app/NAME.bundle          what ships with the app, a file a folder
///     bundles/NAME-HASH.bundle what the content server offers, named by its fingerprint
///     bundles.json             the record of these: name, file name, checksum, hash, dependencies
///     cache/                   what was made before and still holds: only what has changed is packed
///
/// Gives all faults, one a line, or nothing. A folder with a fault is left out, as are those that need it; the others
/// are packed all the same.
std::string PackContent(const std::string& from, const std::string& to);

}
