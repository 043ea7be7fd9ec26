/*
 * Keeps what the player is owed until he takes it. loadState and owe fill compensations_, a map by
 * id, and showCompensationWindow puts showFirst into the queue of windows, where the entry is
 * picked only when the turn comes. The button of the reward window leads to onGiveRewards, which
 * sends a command; processLocalCompensationReward then hands out the rewards and removes the
 * entry. shownId_ holds the one on screen, so that no second window opens beside it.
 */
#include "economy/offers/compensations/compensations_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "economy/offers/booked_as.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/rewards/reward_manager.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/numbers.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// A message with a space in it is taken for the text itself. One without counts as a key only if
// there is a text for it, so a message of a single word still shows as it is.
static bool isTextKey(const std::string& message) {
    return !message.empty() && message.find(' ') == message.npos && !localized(message).empty();
}

void addCompensationCommands(GameActions& commands) {
    commands.add(Command::COMPENSATION_REWARD, &CompensationsManager::processLocalCompensationReward,
                 {.takes = {Variable::text(CompensationsManager::COMPENSATION_ID_URL_VAR_NAME)},
                  .canBeFrozen = false});
}

// ---- One of them ----

Compensation Compensation::loadFromJson(const Json& json) {
    ItemCounts rewards;
    for (const Json& item : json[REWARDS_FIELD]) {
        const std::string name = item["item_name"].asText();
        const ItemMeta* promised = itemNamed(name);
        // An item may be replaced by what the player gains in its place, and two entries can end
        // up under one name; they are added up, so 5 and 3 of the same give 8. A name that no item
        // has is kept as it came.
        rewards[promised ? LevelUpManager::instance().gainInPlaceOf(*promised).itemName : name] +=
            item["quantity"].asInt();
    }
    // The JSON is kept as it was told beside what was read from it: saveState writes that back,
    // and the replacing above is done anew at each load.
    return {json[LOCATION_FIELD].asText(), json[COMPENSATION_ID_FIELD].asText(), json[MESSAGE_FIELD].asText(),
            std::move(rewards), json};
}

// The location is a text. "-1" fits everywhere, "3" only location 3, and "abc" gives no number,
// which equals neither.
bool Compensation::isAvailable(int locationId) const {
    const std::optional<int> id = tessel::readNumber<int>(location);
    return id == ALL_LOCATIONS || id == locationId;
}

// Puts the rewards into the form that RewardManager reads: under DROP_ACTION_NAME one roll, which
// holds an item with its min_quantity for each name.
Json Compensation::drop() const {
    Json items = Json::array();
    for (const auto& [name, quantity] : rewards)
        items.add(Json::object({{name, Json::object({{"min_quantity", quantity}})}}));
    Json drop;
    drop.set(DROP_ACTION_NAME, Json::array({Json::object({{"roll", 0}, {"items", items}})}));
    return drop;
}

// ---- The list ----

void CompensationsManager::loadState(const GameAction& action) {
    const Json list = action.xml.findElement(XML_NODE_NAME).get<Json>("value");
    if (!list.isArray()) return;
    // Gathered apart and moved over only at the end, so that a list with an id twice leaves what
    // was there before untouched.
    std::map<std::string, Compensation> told;
    for (const Json& entry : list) {
        const Compensation compensation = Compensation::loadFromJson(entry);
        if (!told.emplace(compensation.compensationId, compensation).second)
            return Log::w(fmt::format("The compensation {} is listed twice", compensation.compensationId));
    }
    compensations_ = std::move(told);
    showCompensationWindow();
}

void CompensationsManager::saveState(XmlElement& element) const {
    Json list = Json::array();
    for (const auto& [id, compensation] : compensations_)
        list.add(compensation.told);
    element.setAttribute("value", list.write());
}

