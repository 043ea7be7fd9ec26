// The words and the picture of a request, as its definition in the setting "requests" and the caller's
// parameters make them.
#pragma once

#include <string>

#include "tessel/data/json.h"

namespace wrenholt {

class GameUser;

struct WallPost {
    std::string requestName;
    tessel::Json request;
    tessel::Json param = {};

    std::string title() const;
    // As this user would say it.
    std::string getReceivePostMessage(const GameUser& user) const;
    std::string wallImageUrl() const;
    std::string wallType() const { return request["wall_group_type"].asText(); }
    // Whether each language has a picture of its own.
    bool isLocalizedRequest() const { return request["localized"] == tessel::Json(true); }

private:
    std::string textOf(std::string_view key) const;
    std::string fill(const std::string& text, const GameUser& user) const;
    std::string groupPresentLink() const;
};

}  // namespace wrenholt
