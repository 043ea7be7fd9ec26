#include "server/players.h"

#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/data/numbers.h"
#include "tessel/storage/files.h"

namespace wrenholt {

using namespace tessel;

Players::Players(std::filesystem::path folder) : folder_(std::move(folder)) {
    std::error_code error;
    for (const auto& file : std::filesystem::directory_iterator(folder_, error)) {
        if (file.path().extension() != ".json") continue;
        const std::string farmID = file.path().stem();
        Json& player = players_[farmID];  // so that no other farm gets the id of one that can't be read
        player = Json::parse(readFile(file.path()).value_or(""));
        if (player["farm_id"].asText() == farmID) continue;
        logError("There is no player in {}", file.path().native());
        player = {};
    }
}

Json Players::get(std::string_view farmID) const {
    const auto player = players_.find(farmID);
    return player == players_.end() ? Json() : player->second;
}

void Players::put(const Json& player) {
    const std::string farmID = player["farm_id"].asText();
    if (!players_.contains(farmID)) throw ArgumentError("There is no such farm");
    if (!writeFile(folder_ / (farmID + ".json"), player.write()))
        throw ApplicationError("The player can't be stored");
    players_[farmID] = player;
}

Json Players::add(Json player) {
    int64_t last = 1000;
    for (const auto& [farmID, known] : players_)
        last = std::max(last, readNumber<int64_t>(farmID).value_or(0));
    const std::string farmID = numberText(last + 1);
    player.set("farm_id", farmID);
    players_[farmID];
    put(player);
    return player;
}

}  // namespace wrenholt
