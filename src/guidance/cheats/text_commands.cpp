// What a developer can type into the console. A new one is a row in one of the tables.

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "display/world/world_3d.h"
#include "guidance/cheats/cheat_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/numbers.h"
#include "tessel/scene/camera.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

using Arguments = CheatManager::Arguments;

// What is wrong with what was typed.
struct Mistake : std::runtime_error {
    using runtime_error::runtime_error;
};

// An empty field and unreadable text give different messages: "" gives "A number is missing.", and
// "abc" gives "\"abc\" is not a whole number." The throw ends the command before anything is sent,
// and performCustomCommand turns it into the text for the developer.
int wholeNumber(const std::string& text) {
    if (const auto number = tessel::readNumber<int>(text)) return *number;
    throw Mistake(text.empty() ? "A number is missing." : fmt::format("\"{}\" is not a whole number.", text));
}

// Infinity and NaN are refused even if they can be read as a float, since they would otherwise go
// straight into the camera's position or its tuning.
float decimalNumber(const std::string& text) {
    if (const auto number = tessel::readNumber<float>(text); number && std::isfinite(*number)) return *number;
    throw Mistake(text.empty() ? "A number is missing." : fmt::format("\"{}\" is not a number.", text));
}

// Gives back the same string that came in, so the reference is good only as long as the caller's
// argument.
const std::string& knownItem(const std::string& name) {
    if (GameContext::dynamicConfig->getItemMetaByName(name)) return name;
    throw Mistake(fmt::format("There is no item \"{}\".", name));
}

// ---- Those that send one number to the server ----

struct NumberCheat {
    // What is typed, what is sent, and the name under which the number goes. "setUserLevel" with
    // "12" sends "set_user_level" with level=12.
    std::string_view name, cheatCommand, variable;
};

constexpr NumberCheat numberCheats[] = {
    {"setUserLevel", "set_user_level", "level"},
    {"addVipPoints", Command::ADD_VIP_POINTS, "quantity"},
    {"setVipLevel", Command::SET_VIP_LEVEL, "vip_level"},
    {"setMiniGameLevel", Command::MINI_GAME_LEVEL, "quantity"},
    {"addDoublesPauses", Command::GIVE_DOUBLES_PAUSES, "quantity"},
};

// ---- Those that tune the camera and the pointer. The console closes, so that it can be tried ----

struct TuningCheat {
    std::string_view name;
    // A plain function pointer, so a row can hold a tuneCamera or tunePointer instance, or a
    // lambda that captures nothing.
    void (*set)(float value);
};

// The field is a template argument, so each one gets its own function of the type that the table
// needs.
template <auto field>
void tuneCamera(float value) {
    GameContext::world3D->camera.*field = value;
}

template <auto field>
void tunePointer(float value) {
    GameContext::world3D->controller.tuning.*field = value;
}

using Tuning = WorldController::Tuning;

// These set values in this client only; nothing is sent to the server.
constexpr TuningCheat tuningCheats[] = {
    {"setZoomHeight", [](float value) { tessel::Camera::main()->setOrthographicSize(value); }},
    {"setZoomDuration", tuneCamera<&TesselCameraManager::cheatZoomDuration>},
    {"setBaseTouchZoomSpeed", tuneCamera<&TesselCameraManager::baseTouchZoomSpeed>},
    {"setMouseMoveThreshold", tunePointer<&Tuning::mouseMoveThreshold>},
    {"setMinContinueDragThreshold", tunePointer<&Tuning::minContinueDragThreshold>},
    {"setMinStartDragThreshold", tunePointer<&Tuning::minStartDragThreshold>},
    {"setCameraMoveSpeed", tunePointer<&Tuning::cameraMoveSpeed>},
    {"setMinVisibleDragSpeedDivisor", tunePointer<&Tuning::minVisibleDragSpeedDivisor>},
    {"setDragVelocity", tunePointer<&Tuning::dragVelocity>},
    {"setCurrentVelocityWeight", tunePointer<&Tuning::currentVelocityWeight>},
};

// ---- All others ----

struct OtherCheat {
    std::string_view name;
    void (*perform)(const Arguments& arguments);
};

void addItemsToStorage(const Arguments& arguments) {
    // The braces evaluate from left to right, so an unknown item is reported before a bad
    // quantity.
    CheatManager::cheat(Command::ADD_ITEMS_TO_STORAGE,
                        {{"item", knownItem(arguments[0])}, {"quantity", wholeNumber(arguments[1])}});
}

void completeTask(const Arguments& arguments) {
    const int taskId = wholeNumber(arguments[0]);
    // Checked before sending, so the developer is told at once and no command goes out for such a
    // task.
    if (!TaskManager::instance().isTaskActive(taskId)) throw Mistake("Task isn`t active.");
    CheatManager::cheat(Command::COMPLETE_TASK, {{"task_id", taskId}});
}

void startOffer(const Arguments& arguments) {
    CheatManager::cheat(Command::START_OFFER, {{"item_offer", arguments[0]}});
}

void finishCombinationsGame(const Arguments&) {
    CheatManager::cheat("finish_combinations_game",
                        {{"game_type", static_cast<int>(currentCombinationsGame().type)}});
    WindowProvider::closeWindow(Windows::CombinationsWindow);
}

void setCameraPosition(const Arguments& arguments) {
    // All three numbers are read before the camera is touched, so a mistake in the last one moves
    // nothing.
    const Vec3 position{decimalNumber(arguments[0]), decimalNumber(arguments[1]),
                        decimalNumber(arguments[2])};
    TesselCameraManager& camera = GameContext::world3D->camera;
    // translate takes a shift, not a place. From (10, 20, 0) to (12, 20, -3) it gets (2, 0, -3).
    camera.translate(position - camera.getPosition());
}

constexpr OtherCheat otherCheats[] = {
    {"addItem", addItemsToStorage},
    {"addItemsToStorage", addItemsToStorage},
    {"completeTask", completeTask},
    {"startOffer", startOffer},
    {"cheatingFinishGame", finishCombinationsGame},
    {"setCameraPosition", setCameraPosition},
    {"destroyUser",
     [](const Arguments&) { GameActionProcessor::actionsQueue().enqueueAction(Command::DESTROY_USER); }},
};

// Goes through every table without stopping at a match. No name stands in two rows now; if one
// did, both rows would run. A name found nowhere does nothing and gives no message.
void performFromTables(std::string_view command, const Arguments& arguments) {
    for (const NumberCheat& row : numberCheats)
        if (row.name == command)
            CheatManager::cheat(row.cheatCommand, {{std::string(row.variable), wholeNumber(arguments[0])}});
    for (const TuningCheat& row : tuningCheats) {
        if (row.name != command) continue;
        // The number is read first, so after a mistake the console stays open to show it.
        row.set(decimalNumber(arguments[0]));
        WindowProvider::closeWindow(Windows::CheatWindow);
    }
    for (const OtherCheat& row : otherCheats)
        if (row.name == command) row.perform(arguments);
}

}  // namespace

std::string CheatManager::performCustomCommand(std::string_view command, const Arguments& arguments) {
    if (!isDeveloper()) return {};
    // These two change fields of the manager itself, so they have no row in the tables. The search
    // below then finds nothing and the answer is empty.
    if (command == "showBorders") toggleLines(showBorders_);
    if (command == "showFogSpawnGrid") toggleLines(enableFogSpawnGrid_);
    // Only a Mistake becomes an answer; other exceptions pass on to the caller.
    try {
        performFromTables(command, arguments);
    } catch (const Mistake& mistake) {
        return mistake.what();
    }
    return {};
}

}  // namespace wrenholt
