// A picture with fewer pixels than the window, for a machine whose processor must paint them all. What is
// drawn between begin() and end() is stretched over the window; what follows is sharp again.
#pragma once

#include "tessel/gfx/gl_name.h"
#include "tessel/math/vector.h"

namespace tessel {

class SmallerPicture {
public:
    // The size to draw in for a window of this size: its own if it has few pixels anyway.
    static Vec2 sizeFor(const Vec2& window);

    void begin(const Vec2& size);
    void end(const Vec2& window);

private:
    void make();

    Vec2 size_ = Vec2(0);
    GlName frame_;
    GlName colors_;
    GlName depths_;
};

}  // namespace tessel
