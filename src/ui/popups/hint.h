// What a hint says, and how it appears.
#pragma once

#include <functional>
#include <string>

#include "tessel/font/text_style.h"

namespace wrenholt {

using tessel::Align;

// A text, or a function that is asked for it whenever the hint comes up. An empty text shows nothing.
class HintText {
public:
    HintText(std::string text = {}) : get_([text = std::move(text)] { return text; }) {}
    HintText(const char* text) : HintText(std::string(text)) {}
    template <std::invocable Provider>
    HintText(Provider getText) : get_(std::move(getText)) {}

    std::string operator()() const { return get_ ? get_() : std::string(); }

private:
    std::function<std::string()> get_;
};

struct HintSettings {
    // Where it stands, seen from the pointer or the control: at one of the four corners, Top, Bottom, Left,
    // Right or Center.
    Align align = Align::UpperLeft;
    float showDelay = 0;      // in seconds; it never comes sooner than after a tenth of one
    bool autoUpdate = false;  // its texts are asked for again every second
};

}  // namespace wrenholt
