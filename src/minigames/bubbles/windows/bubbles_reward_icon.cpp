/*
 * Fills a reward's icon with its picture, whole quantity and tooltip.
 */
#include "minigames/bubbles/windows/bubbles_reward_icon.h"

#include "core/resources/resource_paths.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

std::optional<int> BubblesRewardIcon::itemID() const {
    return data().meta->id;
}

void BubblesRewardIcon::onRefresh() {
    const ItemMeta& item = *data().meta;
    getTextField("TextCount")->setText(std::to_string(wholePieces(data().requiredQuantity)));
    // The plus belongs to each icon after the first: three rewards show two of them, and read as a
    // sum.
    getChild("ButtonPlus")->setActive(iconIndex() > 0);
    loadImage(ResourcePaths::getItemBundleSpecificUrl(item.iconName), {100, 100});
    setItemTooltip(imageHolder(), item);
}

}  // namespace wrenholt
