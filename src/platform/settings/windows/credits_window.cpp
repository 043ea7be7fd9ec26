/*
 * Lays out the credits as one tall text column and puts it into a scrolling view. The layout's
 * nodes are fetched first, then the logo is shown, then the text is generated from the credits
 * manager's blocks. The scroll control comes last, since it is told about content that must
 * already be in place.
 */
#include "platform/settings/windows/credits_window.h"

#include "core/config/static_config.h"
#include "core/localization/language_helper.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "platform/settings/credits_manager.h"
#include "tessel/font/markup.h"
#include "ui/controls/text_column.h"

namespace wrenholt {

namespace {

// The text may shrink to fit, down to size 2, but never grows past the given size.
TextFormat creditsFormat(int size, const std::string& font) {
    TextFormat format(size, LanguageHelper::getCorrectFont(font), Align::UpperCenter, "#5c3826");
    format.resizeTextForBestFit = true;
    format.resizeTextMinSize = 2;
    format.resizeTextMaxSize = size;
    return format;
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
    TextColumn column(content_, container_->width());
    // Holds what add() returned for the last name, and the exchange resets it as it is used. If
    // that was 30, the next role is preceded by skip(30). A block without developers leaves 0, so
    // the role after it follows with no gap.
    float emptyLine = 0;  // before each role but the first
    for (const CreditBlockData& block : CreditsManager::instance().developersInfo()) {
        column.skip(std::exchange(emptyLine, 0));
        // Escaped, so that a character such as an angle bracket is shown instead of being read as
        // markup.
        column.add(tessel::escapeMarkup(block.roleData.description), role);
        for (const DeveloperData& person : block.developers)
            emptyLine = column.add(tessel::escapeMarkup(person.description), name);
    }
    column.place();
}

}  // namespace wrenholt
