// A tree that grows from a seedling, and is then watered and harvested again and again until it withers. The
// command "pick" waters, harvests and fells, whichever the tree is ready for; only for felling the avatar
// comes.
#pragma once

#include "objects/model/object_base.h"
#include "tessel/data/random.h"

namespace wrenholt {

class FruitTreeBase final : public ObjectBase {
public:
    static constexpr int STATE_PREPARING = 0, STATE_WAIT = 1, STATE_PROCESSING = 2, STATE_COMPLETE = 3,
                         STATE_WIZENED = 4;

    using ObjectBase::ObjectBase;

    bool isPreparing() const { return state() <= STATE_PREPARING; }
    bool isWaiting() const { return state() == STATE_WAIT; }
    bool isProcessing() const { return state() == STATE_PROCESSING; }
    bool isCompleted() const { return state() == STATE_COMPLETE; }
    bool isWizened() const { return state() == STATE_WIZENED; }
    bool isReadyForAction() const { return isWaiting() || isCompleted() || isWizened(); }

    int needHarvests() const { return meta().harvests(); }
    int madeHarvests() const { return extraIntData_; }
    bool harvestsEnough() const { return madeHarvests() >= needHarvests(); }
    // What a harvest yields; null if that is no product.
    const ItemMeta* craftReward() const;

    // ---- What the player asks for ----
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void executeTooltipAction(const TooltipItemInfo&) override { executeSmartAction(); }
    bool canMove() const override { return !isWizened() && !meta().forcedCantMove(); }

    // ---- What commands do ----
    void loadObjectInfo(const XmlElement& element) override;
    void processCreateSelf(GameAction& action, std::optional<int> defaultState = {}) override;
    void processLocalPick(GameAction& action) override;
    void processLocalSpeedUpByPremium(GameAction& action) override;
    void processLocalSpeedUpBySpeedMixture(GameAction& action) override;
    bool doTick(GameAction& action) override;

    // ---- What the avatar does ----
    bool isMoveCommandForObject(const GameAction& action) const override;
    std::optional<CharacterAnimations> getAvatarAnimation(const GameAction& action) const override;
    float getAvatarTimeForAction(const GameAction& action) const override;
    std::string getAvatarSound(const GameAction& action) const override;

    // ---- How it is seen ----
    std::string model3dName() const override;
    std::string model3dPath() const override;
    void playCurrentStateAnimation() override;
    void playOverAnimation() override;
    void updateUI() override;
    void onFinishLoadObjectInfo() override { updateUI(); }

    // ---- What it tells of itself ----
    std::string actionCursor() const override;
    ObjectBasePopupDescriptor getPopupDescriptor() const override;
    ObjectBaseTooltipType clickTooltipType() const override;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;

private:
    bool isGrowing() const { return isPreparing() || isProcessing(); }
    void setNewState();
    void speedUp(GameAction& action);
    void makeDrop(GameAction& action);

    const float outOfSyncTimeshift_ = tessel::randomShare() * 3;  // neighbours don't sway in step
};

}  // namespace wrenholt
