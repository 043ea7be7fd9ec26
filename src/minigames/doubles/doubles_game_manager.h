// The game in which pairs are connected, a board for each level, against the clock. Where it stands is its
// status; the levels, the lives and the board come from the server, which begins all of them anew each day:
//
//     {"gs": 100, "lvl": 2, "udta": 1800000000, "tta": 1799990000, "res": {"lvs": 4, "hia": 3, "pss": 3}}
#pragma once

#include <memory>
#include <optional>

#include "core/commands/command.h"
#include "core/commands/queued_action_object.h"
#include "core/data/url_variables.h"
#include "core/startup/singleton.h"
#include "core/time/renewal_timer.h"
#include "economy/rewards/resource_requirements.h"
#include "minigames/board/mini_game.h"
#include "minigames/doubles/doubles_field.h"
#include "tessel/base/event.h"

namespace wrenholt {

class XmlElement;

enum class DoublesGameStatus {
    LevelsMenu = 0,
    Playing = 100,
    InPause = 150,
    LevelComplete = 200,      // the rewards wait
    WaitForLevelLoad = 1000,  // for the server's board,
    DailyUpdate = 2000        // and for its new day
};

class DoublesGameManager : public Singleton<DoublesGameManager>,
                           public IQueuedActionObject,
                           public IMiniGameManager,
                           public IMiniGameScene,
                           public tessel::Trackable {
public:
    static constexpr int BUY_TIME_SECONDS_COUNT = 30;
    // Whatever the server's deadlines say, the player has so much more, and for each pair he gains as much.
    static constexpr int64_t TIMER_EXTRA_TIME_VALUE = 3000;

    // A function that runs when a pause has begun or ended, among the client's parameters of these commands.
    static constexpr const char* END_LOCAL_PROCESS_HANDLER = "endLocalProcessHandler";

    DoublesGameManager();
    ~DoublesGameManager() override;

    void loadState(const GameAction& action);
    void saveState(XmlElement& data) const;
    void saveField(XmlElement& data) const;

    // ---- How it stands ----
    std::optional<DoublesGameStatus> gameStatus() const { return gameStatus_; }
    bool isPlayState() const { return gameStatus_ == DoublesGameStatus::Playing; }
    // A level runs, and has time left.
    bool canPlay() const;
    bool isPauseState() const { return gameStatus_ == DoublesGameStatus::InPause; }
    // Whether a video for more time can be offered: the level stands still meanwhile.
    bool mayPauseForAdvert() const;
    bool isWaitTakeRewards() const { return gameStatus_ == DoublesGameStatus::LevelComplete; }
    // How many levels are completed: the index of the one that comes.
    int level() const { return level_; }
    EntityTick& playTick() { return playTick_; }
    const RenewalTimer& day() const { return day_; }
    DoublesMiniFieldManager* spriteFieldManager() const { return spriteFieldManager_.get(); }

    // ---- Its settings, as the player's test group has them ----
    static tessel::Json config();
    static tessel::Json levelConfig(int index) { return config()["levels"][index]; }
    static int maxLevel() { return static_cast<int>(config()["levels"].size()); }
    static int timeForLevel(int index) { return levelConfig(index)["settings"]["timer"].asInt(); }
    static ResourceRequirements rewardsForLevel(int index);
    static const ItemMeta* gameMeta();
    static int64_t buyTimeCost();
    static int64_t maxLives() { return config()["max_lives"].asLong(); }
    static bool isVideoEnable();
    static std::string iconName() { return config()["icon_name"].asText(); }  // in the menu of all games

    // ---- As a mini-game ----
    int requiredLevel() const override { return config()["required_level"].asInt(); }
    void openCurrentStateWindow(const ParametersCollection& parameters = {}) override;
    Ref<IJXObject> scene() override;
    bool isGameFieldActive() const override;
    void onObjectSelected(MiniObjectBase& piece) override;
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- What the player asks for. Each tells him if it can't be ----
    // Offers the level with this index.
    void showStartGameWindow(int index);
    void startGame();
    void takeRewards(ParametersCollection clientParams);
    void useTip();
    void switchPause();
    void buyTime();
    void buyTimeByVideo();
    void showTopWindow() const;
    static void showTutorialWindow();
    // A level that runs gets so much longer, and the usual extra.
    void addGameTime(int64_t seconds);

    // Where the points of a pair fly to, in pixels.
    std::optional<Vec3> expRateDropPosition;
    tessel::Event<> onCellClick;        // before the tap does anything
    tessel::Event<> onDeleteCellsFail;  // two like pieces can't be joined

    // ---- Commands (doubles_commands.cpp) ----
    void processLocalStartGame(GameAction& action);
    void processLocalPlayTick(GameAction& action);
    void processLocalDayTick(GameAction& action);
    void processLocalDeleteCells(GameAction& action);
    void processLocalTakeRewards(GameAction& action);
    void processLocalShowTip(GameAction& action);
    void processLocalStartPause(GameAction& action);
    void processLocalEndPause(GameAction& action);
    void processLocalBuyTime(GameAction& action);
    void processLocalBuyTimeByVideo(GameAction& action);

    // ---- For the server ----
    // With the first level, and no fewer lives, tips and pauses than "new_day" says. Its end is in seconds.
    void beginDay(int64_t end);
    void beginLevel(const tessel::Json& pieces);
    void setLevel(int level);

private:
    using Handler = std::function<void()>;

    static tessel::Json gameDropConfig();

    void read(const tessel::Json& data);
    void readField(const tessel::Json& pieces);
    void makeField();
    void destroyField();

    void send(std::string_view command, URLVariables variables = {}, ParametersCollection clientParams = {});
    void showCompleteLevelWindow() const;
    static void showInterstitial(std::string_view trigger);
    static void tell(std::string_view key);

    void onPlayTick();
    void onDayTick();
    void tryMakeDailyRefresh();

    void select(MiniObjectBase* piece);
    MiniObjectBase* pieceOf(const GameAction& action, std::string_view name) const;
    void payPair(const ItemMeta& item, int cells, GameAction& action) const;
    void lookForMove(GameAction& action);
    void completeLevel(GameAction& action);

    void useFreePause(Handler whenPaused = {});
    void endPause(Handler whenOver = {});

    std::optional<DoublesGameStatus> gameStatus_;
    Ref<IJXObject> refusal_;  // why a level can't be played, while that is seen
    int level_ = 0;
    int64_t pauseStart_ = -1;     // by the client's clock
    int64_t advertPause_ = 0;     // when the last free one began, by the server's
    bool hasLostUnseen_ = false;  // a level's time ran out while the game was closed
    Ref<IJXObject> scene_;
    std::unique_ptr<DoublesMiniFieldManager> spriteFieldManager_;
    tessel::Handle<MiniObjectBase> selectedObject_;
    std::optional<DoublesMiniFieldManager::Pair> tip_;  // the pair that the last look for a move has found
    Ref<IJXObject> tipView_;                            // its line, while it is shown

    RenewalTimer day_{[this] { onDayTick(); }, "DoublesGameManager_dayTick"};
    EntityTick playTick_{[this] { onPlayTick(); }, "DoublesGameManager_playTick"};
};

}  // namespace wrenholt
