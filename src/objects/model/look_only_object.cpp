/*
 * Gives factory_base items a model folder of their own, and all others none.
 */
#include "objects/model/look_only_object.h"

namespace wrenholt {

std::string LookOnlyObject::model3dPath() const {
    const std::string name = ObjectBase::model3dName();
    if (is("factory_base")) return "factories/" + name + "/";
    return {};
}

}  // namespace wrenholt
