/*
 * Works out the player's energy from a kept amount and the time of its next step. reckon carries
 * that state forward to now through stepUntil, in sections wherever a buff has ended; addEnergy
 * and changeMaximum start from its result and store a new state through keep. The timer only tells
 * when to look again and leaves kept_ as it is.
 */
#include "economy/rewards/energy_manager.h"

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/date.h"
#include "core/data/string_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/time/time_manager.h"
#include "economy/buffs/buff_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/notifications/notifications_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/user_manager.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr const char* INFO_USER_ENERGY_ATTR = "ue";
constexpr const char* INFO_UPDATE_TIME_END_ATTR = "ute";

}  // namespace

void EnergyManager::loadState(const GameAction& action) {
    if (const Json data = action.xml.findElement("energy_data").get<Json>("value"); data.isObject()) {
        const int64_t nextStep = data[INFO_UPDATE_TIME_END_ATTR].asLong();
        // A time that is missing or not above 0 means that no step was pending. saveState leaves
        // the attribute out in just that case.
        kept_ = {data[INFO_USER_ENERGY_ATTR].asLong(), nextStep > 0 ? nextStep : NO_STEP};
    }
    awaitNextStep();  // every answer sets the clock anew
}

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
    // The last set whose level is reached wins, so the sets have to stand in rising order of
    // level. With the pairs 1, 20 and 10, 25, level 9 gives 20 and level 12 gives 25. An entry
    // that isn't a pair is passed over, and if none fits the maximum is 0.
    for (const Json& set : config()["max_energy_sets"]) {
        const std::vector<std::string> numbers = StringHelper::splitList(set.asText());
        if (numbers.size() == 2 && level >= Json(numbers[0]).asLong()) maximum = Json(numbers[1]).asInt();
    }
    return maximum;
}

int64_t EnergyManager::maxEnergy() const {
    return maxEnergyAt(TimeManager::instance().gameTime());
}

int64_t EnergyManager::maxEnergyAt(int64_t time) const {
    return maxEnergyForLevel(UserManager::instance().player()->level) +
           VipManager::instance().additionalEnergy() + BuffManager::instance().additionToEnergyLimit(time);
}

// Nothing else has changed since it was kept, but buffs may have ended. The steps before that had them.
EnergyManager::Level EnergyManager::reckon() const {
    if (kept_.nextStep == NO_STEP) return kept_;
    // A set puts the ends in order of time, as the sections below need them, and takes two buffs
    // that end together as one.
    std::set<int64_t> ends;
    for (const std::string_view type : {BuffItemBase::ENERGY_SPEED_BUFF, BuffItemBase::ENERGY_MAX_BUFF})
        if (const BuffItemBase* buff = BuffManager::instance().findBuff(type))
            if (buff->isActiveState() && buff->isOverAt(TimeManager::instance().gameTime()))
                ends.insert(buff->finishTime());

    Level level = kept_;
    for (const int64_t end : ends) {
        // The steps up to the second before the end are taken with the buff. If the limit then
        // falls from 40 to 25 and the energy is 30, no further step is pending.
        level = stepUntil(level, end - 1);
        if (level.energy >= maxEnergyAt(end)) level.nextStep = NO_STEP;
    }
    return stepUntil(level, TimeManager::instance().gameTime());
}

// All these steps are as the one at that time would be.
EnergyManager::Level EnergyManager::stepUntil(Level from, int64_t time) const {
    if (from.nextStep == NO_STEP || time < from.nextStep) return from;
    const int interval = updateSecondsInteval();
    // A Level made from the energy alone has NO_STEP by default, so the energy then stands still.
    // This also guards the division below.
    if (interval < 1) return {from.energy};

    const int64_t perStep =
        std::max(static_cast<int>(BuffManager::instance().energySpeedBuffMultiplier(time)), 1);
    // The step due at nextStep counts as one, and each full interval since as another. With
    // nextStep 100, an interval of 60 and the time 230 that is 1 + 130 / 60 = 3 steps, and the
    // next is due at 280.
    const int64_t steps = 1 + (time - from.nextStep) / interval;
    // Rounded up: from 7 to 20 at 5 a step it takes (13 + 4) / 5 = 3 steps.
    const int64_t stepsToFull =
        std::max<int64_t>((maxEnergyAt(time) - from.energy + perStep - 1) / perStep, 1);
    if (steps >= stepsToFull) return {from.energy + stepsToFull * perStep};
    return {from.energy + steps * perStep, from.nextStep + steps * interval};
}

std::string EnergyManager::getTimerTooltip() const {
    const auto line = [](const char* key, const auto&... values) {
        return tessel::formatText(GameContext::text->get(key), values...);
    };
    std::string hint = line("uiEnergyHint", energy(), maxEnergy());
    const int64_t ofLevel = maxEnergyForLevel(UserManager::instance().player()->level);
    // With 20 from the level and a maximum of 27 the line tells 20 and 7, the 7 being what VIP and
    // buffs add.
    if (maxEnergy() > ofLevel) hint += "\n" + line("uiEnergyHintBonus", ofLevel, maxEnergy() - ofLevel);
    if (tickEntity_.isUndefined()) return hint;
    return hint + "\n" +
           line("uiEnergyHintNext", Date::getFormattedTimeTickString(tickEntity_.evalSecondsToFinish()));
}

void EnergyManager::addEnergy(int64_t value) {
    BuffManager::instance().tryEnergyAddTrigger(value, maxEnergy());
    const Level level = reckon();
    // The throw comes before keep, so a cost that can't be paid is never entered.
    if (level.energy + value < 0) {
        const ItemMeta* meta = GameContext::dynamicConfig->getItemMetaByName(ResourceNames::ENERGY);
        throw ResourceError(ResourceError::INSUFFICIENT_RESOURCE, ItemMeta::orNone(meta), value,
                            level.energy);
    }
    // A pending step keeps its time, so spending more doesn't start the countdown over.
    keep({level.energy + value, level.nextStep});
}

void EnergyManager::changeMaximum(const std::function<void()>& change) {
    // Must come before the change: reckoned afterwards, steps already past would be taken with the
    // new speed and maximum.
    const Level level = reckon();
    change();
    keep(level);
}

void EnergyManager::keep(Level level) {
    const int interval = updateSecondsInteval();
    // A countdown begins only when the energy falls below the maximum with no step pending.
    // Spending 1 of 20 at time 500 with an interval of 60 sets the next step to 560.
    if (level.energy >= maxEnergy() || interval < 1)
        level.nextStep = NO_STEP;
    else if (level.nextStep == NO_STEP)
        level.nextStep = TimeManager::instance().gameTime() + interval;
    kept_ = level;
    awaitNextStep();
    NotificationsManager::instance().addNotification(NotificationsManager::MAX_ENERGY_TYPE,
                                                     interval * (maxEnergy() - level.energy));
}

void EnergyManager::awaitNextStep() {
    // Taken from reckon, since the step in kept_ may be long past.
    tickEntity_.createTickFromServerTime(reckon().nextStep, 0, EntityTick::IfPassed::ignore);
}

// No energy is added here, as it follows from the time alone. Only the timer and the panels have
// to catch up.
void EnergyManager::onAddNewEnergyTick() {
    awaitNextStep();
    if (UIContext::exists()) UIContext::instance().updateGuiPanelsOnAction();
}

}  // namespace wrenholt
