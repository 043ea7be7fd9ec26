/*
 * Builds the developer console and turns its taps and typed text into commands. The fields are
 * made once with the window, while the buttons are made anew at every refresh, so that their
 * labels show the present state of each mode. Some buttons send a cheat to the server, some switch
 * something in the client, and typed commands go through CheatManager::performCustomCommand. What
 * there is to say goes through tell into one text field, where each message replaces the one
 * before.
 */
#include "guidance/cheats/windows/cheat_window.h"

#include "core/commands/command.h"
#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "display/world/world_3d.h"
#include "economy/drops/drop_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/locations/spread/spread_manager.h"
#include "tessel/data/numbers.h"
#include "tessel/data/unicode.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

constexpr int longestInput = 100;

// The question is asked before the cheat is sent. The result is shown as soon as it is sent,
// without waiting for the server's answer.
struct FieldCheat {
    const char *label, *question, *cheatCommand, *result;
};

constexpr FieldCheat fieldCheats[] = {
    {"Reset field", "Reset location. Are you sure?", "reset_location_field",
     "Field is reseted. Reload a game."},
    {"Full clear field", "Full clear location. Are you sure?", "clear_field", "Sector clear. Reload a game."},
    {"Mark fog", "Mark fog location. Are you sure?", "mark_fog", "Location is covered. Reload a game."},
    {"Unmark fog", "Unmark fog. Are you sure?", "unmark_fog", "Location is opened. Reload a game."},
};

tessel::Json consoleSetting(std::string_view name) {
    return GameContext::dynamicConfig->CheatConfig()[name];
}

std::string cameraCoordinates() {
    const Vec3 at = GameContext::world3D->camera.getPosition();
    // Three decimals: 1.23456 is shown as 1.235.
    const auto rounded = [](float value) { return tessel::numberText(tessel::roundHalfToEven(value, 3)); };
    return fmt::format("x: {}; y: {}; z: {}", rounded(at.x), rounded(at.y), rounded(at.z));
}

}  // namespace

void CheatWindow::initWindowResources() {
    getTextField("TitleText")->setText("Developer console");
    setupButton("CloseButton", &CheatWindow::closeWindowHandler);
    setupButton("PerformCustomCommandButton", &CheatWindow::perform, GameContext::text->get("btnPerform"));
    // The command has to be added first and its arguments after it in order, because perform finds
    // them by index: 0 is the command, 1 to 4 are the arguments.
    addInput("CustomCommandView", "type command here..");
    for (int number = 1; number <= 4; number++)
        addInput(fmt::format("CustomArg{}", number), fmt::format("argument {}...", number));
    buttons_.attachPanel(getChild("ButtonsPanelAnchor"));
    buttons_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
}

void CheatWindow::addInput(const std::string& name, const std::string& placeholder) {
    const Ref<IJXObject> field = getChild(name);
    const auto hint = field->getChild<TesselTextFieldJXObject>("TextPlaceholder");
    hint->setText(placeholder);
    // The inputs are built in place, and a deque does not move those it already has when it grows
    // at the end.
    inputs_.emplace_back(field->getChild<TesselTextFieldJXObject>("TextInput"), hint,
                         field->getChild("ButtonClear"), longestInput);
}

void CheatWindow::perform() {
    const auto typed = [this](int field) { return std::string(tessel::trimmed(inputs_[field].text())); };
    // Fields left empty arrive as empty strings, which the commands that need a number report as
    // missing. An empty answer wipes the message of the command before.
    tell(CheatManager::instance().performCustomCommand(typed(0), {typed(1), typed(2), typed(3), typed(4)}));
}

// Whoever else gets this window open finds it empty.
void CheatWindow::onRefreshWindow() {
    Buttons buttons;
    if (CheatManager::isDeveloper()) {
        addModeButtons(buttons);
        addGainButtons(buttons);
        addFieldButtons(buttons);
        addItemButtons(buttons);
    }
    buttons_.show(std::move(buttons));
}

