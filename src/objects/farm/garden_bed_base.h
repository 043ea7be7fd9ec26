// A bed in which the player sows a crop, waits for it and harvests it. The command "pick" sows, harvests and
// digs, whichever the bed is ready for. The crop is no object of its own: the bed remembers its item, whose
// two states tell what sowing costs, how long it grows and what it yields, and shows its models.
//
// A crop that the definitions don't know takes its time like any other, and yields nothing.
#pragma once

#include "objects/model/object_base.h"

namespace wrenholt {

class GardenBedBase : public ObjectBase {
public:
    // Only the server makes a bed dirty.
    static constexpr int STATE_WAIT = 0, STATE_GROW = 1, STATE_COMPLETED = 2, STATE_DIRTY = 3;
    // Those of its crop
    static constexpr int STATE_PLANT_GROW = 0, STATE_PLANT_COMPLETED = 1;
    static constexpr int framesModelsCount = 3;  // so many looks has a crop while it grows

    using ObjectBase::ObjectBase;

    static bool isCrop(const ItemMeta& item) { return item.isSeed() || item.isWaterSeed(); }
    // The item of the beds in which it grows.
    static std::string_view bedOf(const ItemMeta& seed) {
        return seed.isWaterSeed() ? "garden_bed_water" : "garden_bed";
    }

    bool isWait() const { return state() == STATE_WAIT; }
    bool isGROW() const { return state() == STATE_GROW; }
    bool isCOMPLETED() const { return state() == STATE_COMPLETED; }
    bool isDirty() const { return state() == STATE_DIRTY; }

    // What grows here, and what that will yield; ItemMeta::none() for nothing.
    const ItemMeta& plant() const;
    const ItemMeta& plantProduct() const;
    // From 0 to 1
    double getTimeTickCompleteness() const;
    // Which of its looks the growing crop has, from 1 on, and when it gets the next one; -1 for never.
    int modelFrameOnTime() const;
    int64_t getFrameTime() const;

    // ---- What the player asks for ----
    // Nothing happens unless the bed is empty and takes such a seed.
    void seedPlant(const ItemMeta& seed);
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    bool canSell() const override { return ObjectBase::canSell() && (isWait() || isDirty()); }

    // ---- What commands do ----
    void loadObjectInfo(const XmlElement& element) override;
    void processLocalPick(GameAction& action) override;
    void processLocalSpeedUpByPremium(GameAction& action) override;
    void processLocalSpeedUpBySpeedMixture(GameAction& action) override;
    bool doTick(GameAction& action) override;

    // ---- The avatar stays where it is ----
    bool isMoveCommandForObject(const GameAction&) const override { return false; }
    std::optional<CharacterAnimations> getAvatarAnimation(const GameAction&) const override { return {}; }
    std::string getAvatarSound(const GameAction& action) const override;

    // ---- How it is seen ----
    std::string model3dName() const override;
    std::string model3dPath() const override;
    std::vector<std::string> dependencies() const override;
    std::string bedModelName() const override;
    bool hasBed() const override { return true; }
    // A tap between the stalks counts, too.
    bool needHitTest() const override { return !isPlanted(); }
    void updateStatus() override;
    void playCurrentStateAnimation() override;
    void addCurrentStateEffects() override;

    // ---- What it tells of itself ----
    std::string actionCursor() const override;
    ObjectBasePopupDescriptor getPopupDescriptor() const override;
    ObjectBaseTooltipType clickTooltipType() const override;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    bool allowMultiToolApplyToSimilarObjects() const override {
        return meta().multitoolEnabled() && !isGROW();
    }

protected:
    virtual bool takesSeed(const ItemMeta& seed) const { return seed.isSeed(); }
    // While no crop is seen.
    virtual std::string bareModelName() const;

    void replaceModel(const std::shared_ptr<ObjectBaseModel>& newModel, Farewell farewell) override;
    void processLoadedModel(const std::string& modelUrl) override;

private:
    bool isPlanted() const { return isGROW() || isCOMPLETED(); }
    bool showsPlant() const { return isPlanted() && !plant().modelName().empty(); }
    int64_t growthTime() const { return ObjectTypeBase(plant()).timeForState(STATE_PLANT_GROW); }
    std::string soilModelName() const;

    void sow(GameAction& action);
    void harvest(GameAction& action);
    void dig(GameAction& action);
    void speedUp(GameAction& action);
    void playSoundOf(const GameAction& action);

    EntityTick supportTick_{[this] { updateStatus(); }, timerForNextTick.tickerID() + "_inner"};
    // How the crop comes by its new look: what was grown before the player came is simply there.
    enum class Growth { none, done, seen };
    Growth needAnimateGrow_ = Growth::none;
};

// The same on water, for the crops that grow there.
class GardenBedWaterBase final : public GardenBedBase {
public:
    using GardenBedBase::GardenBedBase;

    std::optional<CharacterAnimations> getAvatarAnimation(const GameAction&) const override {
        return CharacterAnimations{CharacterAnimations::RAWING, CharacterAnimations::RAFT};
    }

private:
    bool takesSeed(const ItemMeta& seed) const override { return seed.isWaterSeed(); }
    std::string bareModelName() const override { return meta().modelName(); }
};

}  // namespace wrenholt
