/*
 * Answers what a VIP level looks like and gives, and how the player stands to it. The level number
 * makes the keys and file names, the JSON entry gives the bonuses, and the player's own level is
 * read from UserManager on each call, so nothing here goes stale when it rises.
 */
#include "economy/vip/vip_level_item.h"

#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "platform/users/user_manager.h"

namespace wrenholt {

// For a player at level 5, level 3 is reached but not current; level 5 is both.
bool VipLevelItem::isReached() const {
    return UserManager::instance().player()->vipLevel >= level_;
}

bool VipLevelItem::isCurrentLevel() const {
    return UserManager::instance().player()->vipLevel == level_;
}

// Level 2 reads the text "vip_2_title", then has its "sex" selector resolved for the current
// gender.
std::string VipLevelItem::titleText() const {
    return LanguageHelper::replaceSelectorForCurrentGender(
        GameContext::text->get(fmt::format("vip_{}_title", level_)), "sex");
}

std::string VipLevelItem::iconName() const {
    return fmt::format("vip-vip_level_{}.png", level_);
}

std::string VipLevelItem::iconPath() const {
    return ResourcePaths::getItemUrl(iconName(), "VipLevelItem");
}

std::vector<VipLevelItem::VipMastery> VipLevelItem::masteryAdvantagesData() const {
    std::vector<VipMastery> lines;
    // Keeps the order of ALL_MASTERY and leaves out values of zero or less. The active flag
    // belongs to the whole level, so it is the same on each line.
    for (const Mastery mastery : ALL_MASTERY)
        if (const float value = getMasteryValue(mastery); value > 0)
            lines.push_back({fmt::format("{}_text_key", mastery), value, isReached()});
    return lines;
}

}  // namespace wrenholt
