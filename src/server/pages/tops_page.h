// The files of the tops, made from the scores whenever one is asked for. A top that nobody is in is empty.
#pragma once

#include <string>
#include <string_view>

namespace tessel {
struct HttpRequest;
}

namespace wrenholt {

class Players;

// The name of the top and ".xml" follow.
inline constexpr std::string_view TOPS_PATH = "/assets/tilvane/top_data/top_";

std::string topsPage(Players& players, const tessel::HttpRequest& request);

}  // namespace wrenholt
