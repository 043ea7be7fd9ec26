// Stands on the estate for an object whose class isn't built yet: it looks as it should, and can do nothing.
// TODO(objects/farm): the classes themselves; the last one to come takes this file away
#pragma once

#include "objects/model/object_base.h"

namespace wrenholt {

class LookOnlyObject final : public ObjectBase {
public:
    using ObjectBase::ObjectBase;

    std::string model3dPath() const override;

private:
    bool is(std::string_view superClass) const { return meta().superClass == superClass; }
};

}  // namespace wrenholt
