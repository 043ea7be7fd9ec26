// What a chest or a gift holds: a picture, and how many of it there are.
#pragma once

#include "economy/rewards/windows/reward_window.h"
#include "ui/icons/reward_icon_base.h"

namespace wrenholt {

// One for each item.
inline std::vector<RewardData> linesOfGains(const std::vector<RewardItem>& gains) {
    // The gains are first turned into counts of items and then into lines, so the icons get data
    // ready to draw.
    return rewardLines(itemCounts(gains));
}

// The shared look of the chests' icons. One name serves as both the layout's file and the icon's
// name: "TimeRewardWindowTooltipIcon" leads to "windows/TimeRewardWindowTooltipIcon.json", so
// renaming one means renaming the other.
class TimeRewardIconBase : public RewardIconBase {
protected:
    TimeRewardIconBase(const std::string& name, std::string_view quantityText)
        : RewardIconBase("windows/" + name + ".json", name,
                         {.imageSize = {56, 56},
                          .stretchTextField = false,
                          .imageAnchor = "IconAnchor",
                          .quantityText = quantityText}) {}

    // Puts an x before the number as it comes, so "5" is shown as "x5".
    std::string getRequiredQuantityText(const std::string& number) const override { return "x" + number; }
};

// Differs from the icon below only in its layout and in the name of the text field for the
// quantity.
struct TimeRewardWindowTooltipIcon : TimeRewardIconBase {
    TimeRewardWindowTooltipIcon() : TimeRewardIconBase("TimeRewardWindowTooltipIcon", "CountText") {}
};

struct TimeRewardWindowReceiveRewardIcon : TimeRewardIconBase {
    TimeRewardWindowReceiveRewardIcon()
        : TimeRewardIconBase("TimeRewardWindowReceiveRewardIcon", "RewardQuantity") {}
};

// Stands apart from TimeRewardIconBase because its file name has a prefix that the icon's name
// lacks, so the path cannot be made from the name. It also asks for short numbers.
struct DailyRewardItemIcon : RewardIconBase {
    DailyRewardItemIcon()
        : RewardIconBase("windows/QZDailyRewardItemIcon.json", "DailyRewardItemIcon",
                         {.imageSize = {55, 55},
                          .stretchTextField = false,
                          .shortNumbersFormat = true,
                          .imageAnchor = "ImageAnchor",
                          .quantityText = "QuantityText"}) {}

    // The same x as on the chests' icons, repeated here as the two share no base that adds it.
    std::string getRequiredQuantityText(const std::string& number) const override { return "x" + number; }
};

}  // namespace wrenholt
