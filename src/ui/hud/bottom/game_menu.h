// The small menu that unfolds from the home bar: mail, unions, gifts, ratings, collections and games.
#pragma once

#include "ui/controls/count_badge.h"
#include "ui/windows/iparent_panel.h"

namespace wrenholt {

class GameMenu : public tessel::Trackable {
public:
    // The host has its layout by now. The buttons that unfold and fold it are the host's to set up.
    explicit GameMenu(IParentPanel& host);

    bool isOpen() const { return view_->active(); }
    void setOpen(bool open);
    bool has(const Ref<IJXObject>& button) const { return button->parent() == view_; }
    // On the letter, and on the button that hides it while the menu is folded.
    void showMailCount(int count) const {
        mailBadge_.show(count);
        openerMailBadge_.show(count);
    }

private:
    Ref<IJXObject> view_, opener_;
    CountBadge mailBadge_, openerMailBadge_;
};

}  // namespace wrenholt
