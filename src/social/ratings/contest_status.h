// How far a contest is. A series has one, which goes on by the clock; each of its contests has another, which
// stays as the server told it.
#pragma once

namespace wrenholt {

struct ContestStatus {
    static constexpr int CONTEST_ACTIVE_STATUS = 1;
    static constexpr int CONTEST_WAIT_STATUS = 2;    // the next one hasn't begun
    static constexpr int CONTEST_REWARD_STATUS = 3;  // it is over, and the prizes are being worked out
    static constexpr int CONTEST_FINISHED_STATUS = 4;

    bool isActive() const { return rateStatus == CONTEST_ACTIVE_STATUS; }
    bool isWait() const { return rateStatus == CONTEST_WAIT_STATUS; }
    bool isRewardStatus() const { return rateStatus == CONTEST_REWARD_STATUS; }
    bool isCompleted() const { return rateStatus == CONTEST_FINISHED_STATUS; }

    int rateStatus = CONTEST_ACTIVE_STATUS;
};

}  // namespace wrenholt
