/*
 * Sends, wishes for, accepts or reads something, drawn from six lots, and notes the mail, the
 * first wish and the unread news. Lots 0 and 1 are meant for a resident with an id from 101 to 104
 * and end with a save, which brings the next mail. Reading news is the last resort, so it also
 * takes over lot 0 when the pool is empty and lot 4 when no free gift waits.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "economy/gifts/gift_manager.h"
#include "guidance/news/news_manager.h"
#include "mix.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"

namespace wrenholt {
namespace {

void seeToGifts(std::mt19937& random) {
    GiftManager& gifts = GiftManager::instance();
    const GameUser& resident = GameUser::get(std::to_string(101 + random() % 4));
    const ItemMeta& wheat = *itemNamed("product_wheat");
    // Copied once, so the test for empty and the draw from it see the same list.
    const std::vector<int> pool = gifts.giftsData();
    // One draw makes two choices: odd deletes a wish and even adds one, while the half is its
    // place. So 3 deletes at place 1, 2 adds at place 1, and 0 adds at place 0.
    const int slot = static_cast<int>(random() % 4);
    const auto luck = random() % 6;
    if (luck == 0 && !pool.empty())
        gifts.sendFreeGiftToUser(itemWithId(pool[random() % pool.size()]), {resident.farmID()});
    else if (luck == 1)
        gifts.sendGiftFromBarn(wheat, resident, 1);
    else if (luck == 2)
        slot % 2 ? gifts.deleteWishItem(slot / 2) : gifts.addWishItem(wheat, slot / 2);
    else if (luck == 3)
        gifts.onAcceptPostAll();
    else if (luck == 4 && !gifts.sortedFreeGifts().empty())
        gifts.onAcceptGift(gifts.sortedFreeGifts().front().id);
    else if (const NewsBaseItem* news = NewsManager::instance().firstDailyNews())
        NewsManager::instance().readNews(news->id, NewsManager::WithShare::no);
    // A resident gives something back, of which the client hears only with the next mail.
    if (luck <= 1) GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
}

void noteGifts(std::map<std::string, int64_t>& has) {
    // The client hears of a new day only with its next mail.
    GiftManager::instance().beginDay(Period::runningNow(1).number);
    // Has to come after beginDay, or the count could still be that of the day before.
    has["gifts in the mail"] = GiftManager::instance().giftCount();
    has["mail value"] = GiftManager::instance().currentMailCount;
    has["first wish"] = player().wishItems()[0];
    has["unread news"] = NewsManager::instance().unreadNewsCount();
}

const Mix giftsInMix(seeToGifts, noteGifts);

}  // namespace
}  // namespace wrenholt
