/*
 * Takes a building from one stage to the next. A tap may first offer a sale, then checks level and
 * tasks and opens the build window; from there completeBuild() moves the camera and sends the
 * command, whose local handler pays, collects the rewards and swaps the building for what it
 * becomes. The conditions are tested anew at each of these points, because time passes between
 * them. Creation and removal also keep the location's building progress up to date.
 */
#include "objects/buildings/building_base.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/world/world_3d.h"
#include "display/world/world_objects_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/characters/avatar_manager.h"
#include "objects/model/object_commands.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "quests/locations/building_progress_manager.h"
#include "quests/locations/location.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "quests/tasks/task_meta.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

constexpr std::string_view produceBuildDrop = "produce_build";

// An id of 0 or less means that no task is asked for, so nothing stands in the way.
bool isStillToDo(int taskId) {
    return taskId > 0 && !TaskManager::instance().isTaskCompleted(taskId);
}

void letTheAvatarRejoice() {
    GameAvatarBase* avatar = AvatarManager::instance().currentAvatar();
    if (!avatar || !avatar->view) return;
    avatar->setRotation(45);
    avatar->playLikeAnimation();
}

// More of the location can be reached now.
void openUpLocation() {
    // The camera exists with the 3D world alone, but passability has to be updated in either case.
    if (GameContext::world3D)
        GameContext::world3D->camera.updateCameraBounds(GameContext::world->map.location().locationBounds);
    GameContext::world->updateRegionsPassability();
}

}  // namespace

// ---- Its next stage ----

int BuildingBase::requiredLevel() const {
    // Asked of the A/B tests and not read from the definition, so compare the player's level with
    // this value.
    return ABTestManager::instance().requiredLevel(meta());
}

ResourceRequirements BuildingBase::buildRequirements() const {
    // Collected afresh at each call, so the result follows what the player has now. Its errors
    // name what is still missing, its negative amounts are the price and its positive ones the
    // gain: with wood at -6 and exp at 10, wood goes to materialsData() and exp to rewardsData().
    return RewardManager::instance().collectAllRequirements(buildRewardRoot(), produceBuildDrop);
}

bool BuildingBase::isReadyToBuild() const {
    return buildRequirements().errors.empty();
}

bool BuildingBase::mayBeCompleted() const {
    // The same conditions that tryOpenBuildWindow() explains to the player one by one, plus the
    // materials. A new condition belongs in both.
    return canBuild() && player().level >= requiredLevel() && !isStillToDo(meta().requiredTask()) &&
           !isStillToDo(meta().requiredTaskForMsg()) && isReadyToBuild();
}

std::vector<RewardItem> BuildingBase::materialsData() const {
    std::vector<RewardItem> materials = buildRequirements().getNegativeRewardsArray();
    // A level still too low stays in the list, so that the player sees it is missing.
    std::erase_if(materials, [](const RewardItem& material) {
        return material.meta->itemName == ResourceNames::LEVEL && material.isEnoughForApply();
    });
    return materials;
}

std::vector<RewardItem> BuildingBase::rewardsData() const {
    return buildRequirements().getPositiveRewardsArray();
}

// ---- What the player asks for ----

void BuildingBase::executeSmartAction(const ParametersCollection& parameters) {
    // The answer to the offer may come after the building has gone, so the tap is carried on only
    // while it lives. The parameters are copied for the same reason.
    offerSell(whileAlive(this, [this, parameters] { executeSmartActionInner(parameters); }));
}

void BuildingBase::offerSell(std::function<void()> onReject) {
    // With nothing to offer, the callback runs at once, before this returns.
    if (!meta().needAutoSellOffer() || !canSell()) return onReject();
    MessageBoxUtil::askAreYouSure(
        GameShopUtils::getSellObjectMessage(meta(), state()),
        whileAlive(this,
                   [this] {
                       sendCommand(Command::SELL, *this, {{"className", itemName()}});
                   }),
        std::move(onReject));
}

bool BuildingBase::tryOpenBuildWindow() {
    // Nothing left to build is the one refusal without a message. After it the first obstacle
    // found is told, and the later ones wait for the next tap.
    if (!canBuild()) return false;
    if (player().level < requiredLevel()) {
        const std::string level = tessel::formatText(localized("not_enough_level"), requiredLevel());
        MessageBoxUtil::showMessage(descriptionText() + "\n" + level, {}, {}, description());
        return false;
    }
    if (tellOfRequiredTask()) return false;
    if (isStillToDo(meta().requiredTaskForMsg())) {
        WindowProvider::showVuzuvuDialogWindow(localized(meta().taskMsgKey()));
        return false;
    }
    openBuildWindow();
    return true;
}

bool BuildingBase::tellOfRequiredTask() const {
    if (!isStillToDo(meta().requiredTask())) return false;
    // A task that the config doesn't know leaves its name blank in the message.
    TaskMeta* const* task = GameContext::dynamicConfig->allTasksById.find(meta().requiredTask());
    WindowProvider::showVuzuvuDialogWindow(
        tessel::formatText(localized("msgNeedCompleteTask"), task ? (*task)->name : ""));
    return true;
}

void BuildingBase::openBuildWindow() {
    WindowProvider::showWindow(buildWindowName(), {{"target", this}});
}

// The camera sets out first, so that the player sees it change.
void BuildingBase::completeBuild() {
    if (!mayBeCompleted()) return;
    if (GameContext::world3D)
        GameContext::world3D->camera.centerCameraOnObject(
            *this, {.seconds = 1.5f, .whenDrag = CameraDragStrategy::IgnoreDrag});
    // Sent after 0.5 seconds, while the camera's 1.5 second move is still going on.
    TimerHelper::setTimeout(whileAlive(this, [this] { sendCommand(Command::COMPLETE_BUILD, *this); }), 0.5f);
}

void BuildingBase::removeBuild() {
    sendCommand(Command::REMOVE_BUILD, *this);
}

// ---- What commands do ----

void BuildingBase::processLocalCompleteBuild(GameAction& action) {
    // Half a second or more has passed since completeBuild() looked, and the materials may have
    // been spent meanwhile. Skipping here comes before anything is paid.
    if (!mayBeCompleted()) return action.skip();
    RewardManager::instance().processActionRewards(&meta(), buildRewardRoot(), produceBuildDrop, action);
    letTheAvatarRejoice();
    // The servers give a place that they never knew an id before they build on it.
    if (meta().buildingPlace && objectDBID() < 0 && action.urlVars.get("typeID", 0) > 0)
        WorldObjectsManager::instance().getNextItemId();
    if (WindowsManager::exists()) WindowsManager::instance().closeAllOfType(buildWindowName());
    // Comes after the rewards, which are worked out from this stage's own definition.
    replaceSelfOrRemove(action);
    Analytics::trackItemChangeOnField(itemName(), action.name());
    if (meta().updateCamera()) openUpLocation();
}

void BuildingBase::processCreateSelf(GameAction& action, std::optional<int> defaultState) {
    setRotation(rotationNormal());
    ObjectBase::processCreateSelf(action, defaultState);
    // Progress is kept by location and by the id of the definition, not of this object.
    // removeSelf() must use the same pair to undo it.
    BuildingProgressManager::instance().addBuilding(LocationManager::instance().currentLocation().id,
                                                    meta().id);
}

void BuildingBase::removeSelf(GameAction& action) {
    ObjectBase::removeSelf(action);
    BuildingProgressManager::instance().removeBuilding(LocationManager::instance().currentLocation().id,
                                                       meta().id);
}

}  // namespace wrenholt
