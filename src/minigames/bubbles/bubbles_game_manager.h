// The bubbles game. Touching bubbles of one colour burst at a tap, the others close up, and the fewer are
// left at the end, the better is the reward. The points of a move also take as many seconds off a product
// that one of the factories is making.
//
//     start --a life--> playing --no two touch any more--> the reward waits --taken--> start
//
// The server deals the bubbles, and new lives once a day. All else are rules that both sides play: here
// stands what the game knows and shows, in bubbles_move.cpp what a tap on the board brings, and in
// bubbles_commands.cpp what else the player does.
#pragma once

#include <memory>
#include <optional>

#include "core/commands/queued_action_object.h"
#include "core/data/url_variables.h"
#include "core/startup/singleton.h"
#include "core/time/renewal_timer.h"
#include "economy/rewards/resource_requirements.h"
#include "minigames/board/mini_game.h"
#include "minigames/bubbles/bubbles_figures.h"
#include "objects/factories/factory_slot_item.h"
#include "tessel/base/event.h"

namespace wrenholt {

class BubblesMiniFieldManager;
class GameAction;
class MiniGameBubblesObjectBase;
class XmlElement;

enum class BubblesGameStatus {
    StartGame = 0,
    Playing = 100,
    TakeReward = 200,
    WaitForFieldLoad = 1000,
    DailyUpdate = 2000
};

class BubblesGameManager : public Singleton<BubblesGameManager>,
                           public tessel::Trackable,
                           public IMiniGameManager,
                           public IMiniGameScene,
                           public IQueuedActionObject {
public:
    using Json = tessel::Json;

    // The keys of "bubbles_game_data"
    static constexpr const char* INFO_GAME_STATUS_ATTR = "gs";
    static constexpr const char* INFO_LIVES_ATTR = "lvs";
    static constexpr const char* INFO_NUMBER_START_ATTR = "nsa";
    static constexpr const char* INFO_RESHUFFLES_ATTR = "rfs";
    static constexpr const char* INFO_UNIVERSAL_BALLS_ATTR = "ubs";
    static constexpr const char* INFO_STEPS_BACK_ATTR = "stb";
    static constexpr const char* INFO_RESOURCES_ATTR = "res";
    static constexpr const char* INFO_UPDATE_DAY_TIME_ATTR = "udta";
    static constexpr const char* INFO_NEED_OPEN_WINDOW = "nownd";
    static constexpr const char* INFO_MAX_ID = "mxid";
    static constexpr const char* INFO_STEPS_DELETE_CELLS = "sdc";
    static constexpr const char* INFO_COUNT_BUBBLES = "cb";
    static constexpr const char* INFO_CAN_USE_STEP_BACK = "cusb";
    static constexpr const char* INFO_START_POINTS = "sp";
    static constexpr const char* INFO_TAKEN_BACK = "tb";
    static constexpr const char* INFO_EARLIER_BOARD = "eb";

    static constexpr float TIME_BEFORE_AUTO_OPEN_WINDOW = 1.5f;
    static constexpr float TIME_BEFORE_FINISH_WINDOW = 2;
    static constexpr int STEPS_TO_NEW_ROW = 7;

    BubblesGameManager();
    ~BubblesGameManager() override;

    void loadState(const GameAction& action);
    void saveData(XmlElement& element) const;
    void saveField(XmlElement& element) const;

    // ---- Its settings ----
    static Json config();
    static bool enabled() { return config()["enabled"].asBool(); }
    static const ItemMeta* gameMeta();
    static int requiredLevelToPlay() { return config()["required_level"].asInt(); }
    int requiredLevel() const override { return requiredLevelToPlay(); }
    static bool isEnoughLevelToPlay();
    static int64_t maxLives() { return config()["max_lives"].asLong(); }
    static bool isVideoEnable();
    static std::string livesShopItemName() { return config()["lives_shop_item"].asText(); }
    static std::vector<BubblesFigure> figures() {
        return BubblesFigure::readAll(config()["all_combinations"][0]);
    }

    // ---- Where it stands ----
    // Nothing before the first answer of the server.
    std::optional<BubblesGameStatus> gameStatus() const { return gameStatus_; }
    bool isStartState() const { return gameStatus_ == BubblesGameStatus::StartGame; }
    bool isPlayState() const { return gameStatus_ == BubblesGameStatus::Playing; }
    bool isWaitTakeRewards() const { return gameStatus_ == BubblesGameStatus::TakeReward; }
    bool isDailyRefreshState() const { return gameStatus_ == BubblesGameStatus::DailyUpdate; }
    // Null while there is no board.
    BubblesMiniFieldManager* spriteFieldManager() const { return spriteFieldManager_.get(); }
    int stepDeleteCells() const { return stepDeleteCells_; }
    bool canUseStepBack() const { return canUseStepBack_; }
    const RenewalTimer& day() const { return day_; }

    // ---- Its end ----
    int countBubbles() const { return countBubbles_; }
    // From 1 to 3, by the settings; -1 if they know no such number.
    static int bubblesLeftToStars(int bubblesLeft);
    ResourceRequirements currentLevelRewards() const;

    // ---- The product that it speeds up ----
    // Null for none, and once it is ready.
    FactorySlotItem* craftItem() const;
    void setCraftItem(FactorySlotItem* craft);
    tessel::Event<> onBubblesCraftItemChanged;

    // ---- Windows ----
    void openCurrentStateWindow(const ParametersCollection& parameters = {}) override;
    static bool isWindowOpened();
    // Over the game's window, where a game can begin: the question whether to start one.
    void checkStartGame() const;
    static void showHelpAndCombWindow();
    static void showCraftWindow();
    static void showBoostBuyWindow(std::string_view itemName);
    static void showFinishWindow();
    static void showTopWindow();

    // ---- Its board ----
    Ref<IJXObject> scene() override;
    bool isGameFieldActive() const override;
    void onObjectSelected(MiniObjectBase& piece) override;
    void onEmptyCellSelected(const Point& cell) override;

    // ---- What the player does. Each does nothing unless its rule holds (bubbles_commands.cpp) ----
    void startGame();
    void takeRewards(ParametersCollection clientParams);
    void useReshuffle();
    void useStepBack();
    // The next tap makes a universal ball.
    void takeUniversalBall(bool isTaken);
    bool isUniversalBall() const { return isUniversalBall_; }

    void processLocalStartGame(GameAction& action);
    void processLocalDeleteCells(GameAction& action);
    void processLocalUseReshuffle(GameAction& action);
    void processLocalUseUniversalBall(GameAction& action);
    void processLocalUseStepBack(GameAction& action);
    void processLocalTakeRewards(GameAction& action);
    void processLocalDayTick(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- For the server ----
    // The day that ends then. In a new one all lives are back.
    void beginDay(int64_t end);
    void deal(const Json& bubbles);

private:
    using Bubbles = std::vector<MiniGameBubblesObjectBase*>;

    struct Worth {
        int64_t points = 0, seconds = 0;

        Json write() const { return Json::array({points, seconds}); }
        static Worth read(const Json& worth) { return {worth[0].asLong(), worth[1].asLong()}; }
    };
    // The board before its last change, and what that was worth.
    struct Earlier {
        Json bubbles;
        int stepDeleteCells = 0;
        Worth worth = {};
    };

    void readData(const Json& data);
    void readField(const XmlElement& element);
    void loadBoard(const Json& bubbles);
    void leaveDamagedGame();
    static Json level() { return config()["levels"][0]; }

    void send(std::string_view command, URLVariables variables = {});
    // Ends the command if the player lacks what the game's item asks for.
    static void payFor(std::string_view drop, GameAction& action);
    void onDayTick();
    void tryMakeDailyRefresh();
    void useUniversalBall(const MiniGameBubblesObjectBase& bubble);
    void speedUpCraft(const MiniGameBubblesObjectBase& tapped, int64_t worth, GameAction& action);
    static void takeBonuses(const Bubbles& group, const BubblesFigure* figure, GameAction& action);
    void burst(const Bubbles& group, const BubblesFigure* figure);
    static void showBurst(size_t count, const BubblesFigure* figure);
    static void winPoints(int64_t points, const BubblesFigure* figure, GameAction& action);
    void rememberBoard();
    void closeUp();
    void createNewBubblesRow();
    void finishGame(int64_t points, GameAction& action);

    std::optional<BubblesGameStatus> gameStatus_;
    int numberStart_ = 0;  // how many games he has started
    int countBubbles_ = 0;
    int stepDeleteCells_ = 0;  // moves towards the next row
    int maxID_ = 0;
    bool canUseStepBack_ = false;
    int64_t pointsOnStartGame_ = 0;
    std::optional<Earlier> earlier_;
    // Moves that he took back have paid so much already. Those that follow pay only what goes beyond it.
    Worth takenBack_;
    RenewalTimer day_{[this] { onDayTick(); }, "BubblesGameManager_dayTick"};

    bool isUniversalBall_ = false;
    tessel::Handle<FactorySlotItem> craftItem_;
    const ItemMeta* craftProduct_ = nullptr;
    int craftFactoryID_ = -1;
    Ref<IJXObject> scene_;
    std::unique_ptr<BubblesMiniFieldManager> spriteFieldManager_;  // it is shown on the scene
};

inline BubblesGameManager& bubblesGame() {
    return BubblesGameManager::instance();
}

// What a group of so many is worth, in points and in seconds.
int64_t pointsOfBubbles(size_t count);

}  // namespace wrenholt
