// A tool: what the pointer does on the estate. WorldUserActionManager holds the current one.
#pragma once

#include "tessel/base/handle.h"

namespace wrenholt {

class ObjectBase;

class UserActionBase : public tessel::Trackable {
public:
    // Whether the bottom panel shows a button that ends it.
    virtual bool needShowCancelMovie() const { return false; }
    // Whether two fingers zoom meanwhile.
    virtual bool allowMultiTouch() const { return true; }
    // It was replaced, and hears nothing any more.
    bool destroyed() const { return gone(); }
};

}  // namespace wrenholt
