// What is seen of a drop. It moves by itself, and ends its drop when it lands; destroyed before that, it
// leaves nothing behind. One whose picture can't be had goes its way unseen, so every drop lands.
#pragma once

#include <functional>

#include "economy/drops/drop_params.h"
#include "ui/controls/image_item.h"

namespace wrenholt {

class DropItem;
struct DropSeries;

class IDropIcon : public tessel::Trackable {
public:
    explicit IDropIcon(DropItem& drop);

    // Starts it. It never lands within this call.
    void init();
    // There are too many on the screen: it shall not linger.
    virtual void collect() {}

protected:
    // The picture has come, or never will.
    virtual void begin() = 0;
    // At once, if there is nothing to wait for.
    void after(float seconds, std::function<void()> action);
    static DropSeries& series();

    DropItem& drop_;
    DropParams& params_;
    ImageItem picture_;  // without a parent, until an icon gives it one
};

}  // namespace wrenholt
