// Players on one server. A process holds one client at a time, so the real ones take turns; any number of
// others speak to the server by hand.
#pragma once

#include "core/data/xml_document.h"
#include "core/startup/shortcuts.h"
#include "platform/login/server_auth.h"
#include "platform/users/social_profile.h"
#include "social/neighbours/neighbors_manager.h"
#include "support/running_game.h"
#include "tessel/net/web_request.h"

namespace wrenholt {

// He has no client, so nothing checks what he sends. He can speak while the game runs.
class PlayerByHand {
public:
    // Logs in, and tells his name and whatever else is given.
    PlayerByHand(const RunningGame& game, const std::string& name, URLVariables profile = {})
        : host_(game.host()), name_(name) {
        logIn();
        profile.set("user_first_name", name);
        send(Command::GET_USER_DATA, std::move(profile));
    }

    // Again, as a client whose session has ended: it goes on under the key that it had.
    void logIn() {
        const auto login = tessel::Json::parse(
            post("auth/login", {{"method", "device_id"}, {"uid", name_}, {"secret", name_}}));
        farmID = login["farm_id"].asText();
        authKey_ = login["auth_key"].asText();
    }

    XmlDocument send(std::string_view command, URLVariables variables = {}) {
        variables.set("command", command);
        variables.set("server_user_id", farmID);
        variables.set("auth_key", authKey_);
        variables.set("session_key", sessionKey_);
        XmlDocument answer = XmlDocument::fromText(post("process", variables));
        answer.findElement("game_data").read("session_key", sessionKey_);
        return answer;
    }

    // As if his client had just been started.
    void forgetSession() { sessionKey_.clear(); }

    // To another server with the same players.
    void moveTo(std::string host) { host_ = std::move(host); }

    std::string chatKey() const { return LoginInfo{farmID, authKey_}.chatKey(); }

    std::string farmID;  // also his short id

private:
    std::string post(const std::string& page, const URLVariables& form) const {
        constexpr double patience = 600;  // seconds, as a busy machine may take long for many commands
        const auto request = tessel::Web::instance().start(
            {.address = "http://" + host_ + "/" + page, .body = form.toString(), .timeOut = patience});
        while (!request->done()) {
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            tessel::Web::instance().update();
        }
        return request->answer().body;
    }

    std::string host_, name_, authKey_, sessionKey_;
};

class TwoPlayers : public testing::Test {
protected:
    static inline const std::string RESIDENT = "101";

    TwoPlayers() {
        game.serverOptions.developer = true;
        start("Ann");
    }

    // Ends the client that runs, and starts this player's. Gives his farm id.
    std::string playAs(const std::string& name) {
        game.end();
        start(name);
        return player().farmID();
    }
    // Until all commands that wait for an answer have it.
    void settle() { game.settle(); }
    void befriend(const std::string& resident) {
        NeighborsManager::instance().sendNeighbourhoodRequest(resident);
        settle();
    }
    void befriend(PlayerByHand& other) {
        other.send(Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", player().shortID}});
        NeighborsManager::instance().acceptNeighbourhoodRequest(other.farmID);
        settle();
        other.send(Command::SAVE_GAME);  // now he knows, too
    }

    RunningGame game;

private:
    void start(const std::string& name) {
        game.device = name;
        game.start();
        game.save();
    }
};

}  // namespace wrenholt
