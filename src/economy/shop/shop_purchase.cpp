// What happens when the player buys an entry of the shop.
#include "core/commands/done_at_home.h"
#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "display/tools/world_user_action_manager.h"
#include "display/world/world_3d.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/shop/game_shop_departments.h"
#include "economy/shop/shop_item.h"
#include "objects/farm/garden_bed_base.h"
#include "quests/help/handlers/task_help_custom_handler.h"
#include "quests/help/task_help_controller.h"
#include "quests/locations/boat/boat_manager.h"
#include "quests/tasks/task_goal.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/format.h"
#include "tessel/font/markup.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using namespace tessel;

namespace {

// A task id of 0 or less means that the item waits for no task.
bool isWaitingForTask(const ItemMeta& item) {
    return item.showIfTask() > 0 && !TaskManager::instance().isTaskCompleted(item.showIfTask());
}

void tellOfTask(const ItemMeta& item) {
    LocalizationManager& text = *GameContext::text;
    // The item's own explanation goes before the general message about the task.
    if (const std::string key = item.conditionReceivingItem(); !key.empty())
        return MessageBoxUtil::showMessage(text.get(key));
    const DynamicConfig& config = *GameContext::dynamicConfig;
    const int task = item.showIfTask();
    // The task is looked up only if the config knows it; otherwise the message appears with an
    // empty title.
    const std::string title = config.hasTaskWithId(task) ? config.getTaskById(task).name : "";
    MessageBoxUtil::showMessage(formatText(text.get("msgNeedCompleteTask"), title));
}

// Needs unlockRequirements to be set, which buy() checks first. Only the first gain is offered and
// bought. The callback holds its own copy of it, since the list ends with this function.
void askToUnlock(const BuyInfo& info, TryVideoCreate tryVideoCreate) {
    const std::vector<RewardItem> gains = info.unlockRequirements->getPositiveRewardsArray();
    if (gains.empty())
        return MessageBoxUtil::showMessage(GameContext::text->get("shopItemLockedWithoutRequirements"));
    MessageBoxUtil::askAreYouSure(
        info.unlockText("shopItemUnlockAskText"), [unlock = gains.front(), tryVideoCreate] {
            GameShopUtils::buyPseudoItem(*unlock.meta, static_cast<int64_t>(unlock.requiredQuantity),
                                         tryVideoCreate);
        });
}

// For what lies aboard he need only unload.
std::string remindOfBoat(const ItemMeta& item) {
    const BoatManager& boat = BoatManager::instance();
    // Without a boat building nothing counts as aboard. The text brings its own line break, so it
    // can be appended to a question as it is.
    const int64_t aboard = boat.boatBuilding() ? boat.getItemQuantity(item.id) : 0;
    return aboard < 1 ? "" : "\n" + formatText(GameContext::text->get("someAboard"), aboard);
}

// Diamonds are never spent without a question.
void buyOrAsk(const ItemMeta& item, int64_t quantity, TryVideoCreate tryVideoCreate) {
    // The item is held by reference and must outlive the question; the quantity and the way of
    // payment are copied.
    const auto buy = [&item, quantity, tryVideoCreate] {
        GameShopUtils::buyPseudoItem(item, quantity, tryVideoCreate);
    };
    if (GameShopUtils::getPremiumCurrencyCost(item) < 1) return buy();
    // The description is escaped so that its characters aren't taken for markup in the message
    // box.
    const std::string question =
        formatText(GameContext::text->get("msgAreYouSureBuy"), "", escapeMarkup(item.description));
    MessageBoxUtil::askAreYouSure(question + remindOfBoat(item), buy);
}

bool isSownInBeds(const ItemMeta& item) {
    return GardenBedBase::isCrop(item) && item.shopSubDepartment() == GameShopSubDepartments::CROPS;
}

// Builds a goal that belongs to no quest, for one piece of this seed, just to start the help with
// the handler for buying crops.
void helpToPlant(const ItemMeta& seed) {
    TaskGoal goal("event", 1, seed.itemName, "create", 0, 0, GameContext::text->get("helpPlantCropText"));
    goal.customTaskHelpHandlerName = TaskHelpCustomHandler::BUY_CROPS_SHOP_HANDLER;
    TaskHelpController::instance().process(goal);
}

// Creates nothing yet: it only hands the player a tool with which he picks the place. Seeds are
// tested first, so they get the seed tool whatever the payment. False means that there is no 3D
// world to place anything in.
bool place(const ItemMeta& item, TryVideoCreate payment) {
    if (!GameContext::world3D) return false;
    WorldUserActionManager& tools = GameContext::world3D->actionManager;
    if (item.isSeed())
        tools.setSeedBuyAction(item);
    else if (payment == TryVideoCreate::yes)
        tools.setBuyByVideoAction(item);
    else
        tools.setBuyAction(item);
    return true;
}

}  // namespace

