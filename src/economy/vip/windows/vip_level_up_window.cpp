/*
 * Stages the celebration of a new level. Before showing, the coming level is noted and the
 * animated parts are hidden; once on the scene they grow in, and the button follows a second
 * later. Removal from the scene stops the animation and gives the command that raises the level,
 * so both buttons lead there through closing.
 */
#include "economy/vip/windows/vip_level_up_window.h"

#include "core/sound/sound_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/vip/vip_manager.h"
#include "platform/users/game_user.h"
#include "ui/effects/turning_rays.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {
namespace {

constexpr const char* growingParts[] = {"new_level_light", "RewardListBackgroundImage"};
constexpr const char* learnMoreButton = "purpl_button_big";
constexpr EaseType swing = EaseType::easeInOutBack;

}  // namespace

// The window's usual animation and opening sound are off because onWindowAddToScene plays its own.
VipLevelUpWindow::VipLevelUpWindow()
    : UIWindow({.resourcePath = "windows/QZVipLevelUpWindow.json",
                .withAnimation = false,
                .soundOpen = Sounds::none,
                .needPlaySoundClose = false,
                .needHideOtherWindowsOnShow = true}) {}

void VipLevelUpWindow::initWindowResources() {
    setupButton("close_button", &VipLevelUpWindow::closeWindowHandler);
    // The height is kept from the layout because showButton moves the button.
    buttonY_ = setupButton(learnMoreButton, &VipLevelUpWindow::learnMore, localized("btnLearnMore"))->y();
    ButtonHelper::setupButtonLabel(getChild("blue_button"), localized("vipShareText"));
    getChild("blue_button")->setActive(false);
    rewardPanel_.attachPanel(getChild("RewardListAnchor"));
    rewardPanel_.attachArrows(getChild("RewardListLeftArrow"), getChild("RewardListRightArrow"));
}

void VipLevelUpWindow::initBeforeShow() {
    // Kept for the refresh, which must go on showing the same rewards even if the player's level
    // changes meanwhile.
    newLevel_ = player().vipLevel + 1;
    const VipLevelItem level = VipManager::instance().getLevelEntity(newLevel_);
    getTextField("new_level_text")->setText(localized("vipLevelUpWindowTitle") + "\n" + level.titleText());
    levelImage_.show(level.iconPath(), getChild("LevelImageAnchor"));
    rewardPanel_.resetPage();
    // A window already open won't run its entry animation again, so hiding the parts now would
    // leave them hidden.
    if (isOpened()) return;
    for (const char* name : growingParts)
        getChild(name)->setActive(false);
    getChild(learnMoreButton)->setActive(false);
}

void VipLevelUpWindow::onRefreshWindow() {
    // Rewards belong to the level being left: on the way from 4 to 5 those of level 4 are shown.
    rewardPanel_.show(rewardLines(itemCounts(VipManager::instance().getVipLevelUpRewards(newLevel_ - 1))));
}

void VipLevelUpWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    if (isInitialized()) UiLayoutHelper::alignAtScreenEdges(getChild("close_button"));
}

void VipLevelUpWindow::onWindowAddToScene() {
    GameContext::sound->playSound(Sounds::levelUpSound, {.muteMusic = settings().muteMusic});
    turnRays(getChild("Effect"));
    for (const char* name : growingParts) {
        const Ref<IJXObject> part = getChild(name);
        // Made transparent before it is activated, so it doesn't flash at full size before the
        // tween begins.
        part->setAlpha(0);
        part->setActive(true);
        JXTween::to(part, 1).scale(0.3f, 1, swing).alpha(0.3f, 1, swing);
    }
    // Serves as a timer of one second. It is bound to the window, so killAllOf(this) on removal
    // keeps showButton from running afterwards.
    JXTween::to(this, 1).onComplete([this] { showButton(); });
}

void VipLevelUpWindow::showButton() {
    const Ref<IJXObject> button = getChild(learnMoreButton);
    // Both ends come from the saved height, so the button lands in the same place at each showing.
    button->setY(buttonY_ - 100);
    button->setActive(true);
    JXTween::to(button, 0.5f).y(button->y(), buttonY_, swing);
}

void VipLevelUpWindow::learnMore() {
    closeWindow();
    VipManager::openHelpWindow();
}

void VipLevelUpWindow::onWindowRemoveFromScene() {
    JXTween::killAllOf(this);
    JXTween::killAllOf(getChild("Effect"));
    VipManager::acceptLevel(rewardPanel_.completeVisualParams());
}

}  // namespace wrenholt
