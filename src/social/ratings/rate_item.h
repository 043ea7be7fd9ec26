// Something that ranks players by one score: a rating, one of its contests, or its best seasons. Its list of
// players comes from a file of its own, and only when somebody asks:
//
//     if (item.rateIsNotInited()) item.startLoadRate();   // open windows are refreshed when that has ended
//     rows_.show(item.rateTopUsers());
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "social/ratings/contest_status.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"
#include "ui/icons/window_tab_data.h"

namespace wrenholt {

class ContestKeyItem;
class GameUser;
class RateItem;
class XmlDocument;

// A row of a top.
struct RateUserItem {
    GameUser* user;
    int64_t placeNumber;  // from 1
    const RateItem* rateItem;
};

class RateItem : public tessel::Trackable, public ContestStatus {
public:
    static constexpr int RATE_NOT_LOADED = 0, RATE_LOADING = 0, RATE_LOADED_OK = 1, RATE_LOADED_ERROR = 2;
    static constexpr std::string_view INFO_CONTEST_CLIENT_DATA_ATTR = "ccd";
    static constexpr std::string_view INFO_WITHOUT_GENERAL_TOP_ATTR = "wgt";
    static constexpr std::string_view INFO_BEST_RESULT_ATTR = "br";
    static constexpr std::string_view INFO_SPECIAL_TOP_ATTR = "stop";

    enum class BestSeason { no, yes };

    // With a parent it is one contest of that series.
    explicit RateItem(std::string rateName, const ContestKeyItem* parentContestKeyItem = nullptr);
    ~RateItem() override;

    void loadItemInfo(const tessel::Json& data);

    // ---- What it is ----
    // The name of its file.
    const std::string& rateName() const { return rateName_; }
    // That of its score, texts and symbol: a contest's name without its number.
    std::string rateKey() const;
    const ContestKeyItem* parentContestKeyItem() const { return parentContestKeyItem_; }
    std::vector<ContestKeyItem*> contests() const;
    RateItem* specialTopRateItem() const { return specialTopRateItem_.get(); }
    bool withoutGeneralTop() const { return withoutGeneralTop_; }
    bool isPreActive() const;

    bool bestResult = false;  // it has a top of the best seasons
    std::string productName;  // what its contest is about, if it names an item

    // ---- How it is shown ----
    std::string rateNameText() const;
    std::string rateTabIcon() const { return "icon_" + rateName_; }
    std::string rateDescriptionText() const;
    std::string rateTooltipText() const;
    std::string rateSymbolUrl() const;  // empty if it has none
    // It stands for a pointer to this.
    WindowTabData tabData();
    // By the name of an item. An unknown one changes nothing.
    void setTabIconUrl(std::string_view product);
    void setTabName(std::string_view product);

    // ---- Its top ----
    std::string rateTopXmlFileUrl() const;
    void startLoadRate();
    bool rateIsNotInited() const { return rateLoadStatus_ == RATE_NOT_LOADED; }
    bool rateIsLoading() const { return rateLoadStatus_ == RATE_LOADING; }
    bool rateIsOk() const { return rateLoadStatus_ == RATE_LOADED_OK; }
    bool rateIsError() const { return rateLoadStatus_ == RATE_LOADED_ERROR; }
    // As it was last loaded well.
    const std::vector<RateUserItem>& rateTopUsers() const { return rateTopUsers_; }
    // Takes the rows of a file.
    void parseUserRatingData(const XmlDocument& file);
    int64_t getTopUserScore(const GameUser& user) const;
    // By the user's own record, if that has a counter for it; else by the top.
    int64_t getCurrentUserScore(const GameUser& user, const ContestKeyItem* currentContest = nullptr,
                                BestSeason isBestSeasonRate = BestSeason::no) const;

private:
    void loadContest(const std::string& contestKey, const tessel::Json& data);
    void endLoad(int status);

    std::string rateName_;
    const ContestKeyItem* parentContestKeyItem_;
    std::vector<std::unique_ptr<ContestKeyItem>> contests_;
    std::unique_ptr<RateItem> specialTopRateItem_;
    bool withoutGeneralTop_ = false;
    std::string tabName_, tabIconUrl_;  // in place of its own

    int rateLoadStatus_ = RATE_NOT_LOADED;
    std::vector<RateUserItem> rateTopUsers_;
    std::unordered_map<std::string, int64_t> rateTable_;  // by farm ids
};

}  // namespace wrenholt
