// The bridge to the web page around the game: the game calls the page's functions, and the page the game's
// callbacks. All of it happens on the main thread. Callers go through Page (page.h).
#pragma once

#include <functional>
#include <string>

#include "tessel/data/json.h"

namespace wrenholt {

class IExternalInterface {
public:
    using OnResult = std::function<void(const tessel::Json&)>;
    using OnError = std::function<void(const std::string& message)>;
    using Callback = std::function<tessel::Json(const tessel::Json&)>;

    virtual ~IExternalInterface() = default;

    // The arguments are an array, or missing. One of the two handlers runs, if it is given: for
    // "get_launch_params" before this returns, else at any time.
    virtual void call(const std::string& function, const tessel::Json& arguments = {}, OnResult onResult = {},
                      OnError onError = {}) = 0;

    // Each name once, for good. The page may call it any number of times.
    virtual void addAnsweringCallback(const std::string& name, Callback callback) = 0;
    void addCallback(const std::string& name, OnResult callback) {
        addAnsweringCallback(name, [callback = std::move(callback)](const tessel::Json& value) {
            callback(value);
            return tessel::Json();
        });
    }
};

}  // namespace wrenholt
