/*
 * Wires the buttons straight to the game manager and redraws itself from the manager's status at
 * each refresh. One refresh picks the face, either the menu of levels or the board, and the board
 * is then set for play or for pause. The timer and the speech bubble are helpers that are attached
 * once and then driven by these faces. Ticks and countdown are let go when the window leaves the
 * scene.
 */
#include "minigames/doubles/windows/doubles_window.h"

#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "minigames/board/mini_game_texts.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/game_user.h"
#include "ui/windows/season_decorations.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using Doubles = DoublesGameManager;
using Status = DoublesGameStatus;
using X = ElementHorizontalPosition;
using Y = ElementVerticalPosition;

DoublesWindow::DoublesWindow() : AdUIWindow({.resourcePath = "windows/QZDoublesWindow.json"}) {
    canShowAdBanner = false;
    preserveBannerForWindows = {std::string(Windows::MessageWindow)};
}

// ---- Its elements ----

void DoublesWindow::initWindowResources() {
    Doubles& doubles = Doubles::instance();
    const HintSettings atOnce{Align::UpperLeft}, later{Align::UpperLeft, 1};
    setTooltip(setupButton("TopButton", &DoublesWindow::showTop),
               localized("uiRatingCoinsTopMessageMotivation"), atOnce);
    ButtonHelper::setupButton(getChild("HelpButton"), this, &Doubles::showTutorialWindow);
    setTooltip(getChild("HelpButton"), localized("support"), atOnce);
    setTooltip(setupButton("CloseButton", &DoublesWindow::closeWindowHandler), localized("btnClose"), atOnce);
    // Both get the same tooltip, as showMoreTime has just one of the two on show at a time.
    for (const char* name : {"BuyTimeButton", "BuyTimeVideoButton"})
        setTooltip(getChild(name), localized("btnBuyTimeMiniGameTooltip"), later);
    ButtonHelper::setupButton(getChild("BuyTimeVideoButton"), &doubles, &Doubles::buyTimeByVideo,
                              localized("admob_bonus_text"));
    ButtonHelper::setupButton(getChild("FirstBoosterButton"), &doubles, &Doubles::useTip);
    ButtonHelper::setupButton(getChild("SecondBoosterButton"), &doubles, &Doubles::switchPause);
    // Pause and resume share one handler, which switches between the two.
    ButtonHelper::setupButton(getChild("ResumeButton"), &doubles, &Doubles::switchPause,
                              localized("unpauseButtonText"));
    videoIcon_.show(SeasonsManager::instance().giveCorrectVideoIconPath(), getChild("VideoIcon"), {59, 52});
    setItemTooltip(getChild("LivesIcon"), ItemMeta::orNone(itemNamed(ResourceNames::MINI_GAME_DOUBLE_LIVE)),
                   later);
    setItemTooltip(getChild("ExpRateIcon"),
                   ItemMeta::orNone(itemNamed(ResourceNames::MINI_GAME_DOUBLE_POINTS)), later);
    getTextField("GameDescriptionTextLabel")->setText(localized("DoublesGameDescriptionText"));
    getTextField("TimeToDayUpdateHintLabel")->setText(localized("DoublesWillBeRefreshed"));

    timer_.attach(getChild("LevelTimer"), getTextField("TimerCounter"));
    levelsPanel_.attachPanel(getChild("LevelsAnchor"));
    levelsPanel_.attachArrows(getChild("LeftArrowButton"), getChild("RightArrowButton"));
    // The board belongs to the manager and is only hung in here. Scaling this anchor in fitField
    // therefore scales the whole board.
    getChild("GameFieldAnchor")->addChild(doubles.scene());
    word_.attach(getChild("MessageBubble"));
    // A click on a cell sends the bubble away, and a failed removal may bring it up. The word
    // itself decides whether it is due.
    doubles.onCellClick.add(&word_, &DoublesWord::fadeOut);
    doubles.onDeleteCellsFail.add(&word_, &DoublesWord::trySay);

    for (const char* face : {"GameWindow", "TopTimerPanel", "LevelsWindow"})  // until one is called for
        getChild(face)->setActive(false);

    arrows_.pinArrows(getChild("LeftArrow"), getChild("RightArrow"), loadedView());
    for (const auto& [name, side] : {std::pair{"TopLeftPanel", X::LeftCorner},
                                     {"TopRightPanel", X::RightCorner},
                                     {"VuzuvuPanel", X::LeftCorner}})
        panelPins_.pin(getChild(name), loadedView(), side, Y::TopCorner);
}

