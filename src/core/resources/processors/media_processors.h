// What the engine delivers ready for use.
#pragma once

#include "core/resources/processors/processor_base.h"

namespace wrenholt {

// Holding the result doesn't keep the font alive, as the pointer doesn't own it.
class TesselFontProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

// The clip is shared as const: get<const tessel::SoundClip>() finds it, get<tessel::SoundClip>()
// throws.
class TesselSoundProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

class TesselBundleProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

}  // namespace wrenholt
