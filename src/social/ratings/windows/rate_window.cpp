/*
 * Fills the window of tops from above downwards: showTabs lists the ratings, showSubTabs the tops
 * of the chosen rating, and drawTop shows the chosen top. A change of tab enters this chain
 * through onTabChanged, and the end of the save enters it through a refresh. drawState decides
 * between rows and a message, and it has to run before drawBottomPanel, which looks at the panel
 * it has switched. askedFor_ remembers which tops were requested in this showing, and listed_
 * which top the rows belong to.
 */
#include "social/ratings/windows/rate_window.h"

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "quests/tasks/task_manager.h"
#include "social/ratings/rate_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::formatText;

static bool isPlayersRow(const RateUserItem& row) {
    return row.user->isPlayer();
}

void RateWindow::initWindowResources() {
    getTextField("TitleText")->setText(localized("uiGameTopTitle"));
    setupButton("CloseButton", &RateWindow::closeWindowHandler);
    setupButton("FindButton", &RateWindow::findPlayer, localized("rateWindowFindMe"));
    setupButton("BestSeasonsButton", &RateWindow::openBestSeasons, localized("bestResultsButtonText"));
    // The placeholder is filled with nothing because the number has a field of its own,
    // ScoreQuantityText, which drawBottomPanel sets.
    getTextField("ScoreText")->setText(formatText(localized("rateWindowYourScore"), ""));

    tabsList_.attachPanel(getChild("TabsListAnchor"));
    tabsList_.attachArrows(getChild("TabsListLeftArrow"), getChild("TabsListRightArrow"));
    tabsList_.onTabChanged.add(this, &RateWindow::showSubTabs);
    subTabsList_.attachPanel(getChild("SubTabsListAnchor"));
    subTabsList_.attachArrows(getChild("SubTabsListLeftArrow"), getChild("SubTabsListRightArrow"));
    subTabsList_.onTabChanged.add(this, &RateWindow::drawTop);
    topItems_.attachPanel(getChild("UsersListAnchor"));
    topItems_.attachArrows(getChild("UsersListLeftArrow"), getChild("UsersListRightArrow"));
}

void RateWindow::initBeforeShow() {
    // So that the tops have the player's latest points. They are asked for when it is answered.
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::SAVE_GAME, this);
    askedFor_.clear();
    // Makes showRows take the first top as a new one, so that the selection and the page of the
    // last showing are dropped.
    listed_ = nullptr;
    if (!parameters().contains(RateManager::paramRateItemId)) return;
    RateItem* item = parameters().get<RateItem*>(RateManager::paramRateItemId);
    if (!item) return Log::w("Invalid rate item passed to RateWindow.", LogTag::UI);
    if (item->parentContestKeyItem()) return;
    // The tabs have to be listed before one of them can be selected, and the sub tab is chosen
    // last because the sub tabs belong to the selected rating.
    showTabs();
    tabsList_.select(item);
    subTabsList_.selectFirst();
}

// True as long as the queue holds an action made for this window, such as the save from
// initBeforeShow. drawState requests no top until then.
bool RateWindow::isSaving() const {
    return GameActionProcessor::actionsQueue().objectInQueue(this);
}

void RateWindow::onEndProcessAction(GameAction&) {
    // The refresh leads back to drawState, where a top whose request had to wait for the save can
    // be asked for. The window may have been closed while the save was under way, and then there
    // is nothing to redraw.
    if (isOpened()) refreshWindow();
}

void RateWindow::onWindowAddToScene() {
    TaskManager::instance().generateFakeEventAction("open_window", windowName());
}

void RateWindow::onRefreshWindow() {
    showTabs();
    showSubTabs();
}

// ---- Tabs ----

void RateWindow::showTabs() {
    std::vector<WindowTabData> tabs;
    for (RateItem& rate : RateManager::instance().rateItems())
        tabs.push_back(rate.tabData());
    tabsList_.show(std::move(tabs));
}