void DoublesWindow::alignWindowPosition() {
    AdUIWindow::alignWindowPosition();
    // The lines below need the children and pins that initWindowResources sets up, so before that
    // only the base class aligns.
    if (!isInitialized()) return;
    UiLayoutHelper::stretchElementToScreenSize(getChild("Background"));
    panelPins_.alignInSafeArea();
    // Only the horizontal place is pinned to the edge; the height stays as the layout has it.
    UiLayoutHelper::alignInSafeArea(getChild("BoostersRightPanel"), X::RightCorner, Y::NotChange, {0, 0});
    arrows_.align();
    alignSeasonDecorations(loadedView());
    // Taken last, since the icon sits in a part that the lines above may have moved. The manager
    // keeps a plain position, so it has to be renewed at each alignment.
    Doubles::instance().expRateDropPosition = getChild("ExpRateIcon")->getWorldPosition();
}

void DoublesWindow::showTop() {
    Doubles::instance().showTopWindow();
}

// ---- Its faces ----

void DoublesWindow::onRefreshWindow() {
    // The status may be missing, and that counts as the menu. A daily update closes the window
    // instead of drawing anything.
    const std::optional<Status> status = Doubles::instance().gameStatus();
    if (status == Status::DailyUpdate) return closeWindow();
    const bool isMenu = status == Status::LevelsMenu || !status;
    const bool isGame = status == Status::Playing || status == Status::InPause;
    // In other states nothing is touched, not even the counters, so the last face remains.
    if (!isMenu && !isGame) return;  // what it shows stays until that is over
    setCommonGameState();
    for (const char* name : {"GameWindow", "TopTimerPanel"})
        getChild(name)->setActive(isGame);
    getChild("LevelsWindow")->setActive(isMenu);
    if (isMenu) return setLevelsMenuGameState();
    // The board is fitted before the play or pause state is set, and at each refresh, because
    // levels may differ in their number of cells.
    fitField();
    updateBoosterCounters();
    status == Status::Playing ? setPlayGameState() : setPauseGameState();
}

void DoublesWindow::setCommonGameState() {
    getTextField("LivesCounter")->setText(std::to_string(player().miniGameDoublesLives));
    getTextField("ExpRateCounter")->setText(NumberHelper::formatToShortForm(player().miniGameDoublesPoints));
}

void DoublesWindow::setLevelsMenuGameState() {
    // Hidden at once and not faded, as the board it speaks about is already gone from view.
    word_.hide();
    levelsPanel_.show(DoublesLevelItemData::getLevelsData());
    // Showing the time right away keeps the label from standing empty or stale until the first
    // tick. The subscription isn't ended by starting a level, only by onWindowRemoveFromScene.
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { showDayTime(); });
    showDayTime();
}

void DoublesWindow::showDayTime() {
    getTextField("TimeToDayUpdateCounter")
        ->setText(timeToNewDay(Doubles::instance().day().evalSecondsToFinish()));
}

// Small boards are shown larger.
void DoublesWindow::fitField() {
    const DoublesMiniFieldManager* field = Doubles::instance().spriteFieldManager();
    // Without a board there is nothing to measure, and the anchor keeps its scale.
    if (!field) return;
    constexpr float width = 1240, height = 770, border = 50, largest = 1.6f;
    const Size& cell = field->look().cell;
    // The tightest limit wins. Ten by six cells of 100 give 1240/1050 = 1.18 and 770/650 = 1.185,
    // so 1.18. Four by four would give 1.71 by height, which is cut to 1.6.
    const float scale =
        std::min({width / (static_cast<float>(field->cellsInRow()) * cell.width + border),
                  height / (static_cast<float>(field->cellsInColumn()) * cell.height + border), largest});
    getChild("GameFieldAnchor")->setScale(scale, scale, 1);
}

