// A command for an object of the estate, which its variable "itemID" or "item_id" names. Once the object is
// gone, the command is skipped.
#pragma once

#include "core/commands/game_action.h"

namespace wrenholt {

class ObjectBase;

class TurboActionWithTarget : public GameAction {
protected:
    bool tryProcessAction() override;
    // Null if it is gone.
    ObjectBase* worldObject() const;
};

}  // namespace wrenholt
