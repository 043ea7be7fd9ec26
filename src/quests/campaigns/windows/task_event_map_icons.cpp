/*
 * Drives the pictures on a campaign map by switching views of a loaded layout on and off. A step
 * remembers the state and number it was last given and raises both through onClick, so a listener
 * need not know which icon was hit. A Look names the views to switch, which lets the same code
 * serve the common map and the custom ones. Rewards in the last step pass their clicks on to that
 * step.
 */
#include "quests/campaigns/windows/task_event_map_icons.h"

#include "core/data/number_helper.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

void TaskEventMapArrowIcon::setState(TaskState state) const {
    view_->getChild("LockedImage")->setActive(state == TaskState::Locked);
    view_->getChild("ActiveImage")->setActive(state == TaskState::Active);
    view_->getChild("PassedImage")->setActive(state == TaskState::Completed);
}

// ---- A step ----

TaskEventMapStepIcon::Look TaskEventMapStepIcon::numbered() {
    // Both labels count as active views, so setState shows the number on an active step alone.
    return {"DoneImage", "LockImage", {"NumberLabel", "NumberShadowLabel"}, true, 50};
}

TaskEventMapStepIcon::Look TaskEventMapStepIcon::custom() {
    return {"PassedTaskImage", "LockedTaskImage", {"ActiveTaskImage"}, false, 35};
}

TaskEventMapStepIcon::TaskEventMapStepIcon(const Ref<IJXObject>& view, Look look)
    : view_(view), look_(std::move(look)) {
    // The handlers keep this, so a step must stay at its address once it is built.
    view_->onMouseClick.add(this, &TaskEventMapStepIcon::click);
    view_->onMouseOver.add(this, [this] { view_->setScale(1.05f, 1.05f, 1); });
    view_->onMouseOut.add(this, [this] { view_->setScale(1, 1, 1); });
}

void TaskEventMapStepIcon::setState(TaskState state) {
    currentState_ = state;
    getChild(look_.doneImage)->setActive(state == TaskState::Completed);
    getChild(look_.lockImage)->setActive(state == TaskState::Locked);
    for (const std::string_view name : look_.activeViews)
        getChild(name)->setActive(state == TaskState::Active);
    // Clears a prize left from an earlier refresh. loadStepRewardIcon turns the anchor on again,
    // so it has to be called after setState.
    getChild("StepRewardAnchor")->setActive(false);
}

void TaskEventMapStepIcon::setStepNumber(int number) {
    stepNumber_ = number;
    if (!look_.showsNumber) return;
    for (const char* name : {"NumberLabel", "NumberShadowLabel"})
        getTextField(name)->setText(std::to_string(number));
}

void TaskEventMapStepIcon::setTooltip(const std::string& text) {
    Hints::setTooltip(view_, text, {Align::UpperRight, 0.2f});
}

void TaskEventMapStepIcon::loadStepRewardIcon(const ItemMeta& item) {
    const Ref<IJXObject> anchor = getChild("StepRewardAnchor");
    anchor->setActive(true);
    stepRewardIcon_.show(ResourcePaths::getUrlById(item.id), anchor, {look_.itemSize, look_.itemSize});
}

// ---- The last step ----

TaskEventMapRewardStepIcon::TaskEventMapRewardStepIcon(const Ref<IJXObject>& view)
    : TaskEventMapRewardStepIcon(view, [] {
          Look look = numbered();
          look.activeViews.push_back("HighlightImage");
          return look;
      }()) {
    // The other constructor has already attached the panel; custom maps use that one directly and
    // get no arrows.
    rewardsList_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
}

TaskEventMapRewardStepIcon::TaskEventMapRewardStepIcon(const Ref<IJXObject>& view, Look look)
    : TaskEventMapStepIcon(view, std::move(look)) {
    rewardsList_.attachPanel(view->findChildByName("RewardsAnchor"));
}

void TaskEventMapRewardStepIcon::updateRewardsData(const std::vector<TaskEventRewardInfo>& rewards) {
    std::vector<TaskEventMapRewardData> entries;
    // The callback reads the step's state and number at the moment of the click, so the entries
    // may be filled before setState, as refreshMap does.
    for (const TaskEventRewardInfo& reward : rewards)
        entries.push_back({reward, [this] { click(); }});
    rewardsList_.show(std::move(entries));
}

void TaskEventMapRewardIcon::initResourcesIcon() {
    setImageHolder(getChild("RewardImageAnchor"));
    setMouseOverObject(loadedView());
}

void TaskEventMapRewardIcon::onRefresh() {
    const auto& [item, quantity] = data().rewardInfo;
    loadImage(ResourcePaths::getUrlById(item->id), {ITEM_IMAGE_WIDTH, ITEM_IMAGE_HEIGHT});
    // A quantity below 2 reads as a plain word; from 2 on it is a plus sign and the short form of
    // the number.
    getTextField("TextLabel")
        ->setText(quantity < 2 ? localized("UIRewardTaskMap")
                               : "+" + NumberHelper::formatToShortForm(quantity));
    setItemTooltip(loadedView(), *item, {Align::UpperRight, 1});
}

}  // namespace wrenholt
