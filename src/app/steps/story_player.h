// Plays the story as somebody would who follows the task book. He knows what stands on his estate and what
// his barn holds, as one who looks; but all that he does, he does by taps, and else he lets time pass. He has
// no diamonds to spend, and earns what he lacks with orders and carrots.
#pragma once

#include <vector>

namespace wrenholt {

class PlaySession;

// Whether he buys and builds all that he can as soon as he can, or waits until a task asks for it.
enum class Eager { no, yes };

// Until these tasks have been completed. He leaves all others alone. Throws StepFailed if he gets stuck.
void playStory(PlaySession& session, std::vector<int> tasks, Eager eager);

struct Earnings {
    int64_t experience = 0;
    double worth = 0;  // of all goods that he has delivered, in coins
};

// For so many minutes of the game he only lives on his orders.
Earnings liveOnOrders(PlaySession& session, double minutes);

}  // namespace wrenholt
