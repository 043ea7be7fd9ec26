/*
 * Keeps one profile for each person and network in a map, and hands out references to it. Names,
 * sex and photo come from setters, from a game server element or from the player's edits, and once
 * isProcessedByUserLoader is set, loadXml changes nothing. A photo address is finished when
 * photoUrl() is asked: proxies, a substitute picture and the protocol are applied in that order,
 * and the result is stored back. Edits are compared with a state that storeDefaultState has to
 * save first; dumpJSON writes the differences and loadJSON applies them.
 */
#include "platform/users/social_profile.h"

#include <unordered_map>

#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/data/xml_element.h"
#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/resources/file_servers.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/singleton.h"
#include "platform/login/api_manager.h"
#include "platform/login/social_networks_helper.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "tessel/base/errors.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

namespace {

constexpr std::string_view DEFAULT_AVATAR_PHOTO_NAME = "nouser.png";

std::string defaultAvatarPhotoUrl() {
    return ResourcePaths::getUsersUrl(DEFAULT_AVATAR_PHOTO_NAME);
}

// What networks show for somebody without a photo. Moving pictures can't be shown.
bool isNoPhoto(std::string_view url) {
    const auto has = [url](std::string_view piece) { return url.find(piece) != url.npos; };
    return url.empty() || url.ends_with(".gif") || has("camera_50") || has("deactivated_50") ||
           has(DEFAULT_AVATAR_PHOTO_NAME);
}

// Another file of the game may have been loaded already, as something that is no picture.
bool mayBePhoto(std::string_view url) {
    if (!url.starts_with("http://") && !url.starts_with("https://")) return false;
    // On the game's own servers only a .png passes, while a foreign address may have any ending.
    return url.ends_with(".png") || !FileServers::areOwn(url);
}

}  // namespace

// Holds the profiles by pointer, and nothing here erases one, so references from get() stay good
// while the map grows.
struct SocialProfile::Cache : Singleton<Cache> {
    static std::string keyOf(const std::string& socialUID, std::optional<SocialPlatform> platform) {
        if (socialUID.empty()) throw tessel::ArgumentError("socialUID cant be empty");
        // The network is part of the key, so id 1234 on two networks gives two profiles. Without a
        // platform the login's network is used, which finds the same entry as naming that network.
        return fmt::format("{0}:{1}",
                           tessel::enumText(platform.value_or(GameContext::apiManager->socialPlatform())),
                           socialUID);
    }

    std::unordered_map<std::string, std::unique_ptr<SocialProfile>> profiles;
};

SocialProfile::SocialProfile(std::string socialUID, SocialPlatform platform)
    : socialUID(std::move(socialUID)), platform(platform) {}

SocialProfile& SocialProfile::get(const std::string& socialUID, std::optional<SocialPlatform> platform) {
    // The key is made before the map is touched, so an empty id throws without leaving an entry
    // behind.
    std::unique_ptr<SocialProfile>& profile = Cache::instance().profiles[Cache::keyOf(socialUID, platform)];
    if (!profile)
        profile.reset(
            new SocialProfile(socialUID, platform.value_or(GameContext::apiManager->socialPlatform())));
    return *profile;
}

bool SocialProfile::existsWithSocialProfile(const std::string& socialUID,
                                            std::optional<SocialPlatform> platform) {
    const auto& profiles = Cache::instance().profiles;
    // Looks with find, as the index operator would add a null entry for a stranger, and the next
    // question would then dereference it.
    const auto profile = profiles.find(Cache::keyOf(socialUID, platform));
    return profile != profiles.end() && profile->second->isProcessedByUserLoader;
}

std::string SocialProfile::firstName() const {
    return LanguageHelper::getCorrectEditTextForDisplay(firstName_);
}

void SocialProfile::setFirstName(const std::string& name) {
    if (!name.empty()) firstName_ = name;
}

std::string SocialProfile::lastName() const {
    return LanguageHelper::getCorrectEditTextForDisplay(lastName_);
}

std::string SocialProfile::fullName() const {
    return nameOrFriend(firstName(), lastName());
}

std::string SocialProfile::originalFullName() const {
    return nameOrFriend(firstName_, lastName_);
}

// An id in place of the first name counts as no name, and then the last name isn't shown either.
// Trimming removes the space that is left when only the last name is missing.
std::string SocialProfile::nameOrFriend(const std::string& first, const std::string& last) const {
    if (first.empty() || first == socialUID) return GameContext::text->get("your_friend");
    return std::string(tessel::trimmed(first + " " + last));
}

void SocialProfile::setFullName(std::string_view name) {
    // With "Ann Mary Lee" the first space is at 3, so "Ann" is the first name and "Mary" the last.
    // With "Ann" alone there is no space, and both limits fall back to the length 3, which leaves
    // an empty last name and keeps remove_prefix within the text.
    const size_t firstEnd = std::min(name.find(' '), name.size());
    setFirstName(std::string(name.substr(0, firstEnd)));
    name.remove_prefix(std::min(firstEnd + 1, name.size()));
    setLastName(std::string(name.substr(0, name.find(' '))));
}

void SocialProfile::setPhotoUrl(const std::string& url) {
    const bool hasAccess = GameContext::apiManager->social()->hasAccessToSocialImage(platform);
    // The default picture isn't final: photoUrl() recognizes its file name and may put a drawn one
    // there.
    photoUrl_ = url.empty() || !hasAccess ? defaultAvatarPhotoUrl() : url;
}

