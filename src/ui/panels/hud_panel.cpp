/*
 * Loads a panel's layout on demand, follows the state of rewarded videos and gathers offers from
 * linked sources. A load ends in initPanel, or on failure leaves the way open for another try.
 * Video events may come before the layout does, so the hook they call must allow for missing
 * elements.
 */
#include "ui/panels/hud_panel.h"

#include "core/config/dynamic_config.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "ui/windows/gui_build_manager.h"

namespace wrenholt {

HUDPanel::HUDPanel(const std::string& name, std::string guiPath)
    : UIEntity(name), guiPath_(std::move(guiPath)) {
    view()->setActive(true);
    GameContext::eventManager->onAdsStateChanged.add(this, &HUDPanel::onRewardedVideoStateChanged);
}

void HUDPanel::load() {
    // The exchange stands last, so the flag is set only when a load really starts. It stays set
    // after success, when resView_ blocks further loads anyway.
    if (guiPath_.empty() || resView_ || std::exchange(isLoading_, true)) return;
    GuiBuildManager::instance().loadGuiView(
        "loadedView", ResourcePaths::getGuiUrl(guiPath_),
        whileAlive(this, [this](const Ref<IJXObject>& view) { onLoadGUIView(view); }),
        whileAlive(this, [this](const std::string&) { isLoading_ = false; }));
}

void HUDPanel::onLoadGUIView(const Ref<IJXObject>& guiView) {
    resView_ = guiView;
    // The layout is stored and attached before initPanel, which can therefore rely on both.
    view()->addChild(resView_);
    initPanel();
}

bool HUDPanel::isVideoEnable() {
    const tessel::Json settings = GameContext::dynamicConfig->adsSettings()["hud_ads_settings"];
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(settings, "video_enable");
}

void HUDPanel::onRewardedVideoStateChanged() {
    // Stored before the hook runs, so that an override reads the new value from videoRewardReady.
    videoRewardReady_ = RewardedVideoManager::instance().canViewAd() && isVideoEnable();
    updateRewardedVideoState();
}

void HUDPanel::addDataSource(const IWindowLinkedObject& source) {
    // Handles of sources that are gone must go first, since the comparison below reads the name
    // through each one.
    std::erase_if(dataSources_, [](const auto& known) { return !known; });
    const auto isSame = [&](const auto& known) { return known->name() == source.name(); };
    if (std::ranges::none_of(dataSources_, isSame)) dataSources_.emplace_back(&source);
}

// Offers come in the order their sources were added, and the same offer from two sources appears
// twice.
std::vector<SpecialOfferItem> HUDPanel::itemsData(OfferPanelType offerPanelType) const {
    std::vector<SpecialOfferItem> offers;
    for (const auto& source : dataSources_)
        if (source)
            std::ranges::copy_if(source->itemsData(), std::back_inserter(offers),
                                 [&](const auto& offer) { return offer.offerPanelType == offerPanelType; });
    return offers;
}

}  // namespace wrenholt
