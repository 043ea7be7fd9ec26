/*
 * Plays the bubble game a step at a time, with a new game begun whenever none is in play. Its
 * helpers are restocked now and then, so that the moves which use them can succeed.
 */
#include "core/data/xml_element.h"
#include "guidance/cheats/cheat_manager.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/bubbles/bubbles_mini_field_manager.h"
#include "mix.h"

namespace wrenholt {
namespace {

void playBubbles(std::mt19937& random) {
    BubblesGameManager& game = bubblesGame();
    if (random() % 10 == 0)
        for (const char* stock : {"bubble_game_lives", "bubble_game_reshuffle", "bubble_game_step_back"})
            CheatManager::instance().performCustomCommand("addItem", {stock, "1"});
    if (!game.isPlayState()) {
        // Rewards of the game before are taken first, then the next one starts.
        game.takeRewards({});
        return game.startGame();
    }
    if (random() % 10 == 0) return game.useReshuffle();
    // Reached by nine draws in ten, so a step back comes in 9 of 100 moves and a plain selection
    // in 81.
    if (random() % 10 == 0) return game.useStepBack();
    game.onObjectSelected(*game.spriteFieldManager()->foundComb().front());
}

void noteBubbles(std::map<std::string, int64_t>& has) {
    XmlElement data("data"), field("field");
    bubblesGame().saveData(data);
    bubblesGame().saveField(field);
    // The whole saved text is the key, so any difference in it gives another key. The 1 means
    // nothing.
    has[data.toString() + field.toString()] = 1;
}

const Mix bubblesInMix(playBubbles, noteBubbles);

}  // namespace
}  // namespace wrenholt
