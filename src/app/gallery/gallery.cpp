#include "app/gallery/gallery.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "display/tweens/wrenholt_animation_factory.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

struct Page {
    std::string_view name;
    void (*show)();
};
constexpr Page pages[] = {
    {"shaders", showShaders},
    {"eases", showEases},
    {"animations", showAnimations},
};

}  // namespace

Gallery::Gallery(std::string_view page) {
    const Page* found = std::ranges::find(pages, page, &Page::name);
    if (found == std::end(pages)) {
        std::string names;
        for (const Page& known : pages)
            names += fmt::format(" {}", known.name);
        throw tessel::ArgumentError("The pages of the gallery are" + names);
    }
    show_ = found->show;
    GameContext::framesListener = &onUpdate_;
    GameContext::eventManager = &GameEventManager::instance();
    api_.platform = &platform_;
    GameContext::apiManager = &api_;
    GameContext::resolutionProvider = &resolution_.emplace();
    GameContext::gameObjectProvider = &objects_;
    GameContext::animationFactory = &WrenholtAnimationFactory::instance();
}

Gallery::~Gallery() {
    endSingletons();
}

}  // namespace wrenholt
