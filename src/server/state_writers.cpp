#include "server/state_writers.h"

#include "core/data/xml_element.h"
#include "core/time/random_manager.h"
#include "platform/users/user_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using namespace tessel;

namespace {

void writeTime(XmlElement& gameData) {
    gameData.setAttribute("server_time", Clock::instance().utc() / 1000);
}

void writeRandom(XmlElement& gameData) {
    gameData.setAttribute("pseudo_counter", RandomManager::instance().roll);
}

void writePlayer(XmlElement& gameData) {
    const GameUser& player = *UserManager::instance().player();
    gameData.setAttribute("game_coins", player.game_coins);
    gameData.setAttribute("gold", player.premium);
}

}  // namespace

std::span<const StateWriter> stateWriters() {
    static const StateWriter writers[] = {
        {"game_data", writeTime},
        {"game_data", writeRandom},
        {"game_data", writePlayer},
    };
    return writers;
}

}  // namespace wrenholt
