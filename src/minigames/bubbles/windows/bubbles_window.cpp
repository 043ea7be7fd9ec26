/*
 * Shows the running bubbles game and passes the player's taps on to it. The state lives in the
 * game manager and the player: a refresh reads points, lives, boosts and product from there, and
 * the buttons change them through the manager. The board's scene belongs to the game and is
 * attached before each showing, then detached when the window is destroyed. A timer updates the
 * two countdowns between refreshes, from before the showing until the window leaves the scene.
 * Leaving the window, or opening another from its buttons, also ends the choice of a universal
 * ball.
 */
#include "minigames/bubbles/windows/bubbles_window.h"

#include "core/data/date.h"
#include "core/data/number_helper.h"
#include "core/resources/resource_paths.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "core/time/timer_helper.h"
#include "minigames/board/mini_game_texts.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/bubbles/bubbles_mini_field_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/season_decorations.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/windows.h"

namespace wrenholt {
namespace {

std::string hintOf(const ItemMeta& item) {
    return item.description + "\n" + item.descriptionText;
}

}  // namespace

BubblesWindow::BubblesWindow() : AdUIWindow({.resourcePath = "windows/BubblesWindow.json"}) {
    canShowAdBanner = false;
    preserveBannerForWindows = {std::string(Windows::BubblesCraftWindow),
                                std::string(Windows::BubblesHelpAndCombWindow)};
}

// The board outlives the window.
BubblesWindow::~BubblesWindow() {
    // The manager may be gone before the window; then there is no scene left to detach.
    if (!BubblesGameManager::exists()) return;
    if (const Ref<IJXObject> scene = bubblesGame().scene()) scene->parent()->removeChild(scene);
}

// Worked out at each call, so it follows the icon when the layout is aligned anew.
Vec3 BubblesWindow::dropCoinsEndPosition() const {
    return getChild("CoinIcon")->localToGlobal(Vec3(0));
}

Vec3 BubblesWindow::dropCraftTimeEndPosition() const {
    return getChild("CraftTimeText")->localToGlobal(Vec3(0));
}

// ---- Once ----

void BubblesWindow::initWindowResources() {
    logo_.show(ResourcePaths::getGuiUrl("gui_bubbles_pack1/bubble_pop_logo.png"),
               getChild("BubblesPopIconAnchor"), {174, 104});
    const HintSettings hint{.align = Align::UpperLeft};
    setTooltip(setupButton("RateButton", &BubblesWindow::openRates), localized("uiGameTopTitle"), hint);
    setTooltip(setupButton("HelpButton", &BubblesWindow::openHelp), localized("BubblesHelpTabText"), hint);
    setTooltip(setupButton("CloseButton", &BubblesWindow::closeWindowHandler), localized("btnClose"), hint);
    setupButton("TakeCraftButton", &BubblesWindow::openCraft, localized("btnSelect"));
    initBoosts();
    setTooltip(getChild("CoinIcon"), hintOf(*itemNamed(ResourceNames::MINI_GAME_BUBBLE_POINTS)), hint);
    setTooltip(getChild("LivesAnchor"), hintOf(*itemNamed(ResourceNames::MINI_GAME_BUBBLE_LIVE)), hint);
    lives_.attachPanel(getChild("LivesAnchor"));
    // This only registers the children; alignWindowPosition moves them. They go to the top edge
    // and keep their horizontal place.
    for (const char* name :
         {"ButtonRateBack", "ButtonHelpBack", "CloseButton", "CoinIcon", "CoinsCount", "LivesPanel"})
        topPins_.pin(getChild(name), loadedView(), ElementHorizontalPosition::NotChange,
                     ElementVerticalPosition::TopCorner);
    // Added once for the window's whole life, hence the check that it is open at the moment.
    bubblesGame().onBubblesCraftItemChanged.add(this, [this] {
        if (isOpened()) refreshWindow();
    });
    getTextField("RefreshText")->setText(localized("MiniGamesRefreshText"));
    getTextField("CancelUniversalBallText")->setText(localized("btnCancel"));
}

// Each boost's anchor is itself the button: the lambda makes it tappable, puts the picture into it
// and adds the hint.
void BubblesWindow::initBoosts() {
    const auto init = [this](ImageItem& image, const char* anchor, std::string_view itemName,
                             void (BubblesWindow::*use)()) {
        const Ref<IJXObject> button = setupButton(anchor, use);
        const ItemMeta& boost = *itemNamed(itemName);
        image.show(ResourcePaths::getGuiUrl(boost.iconName), button, {90, 90});
        setTooltip(button, hintOf(boost), {.align = Align::UpperLeft});
    };
    init(reshuffle_, "ReshuffleIconAnchor", ResourceNames::MINI_GAME_BUBBLE_RESHUFFLE,
         &BubblesWindow::useReshuffle);
    init(universalBall_, "UniversalBallAnchor", ResourceNames::MINI_GAME_BUBBLE_UNIVERSAL_BALL,
         &BubblesWindow::useUniversalBall);
    init(stepBack_, "StepBackAnchor", ResourceNames::MINI_GAME_BUBBLE_STEP_BACK, &BubblesWindow::useStepBack);
    setupButton("CancelUniversalBallButton", &BubblesWindow::cancelUniversalBall);
}

void BubblesWindow::alignWindowPosition() {
    AdUIWindow::alignWindowPosition();
    // An alignment may come before the layout is loaded, when there are no children to move.
    if (!isInitialized()) return;
    UiLayoutHelper::scaleToScreenSize(getChild("ImageBack"));
    topPins_.align();
    alignSeasonDecorations(loadedView());
}

// ---- Each time ----

void BubblesWindow::initBeforeShow() {
    getChild("GameFieldAnchor")->addChild(bubblesGame().scene());
    // Decided here and used in onWindowAddToScene: the craft window is meant for a game already
    // under way that had no product at the opening. A product finished in between doesn't count as
    // a missing one.
    asksForCraft_ = bubblesGame().isPlayState() && !bubblesGame().craftItem();
    // The callback holds this window, so onWindowRemoveFromScene has to take it off the timer
    // again.
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] {
        showDayTime();
        showCraftTime();
    });
}

