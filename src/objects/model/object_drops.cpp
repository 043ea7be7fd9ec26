// How what a command costs and gives is seen to rise from an object.

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "objects/model/object_base.h"
#include "tessel/scene/camera.h"

namespace wrenholt {
namespace {

bool isAmong(const RewardItem& reward, const std::vector<std::string>& resources) {
    return std::ranges::count(resources, reward.meta->itemName) > 0;
}

// Straight up, by so many units of the interface.
DropParams risingFrom(const IJXObject& view, const Vec2& offset, float rise) {
    const Vec2 start(tessel::Camera::main()->worldToScreen(view.getWorldPosition() + Vec3(offset, 0)));
    return {.startPoint = Vec3(start, 0),
            .endPoint = Vec3(start.x, start.y + rise * GameContext::resolutionProvider->scaleFactor(), 0),
            .startSize = Size{50, 50},
            .endSize = Size{50, 50},
            .startCorrectionY = 5,
            .startCorrectionX = -45,
            .screenDrop = true,
            .visualizeNegative = true,
            .duration = 0.4f,
            .dropDelay = 0,
            .needSplitDrop = false,
            .iconType = DropParams::icon2dType4};
}

}  // namespace

void ObjectBase::dropRewardObject(std::vector<RewardItem>& rewardItems, DropParams::DropIconType iconType,
                                  DropParams::DropIconType icon3dType,
                                  const std::vector<std::string>& resources, const Vec2& offset) {
    const auto reward =
        std::ranges::find_if(rewardItems, [&](const RewardItem& item) { return isAmong(item, resources); });
    if (!view || reward == rewardItems.end()) return;
    reward->dropParams = risingFrom(*view, offset, 50);
    reward->dropParams->iconType = iconType;
    reward->dropParams->icon3dType = icon3dType;
}

void ObjectBase::dropCostsOnScreen(std::span<RewardItem> rewards, const std::vector<std::string>& resources,
                                   const Vec2& offset) {
    if (!view) return;
    DropParams params = risingFrom(*view, offset, 100);
    params.dropDelay = 0.15f;
    params.target2dObject = this;
    for (RewardItem& reward : rewards)
        if (isAmong(reward, resources)) reward.dropParams = params;
}

}  // namespace wrenholt
