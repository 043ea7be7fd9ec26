// How a request to the game server looks: where it goes, who sends it, and the commands in it.
//
//     loader.load({.url = writer.url(Controller::PROCESS_ACTION), .urlVars = writer.form(commands)}, ...);
//
// A request that is sent again is written anew, as it has a time and a number of its own.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/data/url_variables.h"

namespace wrenholt {

struct GameCommandRequest;

class RequestWriter {
public:
    // From the last answer. A secret: nobody but the server is told.
    std::string sessionKey;

    std::string url(std::string_view controller, URLVariables query = {});
    // The last command may wait for the answer; its variables stand in the form by themselves.
    URLVariables form(const std::vector<GameCommandRequest>& commands) const;
    // Names the player.
    void sign(URLVariables& form) const;

private:
    int version_ = 1;
};

}  // namespace wrenholt
