/*
 * Shows the state of a shooting range and plays the scene of a shot. A tap goes through fire, aim,
 * recoil and shoot, each step started by the end of the one before; only the last one shows the
 * result and sends the command. isGunTweening_ is set for the whole scene, so neither a second tap
 * nor a refresh can bring the gun button back early. The range is looked up from the window's
 * target at each use and may be missing.
 */
#include "minigames/shooting_range/windows/shooting_range_window.h"

#include <numbers>

#include "core/commands/game_action_processor.h"
#include "core/localization/language_helper.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "economy/rewards/resource_requirements.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "minigames/shooting_range/shooting_range_base.h"
#include "platform/analytics/analytics.h"
#include "tessel/data/format.h"
#include "tessel/data/random.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

constexpr int BULLS_EYE = 10;

// The three forms of a word are texts with the endings 1 to 3, such as "times1", and the language
// decides which one suits the number.
std::string wordFor(int64_t number, std::string_view key) {
    const std::string forms[] = {localized(fmt::format("{}1", key)), localized(fmt::format("{}2", key)),
                                 localized(fmt::format("{}3", key))};
    return LanguageHelper::getPluralForm(number, forms);
}

// A cell has room for one item, so only the first positive reward of a rung is shown. A rung
// without any becomes an empty cell.
ShotingRangeRewardItemData rungData(const ShootingRangeRewardMeta& rung, int score) {
    const std::vector<RewardItem> rewards = rung.rewards().getPositiveRewardsArray();
    if (rewards.empty()) return {};
    // The test for a score above zero keeps a rung that requires 0 from being lit before the first
    // hit.
    return {.item = rewards.front().meta,
            .quantity = rewards.front().requiredQuantity,
            .requiredScore = rung.requiredScore,
            .isReached = score > 0 && score >= rung.requiredScore};
}

}  // namespace

// ---- Its elements ----

void ShootingRangeWindow::initWindowResources() {
    setupButton("CloseButton", &ShootingRangeWindow::closeWindowHandler);
    setTooltip(setupButton("RateButton", &ShootingRangeWindow::showTop), localized("uiGameTopTitle"),
               {Align::UpperLeft});
    setTooltip(setupButton("HelpButton", &ShootingRangeWindow::explain), localized("support"),
               {Align::UpperLeft});
    // The button itself is silent, as createShot plays the sound of a hit or a miss.
    setupButton("GunButton", &ShootingRangeWindow::fire, localized("btnShoot"),
                {.sound = Sounds::none, .quickTaps = true, .slowTaps = true});
    setupButton("GetRewardButton", &ShootingRangeWindow::takeRewards, localized("btnTakeReward"));
    getTextField("ExactlyText")->setText(localized("shooting_range_exactly_text"));
    getTextField("TopBannerTitleText")->setText(localized("shooting_range_top_title"));
    getTextField("LoadingLabel")->setText(localized("uiTopEmptyWord"));
    allRewards_.attachPanel(getChild("RewardPanelScrollAnchor"));
    allRewards_.setScrollEnabled(false);
    readyRewards_.attachPanel(getChild("MainRewardPanelScrollAnchor"));
    readyRewards_.setScrollEnabled(false);
    top_.attachPanel(getChild("TopScrollPanelAnchor"));
    promotionTimer_.attach(getChild("TimerBg"));
    gun_ = getChild("Gun");
    // Taken while the gun is at rest; recoil measures from this point and putGunBack returns to
    // it.
    gunStartPosition_ = gun_->getPosition();

    frame_.attach(loadedView(), "HeaderContainer", {}, "RightTopPanel");
    using Y = ElementVerticalPosition;
    for (const auto& [name, edge] : {std::pair{"TargetContainer", Y::TopCorner},
                                     {"SuperPrizeContainer", Y::TopCorner},
                                     {"GetRewardButton", Y::BottomCorner},
                                     {"GunPanel", Y::BottomCorner}})
        pins_.pin(getChild(name), loadedView(), ElementHorizontalPosition::NotChange, edge);
}

void ShootingRangeWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    growMeadow();
    frame_.alignInSafeArea();
    pins_.align(UiLayoutHelper::Paddings::fixed);
}

// Two thirds of any screen, as the target hangs on its upper edge and stands in the grass.
void ShootingRangeWindow::growMeadow() {
    for (const char* name : {"BottomLeftBackground", "BottomRightBackground"}) {
        const Ref<IJXObject> meadow = getChild(name);
        // The height is stretched anew each time before the cut. Otherwise each alignment would
        // take two thirds of what was left: 900 would become 600, then 400.
        UiLayoutHelper::stretchElementVerticallyToScreenSize(meadow);
        meadow->setHeight(meadow->height() * 2 / 3);
    }
}

