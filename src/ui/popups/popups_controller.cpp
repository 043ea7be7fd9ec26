/*
 * Lends views to the hints and takes them back, and remembers for each class the click pop-up that
 * was opened last.
 */
#include "ui/popups/popups_controller.h"

#include "ui/popups/click_popups.h"

namespace wrenholt {

std::unique_ptr<PopupView> PopupsController::takeFree(const std::type_info& kind) {
    const auto free = std::ranges::find_if(popupsCache_, [&](const std::unique_ptr<PopupView>& kept) {
        const PopupView& view = *kept;
        // The exact class must match, as fill() casts the view to it without a check.
        return typeid(view) == kind;
    });
    if (free == popupsCache_.end()) return nullptr;
    std::unique_ptr<PopupView> view = std::move(*free);
    popupsCache_.erase(free);
    return view;
}

void PopupsController::keep(std::unique_ptr<PopupView> view) {
    const Ref<IJXObject>& root = view->view();
    if (!root) return;  // it went with its layer
    // onUpdate() leaves this alone during the delay, so a view kept active would be seen too
    // early.
    root->setActive(false);
    root->parent()->removeChild(root);
    popupsCache_.push_back(std::move(view));
}

void PopupsController::setActivePopup(ClickPopup& popup) {
    // typeid gives the class of the object itself, so an ItemPopupText and a UIPopupText have
    // separate entries and can both be open.
    const auto former = std::exchange(activePopups_[typeid(popup)], &popup);
    if (former && former.get() != &popup) former->hide();
}

void PopupsController::hideActive(const IJXObject* clicked) {
    if (!exists()) return;
    for (const auto& [kind, popup] : instance().activePopups_)
        if (popup && popup->control().get() != clicked) popup->hide();
}

}  // namespace wrenholt
