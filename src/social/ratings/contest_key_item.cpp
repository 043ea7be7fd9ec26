/*
 * Follows one contest key of a rating through its statuses, from waiting to active, to reward, to
 * finished. Server data enters through loadContestItemInfo, which reads the status, titles and
 * contests before it starts the timer. When the timer ticks, the status moves on locally, and the
 * rating window may open unasked. The prize has a path of its own: tryShowRewardWindow stores the
 * offer, receiveCustomerReward queues the command, and processLocalReceiveContestReward hands out
 * the items and marks the offer as taken.
 */
#include "social/ratings/contest_key_item.h"

#include <fmt/ranges.h>

#include "core/commands/game_action_processor.h"
#include "core/data/date.h"
#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/shop/transaction_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "social/ratings/rate_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::formatText;
using tessel::Json;

namespace {

constexpr int64_t SOON_SECONDS = 7200;
constexpr int64_t SERVERS_HEAD_START = 2;  // seconds, so that it is over there too

// Whole seconds, the unit of tickTime_, so that the two can be subtracted.
int64_t clientSecond() {
    return tessel::Clock::instance().utc() / 1000;
}

// From "coins 500" and so on.
std::string prizeText(const Json& items) {
    std::vector<std::string> pieces;
    for (const Json& entry : items) {
        const std::string text = entry.asText();
        // Only the first blank divides: "coins 500" gives the item "coins" and puts "500" before
        // its description. An entry without a blank, or with an unknown item, is left out.
        const size_t blank = text.find(' ');
        if (const ItemMeta* item = itemNamed(text.substr(0, blank)); item && blank != text.npos)
            pieces.push_back(text.substr(blank + 1) + " " + item->description);
    }
    return fmt::format("{}", fmt::join(pieces, ", "));
}

}  // namespace

// The number is part of the timer's name, to keep the timers of one rating's keys apart.
ContestKeyItem::ContestKeyItem(RateItem& parentRateItem, std::string contestKey, int64_t number)
    : parentRateItem_(parentRateItem),
      contestKey_(std::move(contestKey)),
      contestTimer_([this] { onContestTimerTick(); },
                    fmt::format("{}_{}_{}", TICKER_PREFIX, parentRateItem.rateKey(), number)) {}

ContestKeyItem::~ContestKeyItem() = default;

void ContestKeyItem::loadContestItemInfo(const Json& contestsData) {
    // A status that is absent or reads as false leaves the present one as it is.
    if (const Json status = contestsData[INFO_CONTEST_STATE_ATTR]; status.asBool())
        rateStatus = status.asInt();
    // These flags only ever gather: once true, they stay so even if later data lacks them. The
    // titles below are replaced each time.
    isSeason_ |= contestsData["is_season"].asBool();
    isWeek_ |= contestsData["is_week"].asBool();
    activeTitleKey_ = textIn(contestsData["active_title_key"]);
    previousTitleKey_ = textIn(contestsData["previous_title_key"]);
    // Compared with the text "true", not with a boolean. openRateWindow uses the flag up.
    justStarted_ |= contestsData[INFO_JUST_STARTED_ATTR] == Json("true");
    loadContests(contestsData);
    if (const Json table = contestsData[INFO_CONTEST_REWARDS_ATTR]; table.exists())
        customContestRewards_ = table;
    // An end that has passed opens the window at once, so all that this shows is read before.
    startContestTimer(contestsData[INFO_CONTEST_DATE_ATTR].asLong());
    if (const Json rewards = contestsData[INFO_CONTEST_REWARD_DATA_ATTR]; rewards.isObject())
        tryShowRewardWindow(rewards);
}

// ---- Its contests ----

