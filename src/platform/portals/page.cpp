/*
 * Carries calls to the portal's page and brings its answers back in a form that the game can rely
 * on. Calls with handlers pass through a guard that lets one answer through, and those made in
 * time also race against a timer. PageStart builds on this to start a script once for many callers
 * and to keep them waiting meanwhile. The helpers for texts, ids and logs turn odd or missing
 * values into empty ones, so callers needn't check the types.
 */
#include "platform/portals/page.h"

#include <fmt/ranges.h>

#include "core/startup/game_context.h"
#include "core/time/timer_helper.h"
#include "platform/login/api_manager.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Of the two that this gives, one runs, once.
std::pair<Page::OnResult, Page::OnError> firstOf(Page::OnResult onResult, Page::OnError onError) {
    // Shared by both handlers and their copies. It is set before the handler runs, so a second
    // answer that arrives during the first is dropped too.
    const auto isAnswered = std::make_shared<bool>(false);
    return {[isAnswered, onResult = std::move(onResult)](const Json& result) {
                if (!std::exchange(*isAnswered, true)) answerTo(onResult, result);
            },
            [isAnswered, onError = std::move(onError)](const std::string& message) {
                if (!std::exchange(*isAnswered, true)) answerTo(onError, message);
            }};
}

// Looks for the words anywhere in the name and ignores case: "authKey" becomes "authkey" and
// matches "key", while "sign" and "signature" match "sig".
bool namesSecret(std::string_view name) {
    constexpr std::string_view words[] = {"key", "token", "sig", "secret", "session", "link"};
    const std::string lower = tessel::lowerCase(name);
    return std::ranges::any_of(words, [&](std::string_view word) { return lower.find(word) != lower.npos; });
}

// Works on a copy and goes down through arrays and objects. A member with a secret name is
// replaced whole, with all that is inside it: {"user": {"id": 5, "sessionKey": "x"}} keeps the 5
// and gets "***" for the key.
Json withoutSecrets(const Json& value) {
    Json result = value.isArray() ? Json::array() : value;
    if (value.isArray())
        for (const Json& element : value)
            result.add(withoutSecrets(element));
    for (const auto& [name, member] : value.members())
        result.set(name, namesSecret(name) ? Json("***") : withoutSecrets(member));
    return result;
}

}  // namespace

IExternalInterface& Page::bridge() {
    return *GameContext::apiManager->platform->externalInterface();
}

const Json& Page::launchParams() {
    return GameContext::apiManager->platform->launchParams;
}

void Page::call(const std::string& function, const Json& arguments, OnResult onResult, OnError onError) {
    if (!onResult && !onError) return bridge().call(function, arguments);
    const auto [take, fail] = firstOf(std::move(onResult), std::move(onError));
    bridge().call(function, arguments, take, fail);
}

void Page::callInTime(const std::string& function, OnResult onResult, OnError onError) {
    const auto [take, fail] = firstOf(std::move(onResult), std::move(onError));
    // The timer isn't cancelled by an answer. When it fires afterwards it finds the call answered
    // and does nothing; in the same way a page that answers after the timeout isn't heard.
    afterPatience(std::bind_front(fail, "the page doesn't answer"));
    bridge().call(function, {}, take, fail);
}

void Page::afterPatience(std::function<void()> action) {
    TimerHelper::setTimeout(std::move(action), PATIENCE);
}

void Page::callMethod(const std::string& function, const std::string& method, const Json& value,
                      OnResult onResult, LogTag tag, OnError onError) {
    // A method without a value gets an empty array, so the page finds two arguments in either
    // case.
    const Json argument = value.orElse(Json::array());
    Log::i(fmt::format("invoking {} {}({})", function, method, masked(argument)), tag);
    call(function, Json::array({method, argument}), onResult, [=](const std::string& error) {
        Log::e(fmt::format("invoking {}({}) failed: {}", function, masked(argument), error), tag);
        onError ? onError(error) : answerTo(onResult, Json());
    });
}

void Page::leaveFullScreen() {
    PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    if (platform.fullScreen()) platform.setFullScreen(false);
}

std::optional<std::string> Page::textOf(const Json& value) {
    // Pages give ids as numbers or as texts, and both end up as text: 42 and "42" are the same id.
    // True, null, arrays and objects give nothing.
    if (value.isText() || value.isNumber()) return value.asText();
    return {};
}

Page::Ids Page::idsIn(const Json& list, std::string_view key) {
    Ids ids;
    if (!list.isArray()) return ids;
    // Elements without a usable id are left out, so the result can be shorter than the list: with
    // the key "id", [{"id": 7}, {"id": ""}, {}] gives just "7".
    for (const Json& element : list)
        if (std::string id = textOf(key.empty() ? element : element[key]).value_or(""); !id.empty())
            ids.push_back(std::move(id));
    return ids;
}

std::string Page::masked(const Json& value) {
    return withoutSecrets(value).asText();
}

std::string Page::joined(const Ids& ids) {
    return fmt::format("{}", fmt::join(ids, ","));
}

std::string Page::cut(std::string_view text, size_t length) {
    // A position in bytes, while length counts characters. In UTF-8, "añb" cut to 2 moves it to 1
    // and then to 3, so the ñ stays whole.
    size_t end = 0;
    for (; length > 0 && end < text.size(); length--)
        tessel::nextCharacter(text, end);
    return std::string(text.substr(0, end));
}

void PageStart::whenReady(std::function<void()> onReady, Page::OnError onError) {
    if (isReady_) return answerTo(onReady);
    waiting_.push_back({std::move(onReady), std::move(onError)});
    // The first to wait goes on to call the page. Those who come before it answers just join the
    // list.
    if (waiting_.size() > 1) return Log::i("api not inited yet, queueing call", names_.tag);
    const auto begin = [this](const Json&) {
        Log::i(names_.startedLine, names_.tag);
        // Set before the callers are told, so that one who asks again from its own callback is
        // answered at once. Some do: the payments of YG are started from such a callback.
        isReady_ = true;
        for (const Waiting& caller : std::exchange(waiting_, {}))
            answerTo(caller.onReady);
    };
    Page::callInTime(names_.function, begin, [this](const std::string&) {
        // The list is emptied before anyone is told. A caller who asks again from its error
        // handler is then the first in a new list and starts a new attempt.
        for (const Waiting& caller : std::exchange(waiting_, {}))
            answerTo(caller.onError, names_.failure);
    });
}

}  // namespace wrenholt
