/*
 * Joins the definition files of the features into one config and checks them. Files are added one
 * by one: items, tasks, models and parts may be defined once, while other members are merged. When
 * all are in, finish derives the lists that span files and checks what needs the whole, such as
 * names that one file uses and another defines. Faults are booked on the file in source_, which is
 * set before the checks, and owners_ remembers which file brought what.
 */
#include "definitions.h"

#include <fmt/format.h>
#include <map>
#include <set>
#include <sstream>

#include "economy.h"
#include "goods.h"
#include "tasks.h"

namespace wrenholt {
namespace {

// Members whose values are names of items: one, several with commas between them, or a list. What follows
// a colon is a chance or a number.
const std::set<std::string> namesOfItems = {
    "shopProduct",   "feedProduct",    "craftItems", "rewardItem", "otherRewardItems", "equivalent",
    "levelUpObject", "produceOnClick", "ammo",       "pointsName", "baseShop"};

// Items and tasks count apart.
struct IdRanges {
    // The member of a source file that lists its ranges, "ids" or "task_ids".
    std::string key;
    // The ranges of the files read so far, both ends included, with the file that claimed them.
    std::map<std::pair<int, int>, const Source*> all = {};
    std::vector<std::pair<int, int>> own = {};  // of the file that is being read
};

// Takes add for each file and then finish once, which moves the result out.
class Joiner {
public:
    explicit Joiner(Faults& faults) : faults_(faults) {
        // These exist even if no file fills them, since finish walks through them as objects.
        for (const char* name : {"items_by_name", "tasks_by_id", "models_meta"}) {
            result_.config[name] = Json::object();
        }
    }

    void add(const Source& source) {
        source_ = &source;
        items_.own.clear();
        tasks_.own.clear();
        Json file = parseJson(source.bytes);
        if (!file.is_object()) return fault("must be an object");
        // The ranges are read before any entry, wherever they stand in the file, because checkIds
        // measures the entries against them.
        for (IdRanges* ids : {&items_, &tasks_})
            if (file.contains(ids->key)) readIds(*ids, file[ids->key]);
        for (auto& [key, value] : file.items()) {
            if (key == items_.key || key == tasks_.key) continue;
            // Must come before takeOnce, which copies the entries: defaults filled in later
            // wouldn't reach the config.
            if (key == "items_by_name") nameItems(value);
            if (key == "items_by_name" || key == "tasks_by_id") checkIds(key, value);
            if (key == "items_by_name" || key == "tasks_by_id" || key == "models_meta" || key == "parts") {
                takeOnce(key, value);
            } else {
                merge(result_.config[key], value, key);
            }
        }
    }

    // The lists and the changes to goods come first, so that the checks see the finished config.
    // Before an entry is checked its file is looked up again, as the faults go to the file that
    // defined it and not to the one read last.
    Definitions finish(const std::vector<const Source*>& fields) {
        makeLists();
        letGoodsTravel(result_.config);
        for (const auto& [name, item] : result_.config["items_by_name"].items()) {
            source_ = owners_["items_by_name." + name];
            checkNames(name, item);
            checkLevels(name, item);
            for (const std::string& text : faultsOfGoods(name, result_.config))
                fault(text);
        }
        // Worked out once from the whole config, as the check of any task may need it.
        const std::set<std::string> withinReach = itemsWithinReach(result_.config, fields);
        for (const auto& [name, task] : result_.config["tasks_by_id"].items()) {
            source_ = owners_["tasks_by_id." + name];
            checkDrops(name, "reward", task.value("reward", Json::object()));
            for (const std::string& text : faultsOfTask(name, result_.config, withinReach))
                fault(text);
        }
        for (const auto& [item, text] : faultsOfEconomy(result_.config)) {
            source_ = owners_["items_by_name." + item];
            fault('"' + item + "\": " + text);
        }
        return std::move(result_);
    }

private:
    void fault(const std::string& text) { faults_.add(source_->path, text); }

    void readIds(IdRanges& ids, const Json& ranges) {
        for (const Json& range : ranges) {
            int first = range.at(0), last = range.at(1);
            for (const auto& [other, owner] : ids.all) {
                // Two ranges with their ends included overlap when each starts no later than the
                // other ends. For 150 to 250 against 100 to 199 both hold, and the fault names the
                // shared part, 150 to 199.
                if (first <= other.second && other.first <= last) {
                    fault(fmt::format("the ids {} to {} belong to {}; the first free ones are {} and up",
                                      std::max(first, other.first), std::min(last, other.second), owner->path,
                                      firstFree(ids)));
                }
            }
            // Entered even after a clash, so that the ids inside aren't reported once more as
            // outside the file's ranges.
            ids.all[{first, last}] = source_;
            ids.own.emplace_back(first, last);
        }
    }

    // One more than the highest end, without looking for gaps: after 1 to 99 and 200 to 299 it
    // gives 300. With no range at all it gives 1.
    static int firstFree(const IdRanges& ids) {
        int last = 0;
        for (const auto& [range, owner] : ids.all)
            last = std::max(last, range.second);
        return last + 1;
    }

