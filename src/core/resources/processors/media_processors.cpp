/*
 * Checks that the asset holds the one kind that is expected and passes it on as it is, within the
 * same call. Any other kind becomes an error that names the address.
 */
#include "core/resources/processors/media_processors.h"

namespace wrenholt {

void TesselFontProcessor::parseInternal(const tessel::Asset& dataToParse, const std::string& url) {
    auto* const* font = std::get_if<tessel::Font*>(&dataToParse);
    if (!font) return dispatchError("TesselFontProcessor-> Invalid font format: " + url);
    // ResourceData takes only shared pointers, so the font gets one whose deleter does nothing.
    // Otherwise the last user to let go would delete it.
    const auto ownedByTheEngine = [](tessel::Font*) {};
    dispatchComplete(std::shared_ptr<tessel::Font>(*font, ownedByTheEngine));
}

void TesselSoundProcessor::parseInternal(const tessel::Asset& dataToParse, const std::string& url) {
    const auto* clip = std::get_if<std::shared_ptr<const tessel::SoundClip>>(&dataToParse);
    if (!clip) return dispatchError("TesselSoundProcessor-> Invalid sound format:" + url);
    dispatchComplete(*clip);
}

void TesselBundleProcessor::parseInternal(const tessel::Asset& dataToParse, const std::string& url) {
    const auto* bundle = std::get_if<std::shared_ptr<tessel::Bundle>>(&dataToParse);
    if (!bundle) return dispatchError("TesselBundleProcessor-> Invalid bundle format: " + url);
    dispatchComplete(*bundle);
}

}  // namespace wrenholt
