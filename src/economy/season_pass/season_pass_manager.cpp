/*
 * Takes in what the server tells of the season and decides from it what can be taken, when to ask
 * again and which window to show. An answer passes through loadState() to setState(), which fills
 * the season's model and the manager's own flags; its news are saved on the device and announced.
 * Deadlines set in the model come back through onTick(), which asks the server by a queued command
 * or, while an answer is being read, only starts a pause. Local commands change the flags between
 * answers, and state() lays them over what was told.
 */
#include "economy/season_pass/season_pass_manager.h"

#include "core/commands/done_at_home.h"
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/storage/local_storage_provider.h"
#include "economy/payments/payer_manager.h"
#include "economy/storage/storage_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/enums.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Missing and null both mean that nothing was told. A value of false does count as told, so for
// news the key's presence decides.
bool isTold(const Json& value) {
    return value.exists() && !value.isNull();
}

// These keys are taken out of the kept state after each reading, and saved and restored apart from
// it.
constexpr SeasonPassKeys::Key NEWS[] = {SeasonPassKeys::INFO_NEED_SHOW_PROMO_WINDOW_ATTR,
                                        SeasonPassKeys::INFO_NEED_SHOW_FINISH_PROMO_WINDOW_ATTR,
                                        SeasonPassKeys::INFO_FINISHED_SEASON_NAME_ATTR};

// The server tells them once, and the game may end before they are shown. So the device keeps them.
void keepNews(const Json& news) {
    // The comparison spares a write to the device when nothing has changed. An empty record clears
    // what was kept.
    LocalStorageProvider& storage = *GameContext::localStorageProvider;
    if (storage.seasonNews() == news) return;
    storage.setSeasonNews(news);
    storage.save();
}

Json newsOf(const Json& told) {
    Json news;
    for (const SeasonPassKeys::Key key : NEWS)
        if (isTold(told[key])) news.set(key, told[key]);
    // Must come before the farm and the name are added: with them the record would always exist,
    // and an answer without news would overwrite news not yet seen.
    if (!news.exists()) return news;
    news.set("farm_id", player().farmID());
    news.set(SeasonPassKeys::INFO_NAME_ATTR, told[SeasonPassKeys::INFO_NAME_ATTR]);
    return news;
}

void addUnseenNews(Json& told) {
    const Json kept = GameContext::localStorageProvider->seasonNews();
    // The news return only to the farm and the season that they were saved for. What the server
    // tells now goes before what was kept.
    const bool isOfThisSeason = kept["farm_id"].asText() == player().farmID() &&
                                kept[SeasonPassKeys::INFO_NAME_ATTR] == told[SeasonPassKeys::INFO_NAME_ATTR];
    for (const SeasonPassKeys::Key key : NEWS)
        if (isOfThisSeason && kept.has(key) && !isTold(told[key])) told.set(key, kept[key]);
}

}  // namespace

// ---- The state ----

void SeasonPassManager::loadState(const GameAction& action) {
    Json told = action.xml.findElement("season_pass_data").get<Json>("value");
    // An answer without the element, or with something other than an object, leaves the season as
    // it is.
    if (!told.isObject()) return;
    const bool hasScreen = WindowsManager::exists();
    // Done before setState(), which reads the finished season's name from the same object.
    if (hasScreen && action.urlVars.hasItem("first_request")) addUnseenNews(told);
    setState(told);
    // Removed only after setState() has used them. Otherwise state() and saveState() would hand
    // the news on as if they were new; "told" still has them for the lines below.
    for (const Key news : NEWS)
        state_.remove(news);

    if (!hasScreen || !seasonPassEnabled()) return;
    // Saved before anything is shown, and kept until onNewsSeen(). An answer without news leaves
    // the earlier ones in place.
    if (const Json news = newsOf(told); news.exists()) keepNews(news);
    if (isTold(told[INFO_NEED_SHOW_PROMO_WINDOW_ATTR])) {
        announce(SeasonModel::PROMO_UI_STATE_STARTED);
        track("start");
    }
    if (isTold(told[INFO_NEED_SHOW_FINISH_PROMO_WINDOW_ATTR])) announce(SeasonModel::PROMO_UI_STATE_FINISHED);
}

