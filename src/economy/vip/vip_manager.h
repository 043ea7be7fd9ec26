// The player's VIP levels.
// TODO(economy/vip): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class VipManager : public Singleton<VipManager> {
public:
    // Whether a new VIP level is being celebrated.
    bool inProcess() const { return false; }
};

}  // namespace wrenholt
