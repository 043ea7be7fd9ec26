// One news of the player. The server only tells its id, its status and when it came; all else stands in
// "news_manager_config".
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "objects/model/item_icon_data.h"
#include "tessel/data/json.h"

namespace wrenholt {

class NewsBaseItem {
public:
    static constexpr std::string_view STATUS_NEW = "n", STATUS_ARCHIVE = "a", STATUS_DELETED = "d";
    static constexpr std::string_view INFO_ITEM_ID_ATTR = "id", INFO_STATUS_ATTR = "s",
                                      INFO_CAME_AT_ATTR = "t";

    struct Paragraph {
        std::string title, text;
    };

    // Nothing for a news without an entry, without rewards or with a date that can't be read.
    static std::optional<NewsBaseItem> make(int id, std::string_view status, int64_t cameAt = 0);

    int id = 0;
    int64_t cameAt = 0;  // in the server's seconds; 0 if it hasn't told
    std::string status;
    bool isNew() const { return status == STATUS_NEW; }
    bool isArchive() const { return status == STATUS_ARCHIVE; }
    void updateStatus(std::string_view newStatus) { status = newStatus; }

    bool isPermanent = false, withShare = false, isUpdateNews = false;
    std::string iconName;
    const std::string& name() const;
    std::vector<std::string> textKeys;  // each is the key of a title, a comma, and the key of a text
    std::vector<Paragraph> paragraphs() const;

    // In milliseconds. One that was written before it came to this player is of the day on which it came.
    int64_t showTime = 0;
    std::string dayStart, yearStart;
    const std::string& monthStart() const;

    tessel::Json rewardRoot;
    std::vector<RewardData> readRewards() const { return rewardsOf("read_news"); }
    std::vector<RewardData> shareRewards() const { return rewardsOf("share_news"); }

private:
    bool readDate(const tessel::Json& dates);
    std::vector<RewardData> rewardsOf(std::string_view dropAction) const;

    std::string nameKey_;
    int month_ = 1;
};

// A news in a list. It has a copy, as each answer of the server may replace them all.
struct NewsData {
    NewsBaseItem newsItem;

    std::string iconBundleUrl() const { return ResourcePaths::getItemBundleSpecificUrl(newsItem.iconName); }
};

}  // namespace wrenholt
