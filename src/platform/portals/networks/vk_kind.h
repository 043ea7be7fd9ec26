// What the portals VK and GD have in common: their pages' API, their launch parameters, and invitations that
// go to one friend after the other.
#pragma once

#include "platform/portals/portal_payments_wrapper.h"
#include "platform/portals/portal_social_wrapper.h"

namespace wrenholt {

// The rights that the player has granted, a bit each.
struct VKPermissions {
    static constexpr int notify = 1, friends = 2, photos = 4, audio = 8, video = 16, stories = 64,
                         pages = 128, shortcut = 256, status = 1024, notes = 2048, messages = 4096,
                         wall = 8192, ads = 32768, offline = 65536;
};
using GDPermissions = VKPermissions;

// Calls that come before the page is ready wait for that.
class VkKindJsApi {
public:
    enum class Queue { no, yes };
    enum class Wait { no, yes };

    void initialize(std::function<void()> onReady, Page::OnError onError);
    void invokeApi(const std::string& method, const tessel::Json& parameters, Page::OnResult onResult,
                   Page::OnError onError = {}, Wait wait = Wait::yes, Queue queue = Queue::yes);
    // An array of user objects, which is empty after a failure.
    void getProfiles(const Page::Ids& ids, const Page::Ids& fields, const Page::OnResult& onUsers);

    int userSettings = 0;
    tessel::Event<> onBalanceChanged, onWindowFocus, onApplicationAdded;
    tessel::Event<int> onSettingsChanged;
    tessel::Event<const std::string&, const tessel::Json&> onVkCallback;

protected:
    // The portal's name as it stands in the page's functions: "vk".
    VkKindJsApi(const std::string& portal, LogTag tag);

private:
    void logFailure(const std::string& message) const;

    std::string portal_;
    LogTag tag_;
    PageStart start_;
};

class VkKindSocialWrapper : public PortalSocialWrapper {
public:
    static constexpr std::string_view UNIQUE_POST_TAG_MARKER = "_brackmoor_post_tag_";

    Text requestKey() const override { return parameter("request_key"); }
    Text posterID() const override { return parameter("poster_id"); }
    Text advID() const override { return parameter("referrer"); }
    Text advSource() const override { return advID(); }
    Text inviterID() const override;
    Text wallType() const override;
    Text userWallMarker() const override {
        return variable("userm") ? variable("userm") : variable("amp;userm");
    }

    bool supportsPersonalPageUrl() const override { return true; }
    bool supportsRequestForNotAppUser() const override { return true; }
    bool wallPostOnFriendRequest() const override { return true; }
    bool needSendNotificationRequestFromServer() const override { return true; }

    void showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) override;
    // A request box for each, the last one first. In the end the game server hears who was invited.
    void inviteUsersToGame(Profiles friends, Ids invitedIds);

    // Under which the portal keeps one of the game's pictures.
    Text cachedImageID(const std::string& image) const;
    Text imageCacheIds(const std::string& url) const override { return cachedImageID(url); }

    tessel::Event<int> onSettingsChanged;

protected:
    void logInAt(VkKindJsApi& api, const std::string& className, AuthMethod method,
                 const OnCredentials& onComplete, const OnError& onError);
    Ids defaultSocialUserfields() const override {
        return {"id", "first_name", "last_name", "photo_100", "sex"};
    }
    tessel::Json cachedImages() const;

private:
    void readPostTag();
    void readHash();
};

// Its prices are in votes.
class VotesPaymentsWrapper : public PortalPaymentsWrapper {
public:
    std::array<std::string, 3> currencyForms() const override { return localizedForms("voice_currency"); }
    std::string currencyIcon() const override { return "network_icons/premium_vk_icon.png"; }
    int currencyDetermination() const override { return 300; }
};

}  // namespace wrenholt
