// The tops of unions: by their score, by the cups that they have won, and one for each running contest, all
// of them for the world and for each language. They are files, which are loaded when somebody first looks:
//
//     tops.tryCleanUnionsTop();                               // at each refresh of the page
//     tops.startLoad(top);                                    // once, until the next clean
//     rows_.show(tops.rows(top));
#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/time/entity_tick.h"
#include "social/unions/union.h"

namespace wrenholt {

class XmlDocument;

// A row of a top.
struct TopUnionsListItemData {
    UnionPointer unionModel;
    int currentPlace = 0;               // from 1
    int64_t totalScoreByRateItem = -1;  // -1 in the general top, which shows the union's total
    std::string pointsIconUrl;
};

// Which top it is.
struct UnionTop {
    static constexpr const char* WORLD = "world";

    std::string rateKey;  // empty for the general one, UnionTops::TOTAL_WIN_CUP, or a contest's
    std::string language = WORLD;

    auto operator<=>(const UnionTop&) const = default;
};

class UnionTops : public tessel::Trackable {
public:
    static constexpr const char* TOTAL_WIN_CUP = "total_win_cup";

    // Forgets all of them once they are older than the settings allow, or a contest has ended.
    void tryCleanUnionsTop();
    // Open windows are refreshed when it has ended, well or not.
    void startLoad(const UnionTop& top);
    bool isRequested(const UnionTop& top) const { return requested_.contains(top); }

    const std::vector<TopUnionsListItemData>& rows(const UnionTop& top) const;
    int place(const UnionTop& top, const Union& unionModel) const;  // 0 if it isn't there

    // Reads a file; what it says of its rating and language counts.
    void processUnionsRatingsData(const XmlDocument& document, const std::string& rateKey = {});

    static std::string fileUrl(const UnionTop& top);
    static int64_t timeUntilNextTopUnionsRefresh();  // in milliseconds

    // ---- Contests (union_contests.cpp) ----
    // By their rate keys, as the server renews them. Else those of the settings count.
    tessel::Json runningContests;
    static tessel::Json ratesData();
    static tessel::Json rate(const std::string& rateKey);
    // Of those that have begun, the one that ends last; -1 if there is none.
    static int getCurrentContestIdByRateKey(const std::string& rateKey);
    // By this device's clock, in milliseconds since 1970; 0 if there is no such contest.
    static int64_t contestEnd(const std::string& rateKey, int contestId);

private:
    static tessel::Json contests(const std::string& rateKey);
    static std::string pointsIconUrl(const std::string& rateKey);
    TopUnionsListItemData parseUnionRatingData(const XmlElement& unionXml, int place,
                                               const std::string& rateKey);

    std::map<UnionTop, std::vector<TopUnionsListItemData>> tops_;
    std::set<UnionTop> requested_;
    std::map<std::string, UnionPointer> unionsTopCache_;
    EntityTick updateUnionsTopTimeTick_{[] {}, "unionManager_updateUnionsTopTimeTick"};
};

}  // namespace wrenholt