    // Changes the entries of the file in place. The name is always set from the key; the other
    // values are defaults, as emplace leaves a member that is already there alone.
    void nameItems(Json& items) {
        for (auto& [name, item] : items.items()) {
            item["itemName"] = name;
            // It is the presence of "isDecor" that counts here, not its value.
            if (!item.contains("storageDepartment"))
                item["storageDepartment"] = item.contains("isDecor") ? "decor" : "misc";
            // The strikes of a combination yield one heap, and a heap bursts into a few pieces.
            if (item.value("superClass", "") == "wild_object_base")
                item.emplace("dontSplitDropAtComboPick", true);
            if (item.value("isTree", false)) item.emplace("removeFadeoutTime", 1.2);
            // What follows is for products alone.
            if (!item.value("isProduct", false)) continue;
            item.emplace("canTrip", true);
            item.emplace("weight", 1);
            item.emplace("dropSplitParts", 3);
        }
    }

    // An id must be an integer, be unused within its kind and lie in a range that this same file
    // has claimed. A file without ranges therefore gets a fault for each entry that has an id.
    void checkIds(const std::string& kind, const Json& entries) {
        const IdRanges& ids = kind == "tasks_by_id" ? tasks_ : items_;
        for (const auto& [name, entry] : entries.items()) {
            if (!entry.contains("id") || !entry["id"].is_number_integer()) {
                fault(fmt::format("\"{}\" has no id", name));
                continue;
            }
            int id = entry["id"];
            // The first holder keeps the id, and its file and name are stored as text for the
            // message. As the map is chosen by kind, an item and a task may both have the id 5.
            auto [other, fresh] = named_[kind].try_emplace(id, source_->path + ", \"" + name + "\"");
            if (!fresh) fault(fmt::format("\"{}\" has the id {} of {}", name, id, other->second));
            bool own = std::any_of(ids.own.begin(), ids.own.end(),
                                   [&](auto& range) { return range.first <= id && id <= range.second; });
            if (!own)
                fault(fmt::format("the id {} of \"{}\" is outside this file's \"{}\"", id, name, ids.key));
        }
    }

    // The first definition of a name stays; a second one is reported and dropped, even if it is
    // equal.
    void takeOnce(const std::string& kind, const Json& entries) {
        // Parts are handed back beside the config, not within it.
        Json& all = kind == "parts" ? result_.parts : result_.config[kind];
        for (const auto& [name, entry] : entries.items()) {
            auto [owner, fresh] = owners_.try_emplace(kind + "." + name, source_);
            if (!fresh) {
                fault(fmt::format("\"{}\" in \"{}\" stands in {} too", name, kind, owner->second->path));
                continue;
            }
            all[name] = entry;
        }
    }

    // Objects are joined member by member, lists are appended in the order of the files, and equal
    // values may be repeated. With {"a": 1} in one file and {"a": 2, "b": 3} in the next, "b" is
    // added, "a" stays 1 and a fault is reported for it.
    void merge(Json& into, const Json& from, const std::string& place) {
        if (into.is_null()) {
            into = from;
            note(from, place);
        } else if (into.is_object() && from.is_object()) {
            // A member that is new here starts as null, which the call below fills with a copy.
            for (const auto& [key, value] : from.items())
                merge(into[key], value, place + "." + key);
        } else if (into.is_array() && from.is_array()) {
            into.insert(into.end(), from.begin(), from.end());
        } else if (into != from) {
            fault(fmt::format("\"{}\" is {} here and {} in {}", place, from.dump(), into.dump(),
                              owners_[place] ? owners_[place]->path : "another file"));
        }
    }

    // Notes the file for the place and for all members below it, so that a clash deep inside can
    // name the file that came first. Lists are noted as a whole, since they only grow and their
    // elements can't clash.
    void note(const Json& value, const std::string& place) {
        owners_.try_emplace(place, source_);
        if (!value.is_object()) return;
        for (const auto& [key, member] : value.items())
            note(member, place + "." + key);
    }

    // Gathers from the items of all files the names under each tag, the ids in each shop
    // department and the ids of all products.
    void makeLists() {
        // Both stand there before either is held, as a new member moves the others.
        for (const char* name : {"optimized_task_tags", "shop_departments"})
            if (Json& lists = result_.config[name]; lists.is_null()) lists = Json::object();
        Json& tags = result_.config["optimized_task_tags"];
        Json& departments = result_.config["shop_departments"];
        // Adds an entry once to the list of that name. A missing list starts as null, in which
        // nothing is found and which the first push_back turns into an array.
        auto list = [](Json& lists, const std::string& name, const Json& entry) {
            Json& entries = lists[name];
            if (std::find(entries.begin(), entries.end(), entry) == entries.end()) entries.push_back(entry);
        };
        Json products = Json::array();
        for (const auto& [name, item] : result_.config["items_by_name"].items()) {
            if (item.value("isProduct", false)) products.push_back(item["id"]);
            // An item is listed under its own name as well, so a tag can also stand for a single
            // item. An item "oak" of the class "tree" is thus found under "oak" and under "tree".
            list(tags, name, name);
            if (item.contains("superClass")) list(tags, item["superClass"], name);
            for (const Json& tag : item.value("taskTags", Json::array()))
                list(tags, tag, name);
            if (item.contains("shopDepartment")) list(departments, item["shopDepartment"], item["id"]);
        }
        result_.config["all_products_items"] = std::move(products);
    }

