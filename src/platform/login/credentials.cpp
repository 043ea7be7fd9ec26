/*
 * Turns a login into JSON and back, and into a line for the log. fromJSON() and toJSON() share
 * four keys and the names in enumNames, so a changed key or name has to stay readable for JSON
 * that was written before. Of the two ways out, toJSON() gives the token as it is and text() masks
 * it.
 */
#include "platform/login/credentials.h"

#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

template <class Enum>
Enum known(const tessel::Json& name) {
    // A name that isn't listed throws rather than becoming a default, so a login is never taken
    // for one of another method or network.
    if (auto value = tessel::enumFromText<Enum>(name.asText())) return *value;
    throw tessel::ArgumentError(fmt::format("Unknown name '{}' in credentials", name.asText()));
}

}  // namespace

Credentials Credentials::fromJSON(const tessel::Json& json) {
    return {json["userID"].asText(), json["token"].asText(), known<AuthMethod>(json["method"]),
            known<SocialPlatform>(json["socialPlatform"])};
}

tessel::Json Credentials::toJSON() const {
    return tessel::Json::object({{"userID", userID},
                                 {"token", token},
                                 {"method", tessel::enumText(method)},
                                 {"socialPlatform", tessel::enumText(socialPlatform)}});
}

std::string Credentials::text() const {
    constexpr std::string_view mask = "***";
    // A device's id is its secret too.
    const std::string_view shownID = method == AuthMethod::device_id ? mask : userID;
    return fmt::format("Credentials({0}={1}, {2}={3}, {4}={5}, {6}={7})", "userID", shownID, "token", mask,
                       "method", tessel::enumText(method), "socialPlatform",
                       tessel::enumText(socialPlatform));
}

}  // namespace wrenholt
