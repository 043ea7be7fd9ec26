/*
 * Builds a news item from its entry in the news configuration and from the status and time of
 * arrival that the caller supplies. make() gathers the fields, and readDate() settles the day
 * under which the item is shown; if the entry, the rewards or a needed date is missing, there is
 * no item at all. Texts are kept as keys and looked up when asked for, and rewards are likewise
 * worked out on request.
 */
#include "guidance/news/news_base_item.h"

#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/windows/reward_window.h"
#include "guidance/news/news_manager.h"
#include "platform/login/api_manager.h"
#include "tessel/base/clock.h"
#include "tessel/base/log.h"
#include "tessel/data/dates.h"

namespace wrenholt {

using tessel::Json;

static Json newsEntry(int id) {
    // If an id stands in both lists, the entry in update_news wins. An unknown id gives an empty
    // Json, which make() detects with exists().
    for (const char* list : {"update_news", "daily_news"})
        for (const Json& entry : NewsManager::config()[list])
            if (entry["id"].asInt() == id) return entry;
    return {};
}

std::optional<NewsBaseItem> NewsBaseItem::make(int id, std::string_view status, int64_t cameAt) {
    const Json entry = newsEntry(id);
    NewsBaseItem news;
    news.id = id;
    news.cameAt = cameAt;
    news.status = status;
    news.isPermanent = entry["is_permanent"].asBool();
    news.withShare = entry["with_share"].asBool();
    news.isUpdateNews = entry["is_update_news"].asBool();
    news.nameKey_ = entry["name"].asText();
    news.iconName = entry["icon_name"].asText();
    for (const Json& keys : entry["text_keys"])
        news.textKeys.push_back(keys.asText());
    news.rewardRoot = NewsManager::config()["reward_items"][entry["reward_key"].asText()][0]["drop"];
    // The date is read last, and only for an entry that exists, as readDate() also fills in the
    // fields for day, month and year.
    if (entry.exists() && news.rewardRoot.exists() && news.readDate(entry["date"])) return news;
    tessel::logInfo("The news {} is left out: it lacks its entry, its rewards or its date", id);
    return {};
}

bool NewsBaseItem::readDate(const Json& dates) {
    const int64_t came = TimeManager::instance().toClientTime(cameAt);
    // Without a time of arrival the item counts as having come now.
    showTime = came > 0 ? came : tessel::Clock::instance().utc();
    if (isUpdateNews) {
        // The date for the player's platform goes before the one for "all". If neither can be
        // read, the item is left out.
        const Json text = dates[tessel::enumText(GameContext::apiManager->gamePlatform())];
        const auto written = tessel::readDate(text.orElse(dates["all"]).asText());
        if (!written) return false;
        // The later of the two counts: written for the 10th and come on the 12th, it shows the
        // 12th; come on the 5th, it shows the 10th. Without an arrival the written date stands.
        showTime = std::max(tessel::fromLocalDate(written->date), came);
    }
    const tessel::DateTime date = tessel::toLocalDate(showTime);
    dayStart = std::to_string(date.day);
    month_ = date.month;
    yearStart = std::to_string(date.year);
    return true;
}

const std::string& NewsBaseItem::name() const {
    return localized(nameKey_);
}

const std::string& NewsBaseItem::monthStart() const {
    // The keys count from 0, so January is month0_key and December month11_key.
    return localized(fmt::format("month{}_key", month_ - 1));
}

std::vector<NewsBaseItem::Paragraph> NewsBaseItem::paragraphs() const {
    std::vector<Paragraph> all;
    for (const std::string& entry : textKeys) {
        // The first key gives the first text of the paragraph and the second the other. A missing
        // key leaves its text empty, and further keys are ignored.
        const std::vector<std::string> keys = StringHelper::splitList(entry);
        all.push_back({keys.empty() ? "" : localized(keys[0]), keys.size() < 2 ? "" : localized(keys[1])});
    }
    return all;
}

std::vector<RewardData> NewsBaseItem::rewardsOf(std::string_view dropAction) const {
    return rewardLines(
        RewardManager::instance().collectAllRequirements(rewardRoot, dropAction).getPositiveRewardsArray());
}

}  // namespace wrenholt
