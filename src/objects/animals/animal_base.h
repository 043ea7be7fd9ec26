// A farm animal. It is fed, works for a while, and has a product then; the command "pick" feeds it and takes
// the product, whichever it is ready for. After its last feeding it goes, or turns into what its item
// produces. Its card in the shop tells of that, and so does the animal itself, one feeding before. A young one
// has no product: it only grows.
#pragma once

#include "objects/animals/kept_animal.h"

namespace wrenholt {

class AnimalBase final : public KeptAnimal {
public:
    static constexpr int STATE_PRODUCT_PROCESSING = STATE_FED, STATE_PRODUCT_COMPLETED = 2;

    using KeptAnimal::KeptAnimal;

    bool isWaiting() const { return state() == STATE_WAIT; }
    bool isWorking() const { return state() == STATE_PRODUCT_PROCESSING; }
    bool isProductCompleted() const { return state() == STATE_PRODUCT_COMPLETED; }

    // A grown animal counts a feeding only when its product is taken.
    int madeFeeds() const { return extraIntData_; }
    int needFeeds() const { return meta().needFeeds(); }
    bool isFinished() const { return madeFeeds() >= needFeeds(); }
    std::string feedsMessage() const;

    // As its item names it; ItemMeta::none() for nothing.
    const ItemMeta& resultProduct() const;
    // As its drops have it; null for nothing.
    const ItemMeta* craftReward() const;

    // ---- What the player asks for, and what commands do ----
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void processLocalPick(GameAction& action) override;
    void processCreateSelf(GameAction& action, std::optional<int> defaultState = {}) override;
    int getSpeedUpPremiumCost() const override;
    int getSpeedUpPremiumQuantity() const override { return KeptAnimal::getSpeedUpPremiumCost(); }
    // It doesn't make room.
    void makeOnCollideAction(std::function<void()>, const ObjectBase&) override {}

    // ---- The avatar stays where it is ----
    bool isMoveCommandForObject(const GameAction&) const override { return false; }
    std::optional<CharacterAnimations> getAvatarAnimation(const GameAction&) const override { return {}; }
    std::string getAvatarSound(const GameAction& action) const override;
    float getAvatarTimeForAction(const GameAction& action) const override;

    // ---- How it is seen, and what it tells of itself ----
    std::string model3dPath() const override { return pathIn("animals/"); }
    std::string actionCursor() const override;
    ObjectBasePopupDescriptor getPopupDescriptor() const override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    ObjectBaseTooltipType clickTooltipType() const override;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;
    bool allowMultiToolApplyToSimilarObjects() const override {
        return meta().multitoolEnabled() && !isWorking();
    }

private:
    void setNewState(GameAction& action) override;
    void processOnNewPhase(GameAction& action);
    void tellOfRest(std::string_view key) const;
    std::shared_ptr<AiBase> createAi() override;
    Vec2 dropOffset() const override;

    ObjectBaseClickTooltipDescriptor getFeedClickTooltipDescriptor() const;
    ObjectBaseClickTooltipDescriptor getPickUpClickTooltipDescriptor() const;
    ObjectBaseClickTooltipDescriptor clickTooltipWith(const ObjectBaseActionTooltipItemInfo& tool) const;
};

}  // namespace wrenholt
