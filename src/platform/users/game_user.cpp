/*
 * Keeps the users met during the game in three maps and fills them from the server's elements. The
 * lookups try the known users first and create an object only where their contract allows it;
 * references stay good because each user lives on the heap. loadXml then merges an element into
 * the user, field by field. For the player it does more: new experience starts the level checks,
 * and the ticks are set. What counts as the player is asked of UserManager by farm id.
 */
#include "platform/users/game_user.h"

#include "core/data/date.h"
#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/data/xml_element.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "economy/gifts/gift_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/vip/vip_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "social/chat/chat_manager.h"
#include "tessel/base/errors.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

namespace {

// Called before a map is touched, so no user is ever made under an empty id.
void refuseEmpty(const std::string& farmID) {
    if (farmID.empty()) throw tessel::ArgumentError("farmID cant be empty");
}

// The servers write flags in small letters. These count only if they are written so.
void readExactly(const XmlElement& element, const char* name, bool& flag) {
    // A missing attribute keeps the old value, but any text other than "true" clears the flag:
    // "True" and "1" both give false.
    if (element.hasAttribute(name)) flag = element.get(name) == "true";
}
void readFlag(const XmlElement& element, const char* name, bool& flag) {
    if (element.hasAttribute(name)) flag = NumberHelper::BoolParse(element.get(name));
}
void readDate(const XmlElement& element, const char* name, std::optional<int64_t>& date) {
    // A text that can't be read as a date leaves the earlier one in place.
    if (const auto read = Date::parse(element.get(name))) date = read;
}

}  // namespace

// The get overloads fill known, createNewByFarmId fills unionMembers, and getOrReturnEmpty fills
// strangers. The maps don't look into each other when filled, so one farm id can have an object in
// more than one. Compare users by farm id, not by address.
struct GameUser::Cache : Singleton<Cache> {
    Users known;
    Users unionMembers;
    Users strangers;
};

GameUser& GameUser::make(Users& users, const std::string& farmID, SocialProfile& profile) {
    // The constructor is private, so make_unique can't be used. Callers look the id up first,
    // because replacing an entry would destroy a user to whom references were given out.
    users.set(farmID, std::unique_ptr<GameUser>(new GameUser(farmID, profile)));
    return *users.at(farmID);
}

GameUser& GameUser::get(const std::string& farmID) {
    refuseEmpty(farmID);
    if (GameUser* user = getByFarmIdOrReturnNull(farmID)) return *user;
    return make(Cache::instance().known, farmID, SocialProfile::get(farmID));
}

GameUser& GameUser::get(const std::string& farmID, const std::string& socialUID,
                        std::optional<SocialPlatform> platform) {
    refuseEmpty(farmID);
    // The social id and the platform matter only for a new user; a known one keeps the profile it
    // has.
    if (GameUser* user = getByFarmIdOrReturnNull(farmID)) return *user;
    return make(Cache::instance().known, farmID, SocialProfile::get(socialUID, platform));
}

GameUser& GameUser::get(const std::string& farmID, SocialProfile& profile) {
    refuseEmpty(farmID);
    GameUser* user = getByFarmIdOrReturnNull(farmID);
    if (!user) return make(Cache::instance().known, farmID, profile);
    user->profile_ = &profile;
    return *user;
}

GameUser& GameUser::getOrReturnEmpty(const std::string& farmID) {
    refuseEmpty(farmID);
    // Known users come first, so a stranger who has since been met through get is answered with
    // the real object.
    if (GameUser* user = getByFarmIdOrReturnNull(farmID)) return *user;
    Users& strangers = Cache::instance().strangers;
    if (const auto* stranger = strangers.find(farmID)) return **stranger;
    // Strangers take the profile under the empty user's id rather than one of their own, which is
    // why they all bear the same name.
    SocialProfile& profile = SocialProfile::get(std::string(EMPTY_USER_ID));
    profile.setFirstName(GameContext::text->get("your_friend"));
    return make(strangers, farmID, profile);
}

GameUser& GameUser::createNewByFarmId(const std::string& farmID) {
    refuseEmpty(farmID);
    // Looks among union members only, even if the farm id is already known.
    Users& members = Cache::instance().unionMembers;
    if (const auto* member = members.find(farmID)) return **member;
    return make(members, farmID, SocialProfile::get(farmID));
}

GameUser* GameUser::getByFarmIdOrReturnNull(std::string_view farmID) {
    // Union members and strangers aren't searched, so check is false for them too.
    const auto* user = Cache::instance().known.find(farmID);
    return user ? user->get() : nullptr;
}

