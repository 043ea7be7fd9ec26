/*
 * Plays one player's year day by day from the definitions and measures the result against a plan.
 * YearReader first boils the config down to experience per product and a list of priced wishes,
 * and then run() walks the days, each starting from the level that the days before it led to.
 * reckonYear() guards the config before a reader is made. tableOf() prints a finished Year, while
 * faultsOfYear() reckons its own. Throughout, costs are negative amounts among the goods.
 */
#include "year.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <set>

#include "trades.h"

namespace wrenholt {
namespace {

// The story is played in two hours, whoever plays it.
constexpr int dayOfFeast = 4, levelOfFeast = 10, daysOfYear = 365, daysOfMonth = 30;
constexpr int minutesOfADay = 30;
// What the goods are worth that leave the estate in that time, at any level: larger orders are fewer.
constexpr double goodsOfADay = 1800;

// Levels count from 1, and a level beyond the list takes its last entry: with 10, 20, 30, level 2
// gives 20 and level 9 gives 30. The level must be at least 1.
double forLevel(const Json& values, int level) {
    return values.empty() ? 0 : values[std::min<size_t>(level, values.size()) - 1].get<double>();
}

// stod stops at the unit, which the last letter then tells: "2h" is 120, "90s" is 1.5, and without
// h or s the number counts as minutes.
double minutesOf(const std::string& duration) {
    return std::stod(duration) * (duration.ends_with('h') ? 60 : duration.ends_with('s') ? 1.0 / 60 : 1);
}

void add(Goods& sum, const Goods& goods, double times = 1) {
    for (const auto& [good, amount] : goods)
        sum[good] += times * amount;
}

Goods goodsOf(const Json& drops) {
    Goods goods;
    addDrops(goods, drops);
    return goods;
}

class YearReader {
public:
    // Keeps references into the config, which must outlive the reader.
    explicit YearReader(const Json& config)
        : items_(config.at("items_by_name")),
          tasks_(config.at("tasks_by_id")),
          settings_(config.at("game_settings")) {
        readWork(config);
        readWishes();
    }

    Year run() {
        Year year;
        int level = levelOfFeast;
        double experience = 0, earned = 0;
        const auto take = [&](Goods gains) {
            experience += gains["exp"];
            earned += gains["coins"];
        };
        // If the last level isn't reached within the year, the days go on up to 729, only to learn
        // when the later levels come.
        for (int day = dayOfFeast; day <= daysOfYear || (level < lastLevel() && day < 2 * daysOfYear);
             day++) {
            const Goods usual = gainsOfADay(level);
            take(usual);
            // What is left over counts towards the next step, and the gains of a new level may
            // fill that too, so several levels can fall on one day.
            while (level < lastLevel() && experience >= stepFrom(level)) {
                experience -= stepFrom(level);
                take(gainsOfLevel(++level));
                year.days[level] = day;
            }
            // Gives thirteen months: days 30 to 360, and 365. The usual gains are those of the
            // level at the day's start, but the level is the one at its end.
            if (day <= daysOfYear && (day % daysOfMonth == 0 || day == daysOfYear))
                year.months.push_back(monthAt(day, level, usual, earned));
        }
        return year;
    }

private:
    // ---- What he gets ----

    int lastLevel() const { return static_cast<int>(settings_["levels"].size()); }
    // Index `level` holds the step to level + 1, so ask only below lastLevel().
    double stepFrom(int level) const { return settings_["levels"][level].get<double>(); }

    // How much experience the making of each product brings, with all that goes into it.
    void readWork(const Json& config) {
        constexpr int longestChain = 8;
        const std::vector<Trade> trades = tradesOf(config);
        // An ingredient needs its own value before its product can include it, so each pass
        // settles one more step of a chain, in whatever order the trades come.
        for (int step = 0; step < longestChain; step++)
            for (const Trade& trade : trades) {
                if (!trade.action.empty()) continue;
                // Ingredients have negative amounts. Taking 3 wheat of 1 experience each for 5 exp
                // and 2 loaves makes 5 + 3 = 8, or 4 for a loaf.
                double experience = 0;
                for (const auto& [good, amount] : trade.goods)
                    experience += good == "exp" ? amount : amount < 0 ? -amount * making_[good] : 0;
                for (const auto& [good, amount] : trade.goods)
                    if (amount > 0 && isProduct(good)) making_[good] = experience / amount;
            }
    }
    bool isProduct(const std::string& name) const {
        return items_.contains(name) && items_[name].value("isProduct", false);
    }

