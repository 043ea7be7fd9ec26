/*
 * Holds what the two combinations games share and decides which window the player sees. The level,
 * the number of starts, the lives and the buffs are loaded and saved here, while each game loads
 * its own status and board. Opening a game first makes it the current one, then leads to the level
 * notice, the waiting reward or the board, and from the board to the tutorial or the offer of a
 * start. A special game that isn't finished can hold the player back until he plays on or takes
 * its reward.
 */
#include "minigames/combinations/combinations_game_manager.h"

#include "core/commands/actions_queue.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "minigames/board/mini_game_texts.h"
#include "minigames/combinations/combinations_buffs.h"
#include "platform/users/game_user.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// ---- What the server tells ----

void CombinationsGameManager::loadState(const GameAction& action) {
    if (const Json data = action.xml.findElement("combinations_game_data").get<Json>("value");
        data.exists()) {
        // Read before the games below, because a new board takes its size from the settings of
        // this level.
        level = data["lvl"].asInt();
        if (const Json resources = data["res"]; resources.exists()) {
            numberStart = resources["nsa"].asInt();
            player().miniGameCombinationsLives = resources["lvs"].asLong();
            // Going through the table by member pointer keeps loading and saving in step: a buff
            // added there is handled in both.
            for (const CombinationsBuff& buff : COMBINATIONS_BUFFS)
                this->*buff.quantity = resources[buff.attribute].asLong();
        }
    }
    for (CombinationsGame* game : {&normal_, &special_}) {
        const std::string element = fmt::format("combinations_game_type{}", static_cast<int>(game->type));
        const Json data = action.xml.findElement(element + "_data").get<Json>("value");
        const Json pieces = action.xml.findElement(element + "_field").get<Json>("value");
        // A game that the answer doesn't mention stays untouched. Data without pieces is still
        // passed on, and the game then keeps the board it has.
        if (data.exists()) game->loadState(data, pieces);
    }
}

void CombinationsGameManager::saveState(XmlElement& element) const {
    Json resources = Json::object({{"nsa", numberStart}, {"lvs", player().miniGameCombinationsLives}});
    for (const CombinationsBuff& buff : COMBINATIONS_BUFFS)
        resources.set(buff.attribute, this->*buff.quantity);
    element.setAttribute("value", Json::object({{"lvl", level}, {"res", resources}}));
}

const ItemMeta& CombinationsGameManager::gameMeta() {
    return ItemMeta::orNone(itemNamed("combinations_game"));
}

// True when no such command waits in the queue. Both games send theirs for this manager, so a
// waiting command of one counts for the other as well.
bool CombinationsGameManager::objectActionStatus(const ActionsQueue& queue,
                                                 std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// ---- Windows ----

void CombinationsGameManager::openCurrentStateWindow(const ParametersCollection& parameters) {
    // Anything but "special", also a missing type, means the usual game. It has to be set before
    // the checks below ask for the current game.
    currentGameType_ = parameters.get("type") == "special" ? MiniGameType::SPECIAL : MiniGameType::NORMAL;
    if (!current().isEnoughLevelToPlay()) return explainRequiredLevel(current().requiredLevel());
    if (current().status == CombinationsGameStatus::TakeReward) return showFinishWindow();
    WindowProvider::showWindow(Windows::CombinationsWindow);
    // The next window waits until the board's window is open, so that it comes on top of it.
    WindowsManager::instance().doWhenOpened(Windows::CombinationsWindow, this, [this] {
        // Only a player who has neither started a game nor has any points gets the tutorial; all
        // others go straight to the start.
        if (numberStart == 0 && player().miniGameCombinationPoints == 0)
            WindowProvider::showWindow(Windows::CombinationsTutorWindow);
        else
            checkStartGame();
    });
}

void CombinationsGameManager::showHelpWindow() {
    currentGameType_ = MiniGameType::NORMAL;
    WindowProvider::showWindow(Windows::CombinationsHelpWindow);
}

void CombinationsGameManager::showFinishWindow() {
    GameContext::sound->playSound(Sounds::levelUpSound, {.muteMusic = 0.3f});
    WindowProvider::showWindow(Windows::CombinationsFinishWindow);
}

void CombinationsGameManager::checkStartGame() {
    if (current().isPlayed()) return;
    // Lives serve both games. With none left, the player is offered one to buy instead of a start.
    if (player().miniGameCombinationsLives > 0)
        WindowProvider::showWindow(Windows::CombinationStartWindow);
    else
        WindowProvider::showWindow(
            Windows::CombinationsBuyItemsWindow,
            {{"itemName", ResourceNames::MINI_GAME_COMBINATION_LIVE}, {"itemQuantity", 1}});
}

bool CombinationsGameManager::checkGameSpecialInactive() {
    // The special game has a board as long as it is played or its reward waits, so this covers
    // both.
    if (!special_.field) return true;
    currentGameType_ = MiniGameType::SPECIAL;
    MessageBoxUtil::showAsk(
        localized("msgNeedFinishCombinationGame"), localized("uiWallPlayText"),
        [this] {
            openCurrentStateWindow({{"type", "special"}});
        },
        localized("btnTake"), [this] { special_.giveUp(); });
    // Returned at once, before the player answers, so the caller must not go on with what it had
    // planned.
    return false;
}

}  // namespace wrenholt
