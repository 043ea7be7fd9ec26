// The first tutorial fills an order: the player reads it, fetches wheat and an egg, delivers, and gets a
// level.
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_3d.h"
#include "economy/rewards/level_up_manager.h"
#include "guidance/tutorial/steps/estate_step.h"
#include "guidance/tutorial/steps/wrenholt_tutor_steps_provider.h"
#include "objects/animals/animal_base.h"
#include "objects/characters/game_avatar_base.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/posts/trade_post_base.h"
#include "platform/users/game_user.h"
#include "quests/orders/order_manager.h"
#include "quests/orders/windows/order_window.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Walks the player through one order: read it at the board, cut the wheat, take the egg, deliver,
// and rise above level one. Both visits to the board go through OrderBoardStep, which picks the
// order, locks its window and stops the list from scrolling until the run ends. The steps hand
// nothing to each other: they find the order, the bed or the animal in the world again, and end
// through completeWithout if it isn't there.
constexpr Point SUPPLIER_AT_THE_BEDS{330, 304};

class OrderBoardStep : public EstateStep {
public:
    using EstateStep::EstateStep;

protected:
    using Order = std::shared_ptr<OrderDetailBase>;

    // Above what the order asks for and pays.
    void speakOfOrder(std::string_view textKey) {
        showTutorialWindow(textKey, Align::MiddleCenter, {0, 338});
    }

    // The last one that asks for two kinds of goods
    static Order firstOrder() {
        // Later matches replace earlier ones: if the active orders ask for two, three and two
        // kinds of goods, the third is returned. Null if none asks for exactly two.
        Order found;
        for (const Order& order : OrderManager::instance().ordersData())
            if (order->isActive() && order->itemsData().size() == 2) found = order;
        return found;
    }
    static OrderItemIcon* iconIn(OrderWindow& window) {
        // Compares shared pointers, so it looks for the icon of this very order and not of one
        // with equal contents.
        return window.ordersList().findIconWithData([](const Order& order) { return order == firstOrder(); });
    }

    // Nothing in its window takes input at first.
    void leadToOrderBoard(std::string_view textKey, std::function<void(OrderWindow&)> onOpened) {
        TradePostBase* board = objectNamed<TradePostBase>("trade_post");
        if (!board || !firstOrder()) return completeWithout("order");
        TutorCast::fetchTaskSupplier(SUPPLIER_AT_THE_BEDS);
        lookAt(*board, 1.2f);
        highlight(*board);
        showTutorialWindow(textKey);
        whenOpened<OrderWindow>(Windows::OrderWindow, [=, this](OrderWindow& window) {
            unhighlight();
            closeTutorWindow();
            // The whole window is locked until the order's icon is ready, so that the player can't
            // pick another order meanwhile.
            lock(window.windowRoot());
            window_ = window;
            // The list goes to its start before scrolling is switched off, for the player can't
            // move it afterwards.
            window.ordersList().scrollAtDataIndex(0);
            window.ordersList().setScrollEnabled(false);
            // The icon may come later than the window. Because of this wait, showOrder() and
            // deliver() may dereference iconIn() without a test.
            when([&window] { return iconIn(window) && iconIn(window)->initialized(); },
                 [=, &window] { onOpened(window); });
        });
    }

    void onRunEnded() override {
        // The handle is emptied as it is read, so a second call does nothing, nor does a run that
        // never opened the window. This replaces the version in EstateStep, so stopWork() isn't
        // called; the board steps never ask for work on an object.
        if (const auto window = std::exchange(window_, nullptr)) window->ordersList().setScrollEnabled(true);
    }

private:
    tessel::Handle<OrderWindow> window_;
};

class TutorStartStep8Order final : public OrderBoardStep {
public:
    TutorStartStep8Order() : OrderBoardStep("tutor_step8_order_board") {}

private:
    void onExecute() override {
        setScene({.experience = true}, [this] {
            leadToOrderBoard("TutorOrderBoardStep1", [this](OrderWindow& window) { showOrder(window); });
        });
    }

    void showOrder(OrderWindow& window) {
        const OrderItemIcon& icon = *iconIn(window);
        showTutorialWindow("TutorOrderBoardStep2");
        pointAt(icon.onMouseOverObject(), AlignPointArrow::Right);
        lock(window.windowRoot(), icon.view());
        // Set before an order is selected, so closing the window completes the step at either
        // stage.
        whenClosed(Windows::OrderWindow, [this] { complete(); });
        // Zero is a valid index, the first order in the list; a negative one means that none is
        // selected yet.
        when([&window] { return window.ordersList().selectedDataIndex() >= 0; },
             [this, &window] {
                 speakOfOrder("TutorOrderBoardStep3");
                 pointAndLock(window.windowRoot(), window.closeButtonView(), AlignPointArrow::Left);
             });
    }
};

class TutorStartStep9Wheat final : public EstateStep {
public:
    TutorStartStep9Wheat() : EstateStep("tutor_step9_wheat") {}

private:
    static constexpr Point END_FARMER_POS{333, 302}, BED_COORDS{334, 304};

