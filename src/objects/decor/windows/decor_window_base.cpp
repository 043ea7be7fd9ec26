/*
 * Shows one decoration with its picture, description and reward, and either a countdown or the
 * button that collects. The decoration is stored before the window is shown, and later steps look
 * it up again through decor(), which turns null once it is gone. A refresh compares its state with
 * the one in yield_ to choose between waiting and ready, then refills the panels and restarts the
 * countdown. Derived windows supply the layout, the drop, the kind of decoration and its text.
 */
#include "objects/decor/windows/decor_window_base.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/jx_tween.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/buildings/building_base.h"
#include "objects/model/object_commands.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "tessel/data/numbers.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {
namespace {

constexpr std::string_view rays = "RewardAnimatedBackgroundImage";

}  // namespace

// Yield keeps string views, so the texts passed in must outlive the window. String literals do.
DecorWindowBase::DecorWindowBase(std::string resourcePath, const Yield& yield)
    : UIWindow({.resourcePath = std::move(resourcePath), .needPlaySoundClose = false}), yield_(yield) {}

void DecorWindowBase::initWindowResources() {
    getTextField("RewardBonusMultiplierText")->setText("x2");
    getTextField("BonusMultiplierText")->setText("x2");
    getTextField("TakeRewardText")->setText(localized("takeRewardText"));
    getTextField("TimerMotivationText")->setText(localized("timerMotivationText"));
    getTextField("VideoBonusHelpText")->setText(localized("videoBonusHelpText"));
    for (const char* name : {"VideoButtonPanel", "VideoBonusHelpText", "RewardBonusMultiplierText"})
        getChild(name)->setActive(false);

    setupButton("GetRewardBonusButton", &DecorWindowBase::watchBonusVideo);
    setupButton("ImproveButton", &DecorWindowBase::improve, localized("btnImprove"));
    setupButton("ContinueButton", &DecorWindowBase::closeWindowHandler, localized("btnContinue"));
    setupButton("TakeRewardButton", &DecorWindowBase::onTakeRewardClick, localized("btnTakeReward"));
    for (const char* name : {"ContinueButton", "TakeRewardButton"})
        buttonPins_.pin(getChild(name), loadedView(), ElementHorizontalPosition::Center,
                        ElementVerticalPosition::BottomCorner);
    rewardTimer_.attach(getChild("Timer"));
    const Ref<IJXObject> panel = getChild("DecorDescriptionPanel");
    // Positions are centres and y grows upwards, so this is the panel's top edge: y 100 and height
    // 80 give 140. It is taken once from the loaded layout, before showDescription() changes the
    // height.
    descriptionTop_ = panel->y() + panel->height() / 2;
}

void DecorWindowBase::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    buttonPins_.align(UiLayoutHelper::Paddings::fixed);
}

void DecorWindowBase::initBeforeShow() {
    decorItem_ = parameters().get<ObjectBase*>("decorItem");
}

// When the time is up, the decoration's tick refreshes the window.
void DecorWindowBase::onRefreshWindow() {
    const BuildingBase* shown = decor();
    getChild("ImproveButton")->setActive(shown && shown->meta().finalBuildStep() > 0);
    for (const char* name : {"TakeRewardText", "TakeRewardButton"})
        getChild(name)->setActive(isReady());
    // With no decoration both groups are hidden, since isReady() is false then as well.
    for (const char* name : {"RewardTimerPanel", "ContinueButton"})
        getChild(name)->setActive(shown && !isReady());
    if (!shown) return;

    decorImage_.show(GameItemIconBaseDataEntity(shown->meta()).iconBundleUrl(), getChild("DecorImageAnchor"),
                     DECOR_IMAGE_SIZE);
    showDescription();
    showReward();
    rotateBackground();
    // Looks the decoration up at each call instead of capturing the pointer, which could dangle
    // while the countdown runs.
    rewardTimer_.start([this] { return decor() ? decor()->timerForNextTick.evalSecondsToFinish() : 0; });
}

void DecorWindowBase::onWindowRemoveFromScene() {
    rewardTimer_.stop();
    // The rotation restarts itself on completion, so it would go on without end if it weren't
    // killed here.
    JXTween::killAllOf(getChild(rays));
}

