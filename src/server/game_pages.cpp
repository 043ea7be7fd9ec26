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

// Whoever has a key can make the next one, so none of them needs to be kept.
std::string keyAfter(const std::string& key) {
    return sha256("after " + key);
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
        const size_t middle = std::min(name.find("]["), name.size() - 1);
        const auto number = readNumber<uint32_t>(name.substr(prefix.size(), middle - prefix.size()));
        if (!number || *number > commands.size() || !name.ends_with(']')) continue;
        if (*number == commands.size()) commands.emplace_back();
        commands[*number].set(name.substr(middle + 2, name.size() - middle - 3), value);
    }
    const std::shared_ptr<GameAction> last = GameActions::instance().getAction(command());
    if (last && last->traits().isSentAgain) commands.push_back(form);
}

std::string GamePages::process(const HttpRequest& httpRequest) {
    if (!game_) game_.emplace(files_);
    const Request request(httpRequest);
    const std::string& farmID = request.form["server_user_id"];
    if (!login_.isLoggedIn(farmID, request.form["auth_key"])) return otherSession();

    Json player = players_.get(farmID);
    const std::string& key = request.form["session_key"];
    const std::string digest = sha256(key);
    Json& session = player.child("session");
    // Commands of this request that were played before.
    size_t known = 0;
    std::string next = keyAfter(key);
    if (session["key"].asText() == digest) {
        session = Json::object({{"key", sha256(next)}, {"previous", digest}});
    } else if (session["previous"].asText() == digest) {
        known = static_cast<size_t>(session["played"].asLong());
    } else if (request.command() == Command::GET_USER_DATA) {
        // The game started anew, here or on another device, and what it had begun before is past.
        known = request.commands.size();
        next = makeGuid();
        session = Json::object({{"key", sha256(next)}});
    } else {
        return otherSession();
    }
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
    std::string errors;
    for (size_t i = known; i < request.commands.size(); i++) {
        const URLVariables& command = request.commands[i];
        const std::string error = game_->play(command, now - command.get<int64_t>("ago") * 1000);
        if (error.empty()) continue;
        logWarning("Player {}: {}", player["farm_id"].asText(), error);
        XmlElement element("error");
        element.setText(error);
        errors += element.toString();
    }
    game_->save(now);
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
