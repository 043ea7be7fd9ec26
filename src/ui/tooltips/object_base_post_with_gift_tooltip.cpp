/*
 * Lists the goods that the post takes, in the post's own order, for the crops strip to show.
 */
#include "ui/tooltips/object_base_post_with_gift_tooltip.h"

#include "core/startup/shortcuts.h"
#include "objects/posts/post_with_gift_object.h"
#include "platform/users/game_user.h"

namespace wrenholt {

std::vector<ObjectBaseCropsTooltipItemInfo> ObjectBasePostWithGiftTooltip::choices() const {
    std::vector<ObjectBaseCropsTooltipItemInfo> products;
    const auto* post = dynamic_cast<const PostWithGiftObject*>(&object());
    // An object of another kind gets an empty strip.
    if (!post) return products;
    for (const ItemMeta* product : post->feedProducts()) {
        // Goods of level 12 appear at level 12, not at 11.
        if (product->requiredLevel() > player().level) continue;
        products.push_back(describe(*product, product));
        products.back().showCost = false;
    }
    return products;
}

}  // namespace wrenholt