void ContestKeyItem::loadContests(const Json& contestsData) {
    // Numbers that are missing from the data keep their earlier values, so the contests below are
    // still loaded under them.
    if (const Json number = contestsData[INFO_CONTEST_CLIENT_PREV_ID_ATTR]; number.asBool())
        previousContestNumber_ = number.asInt();
    if (const Json number = contestsData[INFO_CONTEST_CLIENT_ID_ATTR]; number.asBool())
        currentContestNumber_ = number.asInt();
    if (previousContestNumber_) {
        previousContest_ =
            &loadContestInfo(previousContestNumber_, contestsData, INFO_CONTEST_PREV_PRODUCT_ATTR);
        // Set after the load, because both contests read the same data, and the previous one is
        // over whatever status that data gives.
        previousContest_->rateStatus = CONTEST_FINISHED_STATUS;
    }
    // A contest that is still awaited may have no number yet; its name then ends in the bare
    // underscore.
    if (currentContestNumber_ || contestsData[INFO_CONTEST_STATE_ATTR].asInt() == CONTEST_WAIT_STATUS)
        currentContest_ = &loadContestInfo(currentContestNumber_, contestsData, INFO_CONTEST_PRODUCT_ATTR);
}

RateItem& ContestKeyItem::loadContestInfo(std::optional<int> number, const Json& contestsData,
                                          std::string_view productAttr) {
    const std::string name =
        contestsData[INFO_CONTEST_KEY_ATTR].asText() + "_" + (number ? std::to_string(*number) : "");
    // The table owns the contests by name, such as "week_12" for key "week" and number 12. When
    // the current contest becomes the previous one, its name stays the same and so does its
    // RateItem, so pointers to it remain good.
    std::unique_ptr<RateItem>& contest = contestsTable_[name];
    // The product is read when the contest is first made, and again whenever it is loaded as the
    // previous one, then from that one's own attribute.
    if (!contest || productAttr == INFO_CONTEST_PREV_PRODUCT_ATTR) {
        if (!contest) contest = std::make_unique<RateItem>(name, this);
        contest->productName = textIn(contestsData[productAttr]);
        contest->setTabIconUrl(contest->productName);
    }
    contest->loadItemInfo(contestsData);
    return *contest;
}

// A title key from the server wins over the general text, in which a missing number appears as -1.
std::string ContestKeyItem::title(const std::string& key, std::optional<int> number) const {
    if (!key.empty()) return localized(key);
    return formatText(localized(isSeason_ ? "seasonContestButton1Text" : "tournamentWeekText"),
                      number.value_or(-1));
}

// ---- The end of its status ----

int64_t ContestKeyItem::finishStatusTime() const {
    return tickTime_ - clientSecond();
}