void RateWindow::showSubTabs() {
    using enum RateContestType;
    const RateItem* rate = curRateItem();
    std::vector<WindowSubTabData> tabs;
    if (rate && !rate->withoutGeneralTop())
        tabs.push_back({localized("commonContestButton1Text"), RateWindowSubTabData{}});
    std::vector<ContestKeyItem*> all = rate ? rate->contests() : std::vector<ContestKeyItem*>();
    // Seasons move to the front and the order is otherwise kept: contest A, season S, contest B
    // become S, A, B.
    std::ranges::stable_partition(all, &ContestKeyItem::isSeason);
    // One contest can give two sub tabs, the current one before the previous one, or none at all.
    for (const ContestKeyItem* one : all) {
        if (one->hasCurrentContest())
            tabs.push_back({one->activeTitle(), RateWindowSubTabData{one, Current}});
        if (one->hasPreviousContest())
            tabs.push_back({one->previousTitle(), RateWindowSubTabData{one, Previous}});
    }
    subTabsList_.show(std::move(tabs));
    getChild("BestSeasonsButtonPanel")->setActive(rate && rate->bestResult);
    drawTop();
}

// The contest is null only on the tab for all time, which returns before it is used. A null result
// is allowed, and drawState shows the empty message for it.
RateItem* RateWindow::subRateItem() const {
    if (subTabsList_.itemsData().empty()) return nullptr;
    const auto [contest, type] = subTabsList_.selected<RateWindowSubTabData>();
    if (type == RateContestType::AllTime) return curRateItem();
    return type == RateContestType::Current ? contest->currentContest() : contest->previousContest();
}

// ---- The top ----

void RateWindow::drawTop() {
    // Stopped before the state is known, so a state that starts no countdown, such as a completed
    // top, leaves the timer hidden.
    stopCountdown();
    RateItem* top = subRateItem();
    drawState(top);
    drawBottomPanel(top);
}

// The order of the checks matters. A top that has not begun returns before any request is made,
// and rewards and completion are only looked at once the top has loaded. Each way through ends in
// showRows or showInsteadOfRows, so the list panel is switched every time.
void RateWindow::drawState(RateItem* top) {
    if (!top) return showInsteadOfRows(contestText("textEmptyContestMessage"), contestText("uiTopEmptyWord"));
    if (top->isWait()) {
        showInsteadOfRows(contestText(top->isPreActive() ? "textEmptyContestMessage" : "uiContestSoonStart"),
                          {});
        return startCountdown();
    }
    // insert() reports true only the first time, which gives one request for each top in a
    // showing. While saving, the insert is not reached at all, so the top stays unmarked and is
    // still asked for afterwards.
    if (!isSaving() && askedFor_.insert(top).second) top->startLoadRate();
    // A top not yet asked for counts as loading even if it has rows from an earlier showing; those
    // could lack the player's latest points.
    if (!askedFor_.contains(top) || !top->rateIsOk())
        return showInsteadOfRows(contestText("textLoadingTopMessage"), contestText("uiTopEmptyWord"));
    if (top->isRewardStatus()) return showRows(*top, contestText("uiContestRewardsCalculate"));
    if (top->isCompleted()) return showRows(*top, contestText("uiContestCompleted"));
    if (top->rateTopUsers().empty())
        showInsteadOfRows(localized("textEmptyContestMessage"), localized("uiTopEmptyWord"));
    else
        showRows(*top, top->rateDescriptionText());
    startCountdown();
}

void RateWindow::showRows(const RateItem& top, const std::string& description) {
    getTextField("DescriptionText")->setText(description);
    getChild("UsersListLoadingText")->setActive(false);
    getChild("UsersListPanel")->setActive(true);
    topItems_.show(top.rateTopUsers());
    // Notes the new top and compares it with the one before in a single step. Redrawing the same
    // top keeps the player's selection and page, and another top starts with neither.
    if (std::exchange(listed_, &top) == &top) return;
    topItems_.setSelectedDataIndex(ScrollListBase::NONE);
    topItems_.resetPage();
}

