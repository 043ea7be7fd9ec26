// The two ways to the portal DR: its dialogs are the page's, and its data come through the game server.
#pragma once

#include <map>

#include "platform/portals/portal_social_wrapper.h"
#include "tessel/base/event.h"

namespace wrenholt {

// Describes what the portal DR hands the game at launch, and the two classes that talk to it. The
// parsed parameters are copied into DrRestApi, which adds the ids and keys among them to its
// requests. DrJsApi needs no such data, and its calls are static except for the payment, which
// raises an event on its object. To sell something, a transaction is created through DrRestApi
// first, and its link is then opened with DrJsApi.
struct DrPlatformParams {
    using Text = std::optional<std::string>;

    static DrPlatformParams parse(const tessel::Json& launchParams);

    // Unset means that the parameter was missing or was not text; an empty text counts as set.
    Text appId, userId, userApiKey, authKey, requestKey, goHomeUrl, inviterId;
    Text wallType, groupBonus, userReturn;
    bool isMobileVersion = false;
};

struct DrPaymentTransactionData {
    std::string id;
    std::string link;  // to the page on which it is paid: nothing for the log
};

class DrJsApi : public tessel::Trackable {
public:
    using Json = tessel::Json;

    static void callUiApi(const std::string& method, const Json& parameters, Page::OnResult onComplete,
                          Page::OnError onFail);
    static void callJobApi(const std::string& method, const Json& parameters, Page::OnResult onComplete,
                           Page::OnError onFail);

    // Answers how many were invited.
    static void showInviteBox(const std::string& text, const Page::Ids& userIds, Page::OnResult onComplete,
                              Page::OnError onFail);
    static void sendMessage(const std::string& text, const std::string& url, const std::string& userId,
                            Page::OnResult onComplete, Page::OnError onFail);
    static void postUserEventOnWall(const std::string& text, const std::string& postUrl,
                                    const std::string& imageUrl, Page::OnResult onComplete,
                                    Page::OnError onFail);
    void makePayment(const std::string& paymentUrl, int width, int height, Page::OnResult onComplete,
                     Page::OnError onFail);

    // Raised with the page's answer when the payment dialog reports completion, not when it fails.
    tessel::Event<const Json&> onBalanceChanged;
};

// Trackable, so that handlers can be tied to its life. The parameters are fixed at construction,
// and a new login needs a new object.
class DrRestApi : public tessel::Trackable {
public:
    using Json = tessel::Json;
    using OnIds = PortalSocialWrapper::OnIds;
    using OnTransaction = std::function<void(const DrPaymentTransactionData&)>;
    static constexpr std::string_view REST_API_ENDPOINT = "api/dr/request_proxy";

    explicit DrRestApi(DrPlatformParams params) : params_(std::move(params)) {}

    void callApi(const std::string& method, const Json& parameters, Page::OnResult onComplete,
                 Page::OnError onFail) const;
    // Each is fetched once. After a failure the caller gets those that were known.
    void queryProfiles(const Page::Ids& userIds, const SocialApiWrapper::OnProfiles& onComplete);
    // The last two parameters are the state of the walk, handed from one request to the next, and
    // outside callers leave them at their defaults. onComplete gets the ids of all the pages
    // together.
    void queryFriends(FriendState state, OnIds onComplete, Page::OnError onFail, int page = 1,
                      Page::Ids ids = {});
    void createPaymentTransaction(const std::string& productId, const std::string& productServiceId,
                                  const std::string& productType, bool useLowPrice, OnTransaction onComplete,
                                  Page::OnError onFail) const;

private:
    // Gives the stored profile of the user, or makes and stores one; never null.
    SocialProfile* parseUserProfile(const Json& user);

    DrPlatformParams params_;
    // By uid. Only addresses are kept and the profiles are not owned, so they must outlive this
    // object.
    std::map<std::string, SocialProfile*> loadedUserProfiles_;
};

}  // namespace wrenholt
