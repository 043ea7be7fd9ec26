// Takes the reward of a deed, or a bonus. It goes by the task's id and does nothing unless that can be
// completed, so it may wait behind a dialog while the deeds turn over.
#pragma once

#include "core/data/parameters_collection.h"
#include "economy/rewards/reward_item.h"

namespace wrenholt {

struct DeedClaim {
    int taskId;
    ParametersCollection dropParams;

    static bool canOfferVideo();
    void take() const;
    // The reward is taken however the dialog closes.
    void offerVideo(const std::vector<RewardItem>& shown, std::string_view placement) const;
};

}  // namespace wrenholt
