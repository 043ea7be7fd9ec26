// What all hints share: the views that aren't in use, of which there are never more than were once shown
// together, and which click pop-ups are open.
#pragma once

#include <memory>
#include <vector>

#include "core/startup/singleton.h"
#include "display/views/popup_view.h"

namespace wrenholt {

class ClickPopup;

class PopupsController : public Singleton<PopupsController> {
public:
    // A free view of this kind; the arguments are for a new one. It is hidden and has no parent.
    template <class View, class... Args>
    std::unique_ptr<PopupView> take(Args&&... args) {
        std::unique_ptr<PopupView> free = takeFree(typeid(View));
        return free ? std::move(free) : std::make_unique<View>(std::forward<Args>(args)...);
    }
    void keep(std::unique_ptr<PopupView> view);
    void clearCache() { popupsCache_.clear(); }

    // Hides the one of its class that was open before.
    void setActivePopup(ClickPopup& popup);
    // The player has clicked something, or pressed the estate: all hide but those of that very control.
    static void hideActive(const IJXObject* clicked = nullptr);

private:
    std::unique_ptr<PopupView> takeFree(const std::type_info& kind);

    std::vector<std::unique_ptr<PopupView>> popupsCache_;
    std::map<std::type_index, tessel::Handle<ClickPopup>> activePopups_;
};

}  // namespace wrenholt
