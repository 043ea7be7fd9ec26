// What farm animals and pets have in common: the player feeds them, that lasts until a deadline which he can
// cut short, and meanwhile they walk about with a mind of their own.
//
// Minds live only where there is a model. They never change a state, and the server hears of a walk only if
// the animal needs a new home.
#pragma once

#include "objects/characters/character_object_base.h"

namespace wrenholt {

class KeptAnimal : public CharacterObjectBase {
public:
    static constexpr int STATE_WAIT = 0;

    explicit KeptAnimal(const ItemMeta& meta);

    // ItemMeta::none() if it has none.
    const ItemMeta& feedProduct() const;
    bool isFed() const { return state() == STATE_FED; }
    // The player has picked it up, and not yet said where it shall stay.
    bool isHeld() const { return isInDrag || isLifted() || isGhost || moved; }

    // Where it was put, however far it has strayed since.
    Point home() const { return home_.value_or(getPosition2D()); }
    bool needChangeHome() const;

    // ---- What commands do ----
    void loadObjectInfo(const XmlElement& element) override;
    // It is kept at its home, and the way that it looks is not kept at all.
    void saveObjectInfo(XmlElement& element) const override;
    void processCreateSelf(GameAction& action, std::optional<int> defaultState = {}) override;
    void processLocalMove(GameAction& action) override;
    void processLocalSpeedUpByPremium(GameAction& action) override;
    void processLocalSpeedUpBySpeedMixture(GameAction& action) override;
    bool doTick(GameAction& action) override;
    void replaceSelfOrRemove(GameAction& action) override;
    void inheritObjectInfo(ObjectBase& replacement) override;

    // ---- How it is seen ----
    void playCurrentStateAnimation() override;
    void updateUI() override;
    void executeTooltipAction(const TooltipItemInfo&) override { executeSmartAction(); }
    // Every cost rises from it, and its feed too, whatever resources are named.
    void dropRewardObject(std::vector<RewardItem>& rewardItems, DropParams::DropIconType iconType,
                          DropParams::DropIconType icon3dType, const std::vector<std::string>& resources = {},
                          const Vec2& offset = Vec2(0)) override;

protected:
    static constexpr int STATE_FED = 1;

    // On to the state after this one.
    virtual void setNewState(GameAction& action) = 0;
    virtual bool canSpeedUp() const { return isFed(); }
    virtual std::shared_ptr<AiBase> createAi() = 0;
    virtual Vec2 dropOffset() const { return Vec2(0); }

    void becomeFed();
    // What the command costs and gives in the state that it is in.
    void processRewards(GameAction& action) const;
    void makeDrop(GameAction& action);

    // "animals/" and the model "chicken_brown" give "animals/chicken/".
    std::string pathIn(std::string_view folder) const;
    // Only the owner sees it.
    std::optional<ObjectBaseTooltipIconsDescriptor> bubbleWith(const ItemMeta& item,
                                                               ObjectBaseIconsTooltipType type);
    ObjectBaseClickTooltipItemInfo customizeTool() const;

    // An animal never takes the raft, whose states would be taken for its own.
    void animateStand() override;
    void animateMove() override;

private:
    void speedUp(GameAction& action);

    std::optional<Point> home_;
};

}  // namespace wrenholt
