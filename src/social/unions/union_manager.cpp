/*
 * Holds what the game knows of unions and brings it up to date from the server's answers.
 * loadState takes an answer apart in a fixed order: the player's own union comes first, because
 * the member list is then filled into it, followed by requests, invitations, members and contest
 * prizes. Unions go through one cache keyed by creator and id, so the player's union, the requests
 * and the invitations share the same objects. Much of it also runs on the server, where there are
 * no windows, so messages and refreshes depend on WindowsManager::exists(). saveState writes back
 * what loadUserUnionData can read.
 */
#include "social/unions/union_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "platform/users/social_profile.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/format.h"
#include "tessel/font/markup.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

Json UnionManager::settings() {
    return GameContext::dynamicConfig->UnionsSettings();
}

bool UnionManager::unionsAvailable() {
    return player().level >= unionAccessLevel();
}

bool UnionManager::isEnoughCoinsToUnionCreate() {
    return GameShopUtils::isEnoughCoins(unionPrice());
}

// The separator keeps pairs apart that would otherwise run together: owner 1 with union 23 gives
// "1_23", owner 12 with union 3 gives "12_3".
std::string UnionManager::getUniqUnionKey(const std::string& ownerId, const std::string& unionId) {
    return ownerId + "_" + unionId;
}

// ---- What the server tells ----

void UnionManager::loadState(const GameAction& action) {
    // After a reload it may be another player, and a claim may have been lost. What became of an investment
    // is in his counters already.
    if (action.urlVars.hasItem("first_request")) {
        contestsRewards_.clear();
        investment_.reset();
    }
    const XmlDocument& answer = action.xml;
    // The name is copied now, because loading the data may let go of the union.
    const std::string former = playerUnion_ ? playerUnion_->unionName() : "";
    if (const Json value = valueOf(answer, "user_union_data"); value.exists()) loadUserUnionData(value);
    // A player who left by his own command needs no message, and neither does one whose game has
    // just started, when the former union may have been another player's.
    const bool hasLeft = action.name() == Command::LEAVE_UNION || action.urlVars.hasItem("first_request");
    // Players choose the names of unions, so the name is escaped lest it be read as markup in the
    // message.
    if (!former.empty() && !playerUnion_ && !hasLeft && WindowsManager::exists())
        MessageBoxUtil::showMessage(
            tessel::formatText(localized("noLongerInUnionMsg"), tessel::escapeMarkup(former)));
    // A part that the answer doesn't mention leaves the old list as it is; one that is there
    // replaces it, even with nothing.
    if (const Json value = valueOf(answer, "unions_requests_data"); value.exists()) loadRequests(value);
    if (const Json value = valueOf(answer, "unions_invitations_data"); value.exists()) loadInvitations(value);
    if (const XmlElement users = answer.findElement("union_users_data")) loadUnionUsers(users);
    loadContestsRewardsInfo(valueOf(answer, "union_rewards_data"));
}

// The data lies as JSON in the "value" attribute of an element, the same attribute that saveState
// writes.
Json UnionManager::valueOf(const XmlDocument& answer, std::string_view element) {
    return answer.findElement(element).get<Json>("value");
}

// What the rules go by until the server next tells of the union. The day matters only to who has used it.
void UnionManager::saveState(XmlElement& element) const {
    const int spent = player().unionSpendImprovePoint, bought = player().improvementPointsUpdatePerDayCounter;
    Json data = Json::object(
        {{"union_spend_improve_point", spent}, {"improvement_points_update_per_day_counter", bought}});
    if (spent > 0 || bought > 0) data.set("next_refresh_day_time", dayEnds_);
    if (playerUnion_) {
        data.set("union_info", Json::object({{"union_creator_id", playerUnion_->unionCreatorId},
                                             {"union_id", playerUnion_->unionId},
                                             {"members_count", playerUnion_->membersCount}}));
        // The nesting and the short key for the points must match what loadUserUnionData and the
        // buff's loadBuffData read. Buffs that haven't been loaded yet are not written.
        for (const auto& [name, buff] : unionBuffs_)
            data.child("union_improves")
                .child("imprd")
                .set(name,
                     Json::object({{std::string(UnionBuffBase::POINTS_DATA_ATTR), buff.currentPoints}}));
    }
    element.setAttribute("value", data);
}

