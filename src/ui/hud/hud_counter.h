// A number of the top panel beside its icon, and the bar that some have. Both move softly to what they are
// told; the first value stands at once.
#pragma once

#include <optional>

#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

// It grows a little for a moment, as something has come to it.
void bounceTween(const Ref<IJXObject>& view);

class HudCounter {
public:
    HudCounter() = default;
    HudCounter(const Ref<IJXObject>& icon, const Ref<TesselTextFieldJXObject>& text)
        : icon_(icon), text_(text) {}

    std::optional<int64_t> value() const { return value_; }
    // Takes the new value: the difference floats under the icon, which bounces for a gain. The text is left
    // to the two below. Gives the value before.
    enum class Difference { shown, left };
    std::optional<int64_t> change(int64_t value, Difference difference);
    void bounce() const { bounceTween(icon_); }
    // The next value is a first one again.
    void reset();

    void write(const std::string& text);
    // "{0}" in the format is the number. Without a start there is nothing to count.
    void count(std::optional<int64_t> start, int64_t end, const std::string& format = "{0}");

private:
    void showDifference(int64_t old, int64_t value);

    Ref<IJXObject> icon_;
    Ref<TesselTextFieldJXObject> text_;
    std::optional<int64_t> value_;
    Ref<IJXObject> difference_;  // the last one, while it floats
    int64_t differenceFrom_ = 0;
};

class HudBar {
public:
    HudBar() = default;
    // It is full at the width that it has now.
    explicit HudBar(const Ref<IJXObject>& filling) : filling_(filling), fullWidth_(filling->width()) {}

    void fill(double share);

private:
    Ref<IJXObject> filling_;
    float fullWidth_ = 0;
    bool isShown_ = false;
};

}  // namespace wrenholt
