// The traveller's airship, which hangs over the estate between his expeditions. A tap on it is one on his
// camp. The TravellerManager keeps it, and the server never hears of it.
#pragma once

#include "objects/characters/mobile_object_base.h"
#include "quests/expeditions/traveller_manager.h"

namespace wrenholt {

class TravellerAirship final : public MobileObjectBase {
public:
    static constexpr int AIRSHIP_META_ID = 30660;

    explicit TravellerAirship(const ItemMeta& meta) : MobileObjectBase(meta) { simplePathFinding_ = true; }

    void executeSmartAction(const ParametersCollection& = {}) override {
        TravellerManager::instance().tryOpenTravellerWindow();
    }
    std::string model3dPath() const override { return "objects/" + model3dName() + "/"; }
};

}  // namespace wrenholt
