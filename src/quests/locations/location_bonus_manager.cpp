/*
 * Leads the player through the welcome at a location, from the greeting to the present and the
 * last word. loadState() takes over the server's state and waits for the windows to close; the
 * greeting then leads to the reward, whose command processLocalGiveReward() carries out. After
 * that a timer brings the farewell, which is also noted on the device so that a later start can
 * make up for it. Time passes between the steps, so canBeTaken() is asked again along the way, and
 * two flags tell others that a greeting is under way.
 */
#include "quests/locations/location_bonus_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/storage/local_storage_provider.h"
#include "core/time/timer_helper.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/windows/reward_window.h"
#include "guidance/dialogs/characters_helper.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/item_meta.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

// The reward is shown and collected under the same name, so that both calls ask for the same drop.
constexpr std::string_view BONUS_DROP = "first_visit_to_location";
constexpr float FAREWELL_DELAY_SECONDS = 1.5f;

Json bonusSettings() {
    return GameContext::dynamicConfig->LocationBonusSettings();
}

// Serves both for the whole section and for the entry of one location, which have the same two
// keys.
bool isSwitchedOn(const Json& settings) {
    return settings["enabled"].asBool() &&
           !SocialNetworksHelper::isDisabledOnNetworks(settings["disabled_on_networks"]);
}

int currentLocationId() {
    return LocationManager::instance().currentLocation().id;
}

Json bonusRewards() {
    return LocationBonusManager::configByLocationId(currentLocationId())["rewards"];
}

// The game may end before he has heard the last word.
void rememberFarewell(const std::string& guest) {
    LocalStorageProvider& storage = *GameContext::localStorageProvider;
    // A name that is already noted returns here, before the storage is written.
    if (storage.owedFarewell().value_or("") == guest) return;
    storage.setOwedFarewell(guest);
    storage.save();
}

// A state that still offers the present can arrive while the command waits in the queue. Without
// this test greet() could then greet a second time.
bool isBonusBeingTaken() {
    return GameActionProcessor::actionsQueue().getQuantityCmdCountWithObject(
               nullptr, Command::LOCATION_BONUS_GIVE_REWARD) > 0;
}

}  // namespace

void LocationBonusManager::loadState(const GameAction& action) {
    if (isDisabled()) return;
    const Json data = action.xml.findElement("location_bonus_manager_data").get<Json>("value");
    // An answer without this value leaves the state as it was.
    currentBonusState = data[CURRENT_BONUS_STATE].orElse(currentBonusState).asInt();
    // On a full load a dialog from before may never report back. Its flag would then keep
    // showDialogWindow() from opening another one.
    if (action.name() == Command::GET_USER_DATA) isDialogActive_ = false;
    // Not over the loader, which would vanish before the place is there.
    if (!WindowsManager::exists()) return;
    if (canBeTaken()) WindowsManager::instance().doWhenAllWindowsClosed(this, [this] { greet(); });
    if (action.name() != Command::GET_USER_DATA ||
        GameContext::localStorageProvider->owedFarewell() != guestHere())
        return;
    // Set already here, so that isGreeting() holds while the windows are still open.
    owesFarewell_ = true;
    WindowsManager::instance().doWhenAllWindowsClosed(this, [this] { awaitFarewell(); });
}

// Runs only once the windows have closed, so what loadState() found is checked anew. If something
// stands in the way, nothing is tried again until the next loadState().
void LocationBonusManager::greet() {
    if (GameActionProcessor::actionsQueue().enable && canBeTaken() && !isBonusBeingTaken() &&
        !TutorManager::instance().tutorIsActive())
        showDialogWindow(TYPE_DIALOG_WINDOW_REWARD);
}

// What wasn't read stays as it is.
void LocationBonusManager::saveState(XmlElement& element) const {
    if (!isDisabled())
        element.setAttribute("value", Json::object({{std::string(CURRENT_BONUS_STATE), currentBonusState}}));
}

// ---- What the settings say ----

bool LocationBonusManager::isDisabled() {
    return !isSwitchedOn(bonusSettings());
}

bool LocationBonusManager::isVideoEnable() {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(bonusSettings(), "video_enable");
}

Json LocationBonusManager::configByLocationId(int locationId) {
    return bonusSettings()["locations"][std::to_string(locationId)];
}

bool LocationBonusManager::isEnabledByLocationId(int locationId) {
    const Json config = configByLocationId(locationId);
    const int task = config["required_task"].asInt();
    // Both the section and the location's entry must be switched on. A required task of 0 asks for
    // none.
    return !isDisabled() && isSwitchedOn(config) &&
           (task == 0 || TaskManager::instance().isTaskCompleted(task));
}

