// Plays the game without a person: reads a file with a step a line and does what it says, through the same
// input that a hand would give. A step that can't be done within its time ends the program with a plain
// message and a failure code. See optionsHelp() for the steps.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "tessel/base/handle.h"
#include "tessel/math/vector.h"

namespace wrenholt {

class Steps : public tessel::Trackable {
public:
    explicit Steps(const std::filesystem::path& file);  // throws ArgumentError for a line it can't read

    // Called at the beginning of each frame, before the input counts.
    void frame();

    bool failed() const { return failed_; }

private:
    // Called once a frame until it returns true.
    using Step = std::function<bool()>;

    struct Line {
        std::string text;
        Step step;
    };

    Step read(const std::string& line);
    Step press(std::function<std::optional<tessel::Vec2>()> where, float seconds,
               std::optional<tessel::Vec2> end = {});

    std::vector<Line> lines_;
    size_t current_ = 0;
    double startedAt_ = 0;
    bool failed_ = false;
};

}  // namespace wrenholt
