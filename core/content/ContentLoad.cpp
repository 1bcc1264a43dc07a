/*
 * Wraps one bundle request and turns its outcome into a state that can be polled. LoadTemplates
 * starts the request, CheckProgress settles it once as a bundle or a failure, and Unload lets go
 * of both, after which GetTemplate gives null.
 */
#include "core/content/ContentLoad.h"

#include "engine/log/Log.h"

namespace Kelvex::GamesFramework::Assets {

std::shared_ptr<ITemplatesLoad> TemplateBundleLoad::LoadTemplates(const std::string& bundleName,
                                                                  const std::string& url, const std::string& hash,
                                                                  std::uint32_t crc) {
    auto load = std::make_shared<TemplateBundleLoad>();
    load->_name = bundleName;
    load->_download = Bundles::Request(bundleName, url, hash, crc);
    return load;
}

bool TemplateBundleLoad::CheckProgress() {
    if (!_download || !_download->IsFinished()) return _isDone;
    if (_download->ErrorKind() != BundleRequest::Error::None)
        Fail(_download->ErrorText());
    else if (_bundle = _download->Result(); !_bundle)
        Fail("failed CRC check");
    // Released only now, because Fail still reads the address from it.
    _download = nullptr;
    return _isDone = true;
}

/// The next request then downloads the bundle afresh.
void TemplateBundleLoad::Fail(const std::string& error) {
    Log::Error("Error downloading " + _download->Url() + ": " + error);
    _failed = true;
    EvictBundleFromCache();
}

float TemplateBundleLoad::Progress() const {
    if (_isDone) return 1;
    return _download ? _download->Progress() : 0;
}

// Aborting a running request leaves IsDone() false and Progress() at 0. A finished load stays
// done, but IsLoaded() turns false.
void TemplateBundleLoad::Unload() {
    if (_bundle) _bundle->Unload();
    _bundle = nullptr;
    if (_download) _download->Abort();
    _download = nullptr;
}

std::shared_ptr<const Asset> TemplateBundleLoad::GetTemplate(const std::string& name) {
    return IsLoaded() ? _bundle->Find(name) : nullptr;
}

}
