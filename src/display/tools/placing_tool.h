// What the tools share with which the player looks for a place for an object, their target. Wherever it
// comes, it shows whether it can stay: green, or red with all that is in its way. Whoever can walk steps
// aside, and a house that hides it fades.
#pragma once

#include <vector>

#include "display/tools/user_action_base.h"

namespace wrenholt {

class PlacingTool : public UserActionBase {
protected:
    using UserActionBase::UserActionBase;

    void cleanUp() override;

    ObjectBase* target() const { return target_.get(); }
    // The one before it loses its colors.
    void setTarget(ObjectBase* target);
    // Colors the place, and says whether the target can stay there.
    bool checkPositionForPlace();
    // The same when the player wants it to: he is told if it can't.
    bool confirmPlace();

private:
    void onTargetPositionChanged() { checkPositionForPlace(); }
    void askToStepAside(const std::vector<ObjectBase*>& collisions);
    void markCollisions(const std::vector<ObjectBase*>& collisions);

    tessel::Handle<ObjectBase> target_;
    std::vector<tessel::Handle<ObjectBase>> lastCollisions_;
};

// One that leaves the target hanging in the air, under a tooltip with buttons. The player drags it about as
// often as he likes, and can touch nothing else meanwhile.
class CarryingTool : public PlacingTool {
protected:
    // Makes it the target, and calls onFocused() once the camera has come near.
    void carry(ObjectBase& obj, float focusSeconds);
    void cleanUp() override;

    virtual void onFocused();
    virtual void showTooltip() = 0;
    virtual void hideTooltip() = 0;
    // For the buttons
    template <class Tool>
    std::function<void()> button(void (Tool::*onClick)()) {
        return whileAlive(this, [this, onClick] {
            if (target()) (static_cast<Tool*>(this)->*onClick)();
        });
    }
    void rotateObject();

    // It follows the pointer until that is let go.
    void startObjectMove();

private:
    void onObjectOver(ObjectBase& obj) override;
    void onObjectOut(ObjectBase& obj) override;
    void onMouseDown(ObjectBase* obj) override;
    void onMouseUp() override { stopObjectMove(); }
    void onSceneClick(const Vec3&, ObjectBase*) override {}
    void onFrame() override;

    void stopObjectMove();
    void offerButtons();
    void updateCursor();

    bool isInMove_ = false;
};

}  // namespace wrenholt
