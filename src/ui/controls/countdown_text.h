// The time that is left of something, written anew every second. It is a member of whoever shows it:
//
//     sale_.attach(getChild("SaleTimer"));   // in the layout: {"use": "timer"}
//     sale_.start([] { return PaymentsSetManager::instance().getTimeToFinishSale(); });
//
// It is seen only while there is time left, and stops by itself. As it asks each time, it never falls behind.
#pragma once

#include <functional>

#include "core/data/date.h"
#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

class CountdownText : public tessel::Trackable {
public:
    using SecondsLeft = std::function<int64_t()>;

    // The view has the text as its child.
    void attach(const Ref<IJXObject>& view, std::string_view textName = "TimerText");
    // Takes the place of what it counted before.
    void start(SecondsLeft secondsLeft, DateFormattedTimeType format = DateFormattedTimeType::DEFAULT);
    void stop();

private:
    void tick();

    Ref<IJXObject> view_;
    Ref<TesselTextFieldJXObject> text_;
    SecondsLeft secondsLeft_;
    DateFormattedTimeType format_ = DateFormattedTimeType::DEFAULT;
};

}  // namespace wrenholt
