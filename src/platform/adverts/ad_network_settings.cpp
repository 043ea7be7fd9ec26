/*
 * Finds a network's account in the advert settings and turns it into that network's settings
 * struct. Each getter names the network's key, its title for the log and the number of platforms
 * it runs on. findAdAccount picks the network's node and the platform's node within it, and the
 * getter reads the ids out of the two. Where either node is missing, the getter returns UNKNOWN()
 * instead.
 */
#include "platform/adverts/ad_network_settings.h"

#include "core/data/log.h"

namespace wrenholt {

using tessel::Json;

namespace {

// The order is part of the data, as AdNetwork::platforms counts from the front: 2 means android
// and ios, 5 goes on to mobage, and 6 takes in cafebazaar too. An entry put in the middle would
// change what those numbers cover.
constexpr std::pair<GamePlatform, std::string_view> adPlatformKeys[] = {
    {GamePlatform::_AN_, "android"}, {GamePlatform::_IP_, "ios"},    {GamePlatform::_HW_, "huawei"},
    {GamePlatform::_AZ_, "amazon"},  {GamePlatform::_MB_, "mobage"}, {GamePlatform::_CB_, "cafebazaar"}};

struct AdNetwork {
    std::string_view key, title;
    size_t platforms;  // it runs on so many of the above, from the first on
};

// `network` holds what all platforms of the account share, `platform` what belongs to one of them.
struct AdAccount {
    Json network, platform;
};

std::optional<AdAccount> findAdAccount(const Json& settings, const AdNetwork& network,
                                       GamePlatform platform) {
    const Json account = settings["advertise_settings"][network.key];
    std::string missing = "by server.";
    // A platform beyond the network's count is never matched, even if the settings have a node for
    // it. Iron Source with its 2 on _HW_ finds nothing, and the log says "by server."; on _IP_
    // without an "ios" node it names that platform.
    for (const auto& [known, key] : std::span(adPlatformKeys).first(network.platforms)) {
        if (known != platform || !account.exists()) continue;
        if (account.has(key)) return AdAccount{account, account[key]};
        missing = fmt::format("for platform '{}'.", key);
    }
    Log::i(fmt::format("{} configuration has not been provided {}", network.title, missing));
    return {};
}

template <class Settings>
Settings videoSettingsOf(const std::optional<AdAccount>& account, std::string_view idKey) {
    if (!account) return Settings::UNKNOWN();
    // The values go in by position, so a Settings type must declare its app id or key first, then
    // the video unit, then the banner unit.
    return {account->network[idKey].asText(), account->platform["reward_video_unit_id"].asText(),
            account->platform["banner_unit_id"].asText()};
}

}  // namespace

IronSourceSettings getIronSourceSettings(const Json& advertiseSettings, GamePlatform platform) {
    return videoSettingsOf<IronSourceSettings>(
        findAdAccount(advertiseSettings, {"ironsource", "Iron Source", 2}, platform), "app_id");
}

GoogleAdMobSettings getGoogleAdMobSettings(const Json& advertiseSettings, GamePlatform platform) {
    return videoSettingsOf<GoogleAdMobSettings>(
        findAdAccount(advertiseSettings, {"google_admob", "Google AdMob", 5}, platform), "app_id");
}

TapsellSettings getTapsellSettings(const Json& advertiseSettings, GamePlatform platform) {
    return videoSettingsOf<TapsellSettings>(
        findAdAccount(advertiseSettings, {"tapsell", "Tapsell", 6}, platform), "app_key");
}

PollfishSettings getPollfishSettings(const Json& advertiseSettings, GamePlatform platform) {
    const auto account = findAdAccount(advertiseSettings, {"pollfish", "Pollfish", 2}, platform);
    if (!account) return PollfishSettings::UNKNOWN();
    // Here the key comes from the platform's node, not from the network's as for the video
    // networks.
    return {account->platform["app_key"].asText(), account->platform["debug"].asBool()};
}

}  // namespace wrenholt
