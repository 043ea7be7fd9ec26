// For commands whose variable "itemID" names an object of the estate: what they do is a method of the object.
// When the object is gone, they do nothing and aren't sent.
//
//     commands.add(Command::UPGRADE_BUILD, {}, forObject(&BuildingBase::processLocalUpgradeBuild));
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

template <class Kind>
std::function<void(GameAction&)> forObject(void (Kind::*processLocal)(GameAction&)) {
    return [processLocal](GameAction& action) {
        // Kept, as it may take itself off the estate.
        const std::shared_ptr<ObjectBase> object = objectOf(action);
        Kind* target = nullptr;
        if constexpr (std::derived_from<ObjectBase, Kind>)
            target = object.get();
        else
            target = dynamic_cast<Kind*>(object.get());
        if (!target) return action.skip();
        (target->*processLocal)(action);
    };
}

}  // namespace wrenholt
