// The portal FB: friends, requests to many at once, a dialog to share, and prices in the player's currency.
#pragma once

#include "platform/portals/portal_payments_wrapper.h"
#include "platform/portals/portal_social_wrapper.h"

namespace wrenholt {

// The social side of FB. Launch data is read through parameter() and variable() on each call, and
// everything that needs the page goes to FBJsApi. It keeps no fields of its own, so profile data
// such as the locale has to be looked up there.
class FBSocialWrapper : public PortalSocialWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::FB; }
    Text inviterID() const override { return parameter("inviter_id"); }
    Text requestKey() const override { return variable("request_key"); }
    Text advID() const override { return variable("fb_source"); }
    Text advSource() const override { return variable("ad_source"); }
    // A missing `fb_source` compares as unequal, so it gives false.
    bool launchedFromFavorites() const override { return advID() == "bookmark_favorites"; }
    Text wallType() const override { return variableOrAttribute("wall_type"); }
    Text userWallMarker() const override { return variableOrAttribute("userm"); }
    std::string userLocale() const override;
    std::string shareText() const override;
    std::string shareTextLowerCase() const override;
    std::string groupLink() const override { return publicPageLink(); }

    bool supportsFriendInvitations() const override { return true; }
    bool supportsFriendInvitationResult() const override { return true; }
    bool supportMultipleRequests() const override { return true; }

    // The fields the caller asks for are ignored: defaultSocialUserfields() is used, as it is for
    // friends.
    void getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) override;
    void loadFriends(FriendState state, OnIds onIds, const OnError& onError) override;
    void showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) override;
    // The player chooses the friends there. Calls nobody.
    void showInviteBox(const Ids& selectedIds, const OnComplete&, const OnError&) override;
    // onPost gets the ids that the request went to, which may be fewer than `uids`. An empty
    // result goes to onError.
    void showRequestBox(const Ids& uids, const std::string& message, const std::string&, const std::string&,
                        const OnIds& onPost, const OnError& onError) override;
    void wallPost(const WallPost& post, const OnComplete& onComplete, const OnError& onError) override;
    Text wallPostUrl(const tessel::Json& params) const override;

private:
    void logIn(const OnCredentials& onComplete, const OnError& onError) override;
    // One list serves both the player's profile and the friends, so a field added here is asked
    // for in both.
    Ids defaultSocialUserfields() const override {
        return {"id", "first_name", "last_name", "gender", "link", "locale", "currency", "picture", "email"};
    }
    // A launch variable comes before the attribute of the same name in the request key. Only its
    // presence is tested, so a variable that is there but empty still hides the attribute.
    Text variableOrAttribute(std::string_view name) const {
        return variable(name) ? variable(name) : getRequestKeyAttr(name, ',');
    }
};

// Prices start as US cents and are turned into the player's currency with the rate and offset in
// FBJsApi. A change of the player's currency there shows in the next price asked for.
class FBPaymentsWrapper : public PortalPaymentsWrapper {
public:
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_FB_; }
    // The currency of the base prices, not the one shown to the player: that comes from
    // currencyForms().
    std::string currency() const override { return "usd"; }
    bool useCurrencyIconAsShopComponent() const override { return false; }
    float currencyExchangeInverse() const override;
    float currencyOffset() const override;
    // The player's currency code in capitals, the same in all three places: "usd" gives "USD"
    // three times.
    std::array<std::string, 3> currencyForms() const override;
    float getExchangedCurrency(const std::string& costName, int count) const override;

private:
    void start(const OnComplete& onComplete, const OnError&) override;
    void showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError& onError) override;
};

}  // namespace wrenholt
