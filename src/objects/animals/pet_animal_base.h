// A pet. Each meal lets it walk about for a while and gives it energy, with which it clears wild growth when
// it is asked to. It stays for so many days; then a tap sends it off, and it leaves a present that grows with
// the energy it has left.
#pragma once

#include "objects/animals/kept_animal.h"

namespace wrenholt {

class PetHouseBase;

class PetAnimalBase final : public KeptAnimal {
public:
    static constexpr int STATE_WALKING = STATE_FED, STATE_DEAD = 2, STATE_YET_DEAD = 3;

    using KeptAnimal::KeptAnimal;

    // Never on a friend's estate.
    bool isHUNGRY() const;
    bool isWALKING() const { return state() == STATE_WALKING; }
    bool isStateDead() const { return state() == STATE_DEAD; }
    bool isDead() const { return timeFinish.evalSecondsToFinish() < 1; }

    int petEnergy() const { return extraIntData_; }
    void setPetEnergy(int energy) { extraIntData_ = energy; }
    // Null if there is none.
    PetHouseBase* getHouse() const;

    // The end of its life. Two pets of a kind have one each.
    EntityTick timeFinish{[this] { onTimeFinishTick(); }, timerForNextTick.tickerID() + "PetTimeFinish"};
    // Below 1 it is over now.
    void setTime(int64_t millisecondsToTick);

    // ---- What the player asks for ----
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void onPetsAnimalFeed();
    void petTimeLifeFinish();
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- What commands do ----
    void loadObjectInfo(const XmlElement& element) override;
    void saveObjectInfo(XmlElement& element) const override;
    void processCreateSelf(GameAction& action, std::optional<int> defaultState = {}) override;
    void processLocalOnPetsAnimalFeed(GameAction& action);
    void processLocalPetTimeLifeFinish(GameAction& action);
    // If it is hungry and there is something. So it never waits for the player beside a full bowl.
    void eatFromBowl();
    void inheritObjectInfo(ObjectBase& replacement) override;
    void onRemove() override;

    // ---- How it is seen and heard, and what it tells of itself ----
    std::string model3dPath() const override { return pathIn("pets/"); }
    float soundAmbientChance() const override { return 0.05f; }
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    ObjectBaseTooltipType clickTooltipType() const override;
    // For a pet whose time is over, asking is the tap that sends it off.
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;

    // Near the place where the avatar begins.
    void loadNearestAvatarPosition();

private:
    void setNewState(GameAction& action) override;
    bool canSpeedUp() const override { return isWALKING() && !isTimeOver(); }
    std::shared_ptr<AiBase> createAi() override;
    void onTimeFinishTick() { setTime(0); }
    // Also in the frame before its state says so: the server knows by then.
    bool isTimeOver() const { return !timeFinish.isUndefined() && timeFinish.isEllapsed(); }
    void givePresent(GameAction& action, std::string_view dropAction, int quantity) const;
    void eat();
    void leaveHouse();

    ObjectBaseClickTooltipDescriptor getFeedClickTooltipDescriptor() const;
    ObjectBaseClickTooltipDescriptor getWalkingClickTooltipDescriptor() const;

    std::optional<std::string> petName_;  // kept for the server, and shown nowhere
    bool hasLeftHouse_ = false;
};

}  // namespace wrenholt
