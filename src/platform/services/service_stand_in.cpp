#include "platform/services/service_stand_in.h"

#include "core/config/static_config.h"
#include "core/time/frame_sheduler.h"
#include "core/time/timer_helper.h"
#include "tessel/storage/preferences.h"

namespace wrenholt {

using tessel::Json;

StandInDesk::StandInDesk() : plans(StaticConfig::instance().standIns) {}

Json ServiceStandIn::setting(std::string_view key) const {
    return StandInDesk::instance().plans[name_][key];
}

Json ServiceStandIn::kept() const {
    // With nothing kept yet this is an empty object, so callers can look for keys at once.
    return Json::parse(tessel::Preferences::instance().get("stand_in_" + name_).value_or("{}"));
}

void ServiceStandIn::keep(const Json& state) const {
    tessel::Preferences::instance().set("stand_in_" + name_, state.write());
    // Written out at once, so the state doesn't hang on a later save.
    tessel::Preferences::instance().save();
}

ServiceStandIn::Outcome ServiceStandIn::call(const std::string& operation, Json arguments) const {
    constexpr size_t mostCalls = 1000;
    StandInDesk& desk = StandInDesk::instance();
    // The oldest call makes room first, so the desk never holds more than 1000.
    if (desk.calls.size() == mostCalls) desk.calls.pop_front();
    desk.calls.push_back({name_, operation, std::move(arguments)});

    const Json plan = setting(operation);
    // No list, or one that is used up, means that all goes well.
    if (!plan.isArray() || plan.empty()) return Outcome::works;
    Json rest = Json::array();
    for (size_t i = 1; i < plan.size(); i++)
        rest.add(plan[i]);
    // Puts the plan back without its first word. From ["cancel", "fail"] the first call gets
    // cancel and leaves ["fail"], the second gets fail, and the third works.
    desk.plans.child(name_).set(operation, rest);

    constexpr std::pair<std::string_view, Outcome> words[] = {{"late", Outcome::late},
                                                              {"twice", Outcome::twice},
                                                              {"garbage", Outcome::garbage},
                                                              {"cancel", Outcome::cancel},
                                                              {"fail", Outcome::fail}};
    for (const auto& [word, outcome] : words)
        if (word == plan[0].asText()) return outcome;
    // A word that isn't in the table works too, so ["works", "fail"] lets one call pass and fails
    // the next.
    return Outcome::works;
}

void ServiceStandIn::reply(Outcome outcome, std::function<void(Outcome)> onAnswer) const {
    constexpr float lateSeconds = 5;
    const Outcome told = outcome == Outcome::late || outcome == Outcome::twice ? Outcome::works : outcome;
    // Bound to this service, so an answer that is still waiting is dropped if the service goes
    // first.
    const std::function<void()> tell = whileAlive(this, [=] { onAnswer(told); });
    if (outcome == Outcome::late)
        TimerHelper::setTimeout(tell, lateSeconds);
    else
        FrameSheduler::instance().executeAfterFrames(tell, 1);
    // The second answer comes one frame after the first, so a callback has to bear being run
    // again. firstAnswer is there for callers that must not.
    if (outcome == Outcome::twice) FrameSheduler::instance().executeAfterFrames(tell, 2);
}

}  // namespace wrenholt
