/*
 * Holds the tree of objects, their components and the hooks that tell components what happens. A
 * parent or the scene's roots own an object, while parent_ is a plain pointer back. Changes to the
 * tree first put the lists, parent_ and inScene_ in order and call updateActive() last, because
 * that runs hooks, which may change the tree again. Destroyed objects and removed components are
 * handed to the running scene, so that code still at work in them doesn't lose them.
 */
#include "tessel/scene/object.h"

#include <cassert>

#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/scene/scene.h"

namespace tessel {
namespace {

// Reaches every entry, though each visit may add, remove and move others.
template <class T, class Visit>
void visitAll(const std::vector<std::shared_ptr<T>>& list, Visit visit) {
    for (size_t i = 0; i < list.size();) {
        const std::shared_ptr<T> entry = list[i];
        visit(entry);
        // When B leaves [A, B, C] during its visit, C slides into its place, so the index has to
        // stay. The copied pointer keeps B alive until its visit is over.
        if (i < list.size() && list[i] == entry) i++;
    }
}

}  // namespace

Object& Object::make(std::string name) {
    std::shared_ptr<Object> object = makeTemplate(std::move(name));
    Scene::instance().roots_.push_back(object);
    object->setInScene(true);
    object->updateActive();
    return *object;
}

std::shared_ptr<Object> Object::makeTemplate(std::string name) {
    return std::shared_ptr<Object>(new Object(std::move(name)));
}

Object::~Object() {
    // Somebody else may still hold a child, whose pointer to its parent would dangle.
    for (const auto& child : children_)
        child->parent_ = nullptr;
}

// ---- The tree ----

std::vector<Handle<Object>> Object::children() const {
    return {children_.begin(), children_.end()};
}

Object* Object::findChild(std::string_view name) const {
    for (const auto& child : children_)
        if (child->name_ == name) return child.get();
    return nullptr;
}

// An object counts as below itself, which lets addChild() refuse that case too.
bool Object::isBelow(const Object& other) const {
    return this == &other || (parent_ && parent_->isBelow(other));
}

std::vector<std::shared_ptr<Object>>* Object::siblings() const {
    if (parent_) return &parent_->children_;
    // The top of a template has no siblings: it is neither below a parent nor among the roots.
    return inScene_ ? &Scene::instance().roots_ : nullptr;
}

std::shared_ptr<Object> Object::leaveTree() {
    // The list may hold the last reference, so this one has to exist before the erasing.
    std::shared_ptr<Object> self = shared_from_this();
    if (auto* list = siblings()) {
        // Most leave soon after they have come, and thousands may stand before them.
        const auto place = std::find(list->rbegin(), list->rend(), self);
        // The base of a reverse iterator lies one behind its element, hence the step.
        if (place != list->rend()) list->erase(std::next(place).base());
    }
    if (parent_) parent_->transform_.touchContent();
    parent_ = nullptr;
    return self;
}

void Object::addChild(Object& child) {
    if (child.parent_ == this || gone() || child.gone()) return;
    if (isBelow(child)) throw ArgumentError("An object can't hang below itself: " + child.name_);
    // leaveTree() finds the old list through parent_ and inScene_, so both may change only after
    // it. Unlike detach(), this doesn't restore the matrix that the child had before.
    children_.push_back(child.leaveTree());
    child.parent_ = this;
    child.setInScene(inScene_);
    child.transform_.touch();
    transform_.touchContent();
    child.updateActive();
}

void Object::detach() {
    if (!parent_ || gone()) return;
    // Has to be read while the parent still counts. It is set again below, so the object stays
    // where it was in the world.
    const Mat4 place = transform_.matrix();
    Scene::instance().roots_.push_back(leaveTree());
    setInScene(true);
    transform_.setMatrix(place);
    updateActive();
}

size_t Object::place() const {
    auto* list = siblings();
    if (!list) return 0;
    return std::ranges::find(*list, this, &std::shared_ptr<Object>::get) - list->begin();
}

void Object::setPlace(size_t place) {
    auto* list = siblings();
    if (!list) return;
    const size_t from = this->place(), to = std::min(place, list->size() - 1);
    auto at = [list](size_t i) { return list->begin() + i; };
    // Those in between move up by one: in [A, B, C, D], A sent to place 2 gives [B, C, A, D]. The
    // other way, D sent to place 1 gives [A, D, B, C].
    if (from < to) std::rotate(at(from), at(from + 1), at(to + 1));
    if (from > to) std::rotate(at(to), at(from), at(from + 1));
}

// ---- Life ----

void Object::setInScene(bool inScene) {
    // A whole subtree shares one value, so nothing below can differ either. This calls no hooks;
    // updateActive() has to follow.
    if (inScene_ == inScene) return;
    inScene_ = inScene;
    for (const auto& child : children_)
        child->setInScene(inScene);
}

void Object::setActive(bool active) {
    active_ = active;
    updateActive();
}

void Object::updateActive() {
    const bool active = active_ && inScene_ && !gone() && (!parent_ || parent_->activeInTree_);
    // Children depend only on their own flags and on this result, so without a change here the
    // walk can end.
    if (active == activeInTree_) return;
    activeInTree_ = active;
    visitAll(components_, [this](const auto& component) { updateActive(component); });
    visitAll(children_, [](const auto& child) { child->updateActive(); });
}

void Object::updateActive(const std::shared_ptr<Component>& component) {
    const bool active = activeInTree_ && !component->gone();
    if (component->active_ == active) return;
    // Set before the hook, so that a hook which switches the object again isn't told the same
    // thing twice.
    component->active_ = active;
    if (!active) return component->disabled();
    // A component is listed the first time it becomes active, and listed_ keeps it from being
    // entered again when it is switched off and on.
    if (component->steps_ != Steps::none && !component->listed_) {
        component->listed_ = true;
        Scene::instance().listed_.push_back(component);
    }
    component->enabled();
}

void Object::destroy() {
    if (gone()) return;
    // Keeps the object alive through its own end. If no scene is running to take it over, this
    // reference ends with the call.
    std::shared_ptr<Object> self = leaveTree();
    markDestroyed();
    if (Scene::running()) Scene::instance().destroyedObjects_.push_back(std::move(self));
}

void Object::markDestroyed() {
    markGone();
    // Makes updateActive() below call disabled() on each component that was active, ahead of its
    // destroyed().
    activeInTree_ = false;
    visitAll(components_, [this](const auto& component) {
        component->markGone();
        try {
            updateActive(component);
            component->destroyed();
        } catch (...) {
            // The others must still hear of their end.
            logException("A component of '" + name_ + "' failed while it was destroyed");
        }
    });
    visitAll(children_, [](const auto& child) {
        if (!child->gone()) child->markDestroyed();
    });
}

Object& Object::copy() const {
    Copies copies;
    std::shared_ptr<Object> copy = copyTree(copies);
    // Only now are all pairs of original and copy known. The copy enters the scene afterwards, so
    // enabled() finds references that already point to the right objects.
    for (Component* component : copy->getAllBelow<Component>())
        component->copied(copies);
    Scene::instance().roots_.push_back(copy);
    copy->setInScene(true);
    copy->updateActive();
    return *copy;
}

std::shared_ptr<Object> Object::copyTree(Copies& copies) const {
    std::shared_ptr<Object> copy = makeTemplate(name_);
    copy->active_ = active_;
    copy->transform_.setPlace(transform_);
    copies.objects_[this] = copy.get();
    for (const auto& component : components_) {
        std::shared_ptr<Component> twin = component->copy();
        assert(typeid(*twin) == typeid(*component) && "the class lacks a copy() of its own");
        copies.components_[component.get()] = twin.get();
        twin->object_ = copy.get();
        copy->components_.push_back(std::move(twin));
    }
    // Only now, so that none adds anew what another needs and has copied.
    for (size_t i = 0; i < copy->components_.size(); i++)
        copy->components_[i]->added();
    // Children come after added(), so that hook can't count on them yet; copied() can. They are
    // hung in directly, as nothing outside the scene has to be switched on.
    for (const auto& child : children_) {
        std::shared_ptr<Object> twin = child->copyTree(copies);
        twin->parent_ = copy.get();
        copy->children_.push_back(std::move(twin));
    }
    return copy;
}

Object* Copies::of(const Object* original) const {
    auto found = objects_.find(original);
    // What lies outside the copied tree stands for itself, so a reference to it stays as it was.
    return found == objects_.end() ? const_cast<Object*>(original) : found->second;
}

// ---- Components ----

void Object::addComponent(std::shared_ptr<Component> component) {
    component->object_ = this;
    // In the list before added() is called, so the hook can already find it there. enabled() comes
    // after that, if the object is active.
    components_.push_back(component);
    component->added();
    updateActive(component);
}

void Object::remove(Component& component) {
    auto found = std::ranges::find(components_, &component, &std::shared_ptr<Component>::get);
    // Another object's component, or one that is already gone, is left alone.
    if (found == components_.end() || component.gone()) return;
    std::shared_ptr<Component> held = std::move(*found);
    components_.erase(found);
    // Being gone makes updateActive() call disabled() although the object itself stays active.
    held->markGone();
    updateActive(held);
    held->destroyed();
    // A component may remove itself from within one of its own methods, which still has to return.
    if (Scene::running()) Scene::instance().removedComponents_.push_back(std::move(held));
}

void Object::call(std::string_view handler, std::string_view text) {
    // Handlers may add and remove components meanwhile.
    visitAll(components_, [&](const auto& component) { component->called(handler, text); });
}

}  // namespace tessel
