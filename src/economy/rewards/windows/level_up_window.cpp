/*
 * Shows the new level in stages: the star drops in, then come the numbers, the body with its
 * buttons, and the turning rays, each stage starting the next when its tween ends.
 * initWindowResources() notes the resting heights once, initBeforeShow() hides the parts again for
 * every showing, and onRefreshWindow() fills the lists. Removal from the scene stops the chain and
 * queues the level's command, whichever button closed the window.
 */
#include "economy/rewards/windows/level_up_window.h"

#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/rewards/windows/level_up_celebration.h"
#include "economy/rewards/windows/reward_window.h"
#include "guidance/notifications/notify_manager.h"
#include "guidance/notifications/windows/share_buttons.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "tessel/data/unicode.h"
#include "ui/effects/turning_rays.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {
namespace {

// The number and its shadow are separate texts and must be set, hidden and shown together.
constexpr const char* levelTexts[] = {"LevelCountText", "ShadowLevelCountText"};
// The body of the window, and from how far above its place each part slides in.
constexpr std::pair<const char*, float> bodyParts[] = {{"BlueEffect", 100},
                                                       {"RewardListBackgroundImage", 100},
                                                       {"NewItemsAnimationContainer", -100},
                                                       {"ContinueButton", -100},
                                                       {"VideoButton", -100}};
// This curve overshoots a little at both ends, which gives the parts their bounce.
constexpr EaseType swing = EaseType::easeInOutBack;

int playerLevel() {
    return UserManager::instance().player()->level;
}

}  // namespace

LevelUpWindow::LevelUpWindow()
    : UIWindow({.resourcePath = "windows/QZLevelUpWindow.json",
                .soundOpen = Sounds::none,
                .needPlaySoundClose = false,
                .needHideOtherWindowsOnShow = true}) {}

void LevelUpWindow::initWindowResources() {
    LocalizationManager& text = *GameContext::text;
    getTextField("NewLevelText")->setText(tessel::upperCase(text.get("msgTransLevelUp")));
    getTextField("NowAvailableText")->setText(text.get("levelUpItemsAvailable"));

    closePin_.pin(setupButton("CloseButton", &LevelUpWindow::closeWindowHandler, {}, {.sound = Sounds::none}),
                  loadedView(), ElementHorizontalPosition::RightCorner, ElementVerticalPosition::TopCorner);
    continueButton_ = getChild("ContinueButton");
    videoButton_ = setupButton("VideoButton", &LevelUpWindow::watchVideo, text.get("admob_bonus_text"));
    videoIconImage_.show(SeasonsManager::instance().giveCorrectVideoIconPath(), getChild("VideoIconAnchor"),
                         {130, 114});

    accessItemsPanel_.attachPanel(getChild("NowAvailableListAnchor"));
    accessItemsPanel_.attachArrows(getChild("NowAvailableListLeftArrow"),
                                   getChild("NowAvailableListRightArrow"));
    rewardPanel_.attachPanel(getChild("RewardListAnchor"));
    rewardPanel_.attachArrows(getChild("RewardListLeftArrow"), getChild("RewardListRightArrow"));

    // Read here, before any animation has moved the parts. Later their heights may be those of a
    // tween, and every slide needs the true place to end at.
    restingY_.set("Star", getChild("Star")->y());
    for (const auto& [name, distance] : bodyParts)
        restingY_.set(name, getChild(name)->y());
}

void LevelUpWindow::initBeforeShow() {
    // Set up before each showing, since whether sharing is possible decides both the label and
    // what the button does.
    if (canShare(WallPostNames::LEVEL_UP))
        setupButton("ContinueButton", &LevelUpWindow::shareAndClose,
                    GameContext::apiManager->social()->shareText());
    else
        setupButton("ContinueButton", &LevelUpWindow::closeWindowHandler,
                    GameContext::text->get("btnContinue"));
    // The player's own level rises only with the command that is queued at the end, so the number
    // to celebrate is one higher.
    newLevel_ = playerLevel() + 1;
    for (const char* name : levelTexts) {
        getTextField(name)->setText(std::to_string(newLevel_));
        getChild(name)->setActive(false);
    }
    // Covers the star and all body parts, as both are in the map. "Effect" only fades and has no
    // resting height, so it is hidden on its own.
    for (const auto& [name, y] : restingY_)
        getChild(name)->setActive(false);
    getChild("Effect")->setActive(false);
    accessItemsPanel_.resetPage();
    rewardPanel_.resetPage();
}

void LevelUpWindow::onRefreshWindow() {
    accessItemsPanel_.show(LevelUpAccessIconData::ofLevel(newLevel_));
    // A level that brings nothing to announce hides the whole list panel, not just its items.
    getChild("NowAvailableListPanel")->setActive(!accessItemsPanel_.itemsData().empty());
    // Rewards are looked up by the level being left: for new level 8 that is 7.
    rewardPanel_.show(rewardLines(LevelUpManager::instance().rewards(newLevel_ - 1)));
}

void LevelUpWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    closePin_.align();
    UiLayoutHelper::alignElementPosition(getChild("NowAvailableListPanel"), ElementHorizontalPosition::Center,
                                         ElementVerticalPosition::BottomCorner);
}

// ---- It comes ----

void LevelUpWindow::onWindowAddToScene() {
    GameContext::sound->playSound(Sounds::levelUpSound);
    JXTween::to(windowRoot(), 0.3f).alpha(0, 1);
    // Set by hand so that the window can't flash up in full before the tween's first step.
    windowRoot()->setAlpha(0);

    const Ref<IJXObject> star = getChild("Star");
    const auto above = static_cast<float>(GameContext::resolutionProvider->screenScaleHeight());
    // The star is put above the screen before it is switched on, or it would be seen at its
    // resting place first.
    star->setY(above);
    star->setActive(true);
    // Drops and grows at once for a second; only its end lets the number appear.
    JXTween::to(star, 1).y(above, restingY_.at("Star"), swing).scale(0, 1, swing).onComplete([this] {
        showLevel();
    });
}

void LevelUpWindow::showLevel() {
    for (const char* name : levelTexts) {
        const Ref<IJXObject> text = getChild(name);
        text->setAlpha(0);
        text->setActive(true);
        JXTween::to(text, 0.5f).scale(0, 1, swing).alpha(0, 1, swing);
    }
    // Tweens nothing and serves as a delay of half a second. Being bound to the window, it ends
    // with killAllOf(this), and the next stage then doesn't come.
    JXTween::to(this, 0.5f).onComplete([this] { showBody(); });
}

void LevelUpWindow::showBody() {
    // He may have had it, and have restarted before he went on.
    const RewardedVideoManager& videos = RewardedVideoManager::instance();
    const bool hasVideo =
        videos.isAnyAdvAvailableAndConfigAllows(LevelUpManager::instance().isVideoEnable()) &&
        videos.wouldCount("level_up");
    // Sets only the horizontal places. The loop below moves the parts vertically, so the two don't
    // disturb each other.
    placeButtons(hasVideo);
    for (const auto& [name, distance] : bodyParts) {
        const Ref<IJXObject> part = getChild(name);
        const float y = restingY_.at(name);
        part->setAlpha(0);
        part->setActive(true);
        // With a resting height of 200, a distance of 100 slides a part down from 300, and -100
        // lifts it from 100.
        JXTween::to(part, 0.5f).alpha(0, 1).y(y + distance, y, swing);
    }
    // Has to follow the loop, which switches on every body part, the video button included.
    videoButton_->setActive(hasVideo);
    JXTween::to(this, 0.5f).onComplete([this] { showRays(); });
}

// Side by side, or the one in the middle.
void LevelUpWindow::placeButtons(bool hasVideo) {
    constexpr float gap = 30;
    // Each button is shifted by half of the other's width plus half the gap, which centres the
    // pair. With widths of 200 for continue and 240 for video, video lies at -115 and continue at
    // 135: together they reach from -235 to 235 with 30 between them.
    videoButton_->setX(-(continueButton_->width() + gap) / 2);
    continueButton_->setX(hasVideo ? (videoButton_->width() + gap) / 2 : 0);
}

void LevelUpWindow::showRays() {
    const Ref<IJXObject> rays = getChild("Effect");
    rays->setAlpha(0);
    rays->setActive(true);
    // The turning starts while the rays are still invisible, so they are already in motion as they
    // fade in.
    turnRays(rays);
    JXTween::to(rays, 0.5f).alpha(0, 1);
}

// ---- It goes ----

void LevelUpWindow::shareAndClose() {
    NotifyManager::instance().sendGameRequest(WallPostNames::LEVEL_UP, {.param = {{"level", playerLevel()}}});
    closeWindow();
}

// The video brings its reward by itself, and is offered only once.
void LevelUpWindow::watchVideo() {
    // The window may be closed before the video ends, so the callback is bound to its life. It
    // hides the button and moves the other to the middle.
    const auto goOn = whileAlive(this, [this] {
        videoButton_->setActive(false);
        placeButtons(false);
    });
    // The same callback is given twice, so the offer goes away whichever of the two outcomes is
    // reported.
    RewardedVideoManager::instance().viewAd("level_up", goOn, goOn);
}

void LevelUpWindow::onWindowRemoveFromScene() {
    // Stops the delays between the stages, which would otherwise go on to show parts of a window
    // that has left the scene.
    JXTween::killAllOf(this);
    for (const char* name : {"Star", "Effect"})
        JXTween::killAllOf(getChild(name));
    // The reward panel supplies the places from which the rewards fly, so it is asked while its
    // icons are still there.
    LevelUpCelebration::acceptLevel(rewardPanel_.completeVisualParams());
    LevelUpCelebration::playEffect();
}

}  // namespace wrenholt
