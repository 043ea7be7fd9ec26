// What a build of the game chooses: its servers, services, languages and looks. A setting stands in
// content/startup/packaged/settings.json under the name that it has here; what the file lacks is as below.
//
//     if (StaticConfig::instance().isLocaleAvailable(locale)) ...
//
// The keys of outside services are nobody's business but the build's, so there are none in the code: a
// service without its key is off.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "core/config/loader_params.h"
#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class StaticConfig : public Singleton<StaticConfig> {
    // First, as the others are read from it.
    const tessel::Json settings_ = readSettings();

public:
    // Makes it with other settings in place of the build's of the same names. Before anybody has asked for
    // it.
    static void makeWith(const tessel::Json& otherSettings);

    // Files on the configuration servers
    static constexpr std::string_view LOADER_CONFIG_FILE_NAME = "loader.qzgp.prod.json";
    static constexpr std::string_view REVISIONS_FILE_NAME = "revisions.qzgp.prod.json";
    static constexpr std::string_view CLIENT_CONFIG_FILE_NAME = "client.qzgp.prod.gz";

    static constexpr std::string_view appName = "Corvanel: Wrenholt";
    // The word by which the servers know this game and its relatives.
    static constexpr std::string_view GAME_FAMILY_NAME = "tilvane";
    static constexpr int MobBundleVersionCode = 47;

    // The servers stand in the settings as they do in the loader file.
    LoaderParams LOADER_PARAMS = readLoaderParams();
    // Where the chat has messages translated. Empty: nowhere.
    const std::string translationServer = text("translationServer");

    const std::string packageName = text("packageName", "com.wrenholt.client");
    const std::string SUPPORT_MAIL = text("SUPPORT_MAIL");
    // Begins the id that the servers know a device by.
    const std::string additionalDeviceKey = text("additionalDeviceKey", "qtMKdhzw");

    // A row of platform/wrappers/platforms.cpp.
    const std::string platform = text("platform", "desktop");
    // How the stand-ins for outside services behave, each under its own name.
    const tessel::Json standIns = settings_["standIns"];

    // Networks and stores
    const std::string availableSocialNetwork = text("availableSocialNetwork", "NONE,FB");
    const std::vector<std::string> FB_SDK_PERMISSIONS =
        texts("FB_SDK_PERMISSIONS", {"public_profile", "email"});
    // With which developers log in to their own server.
    const std::string localLoginToken = text("localLoginToken");
    const std::string mobilePaymentSystem = text("mobilePaymentSystem", "google_play");
    const std::string mobilePaymentCPid = text("mobilePaymentCPid");
    const std::string BAZAAR_SETTINGS = text("BAZAAR_SETTINGS");
    // Where two portals keep the pages of their games.
    const std::string vkSiteHost = text("vkSiteHost", "portal.example");
    const std::string MAIN_FB_PAGE = text("MAIN_FB_PAGE", "https://apps.portal.example/");
    const int monetizationType = number("monetizationType", 3);
    const std::string ANALYTICS_CURRENCY_BANK_ACCOUNT = text("ANALYTICS_CURRENCY_BANK_ACCOUNT", "eur");

    // Adverts
    const bool enabledRewardedVideo = flag("enabledRewardedVideo", true);
    const tessel::Json ADVERTISE_SETTINGS = settings_["ADVERTISE_SETTINGS"];

    // Statistics, and reports of crashes
    std::string GAGameKey = text("GAGameKey");
    std::string GASecretKey = text("GASecretKey");
    const bool NATIVE_ANALYTICS_ENABLED = flag("NATIVE_ANALYTICS_ENABLED", true) && !GAGameKey.empty();
    bool JS_ANALYTICS_ENABLED = flag("JS_ANALYTICS_ENABLED", false) && !GAGameKey.empty();
    // A web page brings its own.
    void setAnalyticsKeys(std::string gameKey, std::string secretKey);
    const tessel::Json ADJUST_ANALYTICS_SETTINGS = settings_["ADJUST_ANALYTICS_SETTINGS"];
    const bool ADJUST_ANALYTICS_ENABLED = serviceIsOn("ADJUST_ANALYTICS", false);
    const tessel::Json APPSFLYER_ANALYTICS_SETTINGS = settings_["APPSFLYER_ANALYTICS_SETTINGS"];
    const bool APPSFLYER_ANALYTICS_ENABLED = serviceIsOn("APPSFLYER_ANALYTICS", false);
    const tessel::Json TENJIN_ANALYTICS_SETTINGS = settings_["TENJIN_ANALYTICS_SETTINGS"];
    const bool TENJIN_ANALYTICS_ENABLED = serviceIsOn("TENJIN_ANALYTICS", true);
    const tessel::Json backtrace_SETTINGS = settings_["backtrace_SETTINGS"];
    const bool backtrace_ENABLED = serviceIsOn("backtrace", false);
    const bool disableFirebase = flag("disableFirebase", false);

    // Languages
    const std::vector<std::string> availableLocalesKeys =
        texts("availableLocalesKeys", {"ru_RU", "en_US", "de_DE", "fr_FR", "lv_LV"});
    // For players who chose none, whatever their device speaks. Empty: as the device does.
    const std::string defaultClientLocale = text("defaultClientLocale");

    // Looks and windows
    const std::string loaderIllustrationPath =
        text("loaderIllustrationPath", "gui_loader_pack2/winter_cow_qz.png");
    const std::string logoImagePath = text("logoImagePath", "qz_gui_loader_pack/logo.png");
    const bool activeBaseLogo = flag("activeBaseLogo", false);
    const bool disableIDsFriendsAdding = flag("disableIDsFriendsAdding", false);
    const bool deleteUserButtonEnabled = flag("deleteUserButtonEnabled", false);
    const std::string aboutUsUrl = text("aboutUsUrl");
    const bool supportDynamicNotifyViaChat = flag("supportDynamicNotifyViaChat", true);
    // On the portals GD and YG, and everywhere else.
    static constexpr std::array<bool, 2> communityTabEnabled = {false, true};
    static constexpr std::array<bool, 2> moreGamesTabEnabled = {false, true};

private:
    friend class Singleton<StaticConfig>;
    StaticConfig() = default;

    static tessel::Json readSettings();
    LoaderParams readLoaderParams() const;

    std::string text(const char* name, const char* ifMissing = "") const {
        return settings_[name].orElse(ifMissing).asText();
    }
    int number(const char* name, int ifMissing) const { return settings_[name].orElse(ifMissing).asInt(); }
    bool flag(const char* name, bool ifMissing) const { return settings_[name].orElse(ifMissing).asBool(); }
    std::vector<std::string> texts(const char* name, std::vector<std::string> ifMissing) const;
    // By NAME_ENABLED, and never without NAME_SETTINGS.
    bool serviceIsOn(const std::string& name, bool ifMissing) const;
};

}  // namespace wrenholt
