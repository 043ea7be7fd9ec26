// The way of an expedition from being chosen to its rewards.

#include "core/time/time_manager.h"
#include "economy/rewards/reward_manager.h"
#include "guidance/dialogs/characters_helper.h"
#include "platform/analytics/analytics.h"
#include "quests/expeditions/traveller_expedition_base.h"
#include "quests/expeditions/traveller_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// The id is sent along because the manager finds the expedition by it. Nothing is sent while the
// window is already being prepared.
void TravellerExpeditionBase::expeditionSelected() {
    if (!isPreparingForOpenWindow_) send(Command::EXPEDITION_SELECTED, {{"expedition_id", expeditionId_}});
}

void TravellerExpeditionBase::completePreparing() {
    if (!isPreparing()) return;
    state_ = State::WAIT_TO_START;
    windowData_.showPrepareWindow();
}

// ---- Setting out ----

void TravellerExpeditionBase::startExpedition() {
    // Checked here to spare a useless command and again when it is played, as things may have
    // changed while it waited in the queue.
    if (canStart()) send(Command::EXPEDITION_START);
}

void TravellerExpeditionBase::processLocalExpeditionStart(GameAction& action) {
    if (!canStart()) return action.skip();
    action.events.push_back({action.name(), action.urlVars["expedition_id"]});
    // Below 0 means that no finish is set yet; one that is already known is kept. With a game time
    // of 1000 and a way of 600 seconds the finish becomes 1600.
    if (expeditionTimeFinish_ < 0)
        expeditionTimeFinish_ = TimeManager::instance().gameTime() + expeditionTotalTimeSec();
    state_ = State::ACTIVE;
    ticker_.await(expeditionTimeFinish_);
    windowData_.showActiveWindow();
    TravellerManager::instance().updateEstate();
}

// A fixed share of the whole way, cut down to full seconds. A way of 3600 seconds gives 59.76, so
// 59 are saved; one of 60 seconds gives less than 1, so nothing is saved.
int64_t TravellerExpeditionBase::secondsSavedByHurry() const {
    constexpr float shareOfTheWay = 0.0166f;
    return static_cast<int64_t>(static_cast<float>(expeditionTotalTimeSec()) * shareOfTheWay);
}

void TravellerExpeditionBase::processLocalSpeedUpExpedition(GameAction& action) {
    if (!isActive() || !canSpeedUp()) return action.skip();
    // The saving doesn't depend on the time left, so each hurry takes off the same amount. The
    // ticker still holds the old second and has to be set again.
    expeditionTimeFinish_ -= secondsSavedByHurry();
    ticker_.await(expeditionTimeFinish_);
}

// ---- Coming back ----

// The rewards wait at home, for the barn there: the answer of the trip back tells the expedition again.
void TravellerExpeditionBase::onTick() {
    // While a command of this expedition is still queued, the window waits and the ticker asks
    // again after 1000 milliseconds. Away from the camp nothing is set, so the ticker stays quiet
    // until something else sets it.
    if (isActive() && isAtTravellersCamp() && !GameActionProcessor::actionsQueue().objectInQueue(this))
        openFinishWindow([this](ParametersCollection flights) { finishExpedition(std::move(flights)); });
    else if (isActive() && isAtTravellersCamp())
        ticker_.await(expeditionTimeFinish_, 1000);
}

void TravellerExpeditionBase::openFinishWindow(std::function<void(ParametersCollection)> onClose) {
    // Sets the flag and reads its old value in one step, so a second call does nothing while the
    // rewards are on show.
    if (std::exchange(showsRewards_, true)) return;
    WindowProvider::closeWindow(TravellerWindowNames::ACTIVE_EXPEDITION);
    const auto close = [this, onClose](ParametersCollection flights) {
        // The flag goes down first, so that a later tick can open the window again. The ticker is
        // set before onClose, because a finish that goes through ends in processFinish(), which
        // resets it; set afterwards, it could outlast the finish.
        showsRewards_ = false;
        ticker_.await(expeditionTimeFinish_, 1000);  // in case that the command comes to nothing
        onClose(std::move(flights));
    };
    // The expedition may be destroyed while the window is open, as the manager clears its list on
    // a new login or at the end of the season. whileAlive() keeps the handler from touching it
    // then.
    showRewardWindow({.type = VisitFriendBonusWindowType::TRAVELLER_TYPE,
                      .rewards = getRewardsForRewardWindow(),
                      .characterId = CharactersHelper::TRAVELER_CHARACTER_ID,
                      .closeHandler = whileAlive(this, close)});
}

void TravellerExpeditionBase::finishExpedition(ParametersCollection clientParams) {
    send(Command::EXPEDITION_FINISH, {}, std::move(clientParams));
}

void TravellerExpeditionBase::speedUpFullExpedition(URLVariables urlVars, ParametersCollection clientParams) {
    send(Command::SPEED_UP_FULL_EXPEDITION, std::move(urlVars), std::move(clientParams));
}

void TravellerExpeditionBase::processLocalExpeditionFinish(GameAction& action) {
    if (!isActive() || timeToFinishSec() > 0) return action.skip();
    processFinish(action);
}

void TravellerExpeditionBase::processLocalSpeedUpFullExpedition(GameAction& action) {
    // The order matters: payment is only tried once the expedition is known to be active, and a
    // payment that fails skips the action.
    if (!isActive() || !TravellerManager::payForSpeedUp(action, timeToFinishSec())) return action.skip();
    action.urlVars.set("time_to_finish", timeToFinishSec());
    processFinish(action);
}

// The common end of a finish in due time and of a paid one. Both callers have made their checks
// already, so it makes none itself.
void TravellerExpeditionBase::processFinish(GameAction& action) {
    RewardManager::instance().processActionRewards(config_, "complete_rewards", action);
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    // Carries the name of the plain finish even when the action is the paid speed-up, so listeners
    // need to know only one event.
    action.events.push_back({std::string(Command::EXPEDITION_FINISH), action.urlVars["expedition_id"]});
    // Set before the estate is updated and the traveller's window is tried, so both meet the new
    // state. A bonus expedition goes back to not active, while the others stay finished.
    state_ = isBonus() ? State::NOT_ACTIVE : State::FINISHED;
    ticker_.reset();
    Analytics::trackExpeditionComplete(expeditionType());

    TravellerManager& traveller = TravellerManager::instance();
    traveller.updateEstate();
    if (isAtTravellersCamp()) traveller.tryOpenTravellerWindow();
}

}  // namespace wrenholt
