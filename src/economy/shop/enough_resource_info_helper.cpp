/*
 * Turns a list of what is lacking into one thing for the player to see: a question, a message or
 * the mini market. showResourceMessage tests the errors in a fixed order and acts on the first
 * match, so the rest go unmentioned until the next attempt. The functions for energy and shots
 * build lists of items for showResWindow, and those for gold, coins and crops choose a place for
 * showShopWindow. isSeen keeps windows from being opened where no windows manager exists.
 */
#include "economy/shop/enough_resource_info_helper.h"

#include <algorithm>

#include "core/config/dynamic_config.h"
#include "core/data/date.h"
#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/buffs/buff_manager.h"
#include "economy/rewards/warm_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "objects/farm/wild_object_base.h"
#include "objects/model/object_base.h"
#include "quests/help/task_helper.h"
#include "quests/locations/location_bonus_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

using Errors = std::vector<ResourceError>;
using Helper = EnoughResourceInfoHelper;
using Type = EnoughResourceInfoHelperType;

bool isSeen() {
    return WindowsManager::exists();
}

// Finds the first shortage of this item. The code is tested before the meta is read, so only
// errors of this code need one. The result points into the caller's vector and is valid only as
// long as that is alive and unchanged.
const ResourceError* extractResourceError(std::string_view itemName, const Errors& errors) {
    const auto found = std::ranges::find_if(errors, [&](const ResourceError& error) {
        return error.code == ResourceError::INSUFFICIENT_RESOURCE && error.meta->itemName == itemName;
    });
    return found == errors.end() ? nullptr : &*found;
}

// Compares only the code of each error and returns the first match. The pointer has the same
// limits as that of extractResourceError.
const ResourceError* extractCodeError(ResourceError::Code code, const Errors& errors) {
    const auto found = std::ranges::find(errors, code, &ResourceError::code);
    return found == errors.end() ? nullptr : &*found;
}

// How the mini market is asked for a card.
ResourceError oneOf(const ItemMeta& item) {
    // The mini market takes its cards as a list of errors, so an item on offer has to be put as a
    // shortage of it.
    return {ResourceError::INSUFFICIENT_RESOURCE, item, 1, 0};
}

// The text of the key has to take the missing quantity. The action belongs to the "btnAdd" button;
// the other gets none.
void offerToAdd(std::string_view key, const ResourceError& error, MessageBoxUtil::Action add) {
    MessageBoxUtil::showAsk(formatText(localized(key), error.requiredErrorQuantity), localized("btnAdd"),
                            std::move(add), localized("btnOk"));
}

void offerHelper(const ResourceError& error, ObjectBase* target) {
    const std::string energy = LanguageHelper::getObjectsPluralFormWithQuantity(
        ItemMeta::orNone(itemNamed(ResourceNames::ENERGY)), error.requiredErrorQuantity);
    // The answer comes after this function has returned, so the target is kept in a handle and
    // tested then. A null target, or one that is no wild object, gives an empty handle, and the
    // player reads that there are no helpers.
    const auto callHelper = [wild = tessel::Handle(dynamic_cast<WildObjectBase*>(target))] {
        if (wild) return TaskHelper::startFactoryHelperRemove(*wild);
        MessageBoxUtil::showMessage(localized("haveNotHelpersOnLocation"));
    };
    MessageBoxUtil::showAsk(formatText(localized("msgNeedMorePower"), energy), localized("btnDoYourself"),
                            Helper::onAddEnergyClick, localized("btnHelper"), callHelper);
}

// For what can't be had anywhere.
std::string obstacleText(const Errors& errors) {
    // The first match wins: a reached limit, then the pseudo limit, then a missing object. An
    // empty list ends at "no_resources".
    if (const ResourceError* error = extractCodeError(ResourceError::LIMIT_IS_REACHED, errors))
        return GameShopUtils::limitReachedText(*error->meta);
    if (extractCodeError(ResourceError::PSEUDO_LIMIT_IS_REACHED, errors))
        return localized("limited_text_purchases");
    if (const ResourceError* error = extractCodeError(ResourceError::NEED_DEPENDENCY_OBJECT, errors))
        return formatText(localized("need_dependency_object"), error->meta->description);
    return localized("no_resources");
}

}  // namespace

