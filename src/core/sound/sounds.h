// The names of the game's sounds. Whoever plays one needs no more than that:
//
//     GameContext::sound->playSound(Sounds::windowOpen);
//
// Models, items and locations name others in their definitions. The sound NAME is the file NAME.mp3.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace wrenholt {

// The constants view literals, so they are good for the whole run. A Name made from a std::string
// is good only as long as that string; TesselSoundSource keeps a copy of its own. The text, not
// the constant's name, decides which file is fetched.
struct Sounds {
    using Name = std::string_view;

    // Plays nothing.
    static constexpr Name none = "";

    // Music
    static constexpr Name qzLowMusic = "qz_main_low_music";
    // SoundManager::getCorrectPlayList() itself names only qzLowMusic, for a location whose own
    // list is empty. The others are heard where a location or a caller asks for them.
    static constexpr Name lowMusic = "low_music";
    static constexpr Name winterMusic = "winter_theme";
    static constexpr Name adventureTheme = "adventure_theme";
    static constexpr Name foxHillTheme = "theme_foxhill";
    static constexpr Name doublesMainMusic = "doubles_main_thema";
    static constexpr Name doublesPlayMode = "doubles_play_mode";
    static constexpr Name doublesPlayMode2 = "doubles_play_mode2";
    static constexpr Name doublesPlayMode3 = "doubles_play_mode3";
    static constexpr Name linesMainMusic = "lines_gameplay_theme_loop";

    // What is always heard on an estate
    static constexpr Name gameAmbient1 = "game_ambient1";
    static constexpr Name gameAmbient2 = "game_ambient2";
    // The order matters to SoundManager::setAmbientList(): it loops the front, gameAmbient1, and
    // leaves the second one unheard.
    static std::vector<std::string> defaultAmbientList() {
        return {std::string(gameAmbient1), std::string(gameAmbient2)};
    }

    // Windows and counters
    static constexpr Name windowOpen = "window_open";
    static constexpr Name windowShopOpen = "window_shop_open";
    static constexpr Name windowTopOpen = "window_top_open";
    static constexpr Name windowClose = "window_close";
    // volumeOf() gives it 1.4, the one value there above 1, so the product in Playing::volume()
    // can pass 1.
    static constexpr Name windowPageScroll = "window_page";
    static constexpr Name windowTabClick = "window_category";
    static constexpr Name buttonOver = "button_over";
    static constexpr Name buttonClick = "button_click";
    static constexpr Name dropGold = "gold_drop";
    // Played with muteMusic, it holds the music down until its entry is gone; without it, both are
    // heard together.
    static constexpr Name levelUpSound = "level_up";
    static constexpr Name someTaskStart = "some_task_start";
    static constexpr Name someTaskCompleted = "some_task_completed";
    static constexpr Name taskDone = "task_done";

    // Work on the estate
    static constexpr Name objectClick = "generic";
    static constexpr Name objectPut = "object_put";
    static constexpr Name objectHarvest = "harvest";
    // Hacking, breaking and digging come in twos. Nothing here alternates between them: the caller
    // names the one it wants.
    static constexpr Name objectHack1 = "object_hack_1";
    static constexpr Name objectHack2 = "object_hack_2";
    static constexpr Name objectBreak1 = "object_break_1";
    static constexpr Name objectBreak2 = "object_break_2";
    static constexpr Name objectDig1 = "object_dig_1";
    static constexpr Name objectDig2 = "object_dig_2";
    static constexpr Name objectWater = "object_water";
    static constexpr Name objectSeed = "object_seed";
    static constexpr Name somethingSell = "something_sell";
    static constexpr Name somethingImprove = "something_improve";
    // Fetched as accel_bucks.mp3. Renaming the constant changes nothing, while changing the text
    // asks for another file.
    static constexpr Name speedUpWithPremium = "accel_bucks";
    static constexpr Name speedUpWithSeed = "accel_seed";
    static constexpr Name whistle = "whistle";
    static constexpr Name chestOpen = "chest_open";
    static constexpr Name coinsTradePostCollect = "coins_trade_post_collect";
    static constexpr Name firework_confetti = "firework_confetti";
    static constexpr Name firework_confetti2 = "firework_confetti2";

    // Journeys and ships
    static constexpr Name carGo = "car_go";
    // Set to 0.8 in volumeOf(), a little above carGo at 0.7 and carHonk at 0.6.
    static constexpr Name carStop = "car_stop";
    static constexpr Name carHonk = "car_honk";
    static constexpr Name shipmentShipArrive = "ship_come";
    static constexpr Name shipmentPiratesShot = "shipment_pirates_shot";
    static constexpr Name shipmentOrderComplete = "shipment_order_executed";
    static constexpr Name travellerClickOff = "radio_click_off";
    static constexpr Name travellerClickOn = "radio_click_on";
    // The name doesn't make it repeat: playSound() plays it once, loopSound() goes on until it is
    // stopped.
    static constexpr Name travellerLoop = "radio_loop";

    // Mini-games
    static constexpr Name bubblesBurst = "bubbles_burst";
    static constexpr Name bubblesBurstMany = "bubbles_burst_many";
    static constexpr Name doublesPairRemove = "doubles_pair_remove";
    static constexpr Name linesBallMerge = "lines_ball_merge";
    static constexpr Name linesBallMove = "lines_ball_move";
    static constexpr Name linesTap = "lines_tap";
    static constexpr Name linesBallMoveFail = "lines_ball_move_fail";
    static constexpr Name shootingRangeHit = "shooting_range_hit";
    static constexpr Name shootingRangeMiss = "shooting_range_miss";

    // How loud a sound is, next to the others.
    static float volumeOf(Name sound);
};

}  // namespace wrenholt
