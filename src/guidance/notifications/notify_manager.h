// What the player asks of his friends, and tells them on their walls.
// TODO(guidance/notifications): everything but what others ask
#pragma once

#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class NotifyManager : public Singleton<NotifyManager> {
public:
    // The requests that can be sent, by their names.
    tessel::Json gameRequests() const { return {}; }
};

}  // namespace wrenholt