GameUser* GameUser::getByShortIdOrReturnNull(std::string_view shortID) {
    // Short ids have no index, so this walks through all known users and takes the first match.
    for (const auto& [farmID, user] : Cache::instance().known)
        if (user->shortID == shortID) return user.get();
    return nullptr;
}

GameUser& GameUser::getOrFail(const std::string& farmID) {
    if (GameUser* user = getByFarmIdOrReturnNull(farmID)) return *user;
    // Strangers are left out on purpose of the lookup: an id found only there still throws.
    if (const auto* member = Cache::instance().unionMembers.find(farmID)) return **member;
    throw tessel::ApplicationError("user farmID=" + farmID + " not found");
}

SocialPlatform GameUser::getSocialPlatform(std::string_view text) {
    // value_or has its argument worked out beforehand, so apiManager must exist even when the text
    // names a network.
    return tessel::enumFromText<SocialPlatform>(text).value_or(GameContext::apiManager->socialPlatform());
}

std::string GameUser::fullName() const {
    return profile_->fullName();
}

std::string GameUser::originalFullName() const {
    return profile_->originalFullName();
}

const std::string& GameUser::fullFirstName() const {
    return profile_->rawFirstName();
}

bool GameUser::isPlayer() const {
    const GameUser* player = UserManager::instance().player();
    // Farm ids are compared because the player may also have an object among the union members.
    // Before UserManager has a player, this is false for everybody.
    return player && player->farmID_ == farmID_;
}

bool GameUser::isSceneOwner() const {
    const GameUser* owner = UserManager::instance().sceneOwner();
    return owner && owner->farmID_ == farmID_;
}

std::string GameUser::levelString() const {
    return level == UNINITIALIZED ? "" : tessel::numberText(level);
}

void GameUser::setExp(int64_t exp) {
    exp_ = exp;
    // The value is stored first, so the check sees the new experience. Other users' experience
    // starts no check.
    if (isPlayer()) LevelUpManager::instance().checkOnLevelUp();
}

void GameUser::setVipExp(int64_t exp) {
    vipExp_ = exp;
    if (isPlayer()) VipManager::instance().checkOnLevelUp();
}

bool GameUser::canTrackPremiumValues() const {
    // A developer's payments count only against a local API, where tracking can be tried out.
    return !isDeveloper || GameContext::apiManager->isLocal();
}

GameUser::WishList GameUser::wishItems() const {
    if (!isPlayer()) return wishItems_;
    const std::vector<int>& own = GiftManager::instance().wishItems();
    WishList list;
    list.fill(NO_ITEM);
    // Copies at most four items and leaves the rest empty: own items {5, 7} give {5, 7, -1, -1},
    // and of six only the first four are taken.
    std::copy_n(own.begin(), std::min(own.size(), list.size()), list.begin());
    return list;
}

bool GameUser::hasEmptyWishList() const {
    return std::ranges::all_of(wishItems(), [](int item) { return item == NO_ITEM; });
}

void GameUser::setInvitable(bool invitable) {
    if (invitable) neighbourStatus = NeighbourStatus::UNDEFINED;
}

void GameUser::loadUnionUserStatus(int status) {
    // Statuses 0 to 5 are taken as they are; -1, 6 or 7 become the default, so no value outside
    // the enum is stored.
    const bool isKnown = status >= 0 && status < static_cast<int>(UnionUserStatus::UNION_USER_STATUS_DEFAULT);
    unionStatus = isKnown ? static_cast<UnionUserStatus>(status) : UnionUserStatus::UNION_USER_STATUS_DEFAULT;
}

void GameUser::resetUnionData() {
    unionModel = nullptr;
    unionCreatorServerId.clear();
    // With the id empty hasUnion is false, and so are isUnionOwner and its like, although
    // unionStatus keeps its old value. The scores stay as well.
    unionId.clear();
    unionName.clear();
    unionSpendImprovePoint = 0;
    improvementPointsUpdatePerDayCounter = 0;
}

