/*
 * Sets up a hidden root at once and fills it when the layout has been loaded. The derived class
 * then finds its parts in initResources, where the loaded view is already on the root. From there
 * wrapAround can size the texts and the background, which has to be set first.
 */
#include "display/views/popup_view.h"

#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/objects/tessel_game_object_provider.h"
#include "ui/windows/gui_build_manager.h"

namespace wrenholt {

PopupView::PopupView(const std::string& rootName, const std::string& viewName, const std::string& layoutFile)
    : view_(GameContext::gameObjectProvider->createUIEmpty(rootName)) {
    view_->setActive(false);
    view_->setEnable(false);
    // The callback is bound to this object's life, so a layout that arrives after the pop-up is
    // gone doesn't touch it.
    GuiBuildManager::instance().loadGuiView(viewName, ResourcePaths::getGuiUrl(layoutFile),
                                            whileAlive(this, [this](const Ref<IJXObject>& loaded) {
                                                loadedView_ = loaded;
                                                view_->addChild(loaded);
                                                initResources();
                                            }));
}

PopupView::~PopupView() {
    if (view_) view_->destroy();
}

void PopupView::wrapAround(std::initializer_list<Paragraph> paragraphs, float maxWidth,
                           const tessel::Vec4& padding) {
    const auto& [left, bottom, right, top] = std::tie(padding.x, padding.y, padding.z, padding.w);
    constexpr float gap = 6;
    const float room = maxWidth - left - right;
    // Starts one gap below zero because each paragraph adds one: heights of 20 and 30 give 56,
    // with a single gap between them.
    float width = 0, height = -gap;
    for (const auto& [field, text, minSize] : paragraphs) {
        // The width first: some languages break their lines as they are written.
        field->setWidth(room);
        field->setText(text);
        // Only the text is held to the room. A larger minimum width wins, even beyond maxWidth.
        width = std::max({width, minSize.x, std::min(std::ceil(field->boundsMaxSize().x), room)});
    }
    for (const auto& [field, text, minSize] : paragraphs) {
        // Heights are measured only now, since the final width decides where lines break.
        field->setWidth(width);
        field->setHeight(std::max(field->boundsMaxSize().y, minSize.y));
        height += field->height() + gap;
    }
    backView_->setWidth(width + left + right);
    backView_->setHeight(height + top + bottom);
    // Places count from the middle of the background.
    float end = backView_->height() / 2 - top;
    for (const auto& [field, text, minSize] : paragraphs) {
        // Uneven padding shifts the texts sideways: 20 left and 10 right move them by 5.
        field->setPosition((left - right) / 2, end - field->height() / 2);
        end -= field->height() + gap;
    }
}

}  // namespace wrenholt