void SeasonPassManager::setState(const Json& state) {
    state_ = state;
    season_.loadConfigDataFromHash(seasons()[state[INFO_NAME_ATTR].asText()]);
    // A finished season's texts and picture go over those of the current one, so they must be set
    // last. If none is named, both calls change nothing.
    const Json finished = seasons()[state[INFO_FINISHED_SEASON_NAME_ATTR].asText()];
    season_.setTexts(finished);
    season_.setIllustration(finished);

    // The two are treated differently when not told: the golden flag keeps its value, while the
    // record of taken rewards starts empty.
    if (const Json gold = state[INFO_GOLD_SEASON_PASS_ATTR]; isTold(gold)) isGoldSeasonPass_ = gold.asBool();
    const Json taken = state[INFO_REWARDS_COMPLETED_ATTR];
    completedRewards_ = taken.isObject() ? taken : Json::object();

    // The order matters. setDataState() can set a deadline that has already passed, which calls
    // onTick() at once; isReading_ makes that start a pause instead of a question. Were the old
    // pause reset afterwards, the new one would be lost.
    nextQuestion_.reset();
    isReading_ = true;
    season_.setDataState(state);
    isReading_ = false;
    // No pause was started, so no deadline was told as passed: the answer brought something new,
    // and the pauses begin from the shortest again.
    if (nextQuestion_.isUndefined()) questionsInVain_ = 0;
}

// The golden flag and the taken rewards may have changed by local commands since the last answer,
// so they replace what was told.
Json SeasonPassManager::state() const {
    Json state = state_;
    state.set(INFO_GOLD_SEASON_PASS_ATTR, isGoldSeasonPass_);
    state.set(INFO_REWARDS_COMPLETED_ATTR, completedRewards_);
    return state;
}

void SeasonPassManager::saveState(XmlElement& element) const {
    element.setAttribute("value", state().write());
}

bool SeasonPassManager::canActiveGoldSeasonPass() const {
    return StorageManager::instance().getItemQuantity(goldSeasonPassKeyId()) > 0;
}

// The points are the key, as text: 300 looks in "300". Two steps with the same points would share
// one record.
bool SeasonPassManager::isRewardCompleted(int points, IsGolden track) const {
    return tessel::equalIgnoringCase(completedRewards_[std::to_string(points)][keyOf(track)].asText(),
                                     "true");
}

// The reward is tested for being there before its quantity is read. With 250 points, a step at 200
// gives its free reward, and its golden one only with the golden pass; neither can be taken twice.
bool SeasonPassManager::canTakeReward(const SeasonPassPairRewardItemData& step, IsGolden track) const {
    return season_.hasOpenTrack() && step.on(track) && step.on(track)->requiredQuantity > 0 &&
           player().seasonPassPoints >= step.rewardPointsQuantity &&
           (track == IsGolden::no || isGoldSeasonPass_) &&
           !isRewardCompleted(step.rewardPointsQuantity, track);
}

// ---- Deadlines ----

// One that an answer tells as passed would be told so again at once.
void SeasonPassManager::onTick() {
    if (!WindowsManager::exists()) return;
    // Outside of a reading the deadline has just come, so the question goes out at once. Within
    // one, two passed deadlines start a single pause, since the second finds it defined.
    if (!isReading_) return refreshClientData();
    if (nextQuestion_.isUndefined()) askAgainLater();
}

// On a visit the command is refused, and the way home tells the season.
void SeasonPassManager::refreshClientData() {
    if (season_.isSeasonUndefined()) return;
    // The next question is scheduled before the queue is looked at, so the asking goes on even if
    // this one is still waiting or is refused.
    askAgainLater();
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    const auto asks = [](const GameAction& action) {
        return action.name() == Command::SEASON_PASS_REFRESH_DATA;
    };
    if (queue.countCommandsInQueueByFilter(asks) > 0) return;
    WindowProvider::closeWindow(Windows::SeasonPassPromoWindow);
    queue.enqueueAction(Command::SEASON_PASS_REFRESH_DATA);
}

