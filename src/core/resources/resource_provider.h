// A place that resources come from: the program itself, a bundle, a server. A provider loads one resource.
// When it is destroyed it gives up, and nobody is called any more.
#pragma once

#include <functional>
#include <string>

#include "core/resources/load_request.h"
#include "tessel/assets/asset.h"
#include "tessel/base/handle.h"

namespace wrenholt {

struct LoadProgress;

class IResourceProvider : public tessel::Trackable {
public:
    struct Handlers {
        std::function<void(const tessel::Asset&)> onComplete;
        std::function<void(const std::string& message)> onError;
        std::function<void(const LoadProgress&)> onProgress;
    };

    // Calls one of the first two, now or later.
    virtual void load(const LoadRequest& request, const Handlers& handlers) = 0;

    // What it delivered is damaged. It delivers it once more, if it has another way to get it, or calls
    // onError with this message.
    virtual void refuse(const std::string& message) = 0;

    // Whether onError was called only because no server answered.
    virtual bool serverIsAway() const { return false; }
};

}  // namespace wrenholt
