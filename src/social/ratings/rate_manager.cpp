/*
 * Keeps the ratings and hands out contest prizes one window at a time. loadState feeds loadRates,
 * which makes missing items and lets each rating read its data. A series with a prize enters a
 * queue through requestRewardWindow; showFirstReward opens the window for the first that can be
 * taken, closing it claims the prize, and onGetReward frees the place and announces the next.
 * openedRewardWindowForContest_ is what keeps two such windows apart.
 */
#include "social/ratings/rate_manager.h"

#include "core/commands/game_actions.h"
#include "core/time/timer_helper.h"
#include "social/ratings/contest_key_item.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

void addRatingCommands(GameActions& commands) {
    // The prize of another series may follow while this one still flies.
    commands.add(
        Command::RECEIVE_CONTEST_REWARD, &RateManager::processLocalReceiveContestReward,
        {.takes = {Variable::text("rate_key"), Variable::text("contest_key")}, .canBeFrozen = false});
}

static RateItem* rateNamed(RateManager::Items& items, std::string_view name) {
    const auto item = std::ranges::find(items, name, &RateItem::rateName);
    return item == items.end() ? nullptr : &*item;
}

void RateManager::loadState(const GameAction& action) {
    // After a reload it may be another player, and a claim may have been lost.
    if (action.urlVars.hasItem("first_request")) forgetRewards();
    loadRates(action.xml.findElement("rate_data").get<tessel::Json>("value"));
}

void RateManager::loadRates(const tessel::Json& data) {
    for (const auto& [name, rate] : data[INFO_RATES_ATTR].members()) {
        if (!findRate(name)) rateItems_.emplace_back(name);
        // Two ratings may share one item: "mini_game_double_points" and "mini_game_points" both
        // lead to "mini_game_points_season_best", which is added once.
        if (!findBestSeasons(name)) bestSeasonsRateItems_.emplace_back(bestSeasonName(name));
        findRate(name)->loadItemInfo(rate);
    }
}

RateItem* RateManager::findRate(std::string_view rateKey) {
    return rateNamed(rateItems_, rateKey);
}

RateItem* RateManager::findBestSeasons(std::string_view rateKey) {
    return rateNamed(bestSeasonsRateItems_, bestSeasonName(rateKey));
}

std::string RateManager::contestName(std::string_view rateKey) {
    return std::string(rateKey == "mini_game_double_points" ? "mini_game_points" : rateKey);
}

void RateManager::openRateWindow(RateItem* item) {
    WindowProvider::showWindow(Windows::RateWindow,
                               item ? ParametersCollection{{paramRateItemId, item}} : ParametersCollection{});
}

// ---- Prizes ----

void RateManager::forgetRewards() {
    for (const RateItem& rate : rateItems_)
        std::ranges::for_each(rate.contests(), &ContestKeyItem::forgetReward);
}

void RateManager::requestRewardWindow(ContestKeyItem& series) {
    // A series waits in the queue at most once, however often it asks.
    if (std::ranges::count(rewardWindowRequests_, &series) == 0) rewardWindowRequests_.push_back(&series);
    announceReward();
}

void RateManager::announceReward() {
    if (!rewardWindowRequests_.empty())
        WindowsManager::instance().showUnasked(
            {UnaskedWindow::Kind::gains, "a contest's prize", [this] { return showFirstReward(); }});
}

bool RateManager::showFirstReward() {
    // A request whose prize can't be taken now is dropped, not put off; it returns only through
    // requestRewardWindow.
    std::erase_if(rewardWindowRequests_, std::not_fn(&ContestKeyItem::canTakeReward));
    // While a window is open the requests stay queued, and onGetReward announces them again.
    if (openedRewardWindowForContest_ || rewardWindowRequests_.empty()) return false;
    ContestKeyItem* series = openedRewardWindowForContest_ = rewardWindowRequests_.front();
    rewardWindowRequests_.pop_front();
    // Also if nothing comes of the claim, the next one has its turn.
    const auto claim = [this, series](ParametersCollection flights) {
        series->receiveCustomerReward(std::move(flights));
        // Until the timer fires the series still counts as open, so nothing announced during the
        // claim can show a second window.
        TimerHelper::setTimeout(whileAlive(this, [this] { onGetReward(); }), 1);
    };
    showRewardWindow({.type = VisitFriendBonusWindowType::CONTEST_REWARD_TYPE,
                      .rewards = series->getContestRewards(),
                      .customDescriptionText = series->prizeDescription(),
                      .closeHandler = whileAlive(this, claim)});
    return true;
}

void RateManager::onGetReward() {
    openedRewardWindowForContest_ = nullptr;
    announceReward();
}

// By its variables, as the server knows no targets.
void RateManager::processLocalReceiveContestReward(GameAction& action) {
    if (const RateItem* rate = findRate(action.urlVars["rate_key"]))
        for (ContestKeyItem* series : rate->contests())
            if (series->contestKey() == action.urlVars["contest_key"])
                return series->processLocalReceiveContestReward(action);
    // Reached if the rating or the series isn't known here.
    action.skip();
}

}  // namespace wrenholt
