// Everything that is seen is a display object: windows, buttons, icons, the models on the estate, what flies
// over it. It is a component of the scene object that it shows, so the scene's tree is its tree, and with the
// scene object it is copied and destroyed.
//
//     Ref<IJXObject> buy = view->getChild("buyButton");
//     buy->setActive(canBuy);
//     buy->onMouseClick.add(this, &ShopWindow::buy);
//     view->addChild(icon);
//
// Everybody holds them as Ref, and may go on asking after they are destroyed. They are destroyed by destroy()
// only: one that was taken from its parent waits unseen until it is added somewhere.
//
// A kind of its own derives from that of the interface or of the estate. It finds what it works with in
// added(), which runs for new ones and for copies, and says in copy() what it is:
//
//     void Gauge::added() {
//         TesselUIJXObject::added();
//         image_ = &object().getOrAdd<tessel::Image>();
//     }
//
// Place, turn and scale count within the parent unless a name says otherwise; angles are in degrees, colours
// 0xRRGGBB. What a kind doesn't know does nothing there.
#pragma once

#include "core/data/geometry.h"
#include "display/objects/ref.h"
#include "tessel/base/event.h"

namespace wrenholt {

class AnimationPlayer;

class IJXObject : public tessel::Component {
public:
    IJXObject() = default;
    // A copy has no handlers.
    IJXObject(const IJXObject& other) : Component(other), mouseEnabled_(other.mouseEnabled_) {}

    // A new object of a kind: `IJXObject::make<TesselImageJXObject>("icon")`.
    template <class Kind, class... Args>
    static Ref<Kind> make(std::string name, Args&&... args) {
        return wrap<Kind>(tessel::Object::make(std::move(name)), std::forward<Args>(args)...);
    }
    // The same for a scene object that is there already, such as a loaded model.
    template <class Kind, class... Args>
    static Ref<Kind> wrap(tessel::Object& object, Args&&... args) {
        park(object);
        return object.add<Kind>(std::forward<Args>(args)...);
    }

    // ---- The tree ----
    const std::string& name() const { return object().name(); }
    void setName(std::string name) { object().setName(std::move(name)); }
    Ref<IJXObject> parent() const;
    std::vector<Ref<IJXObject>> children() const;
    // Puts the child last, so that it covers the others. One that is here already stays where it is. False
    // if there is nothing to add, or nothing left to add it to.
    bool addChild(const Ref<IJXObject>& child);
    // Puts it last in any case.
    bool addChildAtTop(const Ref<IJXObject>& child);
    void removeChild(const Ref<IJXObject>& child);
    void removeAllChilds();
    bool isContainsChild(const Ref<IJXObject>& child) const;

    // The first descendant of this name, each before what is below it. A missing one is logged.
    template <class Kind = IJXObject>
    Ref<Kind> getChild(std::string_view name) const {
        Ref<Kind> child = findChildByName(name).template as<Kind>();
        if (!child) logMissing(name, typeid(Kind));
        return child;
    }
    // The same for whoever doesn't count on it.
    Ref<IJXObject> findChildByName(std::string_view name) const;
    std::vector<Ref<IJXObject>> findAllChildsByName(std::string_view name) const;

    // ---- Life ----
    // With everything below it and without its handlers.
    Ref<IJXObject> clone() const;
    void destroy() { object().destroy(); }
    void delayDestroy(float seconds);

    // ---- Whether it is seen and takes the pointer ----
    virtual bool active() const { return activeInHierarchy(); }
    virtual void setActive(bool active) { setActiveInHierarchy(active); }
    // Of the scene object: without it nothing here is drawn, moved or updated.
    bool activeInHierarchy() const { return object().active(); }
    void setActiveInHierarchy(bool active) { object().setActive(active); }
    virtual float alpha() const { return 1; }
    virtual void setAlpha(float alpha) {}
    // False lets the pointer through to what lies behind.
    virtual bool enable() const { return true; }
    virtual void setEnable(bool enable) {}
    // False still stops the pointer, but tells nobody of it.
    bool mouseEnabled() const { return mouseEnabled_; }
    void setMouseEnabled(bool enabled) { mouseEnabled_ = enabled; }
    // A closed window stays where it is, but reads as if it had no parent.
    void hideAndUseVirtualNullParent() { setVirtualNullParent(true); }
    void showAndRemoveVirtualNullParent() { setVirtualNullParent(false); }

