// One of the two combinations games: the usual one, and the special one that items open. Each has a board,
// steps and settings of its own; lives and buffs are the player's, and serve both.
//
// A game costs a life. Each move that changes something takes a step and brings a new piece, and when no step
// is left, or no move, the pieces become the reward. The server deals the board and plays each command by the
// same rules.
#pragma once

#include "core/data/url_variables.h"
#include "core/time/renewal_timer.h"
#include "minigames/combinations/combinations_mini_field_manager.h"
#include "objects/model/item_icon_data.h"

namespace wrenholt {

class GameAction;
struct CombinationsBuff;
struct RewardItem;

enum class MiniGameType { NORMAL = 1, SPECIAL = 2 };

// By the numbers that the server tells. The last two wait for its answer, and players only see `UseBuff`
// while they choose a piece.
enum class CombinationsGameStatus {
    StartGame = 0,
    Playing = 100,
    TakeReward = 200,
    UseBuff = 300,
    WaitForFieldLoad = 1000,
    DailyUpdate = 2000
};

class CombinationsGame final : public tessel::Trackable, public IMiniGameScene {
public:
    using Status = CombinationsGameStatus;
    using Piece = MiniGameCombinationsObjectBase;

    static constexpr int EXTRA_STEPS = 5;

    explicit CombinationsGame(MiniGameType type);

    const MiniGameType type;
    Status status = Status::StartGame;
    int steps = 0;  // that are left
    // While there is a game, or a reward to take.
    std::unique_ptr<CombinationsMiniFieldManager> field;
    RenewalTimer dayTick;

    bool isPlayed() const { return status == Status::Playing || status == Status::UseBuff; }
    // What a new board has, at the player's level in the game.
    void makeField();
    // With no pieces, what is missing stays as it is.
    void loadState(const tessel::Json& data, const tessel::Json& pieces);
    tessel::Json saveState() const;
    tessel::Json saveField() const;

    // ---- Settings ----
    tessel::Json config() const;
    tessel::Json levelConfig() const;
    int requiredLevel() const { return config()["required_level"].asInt(); }
    bool isEnoughLevelToPlay() const;
    bool isVideoEnable() const;
    // The first of the chain, which comes with each move.
    const ItemMeta* spawnObject() const;
    // What a few more steps are sold as, and how much of what they cost after a video.
    const ItemMeta* stepsMeta() const;
    int buyStepsForVideoCost() const { return config()["buy_steps_for_video_cost"].asInt(); }
    const ItemMeta* buyStepsForVideoItem() const;

    // ---- What the player does. Each does nothing unless it is time for it ----
    void startGame();
    void moveGameObjects(std::string_view direction);
    void buySteps(int quantity, bool buyForVideo);
    // The rewards fly as these parameters say.
    void takeRewards(const ParametersCollection& flights);
    // Ends it before its time. The server hears of that when the reward is taken.
    void giveUp();

    // ---- Buffs (combinations_buffs.cpp) ----
    // The key of what the foreman says if it can't be used now, or nothing.
    std::string_view reasonAgainst(const CombinationsBuff& buff) const;
    // Where it takes pieces, the player taps them next.
    void useBuff(const CombinationsBuff& buff);
    void stopUsingBuff();
    // How many he still has to tap; 0 unless a buff waits for them.
    int piecesToChoose() const;
    void onObjectSelected(MiniObjectBase& piece) override;

    // What the pieces on the board are worth, one sum for each item.
    std::vector<RewardData> rewardsData() const;

    // ---- Commands ----
    void processLocalStartGame(GameAction& action);
    void processLocalMoveGameObjects(GameAction& action);
    void processLocalBuySteps(GameAction& action);
    void processLocalTakeRewards(GameAction& action);
    void processLocalDayTick(GameAction& action);
    void processLocalUseBuff(const CombinationsBuff& buff, GameAction& action);

    // ---- For its board ----
    Ref<IJXObject> scene() override;
    bool isGameFieldActive() const override;
    void onSwipe(const Vec2& way) override;

private:
    enum class Undoes { move, buff };
    using Merges = std::vector<CombinationsMiniFieldManager::Merge>;

    void send(std::string_view command, URLVariables variables = {},
              const ParametersCollection& clientParams = {});
    void startAnew();
    void payMerges(const Merges& merges, GameAction& action);
    void spawn(GameAction& action);
    bool isStuck() const;
    void finishGame();
    void setFilterField(bool grey);
    void remember(tessel::Json before, Undoes what);
    void rewind(GameAction& action);

    // ---- What is seen of it (combinations_show.cpp) ----
    void showStart() const;
    bool viewInterstitial(std::string_view trigger) const;
    static void playSound(const CombinationsMiniFieldManager::Move& move);
    static void letPointsFly(RewardItem& points);
    void offerSteps();
    void showEnd();
    void showRewards();
    void afterAMoment(std::function<void()> action);
    static void clearAway(std::unique_ptr<CombinationsMiniFieldManager> played);
    static void showNewDay();

    Ref<IJXObject> scene_;
    // The board before the last change, for the buff that takes it back. Without one there is none.
    tessel::Json previousObjects_;
    bool isMoveRewind_ = false;  // that was a move, whose step comes back
    // What that move has merged, and what others have that he took back. It is paid already, so the same
    // merge pays nothing when it comes again.
    std::vector<const ItemMeta*> lastMerged_, takenBack_;
    bool isBuyExtraSteps_ = false;  // they were offered in this game
    bool isGivenUp_ = false;        // for the server it goes on
    int64_t pointsOnStartGame_ = 0;

    const CombinationsBuff* currentUsingBuff_ = nullptr;  // until the next move
    tessel::Handle<Piece> selectedObject_;                // the first of two
};

}  // namespace wrenholt
