// The gifts that players send each other.
// TODO(economy/gifts): everything but what others ask
#pragma once

#include "core/data/geometry.h"
#include "core/startup/singleton.h"

namespace wrenholt {

class GiftManager : public Singleton<GiftManager> {
public:
    // Those that wait in the mail.
    int giftCount() const { return 0; }

    Vec3 endPoint{0};  // where the next gift that is sent flies to
};

}  // namespace wrenholt
