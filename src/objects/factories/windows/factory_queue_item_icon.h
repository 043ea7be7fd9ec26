// One place of a factory's line: a product with its time and what can be done with it, a free place, or the
// offer of one more for diamonds or for a video.
#pragma once

#include "economy/rewards/resource_requirements.h"
#include "objects/factories/factory_slot_item.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class FactoryQueueItemIcon : public GameItemIcon<std::shared_ptr<FactorySlotItem>> {
public:
    static constexpr float VIDEO_ICON_IMAGE_WIDTH = 54, VIDEO_ICON_IMAGE_HEIGHT = 48;
    static constexpr std::string_view ACTION_IMPROVE_BY_VIDEO = "improve_by_video";

    FactoryQueueItemIcon() : GameItemIcon("windows/QZFactoryQueueItemIcon.json", "FactoryQueueItemIcon") {}

    const FactorySlotItem& queueItem() const { return *data(); }
    void processIconWithoutData() override { stopCountdown(); }

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onRemoveFromScene() override { stopCountdown(); }
    void onMouseClick() override;

    void clear();
    void showText(std::string_view name, const std::string& text);
    void showPrice(float price);
    void showFreePlace();
    void showImprovePlace();
    void showVideoPlace();
    void showProduct();
    void showCrafting();

    void startCountdown();
    void stopCountdown();
    void showTimeLeft();

    bool canOfferBubbles() const;
    void playBubbles();
    void pay();
    void cancel();
    void watchVideo();
    void addSlot();

    ImageItem videoIcon_;
    std::string triggerName_;
};

}  // namespace wrenholt
