/*
 * Puts a yes-or-no question before an object is sold or sent to the shed, and queues the command
 * only on yes. Both modes share DisposalTool, which gets its cursor, question and refusal text
 * from the Way that the subclass hands over. A tap goes through isAllowedForAction first;
 * askToSell and askToSendToShed don't check it themselves, so whoever calls them directly has to.
 */
#include "display/tools/disposal_tools.h"

#include "core/commands/game_action_processor.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/model/object_base.h"
#include "tessel/data/format.h"
#include "ui/controls/predefined_action_cursors.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {
namespace {

void ask(const std::string& question, std::string_view command, ObjectBase& obj) {
    // It holds a bare reference and runs only when the player answers, by which time the object
    // may be gone; hence the whileAlive around it below. The ID and name are read at that moment
    // too, not when the question is put.
    const auto send = [command, &obj] {
        GameActionProcessor::actionsQueue().enqueueActionWithObject(
            command, &obj, {{"itemID", obj.objectDBID()}, {"className", obj.itemName()}});
    };
    LocalizationManager& text = *GameContext::text;
    MessageBoxUtil::showWarning(question, text.get("btnYes"), whileAlive(&obj, send), text.get("btnNo"));
}

}  // namespace

void askToSell(ObjectBase& obj) {
    ask(GameShopUtils::getSellObjectMessage(obj.meta()), Command::SELL, obj);
}

void askToSendToShed(ObjectBase& obj) {
    ask(tessel::formatText(GameContext::text->get("msgAreYouShureAddToShed"), obj.description()),
        Command::ADD_ITEM_TO_SHED, obj);
}

void DisposalTool::init() {
    UserActionBase::init();
    addActionCursor(way_.cursor);
}

void DisposalTool::onSceneClick(const Vec3&, ObjectBase* obj) {
    // A tap on empty ground neither asks nor refuses.
    if (!obj) return;
    if (isAllowedForAction(*obj))
        way_.ask(*obj);
    else
        refuse(*obj, way_.refusalKey);
}

WrenholtUserActionSell::WrenholtUserActionSell()
    : DisposalTool({PredefinedActionCursors::SELL, askToSell, "msgCantSellObject"}) {}

bool WrenholtUserActionSell::isAllowedForAction(const ObjectBase& obj) const {
    return obj.canSell() && !obj.isGhost;
}

WrenholtUserActionShed::WrenholtUserActionShed()
    : DisposalTool({PredefinedActionCursors::INVENTORY, askToSendToShed, "msgCantMoveObjectToShed"}) {}

bool WrenholtUserActionShed::isAllowedForAction(const ObjectBase& obj) const {
    return obj.canBeSendToShedByTool();
}

}  // namespace wrenholt