// He may have burst some bubbles since, and finished the product with them; or he leaves already.
void BubblesWindow::onWindowAddToScene() {
    if (isClosing()) return;
    if (asksForCraft_) bubblesGame().showCraftWindow();
    bubblesGame().checkStartGame();
}

void BubblesWindow::closeWindow(const Ref<IJXObject>& caller) {
    pointArrow_.reset();
    // The choosing state is kept by the game, not the window, and would otherwise still be on at
    // the next opening.
    bubblesGame().takeUniversalBall(false);
    AdUIWindow::closeWindow(caller);
}

void BubblesWindow::onWindowRemoveFromScene() {
    GlobalCountDownTimer::instance().removeMeFromTick(this);
    // Lets the next opening point out a first move again, if the player still has no points.
    hasShownFirstMove_ = false;
}

void BubblesWindow::onRefreshWindow() {
    // Comes before everything else, so nothing is drawn from a day that is being replaced.
    if (bubblesGame().isDailyRefreshState()) return closeWindow();
    getTextField("CoinsCount")->setText(NumberHelper::formatToShortForm(player().miniGameBubblesPoints));
    showDayTime();
    showCraft();
    showBoosts();
    lives_.show(player().miniGameBubblesLives, static_cast<int>(BubblesGameManager::maxLives()));
    showFirstMove();
    AdUIWindow::onRefreshWindow();
}

void BubblesWindow::showDayTime() {
    getTextField("RefreshTimeText")->setText(timeToNewDay(bubblesGame().day().evalSecondsToFinish()));
}

// ---- The product ----

void BubblesWindow::showCraft() {
    const FactorySlotItem* craft = bubblesGame().craftItem();
    getTextField("TakeCraftText")->setText(localized(craft ? "BubblesBoostCraft" : "BubblesTakeCraft"));
    getChild("NoCraftIcon")->setActive(!craft);
    for (const char* name : {"ItemNameText", "CraftIconBack", "CraftTimeText"})
        getChild(name)->setActive(craft != nullptr);
    if (!craft) return;
    getTextField("ItemNameText")->setText(craft->description());
    craftImage_.show(craft->iconBundleUrl(), getChild("CraftIcon"));
    // Stays last, because it may clear the very product that craft points to.
    showCraftTime();
}

// Called by refreshes and by the timer. While time is left it just rewrites the countdown; at 0 or
// below it reports the product as finished and takes it from the game. From then on there is no
// product and the method returns at once, so the message isn't repeated at each tick.
void BubblesWindow::showCraftTime() {
    const FactorySlotItem* craft = bubblesGame().craftItem();
    if (!craft) return;
    if (const int64_t left = craft->finishStatusTime(); left > 0)
        return getTextField("CraftTimeText")->setText(Date::getFormattedTimeTickString(left));
    // The description must be read before the product is cleared on the next line.
    MessageBoxUtil::showMessage(localized("BubblesCompliteCraftText") + " " + craft->description());
    bubblesGame().setCraftItem(nullptr);
}

