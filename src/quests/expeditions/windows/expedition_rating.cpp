#include "quests/expeditions/windows/expedition_rating.h"

#include "ui/controls/button_helper.h"

namespace wrenholt {

void setupExpeditionRateButton(const Ref<IJXObject>& view, tessel::Trackable* owner) {
    ButtonHelper::setupButton(view->getChild("RateButtonView"), owner, [] {
        // TODO(social/ratings): RateManager::openRateWindow with the last rate item whose rateKey is
        // "expedition_coins"
    });
}

}  // namespace wrenholt
