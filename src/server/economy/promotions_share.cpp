// The server keeps what a player has of compensations and promotions. By itself it only hands over what he
// had earned (see handover.h): there is no store in which the game could be rated.
#include "economy/offers/compensations/compensations_manager.h"
#include "economy/offers/promotions/app_promo_offer_manager.h"
#include "economy/offers/promotions/game_promo_manager.h"
#include "server/state_writers.h"

namespace wrenholt {
namespace {

// No tick comes for a time that has passed while the player was away.
void endAppPromoIfOver(GameAction&) {
    AppPromoOfferManager& offer = AppPromoOfferManager::instance();
    if (offer.isOfferActive() && offer.ticker().isEllapsed()) offer.end();
}

}  // namespace

void addPromotionsShare(StateWriters& writers) {
    writers.push_back({"compensations",
                       savedBy<CompensationsManager>,
                       {Command::TASK_TICK, Command::TASK_COMPLETE, Command::SEASON_PASS_REFRESH_DATA}});
    writers.push_back(
        {"app_offer_data", savedBy<AppPromoOfferManager>, {Command::GET_USER_DATA}, endAppPromoIfOver});
    writers.push_back({"game_promo_manager_data", savedBy<GamePromoManager>});
}

}  // namespace wrenholt
