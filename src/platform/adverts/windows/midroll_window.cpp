/*
 * Shows a character and a message with the time left, and calls back at the end. The tick drives
 * it: its countdown rewrites the text, and its end leads to endWarning.
 */
#include "platform/adverts/windows/midroll_window.h"

#include "core/data/date.h"
#include "core/data/number_helper.h"
#include "guidance/dialogs/characters_helper.h"
#include "objects/model/item_meta.h"
#include "tessel/data/format.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void MidrollWindow::initBeforeShow() {
    const CharactersHelper& characters = CharactersHelper::instance();
    const ItemMeta& character =
        ItemMeta::orNone(characters.getCharacterById(parameters().get("character", 0)));
    character_.show(characters.getCharacterIconURL(character, IconType::TutorWindow), getChild("ImageHolder"),
                    {120, 120});

    const std::string given = parameters().get("timeToClose");
    const int64_t timeToClose = given.empty() ? 0 : NumberHelper::stageLengthToTime(given);
    // A missing, zero or negative length falls back to 5000, so the tick always has some time to
    // run.
    tick_.createTickFromNow(timeToClose > 0 ? timeToClose : 5000);
    tick_.startCountDown([this](int64_t seconds) { showTimeLeft(seconds); });
}

void MidrollWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    // Follows the base class, so that the panel's corner has the last word over the general
    // alignment.
    UiLayoutHelper::alignElementPosition(getChild("MainPanel"), ElementHorizontalPosition::LeftCorner,
                                         ElementVerticalPosition::TopCorner, 20, 200);
}

void MidrollWindow::showTimeLeft(int64_t seconds) {
    // The last second already reads as 0, while 2 still reads as 2.
    const std::string time = Date::getFormattedTimeTickString(seconds < 2 ? 0 : seconds);
    getTextField("TextMessage")->setText(tessel::formatText(parameters().get("text"), time));
}

void MidrollWindow::endWarning() {
    // Copied out before closeWindow, so the call below doesn't depend on what closing does to the
    // parameters.
    const auto closeCallback = parameters().get<std::function<void()>>("closeCallback");
    tick_.reset();
    closeWindow();
    if (closeCallback) closeCallback();
}

}  // namespace wrenholt
