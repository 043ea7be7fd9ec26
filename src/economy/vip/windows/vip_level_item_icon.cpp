/*
 * Draws a level's card and the bonus lines in it. The card's refresh sets picture, colors and
 * title from the level and then hands the level's bonuses to the inner panel, which shows each
 * with a VipAdvantageItemIcon.
 */
#include "economy/vip/windows/vip_level_item_icon.h"

#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

void VipAdvantageItemIcon::onRefresh() {
    const auto description = getTextField("description_text"), count = getTextField("count_text");
    description->setText(localized(data().text));
    description->setColor(data().active ? ACTIVE_DESC_COLOR : LOCKED_COLOR);
    count->setText("+" + tessel::numberText(data().value));
    count->setColor(data().active ? ACTIVE_COUNT_COLOR : LOCKED_COLOR);
}

void VipLevelItemIcon::initResourcesIcon() {
    setImageHolder(getChild("vip_icon_anchor"));
    getTextField("vip_active_text")->setText(localized("vipActiveText"));
    getTextField("no_advantages_text")->setText(localized("vipNoAdvantagesText"));
    advantages_.attachPanel(getChild("advantage_panel_anchor"));
    advantages_.attachArrows(getChild("arrow_up"), getChild("arrow_down"));
}

void VipLevelItemIcon::onRefresh() {
    const bool isCurrent = data().isCurrentLevel();
    // Both lights are set each time, so a card redrawn for another level keeps nothing of the last
    // one.
    getChild("activeLights")->setActive(isCurrent);
    getChild("noActiveLights")->setActive(!isCurrent);
    removeImage();  // and its grey with it
    loadImage(data().iconPath(), {200, 200});
    if (!isCurrent) imageItem().view()->applyGreyFilter();
    getTextField("vip_level_title")->setText(title());
    getTextField("vip_level_title")->setColor(isCurrent ? ACTIVE_TITLE_COLOR : LOCKED_TEXT_COLOR);

    advantages_.setOwner(data().level());
    advantages_.show(data().masteryAdvantagesData());
    // Asked after show(), when the panel holds this level's bonuses; the note appears only if
    // there are none.
    getChild("no_advantages_text")->setActive(advantages_.itemsData().empty());
}

std::string VipLevelItemIcon::title() const {
    // With the player at level 3, cards 3 and 4 bear their titles, 0 to 2 say that they are
    // opened, and those from 5 on that they are locked.
    if (data().isCurrentLevel() || data().level() == player().vipLevel + 1) return data().titleText();
    if (data().isReached()) return localized("vipOpenetText");
    std::string locked = localized("vipNeedOpenText");
    std::ranges::replace(locked, '\n', ' ');
    return locked;
}

}  // namespace wrenholt
