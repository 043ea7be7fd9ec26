// The cells in which an offer shows what it gives: a picture, how many, and a hint with what is in it.
#pragma once

#include "economy/rewards/reward_item.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

struct OfferIconData {
    RewardItem rewardItem;
    int buyQuantity = 1;
    bool isBonus = false;  // it comes on top, or at once
};

class OfferRewardIcon : public GameItemIcon<OfferIconData> {
public:
    using GameItemIcon::GameItemIcon;

protected:
    const ItemMeta& item() const;
    // "x3"
    std::string quantityText() const;
    void showItem(const Size& size);
};

class OfferActionWindowBaseIcon final : public OfferRewardIcon {
public:
    static constexpr Size OFFER_REWARD_ICON_SIZE{150, 150};

    OfferActionWindowBaseIcon()
        : OfferRewardIcon("windows/QZOfferActionWindowBaseIcon.json", "OfferActionWindowBaseIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("RewardAnchor")); }
    void onRefresh() override;
    void onRemoveFromScene() override;

    bool isTurning_ = false;
};

class OfferWithDecorActionWindowIcon final : public OfferRewardIcon {
public:
    OfferWithDecorActionWindowIcon()
        : OfferRewardIcon("windows/OfferWithDecorActionWindowIcon.json", "OfferWithDecorActionWindowIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
};

// It tells what comes at once from what the quest will bring.
class OfferPayQuestActionWindowIcon final : public OfferRewardIcon {
public:
    OfferPayQuestActionWindowIcon()
        : OfferRewardIcon("windows/OfferPayQuestActionWindowIcon.json", "OfferPayQuestActionWindowIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onRemoveFromScene() override { stopBackgroundAnimation(); }
    void stopBackgroundAnimation();
};

}  // namespace wrenholt
