// A tree, a stone or a bush that stands in the player's way. It takes so many strikes, each of which costs
// and yields what its "pick" drop says; after the last one it is gone, or has turned into what its item
// produces. The player strikes with "pick", a pet with "pet_pick", and a helper factory by commands of its
// own.
//
// Away from home one command may be a combination of strikes, which has a drop of its own: the settings'
// "combo_settings" name it for each size.
#pragma once

#include "objects/model/object_base.h"

namespace wrenholt {

class PetAnimalBase;

class WildObjectBase : public ObjectBase {
public:
    // Some grow from a seedling first.
    static constexpr int STATE_GROW = 0, STATE_READY = 1;

    using ObjectBase::ObjectBase;

    bool isGROW() const { return state() == STATE_GROW; }
    bool isReady() const { return state() == STATE_READY; }

    int needChops() const { return meta().needChops(); }
    int madeChops() const { return extraIntData_; }
    int chopsLeft() const { return needChops() - madeChops(); }
    // Those that the player has asked for, and that wait for the avatar.
    int chopsInQueue() const;
    bool hasChopsToRemove() const { return chopsInQueue() < chopsLeft(); }
    bool couldRemove() const { return chopsLeft() <= 0; }
    // What a strike yields above all; null for nothing.
    const ItemMeta* rewardMeta() const;

    // ---- Helper factories ----
    std::vector<const ItemMeta*> canBeRemovedByFactories() const;
    bool canBeRemovedByFactory(const ItemMeta& factoryMeta) const;
    const ItemMeta* removeByFactoryReward() const;
    // The one that clears it now, or null.
    ObjectBase* isBeingRemovedByFactory() const;
    void makeChop() { extraIntData_++; }
    void openRelatedFactoryWindow() const;

    // ---- What the player asks for ----
    // With "force_all" all strikes that are left; with "pet", the id of a pet, that one strikes.
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    // The pet has come to help.
    void petPick(const PetAnimalBase& pet);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;
    bool canMove() const override { return isGROW() || ObjectBase::canMove(); }

    // ---- What commands do ----
    void processLocalPick(GameAction& action) override;
    void processLocalPetPick(GameAction& action);
    void processLocalSpeedUpByPremium(GameAction& action) override;
    void processLocalSpeedUpBySpeedMixture(GameAction& action) override;
    bool doTick(GameAction& action) override;

    // ---- What the avatar does ----
    bool isMoveCommandForObject(const GameAction& action) const override;
    std::optional<CharacterAnimations> getAvatarAnimation(const GameAction& action) const override;
    float getAvatarTimeForAction(const GameAction& action) const override;

    // ---- How it is seen ----
    std::string model3dName() const override;
    std::string model3dPath() const override;
    bool hasDirt() const override { return isSeedling() || ObjectBase::hasDirt(); }
    float removeFadeoutTime() const override;
    void playCurrentStateAnimation() override;
    void addCurrentStateEffects() override;
    void playOverAnimation() override;
    bool swaysAlways() const override;
    void updateQueueFilters() override;
    void updateUI() override;
    void onFinishLoadObjectInfo() override;

    // ---- What it tells of itself ----
    std::string actionCursor() const override { return isReady() ? meta().pickCursor() : ""; }
    std::string multiActionCursor() const override;
    bool allowMultiToolApplyToMeMultipleTimes() const override { return true; }
    ObjectBasePopupDescriptor getPopupDescriptor() const override;
    ObjectBaseTooltipType clickTooltipType() const override;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;

protected:
    virtual bool mayBeStruck() const;

private:
    bool isSeedling() const { return isGROW() && !meta().createWithoutGrow(); }

    void tellOfHelper(const ObjectBase& helper);
    void askForStrikes(const ParametersCollection& parameters);
    void addDrops(std::string_view dropAction, int count, GameAction& action) const;
    void strike(int strikes, std::string_view event, GameAction& action);
    void speedUp(GameAction& action);
};

// One that may not be touched before its item's "requiredTask" has begun.
class WildObjectBeechTree final : public WildObjectBase {
public:
    using WildObjectBase::WildObjectBase;

    void executeSmartAction(const ParametersCollection& parameters = {}) override;

private:
    bool hasItsTaskBegun() const;
    bool mayBeStruck() const override { return hasItsTaskBegun() && WildObjectBase::mayBeStruck(); }
};

}  // namespace wrenholt
