// The player's own boat, which lies at the shore of every location that names a place for it. A tap begins a
// journey. It is never built into something else: its build window enlarges the hold, as "boat_settings"
// says, and the BoatManager keeps the level.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class BoatBuilding : public BuildingBase {
public:
    static constexpr int YML_ID = 150002;

    explicit BoatBuilding(const ItemMeta& meta);

    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    // What a journey needs.
    bool isLevelReached() const;
    bool isTaskDone() const;

    // ---- Its hold ----
    int barnLevel() const;
    int barnSize() const;
    int nextBarnSize() const;  // 0 while it can't be enlarged
    bool isActive() const;

    bool canBuild() const override;
    bool canChangeState() const override { return true; }
    tessel::Json buildRewardRoot() const override;
    void openBuildWindow() override;
    void completeBuild() override;
    std::string getBuildinfWindowStepString() const override;
    // Only "upgrade_boat" builds on it.
    void processLocalCompleteBuild(GameAction& action) override;

private:
    void tellOfRequiredLevel() const;
};

}  // namespace wrenholt
