// Where the player keeps each kind of item, and how it is given to him. A feature with a counter of its own
// adds a row to `resources`.

#include "core/commands/game_action.h"
#include "core/data/log.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_objects_manager.h"
#include "economy/payments/payer_manager.h"
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/rewards/warm_manager.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/user_manager.h"
#include "quests/shipment/shipment_loyalty_manager.h"
#include "quests/tasks/task_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "social/unions/union_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// An item of the type "reward". One that can't be added to is only ever asked for.
struct Resource {
    // Compared with the item's itemName. It is a view, so the text behind it has to outlive the
    // table, as the ResourceNames constants do.
    std::string_view name;
    // Null if the amount can't be asked for. getUserResource then answers 0, so a cost of the item
    // can't be met.
    int64_t (*stock)();
    // Null if the item can't be given or taken. isCondition then counts the row as a condition
    // even without the flag.
    void (*add)(int64_t quantity);
    // For an item that has `add` and yet is never taken as a cost. A gain of it still goes through
    // `add`: a level of -3 is only looked at, a level of 1 raises the player.
    bool isCondition = false;
};

// The field is a template argument and not a captured value, so each field gets a plain function
// of its own, which fits the bare function pointers of Resource.
template <auto field>
int64_t stockIn() {
    return player().*field;
}

// A cost comes as a negative quantity and is added like a gain. There is no lower bound here: that
// the player has enough must have been checked before, as RewardManager::checkCosts does.
template <auto field>
void addTo(int64_t quantity) {
    player().*field += quantity;
}

// For a plain number in GameUser that needs no other manager to know of its changes.
template <auto field>
constexpr Resource counter(std::string_view name) {
    return {name, stockIn<field>, addTo<field>};
}

// Nobody pays with these.
template <auto field>
constexpr Resource score(std::string_view name) {
    // Without a stock a cost is always refused: -5 against a stock of 0 leaves -5, which
    // isEnoughForApply turns down.
    return {name, nullptr, addTo<field>};
}

// For lives that have a maximum, which the game's manager tells at the moment of the gain.
template <auto field, class Game>
constexpr Resource lives(std::string_view name) {
    return {name, stockIn<field>, [](int64_t quantity) {
                // The maximum decides whether a gain is taken at all, not how much of it. With a
                // maximum of 5, a gain of 3 at 4 lives makes 7, and at 5 lives it is dropped. A
                // cost has to pass whatever the maximum is, hence the first test.
                if (quantity < 0 || stockIn<field>() < Game::instance().maxLives()) addTo<field>(quantity);
            }};
}

// These counters are fields of the minigame's manager and not of GameUser, so stockIn and addTo
// can't reach them.
template <auto buff>
constexpr Resource combinationsBuff(std::string_view name) {
    return {name, [] { return CombinationsGameManager::instance().*buff; },
            [](int64_t quantity) { CombinationsGameManager::instance().*buff += quantity; }};
}

// The level is changed inside the callback, so that EnergyManager decides when it happens. Setting
// it before the call would hide the old level from changeMaximum. The callback holds `levels` by
// reference and must therefore run before this returns.
void addLevels(int64_t levels) {
    EnergyManager::instance().changeMaximum([&] { player().level += static_cast<int>(levels); });
}

// Goes through changeMaximum for the same reason as addLevels.
void addVipLevels(int64_t levels) {
    EnergyManager::instance().changeMaximum([&] { player().vipLevel += levels; });
}

void addSeasonPassPoints(int64_t points) {
    // The manager is told first, so player().seasonPassPoints still has the old total during this
    // call. Swapping the two lines would show it the new one.
    SeasonPassManager::instance().onAddSeasonPassPointsSuccess(points);
    player().seasonPassPoints += points;
}

// The score is kept with the player and, if he is in a union, in two totals of that union. All of
// them move by the same amount, so a new way to change the score should come through here.
void addUnionScore(int64_t points) {
    player().unionScore += points;
    const UnionPointer own = UnionManager::instance().playerUnion();
    // Without a union only the player's own score changes.
    if (!own) return;
    own->totalScore += points;
    own->contestUnionLike += points;
}

using Names = ResourceNames;

