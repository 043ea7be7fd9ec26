#include "display/world/object_connections.h"

#include "objects/model/object_base.h"

namespace wrenholt {
namespace {

using Names = std::vector<std::string>;

bool contains(const Names& names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
}

bool isNamedBy(const ObjectBase& obj, const Names& names) {
    return contains(names, obj.itemName()) ||
           std::ranges::any_of(obj.taskTagsAsList(),
                               [&](const std::string& tag) { return contains(names, tag); });
}

bool isSameItem(const ObjectBase& one, const ObjectBase& other) {
    return one.itemName() == other.itemName();
}

bool isTwin(const ObjectBase& one, const ObjectBase& other) {
    return isSameItem(one, other) && one.getPosition2D() == other.getPosition2D() && one.z() == other.z() &&
           one.fieldWidth() == other.fieldWidth() && one.fieldHeight() == other.fieldHeight();
}

}  // namespace

bool isConnectingWith(const ObjectBase& standing, const ObjectBase& obj) {
    const Names& refused = standing.meta().notConnectingWith;
    if (isNamedBy(obj, refused)) return false;
    if (contains(refused, "self") && isSameItem(standing, obj)) return false;

    const Names& accepted = standing.meta().connectingWith;
    if (isTwin(standing, obj)) return false;
    if (isNamedBy(obj, accepted)) return true;
    return contains(accepted, "self") ? isSameItem(standing, obj) : contains(accepted, "all");
}

}  // namespace wrenholt
