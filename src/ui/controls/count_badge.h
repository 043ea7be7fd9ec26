// A red dot with a number, which is seen only while there is something to count:
//
//     mailBadge_ = {getChild("MailNotificationPanel"), "MailNotificationText"};   // {"use": "badge"}
//     mailBadge_.show(letters.size());
#pragma once

#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

class CountBadge {
public:
    CountBadge() = default;
    CountBadge(const Ref<IJXObject>& view, std::string_view textName)
        : view_(view), text_(view->getChild<TesselTextFieldJXObject>(textName)) {
        view_->setActive(false);
    }

    void show(int64_t count) const {
        text_->setText(std::to_string(count));
        view_->setActive(count > 0);
    }

private:
    Ref<IJXObject> view_;
    Ref<TesselTextFieldJXObject> text_;
};

}  // namespace wrenholt