std::string ContestKeyItem::getTimeString() const {
    return Date::getFormattedTimeTickString(finishStatusTime(),
                                            DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
}

bool ContestKeyItem::endsSoon() const {
    // The first test keeps out a contest without an end. With 7199 seconds left it ends soon, with
    // 7200 not yet.
    return tickTime_ > 0 && finishStatusTime() < SOON_SECONDS;
}

void ContestKeyItem::startContestTimer(int64_t serverSeconds) {
    stopContestTimer();
    // No date gives -1, for which updateTick starts nothing. The old timer is already stopped, so
    // it can't fire for a date that no longer holds.
    setTimeForNextTick(serverSeconds > 0 ? TimeManager::instance().toClientTime(serverSeconds) / 1000 : -1);
}

void ContestKeyItem::setTimeForNextTick(int64_t seconds) {
    tickTime_ = seconds;
    updateTick();
}

void ContestKeyItem::updateTick() {
    // The timer runs past the shown end: for an end at second 1000 it is set to 1002, while the
    // remaining time already reads 0 at 1000.
    if (tickTime_ > 0) setContestTimerValue(tickTime_ + SERVERS_HEAD_START);
}

void ContestKeyItem::onContestTimerTick() {
    // Cleared first, so that this end counts as used up; new server data sets the next one.
    tickTime_ = -1;
    setNewState();
    // The status has moved on by now even if there are no windows to show it in.
    if (!WindowsManager::exists()) return;
    openRateWindow();
    WindowsManager::instance().refreshOpened();
}

// Takes one step for each tick, hence the chain of else. A status that is none of the three stays
// and is only logged.
void ContestKeyItem::setNewState() {
    if (isActive())
        rateStatus = CONTEST_REWARD_STATUS;
    else if (isWait())
        rateStatus = CONTEST_ACTIVE_STATUS;
    else if (isRewardStatus())
        rateStatus = CONTEST_FINISHED_STATUS;
    else
        Log::w(formatText("Unknown contest status: {0}", rateStatus), LogTag::RATE);
}

void ContestKeyItem::openRateWindow() {
    // Opens once for each status, however often data or ticks lead here.
    if (showedWindowInState_ == rateStatus) return;
    const bool isOver = isRewardStatus() || (isWait() && finishStatusTime() < 0);
    // The exchange runs only when nothing is over, so an ending doesn't use up the news of a
    // start.
    if (!isOver && !std::exchange(justStarted_, false)) return;
    showedWindowInState_ = rateStatus;
    // An ending shows the whole rating, a start the current contest if there is one. The choice is
    // made now, though the window may open later.
    const auto open = [rate = !isOver && currentContest_ ? currentContest_ : &parentRateItem_] {
        RateManager::openRateWindow(rate);
        return true;
    };
    WindowsManager::instance().showUnasked({UnaskedWindow::Kind::news, "the tops", open});
}

// ---- Prizes ----

std::string ContestKeyItem::getCustomContentRewardsTooltip() const {
    if (!customContestRewards_.exists()) return localized("uiContestActiveTooltip");
    std::string text = localized("uiContestActiveTooltipText");
    for (const Json& prize : customContestRewards_) {
        const int first = prize["place"]["min_quantity"].asInt(),
                  last = prize["place"]["max_quantity"].asInt();
        // Places 1 to 1 read "1", places 4 to 10 read "4-10".
        const std::string places = first == last ? std::to_string(first) : fmt::format("{}-{}", first, last);
        text +=
            "\n" + formatText(localized("uiContestActiveTooltipReward"), places, prizeText(prize["items"]));
    }
    return text;
}

ItemCounts ContestKeyItem::getContestRewards() const {
    ItemCounts counts;
    for (const auto& [name, count] : rewards_["items"].members())
        counts.set(name, count.asInt());
    return counts;
}

std::string ContestKeyItem::prizeDescription() const {
    // The text names the contest that the prize was won in, so without a previous contest, or
    // without a place, it is empty.
    if (!previousContest_ || !rewards_.has("place")) return {};
    return formatText(localized("contestPrizeText"), previousContest_->rateTooltipText(),
                      rewards_["place"].asText());
}

bool ContestKeyItem::hasCustomerReward() const {
    // The field must be there and be false: no offer at all counts as nothing to take, just like
    // one already taken.
    return rewards_.has("reward_receive") && !rewards_["reward_receive"].asBool();
}

bool ContestKeyItem::canTakeReward() const {
    // A command that is still queued also counts as taken, so a second tap can't ask for the same
    // prize twice.
    return hasCustomerReward() && player().isSceneOwner() &&
           objectActionStatus(GameActionProcessor::actionsQueue(), Command::RECEIVE_CONTEST_REWARD);
}

void ContestKeyItem::tryShowRewardWindow(const Json& rewards) {
    // An answer that was on its way while he took the prize still offers it.
    if (rewards.has("id") && rewards["id"] == rewards_["id"] && !hasCustomerReward()) return;
    // Stored before the test, since canTakeReward reads it. The offer is kept even when the window
    // can't be shown now.
    rewards_ = rewards;
    if (WindowsManager::exists() && canTakeReward()) RateManager::instance().requestRewardWindow(*this);
}

void ContestKeyItem::receiveCustomerReward(ParametersCollection clientParams) {
    if (!canTakeReward()) return;
    // The command carries this object, by which objectActionStatus finds it again in the queue.
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::RECEIVE_CONTEST_REWARD, this,
        {{"rate_key", parentRateItem_.rateKey()}, {"contest_key", contestKey_}}, std::move(clientParams));
}

void ContestKeyItem::processLocalReceiveContestReward(GameAction& action) {
    // Nothing is handed out twice, nor for an action that carries a friend's id.
    if (!hasCustomerReward() || action.urlVars.hasItem("view_friend_id")) return action.skip();
    for (const RewardData& prize : rewardLines(getContestRewards()))
        action.rewards.push_back({.meta = prize.itemMeta,
                                  .requiredQuantity = static_cast<double>(prize.quantity),
                                  .transactionType = TransactionManager::CONTEST});
    // From here on hasCustomerReward is false, so a late answer with the same id is dropped.
    rewards_.set("reward_receive", true);
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
}

bool ContestKeyItem::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

}  // namespace wrenholt
