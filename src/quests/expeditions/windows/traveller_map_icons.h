// The pins on the traveller's map. Its colour tells what kind an expedition is, its picture how far it is.
#pragma once

#include <map>

#include "quests/expeditions/expedition_window_data.h"
#include "ui/controls/countdown_text.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class TravellerMapIcon : public GameItemIcon<tessel::Handle<TravellerExpeditionWindowData>> {
public:
    TravellerMapIcon() : GameItemIcon("windows/TravellerMapIcon.json", "TravellerMapIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseOver() override { scalePin(1.05f); }
    void onMouseOut() override { scalePin(1); }
    void onMouseClick() override;
    void scalePin(float scale) const { getChild("PinView")->setScale(scale, scale, 1); }

    CountdownText timer_;
};

// An icon stays when its expedition leaves the map, and is only hidden.
class TravellerMapIconsContainer {
public:
    explicit TravellerMapIconsContainer(const Ref<IJXObject>& view) : loadedView_(view) {}

    void setupAndRefreshIcons(const std::vector<TravellerExpeditionWindowData*>& expeditions);
    // Or the one that it has.
    TravellerMapIcon& createIcon(const TravellerExpeditionBase& expedition);

private:
    Ref<IJXObject> loadedView_;
    std::map<std::string, TravellerMapIcon> expeditionsIcons_;
};

}  // namespace wrenholt
