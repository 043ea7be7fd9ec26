/*
 * Offers, starts and collects research in a workshop that has one slot. Names listed by the
 * workshop's definition are filtered down to products with a recipe that are still wanted, and
 * then turned into recipe data for the window. Starting and collecting only send commands, and
 * processLocalCreateProduct checks a start again before the base factory carries it out. The
 * functions at the end register the class and its commands.
 */
#include "objects/draftsman/factory_draftsman.h"

#include "core/commands/game_actions.h"
#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/dialogs/characters_helper.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/draftsman/draftsman_factory_base_recipe_data.h"
#include "objects/model/object_commands.h"
#include "objects/model/object_manager.h"
#include "platform/users/game_user.h"
#include "tessel/data/numbers.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Research from this level on is never announced.
constexpr int secretLevel = 999;

// The number of entries serves as the highest step, so the keys must run from "1" without gaps.
int stepsListedBy(const ItemMeta& workshop) {
    return static_cast<int>(workshop.allStepsCraftItems().size());
}

std::vector<std::string> namesOfStep(const ItemMeta& workshop, int step) {
    std::vector<std::string> names;
    for (const tessel::Json& name : workshop.allStepsCraftItems()[tessel::numberText(step)])
        names.push_back(name.asText());
    return names;
}

// Does nothing while there is no windows manager, so command handlers may call it regardless.
void letTedSay(std::string_view key) {
    if (WindowsManager::exists())
        WindowProvider::showCharacterDialogWindow(CharactersHelper::TED_CHARACTER_ID, localized(key));
}

void closeItsWindow() {
    if (WindowsManager::exists()) WindowProvider::closeWindow(Windows::FactoryDraftsmanWindow);
}

}  // namespace

void FactoryDraftsman::completeBuild() {
    FactoryBase::completeBuild();
    closeItsWindow();
}

int64_t FactoryDraftsman::slotCraftableTime() const {
    return singleItem() ? getCraftableTime(*singleItem()->itemMeta) : -1;
}

// ---- What can be researched ----

std::vector<std::string> FactoryDraftsman::getAllStepsProduceItems(int factoryID) {
    const ItemMeta& workshop = ItemMeta::orNone(itemWithId(factoryID));
    std::vector<std::string> names;
    // Stops at the workshop's own step: with two steps listed, a definition of step 1 gives only
    // the names under "1", and one of step 2 gives both lists.
    for (int step = 1; step <= std::min(stepsListedBy(workshop), workshop.currentBuildStep()); step++)
        std::ranges::move(namesOfStep(workshop, step), std::back_inserter(names));
    return names;
}

bool FactoryDraftsman::canProduceItem(int factoryID, int productID) {
    const ItemMeta* product = itemWithId(productID);
    // An unknown product is refused. The comparison goes by name because the lists hold names, not
    // ids.
    return product && std::ranges::count(getAllStepsProduceItems(factoryID), product->itemName) > 0;
}

int FactoryDraftsman::getRequiredFactoryLevel(std::string_view productName) const {
    // Counts upwards, so a product listed by several steps gets the lowest. The -1 for an unlisted
    // one lets isFactoryLevelEnough() pass it, which means that check alone doesn't prove the
    // workshop makes it.
    for (int step = 1; step <= stepsListedBy(meta()); step++)
        if (std::ranges::count(namesOfStep(meta(), step), productName) > 0) return step;
    return -1;
}

bool FactoryDraftsman::isCraftItemAvailable(const ItemMeta& craftItem) const {
    // What is being researched right now isn't offered a second time.
    if (singleItem() && singleItem()->itemMeta == &craftItem) return false;
    return (GameShopUtils::getShowIfResult(craftItem) ||
            GameShopUtils::isNeededByBuildingResult(craftItem)) &&
           !UnlockManager::instance().hasUnlock(craftItem.id);
}

FactoryBase::Products FactoryDraftsman::availableOf(const std::vector<std::string>& names) const {
    Products products;
    for (const std::string& name : names) {
        const ItemMeta& product = ItemMeta::orNone(itemNamed(name));
        // The recipe is tested first, so that a faulty name is logged even if it wouldn't be
        // offered. A product listed by two steps is added once.
        if (!recipeOf(product).exists())
            Log::w(fmt::format("{} has no recipe for {}", itemName(), name), LogTag::WORLD);
        else if (isCraftItemAvailable(product) && std::ranges::count(products, &product) == 0)
            products.push_back(&product);
    }
    return products;
}

FactoryBase::Products FactoryDraftsman::factoryCraftItemsAllStep() const {
    return availableOf(getAllStepsProduceItems(typeId()));
}

