/*
 * Leads the player through numbered steps, each with a picture and a text, and then hands over to
 * checkStartGame. The step number is what next() raises and what a refresh picks picture, text and
 * button label by.
 */
#include "minigames/combinations/windows/combinations_tutor_window.h"

#include "core/startup/shortcuts.h"
#include "minigames/combinations/combinations_game_manager.h"

namespace wrenholt {

void CombinationsTutorWindow::onRefreshWindow() {
    for (int step = 1; step <= LAST_STEP; step++)
        getChild(fmt::format("TutorStep{}Image", step))->setActive(step == tutorStep_);
    getTextField("MessageText")
        ->setWrapAndFitText(localized(fmt::format("CombinationHelpText{}", tutorStep_)));
    ButtonHelper::setupButtonLabel(getChild("NextButton"),
                                   localized(tutorStep_ < LAST_STEP ? "btnNext" : "btnOk"));
}

void CombinationsTutorWindow::next() {
    // At step 3 a click leads to 4, at 4 it closes the window.
    if (tutorStep_ < LAST_STEP) {
        tutorStep_++;
        return refreshWindow();
    }
    closeWindow();
    CombinationsGameManager::instance().checkStartGame();
}

}  // namespace wrenholt
