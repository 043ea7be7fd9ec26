/*
 * Answers the calls the game makes to its page and raises the page's callbacks in the game. Each
 * call is noted in lastCalls_, takes the next trouble queued under its name, and then fails, gets
 * garbage or goes on to play. The troubles late, silent and twice are wrapped around the answer
 * alone, so the work behind the call is still done. Only get_launch_params runs inside the call
 * itself; the rest waits a frame.
 */
#include "platform/portals/stand_in/stand_in_page.h"

#include "core/startup/game_context.h"
#include "core/time/frame_sheduler.h"
#include "core/time/timer_helper.h"
#include "platform/portals/page.h"
#include "tessel/data/digests.h"
#include "tessel/platform/device.h"
#include "tessel/platform/input.h"

namespace wrenholt {

using tessel::Json;

StandInPage::StandInPage(const Json& settings) : launch_(settings["launch"]) {
    const std::string digest = tessel::sha256("viewer " + tessel::Device::instance().id());
    // Seven hex digits make at most 268435455, which fits an int, while eight could make std::stoi
    // throw. The added 1000 keeps the player's id clear of the friends' ids 11 and 22.
    viewerID_ = std::to_string(1000 + std::stoi(digest.substr(0, 7), nullptr, 16));
    for (const auto& [name, troubles] : settings["troubles"].members())
        for (const Json& trouble : troubles)
            addTrouble(name, tessel::enumFromText<Trouble>(trouble.asText()).value_or(Trouble::none));
    GameContext::framesListener->add(this, [this] {
        const int wheel = tessel::Input::instance().wheelSteps();
        if (wheel != 0) raise("onMouseWheelFromIFrame", wheel > 0 ? 1 : -1);
    });
}

void StandInPage::call(const std::string& function, const Json& arguments, OnResult onResult,
                       OnError onError) {
    // For ["friends.get", {...}] the name is "friends.get" and the value is the object after it.
    // For [{"method": "pay"}] the value is that first object itself. Without a method, the
    // function's own name is used.
    const Json method = arguments[0].isText() ? arguments[0] : arguments[0]["method"];
    const Call asked{.function = function,
                     .name = method.orElse(function).asText(),
                     .value = arguments[arguments[0].isText() ? 1 : 0],
                     .answer = [onResult](const Json& result) { answerTo(onResult, result); },
                     .fail = [onError](const std::string& message) { answerTo(onError, message); }};
    lastCalls_.set(asked.name, Json::array({function, arguments.orElse(Json::array())}));
    const Trouble trouble = nextTrouble(asked.name);
    const auto run = [this, trouble, call = troubled(asked, trouble)] {
        if (trouble == Trouble::fails) return call.fail("the page has failed");
        if (trouble == Trouble::garbage) return call.answer(Json::array({nullptr, Json::object(), true}));
        play(call);
    };
    if (function == "get_launch_params") return run();
    GameContext::frameSheduler->executeAfterFrames(whileAlive(this, run), 1);
}

StandInPage::Trouble StandInPage::nextTrouble(const std::string& name) {
    std::deque<Trouble>& troubles = troubles_[name];
    if (troubles.empty()) return Trouble::none;
    // An entry serves one call: after ["none", "fails"] the first call passes and the second
    // fails.
    const Trouble next = troubles.front();
    troubles.pop_front();
    return next;
}

StandInPage::Call StandInPage::troubled(Call call, Trouble trouble) {
    call.answer = [this, trouble, answer = call.answer](const Json& result) {
        if (trouble == Trouble::late)
            TimerHelper::setTimeout(whileAlive(this, [answer, result] { answer(result); }), LATE_SECONDS);
        else if (trouble != Trouble::silent)
            answer(result);
        if (trouble == Trouble::twice) answer(result);
    };
    return call;
}

void StandInPage::addAnsweringCallback(const std::string& name, Callback callback) {
    callbacks_[name] = std::move(callback);
}

Json StandInPage::raise(const std::string& name, const Json& value) {
    const auto callback = callbacks_.find(name);
    return callback == callbacks_.end() ? Json() : callback->second(value);
}

}  // namespace wrenholt
