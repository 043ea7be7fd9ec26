/*
 * Lists the products being made and hands the chosen one to the bubbles game. On each refresh the
 * window gathers the slots anew from the factories and gives them to its icons, which count the
 * time down by the global timer. An icon listens to that timer from onRefresh until it leaves the
 * scene or its time has run out.
 */
#include "minigames/bubbles/windows/bubbles_craft_window.h"

#include "core/data/date.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "display/world/world.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "objects/factories/factory_base.h"
#include "ui/windows/season_decorations.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- A product ----

void BubblesCraftIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setupButton("ButtonTake", &BubblesCraftIcon::choose, localized("btnSelect"));
}

void BubblesCraftIcon::onRefresh() {
    getTextField("CraftIconName")->setText(data()->description());
    loadImage(data()->iconBundleUrl(), {100, 100});
    setItemTooltip(imageHolder(), *data()->itemMeta);
    // First put on the timer, then shown: showTimeLeft takes the icon off again if its time is
    // over, and in the other order it would stay on. The direct call also fills the text without
    // waiting for a tick.
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { showTimeLeft(); });
    showTimeLeft();
}

void BubblesCraftIcon::onRemoveFromScene() {
    // The timer's callback holds a bare this, so it must not outlast the icon.
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

void BubblesCraftIcon::showTimeLeft() {
    constexpr int64_t almostReady = 3;
    const int64_t left = data()->finishStatusTime();
    // With 3 seconds left the timer is still seen, with 2 it is hidden, and below 0 the icon stops
    // listening.
    getChild("CraftItemTimer")->setActive(left >= almostReady);
    getTextField("CraftItemTimer")->setText(Date::getFormattedTimeTickString(left));
    if (left < 0) GlobalCountDownTimer::instance().removeMeFromTick(this);
}

void BubblesCraftIcon::choose() {
    // The copy keeps the slot alive while the window closes, as setCraftItem gets only a raw
    // pointer afterwards.
    const std::shared_ptr<FactorySlotItem> slot = data();
    WindowProvider::closeWindow(Windows::BubblesCraftWindow);
    BubblesGameManager::instance().setCraftItem(slot.get());
}

// ---- The window ----

void BubblesCraftWindow::initWindowResources() {
    setupButton("CloseButton", &BubblesCraftWindow::closeWindowHandler);
    getTextField("TitleText")->setText(localized("BubblesCraftWndTitul"));
    getTextField("DescriptionText")->setText(localized("BubblesCraftWndDescription"));
    getTextField("ScrollDesc")->setText(localized("BubblesCraftScrollDesc"));
    crafts_.attachPanel(getChild("CraftPanelAnchor"));
    crafts_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
}

void BubblesCraftWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    if (isInitialized()) alignSeasonDecorations(loadedView());
}

// Not those of the draftsman and the lighthouse.
static FactoryBase::Slots craftsUnderWay() {
    FactoryBase::Slots slots;
    // A slot with no time left is passed over even if it still counts as crafting, in line with
    // onObjectSelected, which speeds up nothing with less than 1 second to go.
    for (const FactoryBase* factory : GameContext::world->objects.getAllByClass<FactoryBase>())
        for (const auto& slot : factory->items())
            if (slot->isCrafting() && slot->finishStatusTime() > 0) slots.push_back(slot);
    return slots;
}

void BubblesCraftWindow::onRefreshWindow() {
    const FactoryBase::Slots slots = craftsUnderWay();
    // 258 is also the width of an icon's cell in crafts_, so change both together.
    UiLayoutHelper::fitFrame(getChild("Frame"), getChild("CloseButton"), slots.size(), 258, 284);
    crafts_.show(slots);
    getChild("CraftPanelAnchor")->setActive(!slots.empty());
    getChild("ScrollDesc")->setActive(slots.empty());
}

}  // namespace wrenholt
