// Both combinations games: which of them is on the screen, what they share, and the windows around them.
//
//     CombinationsGameManager::instance().openCurrentStateWindow();                        // the usual one
//     CombinationsGameManager::instance().openCurrentStateWindow({{"type", "special"}});
#pragma once

#include "core/commands/queued_action_object.h"
#include "core/startup/singleton.h"
#include "minigames/combinations/combinations_game.h"
#include "ui/windows/windows.h"

namespace wrenholt {

class XmlElement;

class CombinationsGameManager : public Singleton<CombinationsGameManager>,
                                public tessel::Trackable,
                                public IQueuedActionObject,
                                public IMiniGameManager {
public:
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;  // what both games share

    // ---- The games ----
    CombinationsGame& game(MiniGameType type) { return type == MiniGameType::NORMAL ? normal_ : special_; }
    // That of the windows.
    CombinationsGame& current() { return game(currentGameType_); }
    MiniGameType currentGameType() const { return currentGameType_; }
    // Whose item tells its name, and what starting it and its buffs cost.
    static const ItemMeta& gameMeta();

    int requiredLevel() const override { return normal_.requiredLevel(); }
    int maxLives() const { return normal_.config()["max_lives"].asInt(); }

    // The player's buffs
    int64_t miniGameCombinationBuffAlign = 0;
    int64_t miniGameCombinationBuffRewind = 0;
    int64_t miniGameCombinationBuffRenew = 0;
    int64_t miniGameCombinationBuffUpgrade = 0;
    int64_t miniGameCombinationBuffSwap = 0;
    int64_t miniGameCombinationBuffRemove = 0;

    int level = 0;        // which of the settings' "levels" new boards follow
    int numberStart = 0;  // how many games were started

    // ---- Windows ----
    void openCurrentStateWindow(const ParametersCollection& parameters = {}) override;
    void showHelpWindow();  // for the menu, which has the usual game
    static void showFinishWindow();
    // Goes on with the game, or offers what is needed for a new one.
    void checkStartGame();
    // False while the special game is played or its reward waits: the player is asked to finish it.
    bool checkGameSpecialInactive();

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    MiniGameType currentGameType_ = MiniGameType::NORMAL;
    CombinationsGame normal_{MiniGameType::NORMAL};
    CombinationsGame special_{MiniGameType::SPECIAL};
};

inline CombinationsGame& currentCombinationsGame() {
    return CombinationsGameManager::instance().current();
}

}  // namespace wrenholt
