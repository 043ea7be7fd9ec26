/*
 * Fills the inherited form from the saved union when the page comes on the scene, and after that
 * works by comparing the two. The form fields hold the edits, playerUnion() gives the saved state,
 * and onRefresh() turns the difference and the player's ownership into which buttons are shown.
 * Saving and leaving both end as commands in the actions queue. Dissolving has no command of its
 * own: it is a leave by the last member.
 */
#include "social/unions/windows/membership/union_settings_window_part.h"

#include "core/commands/done_at_home.h"
#include "core/commands/game_action_processor.h"
#include "core/data/url_variables.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

static UnionPointer playerUnion() {
    return UnionManager::instance().playerUnion();
}

static void leaveUnion() {
    GameActionProcessor::actionsQueue().enqueueAction(Command::LEAVE_UNION);
}

void UnionSettingsWindowPart::initResources() {
    UnionFormWindowPart::initResources();
    using Page = UnionSettingsWindowPart;
    setupButton("LeaveUnionButton", &Page::leaveUnionButtonClickHandler, localized("leaveUnionButton"));
    setupButton("DissolveUnionButton", &Page::dissolveUnionButtonClickHandler,
                localized("dissolveUnionButton"));
    setupButton("SaveChangesButton", &Page::saveChangesButtonClickHandler, localized("btnSave"));
    ButtonHelper::setupButtonLabel(getChild("SaveChangesDisableButton"), localized("btnSave"));
}

// Without a union the fields keep what they held. The copy has to come before refresh(), which
// compares the fields with the saved union.
void UnionSettingsWindowPart::onAddToScene() {
    if (const UnionPointer saved = playerUnion()) {
        name = saved->fullUnionName;
        description = saved->fullUnionDescription;
        unionType = saved->unionType;
        // Capping the level can itself make a change: with a saved minimum of 30 and an owner of
        // level 20 the field becomes 20, so checkUnionParametersChanges() is true before he has
        // touched anything.
        minimumLevel = saved->unionMemberMinLevel;
        // Who was handed a union can't ask for more than he has himself.
        if (mayEdit()) minimumLevel = std::min(minimumLevel, player().level);
        setEmblem(saved->emblem);
        setLanguage(saved->unionPriorityLanguage);
    }
    refresh();
}

void UnionSettingsWindowPart::onRefresh() {
    UnionFormWindowPart::onRefresh();
    const bool isChanged = checkUnionParametersChanges();
    getChild("LeaveUnionButton")->setActive(!mayEdit());
    getChild("DissolveUnionButton")->setActive(mayEdit());
    // The two save buttons share one condition and its opposite, so an owner sees exactly one of
    // them and other members see neither.
    getChild("SaveChangesButton")->setActive(mayEdit() && isChanged);
    getChild("SaveChangesDisableButton")->setActive(mayEdit() && !isChanged);
}

bool UnionSettingsWindowPart::mayEdit() const {
    return player().isUnionOwner();
}

// Falls back on the saved name, so that an emptied field stands for no change; without a union it
// gives back the field as it is.
std::string UnionSettingsWindowPart::nameIfEmpty() const {
    return playerUnion() ? playerUnion()->fullUnionName : name;
}

std::string UnionSettingsWindowPart::descriptionIfEmpty() const {
    return playerUnion() ? playerUnion()->fullUnionDescription : description;
}

bool UnionSettingsWindowPart::checkUnionParametersChanges() const {
    const UnionPointer saved = playerUnion();
    if (!saved) return false;
    // Emblems are compared by their three indices, so two emblem objects with the same border,
    // background and image count as equal.
    const auto parts = [](const UnionEmblem& emblem) {
        return std::tuple(emblem.borderIndex(), emblem.backgroundIndex(), emblem.imageIndex());
    };
    return name != saved->fullUnionName || description != saved->fullUnionDescription ||
           minimumLevel != saved->unionMemberMinLevel || unionType != saved->unionType ||
           language() != saved->unionPriorityLanguage || parts(emblem()) != parts(saved->emblem);
}

void UnionSettingsWindowPart::leaveUnionButtonClickHandler() {
    if (isOnlyDoneAtHome(Command::LEAVE_UNION)) return;
    MessageBoxUtil::askAreYouSure(localized("unionSafeLeaveUnion"), &leaveUnion);
}

void UnionSettingsWindowPart::dissolveUnionButtonClickHandler() {
    // Asks about LEAVE_UNION because that is the command that dissolving sends in the end.
    if (isOnlyDoneAtHome(Command::LEAVE_UNION)) return;
    // The owner is counted too, so 1 member means alone and 2 already forbid it. Having no union
    // gives false, which ends in the refusal message.
    const auto isAlone = [] { return playerUnion() && playerUnion()->membersCount < 2; };
    if (!isAlone()) return MessageBoxUtil::showMessage(localized("unionCanNotRemove"));
    // The conditions are read afresh on confirmation. If he still owns the union but a second
    // member is there, nothing is sent; if he no longer owns it, the same command merely takes him
    // out.
    MessageBoxUtil::askAreYouSure(localized("unionSafeRemoveUnion"), [isAlone] {
        // Somebody may have joined meanwhile, and he may have handed it over.
        if (isAlone() || !player().isUnionOwner()) leaveUnion();
    });
}

// Nothing is queued unless checkSettings() agrees.
void UnionSettingsWindowPart::saveChangesButtonClickHandler() {
    if (checkSettings()) GameActionProcessor::actionsQueue().enqueueAction(Command::UPDATE_UNION, settings());
}

}  // namespace wrenholt
