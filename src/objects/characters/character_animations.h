// What somebody does with his hands: a clip of his model, or how the names of several begin, and the tool for
// it, if there is one. An object that wants to be chopped down answers {HACK, AX}.
#pragma once

#include <string>

namespace wrenholt {

struct CharacterAnimations {
    std::string animation;
    std::string tool = {};

    // ---- Clips ----
    static constexpr const char* IDLE = "idle";
    static constexpr const char* WORK = "work";
    static constexpr const char* WALK = "walk";
    static constexpr const char* RUN = "run";
    static constexpr const char* SEARCH = "search";
    static constexpr const char* SIT_DOWN = "sit_down";
    static constexpr const char* SIT = "sit_work";
    static constexpr const char* SIT_RELAX = "sit_relax";
    static constexpr const char* LAY = "lay";
    static constexpr const char* LAY_DOWN = "lay_down";
    static constexpr const char* LIKE = "like";
    static constexpr const char* JUMP = "jump";
    static constexpr const char* PAINT = "paint";
    static constexpr const char* SWING = "swing";
    static constexpr const char* GROOM = "groom";
    static constexpr const char* EATING = "eat";
    static constexpr const char* FISHING_STANDING = "fishing_stand";
    static constexpr const char* HAMMERING = "hammering";
    static constexpr const char* SEED = "seed";
    static constexpr const char* WATER = "water";
    static constexpr const char* HACK = "hack";
    static constexpr const char* DIG = "dig";
    static constexpr const char* BREAK = "break";
    static constexpr const char* PICK = "pick";
    static constexpr const char* JUMP_ON_RAFT = "jump_on_raft";
    static constexpr const char* JUMP_FROM_RAFT = "jump_from_raft";
    static constexpr const char* RAWING = "rawing";

    // ---- Tools ----
    static constexpr const char* GRAIN_BAG_TOOL = "grain_bag";
    static constexpr const char* WATERING_CAN = "watering_can";
    static constexpr const char* AX = "ax";
    static constexpr const char* SHOVEL = "shovel";
    static constexpr const char* BROOM_TOOL = "broom";
    static constexpr const char* RAFT = "raft";
};

}  // namespace wrenholt