void UnionManager::loadUserUnionData(const Json& data) {
    // Whatever the server decided about a candidate, its answer frees the owner to decide on the
    // next.
    isDeciding_ = false;
    // Missing union data alone doesn't take the union away. The player must also count as having
    // none, so an answer that merely leaves the union out does no harm.
    if (data["union_info"].asBool())
        loadPlayerUnion(data["union_info"]);
    else if (playerUnion_ && !player().hasUnion())
        resetUnionData();

    // If the server tells no list, the votes noted locally stay. Otherwise they are replaced as a
    // whole, without empty ids.
    const auto readIds = [&data](std::string_view name, std::vector<std::string>& ids) {
        if (!data[name].asBool()) return;
        ids.clear();
        for (const Json& id : data[name])
            if (!id.asText().empty()) ids.push_back(id.asText());
    };
    readIds("union_likes", unionLikes);
    readIds("union_dislikes", unionDisLikes);

    // The answer counts the point already, so its reward is that of the place at which it was spent.
    if (const auto investment = std::exchange(investment_, {});
        investment && data.has("has_improve_reward") && !data["has_improve_reward"].isNull())
        if (const auto points = pointsConfig(); investment->point < std::ssize(points))
            points[investment->point].giveReward(investment->dropParams);
    // This has to follow the loading or resetting of the union, since a reset clears the buffs and
    // would lose the new points. Names that the settings don't know are passed over.
    for (const auto& [name, invested] : data["union_improves"]["imprd"].members())
        if (UnionBuffBase* buff = unionBuffsData().find(name)) buff->loadBuffData(invested);
    player().unionSpendImprovePoint = data["union_spend_improve_point"].asInt();
    player().improvementPointsUpdatePerDayCounter = data["improvement_points_update_per_day_counter"].asInt();

    dayEnds_ = data["next_refresh_day_time"].asLong();
    // Without an end of the day the timer is dropped, so that an old one can't go off.
    if (dayEnds_ > 0)
        updateDayTimeTick.createTickFromServerTime(dayEnds_, TIMER_EXTRA_TIME_VALUE);
    else
        updateDayTimeTick.reset();
    // Contests told earlier stay if the answer has none; UnionTops::contests prefers them to the
    // settings.
    if (data.has("contests")) tops.runningContests = data["contests"];
}

void UnionManager::loadPlayerUnion(const Json& unionInfo) {
    const UnionPointer own = getUnionFromCache(unionInfo);
    // Data without both ids changes nothing, and the player keeps the union he had.
    if (!own) return;
    const UnionPointer old = std::exchange(playerUnion_, own);
    own->loadFromJson(unionInfo, Union::ServerInfo::full);
    own->addUnionUser(player());
    // This is a plain pointer; it is playerUnion_ and the cache that keep the union alive.
    player().unionModel = own.get();
    preferredUnions_.set(own->uniqUnionID(), own);
    // Comparing the pointers is enough, because the cache gives the same object for the same ids.
    // An answer about the same union therefore refreshes it without raising the event.
    if (old != own) {
        if (old) old->removeUnionUser(player());
        onPlayerUnionChanged.raise();
    }
    // With windows the event goes to the tasks at once; without them it is put aside to be
    // remembered.
    if (WindowsManager::exists())
        TaskManager::instance().generateFakeEventAction("has_union", "event");
    else
        TaskManager::instance().rememberEvents({{"has_union", "event"}});
}

// There must be a union when this is called; loadUserUnionData checks it. The player is taken out
// while the pointer still leads to it, and listeners are told last, when nothing of the old union
// is left here.
void UnionManager::resetUnionData() {
    playerUnion_->removeUnionUser(player());
    playerUnion_ = nullptr;
    unionBuffs_.clear();
    onPlayerUnionChanged.raise();
}

// Both lists are rebuilt from the same data, so an entry without ids is missing from both. They
// share the cached union, and the mail adds when the request runs out.
void UnionManager::loadRequests(const Json& unions) {
    unionsRequests.clear();
    mailRequestsData.clear();
    for (const Json& unionInfo : unions) {
        const UnionPointer asked = getUnionFromCache(unionInfo);
        if (!asked) continue;
        asked->loadFromJson(unionInfo, Union::ServerInfo::partial);
        unionsRequests.set(asked->uniqUnionID(), asked);
        mailRequestsData.push_back({asked, unionInfo["life_time_date"].asLong()});
    }
}

