// The first tutorial ends with the first task: the task book, a bed from the shop, the reward, and goodbye.
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/tools/drag_manager.h"
#include "display/world/world_3d.h"
#include "economy/shop/game_shop_departments.h"
#include "economy/shop/windows/game_shop_window.h"
#include "guidance/tutorial/steps/estate_step.h"
#include "guidance/tutorial/steps/tutorial_dialog_step_base.h"
#include "guidance/tutorial/steps/wrenholt_tutor_steps_provider.h"
#include "guidance/tutorial/windows/tools_help_window.h"
#include "objects/characters/game_avatar_base.h"
#include "objects/farm/garden_bed_base.h"
#include "platform/analytics/analytics.h"
#include "quests/tasks/task_manager.h"
#include "quests/tasks/windows/task_window.h"
#include "quests/tasks/windows/tasks_list_window.h"
#include "ui/hud/gui_top_panel.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Carries the player from the first task's dialog to the end of the tutorial: the task book, a
// garden bed bought and set down, the reward, and two farewell dialogs. Control runs through
// nested callbacks that wait for a window to open or close, or for a condition to hold. Buying the
// bed also goes through the shared drag manager, whose drag area is set for the purchase and reset
// when the run ends. The last step extends complete() to release the scene, send the foreman away
// and open the tools help.
constexpr Point FARMER_IN_THE_GARDEN{332, 303}, SUPPLIER_IN_THE_GARDEN{330, 304};

TaskBase* firstTask() {
    // The steps that use this test it for null before they show anything.
    return TaskManager::instance().getTaskById(1);
}

class TutorStartStep13Dialog final : public TutorialDialogStepBase {
public:
    TutorStartStep13Dialog() : TutorialDialogStepBase("tutor_step13_dialog", 230002) {}

private:
    void onExecute() override {
        setScene({.experience = true}, [this] {
            // Sent and not fetched: fetchTaskSupplier() would leave a foreman who is already on
            // the estate where he stands.
            TutorCast::send(TutorCast::taskSupplier(), SUPPLIER_IN_THE_GARDEN);
            TutorCast::send(TutorCast::farmer(), FARMER_IN_THE_GARDEN);
            lookAt(TutorCast::taskSupplier());
            after(1, [this] { startDialog(); });
        });
    }
};

class TutorStartStep14Task final : public EstateStep {
public:
    TutorStartStep14Task() : EstateStep("tutor_step14_task") {}

private:
    void onExecute() override {
        TutorCast::fetchTaskSupplier(SUPPLIER_IN_THE_GARDEN);
        setScene({.top = true, .left = true}, [this] {
            if (!firstTask()) return completeWithout("task");
            UIContext& ui = UIContext::instance();
            showTutorialWindow("TutorTaskStep1");
            // The cast is unchecked, so the top element of the interface must be a GuiTopPanel
            // here.
            pointAndLock(ui.gui, static_cast<GuiTopPanel&>(*ui.top).questBookButton(),
                         AlignPointArrow::Bottom);
            whenOpened<TasksListWindow>(Windows::TasksListWindow,
                                        [this](TasksListWindow& book) { showCard(book); });
        });
    }

    void showCard(TasksListWindow& book) {
        // Accepts whatever task comes first. The card is searched for at each call, because the
        // list may still be empty when the book opens.
        const auto card = [&book] {
            return book.tasksWindowPart().tasksList().findIconWithData([](const auto&) { return true; });
        };
        // The lock on the main interface is dropped before the book gets its own. The book stays
        // wholly locked until a card is ready to be tapped.
        unlock();
        lock(book.windowRoot());
        showTutorialWindow("TutorTaskStep1Card");
        when([card] { return card() && card()->initialized(); },
             [=, this, &book] {
                 pointAndLock(book.windowRoot(), card()->onMouseOverObject(), AlignPointArrow::Right);
                 whenOpened<TaskWindow>(Windows::TaskWindow,
                                        [this](TaskWindow& window) { showTask(window); });
             });
    }

    void showTask(TaskWindow& window) {
        closeTutorWindow();
        // The book lies open under the task's window and is closed here, so that the player
        // doesn't return to it afterwards.
        WindowsManager::instance().closeAllOfType(Windows::TasksListWindow);
        window.ButtonComplete()->setEnable(true);
        pointAndLock(window.windowRoot(), window.ButtonComplete(), AlignPointArrow::Right);
        whenClosed(Windows::TaskWindow, [this] { complete(); });
    }
};

