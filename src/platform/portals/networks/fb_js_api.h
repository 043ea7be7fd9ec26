// The two functions of the portal FB's page: one for data, one for all its dialogs.
#pragma once

#include "core/startup/singleton.h"
#include "platform/portals/portal_social_wrapper.h"
#include "tessel/base/event.h"

namespace wrenholt {

class FBJsApi : public Singleton<FBJsApi> {
public:
    using Json = tessel::Json;
    using Ids = Page::Ids;
    using OnIds = PortalSocialWrapper::OnIds;
    using OnDone = std::function<void()>;
    static constexpr std::string_view PUBLISH_ACTIONS_PERMISSION = "publish_actions";
    static constexpr std::string_view DEFAULT_PAYMENT_CURRENCY = "usd";

    FBJsApi();

    // From the launch parameters
    const std::string userId, apiId, accessToken, goHomeUrl, canvasName;
    std::string grantedPermissions;
    // From the player's own profile. Until it is there, prices are in the default currency.
    std::string userCurrency{DEFAULT_PAYMENT_CURRENCY};
    double usdExchangeInverse = 1;
    int currencyOffset = 100;
    std::optional<std::string> userLocale;

    // Both always answer: with an object, or with a missing value.
    static void callGraphApi(const std::string& path, const Json& parameters, const std::string& method,
                             Page::OnResult onAnswer);
    static void callUIApi(const Json& data, Page::OnResult onAnswer);

    // Only the player's own is asked for: those of the friends come with their lists.
    void getProfiles(const Ids& ids, const Ids& fields, const SocialApiWrapper::OnProfiles& onProfiles);
    static SocialProfile* loadProfile(const Json& user);
    static void loadFriends(FriendState state, const Ids& fields, OnIds onIds, Page::OnError onError);

    std::string wallPostUrl(const Json& variables) const;
    // A post's `wallType` goes into its link, with the player's marker.
    void feedDialogPost(const SocialApiWrapper::WallPost& post, const std::string& marker, OnDone onDone,
                        Page::OnError onError) const;
    void feedGraphDialogPost(const SocialApiWrapper::WallPost& post, const std::string& marker,
                             const OnDone& onDone) const;
    // A dialog for every 25. It answers with the ids that it went to.
    static void sendFBRequest(Ids ids, const std::string& text, const std::string& key, OnIds onSent,
                              Ids sent = {});
    static void showInviteWindow(const std::string& message, OnIds onInvited);
    void showPaymentBox(const std::string& productID, OnDone onDone, Page::OnError onError);

    void askFBPermission(const std::string& permission, OnDone onSuccess, OnDone onFail);
    bool hasPublishActionPermission() const {
        return grantedPermissions.find(PUBLISH_ACTIONS_PERMISSION) != std::string::npos;
    }

    tessel::Event<const Json&> onBalanceChanged;

private:
    void getMyProfile(const Ids& fields, const SocialApiWrapper::OnProfiles& onProfiles);
    void readCurrency(const Json& currency);
    std::string linkOf(const SocialApiWrapper::WallPost& post, const std::string& marker) const;
};

}  // namespace wrenholt
