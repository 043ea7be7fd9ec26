/*
 * Walks the drops that the config gives for one action and turns them into entries of the caller's
 * reward list. read adapts what is in the list already and hands each drop that counts to
 * rollDrop, which picks items by the rolled number; readItem then settles their quantity and kind,
 * and add joins the costs. Random numbers are taken in the course of this walk, so the order of
 * the steps decides which number serves what, and moving a step can change later results.
 */
#include "economy/rewards/drop_reader.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "core/time/random_manager.h"
#include "display/world/world_objects_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/shop/transaction_manager.h"
#include "platform/users/user_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

namespace {

const ItemMeta* unlockerOf(const Json& parameters) {
    return parameters.has("unlocker") ? itemNamed(parameters["unlocker"].asText()) : nullptr;
}

int playerLevel() {
    return UserManager::instance().player()->level;
}

// As text, because canBeGotHere looks for it among the pieces of a split string.
std::string locationID() {
    return tessel::numberText(LocationManager::instance().currentLocation().id);
}

bool canProceedDrop(const Json& drop) {
    const Json quests = drop["need_active_quest"];
    if (quests.exists() && !TaskManager::instance().hasAnyActiveQuests(quests)) return false;
    // What an event has left unfinished on the estate can still be finished after it.
    const Json events = drop["need_active_event"], buildings = drop["required_for_buildings"];
    // An event holds the drop back only together with a list of buildings: no such event may be
    // active, and none of the buildings may need the drop.
    if (events.exists() && buildings.exists() && !TaskEventManager::instance().checkOnActiveEvents(events) &&
        !GameShopUtils::isNeededByByildingsArray(buildings))
        return false;
    if (const Json level = drop["need_user_level"]; level.exists() && playerLevel() < level.asInt())
        return false;
    return GameShopUtils::isAvailableOnLocations(drop["disabled_on_locations"].asText(),
                                                 drop["available_on_locations"].asText());
}

bool canBeGotHere(const ItemMeta& meta) {
    const std::string locations = meta.canBeGotAtLocations();
    return locations.empty() || locations == "all" ||
           std::ranges::count(StringHelper::splitList(locations), locationID()) > 0;
}

std::vector<const ItemMeta*> possiblePresents(const Json& parameters) {
    const auto flags = StringHelper::splitList(parameters["products_filter_flags"].asText());
    std::vector<const ItemMeta*> presents;
    for (const Json& id : GameContext::dynamicConfig->allProductItems) {
        const ItemMeta* product = GameContext::dynamicConfig->getItemMetaById(id.asInt());
        if (product && product->isRandomGift() && product->requiredLevel() <= playerLevel() &&
            product->isAvailableForCurrentLocation(locationID()) &&
            GameShopUtils::checkProductByFilterFlags(product->id, flags) &&
            GameShopUtils::getShowIfResult(*product))
            presents.push_back(product);
    }
    // drawPresents picks by index, so the same drawn number must mean the same product, in
    // whatever order the config lists them.
    std::ranges::sort(presents, {}, &ItemMeta::id);
    return presents;
}

int draw(double from, double to) {
    // Clamped before the cast, since converting a double that doesn't fit into an int is
    // undefined. The ends may come in either order: a cost from -3 to -5 is drawn between -5 and
    // -3.
    const auto whole = [](double value) { return static_cast<int>(std::clamp(value, -1e9, 1e9)); };
    return RandomManager::instance().getRandom(whole(std::min(from, to)), whole(std::max(from, to)));
}

}  // namespace

