// A post that is fed one of its "feedProducts", and after a while holds the gift that "gifts" names for it.
// Feeding and taking are both the drop "get_gift_PRODUCT", of the first and of the third state:
//
//     "feedProducts": ["product_wheat"], "gifts": {"product_wheat": "energy"}, "objectStates": [
//         {"drop": {"get_gift_product_wheat": [{"items": [{"product_wheat": {"min_quantity": -4}}]}]}},
//         {"stage_length": "10m"},
//         {"drop": {"get_gift_product_wheat": [{"items": [{"energy": {"min_quantity": 6}}]}]}}]
//
// One with a "timeLife", a "timeLifeTask" or an "activeOnEvent" goes when that is over, but never with
// something in it. It is "built" away, so it needs "removeOnBuild" or a "produceBuild".
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class PostWithGiftObject : public BuildingBase {
public:
    static constexpr int STATE_WAIT = 0, STATE_PRODUCT_PROCESSING = 1, STATE_PRODUCT_COMPLETED = 2;
    static constexpr std::string_view INFO_TIME_OF_DELETE = "itod";
    static constexpr std::string_view INFO_FEED_CURRENT_PRODUCT_ID = "ifcpi";

    using BuildingBase::BuildingBase;

    bool isWaiting() const { return state() == STATE_WAIT; }
    bool isWorking() const { return state() == STATE_PRODUCT_PROCESSING; }
    bool isProductCompleted() const { return state() == STATE_PRODUCT_COMPLETED; }
    int64_t secondsToFinish() const { return millisecondsToFinish() / 1000; }

    // ---- What it takes and gives. Items that nobody defined are left out ----
    std::vector<const ItemMeta*> feedProducts() const;
    tessel::OrderedMap<std::string, const ItemMeta*> gifts() const;
    int feedCurrentProductId() const { return feedCurrentProductId_; }
    std::string feedCurrentProductName() const;
    std::string correctActionName() const { return "get_gift_" + feedCurrentProductName(); }
    // The gift for what it was fed, and what its "pick" names. Either may be null.
    const ItemMeta* resultProduct() const;
    const ItemMeta* craftReward() const;

    // ---- Its life ----
    void loadObjectInfo(const XmlElement& element) override;
    void saveObjectInfo(XmlElement& element) const override;
    void processCreateSelf(GameAction& action, std::optional<int> defaultState = {}) override;
    void onObjectCreated() override;
    bool canDeleteObject() const;
    void completeBuild() override;

    // ---- What the player asks for ----
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void clickToolTooltip(int inputProductId) {
        executeSmartAction({{"feedCurrentProductId", inputProductId}});
    }
    void speedUpBySpeedItem1();
    void speedUpBySpeedItem2();
    int getSpeedUpPremiumCost() const override;
    int getSpeedUpPremiumQuantity() const override { return ObjectBase::getSpeedUpPremiumCost(); }

    // ---- What commands do ----
    void processLocalSendItem(GameAction& action);
    void processLocalGetReward(GameAction& action) override;
    void processLocalSpeedUpByPremium(GameAction& action) override;
    void processLocalSpeedUpBySpeedMixture(GameAction& action) override;
    bool doTick(GameAction& action) override;
    void setNewState(GameAction& action);
    void processOnNewPhase(GameAction&) { setState(STATE_WAIT); }

    // ---- How it is seen, and what it tells (post_with_gift_look.cpp) ----
    std::string model3dName() const override;
    std::string model3dPath() const override;
    void updateUI() override;
    std::string actionCursor() const override;
    bool allowMultiToolApplyToSimilarObjects() const override;

    bool isMoveCommandForObject(const GameAction&) const override { return false; }
    std::optional<CharacterAnimations> getAvatarAnimation(const GameAction&) const override { return {}; }
    std::string getAvatarSound(const GameAction& action) const override;
    float getAvatarTimeForAction(const GameAction& action) const override;

    ObjectBasePopupDescriptor getPopupDescriptor() const override { return {description() + "\n", ""}; }
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    ObjectBaseTooltipType clickTooltipType() const override;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;
    using BuildingBase::getSpeedUpClickTooltipDescriptor;
    ObjectBaseClickTooltipDescriptor getSpeedUpClickTooltipDescriptor(int64_t timeToComplete,
                                                                      const std::string& indicatorTitle,
                                                                      const std::string& iconName) override;

private:
    void modelLoaded() { completeBuild(); }
    // Charges and gives a drop of the state that it is in.
    void applyDrop(std::string_view name, GameAction& action) const;
    std::optional<RewardItem> firstCostOf(std::string_view dropName) const;

    int feedCurrentProductId_ = 0;
    int64_t timeToDelete_ = 0;  // the server's second; 0: never
    bool watchesModel_ = false;
};

}  // namespace wrenholt
