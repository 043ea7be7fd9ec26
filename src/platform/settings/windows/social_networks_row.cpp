/*
 * Keeps a strip of networks and one switch in step. The strip shows a single network at a time,
 * and the switch speaks for that one: scrolling calls showState(), and a flick of the switch goes
 * through onSwitched() to join() or leave(). Whether the switch should be on is worked out afresh
 * by isJoined() from the current login and the stored credentials, so the row keeps no state of
 * its own about it.
 */
#include "platform/settings/windows/social_networks_row.h"

#include "core/config/dynamic_config.h"
#include "core/startup/shortcuts.h"
#include "core/storage/local_storage_provider.h"
#include "platform/settings/windows/links.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "tessel/base/log.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Keeps the platform's order. LOCAL and NONE are no networks to join, and one without a section in
// the dynamic config is logged and left out, since the icon takes its picture and name from there.
std::vector<SocialPlatformConfig> availableSocialPlatforms() {
    std::vector<SocialPlatformConfig> networks;
    for (const SocialPlatform network : GameContext::apiManager->platform->supportedSocialPlatforms()) {
        if (network == SocialPlatform::LOCAL || network == SocialPlatform::NONE) continue;
        if (const SocialPlatformConfig* config = GameContext::dynamicConfig->socialPlatforms.find(network))
            networks.push_back(*config);
        else
            logInfo("Missing config section for {0} platform", enumText(network));
    }
    return networks;
}

// He plays there, or would have if his last login there had worked: then each start tries it again until he
// switches it off.
bool isJoined(SocialPlatform network) {
    const auto stored = GameContext::localStorageProvider->socialPlatformCredentials();
    return network == GameContext::apiManager->socialPlatform() ||
           (stored && stored->socialPlatform == network);
}

}  // namespace

void SettingsSocialNetworkIcon::onRefresh() {
    loadImage(linkedPictureUrl(data().iconPath));
    getTextField("TextTitle")->setText(data().localizedName());
}

void SocialNetworksRow::initResources() {
    const PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    const std::vector<SocialPlatformConfig> networks = availableSocialPlatforms();
    // From here on the row is hidden and socialControl_ stays empty, so nothing may call
    // showState().
    if (networks.empty() || platform.isOnlyNoneSocialPlatform()) return movie()->setActive(false);

    getTextField("SocialNetworkText")->setText(localized("settingsSocialNetwork", ':'));
    socialNetworksPanel_.attachPanel(getChild("SocialNetworksAnchor"));
    socialNetworksPanel_.attachArrows(getChild("SocialNetworksPanelLeftArrow"),
                                      getChild("SocialNetworksPanelRightArrow"));
    socialNetworksPanel_.show(networks);
    // Starts at the network he is on now. The strip needs its data first, so this comes after
    // show().
    socialNetworksPanel_.scrollAtData(
        [&](const SocialPlatformConfig& network) { return network.platform == platform.socialPlatform(); });

    const Ref<IJXObject> toggle = getChild("SocialNetworkSwitch");
    // With a single network there is nothing to switch. Returning here also leaves the scroll
    // callback unattached, which matters because showState() uses socialControl_ without asking
    // whether it exists.
    if (platform.isOnlyOneSocialPlatform()) return toggle->setActive(false);
    socialControl_.emplace(toggle, false,
                           SwitchSettings{localized("settingsEnabled"), localized("settingsDisabled")});
    // The first state is set before onSwitched() listens, so opening the window can't start a
    // login.
    showState();
    socialControl_->onStateChanged.add(this, &SocialNetworksRow::onSwitched);
    socialNetworksPanel_.onScrollCallback.add(this, &SocialNetworksRow::showState);
}

// The panel's table is one by one, so the scroll index is also the index of the item in view. It
// needs a strip that isn't empty, as at() throws otherwise.
SocialPlatform SocialNetworksRow::shownPlatform() const {
    return socialNetworksPanel_.itemsData().at(socialNetworksPanel_.currentScrollIndex()).platform;
}

void SocialNetworksRow::showState() {
    socialControl_->setState(isJoined(shownPlatform()));
}

// showState() comes here too, and finds nothing to do.
void SocialNetworksRow::onSwitched(bool isOn) {
    // This tells the player's flick from a state set by the code. Scrolling from a joined network
    // to another turns the switch off, isJoined() is false there too, and no leave() follows.
    if (isOn == isJoined(shownPlatform())) return;
    isOn ? join(shownPlatform()) : leave();
}

void SocialNetworksRow::join(SocialPlatform network) {
    GameContext::apiManager->trySwitchSocialPlatform(
        network, whileAlive(this, [this, network](bool worked) {
            if (worked) return;
            MessageBoxUtil::showMessage(formatText(localized("msg_connecting_to_x_failed"),
                                                   SocialApiWrapper::getLocalizedName(network)));
            // Puts the switch back to what isJoined() says now. He may have scrolled on while the
            // login ran, so this is about the network in view and not necessarily the one that
            // failed.
            showState();
        }));
}

void SocialNetworksRow::leave() {
    ApiManager& api = *GameContext::apiManager;
    // Leaving means a switch to NONE where the platform has it, and a logout where it hasn't. The
    // switch gets an empty callback, so its result isn't shown here.
    if (!api.platform->supports(SocialPlatform::NONE)) return api.logout();
    api.trySwitchSocialPlatform(SocialPlatform::NONE, {});
}

}  // namespace wrenholt