    // Null for a missing bed as well as for one that isn't ripe. The step therefore sees the
    // harvest as this result turning null.
    static GardenBedBase* ripeBed() {
        GardenBedBase* bed = objectAt<GardenBedBase>(BED_COORDS);
        return bed && bed->isCOMPLETED() ? bed : nullptr;
    }

    void onExecute() override {
        setScene({.experience = true}, [this] {
            if (!ripeBed()) return completeWithout("ripe wheat");
            lookAt(*ripeBed(), 1.2f);
            walk(END_FARMER_POS, SUPPLIER_AT_THE_BEDS, [this] {
                showTutorialWindow("TutorOrderBoardStep4");
                askToWorkOn(ripeBed(), 3);
                when([] { return !ripeBed(); }, [this] { complete(); });
            });
        });
    }
};

class TutorStartStep10Chicken final : public EstateStep {
public:
    TutorStartStep10Chicken() : EstateStep("tutor_step10_chicken") {}

private:
    static constexpr Point END_FARMER_POS{337, 300};

    // By her egg and not by her place, for she walks about.
    static AnimalBase* chicken() {
        // Takes the first animal whose product is ready, whatever its kind. With two such animals
        // the step doesn't end after one is emptied, but only when none is left.
        for (AnimalBase* animal : GameContext::world->objects.getAllByClass<AnimalBase>())
            if (animal->isProductCompleted()) return animal;
        return nullptr;
    }

    void onExecute() override {
        setScene({.experience = true}, [this] {
            if (!chicken()) return completeWithout("egg");
            lookAt(*chicken(), 1.5f);
            walk(END_FARMER_POS, SUPPLIER_AT_THE_BEDS, [this] {
                showTutorialWindow("TutorOrderBoardStep5");
                askToWorkOn(chicken(), 3);
                when([] { return !chicken(); },
                     [this] {
                         // The message goes at once, while the step itself lasts a second longer.
                         // Left to onRunEnded(), it would stay up for that second.
                         stopWork();
                         after(1, [this] { complete(); });
                     });
            });
        });
    }
};

class TutorStartStep11Order final : public OrderBoardStep {
public:
    TutorStartStep11Order() : OrderBoardStep("tutor_step11_order_board") {}

private:
    void onExecute() override {
        setScene({.experience = true}, [this] {
            // With no order at all this test lets the step go on, and leadToOrderBoard() ends it
            // for want of an order.
            if (firstOrder() && !firstOrder()->isReady()) return completeWithout("goods to deliver");
            leadToOrderBoard("TutorOrderBoardStep6", [this](OrderWindow& window) { deliver(window); });
        });
    }

    void deliver(OrderWindow& window) {
        // The order is picked for the player this time, so that only the delivery is left to him.
        iconIn(window)->onTutorIconClick();
        speakOfOrder("TutorOrderBoardStep7");
        const Ref<IJXObject> button = window.completeOrderButtonView();
        button->setEnable(true);
        pointAndLock(window.windowRoot(), button, AlignPointArrow::Right);
        button->onMouseClick.addOnce(run(), [this] {
            WindowsManager::instance().closeAllOfType(Windows::OrderWindow);
            complete();
        });
        // Leaving the window without delivering starts the step again, for the next one counts on
        // the experience that the order pays.
        whenClosed(Windows::OrderWindow, [this] { restart(); });
    }
};

class TutorStartStep12LevelUp final : public EstateStep {
public:
    TutorStartStep12LevelUp() : EstateStep("tutor_step12_level_up") {}

private:
    bool canExecute() const override { return player().level == 1; }

    // The celebration comes by itself, and leads the camera.
    void onExecute() override {
        GameContext::world3D->camera.snapCameraToObject(nullptr);
        setScene({.experience = true}, [this] {
            // With too little experience no new level would come, and the step would wait for
            // ever. If the level takes 50, a player with 49 is passed on here and one with 50
            // waits. Whoever has risen meanwhile goes on to the waits below, where the second is
            // met at once.
            if (player().level == 1 && player().exp() < LevelUpManager::instance().experienceToNextLevel())
                return completeWithout("new level");
            whenOpened(Windows::LevelUpWindow, [this](UIWindow& window) { pointAtButton(window); });
            // Completion hangs on the level and not on the window, so the step ends even if the
            // window is never seen.
            when([] { return player().level > 1; }, [this] { after(1.5f, [this] { complete(); }); });
        });
    }

    void pointAtButton(UIWindow& window) {
        after(4, [this, &window] {
            // The player may have closed the window during the four seconds, so it is tested
            // before its button is looked up.
            if (window.isOpened() && !window.isClosing())
                pointAt(window.loadedView()->getChild("ContinueButton"), AlignPointArrow::Left);
        });
        whenClosed(Windows::LevelUpWindow, [this] { unlock(); });
    }
};

}  // namespace

// The order matters: wheat and egg come before the delivery, which ends at once while the order
// isn't ready, and the level comes after it.
TutorSteps firstOrderSteps() {
    return makeSteps<TutorStartStep8Order, TutorStartStep9Wheat, TutorStartStep10Chicken,
                     TutorStartStep11Order, TutorStartStep12LevelUp>();
}

}  // namespace wrenholt
