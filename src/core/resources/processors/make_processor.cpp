#include "core/resources/processors/media_processors.h"
#include "core/resources/processors/text_processors.h"

namespace wrenholt {

std::unique_ptr<ProcessorBase> makeProcessor(ResourceType type) {
    switch (type) {
        case ResourceType::TEXT:
        case ResourceType::BYTE:
            return std::make_unique<TesselTextProcessor>();
        case ResourceType::ZIP_TEXT:
            return std::make_unique<TesselZipTextProcessor>();
        case ResourceType::XML:
            return std::make_unique<TesselXmlProcessor>();
        case ResourceType::JSON:
            return std::make_unique<JsonProcessor>();
        case ResourceType::FONT:
        case ResourceType::FONT_ASSET:
            return std::make_unique<TesselFontProcessor>();
        case ResourceType::SOUND:
            return std::make_unique<TesselSoundProcessor>();
        case ResourceType::BUNDLE:
            return std::make_unique<TesselBundleProcessor>();
        // TODO(display/objects): IMAGE, ANIMATED_IMAGE, MODEL, MODEL2D, EFFECT and WINDOW_VIEW
        default:
            return nullptr;
    }
}

}  // namespace wrenholt