FactoryBase::Products FactoryDraftsman::factoryCraftItemsNextStep() const {
    Products products = availableOf(namesOfStep(meta(), currentBuildStep() + 1));
    // Drops what this step or an earlier one already lists. At step 1, a name under both "1" and
    // "2" needs only level 1 and goes, while one under "2" alone stays.
    std::erase_if(products, [&](const ItemMeta* product) { return isFactoryLevelEnough(product->itemName); });
    return products;
}

FactoryBase::Recipes FactoryDraftsman::factoryCraftItemsData() {
    Products products = factoryCraftItemsAllStep();
    // Has to come before getItemsDataArray(), which announces the first locked product it meets.
    std::ranges::sort(products, sortFactoryRecipeHelper);
    return getItemsDataArray(products);
}

FactoryBase::Recipes FactoryDraftsman::getItemsDataArray(const Products& craftMetas) {
    Recipes recipes;
    // Allows a single locked product into the result, and none before the base tutorial is
    // completed.
    bool mayAnnounce = TutorManager::instance().isCompletedBaseTutor();
    for (const ItemMeta* product : craftMetas) {
        const int level = GameShopUtils::correctActiveEventLevel(*product);
        const bool isLocked = product->requiredLevel() != 0 && player().level < level;
        // The secret level is tested before the exchange, so a secret product doesn't use up the
        // announcement. For a player of level 5 and products of levels 4, 999, 7 and 9 in this
        // order, 4 and 7 are kept: 999 is passed over, 7 takes the announcement and 9 finds it
        // gone. A required level of 0 is never locked.
        if (isLocked && (product->requiredLevel() >= secretLevel || !std::exchange(mayAnnounce, false)))
            continue;
        auto recipe = std::make_shared<DraftsmanFactoryBaseRecipeData>(
            *product, getRewardsByCraftItem(*product), getIngredientByCraftItem(*product),
            getCraftableTime(*product), level);
        recipe->factory = *this;
        recipe->isFactoryLevelEnough = isFactoryLevelEnough(product->itemName);
        recipes.push_back(std::move(recipe));
    }
    return recipes;
}

// ---- What the player asks for ----

void FactoryDraftsman::executeSmartAction(const ParametersCollection& parameters) {
    // A finished research is collected by the tap itself, and the window stays closed.
    if (isSlotFinished()) return collectProduct(*singleItem(), getTooltipVisualParams(Income::no));
    openFactoryWindow(parameters);
}

void FactoryDraftsman::startCreateProduct(const ItemMeta& craftItem, std::vector<DropParams> dropParams) {
    // A taken slot and a reached item limit get the same answer, and no command is sent.
    if (!canAddToCraft() || isItemLimitReached(craftItem)) return letTedSay("cantStartTwoResearches");
    sendIfPaid(Command::DRAFTSMAN_CREATE_PRODUCT, craftItem, std::move(dropParams));
}

void FactoryDraftsman::collectProduct(const FactorySlotItem& queueItem,
                                      std::optional<DropParams> visualParams) {
    // Index 0 is the only slot. A call for unfinished research is ignored.
    if (queueItem.isFinished())
        send(Command::DRAFTSMAN_COLLECT_PRODUCT, {{"collectIndex", 0}},
             {{"visualParams", std::move(visualParams)}});
}

// ---- What commands do ----

// All steps share the recipes, so that one exists doesn't say that this step may use it.
void FactoryDraftsman::processLocalCreateProduct(GameAction& action) {
    const int productID = action.urlVars.get("craftId", 0);
    // The order matters: canProduceItem() is false for an unknown id, so itemWithId() is
    // dereferenced only for a product that exists.
    if (!canProduceItem(typeId(), productID) || UnlockManager::instance().hasUnlock(productID) ||
        !GameShopUtils::isEnoughToBuy(*itemWithId(productID), get_craft_name()))
        return action.skip();
    FactoryBase::processLocalCreateProduct(action);
}

void FactoryDraftsman::processLocalSpeedUpByPremium(GameAction& action) {
    FactoryBase::processLocalSpeedUpByPremium(action);
    // The base may refuse the speed-up, and then the window stays and nothing is announced.
    if (action.shouldSkipRequest()) return;
    closeItsWindow();
    letTedSay("researchComplete");
}

void addDraftsmanObjects(ObjectManager& kinds) {
    kinds.add<FactoryDraftsman>("FactoryDraftsman");
}

void addDraftsmanCommands(GameActions& commands) {
    const CommandTraits againAtOnce{.canBeFrozen = false};
    commands.add(Command::DRAFTSMAN_CREATE_PRODUCT,
                 againAtOnce.with({Variable::id("craftId"), Variable::unheard("quantity")}),
                 forObject(&FactoryDraftsman::processLocalCreateProduct));
    // Collecting has no extra rule here, so it is bound to the base's handler.
    commands.add(Command::DRAFTSMAN_COLLECT_PRODUCT, againAtOnce.with({Variable::id("collectIndex")}),
                 forObject(&FactoryBase::processLocalCollectProduct));
}

}  // namespace wrenholt
