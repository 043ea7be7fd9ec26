/*
 * Shows the steps of a speedrun as small icons along its bar, and the rewards of the selected step
 * as larger ones. A small icon works from the SpeedrunRewardData that the window hands it:
 * onRefresh reads the step and sets the views by it, and the selection turns the sun behind the
 * picture on or off. A click on the picture goes back to the window through the callback in the
 * data, while the take button acts on the step itself. The panel must have enough icons before
 * data is shown, and then places them by their percent.
 */
#include "minigames/speedrun/windows/speedrun_icons.h"

#include <numbers>

#include "core/startup/shortcuts.h"
#include "display/tweens/jx_tween.h"
#include "economy/rewards/windows/reward_window.h"
#include "minigames/speedrun/speedrun_manager.h"

namespace wrenholt {

// ---- A step ----

void SpeedrunRewardSmallIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    // Both views take the click, because onRefresh shows one or the other: the picture until the
    // reward is received, the done mark after that.
    for (const char* name : {"ImageAnchor", "IconDoneView"})
        getChild(name)->onMouseClick.add(this, &SpeedrunRewardSmallIcon::onIconClick);
    setupButton("ButtonTakeView", &SpeedrunRewardSmallIcon::onTakeClick, localized("btnTake"));
    for (const char* name : {"EmptyStateView", "SunView"})
        getChild(name)->setActive(false);
}

void SpeedrunRewardSmallIcon::onRefresh() {
    constexpr int lastSmallPercent = 97;
    const SpeedrunReward* step = data().step.get();
    // Without a step the icon keeps what it showed before; the selection and the arrow aren't
    // touched either.
    if (!step) return;
    loadImage(step->iconPath(), {65, 65});
    // The two backgrounds exclude each other: a step at 97 percent still has the small one, a step
    // at 98 the big one.
    getChild("BackView")->setActive(step->percent() <= lastSmallPercent);
    getChild("BackBigView")->setActive(step->percent() > lastSmallPercent);
    imageHolder()->setActive(!step->received);
    getChild("IconDoneView")->setActive(step->received);
    getChild("ButtonTakeView")->setActive(step->canReceiveReward());
    const auto percent = getTextField("PercentTextView");
    percent->setActive(!step->received && !step->canReceiveReward());
    percent->setText(fmt::format("{}%", step->percent()));
    for (const char* name : {"ImageAnchor", "IconDoneView"})
        setTooltip(getChild(name), localized("UIRewardTaskMap") + "\n" + step->tooltipText(),
                   {Align::LowerLeft, 1});
    isSelected() ? onSelect() : onUnSelect();
    showPointArrow();
}

// Not while the window comes in: the arrow would stay where the icon was then.
void SpeedrunRewardSmallIcon::showPointArrow() {
    // Data without an accent also takes away an arrow that earlier data had put here. onAddToScene
    // refreshes again, so an arrow refused now gets another chance then.
    if (!data().hasAccent || !isOnScene()) return pointArrow_.hide();
    pointArrow_.showOnToDisplayElement(imageHolder(), AlignPointArrow::Top,
                                       {.shift = {0, -15}, .parent = view()});
}

// A turn of the sun starts the next one when it completes, so it has to be ended as the icon
// leaves. The refresh in onAddToScene starts it again if the icon is still selected.
void SpeedrunRewardSmallIcon::onRemoveFromScene() {
    pointArrow_.hide();
    onUnSelect();
}

void SpeedrunRewardSmallIcon::onSelect() {
    const Ref<IJXObject> sun = getChild("SunView");
    sun->setActive(true);
    // Refreshes call this again for an icon that is selected already; a second tween would write
    // rotation and scale against the first.
    if (!JXTween::isTweening(sun)) turnSun();
}

void SpeedrunRewardSmallIcon::onUnSelect() {
    const Ref<IJXObject> sun = getChild("SunView");
    JXTween::killAllOf(sun);
    sun->setActive(false);
}

// Three pulses in each turn.
void SpeedrunRewardSmallIcon::turnSun() {
    const Ref<IJXObject> sun = getChild("SunView");
    JXTween::to(sun, 16)
        .onUpdate([sun](const JXTween& tween) {
            // The sine runs from 0 to 6 pi, so the scale swings between 0.9 and 1.1 and is back at
            // 1 when the angle reaches 360. The next turn therefore joins on without a jump.
            const float scale = 1 + 0.1f * std::sin(tween.getTweenValue(0, 6 * std::numbers::pi_v<float>));
            sun->setRotationZ(tween.getTweenValue(0, 360));
            sun->setScale(scale, scale, 1);
        })
        .onComplete([this] { turnSun(); });
}

void SpeedrunRewardSmallIcon::onIconClick() {
    const SpeedrunRewardData clicked = data();  // the window gives the icon new data
    // Marked before the callback, because the window then looks for the first unseen step and so
    // moves the arrow on with the same click.
    if (clicked.step) clicked.step->setIsViewedByPlayer(true);
    clicked.onClickCallback();
}

void SpeedrunRewardSmallIcon::onTakeClick() {
    const tessel::Handle<SpeedrunReward> step = data().step;
    if (!step) return;
    takeOrOfferVideo(SpeedrunManager::isVideoEnable(), itemCounts(step->rewards()), "speedrun_reward",
                     [step] {
                         // The handle is asked again, in case the step has gone by the time this
                         // runs.
                         if (step) step->receiveReward();
                     });
}

// Adds icons and takes none away: with 9 present, 5 steps change nothing and 12 steps add three.
void SpeedrunProgressPanel::makeRoomFor(size_t steps) {
    while (objectsIcons().size() < steps)
        addItemToPanel(std::make_unique<SpeedrunRewardSmallIcon>());
}

void SpeedrunProgressPanel::alignIcons() {
    // Cell and data index are the same number, as there is one page. On a bar 400 wide, a step at
    // 25 percent stands at 100.
    for (int cell = 0; cell < std::min(cellCount(), itemsQuantity()); cell++)
        if (const SpeedrunReward* step = itemsData()[cell].step.get())
            icon(cell).view()->setPosition(barWidth * static_cast<float>(step->percent()) / 100, 0);
    view()->setPosition(0, 0);
    setActive(true);
}

// ---- A reward ----

SpeedrunRewardBigIcon::SpeedrunRewardBigIcon()
    : RewardIconBase("windows/SpeedrunBigRewardIcon.json", "SpeedrunBigRewardIcon",
                     {.imageSize = {100, 100},
                      .stretchTextField = false,
                      .imageAnchor = "ImageAnchorView",
                      .quantityText = "ItemQuantityTextView"}) {}

void SpeedrunRewardBigIcon::onRefresh() {
    RewardIconBase::onRefresh();
    getTextField("ItemNameTextView")->setText(data().description());
    // Whether a step has been received is told by its small icon, not by its rewards.
    getChild("IconDoneView")->setActive(false);
    setItemTooltip(imageHolder(), *data().itemMeta);
}

}  // namespace wrenholt
