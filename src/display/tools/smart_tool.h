// The everyday tool. What the pointer rests on shines and shows its icons. A tap on an object opens its
// tooltip or does what it is for, and a second tap takes what is ripe. A tap on the ground sends the avatar
// there, and an object that is held goes to the move tool.
#pragma once

#include "core/time/game_frame_timer.h"
#include "display/tools/user_action_base.h"

namespace wrenholt {

class WrenholtUserActionSmart : public UserActionBase {
public:
    // In seconds
    static constexpr float TOOLTIP_FIRST_SHOW_DELAY = 0.2f;
    static constexpr float HOLD_TIME_BEFORE_SHOW_HOLD_TOOLTIP = 0.25f;
    static constexpr float HOLD_TIME_BEFORE_ENABLE_MOVE_TOOL = 0.2f;

    WrenholtUserActionSmart() : UserActionBase(Mark::both) {}

    bool isInUse() const override;
    bool isAllowedForAction(const ObjectBase& obj) const override;
    bool takesQuickTaps(const ObjectBase* obj) const override;
    // As if the player had tapped it.
    void processFakeObjectClick(ObjectBase& obj);

protected:
    void init() override;
    void onSceneClick(const Vec3& clickPos, ObjectBase* obj) override;

    // The last one that was tapped: its tooltip may be open.
    tessel::Handle<ObjectBase> lastObjectBaseWithTooltip_;

private:
    void cleanUp() override;

    // ---- Looking ----
    void onObjectOver(ObjectBase& obj) override;
    void onObjectOut(ObjectBase& obj) override;
    void setSelection(ObjectBase& obj) override;
    void unSetSelection(ObjectBase& obj) override;
    void onShowIconsTooltip();
    bool isTappedAndOpen(ObjectBase& obj) const;

    // ---- Holding ----
    void onMouseDown(ObjectBase* obj) override;
    void onMouseUp() override;
    void onShowHoldTooltip();
    void onShowMoveTool();

    // ---- Tapping ----
    bool isSecondTapOnRipe(const ObjectBase& obj) const;
    bool canClick(ObjectBase& obj) const;
    void doObjectOnClickAction(ObjectBase& obj);
    void undoPreviousClickObjectSelection();
    void onGroundClick(const Vec3& clickPos);

    GameFrameTimer iconsTooltipTimerFocus_{TOOLTIP_FIRST_SHOW_DELAY, 1};
    GameFrameTimer holdTooltipTimer_{HOLD_TIME_BEFORE_SHOW_HOLD_TOOLTIP, 1};
    tessel::Handle<ObjectBase> lastHoldTooltipObjectBase_;
    // The press began with this tool, and hasn't become a hold.
    bool isTap_ = false;
};

// With it the player shows a factory's helper what to remove.
class WrenholtUserActionChoose final : public WrenholtUserActionSmart {
public:
    explicit WrenholtUserActionChoose(ObjectBase& factory) : factory_(factory) {}

    bool needShowCancelMovie() const override { return true; }
    bool isAllowedForAction(const ObjectBase& obj) const override;
    bool takesQuickTaps(const ObjectBase*) const override { return false; }

private:
    void init() override;
    void onSceneClick(const Vec3& clickPos, ObjectBase* obj) override;

    const tessel::Handle<ObjectBase> factory_;
};

}  // namespace wrenholt