class TutorStartStep15Bed final : public EstateStep {
public:
    TutorStartStep15Bed() : EstateStep("tutor_step15_buy_bed") {}

private:
    static constexpr int GARDEN_BED_ID = 20000;
    static constexpr Point OBJECT_AREA_1{334, 302};

    static DragManager& hand() { return *GameContext::world3D->actionManager.dragDropManager; }
    // True for whatever garden bed stands on this tile, so one that was there before the step
    // passes it over.
    static bool hasBed() { return objectAt<GardenBedBase>(OBJECT_AREA_1) != nullptr; }

    void onExecute() override {
        setScene({.bottom = true, .left = true}, [this] {
            // Testing the item here also serves awaitBed(), which dereferences it without a test.
            if (hasBed() || !itemWithId(GARDEN_BED_ID)) return completeWithout("bed to buy");
            lookAt(TutorCast::farmer());
            // Nothing waits for this walk: the player may open the shop while the two are still on
            // their way.
            walk(FARMER_IN_THE_GARDEN, SUPPLIER_IN_THE_GARDEN, [] {});
            UIContext& ui = UIContext::instance();
            showTutorialWindow("TutorTaskStep2", Align::LowerCenter, {-100, 0});
            pointAndLock(ui.gui, ui.home->view()->getChild("ShopButtonBack"), AlignPointArrow::Top, {0, -65});
            whenOpened<GameShopWindow>(Windows::GameShopWnd, [this](GameShopWindow& shop) { enter(shop); });
        });
    }

    void enter(GameShopWindow& shop) {
        closeTutorWindow();
        unlock();
        lock(shop.windowRoot());
        // Forgets what was pointed at on an earlier visit. After a restart the same tab could
        // otherwise count as already pointed at and get no arrow.
        pointedAt_ = nullptr;
        // Set while the shop is still open, so the area is in force by the time a bought bed hangs
        // in the hand.
        hand().setupDragArea({OBJECT_AREA_1.x, OBJECT_AREA_1.y, 0, 0}, 0xDCDCDC, {0, 0}, {1, 1});
        everyFrame([this, &shop] {
            if (shop.isOpened() && !shop.isClosing()) pointIn(shop);
        });
        whenClosed(Windows::GameShopWnd, [this] { placeBed(); });
    }

    // At the farm's tab, at that of the crops or at the bed's button: whichever comes next.
    void pointIn(GameShopWindow& shop) {
        const auto point = [&](const Ref<IJXObject>& element, AlignPointArrow align, float away = 0) {
            // This runs every frame, but the arrow and the lock are set only when the element
            // changes. If the same tab is due for a hundred frames, they are set once.
            if (std::exchange(pointedAt_, element) != element)
                pointAndLock(shop.windowRoot(), element, align, {0, away});
        };
        // The outer tab comes before the inner one, and the first that isn't selected ends the
        // search. With the farm open but not the crops, the arrow goes to the crops, and the bed's
        // button has to wait for a later frame.
        for (const GameItemIconBase* tab : std::initializer_list<GameItemIconBase*>{
                 shop.getWindowTabByName(GameShopDepartments::FARM), shop.getSubTabByName("crops")})
            if (tab && !tab->isSelected())
                return point(tab->onMouseOverObject(), AlignPointArrow::Bottom, -50);
        // Until the icons have loaded, the bed counts as missing and the arrow stays where it was.
        if (const GameShopIcon* bed = shop.allIconsLoaded() ? shop.getIconByMetaId(GARDEN_BED_ID) : nullptr)
            point(bed->buyButton(), AlignPointArrow::Left);
    }

    void placeBed() {
        unlock();
        // The shop closes in the same way after a purchase and without one. An empty hand means
        // that nothing was bought, so the step begins again.
        if (!hand().dragObject()) return restart();
        TutorScene::showPanels({});
        showTutorialWindow("TutorTaskStep3", Align::LowerCenter, {-200, -35});
        // This wait must also end when the hand is empty, for the tooltip's button may never have
        // appeared.
        when([] { return shownInTooltip("button_accept") || !hand().dragObject(); },
             [this] { pointAt(shownInTooltip("button_accept"), AlignPointArrow::Right); });
        // Runs beside the wait above. An empty hand may mean a bed put down or one given up, and
        // awaitBed() finds out which.
        when([] { return !hand().dragObject(); }, [this] { awaitBed(); });
    }