// Undoes each thing that setPauseGameState shows or hides, so the two can follow each other in
// either order.
void DoublesWindow::setPlayGameState() {
    getChild("PausePopup")->setActive(false);
    getChild("AddTimePanel")->setActive(true);
    showMoreTime();
    // Runs at each refresh during play, which also brings back the bar's range after a pause had
    // set it to 0 to 100.
    timer_.run();
}

// For a video, or while none would count, for diamonds.
void DoublesWindow::showMoreTime() {
    Doubles& doubles = Doubles::instance();
    const RewardedVideoManager& videos = RewardedVideoManager::instance();
    // The advert needs three things: one that is ready and allowed, the delay since the last being
    // over, and a game that may stop for it now. If one fails, the diamond button takes its place.
    const bool hasVideo = videos.isAnyInterstitialAdvAvailableAndConfigAllows(Doubles::isVideoEnable()) &&
                          videos.isDelayOver() && doubles.mayPauseForAdvert();
    getChild("BuyTimeVideoButton")->setActive(hasVideo);
    getChild("BuyTimeButton")->setActive(!hasVideo);
    getTextField("TimeBonusLabel")
        ->setText(fmt::format("+{}{}", Doubles::BUY_TIME_SECONDS_COUNT, localized("s")));
    // Set up anew at each refresh so that the button carries the present price, even while it is
    // hidden.
    ButtonHelper::setupPremiumButton(getChild("BuyTimeButton"), &doubles, &Doubles::buyTime,
                                     static_cast<float>(Doubles::buyTimeCost()), {65, 65});
}

void DoublesWindow::setPauseGameState() {
    timer_.pause();
    word_.hide();
    getChild("AddTimePanel")->setActive(false);
    getChild("PausePopup")->setActive(true);
}

void DoublesWindow::updateBoosterCounters() {
    const ItemMeta& tip = ItemMeta::orNone(itemNamed(ResourceNames::MINI_GAME_DOUBLE_TIP));
    // The tip's picture comes from its item, while the pause has a fixed one from the interface
    // pictures.
    setBooster("FirstBoosterButton", tip, ResourcePaths::getItemBundleSpecificUrl(tip.iconName),
               player().miniGameDoublesTips);
    setBooster("SecondBoosterButton", ItemMeta::orNone(itemNamed(ResourceNames::MINI_GAME_DOUBLE_PAUSE)),
               ResourcePaths::getGuiUrl("gui_items_pack4/minigame_icon_freeze.png"),
               player().miniGameDoublesPauses);
}

void DoublesWindow::setBooster(std::string_view name, const ItemMeta& item, const std::string& icon,
                               int64_t count) {
    const Ref<IJXObject> button = getChild(name);
    // Both boosters are off during a pause, so the way back is ResumeButton, which calls the same
    // switchPause.
    button->setEnable(!Doubles::instance().isPauseState());
    ButtonHelper::setupButtonImage(button, icon, {180, 180});
    // A count of 0 changes only the colours. The button stays enabled during play, so a press
    // still reaches the manager.
    ButtonHelper::setupButtonLabel(button, std::to_string(count), ButtonHelper::DEFAULT_LABEL_NAME_FIELD,
                                   count > 0 ? "#0BA9C5" : "#713118", count > 0 ? "#FDF4D6" : "#853d10");
    setItemTooltip(button, item, {Align::UpperLeft, 1});
}

void DoublesWindow::onWindowRemoveFromScene() {
    // The countdown and the daily tick come from objects that outlast this window, so both are
    // ended here.
    timer_.stop();
    GlobalCountDownTimer::instance().removeMeFromTick(this);
    word_.hide();
}

}  // namespace wrenholt
