// A player's row in a top: his place, photo, level, name and score. Name and photo are his own choice, so the
// name is only ever text, and a photo that can't be had gives way to the usual one.
#pragma once

#include "social/ratings/rate_item.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

// In full up to 99999.
std::string scoreText(int64_t score);

class RateItemIcon : public GameItemIcon<RateUserItem> {
public:
    RateItemIcon();

protected:
    // What the layouts call their elements, and how large their pictures are.
    struct Look {
        std::array<std::string_view, 3> medals;
        std::string_view placeNumber, avatar, score, symbol;
        Size avatarSize, symbolSize;
        bool canVisit = false;
    };
    RateItemIcon(std::string resourcePath, std::string resourceClass, const Look& look)
        : GameItemIcon(std::move(resourcePath), std::move(resourceClass)), look_(look) {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onSelect() override { getChild("SelectedBack")->setActive(true); }
    void onUnSelect() override { getChild("SelectedBack")->setActive(false); }
    void onAvatarError();
    void visit();

    Look look_;
    ImageItem symbol_;
};

class BestSeasonRateUserItemIcon : public RateItemIcon {
public:
    BestSeasonRateUserItemIcon();
};

}  // namespace wrenholt