void DropReader::read(const Json& root, std::string_view dropAction) {
    // The rewards that are there already go through adapt as well, so they get the same dropParams
    // and, on revert, the opposite sign. Each call does this to the whole list, so with revert a
    // second call on the same list turns the signs back.
    std::vector<RewardItem> earlier = std::exchange(rewards_, {});
    for (RewardItem& item : earlier)
        if (adapt(item)) rewards_.push_back(std::move(item));

    const bool dependsOnCount = std::ranges::any_of(root.members(), [](const Json::Member& drops) {
        return drops.first.find("_since_") != std::string::npos;
    });
    // Without a key that contains "_since_" the objects aren't counted here, and 1 is passed on.
    const int count = dependsOnCount ? quantityInstanceCount() : 1;
    for (const Json& drop : root[RewardManager::instance().getPreprocessedAction(root, dropAction, count)]) {
        // Decided before rollDrop, so a drop left out here uses up no random number. The same goes
        // for one that canProceedDrop turns down.
        const bool isLeftOut = drop["roll"].asInt() != 0 && !(draws_ && options_.includeRandom);
        if (!isLeftOut && canProceedDrop(drop)) rollDrop(drop);
    }
}

void DropReader::rollDrop(const Json& drop) {
    const int roll = drop["roll"].asInt();
    // One number serves all items of the drop. It is drawn even if no item turns out to match, so
    // later draws keep their place in the sequence. With a roll of 0 nothing is drawn and the
    // range test below is passed over.
    const int rolled = roll > 0 ? draw(1, roll) : roll;
    for (const Json& items : drop["items"]) {
        for (const auto& [name, parameters] : items.members()) {
            const ItemMeta* unlocker = unlockerOf(parameters);
            if (unlocker && UnlockManager::instance().hasUnlock(unlocker->id)) continue;
            // With a roll of 10, an item with a min_value of 4 and no max_value comes on 4 to 10.
            // Without a min_value its range begins at 1.
            if (rolled != 0 && (rolled < parameters["min_value"].orElse(1).asInt() ||
                                rolled > parameters["max_value"].orElse(roll).asInt()))
                continue;
            // An unknown name is skipped and the other items still count. It is logged only when
            // drawing, so previews don't fill the log with it.
            if (const ItemMeta* meta = itemNamed(name))
                readItem(*meta, parameters, drop);
            else if (draws_)
                Log::e("Dont know anything about object: " + name, LogTag::COMMANDS);
        }
    }
}

void DropReader::readItem(const ItemMeta& meta, const Json& parameters, const Json& drop) {
    // This may draw a number, so it comes before the test of the location: an item that can't be
    // got here has still used up its draw. Swapping the two would shift the numbers of all that
    // follow.
    const double quantity = quantityOf(meta, parameters);
    // Only gains are held back by the location; a cost is due anywhere.
    if (quantity > 0 && !canBeGotHere(meta)) return;
    if (meta.itemName == ResourceNames::RANDOM_PRESENT) return drawPresents(quantity, parameters);
    // Only a gain that isn't reverted can be exchanged, as experience is for coins at the highest
    // level. Costs and reverted drops keep the item that the config names.
    const ItemMeta& paid =
        quantity > 0 && !options_.revert ? LevelUpManager::instance().gainInPlaceOf(meta) : meta;
    if (&paid != &meta) standIn_ = &paid;
    // If 5 coins are in the list and 10 more come in place of experience, the entry becomes 15.
    // standIn_ stays set, so plain coins that follow are added to it too. It is set only without
    // revert, so the sum needs no change of sign, though it goes past adapt.
    if (RewardItem* same = &paid == standIn_ ? gainOf(paid) : nullptr) {
        same->requiredQuantity += quantity;
        return;
    }
    const ItemMeta* unlocker = unlockerOf(parameters);
    add({.meta = &paid,
         .requiredQuantity = quantity,
         .producedItem = options_.producedItem,
         .state = options_.state,
         .dropName = drop["name"].asText(),
         .isDropRandom = drop["roll"].asInt() != 0,
         .unlockerName = unlocker ? unlocker->itemName : "",
         .isHidden = parameters["is_hidden"].asBool(),
         .transactionType = TransactionManager::ITEM_ACTION});
}

// What stands in for another gain is told in one line with its own kind, whichever of them comes first.
RewardItem* DropReader::gainOf(const ItemMeta& meta) {
    // Metas are compared by address, so only rewards made with the very same ItemMeta are found.
    // The pointer given back leads into rewards_ and is good only until the list grows.
    const auto gain = std::ranges::find_if(rewards_, [&](const RewardItem& reward) {
        return reward.meta == &meta && reward.requiredQuantity > 0;
    });
    return gain == rewards_.end() ? nullptr : &*gain;
}