    // ---- Place ----
    float x() const { return getPosition().x; }
    float y() const { return getPosition().y; }
    float z() const { return getPosition().z; }
    void setX(float x) { setPosition(x, y(), z()); }
    void setY(float y) { setPosition(x(), y, z()); }
    void setZ(float z) { setPosition(x(), y(), z); }
    const Vec3& getPosition() const { return transform().position(); }
    void setPosition(const Vec3& position) { transform().setPosition(position); }
    void setPosition(float x, float y, float z = 0) { setPosition({x, y, z}); }
    Vec3 getWorldPosition() const { return transform().worldPosition(); }
    void setWorldPosition(const Vec3& position) { transform().setWorldPosition(position); }
    void setWorldPosition(float x, float y, float z = 0) { setWorldPosition({x, y, z}); }

    float rotationX() const { return getEulerRotation().x; }
    float rotationY() const { return getEulerRotation().y; }
    float rotationZ() const { return getEulerRotation().z; }
    void setRotationX(float angle) { setRotation(angle, rotationY(), rotationZ()); }
    void setRotationY(float angle) { setRotation(rotationX(), angle, rotationZ()); }
    void setRotationZ(float angle) { setRotation(rotationX(), rotationY(), angle); }
    const Vec3& getEulerRotation() const { return transform().rotation(); }
    void setRotation(const Vec3& angles) { transform().setRotation(angles); }
    void setRotation(float x, float y, float z) { setRotation({x, y, z}); }
    void setEulerWorldRotation(const Vec3& angles) { transform().setWorldRotation(angles); }
    void setEulerWorldRotation(float x, float y, float z) { setEulerWorldRotation({x, y, z}); }
    virtual void lookAt(const Vec3& worldPosition) {}

    float scaleX() const { return getScale().x; }
    float scaleY() const { return getScale().y; }
    float scaleZ() const { return getScale().z; }
    void setScaleX(float scale) { setScale(scale, scaleY(), scaleZ()); }
    void setScaleY(float scale) { setScale(scaleX(), scale, scaleZ()); }
    void setScaleZ(float scale) { setScale(scaleX(), scaleY(), scale); }
    const Vec3& getScale() const { return transform().scale(); }
    void setScale(const Vec3& scale) { transform().setScale(scale); }
    void setScale(float x, float y, float z) { setScale({x, y, z}); }

    virtual float width() const { return 0; }
    virtual float height() const { return 0; }
    virtual void setWidth(float width) {}
    virtual void setHeight(float height) {}
    float pivotX() const { return pivot().x; }
    float pivotY() const { return pivot().y; }
    void setPivotX(float x) { setPivot({x, pivotY()}); }
    void setPivotY(float y) { setPivot({pivotX(), y}); }
    virtual void setPivot(const Vec2& pivot) {}
    virtual void setAnchor(const Vec2& anchorMin, const Vec2& anchorMax) {}

    // Points of its own space in the world, and back. The world of the interface counts in pixels.
    virtual Vec3 localToGlobal(const Vec3& point) const { return transform().toWorld(point); }
    virtual Vec3 globalToLocal(const Vec3& point) const { return transform().toLocal(point); }
    // Where it is seen: in pixels from the lower left, and for the estate's objects from the centre.
    virtual Vec3 getScreenCoords() const { return getWorldPosition(); }
    virtual Vec3 getUIScreenCoords() const { return getWorldPosition(); }

