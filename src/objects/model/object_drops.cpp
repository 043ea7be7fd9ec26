// How what a command costs and gives is seen to rise from an object.

#include "objects/model/object_base.h"
#include "tessel/scene/camera.h"

namespace wrenholt {
namespace {

bool isAmong(const RewardItem& reward, const std::vector<std::string>& resources) {
    return std::ranges::count(resources, reward.meta->itemName) > 0;
}

// The offset is added in world units before projection, so its size on screen changes with the
// camera. Depth is dropped: the result always has z = 0.
Vec3 placeOnScreen(const IJXObject& view, const Vec2& offset) {
    const Vec2 place(tessel::Camera::main()->worldToScreen(view.getWorldPosition() + Vec3(offset, 0)));
    return Vec3(place, 0);
}

}  // namespace

// Marks just the first reward whose item is in resources and leaves the rest as they were. With no
// view to measure from, or no match, nothing changes.
void ObjectBase::dropRewardObject(std::vector<RewardItem>& rewardItems, DropParams::DropIconType iconType,
                                  DropParams::DropIconType icon3dType,
                                  const std::vector<std::string>& resources, const Vec2& offset) {
    const auto reward =
        std::ranges::find_if(rewardItems, [&](const RewardItem& item) { return isAmong(item, resources); });
    if (!view || reward == rewardItems.end()) return;
    reward->dropParams = DropParams::rising(placeOnScreen(*view, offset), 50);
    reward->dropParams->iconType = iconType;
    reward->dropParams->icon3dType = icon3dType;
}

// Unlike dropRewardObject(), marks each matching reward. The place is worked out once, so they
// share one starting point, and rewards that don't match keep their dropParams.
void ObjectBase::dropCostsOnScreen(std::span<RewardItem> rewards, const std::vector<std::string>& resources,
                                   const Vec2& offset) {
    if (!view) return;
    DropParams params = DropParams::rising(placeOnScreen(*view, offset), 100);
    params.dropDelay = 0.15f;
    params.target2dObject = this;
    for (RewardItem& reward : rewards)
        if (isAmong(reward, resources)) reward.dropParams = params;
}

}  // namespace wrenholt
