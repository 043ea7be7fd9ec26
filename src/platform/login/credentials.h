// Who the player is on a network, with the secret that proves it to the auth server. The secret is in the
// JSON, which must only be stored encrypted, and never in the text.
#pragma once

#include <string>

#include "platform/login/social_platform.h"
#include "tessel/data/json.h"

namespace wrenholt {

enum class AuthMethod {
    local_auth,
    admin_auth,
    fb_token,
    vk_key,
    gd_key,
    fb_key,
    fd_key,
    device_id,
    mobage_id,
    gpg_id,
    igc_id,
    od_key,
    dr_key,
    pl_key,
    mbwg_key,
    mxwg_key,
    yg_key
};

struct Credentials {
    std::string userID;
    std::string token;
    AuthMethod method = AuthMethod::device_id;
    SocialPlatform socialPlatform = SocialPlatform::NONE;

    // Throws ArgumentError for a method or a network that there isn't.
    static Credentials fromJSON(const tessel::Json& json);
    tessel::Json toJSON() const;
    // For the log.
    std::string text() const;

    bool operator==(const Credentials&) const = default;
};

}  // namespace wrenholt

template <>
inline constexpr auto tessel::enumNames<wrenholt::AuthMethod> = [] {
    using enum wrenholt::AuthMethod;
    return std::to_array<tessel::EnumName<wrenholt::AuthMethod>>({
        {local_auth, "local_auth"},
        {admin_auth, "admin_auth"},
        {fb_token, "fb_token"},
        {vk_key, "vk_key"},
        {gd_key, "gd_key"},
        {fb_key, "fb_key"},
        {fd_key, "fd_key"},
        {device_id, "device_id"},
        {mobage_id, "mobage_id"},
        {gpg_id, "gpg_id"},
        {igc_id, "igc_id"},
        {od_key, "od_key"},
        {dr_key, "dr_key"},
        {pl_key, "pl_key"},
        {mbwg_key, "mbwg_key"},
        {mxwg_key, "mxwg_key"},
        {yg_key, "yg_key"},
    });
}();
