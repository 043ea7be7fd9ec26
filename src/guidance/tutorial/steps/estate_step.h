// What the steps of the first tutorial share: the farmer and the foreman walk about the home estate, and the
// player works on its objects.
#pragma once

#include "guidance/tutorial/steps/tutorial_step_base.h"

namespace wrenholt {

class GameAvatarBase;

// The chapters of the first tutorial
TutorSteps arrivalSteps();
TutorSteps farmhouseSteps();
TutorSteps firstOrderSteps();
TutorSteps firstTaskSteps();

struct TutorCast {
    static constexpr int FACING_THE_PLAYER = 45;  // degrees
    static constexpr Point OFF_THE_MAP{-1000, -1000};

    static GameAvatarBase& farmer();
    static GameAvatarBase& taskSupplier();  // who comes when he is first asked for
    static void place(GameAvatarBase& avatar, const Point& tile);
    // Who finds no way, as after a new start of the game, is there at once.
    static void send(GameAvatarBase& avatar, const Point& tile);
    // A foreman who is on the estate stays where he is.
    static void fetchTaskSupplier(const Point& tile);
};

class EstateStep : public TutorialStepBase {
public:
    using TutorialStepBase::TutorialStepBase;

protected:
    // When both have arrived, they face the player.
    void walk(const Point& farmer, const Point& taskSupplier, Action onArrival);
    // Leads the player to the object, then to the tool that a tap on it offers, and back whenever he puts
    // that away. If he hesitates for so many seconds, a hand shows how it is used.
    void askToWorkOn(ObjectBase* object, float hintDelay, const Vec2& hintShift = Vec2(0));
    void stopWork();  // and the message goes
    // Of the tooltip that is open over the estate. Null while there is no such element.
    static Ref<IJXObject> shownInTooltip(std::string_view name);
    // Null if it isn't there, or of another class.
    template <class Kind>
    static Kind* objectNamed(std::string_view itemName) {
        return dynamic_cast<Kind*>(firstObjectNamed(itemName));
    }
    template <class Kind>
    static Kind* objectAt(const Point& tile) {
        return dynamic_cast<Kind*>(firstObjectAt(tile));
    }
    static bool isWorkedOn(const ObjectBase& object);

    void onRunEnded() override { stopWork(); }

private:
    enum class Work { waits, toolIsOffered, goesOn };

    static ObjectBase* firstObjectNamed(std::string_view itemName);
    static ObjectBase* firstObjectAt(const Point& tile);
    static Ref<IJXObject> offeredTool();
    void followWork(float hintDelay, const Vec2& hintShift);

    tessel::Handle<ObjectBase> workedOn_;
    std::optional<Work> work_;
};

}  // namespace wrenholt
