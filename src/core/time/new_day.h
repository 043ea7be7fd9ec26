// Brings the new day to whoever plays on when the date turns. What begins, ends or is won at a date is dealt
// by the server at a login; a client that stays open asks for the same once, a second after midnight. So
// nothing waits for a new start.
#pragma once

#include "core/startup/singleton.h"
#include "core/time/renewal_timer.h"

namespace tessel {
class Json;
}

namespace wrenholt {

class GameAction;

class NewDay : public Singleton<NewDay> {
public:
    void loadState(const GameAction& action);

private:
    static void ask();
    static void dressEstateFor(const tessel::Json& seasons);

    RenewalTimer next_{ask, "NewDay_next"};
};

}  // namespace wrenholt
