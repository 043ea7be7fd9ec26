// Listens to the log while it lives, prints its warnings and errors, and counts those that nobody announced.
#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "tessel/base/log.h"

namespace wrenholt {

class Warnings {
public:
    Warnings();
    ~Warnings();

    // From now on, lines that contain this text are no faults.
    void allow(std::string text);
    int faults() const;
    // Where the steps are, to be said with each fault.
    void setWhere(std::string where);
    const std::string& where() const { return where_; }

private:
    void hear(const tessel::LogLine& line);

    tessel::LogHandler before_;
    mutable std::mutex lock_;  // any thread may log
    std::vector<std::string> allowed_;
    std::string where_;
    int faults_ = 0;
};

}  // namespace wrenholt