int LocationBonusManager::getCharacterIdByLocationId(int locationId) {
    const Json config = configByLocationId(locationId);
    if (!config.isObject()) return -1;
    const ItemMeta* character = itemNamed(config["character"].asText());
    // An entry whose character is unknown still gets a speaker, the usual one.
    return character ? character->id : CharactersHelper::TASK_SUPPLIER_ID;
}

std::string LocationBonusManager::guestHere() {
    // Both ids are needed, as in "17 3" for farm 17 and location 3: a farewell owed on one farm or
    // at one location must not be said at another.
    return fmt::format("{} {}", player().farmID(), currentLocationId());
}

bool LocationBonusManager::canBeTaken() const {
    return isStateCanGiveReward() && player().isSceneOwner() && isEnabledByLocationId(currentLocationId()) &&
           bonusRewards().exists();
}

// ---- Its steps ----

void LocationBonusManager::showDialogWindow(int typeDialog) {
    const Json config = configByLocationId(currentLocationId());
    if (isDialogActive_ || !config.isObject()) return;
    const bool isLast = typeDialog == TYPE_DIALOG_WINDOW_COMPLETE;
    std::vector<std::string> lines;
    for (const std::string& key :
         StringHelper::splitList(config[isLast ? COMPLETE_DIALOG_KEYS : START_DIALOG_KEYS].asText()))
        lines.push_back(localized(key));
    // The steps go on only from the window's callback, so without any keys the window still opens,
    // with one empty line.
    if (lines.empty()) lines.emplace_back();

    isDialogActive_ = true;
    WindowProvider::showCharacterDialogWindow(getCharacterIdByLocationId(currentLocationId()), lines,
                                              whileAlive(this, [this, isLast] {
                                                  // After the greeting the flag stays on through the
                                                  // reward or the video, until tryTakeReward() clears
                                                  // it. After the last word it is cleared here, and
                                                  // the note on the device goes too.
                                                  if (!isLast) return giveReward();
                                                  isDialogActive_ = false;
                                                  rememberFarewell({});
                                              }));
}

void LocationBonusManager::giveReward() {
    // Nothing is given yet: the items are only shown, and tryTakeReward() sends the command when
    // it is called back.
    takeOrOfferVideo(isVideoEnable(),
                     itemCounts(RewardManager::instance().getDropsBonusesRewards(bonusRewards(), BONUS_DROP)),
                     "decor_reward", whileAlive(this, [this] { tryTakeReward(); }),
                     getCharacterIdByLocationId(currentLocationId()));
}

void LocationBonusManager::tryTakeReward() {
    // Cleared in either case, or a present that can no longer be taken would block later dialogs.
    isDialogActive_ = false;
    if (canBeTaken()) GameActionProcessor::actionsQueue().enqueueAction(Command::LOCATION_BONUS_GIVE_REWARD);
}

void LocationBonusManager::processLocalGiveReward(GameAction& action) {
    // Of two commands in the queue, the first sets the state to complete and the second is skipped
    // here.
    if (!canBeTaken()) return action.skip();
    RewardManager::instance().collectAllRequirements(bonusRewards(), BONUS_DROP, action);
    currentBonusState = STATE_REWARD_COMPLETE;
    if (!WindowsManager::exists()) return;
    // Noted before the wait begins, so that the farewell is still owed if the game ends during the
    // delay.
    rememberFarewell(guestHere());
    awaitFarewell();
}

// Not to somebody who has left, nor while he looks at something else.
void LocationBonusManager::awaitFarewell() {
    owesFarewell_ = true;
    // The location is remembered now and compared when the timer fires, since the player may
    // travel in between.
    const auto say = [this, locationId = currentLocationId()] {
        const bool isHere = currentLocationId() == locationId && GameActionProcessor::actionsQueue().enable;
        // With a window open it starts another delay of 1.5 seconds, again and again until none is
        // active.
        if (isHere && WindowsManager::instance().activeWindow()) return awaitFarewell();
        owesFarewell_ = false;
        if (isHere) return showDialogWindow(TYPE_DIALOG_WINDOW_COMPLETE);
        // Whoever has travelled on is no longer owed the farewell. If he is still here but the
        // queue is disabled, the note stays, and the next full load can take it up.
        if (currentLocationId() != locationId) rememberFarewell({});
    };
    TimerHelper::setTimeout(whileAlive(this, say), FAREWELL_DELAY_SECONDS);
}

}  // namespace wrenholt
