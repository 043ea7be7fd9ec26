// The first tutorial begins: a letter, the drive to the estate, the foreman's welcome and his present.
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effects.h"
#include "display/world/world_3d.h"
#include "guidance/tutorial/steps/estate_step.h"
#include "guidance/tutorial/steps/tutorial_dialog_step_base.h"
#include "guidance/tutorial/steps/wrenholt_tutor_steps_provider.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/characters/game_avatar_base.h"
#include "platform/analytics/analytics.h"
#include "quests/expeditions/private_car.h"
#include "quests/locations/location_manager.h"
#include "tessel/base/clock.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

constexpr Point FARMER_AT_THE_GATE{349, 291}, SUPPLIER_AT_THE_GATE{350, 294};

// Creates the truck that the next step drives. The step ends when the letter window runs
// onComplete.
class TutorStartStep0Letter final : public EstateStep {
public:
    TutorStartStep0Letter() : EstateStep("tutor_step0_letter") {}

private:
    static constexpr Point START_TRACK_POSITION{371, 304};

    void onExecute() override {
        Analytics::baseTutorialBegin();
        LocationManager::instance().createTruck(START_TRACK_POSITION);
        LocationManager::instance().car()->setRotation(180);  // down the road
        // The game puts him at the gate while it loads.
        everyFrame([] { TutorCast::place(TutorCast::farmer(), TutorCast::OFF_THE_MAP); });
        setScene({}, [this] {
            // The window holds this action, so it is bound to the present run of the step.
            const Action onComplete = whileAlive(run(), [this] { complete(); });
            WindowProvider::showWindow(Windows::LetterWindow, {{"onComplete", onComplete}});
        });
    }
};

// A chain of callbacks: wait for the models, drive to the turning point, back up to the gate, let
// the farmer out, walk both men to their places, complete. Each link starts the next, so one that
// never calls on leaves the step open.
class TutorStartStep1Welcome final : public EstateStep {
public:
    TutorStartStep1Welcome() : EstateStep("tutor_step1_welcome") {}

private:
    static constexpr Point TURNING_POINT{371, 292}, END_TRACK_POSITION{360, 291};
    static constexpr Point SUPPLIER_START{328, 305}, BESIDE_THE_TRUCK{361, 289};

    static PrivateCar& truck() { return *LocationManager::instance().car(); }

    // The truck is no part of what the server keeps.
    void onExecute() override {
        // Only the letter step creates the truck, so without one the tutorial has to start over
        // from there.
        if (!LocationManager::instance().car()) return beginAnew();
        TutorCast::place(TutorCast::taskSupplier(), SUPPLIER_START);
        const auto areLoaded = [] {
            return truck().model && TutorCast::farmer().model && TutorCast::taskSupplier().model;
        };
        setScene({}, [=, this] {
            // The waiting text appears only if loading takes longer than a second; drive closes it
            // again.
            after(1, [=, this] {
                if (!areLoaded()) showTutorialWindow("TutorStepWaitAvatarsText");
            });
            when(areLoaded, [this] { drive(); });
        });
    }

    void beginAnew() {
        stop();
        TutorManager::instance().restartTutor(tutorType);
    }

    void drive() {
        closeTutorWindow();
        TutorCast::send(TutorCast::taskSupplier(), SUPPLIER_AT_THE_GATE);
        lookAt(truck(), 1.5f);
        // The delay equals the 1.5 seconds given to lookAt. Then the camera is released from its
        // object, so that follow alone moves it.
        after(1.5f, [this] {
            GameContext::world3D->camera.snapCameraToObject(nullptr);
            followed_ = truck();
            everyFrame([this] { follow(); });
            driveTo(TURNING_POINT, [this] {
                truck().reverseSpeed = true;
                // Bound to the run, like the other callbacks of the step.
                truck().onAboutToStop.add(run(), [] { truck().canAnimateStand = true; });
                driveTo(END_TRACK_POSITION, [this] { arrive(); });
            });
        });
    }

