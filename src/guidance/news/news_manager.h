// The player's news. Reading one pays its rewards, once, and puts it into the archive, where it can be
// deleted. Only the server brings new ones. The first time after a start that there is something to read, the
// window opens by itself.
#pragma once

#include "core/commands/queued_action_object.h"
#include "core/data/parameters_collection.h"
#include "core/startup/singleton.h"
#include "guidance/news/news_base_item.h"

namespace wrenholt {

class XmlElement;

class NewsManager : public Singleton<NewsManager>, public tessel::Trackable, public IQueuedActionObject {
public:
    static constexpr int MIN_USER_LEVEL = 3;
    enum class WithShare { no, yes };

    static tessel::Json config();

    // Reads "news_manager_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    std::vector<NewsBaseItem> newsItems;  // in the server's order
    int64_t lastIssue = 0;                // the server's own: the day of the last daily news that it brought

    NewsBaseItem* getNewsByID(int id);
    const NewsBaseItem* firstDailyNews() const;
    int unreadNewsCount() const;
    // The newest first.
    std::vector<NewsData> getNewsData() const { return withStatus(NewsBaseItem::STATUS_NEW); }
    std::vector<NewsData> getHistoryData() const { return withStatus(NewsBaseItem::STATUS_ARCHIVE); }
    static bool isVideoEnable();

    void readNews(int newsID, WithShare withShare, ParametersCollection clientParams = {});
    void deleteNews(int newsID);
    void processLocalMakeItemArchive(GameAction& action);
    void processLocalMakeItemDeleted(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // By itself, once in a run, and after resetAttrs() once more.
    void showMailNewsWindow();
    void resetAttrs() { isFirstOpeningNewsWindow_ = true; }

private:
    std::vector<NewsData> withStatus(std::string_view status) const;
    void showUnreadCount() const;
    bool openUnreadNews();

    bool isFirstOpeningNewsWindow_ = true;
};

}  // namespace wrenholt
