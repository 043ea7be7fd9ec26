// How many neighbours the player has room for, and the slots that he can buy.

#include "core/commands/game_action.h"
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/transaction_manager.h"
#include "economy/vip/vip_manager.h"
#include "objects/model/object_base.h"
#include "platform/users/user_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

ObjectBase* objectTagged(std::string_view tag) {
    return GameContext::world ? GameContext::world->objects.getFirstByQuestTag(tag) : nullptr;
}

// On a friend's scene the tag could find his club, so the building counts just where the player
// owns the scene. Gives null elsewhere, as it does without a club.
const ObjectBase* ownClubHere() {
    const GameUser* player = UserManager::instance().player();
    return player && player->isSceneOwner() ? NeighborsManager::friendsClubBuilding() : nullptr;
}

// A club beyond the end of the list allows what the last one does.
int slotsForSaleAt(size_t clubLevel) {
    const std::vector<int> limits = NeighborsManager::purchasedNeighborsSlotsLimit();
    // An empty list is handled first because size() - 1 would wrap round. With limits 0, 2, 5 a
    // level of 7 reads the last entry, 5.
    return limits.empty() ? 0 : limits[std::min(clubLevel, limits.size() - 1)];
}

}  // namespace

int NeighborsManager::effectiveNeighbourLimit() const {
    const ItemMeta* club = friendsClub();
    return settings()["max_neighbours"].asInt() + (club ? club->additionNeighboursLimit() : 0) +
           VipManager::instance().additionalNeighboursLimit() + purchasedNeighborsSlots();
}

// An outgoing request takes up room, since it can still become a neighbour: with a limit of 30, 28
// neighbours and 2 requests leave none.
bool NeighborsManager::canAddNeighbour() const {
    return std::ssize(gameNeighbours()) + std::ssize(outgoingRequests()) < effectiveNeighbourLimit();
}

ObjectBase* NeighborsManager::friendsClubBuilding() {
    return objectTagged("friends_club_tag");
}

ObjectBase* NeighborsManager::getFriendsClubBuildsite() {
    return objectTagged("friends_club_buildsite_tag");
}

// Each location has only its own objects.
void NeighborsManager::rememberClub(tessel::Json& data) {
    // Away from home, or without a club, the stored name stays, and friendsClub falls back on it.
    if (const ObjectBase* club = ownClubHere()) data.set(FRIENDS_CLUB_ATTR, club->itemName());
}

const ItemMeta* NeighborsManager::friendsClub() const {
    const ObjectBase* club = ownClubHere();
    return club ? &club->meta() : itemNamed(data[FRIENDS_CLUB_ATTR].asText());
}

// The name of its item ends in it.
int NeighborsManager::friendClubLevel() const {
    const ItemMeta* club = friendsClub();
    if (!club) return 0;
    const std::string& name = club->itemName;
    // From "club12" this takes "12" and gives 12; a name without digits at its end gives 0.
    return tessel::readNumber<int>(name.substr(name.find_last_not_of("0123456789") + 1)).value_or(0);
}

std::vector<int> NeighborsManager::purchasedNeighborsSlotsLimit() {
    std::vector<int> limits;
    for (const tessel::Json& limit : settings()["limits"])
        limits.push_back(limit.asInt());
    return limits;
}

tessel::Json NeighborsManager::pricesNeighborsSlots() {
    return settings()["upgrades"];
}

// What a club one level higher adds: with limits 0, 2, 5 it is 5 - 2 = 3 at level 1, and 0 at
// level 2, the end of the list.
int NeighborsManager::nextNeighborsSlotsLimit() const {
    return slotsForSaleAt(friendClubLevel() + 1) - slotsForSaleAt(friendClubLevel());
}

bool NeighborsManager::canBuyNeighborsSlots() const {
    return purchasedNeighborsSlots() < slotsForSaleAt(friendClubLevel());
}

bool NeighborsManager::isLimitPurchasedSlots() const {
    // SIZE_MAX is cut to the last entry, so the present level of the club plays no part here.
    return purchasedNeighborsSlots() >= slotsForSaleAt(SIZE_MAX);
}

// That of the lowest club which allows one more.
tessel::Json NeighborsManager::nextSlotUpgrade() const {
    const std::vector<int> limits = purchasedNeighborsSlotsLimit();
    // Limits and upgrades share their index. With limits 0, 2, 5 and 2 slots bought, the first
    // greater limit is 5, so upgrades[2] applies. Some limit has to exceed the bought number,
    // which canBuyNeighborsSlots makes sure of.
    const auto step =
        std::ranges::find_if(limits, [this](int limit) { return limit > purchasedNeighborsSlots(); });
    return pricesNeighborsSlots()[step - limits.begin()];
}

int NeighborsManager::priceNeighborsSlot() const {
    // The settings hold the cost as a negative quantity, so -50 becomes a price of 50.
    return -nextSlotUpgrade()["price"][0]["items"][0]["gold"]["min_quantity"].asInt();
}

void NeighborsManager::buyNeighborsSlot() const {
    GameActionProcessor::actionsQueue().enqueueAction(Command::BUY_NEIGHBORS_SLOT,
                                                      {{"friend_club_level", friendClubLevel()}});
}

void NeighborsManager::processLocalBuyNeighborsSlot(GameAction& action) {
    if (!canBuyNeighborsSlots() || !action.urlVars.hasItem("friend_club_level")) return action.skip();
    // Comes before the count goes up, as nextSlotUpgrade depends on it: raised first, it could
    // pick the price that belongs to a further club.
    RewardManager::instance().collectAllRequirements(nextSlotUpgrade(), "price", action);
    for (RewardItem& cost : action.rewards)
        cost.transactionType = TransactionManager::NEIGHBOURS;
    data.set(PURCHASED_NEIGHBORS_SLOTS_ATTR, purchasedNeighborsSlots() + 1);
}

}  // namespace wrenholt