// Searched from the top by name, so a second row with the same name would never be reached. The
// lambdas must not capture anything, or they wouldn't turn into function pointers. A row with a
// null `add`, such as DAY_IN_GAME or NEIGHBORS, can be required but not given.
// MINI_GAME_DOUBLE_TIME has a stock of 0 at all times, as its seconds go straight to the running
// game, so it can't be asked as a price.
constexpr Resource resources[] = {
    counter<&GameUser::game_coins>(Names::GAME_COINS),
    counter<&GameUser::premium>(Names::PREMIUM_CURRENCY),
    {Names::EXPERIENCE, [] { return player().exp(); },
     [](int64_t exp) { player().setExp(player().exp() + exp); }},
    {Names::ENERGY, [] { return EnergyManager::instance().energy(); },
     [](int64_t energy) { EnergyManager::instance().addEnergy(energy); }},
    {.name = Names::LEVEL, .stock = stockIn<&GameUser::level>, .add = addLevels, .isCondition = true},
    {Names::DAY_IN_GAME, stockIn<&GameUser::daysInGame>, nullptr},
    {Names::VIP_EXP, [] { return player().vipExp(); },
     [](int64_t exp) { player().setVipExp(player().vipExp() + exp); }},
    {.name = Names::VIP_LEVEL,
     .stock = stockIn<&GameUser::vipLevel>,
     .add = addVipLevels,
     .isCondition = true},
    {Names::WARM, [] { return WarmManager::instance().warm(); },
     [](int64_t warm) { WarmManager::instance().addWarm(warm); }},
    {Names::NEIGHBORS, []() -> int64_t { return std::ssize(NeighborsManager::instance().realNeighbours()); },
     nullptr},
    {Names::UNION_LIKE, stockIn<&GameUser::unionScore>, addUnionScore},
    {Names::SEASON_PASS_POINTS, stockIn<&GameUser::seasonPassPoints>, addSeasonPassPoints},
    counter<&GameUser::videoTicket>(Names::VIDEO_TICKET),

    counter<&GameUser::expeditionCoins>(Names::EXPEDITION_COINS),
    counter<&GameUser::tradePostPoints>(Names::TRADE_POST_POINTS),
    counter<&GameUser::shipmentTopPoints>(Names::SHIPMENT_TOP_POINTS),
    {Names::SHIPMENT_LOYALTY_LEVEL_ANY_FACTION,
     [] { return int64_t{ShipmentLoyaltyManager::instance().anyFactionMaxLoyaltyLevel()}; }, nullptr},

    lives<&GameUser::miniGameDoublesLives, DoublesGameManager>(Names::MINI_GAME_DOUBLE_LIVE),
    counter<&GameUser::miniGameDoublesTips>(Names::MINI_GAME_DOUBLE_TIP),
    counter<&GameUser::miniGameDoublesPauses>(Names::MINI_GAME_DOUBLE_PAUSE),
    score<&GameUser::miniGameDoublesPoints>(Names::MINI_GAME_DOUBLE_POINTS),
    {Names::MINI_GAME_DOUBLE_TIME, []() -> int64_t { return 0; },
     [](int64_t seconds) { DoublesGameManager::instance().addGameTime(seconds); }},
    lives<&GameUser::miniGameBubblesLives, BubblesGameManager>(Names::MINI_GAME_BUBBLE_LIVE),
    counter<&GameUser::miniGameBubblesTime>(Names::MINI_GAME_BUBBLE_TIME),
    counter<&GameUser::miniGameBubblesReshuffle>(Names::MINI_GAME_BUBBLE_RESHUFFLE),
    counter<&GameUser::miniGameBubblesUniversalBall>(Names::MINI_GAME_BUBBLE_UNIVERSAL_BALL),
    counter<&GameUser::miniGameBubblesStepBack>(Names::MINI_GAME_BUBBLE_STEP_BACK),
    score<&GameUser::miniGameBubblesPoints>(Names::MINI_GAME_BUBBLE_POINTS),
    lives<&GameUser::miniGameCombinationsLives, CombinationsGameManager>(Names::MINI_GAME_COMBINATION_LIVE),
    counter<&GameUser::miniGameCombinationPoints>(Names::MINI_GAME_COMBINATION_POINTS),
    combinationsBuff<&CombinationsGameManager::miniGameCombinationBuffAlign>(
        Names::MINI_GAME_COMBINATION_BUFF_ALIGN),
    combinationsBuff<&CombinationsGameManager::miniGameCombinationBuffRewind>(
        Names::MINI_GAME_COMBINATION_BUFF_REWIND),
    combinationsBuff<&CombinationsGameManager::miniGameCombinationBuffRemove>(
        Names::MINI_GAME_COMBINATION_BUFF_REMOVE),
    combinationsBuff<&CombinationsGameManager::miniGameCombinationBuffSwap>(
        Names::MINI_GAME_COMBINATION_BUFF_SWAP),
    combinationsBuff<&CombinationsGameManager::miniGameCombinationBuffRenew>(
        Names::MINI_GAME_COMBINATION_BUFF_RENEW),
    combinationsBuff<&CombinationsGameManager::miniGameCombinationBuffUpgrade>(
        Names::MINI_GAME_COMBINATION_BUFF_UPGRADE),
    score<&GameUser::hiddenDecorPoints>(Names::HIDDEN_DECOR_POINTS),
    {Names::HIDDEN_UNIQUE_DECORS, [] { return HiddenDecorGameManager::instance().uniqueDecorCount; },
     [](int64_t count) { HiddenDecorGameManager::instance().addUniqueDecor(count); }},
    counter<&GameUser::snowballPoints>(Names::SNOWBALL_POINTS),
};

// The pointer leads into the constant table and stays valid for the whole run. Null means that no
// row has this name, and both callers that give or count must expect it.
const Resource* resourceOf(const ItemMeta& meta) {
    const auto found = std::ranges::find(resources, meta.itemName, &Resource::name);
    return found == std::end(resources) ? nullptr : found;
}

