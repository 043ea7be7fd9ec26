// What the player reads and sees of a task, and the ways into its windows.

#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "guidance/dialogs/characters_helper.h"
#include "guidance/dialogs/dialog_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "objects/model/item_meta.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/tasks/task_base.h"
#include "tessel/data/unicode.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// An empty key means that the definition has no such text, so it gives an empty string without a
// lookup. For other keys GameContext::text must be there.
std::string textOfKey(const std::string& key) {
    return key.empty() ? "" : GameContext::text->get(key);
}

// The goal's own path goes before the icon of its item. Null gives an empty string, so callers may
// pass on a goal that they didn't find.
std::string iconOfGoal(const TaskGoal* goal) {
    if (!goal) return {};
    const bool takesItems = goal->itemIconPath.empty() && goal->itemMeta;
    return ResourcePaths::getItemBundleSpecificUrl(takesItems ? goal->itemMeta->iconName
                                                              : goal->itemIconPath);
}

}  // namespace

// ---- Texts ----

std::string TaskBase::descriptionTaskText() const {
    // The gender is put in at each call, so the stored text keeps its selectors.
    return LanguageHelper::replaceSelectorForCurrentGender(taskData_.descriptionText, "sex");
}

std::string TaskBase::finishText() const {
    return LanguageHelper::replaceSelectorForCurrentGender(taskData_.completeText, "sex");
}

std::string TaskBase::promoWindowTitle() const {
    return textOfKey(taskData_.titleEventKey);
}

std::string TaskBase::promoDescHeader() const {
    const std::string& key = taskData_.descHeaderEventKey;
    // Only the header has a common text to fall back on; the other promo texts stay empty without
    // a key.
    return textOfKey(key.empty() ? "taskEventDescHeaderCommon" : key);
}

std::string TaskBase::promoDesc() const {
    return textOfKey(taskData_.descEventKey);
}

std::string TaskBase::promoFinalDesc() const {
    return textOfKey(taskData_.finalSuccessfulEventKey);
}

std::string TaskBase::getGoalObjectHint(int index) const {
    const TaskGoal* asked = goal(index);
    if (!asked) return {};
    // The first source that fits wins. helpText is a key and is looked up, while tip is shown as
    // it stands, and an item's description serves only where the tip is empty.
    if (!asked->helpText.empty()) return textOfKey(asked->helpText);
    if (asked->universalType) return asked->universalTypeHelpText();
    return asked->tip.empty() && asked->itemMeta ? asked->itemMeta->descriptionText : asked->tip;
}

// ---- Pictures ----

const ItemMeta* TaskBase::character() const {
    // A name of nothing but spaces counts as none, yet the lookup below gets the name untrimmed.
    if (tessel::trimmed(taskData_.character).empty()) return nullptr;
    return CharactersHelper::instance().getCharacterByName(taskData_.character);
}

std::string TaskBase::taskItemIcon() const {
    if (const ItemMeta* giver = character())
        return CharactersHelper::instance().getCharacterIconURL(*giver, IconType::TaskWindow);
    return ResourcePaths::getItemUrl(taskData_.iconName, fmt::format("taskItemIcon{}", taskId()));
}

std::string TaskBase::taskDescriptionCharacterIcon() const {
    const CharactersHelper& characters = CharactersHelper::instance();
    // A task without a character borrows the common supplier. If that is missing too, the icon is
    // an empty string.
    const ItemMeta* giver = character() ? character() : characters.taskSupplier();
    return giver ? characters.getCharacterIconURL(*giver, IconType::Full) : "";
}

std::string TaskBase::illustrationPath() const {
    // The picture of the group goes before the task's own, and the base picture serves when both
    // are empty.
    for (const std::string& path : {taskData_.taskGroupIllustration, taskData_.illustrationPath})
        if (!path.empty()) return ResourcePaths::getTaskIllustrationUrl(path);
    return ResourcePaths::getTaskIllustrationUrl("events/base.png");
}

std::string TaskBase::goalIconPath(int index) const {
    return iconOfGoal(goal(index));
}

std::string TaskBase::achievementIconPath() const {
    return iconOfGoal(goals_.empty() ? nullptr : &goals_.front());
}

// ---- Help ----

bool TaskBase::isGoalWithSpecialHudHelp(int index) const {
    const auto isIt = [&](const tessel::Json& listed) { return listed.asInt() == index; };
    // The definition may list an index that the task doesn't have, hence hasGoal.
    return hasGoal(index) && std::ranges::any_of(taskData_.goalsWithHelp, isIt);
}

int TaskBase::currentGoalWithSpecialHelp() const {
    // With three goals, help for 0 and 2, and goal 0 ready, this gives 2. If no listed goal is
    // left to do, it is the last index, whether listed or not, and -1 for a task without goals.
    for (int index = 0; index < goalsCount(); index++)
        if (isGoalWithSpecialHudHelp(index) && !isReadyGoal(index)) return index;
    return goalsCount() - 1;
}

void TaskBase::askGoalRequest(int index) const {
    // Only goals with an item can be asked for; for others nothing is sent.
    const ItemMeta* item = hasGoal(index) ? goal(index)->itemMeta : nullptr;
    if (!item) return;
    NotifyManager::instance().sendGameRequest(fmt::format(WallPostNames::ASK, item->itemName),
                                              {.param = {{"itemID", item->id}}});
}

// ---- Windows ----

bool TaskBase::tryStartDialog() {
    return DialogManager::instance().tryStartNewDialog(taskData_.startDialog);
}

void TaskBase::openTaskWindow(OnCompleteClick onCompleteClick) {
    // Deeds have a window of their own, which comes before any dialog. onCompleteClick reaches
    // only the task window at the end.
    if (DailyDeedsManager::isDeedsTask(*this)) return DailyDeedsManager::instance().openDailyDeedsWindow();
    if (isNewTask() && tryStartDialog()) return;
    WindowProvider::showWindow(Windows::TaskWindow,
                               {{"task_id", taskId()}, {"OnCompleteClick", std::move(onCompleteClick)}});
}

void TaskBase::openMapWindow(AccentOnReward accent) {
    // The order matters, as tryStartDialog really starts the dialog: it must not run for a task
    // without a group, nor for one that is no longer new.
    if (hasNotTaskGroup() || (isNewTask() && tryStartDialog())) return;
    showMapWindow(accent);
}

void TaskBase::openTaskWindowAfterDialog() {
    // A completed task still gets its window as long as it counts as active. No dialog is tried
    // here, so the start dialog can't lead back to itself.
    if (isTaskCompleted() && !isActiveTask()) return;
    if (!taskData_.taskGroup.empty()) return showMapWindow(AccentOnReward::no);
    WindowProvider::showWindow(Windows::TaskWindow, {{"task_id", taskId()}});
}

void TaskBase::showMapWindow(AccentOnReward accent) const {
    ParametersCollection parameters{{"taskGroup", taskData_.taskGroup}};
    // Without the accent the parameter is left out, not set to false.
    if (accent == AccentOnReward::yes) parameters.set("showRewardArrow", true);
    const bool isCustom = !taskData_.customTaskEventMap.empty();
    WindowProvider::showWindow(isCustom ? Windows::CustomTaskEventMapWindow : Windows::TaskEventMapWindow,
                               std::move(parameters));
}

// This window gets the task itself, where the task window gets an id.
void TaskBase::openPromoTaskWindow() {
    WindowProvider::showWindow(Windows::PromoTaskWindow, {{"task", this}});
}

}  // namespace wrenholt