// Works on the stored address and changes it, so the returned reference shows later changes too.
const std::string& SocialProfile::photoUrl() {
    const LoaderParams& params = StaticConfig::instance().LOADER_PARAMS;
    for (const std::string& proxy : params.staticProxyServers) {
        // An entry reads "old>new": here the sign is at 3, and "old" is replaced by "new"
        // throughout the address. Entries without a sign, or with nothing before it, are passed
        // over.
        const size_t sign = proxy.find('>');
        if (sign != proxy.npos && sign > 0)
            photoUrl_ = StringHelper::replaceAll(photoUrl_, std::string_view(proxy).substr(0, sign),
                                                 proxy.substr(sign + 1));
    }
    const ApiManager& api = *GameContext::apiManager;
    if (isNoPhoto(photoUrl_) || api.gamePlatform() == GamePlatform::_MXWG_) photoUrl_ = getDefaultPhotoUrl();
    // Comes last, so that a substitute picture gets the right protocol as well. Repeating it does
    // no harm, as "https:" doesn't contain "http:".
    if (params.httpProtocol == "https:")
        photoUrl_ = StringHelper::replaceAll(photoUrl_, "http:", "https:");
    else if (api.isJapanWebGLNetwork())
        photoUrl_ = StringHelper::replaceAll(photoUrl_, "https:", "http:");
    return photoUrl_;
}

// A picture that was drawn for the person stays.
std::string SocialProfile::getDefaultPhotoUrl() {
    if (isFakePhoto_ && !photoUrl_.empty()) return photoUrl_;
    const std::string drawn = getFakePhotoUrl();
    // Remembered so that a later change of sex doesn't pick another picture.
    isFakePhoto_ = !drawn.empty();
    return isFakePhoto_ ? drawn : defaultAvatarPhotoUrl();
}

// The same one at each start, as others know the player by it.
std::string SocialProfile::getFakePhotoUrl() const {
    const tessel::Json settings = GameContext::dynamicConfig->PlayerAvatarSettings();
    if (!settings["enabled"].asBool() ||
        !SocialNetworksHelper::isAvailableOnNetworks(settings["available_on_networks"]))
        return {};
    const tessel::Json avatars = settings[sex == SEX_FEMALE ? "female_avatars"
                                          : sex == SEX_MALE ? "male_avatars"
                                                            : "default_avatars"];
    // The checksum of the id picks the place: 10 with 4 avatars gives place 2. Another length or
    // order of the list gives people other pictures. The lower limit of 1 avoids a division by
    // zero for an empty list.
    const size_t chosen = tessel::crc32(socialUID) % std::max<size_t>(avatars.size(), 1);
    return ResourcePaths::getItemBundleSpecificUrl(avatars[chosen].asText());
}

void SocialProfile::loadXml(const XmlElement& user) {
    // Guards what the network told, and the tutorial character's name and picture, from the
    // server's values.
    if (isProcessedByUserLoader) return;
    setFirstName(user.get("first_name"));
    user.read("last_name", lastName_);
    // Elsewhere the game asks for it, or the network tells.
    if (const int told = user.get("sex", 0); told > 0 && GameContext::apiManager->isJapanNetwork())
        sex = told;
    if (user.hasAttribute("user_photo_url")) readPhoto(user.get("user_photo_url"));
}

// There may be something before the address.
void SocialProfile::readPhoto(const std::string& coded) {
    const std::string url = tessel::fromBase64(coded).value_or("");
    // Without "http" the position is cut to the length, as substr throws beyond it. The address is
    // then empty, is refused below, and the present photo stays.
    const std::string address = url.substr(std::min(url.find("http"), url.size()));
    if (mayBePhoto(address)) return setPhotoUrl(address);
    Log::w("Unable to load photo for user: there is no address");
}

// At another login of the same run, the player's own name stands there already.
void SocialProfile::storeDefaultState() {
    // Only the first call saves anything. It asks photoUrl() rather than the field, so the
    // finished picture is saved.
    if (!defaultState_) defaultState_ = {firstName_, lastName_, photoUrl(), sex};
}

std::string SocialProfile::defaultFullName() const {
    return defaultState_ ? nameOrFriend(defaultState_->firstName, defaultState_->lastName) : fullName();
}

void SocialProfile::restoreDefaultState(std::span<const std::string_view> fields) {
    if (!defaultState_) return Log::w("trying to restore profile default state, but no defaults were stored");
    // Names that match nothing here are ignored, and "fullName" stands for both parts of the name.
    for (const std::string_view field : fields) {
        const bool isFullName = field == "fullName";
        if (field == "firstName" || isFullName) setFirstName(defaultState_->firstName);
        if (field == "lastName" || isFullName) setLastName(defaultState_->lastName);
        if (field == "sex") sex = defaultState_->sex;
        if (field == "photoUrl") setPhotoUrl(defaultState_->photoUrl);
    }
}

// Without a saved state there is nothing to compare with, so both names are written. An unknown
// sex is left out in either case.
tessel::Json SocialProfile::dumpJSON() const {
    tessel::Json edits = tessel::Json::object();
    if (!defaultState_ || firstName_ != defaultState_->firstName) edits.set("firstName", firstName_);
    if (!defaultState_ || lastName_ != defaultState_->lastName) edits.set("lastName", lastName_);
    if (sex != SEX_UNDEFINED && (!defaultState_ || sex != defaultState_->sex)) edits.set("sex", sex);
    return edits;
}

void SocialProfile::loadJSON(const tessel::Json& edits) {
    setFirstName(edits["firstName"].asText());
    // An empty last name is a valid edit, so only the presence of the key decides. The first name
    // needs no such question, as its setter ignores an empty one.
    if (edits.has("lastName")) setLastName(edits["lastName"].asText());
    if (edits.has("sex")) sex = edits["sex"].asInt();
}

}  // namespace wrenholt
