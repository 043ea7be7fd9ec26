// A player gets each update news once, and every day the daily news whose turn it is. They begin when he has
// completed the task that "first_task" names.

#include "core/commands/command.h"
#include "core/time/period.h"
#include "guidance/news/news_manager.h"
#include "quests/tasks/task_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

namespace {

void publishNews(const tessel::Json& entry) {
    std::vector<NewsBaseItem>& all = NewsManager::instance().newsItems;
    if (auto news = NewsBaseItem::make(entry["id"].asInt(), NewsBaseItem::STATUS_NEW,
                                       TimeManager::instance().gameTime()))
        all.insert(all.begin(), std::move(*news));
}

void bringNews(GameAction&) {
    NewsManager& manager = NewsManager::instance();
    const tessel::Json config = NewsManager::config();
    const Period today = Period::runningNow(1);
    if (today.number <= manager.lastIssue) return;
    if (!TaskManager::instance().isTaskCompleted(config["first_task"].asInt())) return;
    manager.lastIssue = today.number;
    for (const tessel::Json& entry : config["update_news"])
        if (!manager.getNewsByID(entry["id"].asInt())) publishNews(entry);

    // Of earlier days only the archive stays.
    const tessel::Json daily = config["daily_news"][today.turnAmong(config["daily_news"].size())];
    std::erase_if(manager.newsItems, [&](const NewsBaseItem& news) {
        return !news.isUpdateNews && (!news.isArchive() || news.id == daily["id"].asInt());
    });
    if (daily.exists()) publishNews(daily);
}

}  // namespace

void addNewsShare(StateWriters& writers) {
    writers.push_back({"news_manager_data",
                       savedBy<NewsManager>,
                       {Command::GET_USER_DATA, Command::REFRESH_DAY_DATA, Command::SAVE_GAME},
                       bringNews});
}

}  // namespace wrenholt