// The order of the checks matters: each one returns, so a later one can rely on those before it.
// True means that a window, a help, a placing tool or a payment took over. False covers refusals,
// but also questions and purchases of pseudo items, so it doesn't prove that nothing was bought.
bool ShopItem::buy(ProcessActionWindow processActionWindow, TryVideoCreate tryVideoCreate) {
    const ItemMeta& item = meta();
    if (isWaitingForTask(item)) {
        tellOfTask(item);
        return false;
    }
    // A caller that passes no skips this step and goes on to the purchase instead of opening the
    // offer's window.
    if (item.needShopOpenButton() && processActionWindow == ProcessActionWindow::yes) {
        openSpecificShopWindow();
        return true;
    }
    const bool wantsVideo = tryVideoCreate == TryVideoCreate::yes;
    // Purchases for money are the only ones that may go on away from home. Asking for a video
    // turns an item for money into an ordinary one here.
    const bool isForMoney = item.paymentItem() && !wantsVideo;
    if (!isForMoney && isOnlyDoneAtHome(Command::CREATE, "youCanBuyItemsOnlyAtHome")) return false;
    // An entry that is for a rewarded video pays with it even if the caller didn't ask. The check
    // of the costs below still goes by what the caller asked for.
    const TryVideoCreate payment = isForRewardedVideo() ? TryVideoCreate::yes : tryVideoCreate;
    // Leaves before costs, unlocking and limits are looked at.
    if (GameShopUtils::isFreeAfford(item)) return place(item, payment);

    const BuyInfo info = getBuyInfo(1, wantsVideo ? BuyInfoType::VIDEO : BuyInfoType::DEFAULT);
    const bool hasOtherWay = item.canGetForAds() || item.canGetForSurvey() || item.needShopOpenButton();
    // Errors stop the purchase only if the item has no video, survey or window of its own as
    // another way to it.
    if (!info.errors().empty() && !hasOtherWay) {
        EnoughResourceInfoHelper::showResourceMessage(info.errors());
        return false;
    }
    // Only the unlock can be bought here. The item itself takes another call once that is done.
    if (info.unlockRequirements) {
        askToUnlock(info, payment);
        return false;
    }
    if (isSownInBeds(item)) {
        helpToPlant(item);
        return true;
    }
    if (isForMoney) return PaymentsSetManager::instance().addSetByItemAndInvoke(item);
    if (item.pseudoItem) {
        // The player may still have to answer, so the result can't report a purchase.
        buyOrAsk(item, buyQuantity(), payment);
        return false;
    }
    // The command would refuse it too, but only after the player has looked for a place.
    if (limitReached()) {
        EnoughResourceInfoHelper::showResourceMessage(
            {{ResourceError::LIMIT_IS_REACHED, item, item.limited(), item.limited()}});
        return false;
    }
    return place(item, payment);
}

void ShopItem::openSpecificShopWindow() {
    // Entries that are neither in the action list nor have a window button open nothing.
    if (!meta().inActionList() && !meta().needShopOpenButton()) return;
    const std::string name = meta().offerWindowName();
    if (name == Windows::OfferPayQuestActionWindow)
        return WindowProvider::showWindow(Windows::OfferPayQuestActionWindow, {{"shopItem", this}});
    // A name that matches neither gets the products layout. This includes the piggy bank, which
    // differs only in the window that is opened.
    const OfferWindowType type = name == "OfferActionCustomImageWindow" ? OfferWindowType::CustomItem
                                 : name == "OfferWithDecorActionWindow" ? OfferWindowType::Decor
                                                                        : OfferWindowType::Products;
    const bool isPiggyBank = name == Windows::PiggyBankOfferActionWindow;
    WindowProvider::showWindow(
        isPiggyBank ? Windows::PiggyBankOfferActionWindow : Windows::OfferActionWindowBase,
        {{"shopItem", this}, {"windowType", type}});
}

}  // namespace wrenholt
