// The time that a level of doubles has left, as a bar and as a text. Both stand still with the level.
#pragma once

#include <optional>

#include "display/views/tessel_text_field_jx_object.h"
#include "ui/controls/progress_bar.h"

namespace wrenholt {

class DoublesTimer : public tessel::Trackable {
public:
    void attach(const Ref<IJXObject>& bar, const Ref<TesselTextFieldJXObject>& text);

    void run();
    void pause();
    void stop();

private:
    void show(int64_t seconds);

    std::optional<ProgressBar> bar_;
    Ref<TesselTextFieldJXObject> text_;
};

}  // namespace wrenholt
