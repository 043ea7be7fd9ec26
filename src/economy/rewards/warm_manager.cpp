/*
 * Stores warmth as a value together with the time of the next step, and works out the present
 * state from the clock when asked. reckon() does this without touching the stored gauge; addWarm()
 * and subWarm() start from its result and store a new gauge through keep(), which also sets the
 * timer. The timer itself changes no warmth: it refreshes the panels and warns the player when he
 * has run out in the cold.
 */
#include "economy/rewards/warm_manager.h"

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/date.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

constexpr const char* INFO_USER_WARM_ATTR = "uw";
constexpr const char* INFO_UPDATE_TIME_END_WARM_ATTR = "utew";

bool isCold() {
    return LocationManager::instance().currentLocation().needWarmClothes();
}

// When a step that begins now is due.
int64_t stepAfter(int interval) {
    // An interval below 1 gives -1, the value of NO_STEP, so no step is awaited.
    return interval < 1 ? -1 : TimeManager::instance().gameTime() + interval;
}

}  // namespace

void WarmManager::loadState(const GameAction& action) {
    if (const auto data = action.xml.findElement("warm_data").get<tessel::Json>("value"); data.isObject()) {
        const int64_t nextStep = data[INFO_UPDATE_TIME_END_WARM_ATTR].asLong();
        // saveState() leaves the time out when no step is awaited, so a time that isn't above zero
        // is read as NO_STEP.
        kept_ = {data[INFO_USER_WARM_ATTR].asLong(), nextStep > 0 ? nextStep : NO_STEP};
    }
    awaitNextStep();  // every answer sets the clock anew
}

void WarmManager::saveState(XmlElement& warmData) const {
    const auto [warm, nextStep] = reckon();
    tessel::Json data = tessel::Json::object({{INFO_USER_WARM_ATTR, warm}});
    if (nextStep != NO_STEP) data.set(INFO_UPDATE_TIME_END_WARM_ATTR, nextStep);
    warmData.setAttribute("value", data);
}

int WarmManager::updateAddSecondsInterval() const {
    return GameContext::dynamicConfig->WarmManagerSettings()["warm_tick_add_interval"].asInt();
}

int WarmManager::updateSubSecondsInterval() const {
    return GameContext::dynamicConfig->WarmManagerSettings()["warm_tick_sub_interval"].asInt();
}

bool WarmManager::allowedByWarm() const {
    return warm() > 0 || !isCold();
}

bool WarmManager::isOfInterest() const {
    return isCold() || warm() < maxWarm;
}

int64_t WarmManager::secondsToThaw() const {
    // Warmth above the maximum gives 0, not a negative time. With 12 of 30 and an interval of 60
    // the result is 18 * 60 = 1080.
    return std::max<int64_t>(maxWarm - warm(), 0) * updateAddSecondsInterval();
}

std::string WarmManager::forecast() const {
    const std::string work = Date::getDurationString(0, secondsOfWork(), 1),
                      thaw = Date::getDurationString(0, secondsToThaw(), 1);
    if (warm() < 1) return tessel::formatText(localized("tripWarmthNone"), thaw);
    if (warm() < maxWarm) return tessel::formatText(localized("tripWarmthLow"), work, thaw);
    return tessel::formatText(localized("tripWarmthFull"), work);
}

WarmManager::Gauge WarmManager::reckon() const {
    const int64_t now = TimeManager::instance().gameTime();
    // Nothing has come due yet, so the stored gauge still holds as it is.
    if (kept_.nextStep == NO_STEP || now < kept_.nextStep) return kept_;
    const int interval = isCold() ? updateSubSecondsInterval() : updateAddSecondsInterval();
    if (interval < 1) return {kept_.warm};

    // The step at nextStep counts as well, hence the 1. In the cold, with warmth 10, nextStep
    // 1000, interval 60 and now 1130, there are 1 + 130 / 60 = 3 steps: warmth is 7 and the next
    // step is due at 1180.
    const int64_t steps = 1 + (now - kept_.nextStep) / interval;
    // Long absences stop at the end of the way: from warmth 2 in the cold, three due steps take
    // only two and leave 0 with NO_STEP.
    const int64_t stepsToEnd = isCold() ? kept_.warm : std::max<int64_t>(maxWarm - kept_.warm, 1);
    const int64_t warm = kept_.warm + std::min(steps, stepsToEnd) * (isCold() ? -1 : 1);
    return {warm, steps >= stepsToEnd ? NO_STEP : kept_.nextStep + steps * interval};
}

void WarmManager::addWarm(int64_t quantity) {
    const auto [warm, nextStep] = reckon();
    if (warm + quantity < 0)
        throw ResourceError(ResourceError::INSUFFICIENT_RESOURCE,
                            ItemMeta::orNone(itemNamed(ResourceNames::WARM)), quantity, warm);
    // Rewards aren't cut off at the maximum: 28 + 10 is kept as 38, and no step is awaited from
    // there.
    if (warm + quantity >= maxWarm) return keep({warm + quantity});
    // A step already awaited keeps its time, so a change of warmth doesn't put it off.
    keep({warm + quantity, nextStep == NO_STEP ? stepAfter(updateAddSecondsInterval()) : nextStep});
}

void WarmManager::subWarm(int quantity) {
    const auto [warm, nextStep] = reckon();
    // Unlike addWarm(), this takes what there is and stops at 0 without an error.
    if (warm <= quantity) return keep({0});
    keep({warm - quantity, nextStep == NO_STEP ? stepAfter(updateSubSecondsInterval()) : nextStep});
}

void WarmManager::beginSteps() {
    // A change of 0 leaves the warmth as reckoned, but goes through the code that starts the clock
    // if none runs and there is a way to go.
    if (isCold())
        subWarm(0);
    else
        addWarm(0);
}

void WarmManager::keep(Gauge gauge) {
    kept_ = gauge;
    awaitNextStep();
}

void WarmManager::awaitNextStep() {
    nextTickTimer_.createTickFromServerTime(reckon().nextStep, 0, EntityTick::IfPassed::ignore);
}

void WarmManager::onTick() {
    // Comes before the check for the UI, so the next step is awaited even while there is no UI to
    // refresh.
    awaitNextStep();
    if (!UIContext::exists()) return;
    UIContext::instance().updateGuiPanelsOnAction();
    if (!allowedByWarm()) EnoughResourceInfoHelper::showWarmWindow();
}

}  // namespace wrenholt
