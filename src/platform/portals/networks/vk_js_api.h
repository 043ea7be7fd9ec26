// The functions and callbacks of the portal VK's page.
#pragma once

#include "core/startup/singleton.h"
#include "platform/portals/networks/vk_kind.h"

namespace wrenholt {

class VKJsApi : public VkKindJsApi, public Singleton<VKJsApi> {
public:
    using Json = tessel::Json;
    using OnDone = std::function<void()>;
    using OnIds = PortalSocialWrapper::OnIds;

    VKJsApi();

    void invokeClientApi(const std::string& method, const Json& arguments = Json::array(),
                         Page::OnError onError = {});
    void invokePaymentClientApi(Page::OnResult onSuccess, const Json& arguments, Page::OnError onError);

    void getFriendIds(FriendState state, OnIds onIds, Page::OnError onError);
    void wallPost(const std::string& wallType, int64_t owner, const std::string& text,
                  const std::string& photoID, OnDone onDone, Page::OnError onError);
    // The page doesn't say which box has ended, so a new one takes the place of one that is still open.
    void showRequestBox(int64_t userID, const std::string& text, const std::string& key, OnIds onDone,
                        Page::OnError onError);
    void showOrderBox(const std::string& item, OnDone onDone, Page::OnError onError);
    void showSubscriptionBox(const std::string& action, const std::string& productID);
    void showSettingsBox(int mask);
    void showInviteBox() { invokeClientApi("VKWebAppShowInviteBox"); }
    void showInstallBox() { invokeClientApi("showInstallBox"); }
    void showPaymentBox(unsigned votes) { invokeClientApi("showPaymentBox", Json::array({votes})); }
    void showNewPaymentBox(const std::string& productID) {
        invokeClientApi("showOrderBox", Json::array({productID}));
    }
    void saveWallPost(const std::string& hash) { invokeClientApi("saveWallPost", Json::array({hash})); }

private:
    struct Request {
        std::string userID;
        OnIds onDone;
        Page::OnError onError;
    };

    void addListeners();
    // Without an error it was sent.
    void endRequest(const std::string& error);

    std::optional<Request> request_;
};

}  // namespace wrenholt
