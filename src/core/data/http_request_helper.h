// Calls of the game server's own addresses, beside the commands: this is how stores confirm purchases.
#pragma once

#include <functional>
#include <list>
#include <string>

#include "core/data/url_variables.h"
#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class TesselDataDownloader;

class HttpRequestHelper : public Singleton<HttpRequestHelper> {
public:
    HttpRequestHelper();
    ~HttpRequestHelper();

    // Posts the variables to the game server that is selected now. Calls one of the two, in a later frame;
    // whoever may be gone by then wraps them with whileAlive(). An answer that is no JSON object reads as a
    // missing value. After the last failure the next server is selected, but not asked: that is up to the
    // caller.
    static void makeRequestToGameServer(std::string_view relativeUrl, const URLVariables& parameters,
                                        std::function<void(const tessel::Json&)> onComplete,
                                        std::function<void(const std::string&)> onError, int maxRetries = 3);

private:
    std::list<TesselDataDownloader> running_;
};

}  // namespace wrenholt