// Adds to what is still waiting under EARNED instead of making a second entry. With 5 gold
// waiting, 3 gold and 2 wood earned make one entry of 8 gold and 2 wood.
void CompensationsManager::owe(const std::vector<RewardItem>& earned) {
    const auto waiting = compensations_.find(std::string(EARNED));
    ItemCounts all = waiting == compensations_.end() ? ItemCounts() : waiting->second.rewards;
    for (const auto& [name, quantity] : itemCounts(earned))
        all[name] += quantity;
    if (all.empty()) return;
    Json items = Json::array();
    for (const auto& [name, quantity] : all)
        items.add(Json::object({{"item_name", name}, {"quantity", quantity}}));
    // Built as JSON and read back by loadFromJson, so that the entry also has its told, without
    // which saveState would lose it.
    Json entry;
    entry.set(Compensation::COMPENSATION_ID_FIELD, EARNED);
    entry.set(Compensation::LOCATION_FIELD, Compensation::ALL_LOCATIONS);
    entry.set(Compensation::MESSAGE_FIELD, EARNED_TEXT_KEY);
    entry.set(Compensation::REWARDS_FIELD, items);
    compensations_[std::string(EARNED)] = Compensation::loadFromJson(entry);
}

// The map sorts its ids as texts, so "10" comes before "7". The pointer leads into the map and is
// good only until the entry is erased or the list is loaded again.
const Compensation* CompensationsManager::getFirstCompensation() const {
    for (const auto& [id, compensation] : compensations_)
        if (player().isSceneOwner() &&
            compensation.isAvailable(LocationManager::instance().currentLocation().id))
            return &compensation;
    return nullptr;
}

// ---- Showing and taking ----

void CompensationsManager::showCompensationWindow() {
    if (WindowsManager::exists() && !compensations_.empty())
        WindowsManager::instance().showUnasked(
            {UnaskedWindow::Kind::gains, "compensation", [this] { return showFirst(); }});
}

bool CompensationsManager::showFirst() {
    const Compensation* first = getFirstCompensation();
    // While one is on screen the others wait. onEndProcessAction asks for a window again once a
    // command has been processed.
    if (!first || shownId_) return false;
    const std::string id = first->compensationId;
    // Clears only its own id: by the time the window reports its closing, the button may have
    // cleared it and another may be on screen.
    const auto forget = [this, id](const ParametersCollection&) {
        if (shownId_ == id) shownId_.reset();
    };
    shownId_ = id;
    showRewardWindow({.type = VisitFriendBonusWindowType::COMPENSATION,
                      .rewards = first->rewards,
                      .title = std::string(WINDOW_TITLE_TEXT_KEY),
                      .description = isTextKey(first->message) ? first->message : "",
                      .customDescriptionText = first->message,
                      .acceptHandler = whileAlive(this, [this, id] { onGiveRewards(id); }),
                      .closeHandler = whileAlive(this, forget)});
    return true;
}

void CompensationsManager::onGiveRewards(const std::string& compensationId) {
    // Cleared before the command is queued, or showFirst would go on refusing the next one.
    shownId_.reset();
    URLVariables variables;
    variables.set(COMPENSATION_ID_URL_VAR_NAME, compensationId);
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::COMPENSATION_REWARD, this,
                                                                variables);
}

// True while no command of that name waits in the queue for this manager.
bool CompensationsManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

void CompensationsManager::processLocalCompensationReward(GameAction& action) {
    // An id that is no longer in the map, such as one taken a moment ago, skips the command, so
    // nothing is given twice.
    const auto taken = compensations_.find(action.urlVars[COMPENSATION_ID_URL_VAR_NAME]);
    if (taken == compensations_.end()) return action.skip();
    RewardManager::instance().collectAllRequirements(taken->second.drop(), Compensation::DROP_ACTION_NAME,
                                                     action);
    // Goes over the rewards already in the action, so it must follow the collecting. The entry is
    // erased last, because its drop is read before.
    bookDiamondsAs(TransactionManager::COMPENSATION_REWARD, action);
    compensations_.erase(taken);
}

}  // namespace wrenholt
