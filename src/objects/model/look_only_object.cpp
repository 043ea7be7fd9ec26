#include "objects/model/look_only_object.h"

namespace wrenholt {
namespace {

// "lamp_2" gives "lamp".
std::string withoutNumber(const std::string& name) {
    for (size_t place = name.find('_'); place != name.npos; place = name.find('_', place + 1))
        if (place + 1 < name.size() && name[place + 1] >= '0' && name[place + 1] <= '9')
            return name.substr(0, place);
    return name;
}

}  // namespace

std::string LookOnlyObject::model3dPath() const {
    const std::string name = ObjectBase::model3dName();
    if (is("decor_object_base")) return "decor/" + withoutNumber(name) + "/";
    if (is("factory_base")) return "factories/" + name + "/";
    return {};
}

}  // namespace wrenholt