int64_t getUserResource(const ItemMeta& meta) {
    // A missing row and a row without a stock end the same way: a line in the log and 0. A cost of
    // such an item is refused, as if the player had none.
    if (const Resource* resource = resourceOf(meta); resource && resource->stock) return resource->stock();
    Log::i("Resource getter function not found for resource " + meta.itemName);
    return 0;
}

// Keeps PayerManager in step with the premium counter, and is called after the counter has
// changed.
void tellPayerManager(const RewardItem& diamonds) {
    PayerManager& payer = PayerManager::instance();
    const auto amount = static_cast<float>(diamonds.requiredQuantity);
    // Only a gain carries the money and the transaction type. A cost is handed on with its minus
    // sign, not as a positive amount.
    if (amount > 0)
        payer.addPremiumHashValue(amount, diamonds.trackLabelStatsItem, diamonds.trackActionSource,
                                  static_cast<float>(diamonds.money), diamonds.transactionType);
    else
        payer.removePremiumHashValue(amount, diamonds.trackLabelStatsItem, diamonds.trackActionSource);
}

// Gives or takes an item of the type "reward" through its row.
void applyUserResource(const RewardItem& reward) {
    const Resource* resource = resourceOf(*reward.meta);
    if (!resource || !resource->add)
        return Log::i("Resource apply Function not found for resource " + reward.meta->itemName);
    // Conditions were met when the costs were checked and must stay as they are. Without this line
    // a required level of -3 would take three levels from the player.
    if (resource->isCondition && reward.requiredQuantity < 0) return;
    // From applyReward the quantity is already whole, and this only makes it an integer. A caller
    // that comes here directly may still have a fraction.
    resource->add(wholePieces(reward.requiredQuantity));
    if (reward.meta->itemName == Names::PREMIUM_CURRENCY) tellPayerManager(reward);
}

// Puts an item away or takes it out, by the sign of the quantity. The choice between storage and
// shed must match the one in getResourceGetter, or items would be counted in a place where they
// are not kept.
void store(const RewardItem& reward, const GameAction& action) {
    const ItemMeta& item = *reward.meta;
    const int64_t quantity = wholePieces(reward.requiredQuantity);
    if (item.pseudoItem)
        StorageManager::instance().addItemToStorage(item, quantity);
    else
        ShedManager::instance().addItemToShed(item, quantity);
    // The window opens for gains only, and only if both the item and the action want it. It is
    // opened at the search for this item.
    if (quantity > 0 && item.showStorageWindowOnApply() && action.traits().needShowStorageWindowOnApply &&
        WindowsManager::exists())
        WindowProvider::showWindow(Windows::StorageWindow, {{"search_element", item.description}});
}

}  // namespace

// The stock that costs are compared with, by type. Gains needn't come here, since isEnoughForApply
// passes them without asking.
int64_t RewardManager::getResourceGetter(const ItemMeta& meta) const {
    const std::string type = meta.itemType();
    if (type == "reward") return getUserResource(meta);
    if (type == "inventory")
        return meta.pseudoItem ? StorageManager::instance().getItemQuantity(meta.id)
                               : ShedManager::instance().countObjectInShed(meta.id);
    // A yes counts as 1 and a no as 0. A cost of -1 is met by an unlock that the player has, as 1
    // - 1 is 0.
    if (type == "unlock") return UnlockManager::instance().hasUnlock(meta.id);
    if (type == "field") return WorldObjectsManager::instance().getWorldObjectsCountWithFutureStages(meta);
    if (type == "task") return TaskManager::instance().isTaskCompleted(meta.taskId());
    // An unknown type counts as 0, so a cost of it is refused.
    Log::e("Does not group resource getter for " + type);
    return 0;
}

bool RewardManager::isCondition(const ItemMeta& meta) const {
    const std::string type = meta.itemType();
    // Unlocks, objects in the world and tasks can be required but are not used up. "inventory" and
    // the remaining types are no conditions.
    if (type != "reward") return type == "unlock" || type == "field" || type == "task";
    const Resource* resource = resourceOf(meta);
    // An item without a row is no condition, so checkCosts still adds up its costs and finds none
    // in stock.
    return resource && (resource->isCondition || !resource->add);
}

// Does the change itself, with no check of the stock. It belongs at the end of a command, after
// the checks of RewardManager.
void RewardManager::applyResourceThrowGetter(const RewardItem& reward, GameAction& action) const {
    const std::string type = reward.meta->itemType();
    if (type == "reward") return applyUserResource(reward);
    if (type == "inventory") return store(reward, action);
    if (type == "unlock") return UnlockManager::instance().addNewUnlock(reward.meta->id);
    // There is nothing to give or take for these: they serve as conditions.
    if (type == "field" || type == "task") return;
    if (type == "dialog") return DialogManager::instance().applyDialogReward(*reward.meta);
    if (type == "pay_quest") return TaskManager::instance().applyTaskReward(*reward.meta, action);
    Log::e(fmt::format("dont know about item type for meta id: {}", reward.meta->id));
}

}  // namespace wrenholt
