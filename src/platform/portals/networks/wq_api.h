// The one function of the page that the portals MB and MX share.
#pragma once

#include "core/startup/singleton.h"
#include "platform/portals/portal_social_wrapper.h"

namespace wrenholt {

struct ReturnCode {
    static constexpr int UNKNOWN = 0, PAYMENT_REQUEST_SENT = 1, SUCCESS = 200, BAD_REQUEST = 400,
                         UNAUTHORIZED = 401, FORBIDDEN = 403, NOT_FOUND = 404, INTERNAL_ERROR = 500,
                         NOT_IMPLEMENTED = 501, SERVICE_UNAVAILABLE = 503, PAYMENT_CANCELED = 600;
    static std::string_view getMessage(int code);
};

struct UserFields {
    static constexpr const char *HAS_APP = "hasApp", *DISPLAY_NAME = "nickname", *ID = "id",
                                *PROFILE_IMAGE_URL = "thumbnailUrl", *PROFILE_URL = "profileUrl",
                                *AGE = "age", *DATE_OF_BIRTH = "dateOfBirth", *GENDER = "gender";
};

struct FeedPriority {
    static constexpr std::string_view LOW = "WizQAPI.Feed.Priority.LOW", HIGH = "WizQAPI.Feed.Priority.HIGH";
};

// A call that fails is answered as one that the portal has refused.
class WqApi : public Singleton<WqApi> {
public:
    using Json = tessel::Json;
    using OnIds = PortalSocialWrapper::OnIds;

    WqApi();

    const std::string goHomeUrl;

    // Null if the portal doesn't tell.
    void getOwnerProfile(std::function<void(SocialProfile*)> onProfile, SocialPlatform network) const;
    // Those that are empty are filled when the portal answers.
    PortalSocialWrapper::Profiles getProfiles(const Page::Ids& ids, const Page::Ids& fields,
                                              SocialPlatform network) const;
    void loadFriends(FriendState state, OnIds onIds) const;
    void showInviteBox(OnIds onInvited) const;
    void wallPost(const SocialApiWrapper::WallPost& post, std::function<void()> onDone, Page::OnError onError,
                  std::string_view priority) const;
    std::string wallPostUrl(const Json& variables) const;
    // Tells the player by itself if nothing was paid.
    void showPaymentBox(int productID, int unitPrice, const std::string& paymentName,
                        const std::string& iconName, std::function<void()> onPaid) const;
    // Answers the text, or an empty one if the portal doesn't allow it.
    void validateUserInput(const std::string& text, std::function<void(const std::string&)> onComplete,
                           Page::OnError onError) const;

private:
    void invokeApi(const std::string& method, const Json& arguments, Page::OnResult onAnswer) const;
    static SocialProfile* loadProfile(const Json& user, SocialPlatform network);
    Page::Ids friendsIn(const Json& answer) const;
    void handlePaymentResponse(const Json& answer, int productID, const std::function<void()>& onPaid) const;

    LogTag tag_;
};

}  // namespace wrenholt
