// What is seen and heard of a combinations game while its commands run: moves, adverts, and its end. On the
// server there is nobody to see it.

#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

static constexpr float TIME_BEFORE_FINISH_WINDOW = 1;
static constexpr float TIME_BEFORE_FIELD_GOES = 0.5f;

// ---- Its beginning ----

void CombinationsGame::showStart() const {
    if (WindowsManager::exists()) viewInterstitial("combinations_start_game");
}

// False if there is no advert.
bool CombinationsGame::viewInterstitial(std::string_view trigger) const {
    RewardedVideoManager& videos = RewardedVideoManager::instance();
    if (!videos.isAnyInterstitialAdvAvailableAndConfigAllows(isVideoEnable())) return false;
    videos.viewInterstitialAd(trigger, RewardedVideoManager::WithReward::no);
    return true;
}

// ---- A move ----

void CombinationsGame::playSound(const CombinationsMiniFieldManager::Move& move) {
    if (!GameContext::sound) return;
    GameContext::sound->playSound(!move.isChanged       ? Sounds::linesBallMoveFail
                                  : move.merges.empty() ? Sounds::linesBallMove
                                                        : Sounds::linesBallMerge);
}

// They rise from the middle of the board.
void CombinationsGame::letPointsFly(RewardItem& points) {
    if (!WindowsManager::exists()) return;
    if (const UIWindow* window =
            WindowsManager::instance().getOpenedWindowInstance(Windows::CombinationsWindow))
        points.dropParams = DropParams{.startPoint = window->view()->localToGlobal({-13, 0, 0})};
}

// Once in a game.
void CombinationsGame::offerSteps() {
    if (steps != EXTRA_STEPS || isBuyExtraSteps_ || !isGameFieldActive() || !stepsMeta()) return;
    isBuyExtraSteps_ = true;
    WindowProvider::showWindow(Windows::CombinationsBuyItemsWindow,
                               {{"itemName", stepsMeta()->itemName}, {"itemQuantity", EXTRA_STEPS}});
}

// ---- Its end ----

// First the player sees what has become of his pieces.
void CombinationsGame::showEnd() {
    const auto show = [this] {
        if (!field) return;
        for (Piece* piece : field->pieces())
            piece->loadEndMovie();
        afterAMoment([this] {
            viewInterstitial("combinations_finish_game");
            showRewards();
        });
    };
    if (WindowsManager::exists()) field->startMoveAnimation(whileAlive(this, show));
}

// Not before the advert has gone.
void CombinationsGame::showRewards() {
    if (RewardedVideoManager::instance().isInterstitialVideoOpened())
        afterAMoment([this] { showRewards(); });
    else if (status == Status::TakeReward && &currentCombinationsGame() == this)
        CombinationsGameManager::showFinishWindow();
}

void CombinationsGame::afterAMoment(std::function<void()> action) {
    TimerHelper::setTimeout(whileAlive(this, std::move(action)), TIME_BEFORE_FINISH_WINDOW);
}

// Its cells are seen until the windows have gone. Nothing else of it goes on.
void CombinationsGame::clearAway(std::unique_ptr<CombinationsMiniFieldManager> played) {
    played->endAnimations();
    if (played->view())
        TimerHelper::setTimeout([gone = std::shared_ptr(std::move(played))] {}, TIME_BEFORE_FIELD_GOES);
}

void CombinationsGame::showNewDay() {
    if (WindowsManager::exists() && WindowsManager::instance().hasOpenedWindow(Windows::CombinationsWindow))
        WindowProvider::showVuzuvuDialogWindow(localized("dayTimeIsUpText"));
}

}  // namespace wrenholt
