// What differs between the builds of the game: the stores, networks and devices that they are made for. There
// is one object of it, made at the start, and GameContext::apiManager->platform leads everybody there.
//
// It knows the network that the player is logged in with and the store, tells what this build can do, and
// closes or restarts the application. What a platform can't do, it answers with a line in the log; whoever
// waits is called back all the same.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/login/credentials.h"
#include "platform/wrappers/game_platform.h"
#include "platform/wrappers/payment_platform.h"
#include "tessel/base/event.h"
#include "tessel/data/json.h"
#include "tessel/math/vector.h"

namespace wrenholt {

class IExternalInterface;
class PaymentsApiWrapper;
class SocialApiWrapper;
struct IAdsApiWrapper;

class PlatformApiWrapper : public tessel::Trackable {
public:
    using OnComplete = std::function<void()>;
    using OnError = std::function<void(const std::string& message)>;
    using OnSocialApi = std::function<void(SocialApiWrapper&)>;

    PlatformApiWrapper();
    ~PlatformApiWrapper() override;

    // Sets the device up for the game.
    virtual void init(const OnComplete& onComplete) = 0;
    virtual std::string name() const = 0;
    virtual GamePlatform gamePlatform() const = 0;

    // The application
    virtual void restartApplication() = 0;
    virtual void closeApplication() = 0;
    virtual void redirectToUrl(const std::string& url);
    virtual int64_t getAwailableSpace() const;
    // Whether the servers still talk to this build. Else the game asks for handleUpdate().
    virtual bool revisionIsSupported(const tessel::Json& revisions) const { return true; }
    virtual void handleUpdate();
    virtual bool isLocal() const { return false; }  // a build for developers
    virtual bool isMobileBuild() const { return true; }
    virtual bool isMobileWebglDevice() const { return false; }
    virtual bool isMobileWebglIOSDevice() const { return false; }
    virtual bool hasJsAnalyticsSupport() const { return false; }
    // The web page around the game, if there is one.
    virtual IExternalInterface* externalInterface() const { return nullptr; }
    // What a web page or another program gave the game on its way.
    tessel::Json launchParams;

    // Ids. The device's is the secret of the player's login: never log or show it, or give it to anybody but
    // the auth server. It is empty where the estate server plays. The one for statistics is made from it, and
    // leads nowhere.
    virtual std::string deviceID() const;
    virtual std::string analyticsID() const;
    // By which advert the player came. Empty if that isn't known.
    virtual std::string advMarker() const;
    virtual void setAdvMarker(const std::string& marker);
    // The locale that fits the device's language: "de_DE".
    virtual std::string systemLanguage() const;

    // Networks. Logging in means the stored network if there is one, else the usual one; if that fails, the
    // fallback.
    SocialApiWrapper* social() const { return social_.get(); }  // null before the login
    SocialPlatform socialPlatform() const;
    void initSocial(const std::optional<Credentials>& storedCredentials, OnSocialApi onComplete,
                    OnError onError);
    // Logs in to another network, but stays with this one. The other is there for the callback only.
    void initSocialApiWrapperForPlatform(SocialPlatform newSocialPlatform, OnSocialApi onComplete,
                                         OnError onError);
    void logoutSocial(OnComplete onComplete, OnError onError);
    const std::vector<SocialPlatform>& supportedSocialPlatforms() const { return supportedSocialPlatforms_; }
    bool supports(SocialPlatform network) const;
    virtual bool isOnlyOneSocialPlatform() const { return false; }
    virtual bool isOnlyNoneSocialPlatform() const { return false; }
    // A network's own window is open: the game isn't really left.
    bool authWindowOpened() const { return authWindowOpened_; }

    // Payments and adverts
    PaymentsApiWrapper* payments() const { return payments_.get(); }  // null before initPayments()
    PaymentPlatform paymentPlatform() const;
    // By whose prices payments are counted.
    virtual PaymentPlatform pricePlatform() const { return paymentPlatform(); }
    virtual void initPayments(const OnComplete& onComplete, const OnError& onError) = 0;
    // They have no adverts until the platform gives them a network.
    IAdsApiWrapper& ads() const { return *ads_; }
    IAdsApiWrapper& survey() const { return *survey_; }
    virtual void initAds(const OnComplete& onComplete, const OnError& onError) = 0;
    virtual int64_t reshowOffersAfterUnfocusDelaySec() const { return 60; }

