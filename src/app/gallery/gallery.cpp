#include "app/gallery/gallery.h"

#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

struct Page {
    std::string_view name;
    void (*show)();
};
constexpr Page pages[] = {
    {"showcase", showShowcase},     {"shaders", showShaders}, {"eases", showEases},
    {"animations", showAnimations}, {"texts", showTexts},     {"lists", showLists},
    {"popups", showPopUps},         {"models", showModels},   {"controls", showControls},
    {"estate", showEstate},         {"village", showVillage}, {"tooltips", showTooltips},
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
}

}  // namespace wrenholt
