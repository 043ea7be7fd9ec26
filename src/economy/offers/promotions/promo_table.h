// The table of promoted games: lines of fields with commas between them. A platform's line is followed by
// those of its games, whose first field is empty:
//
//     _AN_,,,,,,,,,,,,TITLE KEY,UPDATE IS ANNOUNCED,ITS DATE
//     ,ID,NAME,ENABLED,VERSION,PICTURE,WIDE PICTURE,LINK,ONLY FOR PAYERS,LEVEL,START,FINISH
//
// It comes from outside. A game whose link is no address of the web or of a store, or whose pictures are
// neither on the web nor among the game's own, is left out.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace wrenholt {

struct PromoData {
    int id = 0;
    std::string name;
    bool isEnabled = false;
    int version = 0;
    std::string imageLink, horizontalImageLink, appLink;
    bool isPlayerPayer = false;  // it is only for those who have paid
    int level = 0;
    std::string dateStart, dateFinish;  // empty for none
};

struct PromoTable {
    // As far as it can be read.
    static PromoTable parse(std::string_view text, std::string_view platform);

    std::string error;  // why it ends before its end
    std::string title;
    bool updateNotificationEnabled = false;
    std::optional<int64_t> updateDate;
    std::optional<std::vector<PromoData>> games;  // none if not even the platform's line could be read
};

bool isWebOrStoreAddress(std::string_view link);

}  // namespace wrenholt
