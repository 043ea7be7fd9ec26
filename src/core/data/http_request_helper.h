// Requests to the game's servers that are answered in JSON: the login, and what the game server offers beside
// the commands, as to confirm a purchase.
#pragma once

#include <functional>
#include <list>
#include <string>

#include "core/data/url_variables.h"
#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class ServerSelector;
class TesselDataDownloader;
struct Download;

class HttpRequestHelper : public Singleton<HttpRequestHelper> {
public:
    HttpRequestHelper();
    ~HttpRequestHelper();

    using OnComplete = std::function<void(const tessel::Json&)>;
    using OnError = std::function<void(const std::string& message)>;

    // Posts a form to the server that is selected now. Calls one of the two, in a later frame; whoever may be
    // gone by then wraps them with whileAlive(). A text that is no JSON counts as no answer. After the last
    // failure the next server is selected, but not asked: that is up to the caller.
    void post(const Download& form, ServerSelector& servers, OnComplete onComplete, OnError onError);

    // The same for an address of the game server. An answer that is no object reads as a missing value.
    static void makeRequestToGameServer(std::string_view relativeUrl, const URLVariables& parameters,
                                        OnComplete onComplete, OnError onError, int maxRetries = 3);

private:
    std::list<TesselDataDownloader> running_;
};

}  // namespace wrenholt