    // Files
    virtual bool hasBundlesSupport() const { return true; }
    // Whether copies of what servers sent may be kept on the device.
    virtual bool isEnabledStorage() const { return true; }
    virtual bool preloadAssets() const { return false; }
    // The folder of this platform's bundles on the servers.
    virtual std::string getBundleAssetFolderKey() const = 0;
    // How many seconds commands may wait before they are sent together.
    virtual int defaultMaxSyncDelay() const { return 4; }

    // Screen and input
    // How many units the interface shows at least on a screen of this size in pixels.
    virtual tessel::Vec2 getIUScale(int screenWidth, int screenHeight) const { return {1920, 1080}; }
    virtual float popupScaleFactor() const { return 1; }
    virtual float zoomSpeedFactor() const { return 1; }
    virtual bool needUITooltipIconScale() const { return true; }
    virtual bool requireButtonHack() const { return true; }  // buttons that leave the game act on the press
    virtual bool isTouchSupported() const { return true; }
    virtual bool isSupportGetPixelTF() const { return true; }
    virtual bool isSupportFullscreenToggling() const { return false; }
    virtual bool fullScreen() const { return false; }
    virtual void setFullScreen(bool fullScreen) {}
    virtual void handleBackButtonClick();

    // The window that shows how the game loads
    tessel::Event<> onSplashShow, onSplashHide;
    virtual bool externalSplashWindow() const { return false; }  // drawn by somebody else
    virtual bool isSplashActive() const { return isSplashActive_; }
    virtual void showSplash(const OnComplete& onShow);
    virtual void hideSplash();
    virtual bool createCommunityButtonOnLoaderScreen() const { return false; }

    // Settings, help and support
    virtual bool supportsNotificationsCustomize() const { return true; }
    virtual bool supportsFeedback() const { return true; }
    virtual bool supportsAbout() const { return true; }
    virtual bool supportsSupportCenter() const { return false; }
    virtual void openCommunityPage() {}
    virtual void handlePositiveFeedBack();
    virtual void handleNegativeFeedBack();
    // A mail to support, with the log and what support needs to know of the player.
    virtual void openSupportCenter(const OnComplete& onComplete = {}, std::string_view additionalText = {});
    virtual void openSupportCenterFromWindow(const std::string& windowName, const OnComplete& onComplete);
    virtual std::string readableUserData() const;
    // Says that the server refused something: the player may start again or write to support.
    virtual void showErrorMessage();

    // The achievements of a device's maker
    virtual bool supportsGameCenter() const { return false; }
    virtual std::string gameCenterPlayerID() const { return {}; }
    virtual void connectToGameCenter(const OnComplete& onSuccess, const OnError& onFail);

protected:
    struct Email {
        std::string receiver, subject, body, attachmentName, attachmentContent;
    };

    // Not logged in yet.
    virtual std::shared_ptr<SocialApiWrapper> getSocialApiWrapper(SocialPlatform network) const = 0;
    virtual void sendEmail(const Email& email);

    // From a setting like StaticConfig's availableSocialNetwork: "NONE,FB".
    void initAvailableSocialNetwork(const std::string& setting);

    std::vector<SocialPlatform> supportedSocialPlatforms_;
    SocialPlatform defaultSocialPlatform_ = SocialPlatform::NONE;
    SocialPlatform fallbackSocialPlatform_ = SocialPlatform::NONE;
    std::unique_ptr<PaymentsApiWrapper> payments_;
    std::unique_ptr<IAdsApiWrapper> ads_, survey_;

private:
    // Opens a network's window, and wraps what it will answer.
    template <class Callable>
    auto onceClosed(Callable callable) {
        authWindowOpened_ = true;
        return whileAlive(this, [this, callable = std::move(callable)](auto&&... answer) {
            authWindowOpened_ = false;
            callable(answer...);
        });
    }
    void tryInitSocialApiWrapper(SocialPlatform network, OnSocialApi onComplete, OnError onError);

    std::shared_ptr<SocialApiWrapper> social_;
    bool authWindowOpened_ = false;
    bool isSplashActive_ = false;
};

}  // namespace wrenholt
