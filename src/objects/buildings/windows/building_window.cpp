/*
 * Shows what the next stage of a building costs and gives, and starts the build. Opening it fills
 * the texts and both lists from the target, unless the same building is still in place and can't
 * have changed; refreshStep() then brings the buttons, labels and step up to date. Two buttons
 * share one role: the complete button acts, and the disabled one tells what is missing. The rest
 * lets the tutorial and task helpers find items and point an arrow at them.
 */
#include "objects/buildings/windows/building_window.h"

#include "core/data/date.h"
#include "core/data/number_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/resource_requirements.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/helpers/factory_helper_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

std::string durationText(int64_t milliseconds) {
    // Whole seconds are enough here, and the rest is cut off: 90500 milliseconds become 90
    // seconds.
    return Date::getFormattedTimeTickString(milliseconds / 1000,
                                            DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
}

// A helper tells what gets better with its next level.
std::string descriptionOf(const BuildingBase& building) {
    if (!dynamic_cast<const FactoryHelperBase*>(&building)) return building.descriptionText();
    // The next level is the definition named by produceClass(), and its time is that of its first
    // state. Present and next values go into the text in pairs, so their order must match the
    // placeholders of the localized string.
    const ItemMeta& next = ItemMeta::orNone(itemNamed(building.produceClass()));
    const int64_t nextTime = NumberHelper::stageLengthToTime(next.objectStates[0]["stage_length"].asText());
    return tessel::formatText(localized("factoryHelperImproveDesc"), next.currentBuildStep(),
                              next.finalBuildStep(), durationText(building.timeForCurrentState()),
                              durationText(nextTime), building.meta().barnSize(), next.barnSize());
}

std::vector<RewardData> shownRewardsOf(const BuildingBase& building) {
    std::vector<RewardData> rewards = rewardLines(building.rewardsData());
    // Some items are given without being announced. They are hidden from this list and still paid
    // out.
    std::erase_if(rewards, [](const RewardData& reward) { return reward.itemMeta->notShowInRewards(); });
    return rewards;
}

}  // namespace

BuildingWindow::BuildingWindow()
    : UIWindow({.resourcePath = "windows/QZBuildingWindow.json", .needPlaySoundClose = false}) {}

