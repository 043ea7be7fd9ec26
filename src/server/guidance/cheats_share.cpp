/*
 * Performs the cheats of the developer command on the player's state. performCheat looks up
 * "cheat_cmd" in a table, whose rows work through the managers' instances or, for silences in the
 * chat, on the players' database. Cheats that alter the stored estate go another way: fieldEditOf
 * returns a function for them, which its caller has to run on the field. An unknown name or an
 * exception ends in action.skip().
 */
#include "server/guidance/cheats_share.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/time/time_manager.h"
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "platform/users/user_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "server/economy/payments_share.h"
#include "server/quests/places.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

GameUser& developer() {
    return *UserManager::instance().player();
}

// Throws for what is no number, and so the command is refused.
int cheatNumber(const GameAction& action, std::string_view variable = "quantity") {
    return tessel::parseNumber<int>(action.urlVars[variable]);
}

// Less than nothing takes away, as far as there is something.
void grant(GameAction& action, std::string_view itemName, int64_t quantity) {
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(itemName);
    if (!item) return action.skip();
    const RewardManager& rewards = RewardManager::instance();
    // With 200 in stock, -500 becomes -200, so the stock ends at 0 and not below.
    if (quantity < 0) quantity = std::max(quantity, -rewards.getResourceGetter(*item));
    rewards.applyResourceThrowGetter({.meta = item, .requiredQuantity = static_cast<double>(quantity)},
                                     action);
}

void grantAllGoods(GameAction& action) {
    constexpr int ofEach = 100;
    for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName)
        if (item->itemType() == "inventory" && item->pseudoItem) grant(action, name, ofEach);
}

// Adds in 64 bits, so that a large number can't overflow an int on the way. A counter of 3 with -5
// ends at 0.
void addToCounter(auto& counter, const GameAction& action) {
    counter = std::max<int64_t>(int64_t{counter} + cheatNumber(action), 0);
}

// Both kinds of level begin with just the experience that it takes, and bring no rewards.
void setUserLevel(GameAction& action) {
    const LevelUpManager& levels = LevelUpManager::instance();
    // Keeps the level from 1 to one above maxLevel(): if that were 50, 80 would give 51 and -3
    // would give 1.
    const int level = std::max(std::min(cheatNumber(action, "level"), levels.maxLevel() + 1), 1);
    // The level changes inside the call, so that the EnergyManager can act on the maximum before
    // and after it. The experience comes second, because it is looked up for the level that now
    // holds.
    EnergyManager::instance().changeMaximum([&] { developer().level = level; });
    developer().setExp(levels.currentLevelExperience());
}

void setVipLevel(GameAction& action) {
    const VipManager& levels = VipManager::instance();
    // The number is turned into a level that the VipManager has before anything changes. Then the
    // order is that of setUserLevel.
    const int64_t level = levels.getLevelEntity(cheatNumber(action, "vip_level")).level();
    EnergyManager::instance().changeMaximum([&] { developer().vipLevel = level; });
    developer().setVipExp(levels.currentLevelVipExp());
}

// It pays as ever, whether its goals are reached or not.
void completeTask(GameAction& action) {
    TaskManager& tasks = TaskManager::instance();
    TaskBase* task = tasks.getTaskById(cheatNumber(action, "task_id"));
    if (!task || !task->isActiveTask()) return action.skip();
    // The completion runs first, and the loop then applies whatever rewards the action holds by
    // that time. The tasks load their state last, when both are done.
    task->processLocalTaskComplete(action);
    for (RewardItem& reward : action.rewards)
        reward.applyReward(action);
    tasks.loadState(action);
}

// It brings no reward.
void finishCombinationsGame(GameAction& action) {
    const auto type = static_cast<MiniGameType>(cheatNumber(action, "game_type"));
    CombinationsGame& game = CombinationsGameManager::instance().game(type);
    // The game is put back to StartGame and its field dropped, so nothing of the old field is left
    // to play on.
    game.status = CombinationsGameStatus::StartGame;
    game.field.reset();
}

// A row without a function is a known name with nothing more to do here. It is accepted, where an
// unknown one is skipped.
struct Cheat {
    std::string_view name;
    void (*perform)(GameAction& action) = nullptr;
};

