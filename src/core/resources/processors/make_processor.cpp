/*
 * Maps a resource type to the processor that turns its raw asset into the finished object. Each
 * call makes a new processor, because a processor stores the callbacks of the load it works for.
 */
#include "core/resources/processors/display_processors.h"
#include "core/resources/processors/media_processors.h"
#include "core/resources/processors/text_processors.h"

namespace wrenholt {

std::unique_ptr<ProcessorBase> makeProcessor(ResourceType type) {
    switch (type) {
        case ResourceType::TEXT:
        // Bytes can go the same way as texts, because contentOf() accepts both kinds of asset and
        // TesselTextProcessor passes the content on unchanged.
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
        case ResourceType::IMAGE:
            return std::make_unique<TesselImageObjectProcessor>();
        case ResourceType::ANIMATED_IMAGE:
            return std::make_unique<TesselAnimatedImageObjectProcessor>();
        case ResourceType::MODEL:
            return std::make_unique<Tessel3DModelProcessor>();
        case ResourceType::MODEL2D:
            return std::make_unique<Tessel2DModelProcessor>();
        case ResourceType::EFFECT:
            return std::make_unique<TesselJXObjectParticlesProcessor>();
        case ResourceType::WINDOW_VIEW:
            return std::make_unique<WindowViewProcessor>();
        // ANIMATION has no case and ends here, so a caller must test for null before it calls
        // parse().
        default:
            return nullptr;
    }
}

}  // namespace wrenholt
