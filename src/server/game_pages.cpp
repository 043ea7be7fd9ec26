#include "server/game_pages.h"

#include "core/commands/game_actions.h"
#include "server/client_time.h"
#include "server/login_pages.h"
#include "server/players.h"
#include "tessel/base/log.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"
#include "tessel/data/numbers.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {

using namespace tessel;

namespace {

// None of them needs to be kept: who knows one and is logged in can reckon the next.
std::string keyAfter(const std::string& key, const std::string& authKey) {
    return sha256(authKey + key);
}

std::string answerText(std::string_view content) {
    return fmt::format("<answer>{}</answer>", content);
}

// The client tells the player, and starts anew.
std::string otherSession() {
    return answerText(R"(<game_data/><messages><message code="multy_session"/></messages>)");
}

}  // namespace

struct GamePages::Request {
    URLVariables form;                   // and the last command, for whose answer the client waits
    std::vector<URLVariables> commands;  // in their order, the last one too

    explicit Request(const HttpRequest& request);

    const std::string& command() const { return form["command"]; }
};

// Other commands stand in the form as "data_cmd[0][command]".
GamePages::Request::Request(const HttpRequest& request) {
    static constexpr std::string_view prefix = "data_cmd[";
    for (const auto& [encodedName, value] : URLVariables::fromQuery(request.body)) {
        const std::string name = percentDecoded(encodedName);
        if (!name.starts_with(prefix)) {
            form.set(name, value);
            continue;
        }
        const size_t middle = name.find("][");
        if (middle == name.npos || !name.ends_with(']')) continue;
        const auto number = readNumber<uint32_t>(name.substr(prefix.size(), middle - prefix.size()));
        if (!number || *number > commands.size()) continue;
        if (*number == commands.size()) commands.emplace_back();
        commands[*number].set(name.substr(middle + 2, name.size() - middle - 3), value);
    }
    if (command().empty()) return;
    const std::shared_ptr<GameAction> last = GameActions::instance().getAction(command());
    const bool onlyAsks = last && !last->traits().isSentAgain;
    if (!onlyAsks) commands.push_back(form);
}

std::string GamePages::process(const HttpRequest& httpRequest) {
    if (!game_) game_.emplace(files_, options_);
    const Request request(httpRequest);
    const std::string& farmID = request.form["server_user_id"];
    const std::string& authKey = request.form["auth_key"];
    if (!login_.isLoggedIn(farmID, authKey)) return otherSession();

    Json player = players_.get(farmID);
    Json& session = player.child("session");
    // The first request after a login has no key yet.
    if (session["login"] != player["auth_key"])
        session = Json::object({{"login", player["auth_key"]}, {"key", sha256("")}});

    const std::string key = sha256(request.form["session_key"]);
    const std::string next = keyAfter(request.form["session_key"], authKey);
    if (session["key"].asText() == key) {
        session.set("previous", key);
        session.set("key", sha256(next));
        session.set("played", 0);
        session.set("errors", "");
    } else if (session["previous"].asText() != key) {
        // The client gave up this request long ago, and has sent its commands in another one.
        return otherSession();
    }
    const auto known = static_cast<size_t>(session["played"].asLong());
    session.set("played", std::max(known, request.commands.size()));
    return playAndAnswer(player, request, timeOf(httpRequest), known, next);
}

std::string GamePages::playAndAnswer(Json& player, const Request& request, int64_t now, size_t known,
                                     const std::string& nextKey) {
    if (request.command() == Command::DESTROY_USER) player.remove("state");
    const bool isNew = !player.has("state");
    // Whole seconds, as the server's clock has no others.
    const int64_t savedAt = player["last_updated_at"].orElse(now / 1000).asLong() * 1000;
    game_->load(player["farm_id"].asText(), player["state"].asText(), savedAt);
    std::string errors = player["session"]["errors"].asText();  // of the commands that were known
    for (size_t i = known; i < request.commands.size(); i++) {
        const URLVariables& command = request.commands[i];
        const int64_t time = command.get("client_time", now - command.get<int64_t>("ago") * 1000);
        const std::string error = game_->play(command, time);
        if (error.empty()) continue;
        logWarning("Player {}: {}", player["farm_id"].asText(), error);
        XmlElement element("error");
        element.setText(error);
        errors += element.toString();
    }
    game_->save(now);
    player.child("session").set("errors", errors);
    player.set("state", game_->state());
    player.set("last_updated_at", now / 1000);
    players_.put(player);

    std::string content;
    for (XmlElement& element : game_->answer(request.command())) {
        if (element.name() == "game_data") {
            element.setAttribute("session_key", nextKey);
            if (isNew) element.setAttribute("userInstall", "true");
        }
        content += element.toString();
    }
    return answerText(content + errors);
}

}  // namespace wrenholt
