// An offer in a panel around the estate: its picture and the time that it has left. A tap opens its window.
// One that stands first shakes now and then.
#pragma once

#include "economy/shop/iwindow_linked_object.h"
#include "ui/controls/countdown_text.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class OfferIcon : public GameItemIcon<SpecialOfferItem> {
public:
    static constexpr int SECONDS_TO_SHAKE_OFFER = 10;

    explicit OfferIcon(std::string resourcePath = "windows/OfferIcon.json")
        : GameItemIcon(std::move(resourcePath), "OfferIcon") {}

    static bool isFirstPlace(const SpecialOfferItem& offer);
    void shake(float seconds);

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseOver() override { loadedView()->setScale(Vec3(1.05f)); }
    void onMouseOut() override { loadedView()->setScale(Vec3(1)); }
    void onMouseClick() override;

    void chooseBack();
    void startTimer();
    void onTickHandler();

    CountdownText timer_, timerEmbededInIcon_;
    int tickTimeDeltaToShake_ = SECONDS_TO_SHAKE_OFFER;
};

class OfferIconTop final : public OfferIcon {
public:
    OfferIconTop() : OfferIcon("windows/OfferIconTop.json") {}
};

}  // namespace wrenholt
