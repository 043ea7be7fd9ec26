/*
 * Answers for a social network from a fixed table of people. Login hands over the default user's
 * id with the token from the build's settings. Friend lists give ids out of the table, and asking
 * for profiles turns such ids into filled SocialProfile objects. The callbacks for these run
 * before the call returns.
 */
#include "platform/wrappers/local_social_api_wrapper.h"

#include <array>

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/resources/resource_paths.h"
#include "platform/users/social_profile.h"

namespace wrenholt {

namespace {

// The texts are views of literals, which last as long as the program. A row without a fifth value
// is male.
struct Friend {
    std::string_view uid, firstName, lastName, photo;
    int sex = SocialProfile::SEX_MALE;
};

// Their ids are as short and as long as those of real networks.
constexpr std::array<Friend, 11> FRIENDS = {{
    {"11111", "Alder", "Finch", "alder.png"},
    {"22222", "Bram", "Heath", "bram.png"},
    {"33333", "Clover", "Wren", "clover.png", SocialProfile::SEX_FEMALE},
    {"44444", "Dale", "Rowan", "dale.png"},
    {"55555", "Elodie", "Marsh", "elodie.png", SocialProfile::SEX_FEMALE},
    {"66666", "Fenn", "Thatcher", "fenn.png"},
    {"77777", "Gorse", "Miller", "gorse.png"},
    {"88888", "Hob", "Larkin", "hob.png"},
    {"99999", "Ivo", "Sedge", "visitor.png"},
    {"1000200030004000", "Jory", "Tarn", "visitor.png"},
    {"0123456789abcdef0123456789abcdef01234567", "Kit", "Barrow", "visitor.png"},
}};

}  // namespace

void LocalSocialApiWrapper::initInternal(PlatformApiWrapper&, std::function<void(Credentials)> onComplete,
                                         OnError) {
    onComplete({viewerID(), StaticConfig::instance().localLoginToken, AuthMethod::local_auth,
                SocialPlatform::LOCAL});
}

// Gives null for an id that isn't in the table.
SocialProfile* LocalSocialApiWrapper::getProfile(const std::string& uid) {
    const auto person = std::ranges::find(FRIENDS, uid, &Friend::uid);
    if (person == FRIENDS.end()) return nullptr;
    SocialProfile& profile = SocialProfile::get(uid, SocialPlatform::LOCAL);
    // A first name marks the profile as filled, so one that has it is returned with its fields
    // untouched.
    if (!profile.rawFirstName().empty()) return &profile;
    profile.setFirstName(std::string(person->firstName));
    profile.setLastName(std::string(person->lastName));
    profile.setPhotoUrl(ResourcePaths::getUsersUrl(person->photo));
    profile.sex = person->sex;
    return &profile;
}

// Unknown ids are left out, so the result can be shorter than the request: "11111", "5", "22222"
// give two profiles. Match them by id and not by position.
void LocalSocialApiWrapper::getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) {
    std::vector<SocialProfile*> profiles;
    for (const std::string& uid : uids)
        if (SocialProfile* profile = getProfile(uid)) profiles.push_back(profile);
    onProfiles(profiles);
}

// PLAYING gives the first row, "11111", and any other state the second, "22222".
void LocalSocialApiWrapper::loadFriends(FriendState state, std::function<void(const Ids&)> onIds,
                                        const OnError&) {
    onIds({std::string(FRIENDS[state == FriendState::PLAYING ? 0 : 1].uid)});
}

// Neither callback is called, so nothing may wait for an answer from here.
void LocalSocialApiWrapper::showInviteBox(const Ids&, const OnComplete&, const OnError&) {
    Log::i("LocalSocialApiWrapper -> showInviteBox is calling!");
}

}  // namespace wrenholt
