// The top panel's button for the chests, as the TimeRewardManager gets it. At first nothing of it is seen.
#pragma once

#include "core/resources/resource_paths.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "ui/controls/image_item.h"

namespace wrenholt {

// Looks up the parts of the button once, under one element, and hands them out for the manager to
// change directly. The references are const, so they keep pointing at the same objects, while the
// objects themselves can change.
class TimeRewardHudIconWrapper : public tessel::Trackable {
public:
    // The element must have the four named children, as the parts are looked up here and not
    // again.
    explicit TimeRewardHudIconWrapper(const Ref<IJXObject>& element)
        : Icon(element->getChild("reward_time_icon_anchor")),
          RedBadgeTimeReward(element->getChild("hud_red_badge_time_reward")),
          TimeReward(element->getChild("hud_time_reward_timer_text_back")),
          TimerText(element->getChild<TesselTextFieldJXObject>("hud_time_reward_timer_text")),
          element_(element) {
        setVisible(false);
        hideAll();
    }

    void setVisible(bool visible) const { element_->setActive(visible); }
    // Hides the badge and the timer's back but leaves the button as a whole alone; that is for
    // setVisible.
    void hideAll() const {
        RedBadgeTimeReward->setActive(false);
        TimeReward->setActive(false);
    }
    // The picture goes into the Icon anchor, at the size that the caller gives.
    void loadIcon(const std::string& name, const Size& size) {
        picture_.show(ResourcePaths::getItemBundleSpecificUrl(name), Icon, size);
    }

    const Ref<IJXObject> Icon, RedBadgeTimeReward, TimeReward;
    const Ref<TesselTextFieldJXObject> TimerText;

private:
    Ref<IJXObject> element_;
    ImageItem picture_;
};

}  // namespace wrenholt
