/*
 * Looks a name up in a fixed table and builds the platform through the function in the matching
 * row. The caller owns the new object and still has to call its init().
 */
#include "platform/wrappers/platforms.h"

#include "core/config/static_config.h"
#include "platform/phones/tessel_android_platform_wrapper.h"
#include "platform/phones/tessel_ios_platform_wrapper.h"
#include "platform/portals/stand_in/stand_in_page.h"
#include "platform/portals/tessel_webgl_platform_wrapper.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

// A row holds a plain function pointer, so the table can be constexpr and no platform is built
// before its row is chosen.
struct PlatformRow {
    std::string_view name;
    std::unique_ptr<PlatformApiWrapper> (*make)();
};

template <class Platform>
std::unique_ptr<PlatformApiWrapper> newPlatform() {
    return std::make_unique<Platform>();
}

// This platform takes its page in the constructor, which newPlatform() can't pass, so it has a
// maker of its own.
std::unique_ptr<PlatformApiWrapper> newWebPlatform() {
    return std::make_unique<TesselWebglPlatformWrapper>(
        std::make_unique<StandInPage>(StaticConfig::instance().standIns["page"]));
}

constexpr PlatformRow PLATFORMS[] = {
    {"web", newWebPlatform},
    {"android", newPlatform<TesselAndroidPlatformWrapper>},
    {"ios", newPlatform<TesselIosPlatformWrapper>},
    {"desktop", newPlatform<TesselLocalPlatformWrapper>},
};

}  // namespace

std::unique_ptr<PlatformApiWrapper> makePlatform(std::string_view name) {
    for (const PlatformRow& row : PLATFORMS)
        if (row.name == name) return row.make();
    throw tessel::ArgumentError(fmt::format("The settings name the unknown platform '{}'", name));
}

}  // namespace wrenholt