double DropReader::quantityOf(const ItemMeta& meta, const Json& parameters) {
    double low = parameters["min_quantity"].orElse(1).asDouble();
    double high = parameters["max_quantity"].orElse(low).asDouble();
    // The percentage counts once for each object before the next one. For a quantity of 10, 20
    // percent and three objects there, the count is 4 and 10 / 100 * 20 * 3 = 6 is added, which
    // makes 16. Fractions are cut towards zero, so a cost of -5 with 10 percent and one object
    // stays -5.
    if (const double percent = parameters["inc_percent_by_count"].asDouble(); percent != 0)
        for (double* end : {&low, &high})
            *end += std::trunc(*end / 100 * percent * (quantityInstanceCount() - 1));
    // A preview shows the low end of a range. Equal ends take no random number even when drawing.
    const double quantity = low != high && draws_ ? draw(low, high) : low;

    if (options_.multiplier == 1) return quantity;
    // For three of something the player needs no higher level than for one.
    const bool isOnce = meta.itemName == ResourceNames::LEVEL ||
                        (quantity < 0 && RewardManager::instance().isCondition(meta));
    // With a multiplier of 3, an ordinary cost of -20 becomes -60, while a condition of -5 stays
    // -5. The level is exempt as a gain too, any other condition only as a cost.
    return isOnce ? quantity : quantity * static_cast<double>(options_.multiplier);
}

void DropReader::drawPresents(double quantity, const Json& parameters) {
    if (!draws_) return;
    const std::vector<const ItemMeta*> presents = possiblePresents(parameters);
    // Each present is a draw of its own from the same list, so one product can come twice. The
    // test for an empty list also keeps size() - 1 from wrapping round.
    for (int given = 0; given < quantity && !presents.empty(); given++)
        add({.meta = presents[draw(0, static_cast<double>(presents.size() - 1))],
             .requiredQuantity = 1,
             .transactionType = TransactionManager::ITEM_ACTION});
}

bool DropReader::adapt(RewardItem& item) const {
    if (options_.dropParams) item.dropParams = options_.dropParams;
    if (!options_.revert) return true;
    // What was never taken isn't given back.
    if (item.requiredQuantity < 0 && RewardManager::instance().isCondition(*item.meta)) return false;
    // A gain of 5 becomes a cost of -5, and a cost of -20 a gain of 20.
    item.requiredQuantity = -item.requiredQuantity;
    return true;
}

// Costs of one item are paid as one sum; of two conditions the harder one holds. Gains fly one by one.
void DropReader::add(RewardItem item) {
    // Comes first, because the joining below goes by the sign that the item has after a revert.
    if (!adapt(item)) return;
    const auto cost = std::find_if(rewards_.rbegin(), rewards_.rend(), [&](const RewardItem& other) {
        return other.meta == item.meta && other.requiredQuantity < 0;
    });
    // Costs of -10 and -5 become one of -15. For a condition, -7 after -5 takes the place of the
    // whole entry, while -3 after -5 is dropped.
    if (item.requiredQuantity >= 0 || cost == rewards_.rend())
        rewards_.push_back(std::move(item));
    else if (!RewardManager::instance().isCondition(*item.meta))
        cost->requiredQuantity += item.requiredQuantity;
    else if (item.requiredQuantity < cost->requiredQuantity)
        *cost = std::move(item);
}

int DropReader::quantityInstanceCount() {
    if (!options_.producedItem) return 1;
    // Counted at the first need and then kept, so everything this reader reads is reckoned with
    // the same number. With no objects there it is 1, as it is without a produced item, and
    // inc_percent_by_count adds nothing.
    if (!quantityInstanceCount_)
        quantityInstanceCount_ =
            WorldObjectsManager::instance().getWorldObjectsCountWithFutureStages(*options_.producedItem) + 1;
    return *quantityInstanceCount_;
}

}  // namespace wrenholt
