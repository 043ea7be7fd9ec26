// A picture on the canvas whose parts are moved by clips. The one that was loaded is there to be cloned.
#pragma once

#include <deque>

#include "display/objects/tessel_ui_jx_object.h"
#include "tessel/base/routine.h"
#include "tessel/scene/clips.h"

namespace wrenholt {

class TesselAnimatedImageJXObject final : public TesselUIJXObject {
public:
    TesselAnimatedImageJXObject() = default;
    // A copy stands still.
    TesselAnimatedImageJXObject(const TesselAnimatedImageJXObject& other) : TesselUIJXObject(other) {}

    enum class Loop { no, yes };
    enum class Begin { afterOthers, atOnce };
    // After the others means: when the last one has ended, or a round of it, and so many seconds later.
    void playAnimation(const std::string& animationName, float delay = 0, Loop loop = Loop::no,
                       Begin begin = Begin::atOnce);
    void stopAnimation();

    std::shared_ptr<Component> copy() const override {
        return std::make_shared<TesselAnimatedImageJXObject>(*this);
    }

protected:
    void added() override;

private:
    struct Entry {
        std::string name;
        float delay;
        Loop loop;
    };
    tessel::Routine playEntries(int run);

    tessel::ClipPlayer* clips_ = nullptr;
    std::deque<Entry> entries_;  // the first one plays
    int run_ = 0;                // how often it was stopped
};

}  // namespace wrenholt
