// What the networks of all portals have in common: the player is who the launch parameters say, and whatever
// becomes of the question for his profile, the start goes on.
#pragma once

#include "platform/portals/page.h"
#include "platform/wrappers/social_api_wrapper.h"

namespace wrenholt {

class PortalSocialWrapper : public SocialApiWrapper {
public:
    using OnCredentials = std::function<void(Credentials)>;
    using OnIds = std::function<void(const Ids&)>;
    using Profiles = std::vector<SocialProfile*>;

    const tessel::Json& parameters() const { return parameters_; }
    // The variables that came packed in the launch parameter "hash".
    const tessel::Json& hash() const { return hash_; }

    std::string viewerID() const override { return parameter("viewer_id").value_or(""); }
    std::string authKey() const { return parameter("auth_key").value_or(""); }
    Text groupSpecialString() const override { return variable("group_bonus"); }
    Text userReturn() const override { return variable("user_return"); }

    // The page is asked once. If it doesn't tell, the player gets a name from the game.
    void getPlayerData(std::function<void(SocialProfile&)> onProfile) override;

    // The profile of whoever has this id there, or null if it is none.
    static SocialProfile* profileOf(const tessel::Json& id, SocialPlatform network);
    static Profiles profilesOf(const Ids& ids, SocialPlatform network);
    // For an array of the portal's user objects; what `read` makes nothing of is left out.
    static Profiles profilesIn(const tessel::Json& users,
                               const std::function<SocialProfile*(const tessel::Json&)>& read);
    static Ids idsOf(const Profiles& profiles);
    static Ids idsOfEmpty(const Profiles& profiles);
    // From "a=1::b=x%20y", with the values unescaped.
    static tessel::Json variablesIn(const tessel::Json& hash);

protected:
    using OnOwnProfile = std::function<void(SocialProfile*)>;

    void initInternal(PlatformApiWrapper& platform, OnCredentials onComplete, OnError onError) final;
    // The launch parameters are there.
    virtual void logIn(const OnCredentials& onComplete, const OnError& onError) = 0;
    virtual void loadOwnProfile(const OnOwnProfile& onProfile);

    // Without an id or a token there is no login.
    void handOver(AuthMethod method, const std::string& token, const OnCredentials& onComplete,
                  const OnError& onError) const;
    // The same, for when the page's script is ready.
    OnComplete handOverLater(std::string className, AuthMethod method, std::string token,
                             OnCredentials onComplete, OnError onError);
    // Tells of a secret only whether it is there.
    static std::string_view markOf(const Text& secret) { return secret ? "***" : ""; }

    Text parameter(std::string_view key) const { return Page::textOf(parameters_[key]); }
    Text variable(std::string_view key) const { return Page::textOf(hash_[key]); }
    // From "a=1::b=2", with the values as they are.
    void readPlainHash();
    // The "referer", if the player came by an invitation.
    Text invitingReferer() const;

    static std::string publicPageLink();
    static std::string playerMarker();
    // "wall_type:bonus,userm:m1", as far as they are known.
    std::string keyForRequest() const;
    // After the portal's own dialog for invitations.
    void trackInvited(const Ids& ids) const;

    tessel::Json parameters_, hash_;

private:
    SocialProfile* profile_ = nullptr;
};

}  // namespace wrenholt
