#include "display/objects/ijx_object.h"

#include "core/data/log.h"
#include "core/time/timer_helper.h"
#include "tessel/base/type_name.h"

namespace wrenholt {

using tessel::Object;

// ---- The tree ----

// What hangs nowhere hangs below this, unseen.
void IJXObject::park(Object& object) {
    static tessel::Handle<Object> parking;
    if (!parking) {
        parking = Object::make("parking");
        parking->setActive(false);
    }
    parking->addChild(object);
}

IJXObject* IJXObject::above() const {
    for (const Object* above = object().parent(); above; above = above->parent())
        if (auto* found = above->get<IJXObject>()) return found;
    return nullptr;
}

Ref<IJXObject> IJXObject::parent() const {
    return useVirtualNullParent_ ? nullptr : above();
}

std::vector<Ref<IJXObject>> IJXObject::children() const {
    std::vector<Ref<IJXObject>> children;
    for (size_t i = 0; i < holder().childCount(); i++)
        if (auto* child = holder().child(i).get<IJXObject>()) children.emplace_back(child);
    return children;
}

bool IJXObject::addChild(const Ref<IJXObject>& child) {
    if (!child || gone()) return false;
    if (child != this && !isContainsChild(child)) holder().addChild(child->object());
    return true;
}

bool IJXObject::addChildAtTop(const Ref<IJXObject>& child) {
    if (!addChild(child)) return false;
    if (child != this) child->object().moveToLast();
    return true;
}

void IJXObject::removeChild(const Ref<IJXObject>& child) {
    if (!isContainsChild(child)) return;
    child->detach();
    park(child->object());
}

void IJXObject::removeAllChilds() {
    for (const Ref<IJXObject>& child : children())
        removeChild(child);
}

bool IJXObject::isContainsChild(const Ref<IJXObject>& child) const {
    return child && child->above() == this;
}

Ref<IJXObject> IJXObject::findChildByName(std::string_view name) const {
    for (const Ref<IJXObject>& child : children()) {
        if (child->name() == name) return child;
        if (Ref<IJXObject> found = child->findChildByName(name)) return found;
    }
    return nullptr;
}

std::vector<Ref<IJXObject>> IJXObject::findAllChildsByName(std::string_view name) const {
    std::vector<Ref<IJXObject>> found;
    for (const Ref<IJXObject>& child : children()) {
        if (child->name() == name) found.push_back(child);
        std::ranges::copy(child->findAllChildsByName(name), std::back_inserter(found));
    }
    return found;
}

void IJXObject::logMissing(std::string_view name, const std::type_info& kind) const {
    Log::e(fmt::format("Unable to find child with name '{}' and type '{}' for parent '{}'.", name,
                       tessel::typeName(kind), this->name()));
}

// ---- Life ----

Ref<IJXObject> IJXObject::clone() const {
    if (gone()) return nullptr;
    Object& copy = object().copy();
    park(copy);
    return copy.get<IJXObject>();
}

void IJXObject::delayDestroy(float seconds) {
    TimerHelper::setTimeout(tessel::whileAlive(this, [this] { destroy(); }), seconds);
}

void IJXObject::setVirtualNullParent(bool hidden) {
    setActive(!hidden);
    setActiveInHierarchy(!hidden);
    useVirtualNullParent_ = hidden;
}

}  // namespace wrenholt
