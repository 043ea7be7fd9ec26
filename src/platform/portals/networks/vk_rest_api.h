// A signed client of the portal VK's methods. The game makes none: it has no application secret, and must not
// have one. It is for a program that is trusted with that.
#pragma once

#include <list>
#include <random>

#include "core/data/url_variables.h"
#include "core/data/xml_document.h"
#include "core/resources/tessel_data_downloader.h"
#include "platform/portals/portal_social_wrapper.h"

namespace wrenholt {

class VKRestApi {
public:
    using OnResponse = std::function<void(const XmlElement& response)>;
    static constexpr std::string_view API_VERSION = "5.80";

    VKRestApi(std::string apiUrl, std::string apiID, std::string viewerID, std::string apiSecret,
              std::string sessionID);

    void invoke(const std::string& method, URLVariables variables, OnResponse onResponse,
                Page::OnError onError = {});
    std::string calculateSignature(const URLVariables& variables) const;
    static void handleError(const std::string& message);

    // An array of user objects.
    void getProfiles(const Page::Ids& ids, const Page::Ids& fields, Page::OnResult onUsers);
    void getFriendIds(FriendState state, PortalSocialWrapper::OnIds onIds, Page::OnError onError);

private:
    std::string apiUrl_, apiID_, viewerID_, apiSecret_, sessionID_;
    std::minstd_rand rnd_{std::random_device()()};
    std::list<TesselDataDownloader> running_;
};

}  // namespace wrenholt