void UnionManager::loadInvitations(const Json& invitations) {
    mailInvitationsData.clear();
    for (const Json& invitation : invitations) {
        const Json userInfo = invitation["user_info"];
        const std::string farmID = userInfo["server_user_id"].asText();
        const UnionPointer inviting = getUnionFromCache(invitation["union_info"]);
        // Both are checked before anything is loaded, so a faulty invitation changes neither the
        // union nor a user, and the others are still read.
        if (!inviting || farmID.empty()) {
            Log::w("An invitation to a union that doesn't say who sent it is left out");
            continue;
        }
        inviting->loadFromJson(invitation["union_info"], Union::ServerInfo::partial);
        // The sender comes as JSON but a profile loads from XML, so an element is put together for
        // it. Empty fields are left out of it.
        XmlElement profile("user");
        for (const char* name : {"first_name", "last_name", "user_photo_url"})
            if (!userInfo[name].asText().empty()) profile.setAttribute(name, userInfo[name]);
        GameUser& user = GameUser::get(farmID);
        user.profile().loadXml(profile);
        user.level = userInfo["level"].asInt();
        // The mail keeps a pointer to the user, not a copy, so later changes to him show there
        // too.
        mailInvitationsData.push_back({inviting, &user, invitation["life_time_date"].asLong()});
    }
}

void UnionManager::loadUnionUsers(const XmlElement& users) {
    const UnionPointer own = playerUnion_;
    if (!own) return;
    // The list is built anew, so members who have left drop out. The player goes with the rest and
    // has to be put back, whether or not the answer names him.
    own->resetUnionUsers();
    own->addUnionUser(player());
    for (const XmlElement& element : users.childrens()) {
        const std::string farmID = element.get("id");
        if (farmID.empty()) {
            Log::w("A member of the union without an id is left out");
            continue;
        }
        GameUser& user = GameUser::get(farmID);
        user.profile().appInstalled = true;
        user.loadXml(element, GameUser::ServerInfo::full);
        own->addUnionUser(user);
    }
}

// The server's next answer only says the same.
void UnionManager::onDayUpdate() {
    // With both counters at 0 the day's points are there again and the price of a refresh is back
    // at its first value. The end of the old day isn't saved either until one of them is used.
    player().unionSpendImprovePoint = 0;
    player().improvementPointsUpdatePerDayCounter = 0;
    if (WindowsManager::exists()) WindowsManager::instance().refreshOpened();
}

// ---- Unions that the player has met ----

UnionPointer UnionManager::getUnionFromCache(const Json& unionInfo) {
    const std::string creatorId = unionInfo["union_creator_id"].asText(), id = unionInfo["union_id"].asText();
    if (creatorId.empty() || id.empty()) {
        Log::w("A union without its ids is left out");
        return nullptr;
    }
    // The slot is taken by reference, so a union made here is stored in the cache as well. Later
    // data with the same ids finds this object, and everyone who holds it sees the changes.
    UnionPointer& known = unionsCache_[getUniqUnionKey(creatorId, id)];
    if (!known) known = std::make_shared<Union>(creatorId, id);
    return known;
}

// The player's own changes only with what the server tells of it.
UnionPointer UnionManager::getUnionByJsonData(const Json& unionData) {
    const UnionPointer told = getUnionFromCache(unionData);
    // The player's own union is returned as it stands, so a search result can't overwrite its
    // members.
    if (!told || told == playerUnion_) return told;
    // The object may be left from an earlier meeting, so its members are cleared before the new
    // ones are read.
    told->resetUnionUsers();
    told->loadFromJson(unionData, Union::ServerInfo::full);
    told->loadUnionUsers(unionData);
    return told;
}

// ---- Windows ----

void UnionManager::openUnionWindow(ParametersCollection parameters) const {
    WindowProvider::showWindow(Windows::UnionWindow, std::move(parameters));
}

void UnionManager::openUnionWindow() const {
    openUnionWindow({});
}

void UnionManager::openUnionInfoWindow(UnionPointer unionModel) const {
    WindowProvider::showWindow(Windows::UnionInfoWindow, {{"union", std::move(unionModel)}});
}

void UnionManager::openUnionSearchOptionsWindow(
    bool needResetSearchOptions, std::function<void(const std::string&)> searchCompletedHandler) const {
    WindowProvider::showWindow(Windows::UnionSearchOptionsWindow,
                               {{"needResetSearchOptions", needResetSearchOptions},
                                {"searchCompletedHandler", std::move(searchCompletedHandler)}});
}

void UnionManager::openUserInfoWindow(GameUser& user) const {
    // The window gets a pointer, so the user has to outlive it.
    WindowProvider::showWindow(Windows::UserInfoWindow, {{"user", &user}});
}

}  // namespace wrenholt
