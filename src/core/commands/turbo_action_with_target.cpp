/*
 * Lets a command go on only while the object it names is found in the world; otherwise skips it.
 */
#include "core/commands/turbo_action_with_target.h"

#include "core/startup/game_context.h"
#include "display/world/world.h"

namespace wrenholt {

ObjectBase* TurboActionWithTarget::worldObject() const {
    const WorldObjects& objects = GameContext::world->objects;
    ObjectBase* object = objects.getById(urlVars.get("itemID", 0));
    // Tried whenever "itemID" finds nothing, be it missing or its object gone.
    return object ? object : objects.getById(urlVars.get("item_id", 0));
}

bool TurboActionWithTarget::tryProcessAction() {
    if (worldObject()) return GameAction::tryProcessAction();
    skip();
    return true;
}

}  // namespace wrenholt