bool DecorWindowBase::isReady() const {
    return decor() && decor()->state() == yield_.state;
}

// The panel grows downwards, as far as its text needs.
void DecorWindowBase::showDescription() {
    const Ref<IJXObject> panel = getChild("DecorDescriptionPanel"), footer = descriptionFooter();
    const Ref<TesselTextFieldJXObject> text = getTextField("DecorDescriptionText");
    text->setText(decorDescription());
    const float scale = GameContext::resolutionProvider->scaleFactor();
    const float above = DESCRIPTION_PANEL_TOP_BORDER_OFFSET * scale,
                between = DESCRIPTION_PANEL_DESCRIPTION_AND_TOTAL_REWARD_OFFSET * scale,
                below = DESCRIPTION_PANEL_BOTTOM_BORDER_OFFSET * scale;
    // Measured after setText(), because the height depends on the new text.
    const float textHeight = text->boundsMaxSize().y;
    // At scale 1, a text of 60 and a footer of 40 give 17 + 60 + 12 + 40 + 17 = 146. The text's
    // centre is then at 73 - 17 - 30 = 26 and the footer's at -73 + 17 + 20 = -36, which leaves
    // the 12 between them. With the top at 140, the panel's centre moves to 67.
    const float height = above + textHeight + between + footer->height() + below;
    panel->setHeight(height);
    panel->setY(descriptionTop_ - height / 2);
    text->setY(height / 2 - above - textHeight / 2);
    footer->setY(-height / 2 + below + footer->height() / 2);
}

// Needs a decoration: callers test decor() before they come here.
std::vector<RewardItem> DecorWindowBase::rewards() const {
    return GameShopUtils::getResourceRequirements(decor()->meta(), yield_.drop, yield_.state).rewards;
}

std::string DecorWindowBase::rewardIconUrl() const {
    const ItemMeta* item = GameShopUtils::getSingleReward(decor()->meta(), yield_.drop, yield_.state);
    // Without a single reward to show, the address of the icon is empty.
    return item ? GameItemIconBaseDataEntity(*item).iconBundleUrl() : "";
}

void DecorWindowBase::showReward() {
    const std::vector<RewardItem> all = rewards();
    // Only the first reward is counted in the text, so 5 of it reads "+5".
    getTextField("RewardCountText")
        ->setText(all.empty() ? "" : "+" + tessel::numberText(all[0].requiredQuantity));
    rewardImage_.show(rewardIconUrl(), getChild("RewardIconAnchor"), REWARD_BIG_IMAGE_SIZE);
}

void DecorWindowBase::rotateBackground() {
    const Ref<IJXObject> background = getChild(rays);
    // Each round starts at the angle where the last one stopped, so nothing jumps. The remainder
    // keeps the angle from growing: after 355 the next round ends at 710, and the one after it
    // starts from 350.
    const float from = std::fmod(background->rotationZ(), 360.0f);
    // A refresh calls this in the middle of a round, and two tweens would fight over the angle.
    JXTween::killAllOf(background);
    JXTween::to(background, 5)
        .onUpdate(
            [=](const JXTween& tween) { background->setRotationZ(tween.getTweenValue(from, from + 355)); })
        .onComplete([this] { rotateBackground(); });
}

// ---- Its buttons ----

// However the question about a video ends, the reward is taken.
void DecorWindowBase::onTakeRewardClick() {
    BuildingBase* shown = decor();
    if (!shown) return closeWindow();
    // The answer may come after the decoration or the window has gone. This guard covers the
    // decoration that PICK needs, and the one around it below covers the window.
    const std::function<void()> take = whileAlive(shown, [this, shown] {
        sendCommand(Command::PICK, *shown);
        closeWindow();
    });
    takeOrOfferVideo(shown->isVideoEnable(), itemCounts(rewards()), yield_.videoTrigger,
                     whileAlive(this, take));
}

void DecorWindowBase::improve() {
    // The window stays open if the build window couldn't be opened.
    if (decor() && decor()->tryOpenBuildWindow()) closeWindow();
}

void DecorWindowBase::watchBonusVideo() {
    RewardedVideoManager::instance().viewAd("decor");
}

}  // namespace wrenholt
