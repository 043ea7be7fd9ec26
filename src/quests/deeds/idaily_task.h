// A handful of small tasks that run out together, with a bonus for doing them all.
#pragma once

#include <cstdint>
#include <string>

namespace wrenholt {

class IDailyTask {
public:
    virtual ~IDailyTask() = default;

    virtual std::string title() const = 0;
    virtual std::string description() const = 0;
    virtual std::string finishText() const = 0;
    // These two are about the bonus.
    virtual bool canComplete() const = 0;
    virtual bool isCompleted() const = 0;
    virtual int64_t refreshTime() const = 0;  // by the client's clock
    virtual int totalDeedsCount() const = 0;
};

}  // namespace wrenholt
