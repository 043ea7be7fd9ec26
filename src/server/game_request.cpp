/*
 * Sorts a client's form into a GameRequest. The body is read once, pair by pair: names with the
 * batch's prefix fill the commands of the batch, all others go into a form of their own. Only
 * after that are the commands dated, and the keys and the waiting command taken from that form.
 */
#include "server/game_request.h"

#include "core/commands/game_actions.h"
#include "server/as_it_stands.h"
#include "tessel/data/coding.h"
#include "tessel/data/numbers.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {

using namespace tessel;

bool SentCommand::isSentAgain() const {
    const std::shared_ptr<GameAction> action = GameActions::instance().getAction(name());
    return !action || action->traits().isSentAgain;
}

// No command has nearly as many. Whoever brings more is no client, and gets nobody to sort them.
static void take(URLVariables& variables, std::string_view name, const std::string& value) {
    constexpr size_t most = 1000;
    if (variables.size() < most) variables.set(name, value);
}

// The variables of the batch stand in the form as "data_cmd[0][command]".
GameRequest::GameRequest(const HttpRequest& request)
    : time(timeOf(request)),
      isClientTime(tellsTime(request)),
      arrival(MachineTime::now()),
      toldArrival(toldMachineTime(request)),
      asItStands(asksAsItStands(request)),
      host(request.header("Host")) {
    static constexpr std::string_view prefix = "data_cmd[";
    URLVariables form;
    URLVariables::readQuery(request.body, [&](std::string_view encodedName, const std::string& value) {
        const std::string name = percentDecoded(encodedName);
        if (!name.starts_with(prefix)) return take(form, name, value);
        const size_t middle = name.find("][");
        if (middle == name.npos || !name.ends_with(']')) return;
        // In "data_cmd[0][command]" the prefix has 9 letters and "][" stands at 10. So the number
        // is "0", and the name is the 7 letters from 12 on.
        const auto number = readNumber<uint32_t>(name.substr(prefix.size(), middle - prefix.size()));
        // Numbers may leave no gap: with two commands so far, 0 and 1 add to them, 2 begins a
        // third and 3 is dropped.
        if (!number || *number > batch.size()) return;
        if (*number == batch.size()) batch.emplace_back();
        take(batch[*number].variables, name.substr(middle + 2, name.size() - middle - 3), value);
    });
    for (auto& [variables, given] : batch) {
        // Without a "client_time" the command is dated "ago" seconds before the request: at
        // 100,000 with 5 it gets 95,000.
        given = variables.get("client_time", time - variables.get<int>("ago") * int64_t(1000));
        names.insert(variables["command"]);
    }

    farmID = form["server_user_id"];
    authKey = form["auth_key"];
    sessionKey = form["session_key"];
    lookUp = form["assync_invoke"];
    if (!lookUp.empty()) question = form;
    if (form["command"].empty()) return;
    waiting = {form, form.get("client_time", time)};
    names.insert(waiting->name());
}

}  // namespace wrenholt
