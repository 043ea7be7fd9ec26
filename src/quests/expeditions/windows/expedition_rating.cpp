#include "quests/expeditions/windows/expedition_rating.h"

#include "social/ratings/rate_manager.h"
#include "ui/controls/button_helper.h"

namespace wrenholt {

void setupExpeditionRateButton(const Ref<IJXObject>& view, tessel::Trackable* owner) {
    ButtonHelper::setupButton(view->getChild("RateButtonView"), owner, [] {
        RateManager::openRateWindow(RateManager::instance().findRate("expedition_coins"));
    });
}

}  // namespace wrenholt
