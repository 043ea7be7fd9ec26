// The names of what the player has without storing it: money, points, lives. Rewards, prices and requirements
// name them as they do items.
#pragma once

#include <string_view>

namespace wrenholt {

// Gathers the text keys of the counters as compile-time views on string literals, so using one
// allocates nothing and can't dangle. The text is what counts when names are compared; the
// constant is only a handle for the code, and the two often differ. ALL repeats constants as a
// list that can be walked or searched. It is kept by hand, so a new constant isn't in it until it
// is added there too. Compare whole texts, since some keys contain another: "exp" is in "vip_exp",
// and "coins" is in "expedition_coins".
struct ResourceNames {
    using Name = std::string_view;

    // The player's counters
    static constexpr Name GAME_COINS = "coins";
    // The text is "gold". Data that says "premium_currency" would match no key here.
    static constexpr Name PREMIUM_CURRENCY = "gold";
    static constexpr Name EXPERIENCE = "exp";
    static constexpr Name LEVEL = "level";
    static constexpr Name ENERGY = "energy";
    static constexpr Name WARM = "warm";
    // The text has a prefix that the other counters lack, so a plain "wood" isn't equal to it.
    static constexpr Name WOOD = "product_wood";
    static constexpr Name WATER = "water";
    // Only the prefix keeps this and VIP_LEVEL apart from EXPERIENCE and LEVEL, so a search for a
    // part of the text would mix them up.
    static constexpr Name VIP_EXP = "vip_exp";
    static constexpr Name VIP_LEVEL = "vip_level";
    static constexpr Name DAY_IN_GAME = "day_in_game";
    static constexpr Name NEIGHBORS = "neighbors";
    static constexpr Name ACHIEVEMENT_COMPLETED = "achievement_completed";
    static constexpr Name UNION_LIKE = "union_like";
    static constexpr Name SEASON_PASS_POINTS = "season_pass_points";
    // The next key begins with this whole text. A test for the beginning would take both, while
    // equality tells them apart.
    static constexpr Name REWARDED_VIDEO_ITEM = "rewarded_video_item";
    // Not listed in ALL, so code that walks that list doesn't meet this key and has to name it.
    static constexpr Name REWARDED_VIDEO_ITEM_CURENCY = "rewarded_video_item_currency";
    static constexpr Name VIDEO_TICKET = "video_ticket";
    static constexpr Name RANDOM_PRESENT = "random_present";
    static constexpr Name CERTIFICATE = "certificate";

    // Games in the game
    static constexpr Name MINI_GAME_DOUBLE_LIVE = "double_game_lives";
    static constexpr Name MINI_GAME_DOUBLE_TIP = "double_game_tips";
    static constexpr Name MINI_GAME_DOUBLE_PAUSE = "double_game_pauses";
    // The points start with "mini_game_double_", while the lives, tips, pauses and time of the
    // same game start with "double_game_". So a key can't be put together from one prefix for the
    // game and an ending; use the constant.
    static constexpr Name MINI_GAME_DOUBLE_POINTS = "mini_game_double_points";
    static constexpr Name MINI_GAME_DOUBLE_TIME = "double_game_time";
    static constexpr Name MINI_GAME_BUBBLE_LIVE = "bubble_game_lives";
    static constexpr Name MINI_GAME_BUBBLE_RESHUFFLE = "bubble_game_reshuffle";
    static constexpr Name MINI_GAME_BUBBLE_UNIVERSAL_BALL = "bubble_game_universal_ball";
    static constexpr Name MINI_GAME_BUBBLE_STEP_BACK = "bubble_game_step_back";
    // Again the points go their own way: "bubble_game_points" would match nothing.
    static constexpr Name MINI_GAME_BUBBLE_POINTS = "mini_game_bubble_points";
    static constexpr Name MINI_GAME_BUBBLE_TIME = "bubble_game_time";
    // The buffs share the beginning "combination_game_buff_", which no other key here has. They
    // are spread over this group, with the points and lives between them.
    static constexpr Name MINI_GAME_COMBINATION_BUFF_ALIGN = "combination_game_buff_align";
    static constexpr Name MINI_GAME_COMBINATION_POINTS = "mini_game_combination_points";
    static constexpr Name MINI_GAME_COMBINATION_LIVE = "combination_game_lives";
    static constexpr Name MINI_GAME_COMBINATION_BUFF_REWIND = "combination_game_buff_rewind";
    static constexpr Name MINI_GAME_COMBINATION_BUFF_REMOVE = "combination_game_buff_remove";
    static constexpr Name MINI_GAME_COMBINATION_BUFF_SWAP = "combination_game_buff_swap";
    static constexpr Name MINI_GAME_COMBINATION_BUFF_RENEW = "combination_game_buff_renew";
    static constexpr Name MINI_GAME_COMBINATION_BUFF_UPGRADE = "combination_game_buff_upgrade";
    static constexpr Name HIDDEN_DECOR_POINTS = "hidden_decor_points";
    static constexpr Name HIDDEN_UNIQUE_DECORS = "hidden_unique_decors";
    static constexpr Name SNOWBALL_POINTS = "snowball_points";
    // Ends in "_score" where other tallies end in "_points", so a test for that ending passes it
    // by.
    static constexpr Name SHOOTING_RANGE_SCORE = "shooting_range_score";

