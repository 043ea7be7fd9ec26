// What a tap on a waiting post with gifts opens: the strip of the crops tooltip with the goods that the post
// takes at the player's level, each with its stock and without a price.
#pragma once

#include "ui/tooltips/object_base_crops_tooltip.h"

namespace wrenholt {

class ObjectBasePostWithGiftTooltip final : public ObjectBaseCropsTooltip {
public:
    using ObjectBaseCropsTooltip::ObjectBaseCropsTooltip;

private:
    void onRefresh(bool) override { updateCropsList(); }  // its bubbles don't pop up
    std::vector<ObjectBaseCropsTooltipItemInfo> choices() const override;
};

}  // namespace wrenholt
