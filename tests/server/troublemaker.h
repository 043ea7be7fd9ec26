// Somebody with a farm of his own who sends the server what no client would.
#pragma once

#include "core/data/url_variables.h"
#include "support/hand_made_client.h"
#include "tessel/data/json.h"

namespace wrenholt {

// He comes into the chat.
constexpr const char* silentGuest =
    "GET /socket.io/?EIO=4&transport=websocket HTTP/1.1\r\nHost: a\r\nConnection: Upgrade\r\nUpgrade: "
    "websocket\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n";

class Troublemaker {
public:
    Troublemaker(std::string host, const std::string& name) : host_(std::move(host)) {
        const std::string answer = loginOf(name).answer();
        const auto login = tessel::Json::parse(answer.substr(answer.find('{')));
        form_ = fmt::format("server_user_id={}&auth_key={}&session_key=&command=save_game",
                            login["farm_id"].asText(), login["auth_key"].asText());
    }

    // A farm for whoever has none.
    tessel::HandMadeClient loginOf(const std::string& name) const {
        return {host_,
                tessel::formByHand(
                    "/auth/login",
                    URLVariables({{"method", "device_id"}, {"uid", name}, {"secret", name}}).toString())};
    }
    // A save, and so many commands with it.
    tessel::HandMadeClient send(std::string_view command, int count) const {
        std::string form = form_;
        for (int number = 0; number < count; number++)
            form += fmt::format("&data_cmd[{}][command]={}", number, command);
        return {host_, tessel::formByHand("/process", form)};
    }

private:
    std::string host_, form_;
};

}  // namespace wrenholt
