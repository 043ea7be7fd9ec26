/*
 * Builds addresses by putting a folder in front of a path and handing the result to a more general
 * method, until one of two methods adds the server's base address from StaticConfig.
 * Configuration, localization and bundle lists end at the configuration server; pictures, models,
 * sounds and bundles end at the static server. Item pictures are also renamed on the way to fit
 * the server's flat folders, and lookups by name or id get the path from DynamicConfig first.
 * Nothing is kept between calls, and no method checks that a file exists.
 */
#include "core/resources/resource_paths.h"

#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/log.h"

namespace wrenholt {
std::string ResourcePaths::getConfigServerUrl(std::string_view relativePath) {
    // Base and path are joined as they are, with no "/" put between them, so the configured base
    // has to bring its own. The view is copied into a string because the two can't be added
    // directly.
    return StaticConfig::instance().LOADER_PARAMS.configServerUrl() + std::string(relativePath);
}
std::string ResourcePaths::getConfigUrl(std::string_view relativePath) {
    return getConfigServerUrl(fmt::format("assets/tilvane/config/{}", relativePath));
}
std::string ResourcePaths::getLocalizationUrl(std::string_view relativePath) {
    return getConfigServerUrl(fmt::format("assets/tilvane/localization/{}", relativePath));
}
std::string ResourcePaths::getBundlesConfigUrl(std::string_view relativePath) {
    return getConfigServerUrl(fmt::format("assets/mobilestessel/{}", relativePath));
}

std::string ResourcePaths::getFileStaticUrl(std::string_view relativePath) {
    return StaticConfig::instance().LOADER_PARAMS.staticServerUrl() + std::string(relativePath);
}
std::string ResourcePaths::getBundlesUrl(std::string_view relativePath) {
    return getFileStaticUrl(fmt::format("mobilestessel/{}", relativePath));
}
std::string ResourcePaths::getSoundUrl(std::string_view relativePath) {
    return getFileStaticUrl(fmt::format("tilvane/sounds/{}", relativePath));
}
std::string ResourcePaths::getUsersUrl(std::string_view relativePath) {
    return getFileStaticUrl(fmt::format("tilvane/users/{}", relativePath));
}

std::string ResourcePaths::getRootUrl(std::string_view relativePath) {
    // There is no "/" before the placeholder: a path of "gui/a.png" would give
    // "mobilestessel/tilvanegui/a.png".
    return getFileStaticUrl(fmt::format("mobilestessel/tilvane{}", relativePath));
}
std::string ResourcePaths::getGuiUrl(std::string_view relativePath) {
    return getRootUrl(fmt::format("/gui/{}", relativePath));
}
std::string ResourcePaths::get3dModelUrl(std::string_view relativePath) {
    return getRootUrl(fmt::format("/gfx/3d_models/{}", relativePath));
}
std::string ResourcePaths::get2dModelUrl(std::string_view relativePath) {
    return getRootUrl(fmt::format("/gfx/2d_models/{}", relativePath));
}
std::string ResourcePaths::getUiModelUrl(std::string_view relativePath) {
    return getRootUrl(fmt::format("/gfx/ui/{}", relativePath));
}
std::string ResourcePaths::getAvatarToolUrl(std::string_view relativePath) {
    // The folders grow from the inside out: "axe" becomes "avatar/tools/axe", then
    // "/gfx/3d_models/avatar/tools/axe", then
    // "mobilestessel/tilvane/gfx/3d_models/avatar/tools/axe" behind the static server's base.
    return get3dModelUrl(fmt::format("avatar/tools/{}", relativePath));
}
std::string ResourcePaths::getAvatarAnimationUrl(std::string_view relativePath) {
    return get3dModelUrl(fmt::format("avatar/animations/{}", relativePath));
}
std::string ResourcePaths::getOtherUrl(std::string_view relativePath) {
    return getRootUrl(fmt::format("/other/{}", relativePath));
}

std::string ResourcePaths::getItemBundleSpecificUrl(std::string_view relativePath) {
    // Without this, an item that has no icon name would get the address of the items folder
    // itself.
    if (relativePath.empty()) return {};
    std::string folded(relativePath);
    size_t folder = folded.find('/');
    // Only the slashes after the first one change, so "a/b/c/d.png" becomes "a/b-c-d.png". A path
    // with one slash or none stays as it is.
    if (folder != folded.npos) std::replace(folded.begin() + folder + 1, folded.end(), '/', '-');
    return getRootUrl(fmt::format("/items/{}", folded));
}
std::string ResourcePaths::getTaskIllustrationUrl(std::string_view itemRelativeUrl) {
    // The prefix counts as the one folder that is kept, so the item's own folders are all folded:
    // "spring/egg.png" ends as "events/spring-egg.png".
    return getItemBundleSpecificUrl(fmt::format("events/{}", itemRelativeUrl));
}
std::string ResourcePaths::getDailyItemUrl(std::string_view itemRelativeUrl) {
    return getItemBundleSpecificUrl(fmt::format("daily/{}", itemRelativeUrl));
}

std::string ResourcePaths::getItemUrl(std::string_view relativePath, std::string_view debugKey) {
    // The log entry doesn't stop the call: an empty path still returns the address of the items
    // folder, unlike in getItemBundleSpecificUrl.
    if (relativePath.empty()) Log::e(fmt::format("RelativePath is null for logic:{}", debugKey));
    return getRootUrl(fmt::format("/items/{}", relativePath));
}

std::string ResourcePaths::getUrlByResourceName(std::string_view resourceName) {
    const ItemMeta* item = DynamicConfig::instance().getItemMetaByName(resourceName);
    return item ? getItemBundleSpecificUrl(item->iconName) : "";
}
std::string ResourcePaths::getUrlById(int itemId) {
    const ItemMeta* item = DynamicConfig::instance().getItemMetaById(itemId);
    return item ? getItemBundleSpecificUrl(item->iconName) : "";
}
std::string ResourcePaths::getBigImageUrlByResourceNameIfHash(std::string_view resourceName) {
    const ItemMeta* item = DynamicConfig::instance().getItemMetaByName(resourceName);
    // An unknown item also goes this way; the second lookup then gives the empty address, so
    // callers have one result to test for.
    if (!item || item->bigIconName.empty()) return getUrlByResourceName(resourceName);
    return getItemBundleSpecificUrl(item->bigIconName);
}

}  // namespace wrenholt
