/*
 * Reads the definitions item by item and gathers trades, each a sum of what is taken and brought.
 * The constructor first finds what grows back and which items are presents, since add needs both.
 * run then sets the current item and lets the read methods choose the drops that belong together;
 * add sums them through addDrops and settles the level. promotionOf stands apart and reads only
 * the payment settings.
 */
#include "trades.h"

#include <algorithm>
#include <set>
#include <sstream>

namespace wrenholt {
namespace {

// Objects of these kinds bring something again and again, in their own time.
const std::set<std::string> patientKinds = {"pick_decor_base", "present_factory"};

// The energy of pets.
const char* strikesOfPets = "strikes of pets";

// Refers to the items inside the config, which has to outlive it. Good for one run, which moves
// the trades out.
class TradeReader {
public:
    explicit TradeReader(const Json& config) : items_(config.at("items_by_name")) {
        const Json settings = config.value("game_settings", Json::object());
        readSpreading(settings);
        for (const auto& [name, item] : items_.items())
            if (item.value("isRandomGift", false)) presents_.push_back(name);
    }

    std::vector<Trade> run() {
        for (const auto& [name, item] : items_.items()) {
            name_ = name;
            item_ = &item;
            states_ = item.value("objectStates", Json::array());
            // readRecipes and readPost take state 0 without asking, so an item without states has
            // to stop here.
            if (states_.empty()) continue;
            readRecipes();
            readLife();
            readGoods();
        }
        return std::move(trades_);
    }

private:
    // What grows back by itself, and from which level on the player gets there.
    void readSpreading(const Json& settings) {
        const Json spreading = settings.value("spread_config", Json::object());
        const Json places = settings.value("tilvane_locations_config", Json::object());
        for (const auto& [location, config] : spreading.items()) {
            // The name of the place is the key without its first nine characters; a shorter key
            // makes substr throw.
            const Json place =
                places.value("location", Json::object()).value(location.substr(9), Json::object());
            for (const Json& kind : config.value("spread_types", Json::object())) {
                // Both demands must be met, so the higher counts: 3 for the kind and 5 for the
                // place give 5.
                const int level = std::max(kind.value("level", 1), place.value("required_level", 1));
                const std::string anchor = kind.value("spread_params_from_anchor", "");
                noteGrowing(kind.value("objects_pool", ""), level);
                if (items_.contains(anchor))
                    noteGrowing(items_[anchor].value("relatedSpreadObjectsPool", ""), level);
            }
        }
    }

    // Takes ids as in "12,40"; an empty list notes nothing, and stoi throws on a part that is no
    // number. An item met several times keeps its lowest level: 7 and then 4 leave 4.
    void noteGrowing(const std::string& ids, int level) {
        std::istringstream list(ids);
        for (std::string id; std::getline(list, id, ',');)
            for (const auto& [name, item] : items_.items())
                if (item.value("id", 0) == std::stoi(id))
                    growing_[name] = std::min(growing_.try_emplace(name, level).first->second, level);
    }

    // A state or action that isn't there gives an empty list, so callers may ask for state 4 of an
    // item that has two.
    Json dropsOf(size_t state, const std::string& action) const {
        if (state >= states_.size()) return Json::array();
        return states_[state].value("drop", Json::object()).value(action, Json::array());
    }
    bool has(size_t state, const std::string& action) const { return !dropsOf(state, action).empty(); }

    // The reference points into trades_ and holds only until the next add, so callers finish one
    // trade before they begin another.
    Trade& add(const std::string& action, std::initializer_list<Json> drops) {
        Trade& trade = trades_.emplace_back(Trade{.item = name_, .action = action});
        for (const Json& each : drops)
            addDrops(trade.goods, each);
        unwrapPresents(trade.goods);
        // A drop of -5 level is no price but a demand: it becomes level 5, unless requiredLevel or
        // growing_ asks for more. It is erased so that it doesn't count as a good.
        trade.level =
            std::max<int>(item_->value("requiredLevel", 1), -static_cast<int>(trade.goods["level"]));
        trade.goods.erase("level");
        if (growing_.contains(name_)) trade.level = std::max(trade.level, growing_[name_]);
        return trade;
    }

    // Any of them may be inside.
    void unwrapPresents(Goods& goods) const {
        // One random_present among four presents adds 0.25 of each. Without such an entry the
        // handle is empty and nothing is added.
        const auto wrapped = goods.extract("random_present");
        for (const std::string& present : presents_)
            if (wrapped) goods[present] += wrapped.mapped() / static_cast<double>(presents_.size());
    }

    void readRecipes() {
        const Json actions = states_[0].value("drop", Json::object());
        for (const auto& [action, drops] : actions.items()) {
            if (!action.starts_with("craft_")) continue;
            // What craft_bread takes and what collect_bread brings make one trade; substr(6) cuts
            // off "craft_".
            Trade& trade = add("", {drops, dropsOf(0, "collect_" + action.substr(6))});
            for (const Json& drop : drops)
                if (drop.contains("exchanges_per_day")) trade.isEndless = false;
        }
    }