void BuildingWindow::initWindowResources() {
    if (GameContext::text->isJapaneseLanguage()) {
        TextFormat format = getTextField("TextMessage")->textFormat();
        format.lineSpacing = 1;
        getTextField("TextMessage")->setTextFormat(format);
    }
    setupButton("ButtonClose", &BuildingWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    buttonComplete_ = setupButton("ButtonComplete", &BuildingWindow::onCompleteHandler,
                                  localized("btnImprove"), {.slowTaps = true});
    disabledCompleteButton_ =
        setupButton("DisabledCompleteButton", &BuildingWindow::onDisabledCompleteButtonClickHandler);
    // Starting captions. The title and the materials caption are replaced whenever show() runs;
    // the reward caption stays as set here.
    getTextField("TextTitle")->setText(localized("uiBuildingTitle"));
    getTextField("TextItemTitle")->setText(localized("UIBuildingMaterialRequied"));
    getTextField("RewardText")->setText(localized("UIRewadWord"));

    rewardPanel_.attachPanel(getChild("AnchorRewards"));
    rewardPanel_.attachArrows(getChild("ArrowLeftRewards"), getChild("ArrowRightRewards"));
    itemsPanel_.attachPanel(getChild("AnchorItem"));
    itemsPanel_.attachArrows(getChild("ArrowLeftItems"), getChild("ArrowRightItems"));
    itemsPanel_.attachArrowsBackgrounds(getChild("window_arrow_wood_bg_left"),
                                        getChild("window_arrow_wood_bg_right"));
}

void BuildingWindow::initBeforeShow() {
    isAnimationsCompleted = false;
    setupBeforeShow();
}

// Tasks hear of every look at it: one may have begun since the last.
void BuildingWindow::setupBeforeShow() {
    auto* building = dynamic_cast<BuildingBase*>(target());
    // Opening the window twice for one building fills it the first time and leaves it alone the
    // second, unless canChangeState() says that it may differ. The comparison has to come before
    // building_ is overwritten.
    const bool isShown = building_ == building && building && !building->canChangeState();
    building_ = building;
    // Without a building the window is emptied, and tasks are told nothing.
    if (!building) return show({});
    if (!isShown)
        show({.title = building->description(),
              .description = descriptionOf(*building),
              .materialsCaption = building->getMaterialBuildingTitle(),
              .iconUrl = GameItemIconBaseDataEntity(building->meta()).iconBundleUrl(),
              .iconSize = {150, 150},
              .materials = building->materialsData(),
              .rewards = shownRewardsOf(*building)});
    // Stands outside the condition above, so it is sent even when the content is left as it was.
    TaskManager::instance().generateFakeEventAction("activate_building", building->itemName());
}

void BuildingWindow::show(Content content) {
    getTextField("TextTitle")->setText(content.title);
    getTextField("TextMessage")->setText(content.description);
    getTextField("TextItemTitle")->setText(content.materialsCaption);
    image_.show(content.iconUrl, getChild("BuildingImageAnchor"), content.iconSize);

    // Has to look at the rewards before they are moved into the panel below.
    for (const char* name : {"RewardText", "RewardsBack"})
        getChild(name)->setActive(!content.rewards.empty());
    rewardPanel_.resetPage();
    rewardPanel_.show(std::move(content.rewards));
    itemsPanel_.show(std::move(content.materials));
    // Reads the materials back from the panel, because content.materials has been moved away. The
    // list opens at the page with the first one missing, not at the start.
    itemsPanel_.scrollAtDataIndex(pageWithFirstMissing(itemsPanel_.itemsData(), itemsPanel_.itemsPerPage()));
}

void BuildingWindow::refreshLists() {
    itemsPanel_.refreshPageContent();
    rewardPanel_.refreshPageContent();
}

void BuildingWindow::refreshStep() {
    // Leaves buttons, lists and texts untouched until the rebuilding is over.
    if (building_ && building_->isRebuilding) return;
    // Until the base tutorial is completed the button can be pressed even without the materials;
    // afterwards they are required. With a building exactly one of the two buttons is active, and
    // without one neither is.
    const bool mayPress =
        building_ && (!TutorManager::instance().isCompletedBaseTutor() || building_->isReadyToBuild());
    buttonComplete_->setActive(mayPress);
    disabledCompleteButton_->setActive(building_ && !mayPress);
    if (!building_) return;
    refreshLists();
    ButtonHelper::setupButtonLabel(buttonComplete_, building_->getCompleteButtonText());
    ButtonHelper::setupButtonLabel(disabledCompleteButton_, building_->getDisabledCompleteButtonText());
    getTextField("ObjectTextTitle")->setText(building_->getBuildinfWindowStepString());
}

void BuildingWindow::onCompleteHandler(IJXObject& button) {
    // Tested again, since the button may be active in the tutorial with materials missing. Such a
    // press skips the build and merely closes the window.
    if (building_ && building_->isReadyToBuild()) {
        WindowsManager::instance().closeAll();
        building_->completeBuild();
    }
    closeWindowHandler(button);
}

void BuildingWindow::onDisabledCompleteButtonClickHandler() {
    // Worked out at the tap, so the message names what is missing now.
    if (building_) EnoughResourceInfoHelper::showResourceMessage(building_->buildRequirements().errors);
}

// ---- For the tutorial and the helpers of tasks ----

const ItemMeta* BuildingWindow::openedForBuilding() const {
    return building_ ? &building_->meta() : nullptr;
}

bool BuildingWindow::allIconsAreInited() const {
    const auto& icons = itemsPanel_.objectsIcons();
    // An empty list counts as not ready: all_of() alone would be true for it.
    return !icons.empty() && std::ranges::all_of(icons, &GameItemIconBase::initialized);
}

void BuildingWindow::accentOnItem(const ItemMeta& item) {
    // Compared by id, so the definition passed in needn't be the same object as the material's. An
    // item that isn't found leaves the arrow and the earlier accent as they were.
    BuildingWindowItemIcon* icon = itemsPanel_.findIconWithData(
        [&](const RewardItem& material) { return material.meta->id == item.id; });
    if (!icon) return;
    accentedIcon = icon;
    pointAt(icon->imageHolder());
}

void BuildingWindow::resetAccentOnItem() {
    accentedIcon = nullptr;
    // Items and the complete button share a single arrow, so hiding it ends either accent.
    resetAccentOnCompleteButton();
}

void BuildingWindow::accentOnCompleteButton() {
    pointAt(buttonComplete_);
}

void BuildingWindow::resetAccentOnCompleteButton() {
    if (pointArrow_) pointArrow_->hide();
}

void BuildingWindow::pointAt(const Ref<IJXObject>& element) {
    // Made at the first use and kept after that. It is hidden before each showing, so it leaves
    // the element it pointed at earlier.
    if (!pointArrow_) pointArrow_.emplace();
    pointArrow_->hide();
    pointArrow_->showOnToDisplayElement(element, AlignPointArrow::Left, {.parent = loadedView()});
}

}  // namespace wrenholt