    // Arrival is found by asking whether the truck still moves. The result of moveToPosition is
    // not used, so a truck that doesn't get under way counts as arrived too.
    void driveTo(const Point& tile, Action onArrival) {
        GameContext::sound->playSoundOnObject(truck(), Sounds::carGo, 0, truck().view);
        truck().moveToPosition(tile, {}, MobileObjectBase::Occupied::goInto);
        when([] { return !truck().isMoving(); }, std::move(onArrival));
    }

    // Both delays count from the stop: the horn sounds after 0.3 seconds, and the farmer appears
    // after 1.5.
    void arrive() {
        VisualEffectManager::instance().playEffectAtObject(VisualEffects::DUST, truck());
        after(0.3f, [] { GameContext::sound->playSoundOnObject(truck(), Sounds::carHonk, 0, truck().view); });
        after(1.5f, [this] {
            TutorCast::place(TutorCast::farmer(), BESIDE_THE_TRUCK);
            // The frame handler started in drive keeps running; changing its target is enough to
            // take the camera from the truck to the farmer.
            followed_ = TutorCast::farmer();
            walk(FARMER_AT_THE_GATE, SUPPLIER_AT_THE_GATE, [this] { after(1, [this] { complete(); }); });
        });
    }

    // The camera's own way of following goes in little leaps, which a drive would show.
    void follow() const {
        constexpr float shareASecond = 2.5f;
        if (!followed_) return;
        TesselCameraManager& camera = GameContext::world3D->camera;
        const Vec3 place = followed_->view->getPosition();
        const Vec3 way = place - camera.screenToCameraView(camera.getScreenCenterPosition(), place.y);
        // Each frame covers a share of the way that is left, so the camera slows down as it comes
        // near. A frame of 0.02 seconds gives 0.05, a twentieth. From 0.4 seconds on the share
        // would pass 1 and overshoot, hence the limit.
        const float share = shareASecond * static_cast<float>(tessel::Clock::instance().frameTime());
        // The height is left out, so following never raises or lowers the camera.
        camera.translate(Vec3(way.x, 0, way.z) * std::min(share, 1.0f));
    }

    tessel::Handle<ObjectBase> followed_;
};

class TutorStartStep2Dialog final : public TutorialDialogStepBase {
public:
    TutorStartStep2Dialog() : TutorialDialogStepBase("tutor_step2_dialog", 230000) {}

private:
    void onExecute() override {
        // After the welcome he already stands there and is left alone. If the game was loaded at
        // this step he may still be off the map, and is placed.
        TutorCast::fetchTaskSupplier(SUPPLIER_AT_THE_GATE);
        setScene({}, [this] { startDialog(); });
    }
};

class TutorStartStep3Chest final : public EstateStep {
public:
    TutorStartStep3Chest() : EstateStep("tutor_step3_chest") {}

private:
    static constexpr Point END_FARMER_POS{330, 304}, END_TASK_SUPPLIER_POS{325, 307};

    // An opened one is still seen for a while.
    static ObjectBase* chest() {
        // One being removed counts as gone, so the wait in showChest ends at the opening and not
        // when the picture disappears.
        ObjectBase* found = objectNamed<ObjectBase>("chest_tutor");
        return found && !found->inProcessRemoving ? found : nullptr;
    }

    void onExecute() override {
        setScene({.experience = true}, [this] {
            // The chest may already be opened when the step is run again; waiting for it would
            // make no sense then.
            if (!chest()) return completeWithout("chest");
            lookAt(*chest(), 3);
            // The camera and the two men set off together, but the chest is offered only once both
            // have arrived.
            walk(END_FARMER_POS, END_TASK_SUPPLIER_POS, [this] { showChest(); });
        });
    }

    void showChest() {
        showTutorialWindow("TutorChestStep1");
        askToWorkOn(chest(), 1);
        // The chest is looked up anew at each check, so no pointer to a removed object is kept.
        when([] { return !chest(); },
             [this] {
                 stopWork();
                 after(2, [this] { complete(); });
             });
    }
};

}  // namespace

// The order is binding: the letter creates the truck that the welcome needs.
TutorSteps arrivalSteps() {
    return makeSteps<TutorStartStep0Letter, TutorStartStep1Welcome, TutorStartStep2Dialog,
                     TutorStartStep3Chest>();
}

}  // namespace wrenholt