// ---- What it shows ----

ShootingRangeBase* ShootingRangeWindow::range() const {
    return dynamic_cast<ShootingRangeBase*>(target());
}

void ShootingRangeWindow::initBeforeShow() {
    // Done even without a range, so that no mark of an earlier shot shows when the window opens.
    clearShot();
    if (!range()) return;
    range()->loadRateTop();
    getTextField("TitleText")->setText(range()->description());
    Analytics::trackWindowOpen(windowName(), "open");  // besides the report that every window has
}

void ShootingRangeWindow::onRefreshWindow() {
    const ShootingRangeBase* range = this->range();
    if (!range) return;
    const int score = range->shootingRangeScore();
    getTextField("AmmoCountText")->setText(std::to_string(range->currentShotAmmo()));
    getTextField("WinScoreText")->setText(std::to_string(score));
    getTextField("WinText")->setText(wordFor(score, "shooting_range_form"));
    getChild("GetRewardButton")->setActive(score != 0);
    // A refresh may come in the middle of the scene, and the button has to stay hidden until the
    // gun is back.
    getChild("GunButton")->setActive(range->canShoot() && !isGunTweening_);
    showRewards(*range);
    const std::vector<RateUserItem> users = range->rateTopUsers();
    // The same label serves while the list loads and when nobody is in it.
    getChild("LoadingLabel")->setActive(!range->isRateLoaded() || users.empty());
    top_.show(users);
    showSuperPrize(*range);
}

// The empty cells at the ladder's end let it move on until its last rung is reached.
void ShootingRangeWindow::showRewards(const ShootingRangeBase& range) {
    const auto cellsOf = [&](const ShootingRangeRewardMetaList& rungs) {
        std::vector<ShotingRangeRewardItemData> cells;
        for (const ShootingRangeRewardMeta& rung : rungs)
            cells.push_back(rungData(rung, range.shootingRangeScore()));
        return cells;
    };
    std::vector<ShotingRangeRewardItemData> ready = cellsOf(range.readyRewardsMeta());
    // A single rung moves to the second place, where the higher of two would stand, and the first
    // place stays empty.
    if (ready.size() == 1) ready.insert(ready.begin(), ShotingRangeRewardItemData{});
    readyRewards_.show(std::move(ready));
    std::vector<ShotingRangeRewardItemData> all = cellsOf(range.rewardsMetaList());
    all.resize(all.size() + 3);
    allRewards_.show(std::move(all));
    // With 8 rungs, all reached, the index is 8, which is the first of the 3 empty cells and still
    // within the 11 shown.
    allRewards_.scrollAtDataIndex(range.findFirstNotReadyRewardIndex());
}

