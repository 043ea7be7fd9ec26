// The stores and portals that take the player's money. They are those of GamePlatform, by the same names.
#pragma once

#include "tessel/base/enums.h"

namespace wrenholt {

enum class PaymentPlatform {
    _HZ_,
    _VK_,
    _AN_,
    _IP_,
    _FB_,
    _FD_,
    _OD_,
    _HW_,
    _DR_,
    _GS_,
    _AZ_,
    _MB_,
    _MBWG_,
    _MXWG_,
    _CB_,
    _PL_,
    _GD_,
    _YG_
};

}  // namespace wrenholt

template <>
inline constexpr auto tessel::enumNames<wrenholt::PaymentPlatform> = [] {
    using enum wrenholt::PaymentPlatform;
    return std::to_array<tessel::EnumName<wrenholt::PaymentPlatform>>({
        {_HZ_, "_HZ_"},
        {_VK_, "_VK_"},
        {_AN_, "_AN_"},
        {_IP_, "_IP_"},
        {_FB_, "_FB_"},
        {_FD_, "_FD_"},
        {_OD_, "_OD_"},
        {_HW_, "_HW_"},
        {_DR_, "_DR_"},
        {_GS_, "_GS_"},
        {_AZ_, "_AZ_"},
        {_MB_, "_MB_"},
        {_CB_, "_CB_"},
        {_PL_, "_PL_"},
        {_GD_, "_GD_"},
        {_MBWG_, "_MBWG_"},
        {_MXWG_, "_MXWG_"},
        {_YG_, "_YG_"},
    });
}();
