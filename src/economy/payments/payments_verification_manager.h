// Lets the store finish what an earlier run of the game left open: payments that never reached the server,
// and those that the server has confirmed without the store hearing of it.
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class GameAction;

class PaymentsVerificationManager : public Singleton<PaymentsVerificationManager> {
public:
    // Reads "payments_verification_data".
    void loadState(const GameAction& action);
    // The game is loaded anew, and drops the commands that wait: the store is asked once more.
    void reset() { initialized_ = false; }

private:
    bool initialized_ = false;
};

}  // namespace wrenholt
