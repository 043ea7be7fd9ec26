// The player's warmth. In a cold location it falls step by step, and without any he can't clear wild growth
// there; elsewhere it comes back up to a maximum, which only rewards exceed.
//
// Steps that are due are made up for whenever it is asked, in the server's seconds. So the server gets the
// same warmth whenever it hears of a command.
#pragma once

#include <cstdint>
#include <string>

#include "core/startup/singleton.h"
#include "core/time/entity_tick.h"

namespace wrenholt {

class GameAction;
class XmlElement;

class WarmManager : public Singleton<WarmManager> {
public:
    static constexpr int maxWarm = 30;

    void loadState(const GameAction& action);
    void saveState(XmlElement& warmData) const;

    int64_t warm() const { return reckon().warm; }
    void setWarm(int64_t warm) { keep({warm, reckon().nextStep}); }
    bool allowedByWarm() const;
    // The player need not hear of it while he is warm through in a warm place.
    bool isOfInterest() const;
    int64_t secondsOfWork() const { return warm() * updateSubSecondsInterval(); }  // in the cold
    int64_t secondsToThaw() const;                                                 // elsewhere
    // In words, for who is about to go into the cold: whether he can work there, and whether waiting pays.
    std::string forecast() const;
    // Between two steps, in seconds. Below 1 there are none.
    int updateAddSecondsInterval() const;
    int updateSubSecondsInterval() const;

    // Throws a ResourceError if less than nothing would be left.
    void addWarm(int64_t quantity);
    void subWarm(int quantity);
    // For the server, when the player comes to a location: steps begin if there is a way to go.
    void beginSteps();

private:
    static constexpr int64_t NO_STEP = -1;
    struct Gauge {
        int64_t warm = maxWarm;
        int64_t nextStep = NO_STEP;
    };

    Gauge reckon() const;
    void keep(Gauge gauge);
    void awaitNextStep();
    void onTick();

    Gauge kept_;
    EntityTick nextTickTimer_{[this] { onTick(); }, "warmManager_"};
};

}  // namespace wrenholt
