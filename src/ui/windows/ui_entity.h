// The base of everything of the interface that owns one display object: panels, icons, the spinner. The
// object waits hidden until somebody adds and shows it, and goes with the entity.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class UIEntity : public tessel::Trackable {
public:
    // The display object is called the same with "Root" at the end.
    explicit UIEntity(const std::string& name);
    ~UIEntity() override { view_->destroy(); }
    UIEntity(const UIEntity&) = delete;
    UIEntity& operator=(const UIEntity&) = delete;

    const Ref<IJXObject>& view() const { return view_; }

protected:
    // For those whose display object is of a special kind.
    explicit UIEntity(const Ref<IJXObject>& view) : view_(view) { view_->setActive(false); }

private:
    Ref<IJXObject> view_;
};

}  // namespace wrenholt
