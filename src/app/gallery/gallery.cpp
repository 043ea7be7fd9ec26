/*
 * Finds a page of the gallery by name in one table and decides how much of the game has to start
 * before it is shown. A page that stands alone is shown at once, in place of the usual start. A
 * page on the estate is hung on the event of loaded user data, and then the usual start runs.
 */
#include "app/gallery/gallery.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

struct Page {
    std::string_view name;
    void (*show)();
    enum { alone, onEstate } place = alone;
};
constexpr Page pages[] = {
    {"showcase", showShowcase},
    {"shaders", showShaders},
    {"effects", showEffects},
    {"eases", showEases},
    {"animations", showAnimations},
    {"animated-pictures", showAnimatedPictures},
    {"texts", showTexts},
    {"lists", showLists, Page::onEstate},
    {"popups", showPopUps},
    {"models", showModels},
    {"controls", showControls},
    {"tooltips", showTooltips, Page::onEstate},
    {"dialogs", showDialogs, Page::onEstate},
    {"adverts", showAdverts, Page::onEstate},
    {"home-bar", showHomeBar, Page::onEstate},
    {"friend-bar", showFriendBar, Page::onEstate},
    {"location-bar", showLocationBar, Page::onEstate},
    {"panels", showPanels, Page::onEstate},
};

const Page& pageOf(std::string_view page) {
    const Page* found = std::ranges::find(pages, page, &Page::name);
    if (found == std::end(pages)) {
        std::string names;
        for (const Page& known : pages)
            names += fmt::format(" {}", known.name);
        throw tessel::ArgumentError("The pages of the gallery are" + names);
    }
    return *found;
}

}  // namespace

// An unknown name throws here, before anything has started. What is kept is the name from the
// table, so the later lookup in startGame() finds it.
Gallery::Gallery(std::string_view page) : page_(pageOf(page).name) {}

bool Gallery::needsServer(std::string_view page) {
    return pageOf(page).place == Page::onEstate;
}

void Gallery::startGame() {
    const Page& page = pageOf(page_);
    if (page.place == Page::alone) return page.show();
    // Added before the start, so that the event cannot pass before the page listens for it.
    GameContext::eventManager->onGetUserDataLoadUpdate.addOnce(nullptr, page.show);
    WrenholtLoader::startGame();
}

}  // namespace wrenholt
