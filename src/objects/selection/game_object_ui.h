// All that is shown at an object of the estate: the frame around it, its tooltips, and the arrow and the hand
// that point at it.
//
//     if (GameObjectUI* ui = bed.objectUI()) {
//         ui->showSelection(0x2EC397);
//         ui->showClickTooltip(this, [this](ObjectBase& bed, const auto& item) { take(item); });
//     }
//
// Everything follows the object by itself, in the very frame in which that or the camera moves, and goes with
// it. Nobody has to update a position.
//
// There is at most one tooltip of each kind. Shown again, it takes the new callbacks. These fall silent with
// the tool that gave them, and may do anything: hide the tooltip, end the tool, remove the object.
#pragma once

#include <array>
#include <functional>
#include <memory>

#include "display/objects/ijx_object.h"
#include "ui/tooltips/object_tooltips.h"

namespace wrenholt {

class GameObjectSelection;
class HandHelpTool;
class ObjectBaseTooltip;
class PointArrow;
class UserActionBase;

class GameObjectUI {
public:
    using OnItemSelected = std::function<void(ObjectBase&, const ObjectBaseClickTooltipItemInfo&)>;
    using OnCropSelected = std::function<void(ObjectBase&, const ObjectBaseCropsTooltipItemInfo&)>;

    explicit GameObjectUI(ObjectBase& object);
    ~GameObjectUI();
    // Takes everything away at once. For an object that is destroyed nothing is shown any more.
    void cleanUp();

    // ---- The frame on the ground, as large as the object ----
    void showSelection(uint32_t color);
    void hideSelection();
    bool isSelectionDisplayed() const { return selection_ != nullptr; }

    // ---- What hangs over it: with a tool while that points at it, or else as long as the object wants ----
    void showIconsTooltip(const UserActionBase* userAction = nullptr);
    void hideIconsTooltip() { hide(icons); }
    // At once, if it is on the screen.
    void refreshIconsTooltip();
    // Missing until it was shown once.
    Ref<IJXObject> iconsTooltipView() const;
    // On the interface. Before it was shown, where the object is.
    Vec3 iconsTooltipPlace() const;
    // What stands on top of it is so much higher.
    float iconsTooltipHeight() const;
    void showSpecialTooltip(const UserActionBase* userAction = nullptr);
    void hideSpecialTooltip() { hide(special); }

    // ---- What a tap opens ----
    void showClickTooltip(const UserActionBase* userAction, OnItemSelected onItemSelected = {});
    void hideClickTooltip();
    bool isClickTooltipDisplayed() const { return isDisplayed(click); }

    void showCropsTooltip(const UserActionBase* userAction, OnCropSelected onCropSelected);
    void hideCropsTooltip() { hide(crops); }
    bool isCropsTooltipDisplayed() const { return isDisplayed(crops); }

    void showPostWithGiftTooltip(const UserActionBase* userAction, OnCropSelected onItemSelected);
    void hidePostWithGiftTooltip() { hide(postWithGift); }
    bool isPostWithGiftTooltipDisplayed() const { return isDisplayed(postWithGift); }

    // ---- It is held, moved, or placed for the first time ----
    // Calls back after so many seconds, unless it is hidden before.
    void showHoldTooltip(const UserActionBase* userAction, float holdTime,
                         std::function<void()> onHoldComplete);
    void hideHoldTooltip() { hide(hold); }
    bool isHoldTooltipDisplayed() const { return isDisplayed(hold); }

    void showMoveTooltip(const UserActionBase* userAction, const ObjectBaseMoveTooltipActions& actions);
    void hideMoveTooltip() { hide(move); }
    bool isMoveTooltipDisplayed() const { return isDisplayed(move); }

    // It has no buttons for the shed and for selling.
    void showBuyTooltip(const UserActionBase* userAction, const ObjectBaseMoveTooltipActions& actions);
    void hideBuyTooltip() { hide(buy); }
    bool isBuyTooltipDisplayed() const { return isDisplayed(buy); }

    // ---- Help for the player ----
    void showPointArrow(float shiftX = 0);
    void hidePointArrow();
    // Shows again and again how the first tool of the click tooltip is drawn to the object.
    void showHandHelpTool(const Vec2& startShift = Vec2(0), const Vec2& endShift = Vec2(0));
    void hideHandHelpTool();
    bool isHandHelpToolActive() const;

private:
    enum Slot { icons, special, click, crops, postWithGift, hold, move, buy, slotCount };

    // Makes the tooltip of a slot unless it is there, hands it what it needs, and shows it.
    template <class Tooltip, class... Given>
    void show(Slot slot, const UserActionBase* userAction, Given&&... given);
    void hide(Slot slot);
    bool isDisplayed(Slot slot) const;
    void refreshMultipleVisibilities();
    void updateHandHelpToolPosition();

    ObjectBase& object_;
    std::unique_ptr<GameObjectSelection> selection_;
    std::array<std::unique_ptr<ObjectBaseTooltip>, slotCount> tooltips_;
    std::unique_ptr<PointArrow> pointArrow_;
    float pointArrowShiftX_ = 0;
    std::unique_ptr<HandHelpTool> handHelpTool_;
};

}  // namespace wrenholt