// ---- The boosts ----

void BubblesWindow::showBoosts() {
    // A stock of 0 shows the mark and hides the number; a stock of 3 hides the mark and shows "3".
    const auto show = [this](const char* mark, const char* text, int64_t stock) {
        getChild(mark)->setActive(stock < 1);
        getChild(text)->setActive(stock > 0);
        getTextField(text)->setText(std::to_string(stock));
    };
    show("AddReshuffle", "ReshuffleCountText", player().miniGameBubblesReshuffle);
    show("AddUniversalBall", "UniversalBallCountText", player().miniGameBubblesUniversalBall);
    show("AddStep", "StepBackCountText", player().miniGameBubblesStepBack);
    // During the choice the cancel button and its text replace the ball and its counter.
    const bool isChoosing = bubblesGame().isUniversalBall();
    getChild("UniversalBallCounter")->setActive(!isChoosing);
    getChild("UniversalBallAnchor")->setActive(!isChoosing);
    getChild("CancelUniversalBallText")->setActive(isChoosing);
    getChild("CancelUniversalBallButton")->setActive(isChoosing);
    // Only the picture turns grey; the button still takes taps and passes them to the game.
    if (bubblesGame().canUseStepBack())
        stepBack_.view()->deleteGreyFilter();
    else
        stepBack_.view()->applyGreyFilter();
}

void BubblesWindow::useReshuffle() {
    // The arrow points at one particular bubble, which the reshuffle may move.
    pointArrow_.reset();
    bubblesGame().useReshuffle();
    cancelUniversalBall();
}

// Only switches the choice on in the game; showBoosts reads it back through isUniversalBall.
void BubblesWindow::useUniversalBall() {
    bubblesGame().takeUniversalBall(true);
}

void BubblesWindow::cancelUniversalBall() {
    bubblesGame().takeUniversalBall(false);
}

void BubblesWindow::useStepBack() {
    // Cancelled first, so that the step back doesn't run with a choice still open.
    cancelUniversalBall();
    bubblesGame().useStepBack();
}

// ---- Other windows ----

void BubblesWindow::openRates() {
    // As in the two methods below, a tap outside a running game does nothing, and a window that
    // does open ends the choice of a ball.
    if (!bubblesGame().isPlayState()) return;
    bubblesGame().showTopWindow();
    cancelUniversalBall();
}

void BubblesWindow::openHelp() {
    if (!bubblesGame().isPlayState()) return;
    bubblesGame().showHelpAndCombWindow();
    cancelUniversalBall();
}

void BubblesWindow::openCraft() {
    if (!bubblesGame().isPlayState()) return;
    bubblesGame().showCraftWindow();
    cancelUniversalBall();
}

// ---- The first move ----

// Whoever has never won a point is shown a group, once the bubbles lie still.
void BubblesWindow::showFirstMove() {
    if (player().miniGameBubblesPoints > 0) return pointArrow_.reset();
    // The order matters: the flag is set only if a game is being played, so a refresh before the
    // start doesn't use up the one showing.
    if (!bubblesGame().isPlayState() || std::exchange(hasShownFirstMove_, true)) return;
    constexpr float untilTheyLieStill = 2;
    // whileAlive keeps the callback from running on a window that has been destroyed during the
    // delay.
    TimerHelper::setTimeout(whileAlive(this,
                                       [this] {
                                           // Two seconds have passed, so the window may be closed,
                                           // the game over or the first points won; all of it is
                                           // checked again.
                                           if (!isOpened() || !bubblesGame().isPlayState()) return;
                                           const auto group = bubblesGame().spriteFieldManager()->foundComb();
                                           // At least two bubbles are needed, because the arrow
                                           // points at the second, group[1].
                                           if (group.size() < 2 || player().miniGameBubblesPoints > 0) return;
                                           pointArrow_ = std::make_unique<PointArrow>();
                                           pointArrow_->showOnToDisplayElement(group[1]->ui()->view,
                                                                               AlignPointArrow::Left,
                                                                               {.parent = loadedView()});
                                       }),
                            untilTheyLieStill);
}

}  // namespace wrenholt
