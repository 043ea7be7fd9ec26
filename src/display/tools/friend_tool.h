// The everyday tool on the estates of others. A visitor walks about and looks at decorations, and at a
// neighbour's he may find hidden ones; he can do nothing to anything.
#pragma once

#include "display/tools/smart_tool.h"

namespace wrenholt {

class WrenholtUserFriendAction final : public WrenholtUserActionSmart {
public:
    bool enabled() const override { return !WrenholtUserActionSmart::enabled(); }
    bool isAllowedForAction(const ObjectBase&) const override { return false; }
    bool takesQuickTaps(const ObjectBase* obj) const override { return !obj; }

private:
    bool canSelectObjectOnOver(const ObjectBase& obj) const override;
    void onSceneClick(const Vec3& clickPos, ObjectBase* obj) override;
};

}  // namespace wrenholt