    // ---- What only the estate's objects have ----
    // The place in the drawing order, here and below; see World3DLayers.
    virtual int getLayer() const { return 0; }
    virtual void setLayer(int layer) {}
    virtual void highlight(uint32_t color) {}
    virtual void clearHighlight() {}
    // Sways in the wind, from `rootTarget` upwards. `outOfSyncTimeshift` keeps neighbours from swaying alike.
    enum class Sway { once, always };
    virtual void shake(float strength, float duration, const Ref<IJXObject>& rootTarget,
                       float outOfSyncTimeshift = 0, Sway sway = Sway::once) {}
    // Squashes and stretches once.
    virtual void bounce(float strength, float duration, const Ref<IJXObject>& rootTarget) {}
    // What rays can hit, and the box around it in the world, as of the last recalculateBounds().
    virtual void initColliders() {}
    virtual void recalculateBounds() {}
    virtual Vec3 boundsMinSize() const { return Vec3(0); }
    virtual Vec3 boundsMaxSize() const { return Vec3(0); }
    virtual Vec3 boundsCenter() const { return Vec3(0); }
    virtual AnimationPlayer* animationPlayer() const { return nullptr; }

    // ---- What only the interface has ----
    // Colours everything here and below: tinted, or the whole shape in the colour alone.
    enum class ColorFilter { tint, shape };
    virtual void applyColorFilter(uint32_t color, ColorFilter filter = ColorFilter::tint) {}
    virtual void removeColorFilter() {}

    // ---- The pointer ----
    // An object catches the pointer from the first time that somebody listens.
    template <class... Args>
    class PointerEvent : public tessel::Event<Args...> {
    public:
        PointerEvent(IJXObject& object, void (IJXObject::*subscribe)())
            : object_(object), subscribe_(subscribe) {}

        template <class... Handler>
        tessel::HandlerToken add(Handler&&... handler) {
            (object_.*subscribe_)();
            return tessel::Event<Args...>::add(std::forward<Handler>(handler)...);
        }
        template <class... Handler>
        tessel::HandlerToken addOnce(Handler&&... handler) {
            (object_.*subscribe_)();
            return tessel::Event<Args...>::addOnce(std::forward<Handler>(handler)...);
        }

    private:
        IJXObject& object_;
        void (IJXObject::*subscribe_)();
    };
    // With the point in the object's own space.
    PointerEvent<IJXObject&, float, float> onMouseClick{*this, &IJXObject::subscribeToPointerEvents};
    PointerEvent<IJXObject&, float, float> onMouseDown{*this, &IJXObject::subscribeToPointerEvents};
    PointerEvent<IJXObject&, float, float> onMouseUp{*this, &IJXObject::subscribeToPointerEvents};
    PointerEvent<IJXObject&> onMouseOver{*this, &IJXObject::subscribeToPointerEvents};
    PointerEvent<IJXObject&> onMouseOut{*this, &IJXObject::subscribeToPointerEvents};
    PointerEvent<float> onScroll{*this, &IJXObject::subscribeToScrollEvents};  // positive towards the top

    std::shared_ptr<tessel::Component> copy() const override { return std::make_shared<IJXObject>(*this); }

protected:
    tessel::Transform& transform() const { return object().transform(); }
    virtual Vec2 pivot() const { return Vec2(0.5f); }
    // The scene object that children hang on: that of a scroll area moves.
    virtual tessel::Object& holder() const { return object(); }
    // Leaves the parent, but not its place in the world.
    virtual void detach() { object().detach(); }
    virtual void subscribeToPointerEvents() {}
    virtual void subscribeToScrollEvents() {}

private:
    static void park(tessel::Object& object);

    IJXObject* above() const;
    void setVirtualNullParent(bool hidden);
    void logMissing(std::string_view name, const std::type_info& kind) const;

    bool mouseEnabled_ = true;
    bool useVirtualNullParent_ = false;
};

}  // namespace wrenholt
