/*
 * Logs an administrator in from the page's launch parameters and answers for the network with
 * fixed data. Init stores the parameters before it calls back, because the viewer id and the key
 * it hands over are read from them. While storing them it also parses the "hash" into
 * "url_variables". Profiles and friends are given to their callbacks before the call returns.
 */
#include "platform/wrappers/admin_social_wrapper.h"

#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/data/url_variables.h"
#include "platform/users/social_profile.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/data/coding.h"

namespace wrenholt {

using tessel::Json;

namespace {

// In Base64, so it may end with further "=", which a usual variable has none of.
std::string codedParameters(std::string_view query) {
    // For "a=1&dp=eA%3D%3D" the first round drops "a=1" with its "&", and the second returns
    // "eA==". Without a "dp" the loop ends on an empty query.
    while (!query.empty()) {
        const std::string_view piece = query.substr(0, query.find('&'));
        if (piece.starts_with("dp=")) return tessel::percentDecoded(piece.substr(3));
        // No "&" follows the last piece, so size + 1 would reach past the end, which remove_prefix
        // doesn't allow.
        query.remove_prefix(std::min(piece.size() + 1, query.size()));
    }
    return {};
}

}  // namespace

void AdminSocialWrapper::initInternal(PlatformApiWrapper& platform,
                                      std::function<void(Credentials)> onComplete, OnError) {
    setParameters(platform.launchParams);
    onComplete({viewerID(), parameters_["auth_key"].asText(), AuthMethod::admin_auth, SocialPlatform::ADMIN});
}

void AdminSocialWrapper::setParameters(Json launchParams) {
    parameters_ = std::move(launchParams);
    if (!parameters_["hash"].asBool()) return;
    // A hash of "a=1::b=2" becomes the query "a=1&b=2".
    const std::string query = StringHelper::replaceAll(parameters_["hash"].asText(), "::", "&");
    parameters_.set("url_variables", decodedVariables(query));
}

Json AdminSocialWrapper::decodedVariables(std::string_view query) {
    if (const std::string coded = codedParameters(query); !coded.empty()) {
        if (const auto decoded = tessel::fromBase64(coded)) {
            Log::i("found decoded params", LogTag::SOCIAL);
            return URLVariables::fromQuery(*decoded).toJson();
        }
        // Only logged: the query is then parsed as it stands, so the caller still gets its plain
        // variables.
        Log::e("error decoding params: this is no Base64", LogTag::SOCIAL);
    }
    return URLVariables::fromQuery(query).toJson();
}

void AdminSocialWrapper::getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) {
    std::vector<SocialProfile*> profiles;
    for (const std::string& uid : uids) {
        SocialProfile& profile = SocialProfile::get(uid, SocialPlatform::ADMIN);
        profile.setFullName("Admin Admin");
        profiles.push_back(&profile);
    }
    onProfiles(profiles);
}

void AdminSocialWrapper::loadFriends(FriendState, std::function<void(const Ids&)> onIds, const OnError&) {
    onIds({});
}

}  // namespace wrenholt
