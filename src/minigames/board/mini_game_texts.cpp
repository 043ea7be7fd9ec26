/*
 * Words shared by the mini-games: a countdown made from seconds, and a dialog that names the level
 * still to be reached.
 */
#include "minigames/board/mini_game_texts.h"

#include "core/data/date.h"
#include "core/data/string_helper.h"
#include "core/startup/shortcuts.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

std::string timeToNewDay(int64_t seconds) {
    // So 1, 0 and negative counts read as stopped; formatting starts at 2.
    if (seconds < 2) return std::string(StringHelper::STOPPED_TIME);
    return Date::getFormattedTimeTickString(seconds, DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
}

void explainRequiredLevel(int level) {
    WindowProvider::showVuzuvuDialogWindow(localized("UIlevelAccessMessage") + "\n" +
                                           tessel::formatText(localized("not_enough_level"), level));
}

}  // namespace wrenholt
