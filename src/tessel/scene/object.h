// The tree of everything that is seen. An object has a name, a place, children and components; what it is
// comes from its components. A parent holds its children; everybody else keeps a Handle.
//
//     Object& cart = Object::make("cart");
//     cart.add<MeshRenderer>(mesh, material);
//     estate.addChild(cart);
//
// Names are lookup keys, compared byte by byte; they need not be unique. A destroyed object reads as gone
// at once and is neither drawn, hit nor updated; its memory goes at the end of the frame.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "tessel/scene/component.h"
#include "tessel/scene/transform.h"

namespace tessel {

class Object final : public Trackable, public std::enable_shared_from_this<Object> {
public:
    // At the root of the scene, active, not moved or turned.
    static Object& make(std::string name);
    // A template: outside the scene, only there to be copied. Lives as long as it is held.
    static std::shared_ptr<Object> makeTemplate(std::string name);
    ~Object();

    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    Transform& transform() { return transform_; }
    const Transform& transform() const { return transform_; }

    // ---- The tree ----
    Object* parent() const { return parent_; }
    size_t childCount() const { return children_.size(); }
    Object& child(size_t place) const { return *children_[place]; }
    std::vector<Handle<Object>> children() const;    // a list that outlives changes
    Object* findChild(std::string_view name) const;  // direct children only
    bool isBelow(const Object& other) const;         // the same object counts

    // Puts the child last; it keeps its local place. A child that is here already stays where it is.
    void addChild(Object& child);
    // To the root of the scene, where it keeps its place in the world.
    void detach();
    size_t place() const;  // among the siblings
    void setPlace(size_t place);
    void moveToLast() { setPlace(SIZE_MAX); }

    // ---- Life ----
    bool active() const { return active_; }
    bool activeInTree() const { return activeInTree_; }
    void setActive(bool active);
    // The whole tree below this object, at the scene's root. Meshes, pictures and materials are shared.
    Object& copy() const;
    void destroy();

    // ---- Components ----
    template <class T, class... Args>
    T& add(Args&&... args) {
        auto component = std::make_shared<T>(std::forward<Args>(args)...);
        addComponent(component);
        return *component;
    }
    template <class T>
    T* get() const {
        for (const auto& component : components_)
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    template <class T>
    T& getOrAdd() {
        T* found = get<T>();
        return found ? *found : add<T>();
    }
    // All components of a type on this object and below it, parents first.
    template <class T>
    std::vector<T*> getAllBelow() const {
        std::vector<T*> found;
        collect(found);
        return found;
    }
    std::span<const std::shared_ptr<Component>> components() const { return components_; }
    void remove(Component& component);
    // Calls the handler of this name on the components of this object.
    void call(std::string_view handler, std::string_view text);

private:
    friend class Scene;
    friend class Copies;

    explicit Object(std::string name) : name_(std::move(name)), transform_(*this) {}

    template <class T>
    void collect(std::vector<T*>& found) const {
        for (const auto& component : components_)
            if (auto* match = dynamic_cast<T*>(component.get())) found.push_back(match);
        for (const auto& child : children_)
            child->collect(found);
    }

    void addComponent(std::shared_ptr<Component> component);
    std::vector<std::shared_ptr<Object>>* siblings() const;  // null for the top of a template
    std::shared_ptr<Object> leaveTree();
    void setInScene(bool inScene);
    void updateActive();
    void updateActive(const std::shared_ptr<Component>& component);
    void markDestroyed();
    std::shared_ptr<Object> copyTree(Copies& copies) const;

    std::string name_;
    Object* parent_ = nullptr;
    Transform transform_;
    std::vector<std::shared_ptr<Object>> children_;
    std::vector<std::shared_ptr<Component>> components_;
    bool active_ = true;
    bool inScene_ = false;
    bool activeInTree_ = false;
};

// Which object and component of a copied tree stands for which one of the original.
class Copies {
public:
    // What lies outside the copied tree stands for itself.
    Object* of(const Object* original) const;
    template <class T>
    T* of(const T* original) const {
        auto found = components_.find(original);
        return found == components_.end() ? const_cast<T*>(original) : static_cast<T*>(found->second);
    }

private:
    friend class Object;

    std::unordered_map<const Object*, Object*> objects_;
    std::unordered_map<const Component*, Component*> components_;
};

}  // namespace tessel
