/*
 * Fills a small message box with a text and a character's picture, and places it on the screen.
 * The position is worked out anew from the window's parameters at each call, so it can be repeated
 * when the screen changes.
 */
#include "guidance/tutorial/windows/tutorial_window.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "guidance/dialogs/characters_helper.h"
#include "objects/model/item_meta.h"
#include "ui/windows/ui_align_helper.h"

namespace wrenholt {

void TutorialWindow::initWindowResources() {
    loadedView()->setEnable(false);
    if (GameContext::text->isJapaneseLanguage())
        UIAlignHelper::changeFontSize(getTextField("TextMessage"), 32);
}

void TutorialWindow::initBeforeShow() {
    getTextField("TextMessage")->setWrapAndFitText(parameters().get("text"));
    // Without a character the holder stays empty, as the last picture was cleared when the window
    // went.
    if (const ItemMeta* character = parameters().get<const ItemMeta*>("character"))
        image_.show(CharactersHelper::instance().getCharacterIconURL(*character, IconType::TutorWindow),
                    getChild("ImageHolder"), {170.5f, 177.1f});
    alignWindowPosition();
}

void TutorialWindow::alignWindowPosition() {
    const int height = GameContext::resolutionProvider->screenScaleHeight();
    const bool isLow = parameters().get("align", Align::LowerCenter) == Align::LowerCenter;
    // An offset from the middle of the screen. At a height of 800 it is 100 - 400 = -300, which
    // leaves an eighth of the height below the box's origin. Other alignments start from the
    // middle itself.
    const float middle = isLow ? static_cast<float>(height / 8 - height / 2) : 0;
    windowRoot()->setPosition(parameters().get("shiftX", 0.0f), middle + parameters().get("shiftY", 0.0f));
}

}  // namespace wrenholt