    // For each coin of an order. Its lines are worth about the same, whatever they ask for.
    double experienceOfWork(int level) const {
        double sum = 0, kinds = 0;
        for (const auto& [name, experience] : making_) {
            // Reading making_ with [] in readWork() also entered ingredients that are no products.
            // isProduct() must come first, as [] on a const Json needs an existing key.
            if (!isProduct(name) || items_[name].value("requiredLevel", 1) > level) continue;
            const Json drops = items_[name]["objectStates"][0]["drop"];
            const double worth = goodsOf(drops.value("sell", Json::array()))["coins"];
            const double pay = goodsOf(drops.value("sell_reward", Json::array()))["exp"];
            if (worth < 1 || pay < 1) continue;
            sum += (experience + pay) / worth;
            kinds++;
        }
        const Json rules = settings_["order_board_config"]["new_orders"];
        // A product with 8 experience in the making and 2 for the sale, worth 20 coins, counts
        // 0.5. If that is the mean, 10 percent of practice makes it 0.6, and 1800 coins of goods
        // bring 1080.
        return sum / kinds + forLevel(rules["practice_percent"], level) / 100;
    }

    Goods gainsOfADay(int level) const {
        // "gold" is entered even as 0, because monthAt() reads it with at(), which throws on a
        // missing name.
        Goods gains{{"coins", goodsOfADay}, {"exp", goodsOfADay * experienceOfWork(level)}, {"gold", 0}};
        addDeeds(gains, level);
        addGifts(gains);
        return gains;
    }

    void addDeeds(Goods& gains, int level) const {
        const Json deeds = settings_["daily_weekly_settings"];
        const double share = forLevel(deeds["percent_by_level"], level) / 100;
        for (const Json& deal : deeds["deals"]) {
            const double days = deal["days"];
            add(gains, deal["bonus"].get<Goods>(), 1 / days);
            // A group counts as the mean of its deeds: with a share of 0.5, 7 days and 4 deeds,
            // each adds 0.5 / 7 / 4 of its goods a day. The bonus above isn't cut by the share.
            for (const Json& group : deal["groups"])
                for (const Json& deed : group)
                    add(gains, deed["gives"].get<Goods>(), share / days / static_cast<double>(group.size()));
        }
    }

    void addGifts(Goods& gains) const {
        double minutes = 0;
        // The durations add up, so the order matters: 5, 10, 15 and 20 minutes open chests after
        // 5, 15, 30 and 50, and the last is left out.
        for (const char* chest : {"first", "second", "third", "main"}) {
            const Json checkpoint = settings_["time_reward_config"]["checkpoints"][chest];
            minutes += minutesOf(checkpoint["duration"]);
            if (minutes <= minutesOfADay) add(gains, goodsOf(checkpoint["rewards"]["get_reward"]));
        }
        const Json gifts = settings_.at("every_daily_gifts_settings").at("daily_gifts");
        for (const Json& gift : gifts)
            add(gains, goodsOf(gift["reward"]["reward"]), 1 / static_cast<double>(gifts.size()));
        add(gains, goodsOf(items_.at("daily_diamond")["objectStates"][0]["drop"]["create"]));
    }

    // For reaching it, and for the task that leads there.
    Goods gainsOfLevel(int level) const {
        // The bonus is filed under the level before: reaching 11 reads "10". Without an entry it
        // is empty.
        Goods gains =
            settings_.at("level_up_bonus")[0].value(std::to_string(level - 1), Json::object()).get<Goods>();
        for (const Json& task : tasks_)
            for (const Json& goal : task.value("goal", Json::array()))
                if (goal.value("className", "") == "level" && goal.value("count", 0) == level)
                    add(gains, goodsOf(task["reward"]["complete"]));
        return gains;
    }

    // ---- What he can buy ----

    struct Wish {
        int level;
        double coins;
    };

