// A level while it is played: the player chooses pairs, and has tips, pauses and more time.

#include <fmt/ranges.h>

#include "core/commands/game_action_processor.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/user_manager.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- Pairs ----

void DoublesGameManager::select(MiniObjectBase* piece) {
    // The old mark must go before the choice is replaced, or two pieces would look chosen. A null
    // piece just clears the choice.
    if (selectedObject_) selectedObject_->setSelected(false);
    selectedObject_ = piece;
    if (piece) piece->setSelected(true);
}

// While a command of the game waits for its turn, the board may yet change under the pointer.
void DoublesGameManager::onObjectSelected(MiniObjectBase& piece) {
    if (!isPlayState() || GameActionProcessor::actionsQueue().objectInQueue(this)) return;
    onCellClick.raise();
    if (!piece.isInWorld()) return;
    GameContext::sound->playSound(Sounds::linesTap);
    // Kept apart, because select overwrites selectedObject_ before the first piece is used for the
    // path and the command.
    const tessel::Handle<MiniObjectBase> first = selectedObject_;
    if (!first) return select(&piece);
    // Likeness is decided by the address of the meta, not by its contents. An unlike piece becomes
    // the new first choice, while a like one clears the choice even if no path is found.
    const bool isAlike = &first->meta() == &piece.meta();
    select(isAlike ? nullptr : &piece);
    if (!isAlike) return tell("DoublesCantDeleteMetaReason");
    const DoublesPath path = spriteFieldManager_->checkPath(*first, piece);
    if (path.empty()) {
        tell("DoublesCantDeletePathReason");
        return onDeleteCellsFail.raise();
    }
    // The path runs from the second piece back to the cell beside the first. With pieces at (0,0)
    // and (3,0) and nothing between, it is sent as "3|0,2|0,1|0" with quantity 3. Cells outside
    // the edges give -1 or the board's size.
    std::vector<std::string> cells;
    for (const Point& cell : path)
        cells.push_back(fmt::format("{}|{}", cell.x, cell.y));
    send(Command::DOUBLES_DELETE_CELLS, {{"firstObjectID", first->objectDBID()},
                                         {"x1", first->x()},
                                         {"y1", first->y()},
                                         {"secondObjectID", piece.objectDBID()},
                                         {"x2", piece.x()},
                                         {"y2", piece.y()},
                                         {"path", fmt::format("{}", fmt::join(cells, ","))},
                                         {"quantity", path.size()}});
}

void DoublesGameManager::tell(std::string_view key) {
    GameContext::sound->playSound(Sounds::linesBallMoveFail);
    UIContext::instance().showNotification(localized(key));
}

// ---- Help ----

void DoublesGameManager::useTip() {
    if (!isPlayState() || tipView_) return;
    // A pair already found is used again. The search comes before the check of the tips, so
    // without a pair nothing is sent and no lack of tips is reported.
    if (!tip_) tip_ = spriteFieldManager_->findPair();
    if (tip_ && GameShopUtils::isEnoughMiniGameDoubleTips(1, ShowMessage::yes))
        send(Command::DOUBLES_SHOW_TIPS);
}

void DoublesGameManager::switchPause() {
    // Only the start of a pause needs one in stock; going on is possible with none left.
    if (isPauseState()) return endPause();
    if (!isPlayState()) return;
    if (player().miniGameDoublesPauses > 0) return send(Command::DOUBLES_START_PAUSE);
    WindowProvider::showVuzuvuDialogWindow(localized("notEnoughPause"));
}

void DoublesGameManager::useFreePause(Handler whenPaused) {
    // If no level is in play the command isn't sent, and whenPaused is dropped without being
    // called.
    if (isPlayState())
        send(Command::DOUBLES_START_PAUSE, {{"is_free_pause", 1}},
             {{END_LOCAL_PROCESS_HANDLER, std::move(whenPaused)}});
}

void DoublesGameManager::endPause(Handler whenOver) {
    if (isPauseState())
        send(Command::DOUBLES_END_PAUSE, {}, {{END_LOCAL_PROCESS_HANDLER, std::move(whenOver)}});
}

void DoublesGameManager::buyTime() {
    // The question may stay open while the level ends or is paused, so status and money are
    // checked when the player answers. A no ends the pause if there is one, and otherwise does
    // nothing.
    const auto accept = whileAlive(this, [this] {
        if (isPlayState() && GameShopUtils::isEnoughPremiumCurrency(buyTimeCost(), ShowMessage::yes))
            send(Command::DOUBLES_BUY_TIME);
    });
    MessageBoxUtil::showAsk(localized("msgAreYouSureBuyTime"), localized("btnYes"), accept,
                            localized("btnNo"), whileAlive(this, [this] { endPause(); }));
}

// The level stands still meanwhile. Whoever turns the advert down goes on by himself.
void DoublesGameManager::buyTimeByVideo() {
    // Each step waits for the one before: pause, advert, end of the pause, then the command for
    // more time. That one must come last, as addGameTime changes nothing while the level is
    // paused.
    useFreePause([this] {
        RewardedVideoManager::instance().viewInterstitialAd(
            "time_essence", RewardedVideoManager::WithReward::no,
            [this] { endPause([this] { send(Command::DOUBLES_BUY_TIME_BY_VIDEO); }); },
            [this] { endPause(); });
    });
}

void DoublesGameManager::addGameTime(int64_t seconds) {
    // 30 seconds move the deadline by 33000 ms.
    if (isPlayState()) playTick_.appendToCurrentTick(seconds * 1000 + TIMER_EXTRA_TIME_VALUE);
}

}  // namespace wrenholt
