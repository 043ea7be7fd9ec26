/*
 * Ties the shared rate button to the "expedition_coins" rating, and shows it only while that
 * rating can be found.
 */
#include "quests/expeditions/windows/expedition_rating.h"

#include "social/ratings/rate_manager.h"
#include "ui/controls/button_helper.h"

namespace wrenholt {

static RateItem* rating() {
    return RateManager::instance().findRate("expedition_coins");
}

void setupExpeditionRateButton(const Ref<IJXObject>& view, tessel::Trackable* owner) {
    // The rating is looked up at each click, so no pointer is kept from the setup.
    ButtonHelper::setupButton(view->getChild("RateButtonView"), owner,
                              [] { RateManager::openRateWindow(rating()); });
}

void showExpeditionRateButton(const Ref<IJXObject>& view) {
    view->getChild("RateButtonView")->setActive(rating());
}

}  // namespace wrenholt
