// Plays the game without a person: reads a file with a step a line and does what it says, through the same
// input that a hand would give. See optionsHelp() for the steps. When a step can't be done within its time,
// or the file ends, the program quits.
#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "tessel/base/handle.h"
#include "tessel/math/vector.h"

namespace wrenholt {

class Steps : public tessel::Trackable {
public:
    // Throws ArgumentError for a file or a line that it can't read. Needs a running engine.
    explicit Steps(const std::filesystem::path& file);

    bool failed() const { return failed_; }

private:
    // Called once a frame until it returns true.
    using Step = std::function<bool()>;
    using Place = std::function<std::optional<tessel::Vec2>()>;

    struct Line {
        std::string text;
        Step step;
    };

    static Step read(const std::string& line);
    static Step point(Place to);
    static Step press(Place from, Place to, double seconds);

    void frame();
    void fail();

    std::vector<Line> lines_;
    size_t current_ = 0;
    double started_ = 0;
    bool failed_ = false;
};

}  // namespace wrenholt