    // It falls to the ground before it is asked for. If it never comes, the shop sells another.
    void awaitBed() {
        unlock();
        closeTutorWindow();
        hand().resetDragArea();
        const auto isSettled = [] {
            // While commands for this item are queued, a missing bed proves nothing. Only at zero
            // does hasBed() give the final answer.
            return GameActionProcessor::actionsQueue().getClassCommandsCount(*itemWithId(GARDEN_BED_ID)) == 0;
        };
        // The pause comes first, because a queue looked at before the command is in it would be
        // empty and pass for settled.
        after(1.5f, [=, this] { when(isSettled, [this] { hasBed() ? complete() : restart(); }); });
    }

    // Also covers a run that breaks off while the bed is still in the hand; otherwise awaitBed()
    // has done it already. It replaces the version in EstateStep, so stopWork() isn't called.
    void onRunEnded() override { hand().resetDragArea(); }

    // What the arrow in the shop is at, null before the first one is set.
    Ref<IJXObject> pointedAt_;
};

class TutorStartStep16Finish final : public EstateStep {
public:
    TutorStartStep16Finish() : EstateStep("tutor_step16_finish") {}

private:
    void onExecute() override {
        TutorCast::fetchTaskSupplier(SUPPLIER_IN_THE_GARDEN);
        setScene({.experience = true}, [this] {
            if (!firstTask() || !firstTask()->canCompleteTask()) return completeWithout("task to complete");
            firstTask()->openTaskWindow();
            whenOpened<TaskWindow>(Windows::TaskWindow, [this](TaskWindow& window) { claim(window); });
        });
    }

    // The task is completed when its window has gone, and then its rewards fly.
    void claim(TaskWindow& window) {
        window.ButtonComplete()->setEnable(true);
        pointAndLock(window.windowRoot(), window.ButtonComplete(), AlignPointArrow::Right);
        whenClosed(Windows::TaskWindow, [this] {
            unlock();
            after(1.5f, [this] { complete(); });
        });
    }
};

class FarewellStep : public TutorialDialogStepBase {
public:
    using TutorialDialogStepBase::TutorialDialogStepBase;

private:
    int dialogMode() const override { return DialogMode::MODE_DIALOG; }
    void onExecute() override {
        setScene({.experience = true}, [this] { startDialog(); });
    }
};

class TutorStartStep17FinalMessage final : public FarewellStep {
public:
    TutorStartStep17FinalMessage() : FarewellStep("tutor_step17_dialog", 230003) {}
};

class TutorStep18FinalDialog final : public FarewellStep {
public:
    TutorStep18FinalDialog() : FarewellStep("tutor_step18_final_message", 230005) {}

private:
    static constexpr Point END_SUPPLIER_POS{371, 304};

    // Adds the tutorial's ending to the step's own completion. The scene is released before the
    // camera moves off to the trade post, and the tools window opens only after the base class has
    // completed the step.
    void complete() override {
        TutorScene::release();
        GameContext::world3D->controller.zoom(3, GameContext::world->objects.getFirstByItemName("trade_post"),
                                              CameraDragStrategy::AllowDrag);
        sendTaskSupplierHome();
        TutorialStepBase::complete();
        showToolsHelp();
        Analytics::baseTutorialComplete();
    }

    // The arrow at the task book would be gone before he has read it.
    static void showToolsHelp() {
        WindowProvider::showWindow(Windows::ToolsHelpWindow,
                                   {{"type", ToolsHelpWindowType::CHOP_OBJECTS_TYPE}});
        HUDPanel* top = UIContext::instance().currentTopHUD;
        // Two waits, one inside the other: to wait only for all windows to close could succeed
        // before this one had opened.
        WindowsManager::instance().doWhenOpened(Windows::ToolsHelpWindow, top, [top] {
            WindowsManager::instance().doWhenAllWindowsClosed(top,
                                                              [top] { top->accentOnQuestBookButton(false); });
        });
    }

    static void sendTaskSupplierHome() {
        GameAvatarBase& foreman = TutorCast::taskSupplier();
        // The arguments are ignored, so he is taken off the map however his walk ends.
        const auto leave = [&foreman](bool, const Point&) {
            TutorCast::place(foreman, TutorCast::OFF_THE_MAP);
        };
        // Off the map his x is -1000, so a negative x means that he has already gone and needs no
        // walk.
        if (foreman.x() >= 0) foreman.moveToPosition(END_SUPPLIER_POS, leave);
    }
};

}  // namespace

// The bed must come before the reward, for step 16 ends at once if the task can't be completed.
TutorSteps firstTaskSteps() {
    return makeSteps<TutorStartStep13Dialog, TutorStartStep14Task, TutorStartStep15Bed,
                     TutorStartStep16Finish, TutorStartStep17FinalMessage, TutorStep18FinalDialog>();
}

}  // namespace wrenholt
