// Some videos needn't wait for each other, as each is offered with a reward that the player is about to take.
// Such a reward is an occasion, and has one video.
#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace wrenholt {

struct VideoOccasion {
    // Each has other words than any before it. Without one there is no video now.
    std::set<std::string> rewards;
    // A chest or a balloon has its own video, whatever was watched for another.
    std::string key;
};

// Nothing for a trigger that isn't bound to any.
std::optional<VideoOccasion> videoOccasion(std::string_view trigger, int targetObjectDBID);

std::string keyOfVideoFor(int objectDBID);

}  // namespace wrenholt
