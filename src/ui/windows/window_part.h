// A part of a window that is shown and hidden as a whole: the page of a tab, the look of a state. It goes by
// its window: its hooks are called when the window comes, is refreshed and goes, while the part is one that
// is shown.
//
//     class GiftsPage : public WindowPart {
//         using WindowPart::WindowPart;
//         void initResources() override { ... }  // find the elements
//         void onRefresh() override { ... }
//     };
//
//     gifts_.emplace(*this, getChild("GiftsPage")).init();   // in the window's initWindowResources()
//     gifts_->setActive(tab == "gifts");
//
// It is a member of its window. One with data of its own has a method that takes them and calls refresh().
#pragma once

#include "ui/windows/iparent_panel.h"

namespace wrenholt {

class UIWindow;

class WindowPart : public tessel::Trackable, public IParentPanel {
public:
    WindowPart(UIWindow& parent, const Ref<IJXObject>& movie);
    // Once, after it was made.
    void init();

    UIWindow& parent() const { return parent_; }
    const Ref<IJXObject>& movie() const { return movie_; }
    Ref<IJXObject> resourceView() const override { return movie_; }

    bool isActive() const override { return movie_ && movie_->active(); }
    void setActive(bool active);
    void refresh() { onRefresh(); }
    // Its tab was chosen.
    virtual void onSelect() {}
    // The screen has another size. Only full-screen windows whose pages have something at its edges tell
    // them.
    virtual void alignPosition() {}

protected:
    virtual void initResources() {}
    virtual void onAddToScene() {}
    virtual void onShowAndCompleteAnimation() {}
    virtual void onRefresh() {}
    virtual void onRemoveFromScene() {}
    // False for a part that its window refreshes itself.
    virtual bool needSubscribeForParentRefresh() const { return true; }

private:
    void addToScene();
    void removeFromScene();

    UIWindow& parent_;
    Ref<IJXObject> movie_;
    bool onScene_ = false;
};

}  // namespace wrenholt
