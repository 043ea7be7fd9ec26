/*
 * Answers a visitor's click on another player's estate. The inherited click handling runs first;
 * then a decoration that may hide something is passed to the hidden decor game, provided the owner
 * is among the real neighbours. If the game ties the object to a task, its tooltip is the answer.
 * Otherwise the visitor is told that he can't act here, unless the object is passable.
 */
#include "display/tools/friend_tool.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/decor/decor_object_base.h"
#include "objects/decor/decor_reward_base.h"
#include "objects/decor/pick_decor_base.h"
#include "objects/decor/present_factory.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

bool isAtNeighbours() {
    const GameUser& owner = *UserManager::instance().sceneOwner();
    return std::ranges::count(NeighborsManager::instance().realNeighbours(), owner.farmID(),
                              &GameUser::farmID) > 0;
}

template <class... Kinds>
bool isAnyOf(const ObjectBase& object) {
    return (dynamic_cast<const Kinds*>(&object) || ...);
}

}  // namespace

// Decorations only.
bool WrenholtUserFriendAction::canSelectObjectOnOver(const ObjectBase& obj) const {
    return isAnyOf<DecorObjectBase, PickDecorBase, DecorRewardBase, PresentFactory>(obj);
}

void WrenholtUserFriendAction::onSceneClick(const Vec3& clickPos, ObjectBase* clicked) {
    WrenholtUserActionSmart::onSceneClick(clickPos, clicked);
    // The object under the pointer takes precedence over the clicked one. Since only decorations
    // can be selected that way, the clicked one still matters for the rest, which get the
    // notification.
    ObjectBase* obj = currentOverObject_ ? currentOverObject_.get() : clicked;
    if (!obj) return;
    // A hiddenDecor of -1 means that there is none. It is tested first, which spares the search
    // through the neighbours for ordinary objects.
    if (obj->meta().hiddenDecor() != -1 && isAtNeighbours()) {
        HiddenDecorGameManager::instance().clikOnDecor(obj, UserManager::instance().sceneOwner()->farmID());
        if (HiddenDecorGameManager::instance().connectedTaskWithObject(*obj)) {
            lastObjectBaseWithTooltip_ = obj;
            return obj->objectUI()->showClickTooltip(this);
        }
    }
    // On a path he just walks on.
    if (!obj->passable())
        UIContext::instance().showNotification(GameContext::text->get("neighbour_object_error"), RED);
}

}  // namespace wrenholt
