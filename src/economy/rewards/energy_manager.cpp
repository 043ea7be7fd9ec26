#include "economy/rewards/energy_manager.h"

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/time/time_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/user_manager.h"
#include "tessel/data/numbers.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr const char* INFO_USER_ENERGY_ATTR = "ue";
constexpr const char* INFO_UPDATE_TIME_END_ATTR = "ute";
// How many seconds the time that a command tells may be ahead of the server's own.
constexpr int64_t clockTolerance = 2;

}  // namespace

EnergyManager::CommandTime::CommandTime(GameAction& action) {
    EnergyManager& manager = instance();
    const int64_t now = manager.now();
    manager.commandTime_ = std::min(action.urlVars.get("command_time", now), now + clockTolerance);
    action.urlVars.set("command_time", *manager.commandTime_);
}

EnergyManager::CommandTime::~CommandTime() {
    instance().commandTime_.reset();
}

void EnergyManager::loadState(const GameAction& action) {
    if (const Json data = action.xml.findElement("energy_data").get<Json>("value"); data.isObject()) {
        const int64_t nextStep = data[INFO_UPDATE_TIME_END_ATTR].asLong();
        kept_ = {data[INFO_USER_ENERGY_ATTR].asLong(), nextStep > 0 ? nextStep : NO_STEP};
        keptAt_ = 0;
    }
    awaitNextStep();  // every answer sets the clock anew
}

// Not as it is now: commands that are yet to be told may have run before this moment.
void EnergyManager::saveState(XmlElement& energyData) const {
    Json data = Json::object({{INFO_USER_ENERGY_ATTR, kept_.energy}});
    if (kept_.nextStep != NO_STEP) data.set(INFO_UPDATE_TIME_END_ATTR, kept_.nextStep);
    energyData.setAttribute("value", data);
}

Json EnergyManager::config() const {
    return ABTestManager::instance().abtestEnergyLimitWrap(
        GameContext::dynamicConfig->EnergyConfigSettings());
}

int EnergyManager::maxEnergyForLevel(int64_t level) const {
    int maximum = 0;
    for (const Json& set : config()["max_energy_sets"]) {
        const std::vector<std::string> numbers = StringHelper::splitList(set.asText());
        if (numbers.size() == 2 && level >= Json(numbers[0]).asLong()) maximum = Json(numbers[1]).asInt();
    }
    return maximum;
}

int64_t EnergyManager::maxEnergy() const {
    // TODO(economy/vip): plus VipManager::additionalEnergy
    // TODO(economy/buffs): plus BuffManager::additionToEnergyLimit
    return maxEnergyForLevel(UserManager::instance().player()->level);
}

// An answer may put the server's clock back by a second, but no step is taken back.
int64_t EnergyManager::now() const {
    return commandTime_.value_or(std::max(TimeManager::instance().currentServerTimeInSeconds(), keptAt_));
}

EnergyManager::Level EnergyManager::reckon() const {
    if (kept_.nextStep == NO_STEP || now() < kept_.nextStep) return kept_;
    const int interval = updateSecondsInteval();
    if (interval < 1) return {kept_.energy};

    // TODO(economy/buffs): the whole part of BuffManager::energySpeedBuffMultiplier, and 1 at least
    const int64_t perStep = 1;
    const int64_t steps = 1 + (now() - kept_.nextStep) / interval;
    const int64_t stepsToFull = std::max<int64_t>((maxEnergy() - kept_.energy + perStep - 1) / perStep, 1);
    if (steps >= stepsToFull) return {kept_.energy + stepsToFull * perStep};
    return {kept_.energy + steps * perStep, kept_.nextStep + steps * interval};
}

void EnergyManager::addEnergy(int64_t value) {
    // TODO(economy/buffs): BuffManager::tryEnergyAddTrigger with the value and maxEnergy()
    const Level level = reckon();
    if (level.energy + value < 0) {
        const ItemMeta* meta = GameContext::dynamicConfig->getItemMetaByName(ResourceNames::ENERGY);
        throw ResourceError(ResourceError::INSUFFICIENT_RESOURCE, ItemMeta::orNone(meta), value,
                            level.energy);
    }
    keep({level.energy + value, level.nextStep});
}

void EnergyManager::changeMaximum(const std::function<void()>& change) {
    const Level level = reckon();
    change();
    keep(level);
}

void EnergyManager::keep(Level level) {
    const int interval = updateSecondsInteval();
    if (level.energy >= maxEnergy() || interval < 1)
        level.nextStep = NO_STEP;
    else if (level.nextStep == NO_STEP)
        level.nextStep = now() + interval;
    kept_ = level;
    keptAt_ = now();
    awaitNextStep();
    // TODO(guidance/notifications): addNotification of "max_energy_notification" with "timeDelaySec", the
    // interval times what is missing; nothing missing cancels it
}

void EnergyManager::awaitNextStep() {
    tickEntity_.createTickFromServerTime(reckon().nextStep, 0, EntityTick::IfPassed::ignore);
}

void EnergyManager::onAddNewEnergyTick() {
    awaitNextStep();
    if (UIContext::exists()) UIContext::instance().updateGuiPanelsOnAction();
}

}  // namespace wrenholt
