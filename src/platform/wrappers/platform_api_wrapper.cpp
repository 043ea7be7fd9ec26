#include "platform/wrappers/platform_api_wrapper.h"

#include <array>

#include "core/config/static_config.h"
#include "tessel/platform/device.h"

namespace wrenholt {

std::string PlatformApiWrapper::deviceID() const {
    return StaticConfig::instance().additionalDeviceKey + tessel::Device::instance().id();
}

std::string PlatformApiWrapper::systemLanguage() const {
    // The country of the Arabic one is of no matter: its texts are Persian.
    constexpr std::array<std::string_view, 8> locales = {"ar_DZ", "fr_FR", "de_DE", "it_IT",
                                                         "ja_JP", "lv_LV", "ru_RU", "es_ES"};
    const std::string language = tessel::Device::instance().language();
    for (std::string_view locale : locales)
        if (locale.substr(0, locale.find('_')) == language) return std::string(locale);
    return "en_US";
}

}  // namespace wrenholt
