// How the game talks to the page of a portal, whose script it doesn't trust to be sound:
//
//     Page::call("FApiUiCall", Json::array({"showInvite", parameters}), onResult, onError);
//
// Of all that the page answers to a call, only the first counts. Any handler may be missing.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "core/data/log.h"
#include "platform/portals/iexternal_interface.h"

namespace wrenholt {

struct Page {
    using OnResult = IExternalInterface::OnResult;
    using OnError = IExternalInterface::OnError;
    using Ids = std::vector<std::string>;

    // Seconds for which the start of the game waits for one answer.
    static constexpr int PATIENCE = 20;

    static IExternalInterface& bridge();
    static const tessel::Json& launchParams();

    static void call(const std::string& function, const tessel::Json& arguments = {}, OnResult onResult = {},
                     OnError onError = {});
    // For what the start waits for: an answer that takes too long is an error.
    static void callInTime(const std::string& function, OnResult onResult, OnError onError);
    static void afterPatience(std::function<void()> action);
    // For portals with one function for all their methods. A failure is logged, and answers a missing value
    // unless the caller listens for it.
    static void callMethod(const std::string& function, const std::string& method, const tessel::Json& value,
                           OnResult onResult, LogTag tag, OnError onError = {});

    // The page's own dialogs would be hidden behind the game.
    static void leaveFullScreen();

    // ---- What the page says ----
    // A text or a number; nothing for all else.
    static std::optional<std::string> textOf(const tessel::Json& value);
    // The texts in an array, or those that its objects have under this key.
    static Ids idsIn(const tessel::Json& list, std::string_view key = {});
    // For the log: without keys, tokens, signatures and payment links.
    static std::string masked(const tessel::Json& value);

    // ---- What it is told ----
    static std::string joined(const Ids& ids);
    // The first so many characters.
    static std::string cut(std::string_view text, size_t length);
};

// Calls back whoever asked for that.
template <class Callback, class... Answer>
void answerTo(const Callback& callback, Answer&&... answer) {
    if (callback) callback(std::forward<Answer>(answer)...);
}

// A script of the page that must be started before it is used. It is started once for all who ask meanwhile;
// if that fails they all hear of it, and the next one who asks tries again.
class PageStart {
public:
    struct Names {
        std::string function, startedLine, failure;
        LogTag tag;
    };

    explicit PageStart(Names names) : names_(std::move(names)) {}

    void whenReady(std::function<void()> onReady, Page::OnError onError);

private:
    struct Waiting {
        std::function<void()> onReady;
        Page::OnError onError;
    };

    Names names_;
    bool isReady_ = false;
    std::vector<Waiting> waiting_;
};

}  // namespace wrenholt