    // From the seed or the feed to the harvest.
    void readLife() {
        const std::string kind = item_->value("superClass", "");
        if (item_->value("isSeed", false) || item_->value("isWaterSeed", false))
            add("", {dropsOf(0, "create"), dropsOf(1, "pick")});
        if (kind == "animal_base" && has(2, "pick")) add("", {dropsOf(0, "pick"), dropsOf(2, "pick")});
        if (kind == "wild_animal_base" && growing_.contains(name_)) add("", {dropsOf(0, "pick")});
        // Feeding brings strikes and readStrikes takes them, so this good ties the cost of feed to
        // what pets gather.
        if (kind == "pet_animal_base")
            add("feed", {dropsOf(0, "pets_animal_feed"), dropsOf(1, "speed_up_by_speed_mixture")})
                .goods[strikesOfPets] += item_->value("energyFromFood", 0);
        if (kind == "wild_object_base" && (growing_.contains(name_) || has(0, "create"))) readStrikes();
        if (kind == "fruit_tree_base") {
            Trade& trade = add("", {dropsOf(0, "create"), dropsOf(4, "pick")});
            // States 1 and 3 are picked as often as harvests says, state 4 once: 3 harvests make 3
            // + 3 + 1 picks.
            for (const size_t state : {1, 3})
                addDrops(trade.goods, dropsOf(state, "pick"), item_->value("harvests", 1));
        }
        if (kind == "post_with_gift_object") readPost();
        if (patientKinds.contains(kind))
            for (const char* action : {"pick", "collect"})
                for (const size_t state : {0, 1})
                    if (has(state, action)) add(action, {dropsOf(state, action)}).isEndless = false;
    }

    void readStrikes() {
        const int strikes = item_->value("needChops", 1);
        const std::vector<Json> drops{dropsOf(0, "create"), dropsOf(1, "remove_on_pick")};
        // The pick drops count at each strike, create and remove_on_pick once. With needChops 3, a
        // pick drop of -1 counts as -3.
        addDrops(add("", {drops[0], drops[1]}).goods, dropsOf(1, "pick"), strikes);
        if (!has(1, "pet_pick")) return;
        Trade& byPet = add("pet_pick", {drops[0], drops[1]});
        addDrops(byPet.goods, dropsOf(1, "pet_pick"), strikes);
        byPet.goods[strikesOfPets] -= strikes;
    }

    void readPost() {
        for (const auto& [action, drops] : states_[0]["drop"].items()) {
            if (!action.starts_with("get_gift_")) continue;
            // The trade that waits for its gift is limited. Each way to hurry that state 1 offers
            // adds another, with its own drops, that stays endless.
            add(action, {drops, dropsOf(2, action)}).isEndless = false;
            for (const char* hurry :
                 {"speed_up_by_speed_mixture", "speed_up_by_speed_item1", "speed_up_by_speed_item2"})
                if (has(1, hurry)) add(action, {drops, dropsOf(2, action), dropsOf(1, hurry)});
        }
    }

    void readGoods() {
        if (item_->value("paymentItem", false)) return;
        if (item_->value("pseudoItem", false) && has(0, "create")) {
            // With pseudoLimited above 0 and no nextBuyTimeLength there is no trade at all; with
            // nextBuyTimeLength there is one, but not endless.
            const bool isOnce = item_->value("pseudoLimited", 0) > 0 && !item_->contains("nextBuyTimeLength");
            if (!isOnce)
                add("create", {dropsOf(0, "create")}).isEndless = !item_->contains("nextBuyTimeLength");
        }
        for (const char* action : {"sell", "shipment_sell", "open"})
            if (item_->value("itemType", "") == "inventory" && has(0, action))
                add(action, {dropsOf(0, action)}).goods[name_] = -1;
        if (has(0, "complete")) add("", {dropsOf(0, "complete"), dropsOf(0, "complete_rewards")});
        // What is bought to be sold again. Without a price it is only given.
        if (item_->value("pseudoItem", false) || !has(0, "create") || !has(0, "sell")) return;
        // Added first and judged after, since only the sum shows whether anything is taken. The
        // goods are copied, so they outlive the pop_back of the trade just added.
        const Goods resale = add("sell", {dropsOf(0, "create"), dropsOf(0, "sell")}).goods;
        if (std::ranges::none_of(resale, [](const auto& good) { return good.second < 0; }))
            trades_.pop_back();
    }

    const Json& items_;
    std::map<std::string, int> growing_;
    std::vector<std::string> presents_;
    std::vector<Trade> trades_;
    std::string name_;  // of the item that is being read
    const Json* item_ = nullptr;
    Json states_;
};

}  // namespace

void addDrops(Goods& goods, const Json& drops, double times) {
    for (const Json& drop : drops) {
        const double roll = drop.value("roll", 0.0);
        for (const Json& entry : drop.value("items", Json::array()))
            for (const auto& [name, amount] : entry.items()) {
                if (amount.contains("unlocker")) continue;  // a condition
                const double low = amount.value("min_quantity", 1.0),
                             high = amount.value("max_quantity", low);
                const double last = std::min(amount.value("max_value", roll), roll);
                // Values count from 1 and include both ends: with roll 100, 86 to 100 gives 15 /
                // 100 = 0.15, and 1 to 3 pieces make it 0.15 * 2 = 0.3. Without a roll the entry
                // is certain.
                const double chance = roll > 0 ? (last - amount.value("min_value", 1.0) + 1) / roll : 1;
                goods[name] += times * chance * (low + high) / 2;
            }
    }
}

// The name has to reach up to the number, as "shooting_range_x" does for "shooting_range_x2": the
// rest goes to stod, which throws if no number begins there.
double promotionOf(const Json& config, const std::string& name) {
    double most = 1;
    const Json settings = config.value("game_settings", Json::object());
    const Json payments = settings.value("payments_settings", Json::object());
    for (const Json& round : payments.value("offer_rounds", Json::array()))
        for (const Json& turn : round.value("turns", Json::array()))
            if (const std::string set = turn.value("set", ""); set.starts_with(name))
                most = std::max(most, std::stod(set.substr(name.size())));
    return most;
}

std::vector<Trade> tradesOf(const Json& config) {
    return TradeReader(config).run();
}

}  // namespace wrenholt