void GameUser::loadXml(const XmlElement& userXml, ServerInfo info) {
    // Stands before the profile is read, so a late partial element can't overwrite it either. A
    // further full element is still read.
    if (info == ServerInfo::partial && hasRealServerInfo_) return;
    if (info == ServerInfo::full) hasRealServerInfo_ = true;
    profile_->loadXml(userXml);

    userXml.read("short_id", shortID);
    userXml.read("game_coins", game_coins);
    userXml.read("gold", premium);
    // Read before the experience, since setExp may start the level check, which should find the
    // level of the same element.
    userXml.read("level", level);
    // Goes through a local and setExp, not straight into the field, so the level check isn't
    // skipped. The player's stored number is first converted by LevelUpManager; other users' is
    // taken as it comes.
    if (int64_t told; userXml.read("exp", told))
        setExp(isPlayer() ? LevelUpManager::instance().experienceOfStored(told) : told);
    userXml.read("season_pass_points", seasonPassPoints);
    userXml.read("vip_level", vipLevel);
    if (int64_t told; userXml.read("vip_exp", told)) setVipExp(told);
    userXml.read("earned_game_coins", earnedGameCoins);
    userXml.read("contest_earned_game_coins", contestEarnedGameCoins);
    userXml.read("earned_game_coins_season", earnedGameCoinsSeason);
    userXml.read("earned_game_coins_season_best", earnedGameCoinsSeasonBest);
    readPoints(userXml);
    readWishItems(userXml);

    readDate(userXml, "created_at", createdAt);
    readDate(userXml, "user_birthdate", birthDate);
    userXml.read("played_days", playedDays);
    userXml.read("days_in_game", daysInGame);
    userXml.read("adv_marker", advMarker);
    userXml.read("clear_server_code_revision", clearServerCodeRevision);
    readFlag(userXml, "is_active_player", isActivePlayer);
    readExactly(userXml, "is_developer", isDeveloper);

    if (int told; userXml.read("neighbour_status", told))
        neighbourStatus = static_cast<NeighbourStatus>(told);
    userXml.read("invitees", invitees);
    readExactly(userXml, "pending", pending);
    readFlag(userXml, "can_be_invited", canBeInvited);
    readExactly(userXml, "visit_reward_available", visitRewardAvailable);
    readExactly(userXml, "adv_enabled", advEnabled);
    readExactly(userXml, "chat_blocked", chatBlocked);
    readUnion(userXml);
    // UserManager must already have the player when the own element is loaded; otherwise the
    // ticks, the conversion of experience and the level checks are all passed over.
    if (isPlayer()) readTicks(userXml);
}

void GameUser::readUnion(const XmlElement& userXml) {
    userXml.read("union_creator_id", unionCreatorServerId);
    userXml.read("union_id", unionId);
    userXml.read("union_name", unionName);
    // An empty status keeps the earlier one, while a number out of range goes on to
    // loadUnionUserStatus and becomes the default.
    if (!userXml.get("union_status").empty()) {
        int status;
        if (userXml.read("union_status", status)) loadUnionUserStatus(status);
    }
    userXml.read("union_score", unionScore);
    userXml.read("contest_union_score", contestUnionScore);
    userXml.read("union_score_season", unionScoreSeason);
    userXml.read("union_score_season_best", unionScoreSeasonBest);
    userXml.read("union_like", unionLike);
    userXml.read("union_dislike", unionDisLike);
    userXml.read("union_spend_improve_point", unionSpendImprovePoint);
    userXml.read("improvement_points_update_per_day_counter", improvementPointsUpdatePerDayCounter);
    readExactly(userXml, "available_accept_unions_invitations", availableAcceptUnionsInvitations);
}

// Places that the list doesn't reach stay as they are, and so do those with a text that is no item.
void GameUser::readWishItems(const XmlElement& userXml) {
    if (!userXml.hasAttribute("wish_items")) {
        // The tutorial's character gets a fixed list when the element has none; for others a
        // missing list changes nothing.
        if (isTutor()) wishItems_ = {70000, 70002, 70010, 70059};
        return;
    }
    // Held in a local because the views below point into its text.
    const std::string items = userXml.get("wish_items");
    std::string_view left = items;
    // One piece for each of the four places, and further pieces are ignored. "12,,7" sets the
    // first place to 12 and the third to 7, and leaves the second and fourth alone.
    for (int& item : wishItems_) {
        const std::string_view piece = left.substr(0, left.find(','));
        item = tessel::readNumber<int>(piece).value_or(item);
        // Drops the piece and its comma. The last piece has no comma, so min keeps the cut within
        // the text: for "7" it removes 1 character, not 2.
        left.remove_prefix(std::min(piece.size() + 1, left.size()));
    }
}

void GameUser::onChatTimeoutTick() {
    ChatManager::instance().onChatTimeoutTick();
}

void GameUser::readTicks(const XmlElement& userXml) {
    // This time comes in milliseconds and the tick takes seconds: 5500 becomes 5. The chat's end
    // below is in seconds already.
    if (int64_t time; userXml.read("end_of_day", time)) endOfDayTick.createTickFromServerTime(time / 1000);
    // A missing chat end clears the tick, as no timeout is running then, whereas a missing end of
    // day leaves its tick as it was.
    if (int64_t seconds; userXml.read("chat_timeout_end_date", seconds))
        endOfChatTimeoutTick.createTickFromServerTime(seconds);
    else
        endOfChatTimeoutTick.reset();
}

}  // namespace wrenholt
