// The names of the clips that objects of the estate play, as models call them.
#pragma once

#include <string_view>

namespace wrenholt {

// Gives fixed spellings for the clip names that AnimationPlayer looks up. The player compares them
// exactly, underscores and case included; once it is initialized, play with a name that the
// model's description lacks stops what plays and starts nothing. Beginnings matter too, since
// getAnimations gathers clips by prefix.
struct AnimationNames {
    using Name = std::string_view;

    static constexpr Name IDLE = "idle";
    // Doesn't begin with "idle", so playRandomWithPattern("idle", ...) leaves it out.
    static constexpr Name IDLE_SPECIAL = "specialIdle";
    static constexpr Name OVER = "over";
    static constexpr Name CLICK = "click";
    static constexpr Name CANCEL = "cancel";
    static constexpr Name REMOVE = "remove";
    static constexpr Name AVATAR_ACTION = "avatarAction";

    // What grows and works
    static constexpr Name GROW = "grow";
    static constexpr Name CLEAN = "clean";
    static constexpr Name WORK = "work";
    static constexpr Name READY = "ready";
    static constexpr Name SWING = "swing";
    static constexpr Name OPEN = "open";
    static constexpr Name YOYO_OPEN = "yoyo_open";
    // As a pattern this gathers "replace_up" and "replace_down" too; as a name for play it means
    // just itself.
    static constexpr Name REPLACE = "replace";
    static constexpr Name REPLACE_UP = "replace_up";
    static constexpr Name REPLACE_DOWN = "replace_down";

    // What walks about
    static constexpr Name WALK = "walk";
    static constexpr Name RUN = "run";
    static constexpr Name JUMP = "jump";
    static constexpr Name LIKE = "like";
    static constexpr Name LOOK_AROUND = "look_around";
    static constexpr Name EAT = "eat";
    // The clip is called plain "search", unlike the constant.
    static constexpr Name ANIMAL_SEARCH = "search";
    static constexpr Name DRAG_START = "drag_start";
    static constexpr Name DRAG_IDLE = "drag_idle";
    static constexpr Name DRAG_FINISH = "drag_finish";
    static constexpr Name SLEEP_START = "sleep_start";
    static constexpr Name SLEEP_IDLE = "sleep_idle";
    static constexpr Name SLEEP_FINISH = "sleep_finish";
    static constexpr Name SIT_DOWN = "sit_down";
    static constexpr Name SIT_RELAX = "sit_relax";
    static constexpr Name SIT_WORK1 = "sit_work1";
    static constexpr Name LAY_DOWN = "lay_down";
    static constexpr Name LAY_START = "lay_start";
};

}  // namespace wrenholt
