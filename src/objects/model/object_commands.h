// For commands whose variable "itemID" names an object of the estate: what they do is a method of the object.
// When the object is gone or out of the player's reach, they do nothing and aren't sent.
//
//     commands.add(Command::UPGRADE_BUILD, {}, forObject(&FactoryBase::processLocalFactoryImprove));
#pragma once

#include <functional>
#include <memory>

#include "core/commands/game_action.h"
#include "objects/model/object_base.h"

namespace wrenholt {

// Null if there is none.
std::shared_ptr<ObjectBase> objectOf(const GameAction& action);
// Queues a command that names the object so.
void sendCommand(std::string_view command, ObjectBase& object, URLVariables variables = {});

CommandEffect forObject(std::function<void(ObjectBase&, GameAction&)> processLocal);

// Objects of other kinds skip it.
template <class Kind>
CommandEffect forObject(void (Kind::*processLocal)(GameAction&)) {
    return forObject([processLocal](ObjectBase& object, GameAction& action) {
        auto* target = dynamic_cast<Kind*>(&object);
        target ? (target->*processLocal)(action) : action.skip();
    });
}

}  // namespace wrenholt
