// The server keeps what a player has of compensations and promotions. By itself it only hands over what he
// had earned (see handover.h): there is no store in which the game could be rated.
#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/offers/compensations/compensations_manager.h"
#include "economy/offers/promotions/app_promo_offer_manager.h"
#include "economy/offers/promotions/game_promo_manager.h"
#include "platform/users/game_user.h"
#include "platform/wrappers/game_platform.h"
#include "server/played_game.h"
#include "server/state_writers.h"
#include "server/turn.h"

namespace wrenholt {
namespace {

// No tick comes for a time that has passed while the player was away.
void endAppPromoIfOver(GameAction&) {
    AppPromoOfferManager& offer = AppPromoOfferManager::instance();
    if (offer.isOfferActive() && offer.ticker().isEllapsed()) offer.end();
}

// The clients fetch the table of promoted games from this server's files.
std::string promoTable() {
    const std::string link =
        GameContext::dynamicConfig->GamePromoManagerSettings()["game_promo_data_link"].asText();
    const size_t host = link.find("//");
    const size_t path = link.find('/', host == link.npos ? 0 : host + 2);
    return path == link.npos ? "" : Turn::current().game().fileAt(link.substr(path));
}

bool isPromoted(int id, int version) {
    const std::string table = promoTable();
    for (const auto& platform : tessel::enumNames<GamePlatform>)
        for (const PromoData& promo :
             PromoTable::parse(table, platform.name).games.value_or(std::vector<PromoData>()))
            if (promo.id == id && promo.version == version && promo.isEnabled) return true;
    return false;
}

// What isn't promoted any more pays nothing, but it is no fault of the player's. Nor does a version pay that
// is older than the last: else two of them would pay in turns for ever.
bool mayBePaidForPromotion(const GameAction& action) {
    const int id = action.urlVars.get("PromoId", 0), version = action.urlVars.get("PromoVersion", 0);
    if (player().isDeveloper) return true;
    if (isPromoted(id, version) && version > GamePromoManager::instance().receivedVersion(id)) return true;
    Turn::current().overrule();
    return false;
}

}  // namespace

void addPromotionsShare(StateWriters& writers) {
    writers.push_back({"compensations",
                       savedBy<CompensationsManager>,
                       {Command::TASK_TICK, Command::TASK_COMPLETE, Command::SEASON_PASS_REFRESH_DATA}});
    writers.push_back(
        {"app_offer_data", savedBy<AppPromoOfferManager>, {Command::GET_USER_DATA}, endAppPromoIfOver});
    writers.push_back({.element = "game_promo_manager_data",
                       .write = savedBy<GamePromoManager>,
                       .commands = {Command::RECEIVE_PROMO_REWARD},
                       .believes = mayBePaidForPromotion});
}

}  // namespace wrenholt