void CheatWindow::addModeButtons(Buttons& buttons) {
    // The setting lists location ids. Those that are unknown, and the location already being
    // viewed, get no button.
    for (const tessel::Json& id : consoleSetting("go_to_location")) {
        Location* location = GameLocations::instance().getLocationById(id.asInt());
        if (!location || location == &LocationManager::instance().currentLocation()) continue;
        buttons.push_back({"Go to " + location->name,
                           [location] { LocationManager::instance().viewPlayerLocation(location); }});
    }
    const auto add = [&](const char* label, std::function<void()> toggle) {
        // The toggle is copied into the button, since it is called long after this method has
        // returned. The refresh after it builds all buttons again, and so changes "Fix camera"
        // into "Unfix camera".
        buttons.push_back({label, [this, toggle] {
                               toggle();
                               refreshWindow();
                           }});
    };
    CheatManager& cheats = CheatManager::instance();
    add(cheats.mapGenerationMode() ? "Unset map generation mode" : "Set map generation mode",
        [&cheats] { cheats.activateMapGenerationMode(); });
    add(UIContext::instance().hudDisable() ? "Enable HUD" : "Disable HUD",
        [] { UIContext::instance().disableEnableHud(); });
    add(cheats.fixCameraMode() ? "Unfix camera" : "Fix camera", [&cheats] { cheats.changeCameraMode(); });
    add(DropManager::instance().dropDisable() ? "Enable drop" : "Disable drop",
        [] { DropManager::instance().disableEnableDrop(); });
    add(cheats.hideOfferMode() ? "Unset hide offer mode" : "Set hide offer mode",
        [&cheats] { cheats.activateHideOfferMode(); });
}

void CheatWindow::addGainButtons(Buttons& buttons) {
    for (const char* what : {"gold", "coins", "exp"}) {
        // One name serves twice: "add_gold" is the setting that lists the amounts and the command
        // that is sent. An amount of 100 there gives a button "Add 100 gold", which sends
        // "add_gold" with quantity=100. A new kind of gain therefore needs the same name in both
        // places.
        const std::string name = fmt::format("add_{}", what);  // of the setting, and of the cheat
        for (const tessel::Json& amount : consoleSetting(name))
            buttons.push_back({fmt::format("Add {} {}", amount.asInt(), what), [=] {
                                   CheatManager::cheat(name, {{"quantity", amount.asInt()}});
                               }});
    }
}

void CheatWindow::addFieldButtons(Buttons& buttons) {
    const auto add = [&](const char* label, const char* question, std::function<void()> onYes) {
        // The tap only asks; the work is in onYes. As that uses this window, which may be closed
        // before the answer, it is wrapped in whileAlive.
        buttons.push_back(
            {label, [=, this] { MessageBoxUtil::askAreYouSure(question, whileAlive(this, onYes)); }});
    };
    add("Random spread objects", "Fill location by spread tool. Are you sure?", [this] {
        // Without a tool for this location nothing is filled, and the developer is told so
        // instead.
        if (!SpreadManager::instance().hasSpreadTool())
            return tell("There isn't spread tool for this location.");
        SpreadManager::instance().fillLocationBySpreadTool();
        tell("Random spread is activated.");
    });
    for (const FieldCheat& row : fieldCheats)
        add(row.label, row.question, [this, row] {
            CheatManager::cheat(row.cheatCommand);
            tell(row.result);
        });
    // The position is read at the tap, not when the button is made.
    buttons.push_back({"Get camera coordinates", [this] { tell(cameraCoordinates()); }});
}

void CheatWindow::addItemButtons(Buttons& buttons) {
    for (const tessel::Json& item : consoleSetting("add_item")) {
        const std::string name = item["name"].asText(), count = item["count"].asText();
        buttons.push_back(
            {fmt::format("Add {} {}", count, name), [=, this] {
                 // Takes the same way as a typed command, so the item's name and the count are
                 // checked there and a mistake in the setting shows up as a message. The count
                 // stays text for that reason: name "wood" and count "5" act like typing
                 // addItemsToStorage with these two arguments.
                 tell(CheatManager::instance().performCustomCommand("addItemsToStorage", {name, count}));
             }});
    }
}

}  // namespace wrenholt
