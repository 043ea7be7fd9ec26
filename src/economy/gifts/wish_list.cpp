// What the player would like to be given. Others see it on his card.

#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "objects/model/item_meta.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

namespace {

constexpr float WISH_FLIGHT_SECONDS = 0.3f;

// Asked before a command is queued. Positions run from 0 to WISH_LIST_SIZE - 1, so with four slots
// 3 passes, while 4 and -1 don't.
bool isWishPos(int wishPos) {
    return wishPos >= 0 && wishPos < GameUser::WISH_LIST_SIZE;
}

// Runs while a command is applied, so it must also work where there is no interface: UIContext is
// asked for first. The request goes out only once the player agrees, and the handler keeps the
// name for itself, since the answer may come after this call is over.
void offerToTellFriends(const ItemMeta& item) {
    if (!UIContext::exists() || !GameContext::apiManager->social()->isSupportsWall()) return;
    MessageBoxUtil::askAreYouSure(localized("msgAskFriends"), [itemName = item.itemName] {
        NotifyManager::instance().sendGameRequest(WallPostNames::WISH, {.param = {{"itemName", itemName}}});
    });
}

}  // namespace

bool GiftManager::itemIsOnWishList(const ItemMeta& item) const {
    return std::ranges::count(wishItems_, item.id) > 0;
}

// The slot is written by processLocalAddToWishList, when the command is applied. A position out of
// range queues nothing.
void GiftManager::addWishItem(const ItemMeta& item, int wishPos) const {
    if (!isWishPos(wishPos)) return;
    GameActionProcessor::actionsQueue().enqueueAction(Command::ADD_TO_WISH_LIST,
                                                      {{"itemID", item.id}, {"wishPos", wishPos}});
}

void GiftManager::deleteWishItem(int wishPos) const {
    if (!isWishPos(wishPos)) return;
    GameActionProcessor::actionsQueue().enqueueAction(Command::REMOVE_FROM_WISH_LIST, {{"wishPos", wishPos}});
}

// The position comes from the command, so it is checked again, here against the list itself. A
// missing one reads as -1 and gives null, like one past the end.
int* GiftManager::wishSlot(const GameAction& action) {
    const int wishPos = action.urlVars.get("wishPos", -1);
    return wishPos >= 0 && wishPos < std::ssize(wishItems_) ? &wishItems_[wishPos] : nullptr;
}

void GiftManager::processLocalAddToWishList(GameAction& action) {
    const ItemMeta* item = itemWithId(action.urlVars.get("itemID", 0));
    int* slot = wishSlot(action);
    // A taken slot is never overwritten: the command is skipped, as it is for an unknown item or
    // one that can't be mailed.
    if (!slot || *slot != GameUser::NO_ITEM || !item || !canBeMailed(*item)) return action.skip();
    action.rewards.push_back({.meta = item, .dropParams = flight(WISH_FLIGHT_SECONDS)});
    Analytics::trackFreeGift(item->itemName, "wish", "add", 1);
    *slot = item->id;
    offerToTellFriends(*item);
}

void GiftManager::processLocalRemoveFromWishList(GameAction& action) {
    int* slot = wishSlot(action);
    if (!slot || *slot == GameUser::NO_ITEM) return action.skip();
    // An id that no item has any more still frees its slot, only nothing flies.
    if (const ItemMeta* item = itemWithId(*slot))
        action.rewards.push_back({.meta = item, .dropParams = flight(WISH_FLIGHT_SECONDS)});
    *slot = GameUser::NO_ITEM;
}

}  // namespace wrenholt
