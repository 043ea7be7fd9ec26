/*
 * Runs a level celebration from the first effect to the player's return to his work. start()
 * clears the screen, freezes the world, moves the camera in and sets two delays, one for the
 * cheering and one for the window. From then on a timer watches that the window or its command is
 * under way, and gives the command itself if neither is. end() or complete() must follow to undo
 * the freeze and bring the music back.
 */
#include "economy/rewards/windows/level_up_celebration.h"

#include "core/commands/game_action_processor.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/time/timer_helper.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effects.h"
#include "display/world/world_3d.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/characters/avatar_manager.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_bonus_manager.h"
#include "tessel/platform/input.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// In seconds
constexpr float musicFade = 0.5f;
// Both delays count from start(), so the window comes 2.5 seconds after the cheering begins.
constexpr float cheerDelay = 0.5f;
constexpr float windowDelay = 3;
constexpr float wayBack = 1;

constexpr int towardsPlayer = 45;  // degrees

GameAvatarBase* avatar() {
    return AvatarManager::instance().currentAvatar();
}

bool isOpening(std::string_view window) {
    return std::ranges::count(WindowsManager::instance().openedOrOpeningWindowNames(), window) > 0;
}

void cheer() {
    // start() has stopped the actions already, but others may have begun in the half second since
    // then and would get in the way of the animation.
    GameActionProcessor::instance().stopGameActions();
    if (!avatar()) return;
    avatar()->setRotation(towardsPlayer);
    avatar()->playLevelUpAnimation();
}

}  // namespace

bool LevelUpCelebration::canStart() {
    // The order matters: the instance is asked only once it is known to exist.
    if (!Game::exists() || !Game::instance().hasEstate()) return false;
    if (!UserManager::instance().player()->isSceneOwner()) return false;
    // Either kind of level blocks the other, so two celebrations can't run over each other.
    if (LevelUpManager::instance().isInProcess() || VipManager::instance().isInProcess()) return false;
    return !tessel::Input::instance().held() && !isOpening(Windows::FarmFriendLoaderWindow) &&
           !LocationBonusManager::instance().isGreeting();
}

void LevelUpCelebration::startDue() {
    LevelUpManager::instance().checkOnLevelUp();
    VipManager::instance().checkOnLevelUp();
}

void LevelUpCelebration::start() {
    playEffect();
    GameActionProcessor::instance().stopGameActions();
    WindowsManager::instance().closeAll({std::string(Windows::LoaderWindow)});
    // The window is prepared now, though it is shown only after windowDelay.
    WindowsManager::instance().preinitWindow(std::string(occasion_.window));
    // A tutorial decides for itself what can be tapped.
    if (!TutorManager::instance().tutorIsActive()) {
        GameContext::world3D->actionManager.setDefaultAction();
        setFrozen(true);
        // The lock covers just the wait for the window. The frozen world and hidden panels last
        // longer, until end().
        lock_.emplace();
    }
    GameContext::sound->fadeOutBackgroundMusicVolume(musicFade);
    Tessel3DCameraManager& camera = GameContext::world3D->camera;
    // Must be read before the camera moves, or complete() would lead back to the close-up.
    const Tessel3DCameraManager::View view = camera.currentView();
    const CameraMove closeUp{.whenDrag = CameraDragStrategy::IgnoreDrag,
                             .helpZoomIndex = occasion_.zoomIndex};
    // The view is remembered only if the camera does go to the avatar. Otherwise complete() has no
    // way back to make and leaves the camera alone.
    if (avatar() && camera.centerCameraOnObject(*avatar(), closeUp)) leftView_ = view;
    // Both callbacks are bound to the life of this object, which may be gone before the delays are
    // over.
    TimerHelper::setTimeout(whileAlive(this, [] { cheer(); }), cheerDelay);
    TimerHelper::setTimeout(whileAlive(this, [this] { openLevelUpWindow(); }), windowDelay);
}

void LevelUpCelebration::end() {
    // During a tutorial start() froze nothing, so nothing may be switched on here either. The
    // music was faded in both cases and comes back in both.
    if (isFrozen_) setFrozen(false);
    GameContext::sound->fadeInBackgroundMusicVolume(musicFade);
}

void LevelUpCelebration::complete() {
    if (leftView_)
        GameContext::world3D->camera.returnTo(
            *leftView_, {.seconds = wayBack, .whenDrag = CameraDragStrategy::IgnoreDrag});
    end();
    if (avatar()) avatar()->playLevelUpCompleteAnimation();
}

// Switches the world's input, the three HUD panels and the tooltips together, and notes the state
// for end().
void LevelUpCelebration::setFrozen(bool frozen) {
    using Enabled = World3DController::Enabled;
    isFrozen_ = frozen;
    GameContext::world3D->controller.setEnabledWorld(frozen ? Enabled::no : Enabled::yes, "LevelUp");
    UIContext& ui = UIContext::instance();
    for (HUDPanel* panel : {ui.currentTopHUD, ui.currentRightPanel, ui.currentLeftPanel})
        panel->view()->setActive(!frozen);
    ui.tooltips->setActive(!frozen);
}

void LevelUpCelebration::openLevelUpWindow() {
    // The window has to take taps, so the lock goes before it is shown.
    lock_.reset();
    watch_.onTick.add(this, [this](GameFrameTimer&) { watchWindow(); });
    watch_.start();
    WindowProvider::showWindow(occasion_.window);
}

// The window may fail to load, and its command may be dropped from the queue.
void LevelUpCelebration::watchWindow() {
    // Matches by the occasion's own command, so that a level and a VIP level are told apart in the
    // queue.
    const auto isLevelUp = [this](const GameAction& action) { return action.name() == occasion_.command; };
    // While the window is open or opening, the player decides when to go on. Once it is gone, a
    // queued command is enough; counting it keeps later ticks from adding a second one. If both
    // are missing, the command is given with empty parameters.
    if (!isOpening(occasion_.window) &&
        GameActionProcessor::actionsQueue().countCommandsInQueueByFilter(isLevelUp) == 0)
        occasion_.accept({});
}

void LevelUpCelebration::playEffect() {
    if (avatar())
        VisualEffectManager::instance().playEffectAtObject(VisualEffects::LEVEL_UP_EFFECT, *avatar(), {},
                                                           VisualEffectManager::Sticky::yes);
}

void LevelUpCelebration::acceptLevel(ParametersCollection dropParams) {
    // Sends the level the player has at this moment, which is one below the number that
    // LevelUpWindow shows.
    GameActionProcessor::actionsQueue().enqueueAction(
        Command::LEVEL_UP, {{"level", UserManager::instance().player()->level}, {"withAdsGold", "false"}},
        std::move(dropParams));
}

}  // namespace wrenholt
