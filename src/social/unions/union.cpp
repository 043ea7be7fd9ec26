/*
 * Keeps what is known of a union and two lists of its people, active members and candidates. Facts
 * arrive through loadFromJson or, for a row of a top, through loadFromXmlForTop; members from
 * either source pass through loadMembers and are listed by addUnionUser. The lists hold bare
 * pointers and never delete a user, while each listed user points back through unionModel. Removal
 * has to deal with both sides of that link.
 */
#include "social/unions/union.h"

#include "core/data/log.h"
#include "core/data/xml_element.h"
#include "core/localization/language_helper.h"
#include "platform/users/social_profile.h"

namespace wrenholt {

using tessel::Json;

namespace {

// What a union's record of a member tells, as a user's element has it.
void loadMember(GameUser& user, const Json& record) {
    // The short keys are rewritten as the attributes of a user's element, so that the profile can
    // read them with its own loadXml.
    XmlElement profile("user");
    profile.setAttribute("first_name", record["fn"]);
    profile.setAttribute("last_name", record["ln"]);
    // Without a photo the attribute is left out altogether, so the profile is not handed an empty
    // address.
    if (!record["ph"].asText().empty()) profile.setAttribute("user_photo_url", record["ph"]);
    user.profile().loadXml(profile);
    user.level = record["l"].asInt();
    user.vipLevel = record["vl"].asInt();
    user.unionScore = record["usc"].asLong();
    user.loadUnionUserStatus(record["us"].asInt());
}

}  // namespace

std::string Union::unionName() const {
    return LanguageHelper::getCorrectEditTextForDisplay(fullUnionName);
}

std::string Union::unionDescription() const {
    return LanguageHelper::getCorrectEditTextForDisplay(fullUnionDescription);
}

// Other numbers change nothing.
void Union::setUnionType(int type) {
    if (type == 0 || type == 1) unionType = static_cast<UnionType>(type);
}

// hasRealServerInfo only ever goes from false to true here. Of partial, partial, full, partial,
// the first three are applied and the fourth is dropped. Each field is assigned without asking
// whether its key is there, unlike in loadFromXmlForTop.
void Union::loadFromJson(const Json& unionInfo, ServerInfo info) {
    if (hasRealServerInfo && info == ServerInfo::partial) return;
    hasRealServerInfo |= info == ServerInfo::full;
    fullUnionName = unionInfo["union_name"].asText();
    fullUnionDescription = unionInfo["union_description"].asText();
    unionMemberMinLevel = unionInfo["union_level"].asInt();
    unionPriorityLanguage = unionInfo["union_priority_language"].asInt();
    totalScore = unionInfo["total_score"].asLong();
    totalWinCup = unionInfo["total_win_cup"].asLong();
    contestUnionLike = unionInfo["contest_union_like"].asLong();
    membersCount = unionInfo["members_count"].asInt();
    maxMembers = unionInfo["max_members"].asInt();
    emblem = {unionInfo["emblem_frame"].asInt(), unionInfo["emblem_back"].asInt(),
              unionInfo["emblem_pick"].asInt()};
    setUnionType(unionInfo["union_type"].asInt());
}

void Union::loadUnionUsers(const Json& unionInfo) {
    loadMembers(unionInfo["cached_users_info"]);
}

// Neither looks at hasRealServerInfo nor sets it, so a row of a top also replaces values that the
// server has told in full.
void Union::loadFromXmlForTop(const XmlElement& unionXml) {
    unionXml.read("union_name", fullUnionName);
    unionXml.read("union_description", fullUnionDescription);
    unionXml.read("union_level", unionMemberMinLevel);
    unionXml.read("union_priority_language", unionPriorityLanguage);
    unionXml.read("total_score", totalScore);
    unionXml.read("total_win_cup", totalWinCup);
    unionXml.read("contest_union_like", contestUnionLike);
    unionXml.read("max_members", maxMembers);
    unionXml.read("members_count", membersCount);
    // These have no starting value and may be used only after their read() has succeeded. The
    // emblem is replaced as a whole: if one of its three parts is missing, the old one stays, and
    // old and new parts are never mixed.
    int border, background, image, type;
    if (unionXml.read("emblem_frame", border) && unionXml.read("emblem_back", background) &&
        unionXml.read("emblem_pick", image))
        emblem = {border, background, image};
    if (unionXml.read("union_type", type)) setUnionType(type);
    if (unionXml.hasAttribute("cached_users_data")) loadMembers(unionXml.get<Json>("cached_users_data"));
}

void Union::loadMembers(const Json& records) {
    for (const auto& [farmID, record] : records.members()) {
        if (farmID.empty()) {
            Log::w("A member of a union without a farm id is left out");
            continue;
        }
        // The records are keyed by farm id, which is why an empty one had to be skipped above.
        GameUser& user = GameUser::createNewByFarmId(farmID);
        loadMember(user, record);
        // addUnionUser compares the user's union key with this one and picks the list by his
        // status. Both have to be set before the call, or he could be refused or put in the wrong
        // list.
        user.unionCreatorServerId = unionCreatorId;
        user.unionId = unionId;
        user.unionName = unionName();
        addUnionUser(user);
    }
}

// ---- Who is in it ----

bool Union::hasUser(const GameUser& user) const {
    // Compares farm ids and not pointers, so a second object for the same farm counts as already
    // listed.
    return std::ranges::count(unionActiveUsers_, user.farmID(), &GameUser::farmID) > 0 ||
           std::ranges::count(unionCandidatesUsers_, user.farmID(), &GameUser::farmID) > 0;
}

void Union::addUnionUser(GameUser& user) {
    // Somebody already in either list is left where he is, even if his status has changed since.
    if (user.uniqUnionID() != uniqUnionID() || hasUser(user)) return;
    (isPending(user) ? unionCandidatesUsers_ : unionActiveUsers_).push_back(&user);
    user.unionModel = this;
}

// An active member takes his score with him: a total of 500 less his 120 leaves 380. That is done
// before resetUnionData, while his score is sure to be there. membersCount is not touched.
void Union::removeUnionUser(GameUser& user) {
    if (!hasUser(user)) return;
    // Nothing of what a candidate has scored is in it.
    if (std::erase(unionActiveUsers_, &user)) totalScore -= user.unionScore;
    std::erase(unionCandidatesUsers_, &user);
    // He may point to another union by now, and then his data are no longer this one's to reset.
    if (user.unionModel.get() == this) user.resetUnionData();
}

void Union::resetUnionUsers() {
    // The player himself keeps his union data, as does anybody who already points to another
    // union.
    for (GameUser* user : unionActiveUsers_)
        if (!user->isPlayer() && user->unionModel.get() == this) user->resetUnionData();
    unionActiveUsers_.clear();
    unionCandidatesUsers_.clear();
}

// Of those who have scored the same, the older farm comes first: everybody in the union sees the same places.
const Union::Users& Union::unionActiveUsers() {
    // The score is negated to put the highest first. Comparing the length of the id before its
    // text orders numbers by size: "99" comes before "101", which text alone would reverse.
    std::ranges::sort(unionActiveUsers_, {}, [](const GameUser* user) {
        const std::string& farm = user->farmID();
        return std::tuple(-user->unionScore, farm.size(), farm);
    });
    // Equal scores still get places of their own: 70, 70 and 50 become 1, 2 and 3. Places are as
    // fresh as the last call, so a changed score shows only after another one.
    int place = 0;
    for (GameUser* user : unionActiveUsers_)
        user->topUnionMembersPlace = ++place;
    return unionActiveUsers_;
}

std::string Union::getCeoId() const {
    // Searched from the back: if two had this status, the later in the list would be taken, and
    // that order changes when unionActiveUsers() sorts.
    const auto ceo = std::find_if(unionActiveUsers_.rbegin(), unionActiveUsers_.rend(),
                                  [](const GameUser* user) { return isCeo(*user); });
    return ceo == unionActiveUsers_.rend() ? "" : (*ceo)->farmID();
}

// Decides the list in addUnionUser: this status goes to the candidates, any other to the active
// members.
bool Union::isPending(const GameUser& user) {
    return user.unionStatus == UnionUserStatus::UNION_USER_STATUS_PENDING;
}

bool Union::isOwner(const GameUser& user) {
    return user.unionStatus == UnionUserStatus::UNION_USER_STATUS_OWNER;
}

bool Union::isCeo(const GameUser& user) {
    return user.unionStatus == UnionUserStatus::UNION_USER_STATUS_CEO;
}

// Tests for exactly this status and not for a rank, so an owner or a CEO is not a user in this
// sense.
bool Union::isUser(const GameUser& user) {
    return user.unionStatus == UnionUserStatus::UNION_USER_STATUS_USER;
}

bool Union::isBeginner(const GameUser& user) {
    return user.unionStatus == UnionUserStatus::UNION_USER_STATUS_BEGINNER;
}

}  // namespace wrenholt