// The functions are plain pointers, so a lambda in a row can't capture anything. It gets at the
// state through the action, the managers or the current turn.
constexpr Cheat cheats[] = {
    {Command::ADD_GOLD,
     [](GameAction& action) { grant(action, ResourceNames::PREMIUM_CURRENCY, cheatNumber(action)); }},
    {Command::ADD_COINS,
     [](GameAction& action) { grant(action, ResourceNames::GAME_COINS, cheatNumber(action)); }},
    {Command::ADD_EXP,
     [](GameAction& action) { grant(action, ResourceNames::EXPERIENCE, cheatNumber(action)); }},
    {Command::ADD_VIP_POINTS,
     [](GameAction& action) { grant(action, ResourceNames::VIP_EXP, cheatNumber(action)); }},
    {Command::ADD_ITEMS_TO_STORAGE,
     [](GameAction& action) { grant(action, action.urlVars["item"], cheatNumber(action)); }},
    {Command::ADD_ALL_ITEMS_TO_STORAGE, grantAllGoods},
    {Command::ADD_SEASON_PASS_POINTS,
     [](GameAction& action) { addToCounter(developer().seasonPassPoints, action); }},
    {Command::GIVE_DOUBLES_PAUSES,
     [](GameAction& action) { addToCounter(developer().miniGameDoublesPauses, action); }},
    {"set_user_level", setUserLevel},
    {Command::SET_VIP_LEVEL, setVipLevel},
    {Command::COMPLETE_TASK, completeTask},
    {Command::START_OFFER, startOfferByCheat},
    {"finish_combinations_game", finishCombinationsGame},
    // The command itself has done these.
    {"activate_map_generation_mode"},
    {"activate_hide_offer_mode"},
    {Command::MINI_GAME_LEVEL,
     [](GameAction& action) { DoublesGameManager::instance().setLevel(cheatNumber(action, "quantity")); }},
    {Command::GIVE_TIMEOUT,
     [](GameAction& action) {
         // Selecting from players means that an unknown farm gets no row. A new timeout replaces
         // the end of an earlier one, be it sooner or later, but a row whose ends_at is NULL is a
         // block for good and stays. At a game time of 5000 a timeoutTime of 600 ends at 5600.
         Turn::current().players.run(
             R"(INSERT INTO chat_silences SELECT farm_id, ?2 FROM players WHERE farm_id = ?1
                ON CONFLICT DO UPDATE SET ends_at = ?2 WHERE ends_at IS NOT NULL)",
             {action.urlVars["userId"],
              TimeManager::instance().gameTime() + cheatNumber(action, "timeoutTime")});
     }},
    {Command::PERMANENT_BLOCK,
     [](GameAction& action) {
         // With a "userId" the block falls on that farm, else on the one in "server_id". REPLACE
         // overwrites a timeout that is still running, and the NULL keeps later timeouts from
         // shortening the block.
         const bool isReport = action.urlVars.hasItem("userId");
         Turn::current().players.run(
             "REPLACE INTO chat_silences SELECT farm_id, NULL FROM players WHERE farm_id = ?",
             {action.urlVars[isReport ? "userId" : "server_id"]});
     }},
};

// One that nobody knows is refused.
void performCheat(GameAction& action) {
    // The edits of the field aren't in the table. Without this line they would be skipped as
    // unknown, though fieldEditOf has a function for them.
    if (fieldEditOf(action)) return;
    const Cheat* cheat = std::ranges::find(cheats, action.urlVars["cheat_cmd"], &Cheat::name);
    if (cheat == std::end(cheats)) return action.skip();
    try {
        // Nothing is rolled back here when a cheat throws. So a cheat should read its numbers
        // before it changes anything, as setUserLevel does.
        if (cheat->perform) cheat->perform(action);
    } catch (const std::exception&) {
        action.skip();
    }
}

// ---- The estate ----

// Fog lies on what grows wild. Where the opened land reaches that, it comes out at once.
void markFog(XmlElement& field, const XmlElement&) {
    // Objects without an item in the config, or of another superClass, stay as they are.
    for (XmlElement& object : field.childrens()) {
        const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(object.name());
        if (item && item->data["superClass"].asText() == "wild_object_base")
            object.setAttribute("is_fog_object", "true");
    }
}

void unmarkFog(XmlElement& field, const XmlElement&) {
    for (XmlElement& object : field.childrens())
        object.removeAttribute("is_fog_object");
}

}  // namespace

// Both performCheat and whoever holds the stored field ask this, so a name added here is accepted
// there too. Only "reset_location_field" uses the second field, from which it plants anew under
// the parent node.
FieldEdit fieldEditOf(const GameAction& action) {
    if (action.name() != Command::DEVELOPER_CHEAT_ACTION) return nullptr;
    const std::string& name = action.urlVars["cheat_cmd"];
    if (name == Command::MARK_FOG) return markFog;
    if (name == Command::UNMARK_FOG) return unmarkFog;
    if (name == "clear_field") return [](XmlElement& field, const XmlElement&) { field.setHtml({}); };
    if (name == "reset_location_field")
        return
            [](XmlElement& field, const XmlElement& first) { Places::plantField(field.parentNode(), first); };
    return nullptr;
}

void addCheatsShare(StateWriters& writers) {
    writers.push_back({"cheat_data", savedBy<CheatManager>, {Command::DEVELOPER_CHEAT_ACTION}, performCheat});
}

}  // namespace wrenholt
