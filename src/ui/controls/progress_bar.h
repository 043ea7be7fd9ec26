// A bar without words that shows where a value lies in its range, from 0 to 100 unless that is set. It grows
// from the left edge of its background:
//
//     timer_.emplace(getChild("Timer")).setRange(0, seconds);   // {"use": "range bar"}
//     timer_->setProgress(secondsLeft);
//
// What makes no bar throws ArgumentError and changes nothing.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class ProgressBar {
public:
    static constexpr std::string_view DEFAULT_BACKGROUND_VIEW_NAME = "Background";
    static constexpr std::string_view DEFAULT_PROGRESSBAR_VIEW_NAME = "ProgressBar";

    explicit ProgressBar(const Ref<IJXObject>& progressBarContainer,
                         std::string_view progressBarViewId = DEFAULT_PROGRESSBAR_VIEW_NAME,
                         std::string_view backgroundViewId = DEFAULT_BACKGROUND_VIEW_NAME);

    // It stays as full as it is.
    void setRange(int64_t minValue, int64_t maxValue);
    void setProgress(int64_t value);
    // What stays free at either end, from the next progress on.
    void setBorders(int64_t borderSize);

    const Ref<IJXObject>& view() const { return view_; }
    bool active() const { return view_->active(); }
    void setActive(bool active) { view_->setActive(active); }

private:
    Ref<IJXObject> view_, backgroundView_, progressBarView_;
    int64_t minValue_ = 0, maxValue_ = 100, currentValue_ = 0, borderSize_ = 0;
};

}  // namespace wrenholt
