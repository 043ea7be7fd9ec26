#include "platform/settings/windows/credits_window.h"

#include "core/config/static_config.h"
#include "core/localization/language_helper.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/objects/tessel_game_object_provider.h"
#include "platform/settings/credits_manager.h"
#include "tessel/font/markup.h"

namespace wrenholt {

namespace {

TextFormat creditsFormat(int size, const std::string& font) {
    return {size, LanguageHelper::getCorrectFont(font), Align::UpperCenter, "#5c3826"};
}

}  // namespace

void CreditsWindow::initWindowResources() {
    container_ = getChild("ContainerView");
    content_ = container_->getChild("ContentAnchorView");
    logoImageItem_.show(ResourcePaths::getGuiUrl(StaticConfig::instance().logoImagePath),
                        getChild("illustrationRoot"), {555, 309});
    logoImageItem_.view()->setPosition(0, 202.3f);
    setupButton("ButtonCloseView", &CreditsWindow::closeWindowHandler);

    generateDevelopersInfo();
    scroll_.emplace(content_, container_, getChild("ScrollbarView")).onContentUpdated();
    scroll_->setDefaultPosition(Align::UpperCenter);
}

void CreditsWindow::generateDevelopersInfo() {
    const TextFormat role = creditsFormat(24, "/font/TAHOMA.ttf"),
                     name = creditsFormat(30, "/font/Tahoma-Bold-Ex.otf");
    const std::vector<CreditBlockData>& blocks = CreditsManager::instance().developersInfo();
    for (const CreditBlockData& block : blocks) {
        createField(block.roleData.description, role, Height::single);
        for (const DeveloperData& person : block.developers) {
            const bool isBeforeHeading = &person == &block.developers.back() && &block != &blocks.back();
            createField(person.description, name, isBeforeHeading ? Height::twice : Height::single);
        }
    }
    content_->setHeight(currentHeight_);
    for (const Ref<IJXObject>& field : content_->children())
        field->setY(field->y() + currentHeight_ / 2);
}

void CreditsWindow::createField(const std::string& title, TextFormat format, Height lines) {
    format.resizeTextForBestFit = true;
    format.resizeTextMinSize = 2;
    format.resizeTextMaxSize = format.size;
    const auto field = GameContext::gameObjectProvider->createUITextField("generatedField", format);
    content_->addChild(field);
    field->setWidth(container_->width());
    field->setText(tessel::escapeMarkup(title));
    const float height = field->boundsMaxSize().y * (lines == Height::twice ? 2 : 1);
    field->setHeight(height);
    field->setY(-height / 2 - currentHeight_);
    currentHeight_ += height;
}

}  // namespace wrenholt
