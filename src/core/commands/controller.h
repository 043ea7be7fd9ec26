// The parts of the game server that answer: the last word of the address.
#pragma once

#include <string_view>

namespace wrenholt {

struct Controller {
    static constexpr std::string_view PROCESS = "process";
    static constexpr std::string_view PROCESS_ACTION = "process_action";
    static constexpr std::string_view GET_USER_DATA = "get_user_data";
    static constexpr std::string_view GET_FRIEND_MARKET_DATA = "get_friend_market_data";
    static constexpr std::string_view CHECK_UNION_NAME = "check_union_name";
    static constexpr std::string_view GET_PREFERRED_UNIONS = "get_user_preferred_unions";
    static constexpr std::string_view GET_UNION_INFO = "get_union_info";
    static constexpr std::string_view GET_UNIONS_BY_NAME_PART = "get_unions_by_name_part";
    static constexpr std::string_view GET_UNIONS_BY_PARAMETERS = "get_unions_by_parameters";
};

}  // namespace wrenholt
