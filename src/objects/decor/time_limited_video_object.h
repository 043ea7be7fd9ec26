// Offers the drop "pick", or a video for what its "triggerName" pays. Either choice takes it away, and so
// does its deadline.
#pragma once

#include "objects/buildings/building_base.h"
#include "objects/model/item_icon_data.h"

namespace wrenholt {

class TimeLimitedVideoObject : public BuildingBase {
public:
    using BuildingBase::BuildingBase;

    bool isInterstitial() const { return itemName().find("interstitional") != std::string::npos; }
    int64_t timeToFinish() const { return timerForNextTick.evalSecondsToFinish(); }
    // Also without a deadline.
    bool canCompleteBuild() const { return timerForNextTick.isEllapsed(); }
    // A line for each.
    static std::string getRewardsString(const std::vector<RewardData>& rewards);

    void loadObjectInfo(const XmlElement& element) override;
    void onObjectCreated() override { updateUI(); }

    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void tryTakeReward();
    void onVideoButtonClickHandler();

    void processLocalPick(GameAction& action) override;
    void processLocalRemoveBuild(GameAction& action) override;
    bool doTick(GameAction& action) override;
    void removeSelf(GameAction& action) override;

    void updateUI() override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    bool isMoveCommandForObject(const GameAction&) const override { return false; }

private:
    void hideTooltips();

    bool objectOpened_ = false;
};

}  // namespace wrenholt
