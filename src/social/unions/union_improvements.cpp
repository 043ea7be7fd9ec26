// The daily points, and the two commands that spend them and buy them back.

#include "core/commands/game_action_processor.h"
#include "core/data/number_helper.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/shop/transaction_manager.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"

namespace wrenholt {

using tessel::Json;

// The buffs are read from the settings when first asked for, and again after resetUnionData has
// emptied them, which is how the points of a former union are dropped.
UnionManager::Buffs& UnionManager::unionBuffsData() {
    if (unionBuffs_.empty())
        for (const auto& [name, buffConfig] : settings()["union_buffs"].members())
            unionBuffs_[name].loadBuffConfig(name, buffConfig);
    return unionBuffs_;
}

// An unknown name gets a shared buff that outlives the call, recognisable by its empty name. A
// reference to a real one is good only until unionBuffs_ is cleared, so it shouldn't be kept.
const UnionBuffBase& UnionManager::unionBuff(std::string_view name) {
    static const UnionBuffBase none;
    const UnionBuffBase* buff = unionBuffsData().find(name);
    return buff ? *buff : none;
}

RewardItem UnionManager::miniGamesBonus() {
    const int points = unionBuff(MINI_GAMES_UNION_BUFF).currentLevelEffect();
    // With no effect the reward has no item, which callers have to check before they use meta.
    return {.meta = points > 0 ? itemNamed(unionScoreItem()) : nullptr, .requiredQuantity = double(points)};
}

// The order matters: a point's place in this list is the number of points spent before it that
// day.
std::vector<UnionPoint> UnionManager::pointsConfig() {
    std::vector<UnionPoint> points;
    for (const Json& entry : settings()["daily_points"])
        points.emplace_back(entry["point"]);
    return points;
}

int UnionManager::coinPointsCount() {
    const Json points = settings()["daily_points"];
    return static_cast<int>(std::ranges::count_if(
        points, [](const Json& entry) { return entry["point"]["coins"].asInt() != 0; }));
}

bool UnionManager::hasUnionBuffPoints() {
    // With five daily points, 4 spent leaves one and 5 leaves none.
    return player().unionSpendImprovePoint < std::ssize(settings()["daily_points"]);
}

// Each refresh on the same day doubles the price: from a first cost of 10, the fourth, with the
// counter at 3, costs 10 << 3 = 80. The limit of 16 keeps the shift valid for an int, and a first
// cost of up to 32,767 then still fits into 32 bits.
int UnionManager::updateImprovementPointsGoldCost() {
    constexpr int MOST_DOUBLINGS = 16;
    const int doublings = std::min(player().improvementPointsUpdatePerDayCounter, MOST_DOUBLINGS);
    return settings()["first_update_improvement_points_gold_cost"].asInt() << doublings;
}

void UnionManager::unionBuffInvest(const UnionBuffBase& buff, bool isGoldUpgrade,
                                   std::vector<DropParams> dropParams) {
    if (!buff.hasPoints() && !buff.hasEnoughUnionMembers()) return;
    // This check is for the player, who is shown a message if he can't pay. Nothing is taken until
    // processLocalUnionBuffInvest runs, which checks again.
    const bool canPay = isGoldUpgrade
                            ? GameShopUtils::isEnoughPremiumCurrency(buff.goldCost(), ShowMessage::yes)
                            : GameShopUtils::isEnoughCoins(buff.coinsCost(), ShowMessage::yes);
    // The buff travels by name and is looked up anew by the handler. The places from which the
    // rewards fly go apart from the command's variables, as client parameters.
    if (canPay)
        GameActionProcessor::actionsQueue().enqueueActionWithObject(
            Command::UNION_BUFF_INVEST, this,
            {{"improve_key", buff.name}, {"is_gold_improve", isGoldUpgrade}},
            {{"dropParams", Flights{std::move(dropParams)}}});
}

void UnionManager::unionBuffPointsRefresh() {
    // Points can be bought back only after the day's last one is spent.
    if (!hasUnionBuffPoints() && GameShopUtils::isEnoughPremiumCurrency(updateImprovementPointsGoldCost()))
        GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::UNION_BUFF_POINTS_REFRESH, this);
}

// Without a point or enough members it costs nothing, and the server is asked all the same: it may know of
// new ones.
void UnionManager::processLocalUnionBuffInvest(GameAction& action) {
    const UnionBuffBase& buff = unionBuff(action.urlVars["improve_key"]);
    if (buff.name.empty()) return action.skip();
    // It returns without skipping, so the command still goes out, with no cost, no events and no
    // investment_.
    if (!buff.hasPoints() || !buff.hasEnoughUnionMembers()) return;
    if (NumberHelper::BoolParse(action.urlVars["is_gold_improve"])) {
        if (!GameShopUtils::isEnoughPremiumCurrency(buff.goldCost())) return action.skip();
        action.rewards.push_back({.meta = itemNamed(ResourceNames::PREMIUM_CURRENCY),
                                  .requiredQuantity = -static_cast<double>(buff.goldCost()),
                                  .transactionType = TransactionManager::UNION_BUFF_INVEST});
    } else {
        // A coin cost of 0 means that coins don't buy this point. Without the first test it would
        // pass as a free one.
        if (buff.withoutCoinsCost() || !GameShopUtils::isEnoughCoins(buff.coinsCost())) return action.skip();
        action.rewards.push_back({.meta = itemNamed(ResourceNames::GAME_COINS),
                                  .requiredQuantity = -static_cast<double>(buff.coinsCost())});
    }
    // Only the events are noted here. The rewards themselves are given by loadUserUnionData, once
    // the answer confirms them.
    for (const RewardItem& reward : buff.pointRewards())
        action.events.push_back(
            {"create", reward.meta->itemName, 0, static_cast<int64_t>(reward.requiredQuantity)});
    // The place of the point is kept now, because the answer raises the count of spent points. The
    // flights have to be read before they are removed from the parameters.
    investment_ = {action.clientParams.get<Flights>("dropParams"), buff.spentPoints()};
    action.clientParams.remove("dropParams");
}

void UnionManager::processLocalUnionBuffPointsRefresh(GameAction& action) {
    // The price is worked out before the counter goes up, as afterwards it would be twice as high.
    const int price = updateImprovementPointsGoldCost();
    if (!GameShopUtils::isEnoughPremiumCurrency(price)) return action.skip();
    action.rewards.push_back({.meta = itemNamed(ResourceNames::PREMIUM_CURRENCY),
                              .requiredQuantity = -static_cast<double>(price),
                              .transactionType = TransactionManager::UNION_BUFF_POINTS_REFRESH});
    player().unionSpendImprovePoint = 0;
    player().improvementPointsUpdatePerDayCounter++;
}

// The page's buttons may be tapped twice before the answer comes.
bool UnionManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    const bool isOnlyOnce =
        actionName == Command::UNION_BUFF_INVEST || actionName == Command::UNION_BUFF_POINTS_REFRESH;
    // Each of the two commands is counted by itself, so a waiting investment doesn't hold up a
    // refresh.
    return !isOnlyOnce || queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

}  // namespace wrenholt
