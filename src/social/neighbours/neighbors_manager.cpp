/*
 * Keeps the player's circle in step with the server's answers and derives the friend and neighbour
 * lists from it. loadState() reads an answer and passes its friends on to loadFriends(), which
 * adds, updates and drops users before it raises one event for listeners. The queries filter the
 * shared list on each call and return new vectors of pointers to the same users. Friends reported
 * by the network are sent to the server only after the base tutorial, so their ids wait here until
 * then.
 */
#include "social/neighbours/neighbors_manager.h"

#include <fmt/ranges.h>

#include "core/commands/game_action.h"
#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/login/api_manager.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/social_profile.h"
#include "platform/users/social_users_manager.h"
#include "platform/wrappers/social_api_wrapper.h"

namespace wrenholt {
namespace {

using Users = NeighborsManager::Users;

template <class Test>
Users those(const Users& users, Test test) {
    Users found;
    std::ranges::copy_if(users, std::back_inserter(found), [&](const GameUser* user) { return test(*user); });
    return found;
}

Users sortedByLevel(Users users) {
    // Pairs compare the tutor flag first, then the level, in descending order: levels 12 and 30
    // with a tutor of level 1 come out as tutor, 30, 12. The stable sort leaves users of equal
    // rank in their previous order.
    std::ranges::stable_sort(users, std::greater(),
                             [](const GameUser* user) { return std::pair(user->isTutor(), user->level); });
    return users;
}

Users withTutor(Users users) {
    // A tutor who is already listed isn't added twice. A new one goes to the end, so callers sort
    // afterwards to bring him to the front.
    if (std::ranges::none_of(users, &GameUser::isTutor))
        users.push_back(&SocialUsersManager::instance().getTutorUser());
    return users;
}

}  // namespace

NeighborsManager::NeighborsManager() {
    GameEventManager& events = *GameContext::eventManager;
    events.onAppInstalledFriendsLoaded.add(this, &NeighborsManager::onAppInstalledFriendsLoaded);
    events.onBaseTutorFinished.add(this, [this] {
        // Only a list that arrived during the tutorial is waiting here. An empty list counts as
        // arrived too, since the optional tells it from none at all.
        if (userFriendsForSync_) reloadUserFriends();
    });
}

tessel::Json NeighborsManager::settings() {
    return GameContext::dynamicConfig->neighboursConfig();
}

void NeighborsManager::loadState(const GameAction& action) {
    if (const XmlElement element = action.xml.findElement("neighbours_data")) {
        isWaitServerData_ = false;
        data = element.get<tessel::Json>("value");
        // A running timer keeps its time; the stored server time, converted to the client's clock,
        // is used only when there is none.
        if (!timer) armTimer(TimeManager::instance().toClientTime(data[UPDATE_TIME_ATTR].asLong()) + 1000);
    }
    rememberClub(data);
    // Whatever it says, this is the answer that was waited for.
    if (action.urlVars.hasItem("short_id")) isWaitServerData_ = false;
    if (const XmlElement friends = action.xml.findElement("friends")) loadFriends(friends);
    if (const XmlElement suggested = action.xml.findElement("invitable_neighbours"))
        loadInvitablePlayers(suggested, action.name());
    // The ticker forgets everything with a journey or a reload.
    if (timer) timer->updateTick(timer->milliseconds());
}

void NeighborsManager::saveState(XmlElement& element) const {
    // The club is written into a copy, so saving leaves the live data untouched.
    tessel::Json known = data;
    rememberClub(known);
    element.setAttribute("value", known);
}

void NeighborsManager::loadFriends(const XmlElement& friends) {
    // For a full list everybody starts as unlisted and each element strikes one off: with A, B and
    // C in the circle and A and C in the answer, B is dropped. Otherwise this starts empty and
    // nobody is dropped. It is a copy, so dropNeighbour() can erase from neighbours while the loop
    // below runs.
    Users unlisted = friends.get("all") == "true" ? neighbours : Users();
    for (const XmlElement& element : friends.childrens()) {
        const std::string farmID = element.get("farm_id");
        if (farmID.empty()) {
            Log::w("A friend without a farm id is left out", LogTag::NEIGHBOURS);
            continue;
        }
        GameUser& user = farmID == GameUser::TUTOR_USER_ID ? SocialUsersManager::instance().getTutorUser()
                                                           : GameUser::get(farmID);
        loadFriend(user, element);
        std::erase(unlisted, &user);
    }
    for (GameUser* user : unlisted)
        dropNeighbour(*user);
    GameContext::eventManager->onNeighboursUpdated.raise();
}

void NeighborsManager::loadFriend(GameUser& user, const XmlElement& element) {
    const SocialApiWrapper* network = GameContext::apiManager->social();
    const bool onlyServerKnows = network && !network->friendsHaveProfiles();
    SocialProfile& profile = user.profile();
    // Where the network has no profiles for friends, the flag is down just while loadXml() runs
    // and is set afterwards, whatever it was before. Without a network object it isn't touched.
    if (onlyServerKnows) profile.isProcessedByUserLoader = false;
    user.loadXml(element, GameUser::ServerInfo::full);
    if (onlyServerKnows) profile.isProcessedByUserLoader = true;
    profile.appInstalled = true;
    addNeighbour(user);
}

void NeighborsManager::addNeighbour(GameUser& user) {
    // The exchange sets the flag and tells whether it was set already, so a user who comes again
    // in a later answer isn't inserted twice.
    if (std::exchange(user.isNeighbor, true)) return;
    neighbours.insert(user.isTutor() ? neighbours.begin() : neighbours.end(), &user);
}

void NeighborsManager::dropNeighbour(GameUser& user) {
    user.neighbourStatus = NeighbourStatus::UNDEFINED;
    // The flag and the list must change together: if it stayed set, addNeighbour() would refuse to
    // put this user back.
    user.isNeighbor = false;
    user.visitRewardAvailable = false;
    std::erase(neighbours, &user);
}

bool NeighborsManager::isNeighbor(const GameUser& user) const {
    // Compares farm ids instead of reading the user's flag, so the list itself decides.
    return std::ranges::count(neighbours, user.farmID(), &GameUser::farmID) > 0;
}

Users NeighborsManager::withStatus(NeighbourStatus status) const {
    return those(neighbours, [status](const GameUser& user) { return user.neighbourStatus == status; });
}

Users NeighborsManager::socialFriends() const {
    return those(neighbours, [](const GameUser& user) {
        // The player may be among the friends as another user object, recognised by his short id.
        // An empty short id is no match, or users without one could be taken for him.
        const bool isPlayer = user.isPlayer() || (!user.shortID.empty() && user.shortID == player().shortID);
        return user.isSocialFriend() && !isPlayer;
    });
}

Users NeighborsManager::allNeighbours() const {
    // One pass with a joint condition, so somebody who is both a friend and a neighbour appears
    // once.
    return those(neighbours, [](const GameUser& user) {
        return user.isTutor() || user.isSocialFriend() || user.isGameNeighbour();
    });
}

Users NeighborsManager::realNeighbours() const {
    return those(allNeighbours(), std::not_fn(&GameUser::isTutor));
}

std::vector<FriendsTypes> NeighborsManager::getFriendsPanelTabs() {
    const PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    const SocialPlatform network = platform.socialPlatform();
    // The friends tab needs all of these conditions at once; a platform with no social network
    // passes the first only if it is also the only one. The neighbours tab is there in either
    // case.
    const bool hasFriends = (!platform.isOnlyNoneSocialPlatform() || platform.isOnlyOneSocialPlatform()) &&
                            !StaticConfig::instance().disableIDsFriendsAdding &&
                            SocialNetworksHelper::canHaveFriends() && network != SocialPlatform::FB &&
                            network != SocialPlatform::GD;
    if (!hasFriends) return {FriendsTypes::Neighbours};
    return {FriendsTypes::Friends, FriendsTypes::Neighbours};
}

Users NeighborsManager::sortedSocialFriendsAndVuzuvu() const {
    return sortedByLevel(withTutor(socialFriends()));
}

Users NeighborsManager::sortedNeighbours() const {
    const bool hasNoNetwork = GameContext::apiManager->platform->isOnlyNoneSocialPlatform();
    // The tutor is added to the neighbours only where there is no network; withTutor() runs before
    // the sort, which puts him first.
    return sortedByLevel(hasNoNetwork ? withTutor(gameNeighbours()) : gameNeighbours());
}

void NeighborsManager::showInviteWindow(const std::vector<std::string>& selectionData,
                                        const std::string& inviteType) {
    GameContext::apiManager->social()->showInviteGameInterface(selectionData, inviteType);
}

void NeighborsManager::onAppInstalledFriendsLoaded(const std::vector<std::string>& socialIDs) {
    // Kept even when it can't be sent yet; a later list replaces one that is still waiting.
    userFriendsForSync_ = socialIDs;
    if (TutorManager::instance().isCompletedBaseTutor()) reloadUserFriends();
}

void NeighborsManager::reloadUserFriends() {
    Log::i("start sync friend", LogTag::NEIGHBOURS);
    // Taking the list out empties the optional, so the end of the tutorial doesn't send it a
    // second time. A direct call with nothing waiting works with an empty list.
    const auto playing = std::exchange(userFriendsForSync_, {}).value_or(std::vector<std::string>());
    // Ids 7 and 9 become "7,9", and no ids an empty text. A network that doesn't support friends
    // sends "all" instead, whatever the list holds.
    const std::string ids = GameContext::apiManager->social()->supportsFriends()
                                ? fmt::format("{}", fmt::join(playing, ","))
                                : "all";
    Log::i("Invoking sync_user_friends with for uids=" + ids, LogTag::NEIGHBOURS);
    GameActionProcessor::actionsQueue().enqueueAction(Command::SYNC_USER_FRIENDS, {{"friends_ids", ids}});
}

}  // namespace wrenholt
