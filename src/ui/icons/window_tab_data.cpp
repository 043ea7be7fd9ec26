/*
 * Chooses a tab's picture: otherIconUrl goes first, and with neither it nor tabIcon the result is
 * empty.
 */
#include "ui/icons/window_tab_data.h"

#include "core/resources/resource_paths.h"

namespace wrenholt {

std::string WindowTabData::tabIconUrl() const {
    if (!otherIconUrl.empty() || tabIcon.empty()) return otherIconUrl;
    return ResourcePaths::getItemUrl(fmt::format("tabs/{}.png", tabIcon), "tabIconUrl");
}

}  // namespace wrenholt
