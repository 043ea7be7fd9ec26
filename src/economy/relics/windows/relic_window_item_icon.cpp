/*
 * Draws the lesser relics around the main one and opens the page of the one that is tapped.
 * RelicsPanel hangs each icon on the parent's anchor for its index, and the icon uses the same
 * index to choose the side for its reward. A locked relic answers a tap with a message; an open or
 * completed one passes itself and its set on to RelicsCraftWindow.
 */
#include "economy/relics/windows/relic_window_item_icon.h"

#include "economy/relics/windows/relics_craft_window.h"

namespace wrenholt {

void RelicWindowItemIcon::initResourcesIcon() {
    setImageHolder(getChild("AnchorImage"));
    setMouseOverObject(imageHolder());
}

void RelicWindowItemIcon::onRefresh() {
    const RelicItem& relic = data().relicItem;
    loadImage(data().iconBundleUrl(), {150, 150});
    relic.isLocked() ? imageItem().view()->applyGreyFilter() : imageItem().view()->deleteGreyFilter();
    getChild("IconDone")->setActive(relic.isCompleted());
    getTextField("TextTitle")->setText(data().description());
    setTooltip(imageHolder(), relic.hint(), {Align::LowerLeft, 1});
    showReward();
}

// It hangs on the side that looks away from the main relic.
void RelicWindowItemIcon::showReward() {
    const ItemMeta& reward = data().relicItem.mainReward();
    const Ref<IJXObject> anchor = getChild("AnchorRewardImage");
    const bool isThere = !reward.iconName.empty();
    rewardImage_.show(isThere ? ResourcePaths::getItemBundleSpecificUrl(reward.iconName) : "", anchor,
                      {50, 50});
    // The reward's picture is grey in every state; only the two backs below tell locked from open.
    rewardImage_.view()->applyGreyFilter();
    setItemTooltip(anchor, reward);
    getChild("BackRewardActive")->setActive(!data().relicItem.isLocked());
    getChild("BackRewardDisabled")->setActive(data().relicItem.isLocked());

    // With six places, indexes 0 to 2 are on the left and 3 to 5 on the right, where the container
    // is mirrored by a scale of -1.
    const bool isLeft = iconIndex() < RelicsPanel::PLACES / 2;
    const Ref<IJXObject> container = getChild("ContainerReward");
    container->setX(isLeft ? REWARD_CONTAINER_LEFT_POS : REWARD_CONTAINER_RIGHT_POS);
    container->setScaleX(isLeft ? 1 : -1);
}

void RelicWindowItemIcon::onMouseClick() {
    if (data().relicItem.isLocked()) return data().relicItem.showLockedMessage();
    RelicsCraftWindow::show(data().wndSupportItem, data().relicItem);
}

bool RelicsPanel::isLoaded() const {
    // Hidden icons don't count, and a panel without icons is loaded.
    return std::ranges::none_of(objectsIcons(),
                                [](const auto& icon) { return icon->visible() && !icon->initialized(); });
}

void RelicsPanel::placeIcon(GameItemIconBase& icon) {
    // Index 0 goes to "RelicAnchor1" and index 5 to "RelicAnchor6". The anchor alone decides the
    // place, as alignIcons() does nothing here.
    parent()
        ->resourceView()
        ->getChild(fmt::format("RelicAnchor{}", icon.iconIndex() + 1))
        ->addChild(icon.view());
    icon.view()->setPosition(0, 0);
}

}  // namespace wrenholt