    // Trade and travel
    static constexpr Name DOUBLOON = "doubloon";
    // A key of its own, though its text contains that of DOUBLOON whole: a search within the text
    // hits both, equality just one.
    static constexpr Name OLD_DOUBLOON = "old_doubloon";
    static constexpr Name ESCUDO = "escudo";
    static constexpr Name IVORY = "ivory";
    static constexpr Name SHIPMENT_TOP_POINTS = "shipment_top_points";
    // The constant has a SHIPMENT prefix that the text lacks.
    static constexpr Name SHIPMENT_PIRATE_LOCKET = "pirate_locket";
    static constexpr Name SHIPMENT_LOYALTY_LEVEL_ANY_FACTION = "shipment_loyalty_level_any_faction";
    static constexpr Name PEARL = "pearl";
    static constexpr Name WILD_ALMOND_FROM_MARTIN = "wild_almond_from_martin";
    static constexpr Name PIASTRES = "piastres";
    static constexpr Name OLD_PESO = "old_peso";
    static constexpr Name EXPEDITION_COINS = "expedition_coins";
    static constexpr Name EXPEDITION_PREPARATION_POINTS = "expedition_preparation_points";
    static constexpr Name TRAVELLER_LOYALTY_POINTS = "traveller_loyalty_points";
    static constexpr Name TRADE_POST_POINTS = "trade_post_points";

    // The length comes from the initializer, so it grows by itself with an added entry. The order
    // isn't that of the declarations: NEIGHBORS is fifth here and twelfth above. An entry put in
    // the middle moves all that follow, so look a name up by its text and don't store its index.
    // The list has to stay below the constants, as its initializer can only use what is declared
    // before it.
    static constexpr Name ALL[] = {GAME_COINS,
                                   PREMIUM_CURRENCY,
                                   EXPERIENCE,
                                   LEVEL,
                                   NEIGHBORS,
                                   REWARDED_VIDEO_ITEM,
                                   RANDOM_PRESENT,
                                   DAY_IN_GAME,
                                   ACHIEVEMENT_COMPLETED,
                                   UNION_LIKE,
                                   SEASON_PASS_POINTS,
                                   ENERGY,
                                   WOOD,
                                   WATER,
                                   WARM,
                                   VIP_EXP,
                                   VIP_LEVEL,
                                   MINI_GAME_DOUBLE_LIVE,
                                   MINI_GAME_DOUBLE_TIP,
                                   MINI_GAME_DOUBLE_PAUSE,
                                   MINI_GAME_DOUBLE_POINTS,
                                   MINI_GAME_DOUBLE_TIME,
                                   MINI_GAME_BUBBLE_LIVE,
                                   MINI_GAME_BUBBLE_RESHUFFLE,
                                   MINI_GAME_BUBBLE_UNIVERSAL_BALL,
                                   MINI_GAME_BUBBLE_STEP_BACK,
                                   MINI_GAME_BUBBLE_POINTS,
                                   MINI_GAME_BUBBLE_TIME,
                                   MINI_GAME_COMBINATION_POINTS,
                                   MINI_GAME_COMBINATION_LIVE,
                                   MINI_GAME_COMBINATION_BUFF_REWIND,
                                   MINI_GAME_COMBINATION_BUFF_REMOVE,
                                   MINI_GAME_COMBINATION_BUFF_SWAP,
                                   MINI_GAME_COMBINATION_BUFF_RENEW,
                                   MINI_GAME_COMBINATION_BUFF_UPGRADE,
                                   MINI_GAME_COMBINATION_BUFF_ALIGN,
                                   HIDDEN_DECOR_POINTS,
                                   DOUBLOON,
                                   OLD_DOUBLOON,
                                   ESCUDO,
                                   IVORY,
                                   SHIPMENT_TOP_POINTS,
                                   SHIPMENT_PIRATE_LOCKET,
                                   SHIPMENT_LOYALTY_LEVEL_ANY_FACTION,
                                   PEARL,
                                   WILD_ALMOND_FROM_MARTIN,
                                   CERTIFICATE,
                                   PIASTRES,
                                   OLD_PESO,
                                   EXPEDITION_COINS,
                                   EXPEDITION_PREPARATION_POINTS,
                                   TRAVELLER_LOYALTY_POINTS,
                                   HIDDEN_UNIQUE_DECORS,
                                   SNOWBALL_POINTS,
                                   SHOOTING_RANGE_SCORE,
                                   VIDEO_TICKET,
                                   TRADE_POST_POINTS};
};

}  // namespace wrenholt
