// The stores and portals that the game is built for, by the short names that servers and files know them by.
#pragma once

#include "tessel/base/enums.h"

namespace wrenholt {

enum class GamePlatform {
    _VK_,
    _AN_,
    _IP_,
    _FB_,
    _FD_,
    _OD_,
    _HZ_,
    _DR_,
    _HW_,
    _GS_,
    _AZ_,
    _MB_,
    _CB_,
    _MBWG_,
    _MXWG_,
    _AD_,
    _PL_,
    _GD_,
    _YG_
};

}  // namespace wrenholt

template <>
inline constexpr auto tessel::enumNames<wrenholt::GamePlatform> = [] {
    using enum wrenholt::GamePlatform;
    return std::to_array<tessel::EnumName<wrenholt::GamePlatform>>({
        {_VK_, "_VK_"}, {_AN_, "_AN_"}, {_IP_, "_IP_"}, {_FB_, "_FB_"},     {_FD_, "_FD_"},
        {_OD_, "_OD_"}, {_HZ_, "_HZ_"}, {_DR_, "_DR_"}, {_HW_, "_HW_"},     {_GS_, "_GS_"},
        {_AZ_, "_AZ_"}, {_MB_, "_MB_"}, {_CB_, "_CB_"}, {_MBWG_, "_MBWG_"}, {_MXWG_, "_MXWG_"},
        {_AD_, "_AD_"}, {_PL_, "_PL_"}, {_GD_, "_GD_"}, {_YG_, "_YG_"},
    });
}();
