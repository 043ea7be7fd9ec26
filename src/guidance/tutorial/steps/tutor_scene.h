// What tutorials do to the panels and to the estate. It lasts from step to step, until it is released.
#pragma once

namespace wrenholt {

class ObjectBase;

struct TutorScene {
    // Those of the place where the player is. What isn't named is hidden.
    struct Panels {
        bool bottom = false, top = false, left = false, right = false;
        bool experience = false;  // of the top panel this alone, and it takes no input
    };
    static void showPanels(const Panels& panels);
    // The panels have their layouts.
    static bool isGameReadyToStartTutor();

    // Nothing else on the estate can be tapped. Null: nothing at all.
    static void acceptClicksOn(ObjectBase* object);
    // The player can neither drag the estate nor zoom.
    static void holdCamera();
    // The whole game is the player's again.
    static void release();
};

}  // namespace wrenholt
