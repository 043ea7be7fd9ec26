// The game's way to the platform that it runs on, and the player's login. At the start the network says who
// the player is, and the auth server which farm that is and with which key it is played:
//
//     GameContext::apiManager->initSocialStuff(whileAlive(this, [this](GameUser& player) { ... }));
//
// There is a whole login or none. What is stored on this device always led to a farm, and a network that
// fails today is tried again at the next start.
//
// Another network, or another farm, begins with a restart of the application. Until then the player's
// commands still reach the old farm.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "platform/login/server_auth.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class GameUser;
class SocialProfile;

class ApiManager : public tessel::Trackable {
public:
    using OnLogin = std::function<void(GameUser& player)>;
    using OnSwitched = std::function<void(bool worked)>;

    // What is paid for
    static constexpr int PAY_SET_TYPE = 1;
    static constexpr int PAY_BUFF_TYPE = 2;
    // Where an invitation begins
    static constexpr std::string_view INVITE_FROM_NETWORK_HELPER = "network_helper";
    static constexpr std::string_view INVITE_FROM_RANDOM_FRIENDS = "random_friends";
    static constexpr std::string_view INVITE_FROM_ADD_PANEL = "add_panel";
    static constexpr std::string_view INVITE_FROM_MAILS_WINDOW = "send_mail_window";
    static constexpr std::string_view INVITE_FROM_IFRAME = "iframe";
    static constexpr std::string_view INVITE_FROM_APP_PROMO = "apppromo";
    static constexpr std::string_view INVITE_FROM_OTHER = "other";
    static constexpr std::string_view INVITE_FROM_REQUEST = "request";
    static constexpr std::string_view INVITE_FROM_TASK = "task";
    static constexpr std::string_view INVITE_FROM_GIFT = "gift";
    // Kinds of requests on a network
    static constexpr std::string_view INVITE_KEY = "invite_key";
    static constexpr std::string_view LOOK_FARM_KEY = "look_farm_key";
    static constexpr std::string_view MESSAGE_KEY = "message_key";

    PlatformApiWrapper* platform = nullptr;  // from the start of the game on

    // Nothing before the login
    std::optional<LoginInfo> loginInfo;
    std::optional<Credentials> currentCredentials;

    // Starts the store. Nobody needs to wait for it.
    void initPayments();

    // Logs in. If that fails, the game begins anew and the callback isn't called.
    void initSocialStuff(OnLogin onComplete);

    // The callback hears whether it worked. If the player goes back to having no network it isn't called.
    void trySwitchSocialPlatform(SocialPlatform newPlatform, OnSwitched onComplete);
    void bind(const std::string& farmID, const Credentials& oldCredentials, const Credentials& newCredentials,
              OnSwitched onComplete);
    // Leaves the network, and the game.
    void logout();

    SocialApiWrapper* social() const { return platform->social(); }        // null before the login
    PaymentsApiWrapper* payments() const { return platform->payments(); }  // null before initPayments()
    SocialPlatform socialPlatform() const { return platform->socialPlatform(); }
    PaymentPlatform paymentPlatform() const { return platform->paymentPlatform(); }
    GamePlatform gamePlatform() const { return platform->gamePlatform(); }
    bool isLocal() const { return platform->isLocal(); }
    // Whether what the servers tell of the game stays on this device. Of a visited server nothing does, or it
    // would change the game on all others.
    bool mayKeepFiles() const;
    bool isAdmin() const;
    bool isMobileVkWebGL() const;

    bool isJapanNetwork() const { return isJapanMXNetwork() || isJapanMBNetwork(); }
    bool isJapanMBNetwork() const;
    bool isJapanMXNetwork() const { return gamePlatform() == GamePlatform::_MXWG_; }
    bool isJapanMobileNetwork() const { return gamePlatform() == GamePlatform::_MB_; }
    bool isJapanWebGLNetwork() const { return isJapanNetwork() && !isJapanMobileNetwork(); }

private:
    void loadProfile(SocialApiWrapper& social, const OnLogin& onComplete);
    void login(SocialProfile& profile, const OnLogin& onComplete);
    void onLoggedIn(const LoginInfo& info, const Credentials& credentials);
    void chooseFarm(FarmInfo otherFarm, const Credentials& newCredentials, const OnSwitched& onComplete);
    void restartWith(const std::optional<Credentials>& credentials, std::string_view messageKey);

    // Its callbacks fall silent when the next login begins.
    std::unique_ptr<tessel::Trackable> login_;
    bool paymentsInitializationWasInited_ = false;
};

}  // namespace wrenholt
