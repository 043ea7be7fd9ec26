/*
 * Shared means of the guided helps: an arrow that appears when the camera arrives, the foreman's
 * exit, and the marks for a help's begin and end.
 */
#include "quests/help/handlers/guided_help.h"

#include "core/time/timer_helper.h"
#include "objects/characters/avatar_manager.h"
#include "objects/characters/game_avatar_base.h"
#include "objects/selection/game_object_ui.h"
#include "quests/help/task_help_controller.h"
#include "quests/help/task_helper.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

constexpr Point END_SUPPLIER_POS{18, -10};

void walkToSeat(GameAvatarBase& foreman) {
    foreman.tooltipItemMeta = nullptr;
    foreman.objectUI()->hideIconsTooltip();
    foreman.objectUI()->hideSpecialTooltip();
    // The walk's result is ignored: the foreman is put exactly on his seat in either case.
    foreman.moveToPosition(END_SUPPLIER_POS, [&foreman](bool, const Point&) {
        foreman.setPosition(END_SUPPLIER_POS.x, END_SUPPLIER_POS.y, 0.374f);
        foreman.setRotation(33);
        foreman.playSitAnimation();
    });
}

}  // namespace

void ObjectAccent::show(ObjectBase* object, float seconds) {
    hide();
    object_ = object;
    // A fresh owner for each call means that a camera still on its way to an earlier object brings
    // up no arrow there.
    wanted_ = std::make_unique<tessel::Trackable>();
    TaskHelper::lookAt(object, seconds,
                       whileAlive(wanted_.get(), [object] { object->objectUI()->showPointArrow(); }));
}

void ObjectAccent::hide() {
    // The object is kept after hiding, so that showAgain can return to it.
    if (std::exchange(wanted_, nullptr) && object_) object_->objectUI()->hidePointArrow();
}

void returnVuzuvuToStartPos() {
    GameAvatarBase* foreman = AvatarManager::instance().taskSupplierAvatar();
    if (!foreman) return;
    foreman->playLevelUpAnimation();
    // He cheers for two seconds before he walks; whileAlive covers his going in that time.
    TimerHelper::setTimeout(whileAlive(foreman, [foreman] { walkToSeat(*foreman); }), 2);
}

void hideVuzuvu() {
    GameAvatarBase* foreman = AvatarManager::instance().taskSupplierAvatar();
    if (!foreman) return;
    foreman->tooltipItemMeta = nullptr;
    foreman->setPosition(-1000, -1000);
}

void beginGuidedHelp() {
    TaskHelpController::onHelpRunned();
    UIContext::instance().updateGuiPanelsOnAction();
}

void endGuidedHelp() {
    TaskHelpController::onHelpCompleted();
    UIContext::instance().updateGuiPanelsOnAction();
}

}  // namespace wrenholt