void ShootingRangeWindow::showSuperPrize(const ShootingRangeBase& range) {
    const Ref<IJXObject> container = getChild("SuperPrizeContainer");
    const Ref<IJXObject> light = container->getChild("Light");
    container->setActive(range.promotion() != nullptr);
    // The timer and the light may still run from a refresh during the promotion, so they are
    // stopped here and not just hidden with their container.
    if (!range.promotion()) {
        promotionTimer_.stop();
        return stopLight(light);
    }
    const int multiplier = range.multiplierByPromotion();
    getTextField("SuperPrizeText")
        ->setText(tessel::formatText(localized("shooting_range_super_prize_text"), multiplier,
                                     wordFor(multiplier, "times")));
    getTextField("SuperPrizeValueText")
        ->setText(
            tessel::formatText(localized("shooting_range_super_prize_value_text"), range.superPrizeCount()));
    getTextField("SuperScoreValueText")->setText(std::to_string(range.maxScore()));
    // The range is looked up again at each reading, because the target may be gone by then; -1
    // stands for no promotion.
    promotionTimer_.start([this] { return this->range() ? this->range()->getTimeToFinishPromotion() : -1; },
                          DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
    turnLight(light);
}

void ShootingRangeWindow::showTop() {
    if (range()) range()->showTopWindow();
}

void ShootingRangeWindow::explain() {
    if (range()) WindowProvider::showVuzuvuDialogWindow(range()->meta().descriptionText);
}

void ShootingRangeWindow::takeRewards() {
    // The parameters come from the cells of the ready prizes, as the items fly from there.
    if (range()) range()->shootingRangeTakeReward(readyRewards_.completeVisualParams());
}

void ShootingRangeWindow::onWindowRemoveFromScene() {
    // Leaving in the middle of the swing kills the animation, so shoot is never reached and no
    // command is sent for that shot.
    putGunBack();
    clearShot();
    promotionTimer_.stop();
    stopLight(getChild("SuperPrizeContainer")->getChild("Light"));
}

// ---- A shot ----

// The last shot may still wait for its turn, and the next number with it.
void ShootingRangeWindow::fire() {
    if (isGunTweening_ || !range() || !range()->canShoot()) return;
    if (GameActionProcessor::actionsQueue().objectInQueue(range())) return;
    // Checked before the scene starts, so a player who can't pay sees the offer at once and not
    // after the swing.
    if (range()->isNeedShot()) return EnoughResourceInfoHelper::showShootingRangeWindow();
    isGunTweening_ = true;
    getChild("GunButton")->setActive(false);
    aim();
}

// To one side, over to the other, and back to the middle.
void ShootingRangeWindow::aim() {
    // The steps run after aim has returned, so the callbacks hold copies of swing and of the gun's
    // reference. The swing takes 0.5, 1 and 0.5 seconds, over 25 degrees to each side.
    const auto swing = [this](float seconds, float from, float to) -> JXTween& {
        return JXTween::to(gun_, seconds).onUpdate([gun = gun_, from, to](const JXTween& tween) {
            gun->setRotationZ(tween.getTweenValue(from, to));
        });
    };
    swing(0.5f, 0, 25).onComplete([this, swing] {
        swing(1, 25, -25).onComplete([this, swing] { swing(0.5f, -25, 0).onComplete([this] { recoil(); }); });
    });
}

void ShootingRangeWindow::recoil() {
    // The gun stretches by a tenth while it moves 40 back within half a second, then snaps to its
    // place in a twentieth. With a start at 300, y goes to 260 and back to 300.
    constexpr float grown = 1.1f, back = 40;
    const float y = gunStartPosition_.y;
    JXTween::to(gun_, 0.5f).scale(1, grown).y(y, y - back).onComplete([this, y] {
        JXTween::to(gun_, 0.05f).scale(grown, 1).y(y - back, y).onComplete([this] { shoot(); });
    });
}

void ShootingRangeWindow::putGunBack() {
    // The tweens go first, or a running one would overwrite the values set below.
    JXTween::killAllOf(gun_);
    gun_->setPosition(gunStartPosition_);
    gun_->setRotationZ(0);
    gun_->setScale(1, 1, 1);
    isGunTweening_ = false;
}

void ShootingRangeWindow::shoot() {
    // Clears isGunTweening_ too, so a refresh after this can show the button again.
    putGunBack();
    // The state may have changed during the scene, so the check made in fire is repeated; if it
    // fails, the window is just redrawn.
    if (!range() || !range()->canShoot()) return refreshWindow();
    // The points are read before the command is sent, because its handler removes the number they
    // come from.
    createShot(range()->nextShootScore(range()->nextProbability()));
    range()->shootingRangeShoot();
}

// The better it is, the nearer to the middle.
void ShootingRangeWindow::createShot(int points) {
    // Also stops the timer of the shot before, which would otherwise hide this one too early.
    clearShot();
    GameContext::sound->playSound(points == 0 ? Sounds::shootingRangeMiss : Sounds::shootingRangeHit);
    getChild("ExactlyText")->setActive(points == BULLS_EYE);
    getTextField("ShootScoreText")->setText(fmt::format("+{}", points));
    getChild("ShootScoreText")->setActive(true);
    if (points != 0) {
        const Ref<IJXObject> mark = getChild("Shoot");
        const float angle = static_cast<float>(tessel::randomInt(0, 360)) * std::numbers::pi_v<float> / 180;
        // Each point brings the mark 14 nearer: 1 point lies at 131 from the middle, 7 points at
        // 47 and a bull's eye at 5. The angle is random, so equal scores don't fall on the same
        // spot.
        const float radius = 145 - 14 * static_cast<float>(points);
        mark->setPosition(radius * std::cos(angle), radius * std::sin(angle), mark->z());
        mark->setRotationZ(static_cast<float>(tessel::randomInt(0, 360)));
        mark->setActive(true);
        JXTween::to(mark, 0.15f).scale(2.5f, 1, EaseType::easeOutBack);
        JXTween::to(getChild("Target"), 0.3f).scale(0.95f, 1, EaseType::easeOutBack);
    }
    // The callback is bound to the life of the window, which may be gone when the timer fires.
    createShotTimer_ = TimerHelper::setTimeout(whileAlive(this, [this] { clearShot(); }), 1);
}

void ShootingRangeWindow::clearShot() {
    TimerHelper::clearTimeout(createShotTimer_);
    for (const char* name : {"ExactlyText", "ShootScoreText", "Shoot"})
        getChild(name)->setActive(false);
}

}  // namespace wrenholt