void SeasonPassManager::askAgainLater() {
    constexpr int64_t firstPause = 2000;
    constexpr int mostDoublings = 9;
    // The pause doubles with each question: 2000, 4000, 8000 and so on up to 2000 << 9 = 1024000,
    // where it stays. The counter itself keeps growing until setState() resets it.
    nextQuestion_.createTickFromNow(firstPause << std::min(questionsInVain_++, mostDoublings));
}

// ---- Windows ----

void SeasonPassManager::announce(SeasonModel::PromoState news) {
    // The state for the window is set when it is shown, not when it is announced, so a start and a
    // finish told together don't overwrite each other.
    const auto show = [this, news] {
        showPromoWindow(news);
        return true;
    };
    WindowsManager::instance().showUnasked({UnaskedWindow::Kind::season, "the season", show});
}

void SeasonPassManager::showPromoWindow(SeasonModel::PromoState news) {
    season_.currentUIState = news;
    WindowProvider::showWindow(Windows::SeasonPassPromoWindow, {{"seasonModel", &season_}});
}

void SeasonPassManager::onNewsSeen() {
    keepNews({});
}

void SeasonPassManager::openWindow() {
    // An undefined season has no case here and opens nothing.
    switch (season_.currentState) {
        case SeasonModel::STATE_IS_NOT_AVAILABLE_BY_LEVEL:
            return WindowProvider::showVuzuvuDialogWindow(
                tessel::formatText(localized("UISeasonPassLevelRequried"), season_.level));
        case SeasonModel::STATE_SOON:
            return showWayToSeason();
        case SeasonModel::STATE_WAIT_NEXT:
            return showPromoWindow(SeasonModel::PROMO_UI_STATE_WAIT);
        case SeasonModel::STATE_TAKE_REWARD:
            return WindowProvider::showWindow(Windows::SeasonPassWindow,
                                              {{"seasonModel", &season_}, {"activeTab", "rewards"}});
        case SeasonModel::STATE_ACTIVE:
            return WindowProvider::showWindow(Windows::SeasonPassWindow, {{"seasonModel", &season_}});
    }
}

// The first season waits for a task, and that for others.
void SeasonPassManager::showWayToSeason() {
    const int opener = SeasonsPassSettings()["rounds"]["after_task"].asInt();
    const TaskBase* task = TaskManager::instance().firstStepTo(opener);
    if (!task) return WindowProvider::showVuzuvuDialogWindow(localized("UISeasonPassSoonDescription"));
    // The button keeps the task's id and not its pointer, so it doesn't depend on the task still
    // being there when pressed.
    WindowProvider::showVuzuvuDialogWindow(
        tessel::formatText(localized("UISeasonPassTaskRequired"), task->taskTitle()),
        [id = task->taskId()] { TaskManager::openTaskWindow(id); });
}

void SeasonPassManager::showHelp() {
    if (!isOnlyDoneAtHome(Command::START_DIALOG)) DialogManager::instance().startDialog(helpDialogId());
}

// ---- Reports ----

void SeasonPassManager::track(std::string_view event) {
    Analytics::trackEvent(event, "season_pass", 1,
                          PayerManager::instance().isPayer() ? "is_payer" : "is_not_payer");
}

// Before the first step the player counts as being at it.
void SeasonPassManager::onAddSeasonPassPointsSuccess(int64_t points) const {
    // The level is the number of steps reached, at least 1. With steps at 100, 200 and 300, going
    // from 150 to 250 reports level 2, while going from 50 to 150 stays at 1 and reports nothing.
    // A gain that passes several steps is reported once, with the last level.
    const auto levelAt = [&](int64_t total) {
        const auto isReached = [&](const auto& step) { return step.rewardPointsQuantity <= total; };
        return std::max<int>(std::ranges::count_if(season_.rewardsData, isReached), 1);
    };
    const int level = levelAt(player().seasonPassPoints + points);
    if (level != levelAt(player().seasonPassPoints)) Analytics::trackSeasonPassLevel(level);
}

}  // namespace wrenholt
