/*
 * Turns presses on two buttons into steps of +1 and -1, and repeats them from the frame listener
 * while a button is held. One pointer to the held button, one timer and one repeat counter serve
 * both, so only one button can run at a time. Before each step the owner's checks are asked again,
 * and a button that may no longer be used ends the hold.
 */
#include "ui/controls/plus_minus_hold_control.h"

#include "core/startup/game_context.h"
#include "tessel/base/errors.h"
#include "ui/controls/button_helper.h"

namespace wrenholt {

PlusMinusHoldControl::PlusMinusHoldControl(const Ref<IJXObject>& plusActiveView,
                                           const Ref<IJXObject>& minusActiveView,
                                           const Ref<IJXObject>& plusDisabledView,
                                           const Ref<IJXObject>& minusDisabledView, HighlightOnDown highlight)
    : plus_{+1, plusActiveView, plusDisabledView}, minus_{-1, minusActiveView, minusDisabledView} {
    if (!plusActiveView || !minusActiveView)
        throw tessel::ArgumentError("PlusMinusHoldControl -> EMPTY CONTROLS VIEWS!");
    for (Button* button : {&plus_, &minus_}) {
        // Both looks get the same handlers, because a refresh can swap them under the pointer, and
        // a press on the disabled look may find the button usable again.
        const ButtonSettings hold{.quickTaps = true,
                                  .onDown = whileAlive(this, [this, button] { press(*button); }),
                                  .onUp = whileAlive(this, [this] { release(); })};
        ButtonHelper::setupButtonExt(button->activeView, hold);
        ButtonHelper::setupButtonExt(button->disabledView, hold);
        if (highlight == HighlightOnDown::yes)
            button->highlighter = button->activeView->getChild(HIGHLIGHTER_NAME);
        button->highlighter->setActive(false);
        button->setActive(true);
    }
}

PlusMinusHoldControl::PlusMinusHoldControl(const Ref<IJXObject>& stepper)
    : PlusMinusHoldControl(stepper->getChild("PlusButton"), stepper->getChild("MinusButton"),
                           stepper->getChild("PlusButtonDisabled"),
                           stepper->getChild("MinusButtonDisabled")) {}

void PlusMinusHoldControl::Button::setActive(bool usable) {
    active = usable;
    activeView->setActive(usable);
    disabledView->setActive(!usable);
}

void PlusMinusHoldControl::setupCallbacks(std::function<bool()> checkPlusActive,
                                          std::function<bool()> checkMinusActive,
                                          std::function<void(int)> onChangeValue) {
    plus_.check = std::move(checkPlusActive);
    minus_.check = std::move(checkMinusActive);
    onChangeValueCallback_ = std::move(onChangeValue);
    onRefresh();
}

void PlusMinusHoldControl::onRefresh() {
    // A button without a check keeps the state it was last given.
    for (Button* button : {&plus_, &minus_})
        if (button->check) button->setActive(button->check());
}

void PlusMinusHoldControl::press(Button& button) {
    // Ends a hold of the other button first, so that the frame listener is added once and the
    // count starts from zero.
    release();
    onRefresh();
    if (!button.active) return;
    held_ = &button;
    button.highlighter->setActive(true);
    GameContext::framesListener->add(this, &PlusMinusHoldControl::onEnterFrame);
    step();
}

void PlusMinusHoldControl::step() {
    // The owner's callback may destroy this control, so nothing of it is touched afterwards unless
    // the watch still finds it.
    const tessel::Watch self(this);
    // A copy: the owner may set it up anew meanwhile.
    if (const auto change = onChangeValueCallback_) change(held_->step);
    if (self.there()) onRefresh();
}

void PlusMinusHoldControl::onEnterFrame(float frameTime) {
    onRefresh();
    // A button that is destroyed under the pointer tells of no release.
    if (!held_ || !held_->active || !held_->activeView) return release();
    spendTime_ += frameTime;
    // The wait is 0.6 seconds at first, 0.4 after four repeats, and from the twelfth on there is a
    // step every frame.
    if (spendTime_ < TIME_DELAY_TO_CHANGE_VALUE - reduceDelayTime()) return;
    spendTime_ = 0;
    // Counted before the step, since the control may be gone after it.
    clickedTimes_++;
    step();
}

void PlusMinusHoldControl::release() {
    // Both the pointer and the frame handler may end a hold; the second call finds nothing to do.
    if (!held_) return;
    GameContext::framesListener->remove(this, &PlusMinusHoldControl::onEnterFrame);
    std::exchange(held_, nullptr)->highlighter->setActive(false);
    spendTime_ = 0;
    clickedTimes_ = 0;
}

}  // namespace wrenholt
