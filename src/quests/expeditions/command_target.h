// What commands of the traveller are meant for. It takes no second one of a name while the first waits.
#pragma once

#include "core/commands/actions_queue.h"
#include "core/commands/game_action_processor.h"
#include "core/commands/queued_action_object.h"

namespace wrenholt {

class TravellerCommandTarget : public IQueuedActionObject, public tessel::Trackable {
public:
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override {
        return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
    }
    void send(std::string_view command, URLVariables urlVars = {}, ParametersCollection clientParams = {}) {
        GameActionProcessor::actionsQueue().enqueueActionWithObject(command, this, std::move(urlVars),
                                                                    std::move(clientParams));
    }
};

}  // namespace wrenholt
