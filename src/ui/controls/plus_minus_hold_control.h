// A plus and a minus button. A press is one step; held, a button steps on, ever faster, for as long as it
// may. The number is its owner's:
//
//     stepper_.emplace(getChild("Stepper")).setupCallbacks([this] { return count_ < stock_; },
//                                                          [this] { return count_ > 0; },
//                                                          [this](int step) { setCount(count_ + step); });
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class PlusMinusHoldControl : public tessel::Trackable {
public:
    static constexpr float TIME_DELAY_TO_CHANGE_VALUE = 0.6f;  // before the first repeat
    static constexpr float TIME_REDUCE_VALUE = 0.05f;          // so much sooner comes each further one
    static constexpr std::string_view HIGHLIGHTER_NAME = "ActiveView";

    // The child of that name shows while its button is held.
    enum class HighlightOnDown { no, yes };

    // The looks for the times when a button can't be used may be missing; without the other two it throws
    // ArgumentError.
    PlusMinusHoldControl(const Ref<IJXObject>& plusActiveView, const Ref<IJXObject>& minusActiveView,
                         const Ref<IJXObject>& plusDisabledView, const Ref<IJXObject>& minusDisabledView,
                         HighlightOnDown highlight = HighlightOnDown::no);
    // Of the part "stepper", whose number is its "TextQuantity".
    explicit PlusMinusHoldControl(const Ref<IJXObject>& stepper);

    // Whether plus and minus may be used, and what a step of +1 or -1 does.
    void setupCallbacks(std::function<bool()> checkPlusActive, std::function<bool()> checkMinusActive,
                        std::function<void(int step)> onChangeValue);
    // Asks both again.
    void onRefresh();

    bool plusActive() const { return plus_.active; }
    bool minusActive() const { return minus_.active; }
    void setPlusActive(bool active) { plus_.setActive(active); }
    void setMinusActive(bool active) { minus_.setActive(active); }
    float reduceDelayTime() const { return clickedTimes_ * TIME_REDUCE_VALUE; }

private:
    struct Button {
        int step;
        Ref<IJXObject> activeView, disabledView, highlighter = {};
        std::function<bool()> check = {};
        bool active = true;

        void setActive(bool usable);
    };

    void press(Button& button);
    void step();
    void onEnterFrame(float frameTime);
    void release();

    Button plus_, minus_;
    std::function<void(int)> onChangeValueCallback_;
    Button* held_ = nullptr;
    float spendTime_ = 0;  // since the last step
    int clickedTimes_ = 0;
};

}  // namespace wrenholt