    // Each thing once, with all its stages; of what his level limits, as many as he may have.
    void readWishes() {
        std::set<std::string> limited;
        for (const auto& [name, item] : items_.items()) {
            for (const Json& state : item.value("objectStates", Json::array())) {
                const Json drops = state.value("drop", Json::object());
                if (item.value("shoppable", false)) note(item, goodsOf(drops.value("create", Json::array())));
                note(item, goodsOf(drops.value("produce_build", Json::array())));
            }
            // The insert stands last in the condition, so that an item outside the shop doesn't
            // use up a limit's name. Of items sharing a name, the first that qualifies sets the
            // price.
            const Json limit = item.value("objectTypeLimit", Json::object());
            if (!item.value("shoppable", false) || !limit.contains("count") ||
                !limited.insert(limit["name"]).second)
                continue;
            const double price = -goodsOf(item["objectStates"][0]["drop"]["create"])["coins"];
            int before = 0;
            // Counts are totals, so only the increase becomes a wish: at a price of 100, "5,2" and
            // "10,5" give 200 at level 5 and 300 at level 10.
            for (const Json& step : limit["count"]) {
                const std::string text = step;
                const int count = std::stoi(text.substr(text.find(',') + 1));
                wishes_.push_back({std::stoi(text), price * (count - std::exchange(before, count))});
            }
        }
    }
    // A negative "level" among the costs is a threshold, not a price: with requiredLevel 8 and -12
    // there, the wish opens at level 12.
    void note(const Json& item, Goods costs) {
        if (costs["coins"] < 0)
            wishes_.push_back({std::max(item.value("requiredLevel", 1), static_cast<int>(-costs["level"])),
                               -costs["coins"]});
    }

    Month monthAt(int day, int level, const Goods& usual, double earned) const {
        Month month{.day = day,
                    .level = level,
                    .experience = usual.at("exp"),
                    .goods = goodsOfADay,
                    .coins = usual.at("coins"),
                    .diamonds = usual.at("gold") * 7,
                    .earned = earned};
        for (const Wish& wish : wishes_) {
            if (wish.level > level) continue;
            month.asked += wish.coins;
            // A wish of 45000 coins at 3000 a day takes 15 days.
            month.dearest = std::max(month.dearest, wish.coins / month.coins);
        }
        return month;
    }

    const Json &items_, &tasks_, &settings_;
    Goods making_;
    std::vector<Wish> wishes_;
};

}  // namespace

Year reckonYear(const Json& config) {
    // Without these sections the Year stays empty, and faultsOfYear() then reports nothing.
    for (const char* needed : {"/game_settings/levels", "/game_settings/order_board_config/new_orders",
                               "/game_settings/daily_weekly_settings", "/game_settings/time_reward_config"})
        if (!config.contains(Json::json_pointer(needed))) return {};
    return YearReader(config).run();
}

std::string tableOf(const Year& year) {
    // Makes one line of a Markdown table. Header, dashes and months must keep the same nine cells.
    const auto row = [](auto... cells) {
        std::string line = "|";
        ((line += fmt::format(" {} |", cells)), ...);
        return line + "\n";
    };
    std::string table = row("day", "level", "experience a day", "goods a day", "coins a day",
                            "diamonds a week", "coins earned", "to buy", "the dearest");
    table += row("---", "---", "---", "---", "---", "---", "---", "---", "---");
    for (const Month& month : year.months)
        table += row(month.day, month.level, std::lround(month.experience), std::lround(month.goods),
                     std::lround(month.coins), std::lround(month.diamonds), std::lround(month.earned),
                     std::lround(month.asked), fmt::format("{:.0f} days", month.dearest));
    return table;
}

std::vector<std::string> faultsOfYear(const Json& config) {
    constexpr std::pair<int, int> plan[] = {{20, 30}, {30, 120}, {40, 365}};  // levels and their days
    constexpr double saved = 2.0 / 3;  // the rest goes on saplings, fences and a union's points
    constexpr double daysToSave = 3;
    std::vector<std::string> faults;
    // Not const: days[level] enters day 0 for a level never reached, which is then reported. The
    // plan allows a tenth of the day either way, so 3, 12 and 36 days.
    Year year = reckonYear(config);
    if (year.months.empty()) return faults;
    for (const auto& [level, day] : plan)
        if (std::abs(year.days[level] - day) > day / 10)
            faults.push_back(
                fmt::format("half an hour a day leads to level {} on day {}, and should on day {}", level,
                            year.days[level], day));
    for (const Month& month : year.months) {
        // Of 90000 coins earned 60000 count as saved, so the wishes open by then must cost at
        // least that.
        if (month.asked < month.earned * saved)
            faults.push_back(
                fmt::format("by day {} he has saved {:.0f} coins, and all that he can buy costs {:.0f}",
                            month.day, month.earned * saved, month.asked));
        if (month.dearest < daysToSave)
            faults.push_back(fmt::format("on day {} nothing takes more than {:.1f} days to save for",
                                         month.day, month.dearest));
    }
    return faults;
}

}  // namespace wrenholt