    void checkName(const std::string& item, const std::string& key, const std::string& name) {
        if (result_.config["items_by_name"].contains(name)) return;
        fault(fmt::format("\"{}\" names \"{}\" in \"{}\", which no file defines", item, name, key));
    }

    // Looks up the names in an item's members, in what it produces and in the drops of its states.
    // This has to wait for finish, as the named item may stand in a file read later.
    void checkNames(const std::string& item, const Json& definition) {
        for (const auto& [key, value] : definition.items()) {
            if (!namesOfItems.count(key)) continue;
            std::vector<std::string> texts;
            if (value.is_string()) texts.push_back(value);
            if (value.is_array()) texts = value.get<std::vector<std::string>>();
            for (const std::string& text : texts) {
                std::istringstream names(text);
                for (std::string name; std::getline(names, name, ',');) {
                    // "wood:0.5,stone" gives "wood" and "stone"; without a colon the whole piece
                    // is the name.
                    checkName(item, key, name.substr(0, name.find(':')));
                }
            }
        }
        for (const std::string& product : productsOf(definition))
            checkName(item, "produceBuild", product);
        for (const Json& state : definition.value("objectStates", Json::array()))
            checkDrops(item, "drop", state.value("drop", Json::object()));
    }

    // Serves the drops of items and the rewards of tasks, which have the same shape: an action
    // leads to a list of drops, whose "items" are objects with names as keys. Only the names
    // matter here, not the amounts.
    void checkDrops(const std::string& owner, const std::string& key, const Json& actions) {
        for (const auto& [action, drops] : actions.items()) {
            for (const Json& drop : drops) {
                for (const Json& entry : drop.value("items", Json::array())) {
                    for (const auto& [name, amount] : entry.items())
                        checkName(owner, key, name);
                }
            }
        }
    }

    // What a recipe or a building takes can be had at the level from which it is offered.
    void checkLevels(const std::string& item, const Json& definition) {
        // A missing level, or one below 1, counts as 1.
        const int level = std::max(definition.value("requiredLevel", 1), 1);
        for (const Json& state : definition.value("objectStates", Json::array())) {
            const Json actions = state.value("drop", Json::object());
            for (const auto& [action, drops] : actions.items()) {
                // Other actions aren't offers of a recipe or a building, so their drops aren't
                // measured against the level.
                if (!action.starts_with("craft_") && action != "produce_build") continue;
                // A negative "min_quantity" marks a cost: -3 takes three, while a missing one
                // counts as 1, a yield, and is passed over.
                for (const Json& drop : drops)
                    for (const Json& entry : drop.value("items", Json::array()))
                        for (const auto& [name, amount] : entry.items())
                            if (amount.value("min_quantity", 1.0) < 0) checkLevel(item, level, name);
            }
        }
    }

    // An item of level 3 that takes a product of level 5 is a fault; at equal levels it is none. A
    // name that isn't defined gives an empty object and so passes here, as checkNames has already
    // reported it.
    void checkLevel(const std::string& item, int level, const std::string& cost) {
        const Json goods = result_.config["items_by_name"].value(cost, Json::object());
        const int opens = goods.value("requiredLevel", 1);
        if (goods.value("isProduct", false) && opens > level)
            fault(fmt::format("\"{}\" has the \"requiredLevel\" {}, but takes \"{}\" of level {}", item,
                              level, cost, opens));
    }

    Faults& faults_;
    Definitions result_;
    // The file that faults are booked on. It is null until the first add, so fault mustn't be
    // called before.
    const Source* source_ = nullptr;
    IdRanges items_{"ids"}, tasks_{"task_ids"};
    // By kind and id, the file and name of the entry that took the id first.
    std::map<std::string, std::map<int, std::string>> named_;
    // The first file to bring a place, under its path with dots, such as "items_by_name.oak".
    std::map<std::string, const Source*> owners_;
};

}  // namespace

Definitions joinDefinitions(const std::vector<const Source*>& sources,
                            const std::vector<const Source*>& fields, Faults& faults) {
    Joiner joiner(faults);
    for (const Source* source : sources) {
        try {
            // An exception ends only the reading of this file: what it had added before stays, and
            // the next files are still read, so that one run reports the faults of them all.
            joiner.add(*source);
        } catch (const std::exception& error) {
            faults.add(source->path, error.what());
        }
    }
    return joiner.finish(fields);
}

}  // namespace wrenholt