void Helper::showResourceMessage(const Errors& resources, ObjectBase* target) {
    if (!isSeen()) return;
    // Closed before anything else is shown, so an earlier list of cards does not stay open beside
    // the new message.
    WindowProvider::closeWindow(Windows::MiniMarketWnd);
    // If 5 diamonds and 50 coins are lacking, only the question about the 5 diamonds appears. The
    // coins get their turn when the player tries again with enough diamonds.
    if (const ResourceError* error = extractResourceError(ResourceNames::PREMIUM_CURRENCY, resources))
        return offerToAdd("not_enough_gold", *error, showGoldWindow);
    if (const ResourceError* error = extractResourceError(ResourceNames::GAME_COINS, resources))
        return offerToAdd("not_enough_coins", *error, showCoinsWindow);
    if (extractResourceError(ResourceNames::ENERGY, resources)) return onAddEnergyClick();
    // Nothing sells warmth.
    if (const ResourceError* error = extractResourceError(ResourceNames::WARM, resources))
        return MessageBoxUtil::showMessage(
            formatText(localized("not_enough_warm"), error->requiredErrorQuantity));
    // A code of its own, apart from the shortage of energy above. Only at home is a helper
    // offered; elsewhere the player goes straight to the energy window.
    if (const ResourceError* error = extractCodeError(ResourceError::NEED_MODE_POWER, resources))
        return LocationManager::instance().inHomeLocation() ? offerHelper(*error, target)
                                                            : onAddEnergyClick();
    // Diamonds, coins, energy and warmth have returned by now, so this is about other items. The
    // whole list is passed on, including errors of other codes.
    if (extractCodeError(ResourceError::INSUFFICIENT_RESOURCE, resources))
        return showResWindow(resources, Type::TYPE_RES);
    // Without a target there is no view to show the message at, so null is passed.
    UIContext::instance().showErrorMessage(target ? target->view : nullptr, obstacleText(resources));
}

void EnoughResourceInfoHelper::showWarmWindow() {
    if (!isSeen()) return;
    // The speaker depends on the location the player is in at this moment.
    const int host =
        LocationBonusManager::getCharacterIdByLocationId(LocationManager::instance().currentLocation().id);
    const std::string time = Date::getDurationString(0, WarmManager::instance().secondsToThaw(), 1);
    WindowProvider::showCharacterDialogWindow(host, formatText(localized("too_cold_to_work"), time));
}

// ---- The mini market ----

void Helper::showResWindow(Errors resources, Type type) {
    // Taken by value and moved on: the lists built below are handed over without a copy, while
    // showResourceMessage copies its own.
    if (!isSeen()) return;
    WindowProvider::showWindow(
        Windows::MiniMarketWnd,
        {{"windowData", EnoughResourceInfoHelperDescriptor{std::move(resources), type}}});
}

void Helper::showEnergyWindow() {
    // Items are compared by the address of their meta, not by name. Entries for A, A and B give
    // two cards, with A in its first place. If nothing is sold, the window still opens, with an
    // empty list.
    Errors offers;
    // An item that is sold for videos, too, has two entries.
    for (const IShopItem* entry : GameShopManager::instance().getShopItemsByDepartments(
             GameShopDepartments::OTHER, GameShopSubDepartments::ENERGY))
        if (std::ranges::find(offers, &entry->meta(), &ResourceError::meta) == offers.end())
            offers.push_back(oneOf(entry->meta()));
    showResWindow(std::move(offers), Type::TYPE_POWER);
}

void Helper::showShootingRangeWindow() {
    // The cards follow the order of the names, and a name that the config does not know is
    // skipped.
    Errors offers;
    for (const char* name : {"shooting_range_shot", "shooting_range_shot_pack1", "shooting_range_shot_pack2",
                             "shooting_range_shot_pack3"})
        if (const ItemMeta* shots = GameContext::dynamicConfig->getItemMetaByName(name))
            offers.push_back(oneOf(*shots));
    showResWindow(std::move(offers), Type::TYPE_OTHER);
}

void Helper::onAddEnergyClick() {
    // Comes before the window and is not held back by isSeen; only the window is.
    BuffManager::instance().tryEnergyOverTrigger();
    showEnergyWindow();
}

// ---- The shop ----

void Helper::showShopWindow(std::string_view department, std::string_view subDepartment,
                            std::string_view itemName) {
    if (!isSeen()) return;
    ParametersCollection parameters;
    // Empty arguments are left out of the parameters. A sub department counts only together with a
    // department, so one given alone is ignored.
    if (!itemName.empty()) parameters.set("itemName", itemName);
    if (!department.empty()) {
        parameters.set("department", department);
        parameters.set("sub_department", subDepartment);
    }
    GameShopManager::openShopWindow(std::move(parameters));
}

// Takes no arguments, so it can also serve as the action of offerToAdd.
void Helper::showGoldWindow() {
    showShopWindow(GameShopDepartments::PREMIUM, GameShopSubDepartments::GOLD);
}

void Helper::showCoinsWindow() {
    showShopWindow(GameShopDepartments::PREMIUM, GameShopSubDepartments::COINS);
}

void Helper::showShopFarmCropsWindow() {
    // The sub department is read from the definition of the wheat, so the shop opens where that
    // item is sorted, even if the definitions move it.
    showShopWindow(GameShopDepartments::FARM, ItemMeta::orNone(itemNamed("wheat")).shopSubDepartment());
}

void Helper::showVipWindow() {
    if (isSeen()) WindowProvider::showWindow(Windows::VipHelpWnd);
}

}  // namespace wrenholt
