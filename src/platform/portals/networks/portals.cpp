#include "platform/portals/networks/portals.h"

#include "platform/portals/networks/dr_wrappers.h"
#include "platform/portals/networks/fb_wrappers.h"
#include "platform/portals/networks/fd_wrappers.h"
#include "platform/portals/networks/gd_wrappers.h"
#include "platform/portals/networks/od_wrappers.h"
#include "platform/portals/networks/pl_wrappers.h"
#include "platform/portals/networks/vk_wrappers.h"
#include "platform/portals/networks/wq_wrappers.h"
#include "platform/portals/networks/yg_wrappers.h"
#include "platform/wrappers/admin_social_wrapper.h"
#include "platform/wrappers/local_payments_api_wrapper.h"

namespace wrenholt {
namespace {

template <class Social, class Payments>
constexpr Portal portalWith(SocialPlatform network, GamePlatform gamePlatform) {
    return {network, gamePlatform,
            []() -> std::shared_ptr<SocialApiWrapper> { return std::make_shared<Social>(); },
            []() -> std::unique_ptr<PaymentsApiWrapper> { return std::make_unique<Payments>(); }};
}

constexpr Portal PORTALS[] = {
    portalWith<FBSocialWrapper, FBPaymentsWrapper>(SocialPlatform::FB, GamePlatform::_FB_),
    portalWith<FdSocialApiWrapper, FdPaymentsApiWrapper>(SocialPlatform::FD, GamePlatform::_FD_),
    portalWith<MBWGSocialApiWrapper, MBWGPaymentsWrapper>(SocialPlatform::MB, GamePlatform::_MBWG_),
    portalWith<MXWGSocialApiWrapper, MXWGPaymentsWrapper>(SocialPlatform::MX, GamePlatform::_MXWG_),
    portalWith<VkSocialWrapper, VkPaymentsWrapper>(SocialPlatform::VK, GamePlatform::_VK_),
    portalWith<OdSocialApiWrapper, OdPaymentsApiWrapper>(SocialPlatform::OD, GamePlatform::_OD_),
    portalWith<DrSocialApiWrapper, DrPaymentApiWrapper>(SocialPlatform::DR, GamePlatform::_DR_),
    portalWith<GdSocialWrapper, GdPaymentsApiWrapper>(SocialPlatform::GD, GamePlatform::_GD_),
    portalWith<PlSocialApiWrapper, PlPaymentsWrapper>(SocialPlatform::PLINGA, GamePlatform::_PL_),
    portalWith<YgSocialWrapper, YgPaymentsWrapper>(SocialPlatform::YG, GamePlatform::_YG_),
    portalWith<AdminSocialWrapper, LocalPaymentsApiWrapper>(SocialPlatform::ADMIN, GamePlatform::_AD_),
};

}  // namespace

const Portal* Portal::of(SocialPlatform network) {
    const Portal* portal = std::ranges::find(PORTALS, network, &Portal::network);
    return portal == std::end(PORTALS) ? nullptr : portal;
}

}  // namespace wrenholt
