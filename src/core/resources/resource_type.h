// What a file is to become, and how urgent it is.
#pragma once

#include "tessel/base/enums.h"

namespace wrenholt {

enum class ResourceType {
    MODEL,
    ANIMATION,
    EFFECT,
    IMAGE,
    FONT,
    XML,
    TEXT,
    ZIP_TEXT,
    BUNDLE,
    SOUND,
    WINDOW_VIEW,
    BYTE,
    MODEL2D,
    FONT_ASSET,
    ANIMATED_IMAGE,
    JSON,
};

// The larger runs earlier. What is LOW also waits until nothing else of its kind is being loaded.
enum class LoadPriority { LOW = -1, NONE = 0, MIDDLE = 1, HIGH = 2 };

}  // namespace wrenholt

template <>
inline constexpr auto tessel::enumNames<wrenholt::ResourceType> =
    std::to_array<tessel::EnumName<wrenholt::ResourceType>>({
        {wrenholt::ResourceType::MODEL, "MODEL"},
        {wrenholt::ResourceType::ANIMATION, "ANIMATION"},
        {wrenholt::ResourceType::EFFECT, "EFFECT"},
        {wrenholt::ResourceType::IMAGE, "IMAGE"},
        {wrenholt::ResourceType::FONT, "FONT"},
        {wrenholt::ResourceType::XML, "XML"},
        {wrenholt::ResourceType::TEXT, "TEXT"},
        {wrenholt::ResourceType::ZIP_TEXT, "ZIP_TEXT"},
        {wrenholt::ResourceType::BUNDLE, "BUNDLE"},
        {wrenholt::ResourceType::SOUND, "SOUND"},
        {wrenholt::ResourceType::WINDOW_VIEW, "WINDOW_VIEW"},
        {wrenholt::ResourceType::BYTE, "BYTE"},
        {wrenholt::ResourceType::MODEL2D, "MODEL2D"},
        {wrenholt::ResourceType::FONT_ASSET, "FONT_ASSET"},
        {wrenholt::ResourceType::ANIMATED_IMAGE, "ANIMATED_IMAGE"},
        {wrenholt::ResourceType::JSON, "JSON"},
    });
