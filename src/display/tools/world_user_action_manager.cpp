/*
 * Owns the current tool and replaces it, one at a time. The setters build a tool and give it to
 * setAction(), which turns it down if it isn't enabled, ends the old one, starts the new one and
 * announces it. Ended tools wait in replaced_ until the frame listener clears it, since one of
 * their own calls may still be running. When nothing else is chosen, the owner of the estate
 * decides which default tool comes.
 */
#include "display/tools/world_user_action_manager.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "display/tools/buy_tools.h"
#include "display/tools/clicker_tool.h"
#include "display/tools/disposal_tools.h"
#include "display/tools/drag_manager.h"
#include "display/tools/friend_tool.h"
#include "display/tools/move_tools.h"
#include "display/tools/seed_tools.h"
#include "display/tools/sweeping_tool.h"
#include "objects/model/object_base.h"
#include "platform/users/user_manager.h"

namespace wrenholt {

WorldUserActionManager::WorldUserActionManager() : dragDropManager(std::make_unique<DragManager>()) {
    GameEventManager& events = *GameContext::eventManager;
    events.onGetUserDataLoadUpdate.add(this, &WorldUserActionManager::setDefaultAction);
    events.onStopGameAction.add(this, [this](GameAction* failedAction) {
        // Only a stop without a failed action brings back the default tool.
        if (!failedAction) setDefaultAction();
    });
    GameContext::framesListener->add(this, [this] { replaced_.clear(); });
}

// Stands here, where DragManager is a complete type, as unique_ptr needs that to delete it.
WorldUserActionManager::~WorldUserActionManager() = default;

void WorldUserActionManager::setAction(std::unique_ptr<UserActionBase> action) {
    // Tested before cleanUp(), so a tool that is turned down leaves the current one at work.
    if (action && !action->enabled()) return;
    cleanUp();
    if (!action) return setDefaultAction();
    UserActionBase& tool = *action;
    // Must be in place before init(), which may already call stopTool() or open something that
    // brings another tool. The reference stays good even then, because the replaced tool is kept
    // in replaced_.
    currentAction_ = std::move(action);
    tool.init();
    // It may have given up at once, and its successor has been announced.
    if (!tool.destroyed()) GameContext::eventManager->onUserActionChanged.raise(&tool);
}

// What a tool sets off while it ends may bring yet another one.
void WorldUserActionManager::cleanUp() {
    while (currentAction_) {
        // Moving it out empties currentAction_ first, so a nested setAction() can't end the same
        // tool twice. The loop then ends whatever tool that call has brought.
        UserActionBase& tool = *replaced_.emplace_back(std::move(currentAction_));
        // Marked before its cleanUp(), so that a stopTool() from in there does nothing.
        tool.markGone();
        tool.cleanUp();
    }
}

void WorldUserActionManager::setDefaultAction() {
    const GameUser* owner = UserManager::instance().sceneOwner();
    // Without an owner there is nothing to choose by, and whatever is current stays.
    if (!owner) return;
    if (owner->isPlayer())
        setAction(std::make_unique<WrenholtUserActionSmart>());
    else
        setAction(std::make_unique<WrenholtUserFriendAction>());
}

bool WorldUserActionManager::goBack() {
    // False tells the caller that there was nothing to put away.
    if (!currentAction_ || !currentAction_->isInUse()) return false;
    setDefaultAction();
    return true;
}

void WorldUserActionManager::setBuyAction(const ItemMeta& item) {
    // Here and in the setters below, the new tool is constructed before the old one is cleaned up,
    // and its init() runs after that. Cursor and locks therefore belong in init(), as the old
    // tool's cleanUp() would undo them if a constructor took them.
    setAction(std::make_unique<WrenholtUserActionBuyTool>(item));
}

void WorldUserActionManager::setBuyByVideoAction(const ItemMeta& item) {
    setAction(std::make_unique<WrenholtUserActionBuyToolByVideo>(item));
}

void WorldUserActionManager::setSeedBuyAction(const ItemMeta& seed) {
    setAction(std::make_unique<WrenholtUserActionSeedBuy>(seed));
}

void WorldUserActionManager::setMoveAction() {
    setAction(std::make_unique<WrenholtUserActionMove>(WrenholtUserActionMove::Mode::move));
}

void WorldUserActionManager::setRotateAction() {
    setAction(std::make_unique<WrenholtUserActionMove>(WrenholtUserActionMove::Mode::rotate));
}

void WorldUserActionManager::setSellAction() {
    setAction(std::make_unique<WrenholtUserActionSell>());
}

void WorldUserActionManager::setShedAction() {
    setAction(std::make_unique<WrenholtUserActionShed>());
}

void WorldUserActionManager::setMoveToolAction(ObjectBase& target) {
    setAction(std::make_unique<WrenholtUserActionMoveTool>(target));
}

void WorldUserActionManager::setMultiToolForClickedObject(
    ObjectBase& target, const std::string& cursorName, std::function<void(ObjectBase&)> onObjectOverAction) {
    setAction(
        std::make_unique<WrenholtUserActionMultiToolBase>(target, cursorName, std::move(onObjectOverAction)));
}

void WorldUserActionManager::setSeedToolForClickedObject(ObjectBase& target, int cropId) {
    const ItemMeta* crop = GameContext::dynamicConfig->getItemMetaById(cropId);
    // An unknown id is logged, and the current tool stays.
    if (!crop) return Log::w(fmt::format("There is no crop {} to sow", cropId), LogTag::WORLD);
    setAction(std::make_unique<WrenholtUserActionCropBuyTool>(target, *crop));
}

void WorldUserActionManager::setClickerObjectAction(ObjectBase& target, const std::string& cursorName) {
    setAction(std::make_unique<WrenholtUserActionClickerObject>(target, cursorName));
}

bool WorldUserActionManager::isMultiToolActionActive() const {
    // Also false when there is no tool, as the cast of a null pointer gives null. Other sweeping
    // tools don't count.
    return dynamic_cast<WrenholtUserActionMultiToolBase*>(currentAction_.get()) != nullptr;
}

}  // namespace wrenholt
