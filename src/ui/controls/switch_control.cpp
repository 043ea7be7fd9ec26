/*
 * Keeps one of two buttons visible according to state_. A click on either goes through
 * changeState() to setState(), which shows the new state and then tells the listeners.
 */
#include "ui/controls/switch_control.h"

#include "tessel/base/errors.h"
#include "ui/controls/button_helper.h"

namespace wrenholt {

SwitchControl::SwitchControl(const Ref<IJXObject>& root, bool state, const SwitchSettings& settings)
    : onMovie_(root->findChildByName("SwitchOn")),
      offMovie_(root->findChildByName("SwitchOff")),
      state_(state) {
    // If both are missing, the message names the "on" view.
    if (!onMovie_ || !offMovie_)
        throw tessel::ArgumentError(fmt::format(
            "SwitchControl constructor -> the view for the {} state is empty", onMovie_ ? "off" : "on"));
    ButtonSettings button;
    if (!settings.needSound) {
        button.sound = Sounds::none;
        button.withoutSoundOver = true;
    }
    ButtonHelper::setupButton(onMovie_, this, &SwitchControl::changeState, settings.onText, button);
    ButtonHelper::setupButton(offMovie_, this, &SwitchControl::changeState, settings.offText, button);
    showState();
}

void SwitchControl::setState(bool state) {
    // state_ is new before anybody hears of it, and setting the same state again calls nobody.
    if (std::exchange(state_, state) == state) return;
    showState();
    onStateChanged.raise(state);
}

void SwitchControl::showState() {
    onMovie_->setActive(state_);
    offMovie_->setActive(!state_);
}

}  // namespace wrenholt
