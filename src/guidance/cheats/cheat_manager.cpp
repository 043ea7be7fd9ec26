/*
 * Gives developers their commands and modes. Those that concern the server go through cheat(),
 * which puts the name into "cheat_cmd" and enqueues one shared command; DeveloperCheat hands it
 * back to processLocalCheat when it is played. The map generation and hide offer modes change only
 * there and are saved with the state, while the camera mode and the border lines change at once
 * and are not.
 */
#include "guidance/cheats/cheat_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "guidance/cheats/windows/borders_overlay.h"
#include "platform/users/user_manager.h"
#include "social/chat/chat_report_base.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr const char* INFO_MAP_GENERATION_MODE_ATTR = "mgm";
constexpr const char* INFO_HIDE_OFFER_MODE_ATTR = "hom";
constexpr std::string_view mapGenerationCheat = "activate_map_generation_mode";
constexpr std::string_view hideOfferCheat = "activate_hide_offer_mode";

// One action type for all cheats; "cheat_cmd" among its variables tells them apart.
class DeveloperCheat : public GameAction {
    void processLocal() override { CheatManager::instance().processLocalCheat(*this); }

    bool applyServerSyncXML(const XmlDocument& answer) override {
        // If the base class turns the answer down, this stops here, so the message about the block
        // isn't shown.
        if (!GameAction::applyServerSyncXML(answer)) return false;
        if (urlVars["cheat_cmd"] == Command::PERMANENT_BLOCK) MessageBoxUtil::showMessage("User is blocked");
        return true;
    }
};

// The part that timeout and block share: who is reported, by whom, in which room, and the messages
// themselves.
URLVariables variablesOf(const ChatReportBase& report) {
    return {{"userId", report.userId},
            {"senderUserId", UserManager::instance().player()->farmID()},
            {"roomId", report.roomId},
            {"reportType", tessel::enumText(report.reportType)},
            {"messages", report.messages()}};
}

}  // namespace

void addCheatCommands(GameActions& commands) {
    commands.add<DeveloperCheat>(
        Command::DEVELOPER_CHEAT_ACTION,
        {.needServerSyncRequest = true, .clearOnStop = false, .timeoutProgress = 1, .isForDevelopers = true});
}

CheatManager::CheatManager() = default;
CheatManager::~CheatManager() = default;

bool CheatManager::isDeveloper() {
    const GameUser* player = UserManager::instance().player();
    // Without a player, as before one is loaded, the answer is no.
    return player && player->isDeveloper;
}

void CheatManager::loadState(const GameAction& action) {
    const Json data = action.xml.findElement("cheat_data").get<Json>("value");
    // The present mode is the fallback, so a state without this attribute leaves it as it is.
    mapGenerationMode_ = data[INFO_MAP_GENERATION_MODE_ATTR].orElse(mapGenerationMode_).asBool();
    hideOfferMode_ = data[INFO_HIDE_OFFER_MODE_ATTR].orElse(hideOfferMode_).asBool();
}

// Whoever is no developer any more has no modes either.
void CheatManager::saveState(XmlElement& element) const {
    element.setAttribute("value",
                         Json::object({{INFO_MAP_GENERATION_MODE_ATTR, mapGenerationMode_ && isDeveloper()},
                                       {INFO_HIDE_OFFER_MODE_ATTR, hideOfferMode_ && isDeveloper()}}));
}

void CheatManager::onFieldMisclickHandler() {
    constexpr int harmlessMisclicks = 10;
    // Only a developer's misclicks are counted, as the first condition ends the test for others.
    // The first ten return here; the eleventh sets the count back to 0 and opens the window.
    if (!isDeveloper() || ++misclicksCount_ <= harmlessMisclicks) return;
    misclicksCount_ = 0;
    openCheatWindow();
}

void CheatManager::openCheatWindow() {
    if (isDeveloper()) WindowProvider::showWindow(Windows::CheatWindow);
}

// ---- What the server does ----

void CheatManager::cheat(std::string_view cheatCommand, URLVariables variables) {
    // The common gate for the cheats below, so they need no check of their own.
    if (!isDeveloper()) return;
    variables.set("cheat_cmd", cheatCommand);
    GameActionProcessor::actionsQueue().enqueueAction(Command::DEVELOPER_CHEAT_ACTION, std::move(variables));
}

void CheatManager::addSeasonPassPoints(int64_t quantity) {
    cheat(Command::ADD_SEASON_PASS_POINTS, {{"quantity", quantity}});
}

void CheatManager::onAddAllItemsToStorage() {
    cheat(Command::ADD_ALL_ITEMS_TO_STORAGE);
}

void CheatManager::giveTimeoutInChat(const ChatReportBase& report, int64_t timeoutTime) {
    URLVariables variables = variablesOf(report);
    variables.set("timeoutTime", timeoutTime);
    cheat(Command::GIVE_TIMEOUT, std::move(variables));
}

void CheatManager::permanentBlockInChat(const ChatReportBase& report) {
    cheat(Command::PERMANENT_BLOCK, variablesOf(report));
}

// Blocks by farm ID alone, for use without a chat report; the ID goes under "server_id" and not
// "userId".
void CheatManager::permanentBlockInChat(const std::string& farmID) {
    cheat(Command::PERMANENT_BLOCK, {{"server_id", farmID}});
}

// The modes change with their commands, so that those before and after them are played alike on both sides.
void CheatManager::processLocalCheat(GameAction& action) {
    // Asked again when the command is played, since the player may have changed after it was
    // enqueued.
    if (!isDeveloper()) return action.skip();
    // Only the exact text "True" turns a mode on. Other cheats pass through here without changing
    // anything locally.
    const bool isActive = action.urlVars["active"] == "True";
    if (action.urlVars["cheat_cmd"] == mapGenerationCheat) mapGenerationMode_ = isActive;
    if (action.urlVars["cheat_cmd"] == hideOfferCheat) hideOfferMode_ = isActive;
}

// ---- Modes ----

void CheatManager::activateMapGenerationMode() {
    // Sends the wanted state and not a mere toggle. Called twice before the command is played, it
    // asks for the same state twice, and the mode doesn't flip back.
    cheat(mapGenerationCheat, {{"active", !mapGenerationMode_}});
}

void CheatManager::activateHideOfferMode() {
    cheat(hideOfferCheat, {{"active", !hideOfferMode_}});
}

void CheatManager::changeCameraMode() {
    // Purely local: no command is sent, and saveState doesn't write it.
    if (isDeveloper()) fixCameraMode_ = !fixCameraMode_;
}

void CheatManager::toggleLines(bool& shown) {
    shown = !shown;
    // The old overlay goes before a new one is made, so there are never two at once.
    overlay_.reset();
    // The borders take precedence: with both flags set all lines are drawn, with only the fog grid
    // its lines alone, and with neither there is no overlay.
    if (showBorders_ || enableFogSpawnGrid_)
        overlay_ = std::make_unique<BordersOverlay>(showBorders_ ? BordersOverlay::Lines::all
                                                                 : BordersOverlay::Lines::spawnGrid);
}

}  // namespace wrenholt
