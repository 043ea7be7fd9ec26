/*
 * Shows the current combinations game by putting its scene into the window, with buffs, lives,
 * steps and a day timer around it. Buttons and pictures are set up with the window's resources,
 * the board is put in before showing, and a refresh rereads counts and state from the game, the
 * player and the buffs. Between refreshes a tick handler keeps the timer text going until the
 * window leaves the scene.
 */
#include "minigames/combinations/windows/combinations_window.h"

#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "minigames/board/mini_game_texts.h"
#include "platform/users/game_user.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// The boards outlive the window.
CombinationsWindow::~CombinationsWindow() {
    // A window that was never initialized has no board to detach.
    if (isInitialized()) getChild("GameFieldAnchor")->removeAllChilds();
}

void CombinationsWindow::initWindowResources() {
    ButtonHelper::setupButton(getChild("HelpButton"), this,
                              [] { WindowProvider::showWindow(Windows::CombinationsHelpWindow); });
    setupButton("CloseButton", &CombinationsWindow::closeWindowHandler);
    // Each buff has its image at the same index, and onRefreshWindow relies on that to grey the
    // right picture.
    for (size_t number = 0; number < COMBINATIONS_BUFFS.size(); number++)
        setupBuff(COMBINATIONS_BUFFS[number], buffImages_[number]);
    lives_.attachPanel(getChild("LivesListAnchor"));
    getTextField("TimeToUpdateText")->setText(localized("timeToUpdateText"));

    using X = ElementHorizontalPosition;
    using Y = ElementVerticalPosition;
    pins_.pin(getChild("CloseButton"), loadedView(), X::RightCorner, Y::TopCorner);
    pins_.pin(getChild("HelpButton"), loadedView(), X::LeftCorner, Y::TopCorner);
    pins_.pin(getChild("TopMiddlePanel"), loadedView(), X::Center, Y::TopCorner);
    pins_.pin(getChild("BottomMiddlePanel"), loadedView(), X::Center, Y::BottomCorner);
}

// Each game has a board of its own.
void CombinationsWindow::initBeforeShow() {
    getTextField("TitleText")->setText(CombinationsGameManager::gameMeta().description);
    // Emptied first, so that the board of an earlier showing doesn't stay beside the new one.
    getChild("GameFieldAnchor")->removeAllChilds();
    getChild("GameFieldAnchor")->addChild(currentCombinationsGame().scene());
}

void CombinationsWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    // The pins hold to the edges of the loaded view, so they are aligned after the base class has
    // placed the window.
    pins_.align();
}

void CombinationsWindow::onRefreshWindow() {
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { showDayTime(); });
    // Written at once as well, so that the text needn't wait for the next tick.
    showDayTime();
    for (size_t number = 0; number < COMBINATIONS_BUFFS.size(); number++)
        refreshBuff(COMBINATIONS_BUFFS[number], buffImages_[number]);
    fitField();
    showSteps();
    lives_.show(player().miniGameCombinationsLives, CombinationsGameManager::instance().maxLives());
}

// The screen has room for so many cells of full size between the title, the lives and the buffs.
void CombinationsWindow::fitField() {
    constexpr float rows = 4, columns = 6;
    const CombinationsMiniFieldManager* field = currentCombinationsGame().field.get();
    if (!field) return;
    // The tighter direction decides, and the 1 keeps small boards from being enlarged. With 5 rows
    // and 6 columns the ratios are 0.8 and 1, so the scale is 0.8; with 3 rows and 4 columns it
    // stays 1.
    const float scale = std::min({rows / static_cast<float>(field->cellsInColumn()),
                                  columns / static_cast<float>(field->cellsInRow()), 1.0f});
    getChild("GameFieldAnchor")->setScale(scale, scale, 1);
}

// While a buff waits for pieces, the player is told so in place of his steps.
void CombinationsWindow::showSteps() {
    const CombinationsGame& game = currentCombinationsGame();
    const int pieces = game.piecesToChoose();
    getTextField("StepsQuantityText")
        ->setText(pieces == 1  ? localized("CombinationChoosePiece")
                  : pieces > 1 ? localized("CombinationChoosePieces")
                               : fmt::format("{} {}", localized("stepsText"), game.steps));
}

// The lives of a day that ends in a game come after it.
void CombinationsWindow::showDayTime() {
    getTextField("TimerText")->setText(timeToNewDay(currentCombinationsGame().dayTick.evalSecondsToFinish()));
}

void CombinationsWindow::onWindowRemoveFromScene() {
    // The tick handler captures this window, so it must not stay registered after the window has
    // left.
    GlobalCountDownTimer::instance().removeMeFromTick(this);
    currentCombinationsGame().stopUsingBuff();
}

// ---- Buffs ----

static std::string viewOf(const CombinationsBuff& buff, std::string_view ending) {
    // A viewName of "Bomb" with "BuyButton" gives "BombBuyButton", so the layout has to name its
    // parts by this pattern.
    return fmt::format("{}{}", buff.viewName, ending);
}

void CombinationsWindow::setupBuff(const CombinationsBuff& buff, ImageItem& image) {
    const ItemMeta* item = itemNamed(buff.itemName);
    if (!item) return;
    getTextField(viewOf(buff, "NameText"))->setText(item->description);
    const Ref<IJXObject> anchor = getChild(viewOf(buff, "ImageAnchor"));
    image.show(ResourcePaths::getUrlById(item->id), anchor, {145, 145});
    // Capturing buff by reference holds good because the caller passes elements of
    // COMBINATIONS_BUFFS itself. The quantity is read at the click, so a buff bought later works
    // without a new setup.
    ButtonHelper::setupButton(anchor, this, [&buff] {
        if (buff.held() > 0)
            WindowProvider::showWindow(Windows::CombinationsUseItemWindow, {{"itemName", buff.itemName}});
    });
    ButtonHelper::setupButton(getChild(viewOf(buff, "BuyButton")), this, [&buff] {
        WindowProvider::showWindow(Windows::CombinationsBuyItemsWindow,
                                   {{"itemName", buff.itemName}, {"itemQuantity", 1}});
    });
}

void CombinationsWindow::refreshBuff(const CombinationsBuff& buff, const ImageItem& image) {
    // With none held the picture is grey, the buy button shows and the quantity is hidden; with
    // one or more it is the other way round.
    const bool isHeld = buff.held() > 0;
    isHeld ? image.view()->deleteGreyFilter() : image.view()->applyGreyFilter();
    getChild(viewOf(buff, "BuyButton"))->setActive(!isHeld);
    const Ref<IJXObject> quantity = getChild(viewOf(buff, "QuantityPanel"));
    quantity->setActive(isHeld);
    quantity->getChild<TesselTextFieldJXObject>("NotificationText")->setText(std::to_string(buff.held()));
}

}  // namespace wrenholt
