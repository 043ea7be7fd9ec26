/*
 * Shows one order by switching between four containers that are built once and reused. Each
 * refresh chooses a container from the slot's state, activates it alone, and hands it the slot's
 * data.
 */
#include "quests/expeditions/windows/traveller_expedition_task_icon.h"

#include "quests/expeditions/traveller_expedition_base.h"
#include "quests/tasks/task_base.h"

namespace wrenholt {

// All four are made up front, each on its own child view, because onRefresh dereferences every one
// of them whichever is chosen.
void TravellerExpeditionTaskIcon::initResourcesIcon() {
    UIWindow& window = *parentWindow();
    active_.emplace(window, getChild("ActiveContainerView")).init();
    ready_.emplace(window, getChild("ReadyContainerView")).init();
    completed_.emplace(window, getChild("CompletedContainerView")).init();
    wait_.emplace(window, getChild("WaitContainerView")).init();
}

// The first match wins. FINISHED comes before the check of the task, as it needs none. An
// expedition that can start puts its active orders to rest, even those that could be handed in.
// Ready comes before declined, so an order that is both shows the complete button and not the
// wait.
OrderContainer* TravellerExpeditionTaskIcon::chooseContainer() {
    const ExpeditionOrderWindowData& slot = data();
    if (slot.state() == TravellerExpeditionOrderState::FINISHED) return &*completed_;
    if (slot.state() != TravellerExpeditionOrderState::ACTIVE || !slot.task()) return nullptr;
    if (slot.expedition->canStart()) return &*completed_;
    if (slot.task()->canCompleteTask()) return &*ready_;
    if (slot.isDeclined()) return &*wait_;
    return &*active_;
}

// The one that stays isn't hidden on the way, or a refresh would take a button from under the finger.
void TravellerExpeditionTaskIcon::onRefresh() {
    if (!data().isThere()) return;
    OrderContainer* chosen = chooseContainer();
    for (OrderContainer* container :
         std::initializer_list<OrderContainer*>{&*active_, &*ready_, &*completed_, &*wait_})
        container->setActive(container == chosen);
    getChild("PremiumBackView")->setActive(data().isGolden());
    getChild("CasualBackView")->setActive(!data().isGolden());
    if (!chosen) return;
    chosen->onSetup(data());
    // Cleared only after onSetup, which reads the flag to decide whether the rewards go back to
    // their first page.
    data().setIsNewState(false);
}

}  // namespace wrenholt
