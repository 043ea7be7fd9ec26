/*
 * Keeps one of three buttons pressed and in step with the value of the current location. A tap
 * presses its button and passes the value to the LocationManager; a loaded location or a stopped
 * action runs setupCombo(), which reads the value back. activeCombo_ and the click handlers point
 * into combos_, whose elements must therefore stay where they are.
 */
#include "ui/hud/bottom/combo_switch.h"

#include "core/commands/command.h"
#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "quests/locations/location_manager.h"
#include "ui/controls/button_helper.h"

namespace wrenholt {
namespace {

enum class ComboLook { released, pressed };

void setButtonState(const Ref<IJXObject>& button, ComboLook look) {
    const bool isPressed = look == ComboLook::pressed;
    const auto caption = button->getChild<TesselTextFieldJXObject>("TextButton");
    // Starts from the present format, so that only colour, outline and shadow change.
    TextFormat format = caption->textFormat();
    format.color = isPressed ? "#ffedc9" : "#61330d";
    format.outline = {1, -2, isPressed ? "#913010FF" : "#91301000"};
    format.shadow = {0, -2, isPressed ? "#30000044" : "#30000000"};
    caption->setTextFormat(format);
    button->getChild("Pressed")->setActive(isPressed);
}

}  // namespace

ComboSwitch::ComboSwitch(const Ref<IJXObject>& view)
    : combos_{{{"1", view->getChild("FirstComboButton")},
               {"3", view->getChild("SecondComboButton")},
               {"5", view->getChild("ThirdComboButton")}}} {
    view->getChild<TesselTextFieldJXObject>("ComboTitleText")->setText(localized("locationComboTitle"));
    for (const Combo& combo : combos_)
        ButtonHelper::setupButton(
            combo.button, this, [this, &combo] { onComboChanged(combo); }, "x" + combo.value);
    // From here on activeCombo_ is never null, which activeCombo() relies on.
    setActiveCombo(combos_.front());

    const tessel::Json settings = GameContext::dynamicConfig->ComboSettings();
    // With no settings at all the switch is shown; otherwise "enabled" decides.
    view->setActive(settings.size() == 0 || settings["enabled"].asBool());
    GameContext::eventManager->onLocationLoaded.add(this, &ComboSwitch::setupCombo);
    GameContext::eventManager->onStopGameAction.add(this, &ComboSwitch::setupCombo);
}

void ComboSwitch::setupCombo() {
    const LocationManager& locations = LocationManager::instance();
    // While a change still waits in the queue, the location has its old value, and reading it now
    // would undo the player's choice on the screen.
    const bool isSettled =
        locations.objectActionStatus(GameActionProcessor::actionsQueue(), Command::CHANGE_USER_COMBO);
    if (locations.inHomeLocation() || !isSettled) return;
    // A value that belongs to none of the buttons leaves the pressed one as it is.
    const auto current = std::ranges::find(combos_, locations.currentCombo(), &Combo::value);
    if (current != combos_.end()) setActiveCombo(*current);
}

void ComboSwitch::onComboChanged(const Combo& combo) {
    if (&combo == activeCombo_) return;
    setActiveCombo(combo);
    LocationManager::instance().changeUserCombo(combo.value);
}

void ComboSwitch::setActiveCombo(const Combo& combo) {
    // Stores the new choice and compares it with the old in one go. On the first call the old one
    // is null, so all three buttons get their look.
    if (std::exchange(activeCombo_, &combo) == &combo) return;
    for (const Combo& each : combos_)
        setButtonState(each.button, &each == &combo ? ComboLook::pressed : ComboLook::released);
}

}  // namespace wrenholt
