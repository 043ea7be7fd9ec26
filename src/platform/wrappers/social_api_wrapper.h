// One social network, or none: who the player is there, the friends, and what the game may post. A network
// overrides what it can do; everything else does nothing, and answers so.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/login/credentials.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"

namespace wrenholt {

class PlatformApiWrapper;
class SocialProfile;

enum class FriendState { NOT_PLAYING, PLAYING };

class SocialApiWrapper : public tessel::Trackable {
public:
    using OnComplete = std::function<void()>;
    using OnError = std::function<void(const std::string& message)>;
    using OnProfiles = std::function<void(const std::vector<SocialProfile*>&)>;
    using Ids = std::vector<std::string>;
    using Text = std::optional<std::string>;

    // The login, once. Then there are credentials for the auth server.
    void init(PlatformApiWrapper& platform, OnComplete onComplete, OnError onError);
    virtual void logout(const OnComplete& onComplete, const OnError& onError);
    const Credentials& credentials() const { return credentials_; }

    virtual SocialPlatform socialPlatform() const = 0;
    std::string localizedName() const { return getLocalizedName(socialPlatform()); }
    static std::string getLocalizedName(SocialPlatform platform);
    virtual bool isAdmin() const { return false; }

    // The player
    virtual std::string viewerID() const = 0;
    virtual std::string userLocale() const { return "en_US"; }
    virtual std::string userApiKey() const { return {}; }
    // Whether the game may give the player another name than the network does.
    virtual bool supportsProfileEditing() const { return true; }
    virtual bool checkTutorialUser() const { return true; }

    // How the player came here. Nothing where the network doesn't tell.
    virtual Text inviterID() const { return {}; }
    virtual Text requestKey() const { return {}; }
    virtual Text advID() const { return {}; }
    virtual Text advSource() const { return {}; }
    virtual Text wallType() const { return {}; }
    virtual Text userWallMarker() const { return {}; }
    virtual Text groupSpecialString() const { return {}; }
    virtual Text userReturn() const { return {}; }
    virtual Text posterID() const { return {}; }
    virtual bool launchedFromFavorites() const { return false; }
    // For statistics: the first of these that is known.
    std::string marker() const;
    // From a request key like "a:1|b:2".
    Text getRequestKeyAttr(std::string_view attrName, char delimiter) const;

    // Profiles. People whom the network doesn't know are left out.
    virtual void getPlayerData(std::function<void(SocialProfile&)> onProfile);
    virtual void getProfiles(const Ids& uids, const Ids& fields, const OnProfiles& onProfiles) = 0;
    void getProfilesWithDefaultFields(const Ids& uids, const OnProfiles& onProfiles) {
        getProfiles(uids, defaultSocialUserfields(), onProfiles);
    }
    virtual bool hasAccessToSocialImage(SocialPlatform platform) const { return true; }
    virtual bool useImageServer() const { return false; }
    virtual bool supportsPersonalPageUrl() const { return false; }

    // Friends
    virtual bool supportsFriends() const { return true; }
    virtual bool friendsHaveProfiles() const { return true; }
    virtual void loadFriends(FriendState state, std::function<void(const Ids&)> onIds,
                             const OnError& onError) = 0;
    // Calls nobody where the settings say that friends aren't loaded.
    void loadFriendsIfEnabled(FriendState state, std::function<void(const Ids&)> onIds,
                              const OnError& onError);

    // Invitations and requests
    virtual bool supportsFriendInvitations() const { return false; }
    virtual bool supportsFriendInvitationResult() const { return false; }
    // Where an invitation began: one of ApiManager's INVITE_FROM_...
    const std::string& currentInviteType() const { return currentInviteType_; }
    virtual void showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType);
    virtual void showInviteBox(const Ids& selectedIds, const OnComplete& onComplete, const OnError& onError) {
    }
    virtual bool supportMultipleRequests() const { return false; }
    virtual bool supportsRequestForNotAppUser() const { return false; }
    virtual bool needSendNotificationRequestFromServer() const { return false; }
    virtual void showRequestBox(const Ids& uids, const std::string& message, const std::string& wallType,
                                const std::string& imageUrl,
                                const std::function<void(const Ids& postedTo)>& onPost,
                                const OnError& onError);

    // The wall
    struct WallPost {
        std::string userID, title, text, imagePath, wallType;
        tessel::Json params;
    };
    virtual bool isSupportsWall() const { return false; }
    virtual bool wallPostOnFriendRequest() const { return false; }
    virtual Text wallPostUrl(const tessel::Json& params) const { return {}; }
    virtual Text imageCacheIds(const std::string& url) const { return {}; }
    virtual void wallPost(const WallPost& post, const OnComplete& onComplete, const OnError& onError) {}
    virtual void showShareInterface() {}
    virtual std::string shareText() const;
    virtual std::string shareTextLowerCase() const;

    // Groups and documents
    virtual bool supportsGroup() const { return true; }
    virtual std::string groupID() const;
    virtual std::string groupLink() const { return {}; }
    virtual void isGroupMember(const std::string& groupID, const std::string& userID,
                               const std::function<void(bool)>& onAnswer);
    virtual void openCommunityPage() {}
    virtual void openPublisherDocument(const std::string& docType) {}

    // Cleans a text that others will read. Calls nobody where the network has no such check.
    virtual void checkProfanity(const std::string& text,
                                const std::function<void(const std::string& clean)>& onComplete,
                                const OnError& onError) {}

protected:
    // The network's own login.
    virtual void initInternal(PlatformApiWrapper& platform, std::function<void(Credentials)> onComplete,
                              OnError onError) = 0;
    virtual Ids defaultSocialUserfields() const { return {"uid", "first_name", "last_name", "photo", "sex"}; }

private:
    Credentials credentials_;
    std::string currentInviteType_ = "other";
};

}  // namespace wrenholt
