// A building, or one stage of it: the base of factories, chests, piers and all else that is built. A stage
// names what it becomes in "produceBuild". What that takes and gives is the drop "produce_build" of its first
// state:
//
//     "mill_building1": {"superClass": "building_base", "produceBuild": "mill_factory",
//                        "objectStates": [{"drop": {"produce_build": [{"items": [
//                            {"product_wood": {"min_quantity": -6}}, {"exp": {"min_quantity": 10}}]}]}}]}
//
// A kind of building that does something else when it is tapped overrides executeSmartActionInner().
#pragma once

#include "objects/model/object_base.h"
#include "ui/windows/windows.h"

namespace wrenholt {

struct ResourceRequirements;

class BuildingBase : public ObjectBase {
public:
    static constexpr std::string_view BUILDING_PLACE_NAME = "building_place";

    using ObjectBase::ObjectBase;

    // The window that its tap is for, and the one in which it is built.
    virtual Windows::Name openingWindowName() const { return Windows::BuildingWindow; }
    virtual Windows::Name buildWindowName() const { return Windows::BuildingWindow; }

    // ---- Its next stage ----
    const std::string& produceClass() const { return meta().produceBuild; }
    bool isBuildFinished() const { return produceClass().empty(); }
    virtual bool canBuild() const { return !isBuildFinished() || meta().removeOnBuild(); }
    int requiredLevel() const;
    virtual tessel::Json buildRewardRoot() const { return meta().objectStates[0]["drop"]; }
    ResourceRequirements buildRequirements() const;
    virtual bool isReadyToBuild() const;
    // A level that the player has reached is not among them.
    virtual std::vector<RewardItem> materialsData() const;
    virtual std::vector<RewardItem> rewardsData() const;
    // For a building that counts its steps by itself, and not by its definitions.
    virtual int currentBuildStep() const { return 0; }
    virtual int finalBuildStep() const { return 0; }
    // Whether its window may show something else for it the next time.
    virtual bool canChangeState() const { return false; }
    bool isRebuilding = false;  // its window stays as it is meanwhile

    // ---- What the player asks for ----
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void executeTooltipAction(const TooltipItemInfo&) override { executeSmartAction(); }
    // Some offer to be sold first. Calls back unless the player agrees.
    void offerSell(std::function<void()> onReject);
    // Or tells him why not.
    bool tryOpenBuildWindow();
    virtual void openBuildWindow();
    virtual void completeBuild();
    virtual void removeBuild();

    // ---- What commands do ----
    void processLocalCompleteBuild(GameAction& action) override;
    void processLocalRemoveBuild(GameAction& action) override { removeSelf(action); }
    void processCreateSelf(GameAction& action, std::optional<int> defaultState = {}) override;
    void removeSelf(GameAction& action) override;

    // ---- How it is seen, and what it tells (building_look.cpp) ----
    std::string model3dPath() const override;
    void updateUI() override;
    std::string actionCursor() const override;
    ObjectBasePopupDescriptor getPopupDescriptor() const override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;

    bool isMoveCommandForObject(const GameAction& action) const override;
    std::optional<CharacterAnimations> getAvatarAnimation(const GameAction& action) const override;
    std::string getAvatarSound(const GameAction& action) const override;
    float getAvatarTimeForAction(const GameAction& action) const override;

    std::string getBuildingTitle() const;
    std::string getMaterialBuildingTitle() const;
    virtual std::string getBuildinfWindowStepString() const;
    std::string getBuildingStepString() const;
    std::string getCompleteButtonText() const;
    std::string getDisabledCompleteButtonText() const;

protected:
    virtual void executeSmartActionInner(const ParametersCollection&) { tryOpenBuildWindow(); }
    // Whether the player has the level and the materials.
    bool mayBeCompleted() const;
    // False if no task stands in the way.
    bool tellOfRequiredTask() const;
    void showWorkAnimation(bool isAtWork);

private:
    // The text for excavations, the usual one, or that of its "customTitle" with this ending.
    std::string titled(std::string_view excavations, std::string_view usual, std::string_view ending) const;
};

}  // namespace wrenholt
