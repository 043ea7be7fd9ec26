// The player's strength for work on the estate. It comes back step by step up to a maximum; only rewards lift
// it above that.
//
// Nothing counts the steps as they come. The energy is reckoned from how it stood after the last change, in
// the server's seconds. So the server gets the same energy whenever it hears of a command, and hours away
// cost no more than a second does.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "core/startup/singleton.h"
#include "core/time/entity_tick.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameAction;
class XmlElement;

class EnergyManager : public Singleton<EnergyManager> {
public:
    void loadState(const GameAction& action);
    void saveState(XmlElement& energyData) const;

    int64_t energy() const { return reckon().energy; }
    int64_t maxEnergy() const;
    int maxEnergyForLevel(int64_t level) const;
    // Between two steps. Below 1 there are none.
    int updateSecondsInteval() const { return config()["energy_tick_interval"].asInt(); }
    // The next step, for countdowns. Undefined while the energy is full.
    EntityTick& tickEntity() { return tickEntity_; }

    // For the player: how much there is, what makes up the maximum, and when more comes.
    std::string getTimerTooltip() const;

    // Throws a ResourceError if less than nothing would be left.
    void addEnergy(int64_t value);
    // Whatever changes the maximum or the speed does so in here, so that the steps so far count as they were.
    void changeMaximum(const std::function<void()>& change);
    // When an answer has told of such a change.
    void awaitNextStep();

private:
    static constexpr int64_t NO_STEP = -1;
    struct Level {
        int64_t energy = 0;
        int64_t nextStep = NO_STEP;
    };

    tessel::Json config() const;
    int64_t maxEnergyAt(int64_t time) const;
    Level reckon() const;
    Level stepUntil(Level from, int64_t time) const;
    void keep(Level level);
    void onAddNewEnergyTick();

    Level kept_;
    EntityTick tickEntity_{[this] { onAddNewEnergyTick(); }, "EnergyManager_energyTick"};
};

}  // namespace wrenholt
