// What is known of a person on a social network: name, sex and photo. There is one object for each person,
// whoever asks, and it stays until the game ends:
//
//     SocialProfile& friendly = SocialProfile::get("1234", SocialPlatform::FB);
//     photo_->load(friendly.photoUrl());
//
// What the network said wins over what the game server says. The player's own profile can be edited, and
// goes back to what the network said where an edit is cleared.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "platform/login/social_platform.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"

namespace wrenholt {

class XmlElement;

class SocialProfile : public tessel::Trackable {
public:
    static constexpr int SEX_UNDEFINED = -1;
    static constexpr int SEX_NONE = 0;
    static constexpr int SEX_FEMALE = 1;
    static constexpr int SEX_MALE = 2;

    // Without a network, of the one that the player is logged in with. Both throw ArgumentError for an empty
    // id.
    static SocialProfile& get(const std::string& socialUID, std::optional<SocialPlatform> platform = {});
    // Whether the network has told of this person.
    static bool existsWithSocialProfile(const std::string& socialUID,
                                        std::optional<SocialPlatform> platform = {});

    SocialProfile(const SocialProfile&) = delete;
    SocialProfile& operator=(const SocialProfile&) = delete;

    const std::string socialUID;
    const SocialPlatform platform;

    // Names as they are shown. An empty first name changes nothing.
    std::string firstName() const;
    void setFirstName(const std::string& name);
    std::string lastName() const;
    void setLastName(const std::string& name) { lastName_ = name; }
    // First and last name, or "a friend" for somebody without one. Of more than two words the first two
    // count.
    std::string fullName() const;
    void setFullName(std::string_view name);
    // The same names as they were received, with the marks of the language that they were typed in.
    const std::string& rawFirstName() const { return firstName_; }
    std::string originalFullName() const;

    // Where the picture is: the photo, or else one that the game draws. There is always one.
    const std::string& photoUrl();
    void setPhotoUrl(const std::string& url);

    bool isEmpty() const { return firstName().empty() && profileUrl.empty(); }

    int sex = SEX_UNDEFINED;
    bool appInstalled = false;  // the person plays this game
    std::optional<int64_t> birthdate;
    std::string profileUrl;  // the person's page on the network
    std::string userMail;
    bool inInvitedWithCurrentSession = false;  // by the player, since the game started
    bool isProcessedByUserLoader = false;      // the network told of this person

    // The person's attributes in an element of the game server.
    void loadXml(const XmlElement& user);

    // Editing: what the network said, and what the player made of it.
    void storeDefaultState();
    std::string defaultFullName() const;
    void restoreDefaultState(std::span<const std::string_view> fields);
    tessel::Json dumpJSON() const;
    void loadJSON(const tessel::Json& edits);

private:
    struct Cache;
    struct DefaultState {
        std::string firstName, lastName, photoUrl;
        int sex;
    };

    SocialProfile(std::string socialUID, SocialPlatform platform);

    std::string nameOrFriend(const std::string& first, const std::string& last) const;
    std::string getDefaultPhotoUrl();
    std::string getFakePhotoUrl() const;
    void readPhoto(const std::string& coded);

    std::string firstName_, lastName_, photoUrl_;
    bool isFakePhoto_ = false;
    std::optional<DefaultState> defaultState_;
};

}  // namespace wrenholt
