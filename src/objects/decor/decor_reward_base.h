// A chest, or whatever else gives its reward once and goes. It costs and gives the drop "pick", and
// "repeatRewardCount" times the drop "pick_reward". With "preparedRewards" all that is drawn when it is
// placed.
//
// For the rules it is gone with the command, and its successor is there. One with "needOpenAnimation" is
// still seen until it has opened, and only then do its rewards and its successor appear.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

struct ResourceRequirements;

class DecorRewardBase : public BuildingBase {
public:
    static constexpr std::string_view PREPARED_REWARDS = "prepared_rewards";

    using BuildingBase::BuildingBase;

    // False while a chest that costs something waits to be opened: its key may be the last.
    static bool pickAvailable();
    // The chests' adverts take turns, and begin with an interstitial.
    static bool isInterstitial();
    bool checkPreparedRewards() const { return meta().preparedRewards() && preparedRewards.size() > 0; }

    void loadObjectInfo(const XmlElement& element) override;
    void saveObjectInfo(XmlElement& element) const override;
    void onObjectCreated() override;

    // ---- What the player asks for ----
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void pickObject();
    void onVideoButtonClickHandler();

    // ---- What commands do ----
    void processLocalPick(GameAction& action) override;
    void processLocalRemoveBuild(GameAction& action) override;
    void removeSelf(GameAction& action) override;
    void inheritObjectInfo(ObjectBase& replacement) override { successor_ = replacement; }

    // ---- How it is seen, and what it tells (decor_reward_look.cpp) ----
    void onEndProcessAction(GameAction& action) override;
    void playPickAnimation(GameAction& action, std::function<void()> onComplete) override;
    void playCurrentStateAnimation() override;
    std::string model3dPath() const override { return "decor_reward_objects/" + model3dName() + "/"; }
    std::string soundOpenChest() const;
    void updateUI() override;
    std::string actionCursor() const override { return meta().pickCursor(); }
    ObjectBasePopupDescriptor getPopupDescriptor() const override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    ObjectBaseTooltipType clickTooltipType() const override;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;

    bool isMoveCommandForObject(const GameAction& action) const override;
    std::optional<CharacterAnimations> getAvatarAnimation(const GameAction& action) const override;
    float getAvatarTimeForAction(const GameAction& action) const override;

protected:
    void executeSmartActionInner(const ParametersCollection& parameters) override;

private:
    ResourceRequirements pickRequirements() const;
    void addPreparedRewards(GameAction& action) const;
    void addDrawnRewards(GameAction& action) const;
    void onFinishOpenAnimation();

    bool decorOpened_ = false;
    bool isAnimated_ = false;
    // What is held back while it opens
    std::vector<RewardItem> rewards_;
    tessel::Handle<ObjectBase> successor_;
};

}  // namespace wrenholt
