// A short text that rises from its place and fades. UIContext::showNotification() finds the place by itself.
#pragma once

#include <string>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class PopupNotifications {
public:
    // Whether the same text is shown again while it is still to be seen.
    enum class Repeated { shown, left };

    // The place is one of the parent's. The colour is that of the edge around the letters; 0 is the usual
    // one. It ends early with its view.
    static Ref<IJXObject> CreateAndShow(const std::string& text, const Vec2& place,
                                        const Ref<IJXObject>& parent, uint32_t color = 0xff0000,
                                        float seconds = 2, Repeated repeated = Repeated::shown);
};

}  // namespace wrenholt