void RateWindow::showInsteadOfRows(const std::string& description, const std::string& message) {
    getTextField("DescriptionText")->setText(description);
    getTextField("UsersListLoadingText")->setText(message);
    getChild("UsersListLoadingText")->setActive(true);
    getChild("UsersListPanel")->setActive(false);
}

// In a season the key gets a suffix: "uiContestCompleted" becomes "uiContestCompletedSeason". Each
// key passed here therefore needs both texts.
std::string RateWindow::contestText(const std::string& key) const {
    return localized(series() && series()->isSeason() ? key + "Season" : key);
}

void RateWindow::drawBottomPanel(const RateItem* top) {
    const RateItem* rate = curRateItem();
    getTextField("ScoreQuantityText")
        ->setText(rate ? scoreText(rate->getCurrentUserScore(player(), series())) : "");
    userAvatarImage_.show(player().profile().photoUrl(), getChild("AvatarImageAnchor"), USER_AVATAR_SIZE);
    // Only showRows activates the panel, and it is given an existing top. Asking the panel first
    // thus keeps a null top from being read.
    getChild("FindButtonPanel")
        ->setActive(getChild("UsersListPanel")->active() &&
                    std::ranges::any_of(top->rateTopUsers(), isPlayersRow));
}

// ---- The time that is left ----

void RateWindow::startCountdown() {
    const ContestKeyItem* contest = series();
    // The top for all time has no contest and so no timer. With 1 left no countdown is started,
    // though one already running still shows the 1 and stops below it.
    if (!contest || contest->finishStatusTime() <= 1) return;
    // The hint is a function because the tooltip updates itself: each call takes the remaining
    // time anew. A text of the contest's own goes before the general ones.
    const auto hint = [contest] {
        std::string text = contest->getCustomContentRewardsTooltip();
        if (text.empty())
            text = localized(contest->isActive() ? "uiContestActiveTooltip" : "uiContestSoonStartTooltip");
        return formatText(text, contest->getTimeString());
    };
    setTooltip(getChild("TimerPanel"), hint,
               {.align = Align::UpperRight, .showDelay = 0.3f, .autoUpdate = true});
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { tickCountdown(); });
    // The first tick is made by hand, so that the panel does not stay hidden until the timer's
    // next one.
    tickCountdown();
}

// The contest is looked up again on every tick, and the countdown ends itself when there is none
// or its time has run out.
void RateWindow::tickCountdown() {
    const ContestKeyItem* contest = series();
    if (!contest || contest->finishStatusTime() < 1) return stopCountdown();
    getChild("TimerPanel")->setActive(true);
    getTextField("TimerText")->setText(contest->getTimeString());
    // Before the start, the place of the rows shows the time as well. drawState has left that text
    // empty, and this fills it on each tick.
    if (!contest->isWait()) return;
    const char* key = contest->isPreActive() ? "uiContestPreActiveEmptyWord" : "uiContestSoonStartEmptyWord";
    getTextField("UsersListLoadingText")->setText(formatText(localized(key), contest->getTimeString()));
}

// The timer's callback holds a bare pointer to this window, so it has to be removed before the
// window goes; onWindowRemoveFromScene sees to that. It is also called when no countdown is
// running.
void RateWindow::stopCountdown() {
    GlobalCountDownTimer::instance().removeMeFromTick(this);
    getChild("TimerPanel")->setActive(false);
}

// ---- Buttons ----

void RateWindow::findPlayer() {
    // Uses the same test as drawBottomPanel, which shows the button only if the top has a row of
    // the player's.
    topItems_.scrollAtData(isPlayersRow);
    topItems_.findDataAndSelect(isPlayersRow);
}

void RateWindow::openBestSeasons() {
    if (const RateItem* rate = curRateItem())
        WindowProvider::showWindow(Windows::BestSeasonRateWindow,
                                   {{RateManager::paramRateKeyId, rate->rateKey()}});
}

}  // namespace wrenholt
