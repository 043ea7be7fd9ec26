// The base of all tooltips that stand at an object of the estate. The object's GameObjectUI makes one to show
// it, and destroys it to hide it. In between it follows the object, and asks it again and again what to show:
//
//     class HoneyTooltip : public ObjectBaseTooltip {
//     public:
//         explicit HoneyTooltip(ObjectBase& hive) : ObjectBaseTooltip(hive, "HoneyTooltip", Layer::statics)
//         {}
//
//     private:
//         void initTooltipResources() override { jar_ = rootView()->getChild("Jar"); }
//         void onRefresh(bool isFirstShow) override { jar_->setActive(object().state() == FULL); }
//         void onResize(const Vec3& topAnchorPos) override { jar_->setPosition(topAnchorPos); }
//     };
//
// None of these is called before the layout is there. onRefresh() and whatever is told of a choice may
// destroy the tooltip, so nothing of it is touched after that.
#pragma once

#include "core/time/game_frame_timer.h"
#include "ui/windows/ui_entity.h"

namespace wrenholt {

class ObjectBase;
class UserActionBase;

class ObjectBaseTooltip : public UIEntity {
public:
    static constexpr float DEFAULT_TOOLTIP_UPDATE_DELAY = 0.4f;

    // For the tool that asks for it, if it is one.
    void show(const UserActionBase* userAction);
    bool isDisplayed() const { return view()->active(); }
    // It does so by itself from time to time.
    void refreshTooltip();
    // Bubbles come in crowds, and are built by turns. This one is needed now.
    void build();
    // False keeps it where it is.
    virtual bool onTryHide() const { return true; }
    // Every frame: puts the view at the object's foot, and tells onResize() of its top.
    virtual void alignView();

protected:
    // Those that offer actions cover those that only tell something.
    enum class Layer { statics, actions };
    // The layout is "windows/NAME.json".
    ObjectBaseTooltip(ObjectBase& object, const std::string& tooltipName, Layer layer);

    ObjectBase& object() const { return object_; }
    Vec3 getObjectBaseWorldPosition() const;
    // Whether a tool has shown it that is still in use.
    bool hasUserAction() const { return userAction_ && userAction_->there(); }
    // The loaded layout; null until it is there.
    const Ref<IJXObject>& rootView() const { return rootView_; }

    virtual void initTooltipResources() {}
    // The view is active by then, and may be put out of sight until the next time.
    virtual void onRefresh(bool isFirstShow) {}
    // The way from the object's foot to its top, in units of the interface.
    virtual void onResize(const Vec3& topAnchorPos) {}
    // For onResize(): steps aside where buttons of this size, standing on that top, would lie beside the
    // screen or under its top panel.
    void keepInSight(const Vec3& topAnchorPos, const Size& buttons);
    // By how much such buttons would reach under the panel.
    float reachUnderPanel(const Vec3& topAnchorPos, float height) const;

    // Calls what the tool gave, if there is such a thing and the tool is still in use. It works on copies and
    // keeps the object in memory, as the call may end all three.
    template <class Callback, class... Args>
    void tell(Callback callback, Args... args) const {
        if (!callback || (userAction_ && !userAction_->there())) return;
        const std::shared_ptr<ObjectBase> life = holdObject();
        callback(args...);
    }

private:
    void onLoadPopupView(const IJXObject& layout, const std::string& tooltipName);
    void restartTimer();
    std::shared_ptr<ObjectBase> holdObject() const;

    ObjectBase& object_;
    std::optional<tessel::Watch> userAction_;
    std::function<void()> build_;  // from when the layout is there until it is built
    Ref<IJXObject> rootView_;
    GameFrameTimer timerToRefresh_{DEFAULT_TOOLTIP_UPDATE_DELAY};
    bool firstShow_ = true;
};

}  // namespace wrenholt
