// The social networks that a player can be logged in with.
#pragma once

#include "tessel/base/enums.h"

namespace wrenholt {

// LOCAL is the zero value, not NONE, so a field that should begin without a network has to say so,
// as Credentials does.
enum class SocialPlatform { LOCAL, NONE, FB, FD, MB, MX, VK, OD, GP, DR, GD, PLINGA, ADMIN, YG };

}  // namespace wrenholt

template <>
inline constexpr auto tessel::enumNames<wrenholt::SocialPlatform> = [] {
    using enum wrenholt::SocialPlatform;
    // Credentials are written with these names, and fromJSON() throws for one that is no longer
    // here.
    return std::to_array<tessel::EnumName<wrenholt::SocialPlatform>>({
        {LOCAL, "LOCAL"},
        {NONE, "NONE"},
        {FB, "FB"},
        {FD, "FD"},
        {MB, "MB"},
        {MX, "MX"},
        {VK, "VK"},
        {OD, "OD"},
        {GP, "GP"},
        {DR, "DR"},
        {GD, "GD"},
        {PLINGA, "PLINGA"},
        {ADMIN, "ADMIN"},
        {YG, "YG"},
    });
}();
