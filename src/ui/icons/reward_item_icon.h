// A plain reward in a row of them: its picture, and how many there are beside it.
#pragma once

#include "ui/icons/reward_icon_base.h"

namespace wrenholt {

struct RewardItemIcon : RewardIconBase {
    RewardItemIcon()
        : RewardIconBase("windows/QZRewardItemIcon.json", "RewardItemIcon",
                         {.imageSize = {100, 100}, .shortNumbersFormat = true}) {}
};

}  // namespace wrenholt
