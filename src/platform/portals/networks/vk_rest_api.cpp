#include "platform/portals/networks/vk_rest_api.h"

#include <map>

#include "tessel/base/clock.h"
#include "tessel/data/digests.h"

namespace wrenholt {

using tessel::Json;

VKRestApi::VKRestApi(std::string apiUrl, std::string apiID, std::string viewerID, std::string apiSecret,
                     std::string sessionID)
    : apiUrl_(std::move(apiUrl)),
      apiID_(std::move(apiID)),
      viewerID_(std::move(viewerID)),
      apiSecret_(std::move(apiSecret)),
      sessionID_(std::move(sessionID)) {
    Log::i(fmt::format("VKRestApi for application {} and viewer {}", apiID_, viewerID_), LogTag::VK);
}

void VKRestApi::invoke(const std::string& method, URLVariables variables, OnResponse onResponse,
                       Page::OnError onError) {
    Log::i(fmt::format("invoking method {0} with params {1}", method, Page::masked(variables.toJson())),
           LogTag::VK);
    variables.set("method", method);
    variables.set("v", API_VERSION);
    variables.set("random", rnd_());
    variables.set("timestamp", tessel::Clock::instance().utc() / 1000);
    variables.set("api_id", apiID_);
    variables.set("sig", calculateSignature(variables));
    variables.set("sid", sessionID_);
    if (!onError) onError = handleError;
    const auto read = [onResponse, onError](std::string& body) {
        const XmlDocument answer = XmlDocument::fromText(body);
        if (const XmlElement response = answer.findElement("response")) return onResponse(response);
        const XmlElement error = answer.findElement("error");
        onError(error ? std::string(error.getChildByName("error_msg").text()) : body);
    };
    running_.emplace_back().load({.url = apiUrl_ + "?" + variables.toString()}, read, onError);
}

std::string VKRestApi::calculateSignature(const URLVariables& variables) const {
    std::map<std::string, std::string> sorted;
    for (const auto& [name, value] : variables)
        sorted[name] = value;
    std::string text = viewerID_;
    for (const auto& [name, value] : sorted)
        text += name + "=" + value;
    return tessel::md5(text + apiSecret_);
}

void VKRestApi::handleError(const std::string& message) {
    Log::e("VK request failed: " + message, LogTag::VK);
}

void VKRestApi::getProfiles(const Page::Ids& ids, const Page::Ids& fields, Page::OnResult onUsers) {
    const auto take = [onUsers](const XmlElement& response) {
        Json users = Json::array();
        for (const XmlElement& element : response.childrens()) {
            Json user = Json::object();
            for (const XmlElement& field : element.childrens())
                user.set(field.name(), field.text());
            users.add(user);
        }
        onUsers(users);
    };
    invoke("users.get", {{"user_ids", Page::joined(ids)}, {"fields", Page::joined(fields)}}, take);
}

void VKRestApi::getFriendIds(FriendState state, PortalSocialWrapper::OnIds onIds, Page::OnError onError) {
    const auto take = [onIds](const XmlElement& response) {
        Page::Ids ids;
        for (const XmlElement& element : response.childrens())
            ids.emplace_back(element.text());
        onIds(ids);
    };
    if (state == FriendState::PLAYING) return invoke("friends.getAppUsers", {}, take, onError);
    invoke("friends.get", {{"order", "hints"}}, take, onError);
}

}  // namespace wrenholt
