/*
 * Draws one chest by what TimeRewardManager says of its name, and draws it again on every global
 * tick, so it changes without the window's help. showState picks the picture and the lure, and
 * showProgressBarAndTimer the way that is left. An opened chest leads to the window that gives the
 * reward, while a closed one reports hovering to the handlers in its data.
 */
#include "economy/timed_rewards/windows/time_reward_window_icon.h"

#include "core/data/date.h"
#include "core/time/global_count_down_timer.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// The layout has this many numbered pictures of small chests for each state.
constexpr int smallChests = 3;

// "Opened" and 2 give "OpenedChest2Icon", which has to match the child's name in the layout.
std::string smallChest(std::string_view state, int number) {
    return fmt::format("{}Chest{}Icon", state, number);
}

}  // namespace

void TimeRewardWindowIcon::initResourcesIcon() {
    // An opened picture takes clicks and a closed one takes hovering. The state decides which of
    // the pair is seen, and with it what the chest reacts to.
    const auto setup = [this](const std::string& opened, const std::string& closed) {
        setupButton(opened, &TimeRewardWindowIcon::onActiveRewardClick);
        getChild(closed)->onMouseOver.add(this, &TimeRewardWindowIcon::RewardItemOnMouseOver);
        getChild(closed)->onMouseOut.add(this, [this] { data().mouseOutHandler(); });
    };
    for (int number = 1; number <= smallChests; number++)
        setup(smallChest("Opened", number), smallChest("Active", number));
    setup("OpenedMainChestPanel", "ClosedMainChestPanel");
    for (const char* rays : {"GoldenEffect", "OpenedMainChestEffect"})
        getChild(rays)->setActive(false);
}

void TimeRewardWindowIcon::onRefresh() {
    showState();
    showProgressBarAndTimer();
    // Keeps the chest up to date until onRemoveFromScene takes it off the tick.
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { refresh(); });
}

void TimeRewardWindowIcon::onRemoveFromScene() {
    GlobalCountDownTimer::instance().removeMeFromTick(this);
    lure_.stop();
}

void TimeRewardWindowIcon::showState() {
    const TimeRewardManager& chests = TimeRewardManager::instance();
    const bool isTaken = chests.isAwardReceived(data().name), isReady = chests.isWaiting(data().name);
    // Closed is whatever is neither taken nor ready. The main chest is told by its place at the
    // end of the row, not by its name.
    const bool isClosed = !isTaken && !isReady, isMain = lastIconOnData();
    getChild("ReceivedMainChestPanel")->setActive(isMain && isTaken);
    getChild("OpenedMainChestPanel")->setActive(isMain && isReady);
    getChild("ClosedMainChestPanel")->setActive(isMain && isClosed);
    getChild("ReceivedChestPanel")->setActive(!isMain && isTaken);
    // For a small chest this panel serves both the ready and the closed state; the loop below
    // picks the picture in it.
    getChild("ActiveChestPanel")->setActive(!isMain && !isTaken);
    // Further chests look like the last of the small ones.
    const int own = std::min(iconIndex() + 1, smallChests);
    // Only the chest's own number is shown: index 1 gives 2, and index 4 would give 5 but is held
    // at 3.
    for (int number = 1; number <= smallChests; number++) {
        getChild(smallChest("Received", number))->setActive(number == own);
        getChild(smallChest("Opened", number))->setActive(number == own && isReady);
        getChild(smallChest("Active", number))->setActive(number == own && isClosed);
    }
    if (!isReady) return lure_.stop();
    // This runs on every tick, and the lure goes on undisturbed for the same view. Were it started
    // anew each time, its count would never get down to a wobble.
    lure_.start(getChild(isMain ? "OpenedMainChestPanel" : smallChest("Opened", own)),
                getChild(isMain ? "OpenedMainChestEffect" : "GoldenEffect"));
}

void TimeRewardWindowIcon::showProgressBarAndTimer() {
    const TimeRewardManager& chests = TimeRewardManager::instance();
    const bool isNext = chests.isActiveCheckpoint(data().name);
    // A time that has run out counts as 0, and a duration as at least 1, so the division below
    // never has a zero under it.
    const int64_t left = std::max<int64_t>(chests.timeToReceiveReward(), 0);
    const int64_t duration = std::max<int64_t>(chests.getDurationActiveCheckpoint(), 1);
    const bool isFull = chests.canGetReward(data().name) || chests.isAwardReceived(data().name);
    // With 30 of 120 seconds left the share is 1 - 0.25 = 0.75, and the line is 192 of 256 wide. A
    // chest that is neither full nor next has an empty bar, as does one with more time left than
    // its duration.
    const float share = isFull ? 1 : isNext ? std::max(1 - float(left) / float(duration), 0.0f) : 0;

    const Ref<IJXObject> line = getChild("ProgressBarLine"), timer = getChild("TimerReceiveReward");
    line->setActive(share > 0);
    line->setWidth(share * PROGRESS_LINE_MAX_WIDTH);
    timer->setActive(isNext);
    // The timer stands at the end of the line, so this must come after the width is set.
    timer->setX(line->x() + line->width());
    getTextField("TimerReceiveRewardText")->setText(Date::getFormattedTimeTickString(left));
}

void TimeRewardWindowIcon::onActiveRewardClick() {
    // The manager has the last word at the click, as the picture may be up to a tick behind.
    if (!TimeRewardManager::instance().isWaiting(data().name)) return;
    WindowProvider::showWindow(Windows::TimeRewardWindowReceiveRewardWindow,
                               {{"checkpointName", data().name}});
}

void TimeRewardWindowIcon::RewardItemOnMouseOver(IJXObject& chest) {
    // Lists the gains of the plain action, whereas the window that gives the reward asks with
    // dropAction().
    data().mouseOverHandler(TimeRewardManager::getGains(data().name, TimeRewardManager::PLAIN_ACTION), chest);
}

}  // namespace wrenholt
