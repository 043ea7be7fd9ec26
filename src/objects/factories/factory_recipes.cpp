// What a factory can make, what that takes and gives, and in which order it is offered.

#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "economy/buffs/buff_manager.h"
#include "economy/relics/relic_item.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/factories/factory_base.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

// Products from this level on are never announced.
constexpr int secretLevel = 1000;

bool isOffered(const ItemMeta& product) {
    // A network that disables the product overrules both reasons to show it.
    return !SocialNetworksHelper::isDisabledOnNetworks(product.data["disabledOnNetworks"]) &&
           (GameShopUtils::getShowIfResult(product) || GameShopUtils::isNeededByBuildingResult(product));
}

bool isWantedPart(const RewardItem& cost) {
    const ItemMeta& part = *cost.meta;
    // Costs are negative, so the minus turns -3 into the 3 pieces that are asked about. A required
    // task of 0 or less means that there is none.
    return RelicItem(part.itemName, -wholePieces(cost.requiredQuantity)).isActive() &&
           GameShopUtils::getShowIfResult(part) &&
           (part.requiredTask() <= 0 || TaskManager::instance().isTaskCompleted(part.requiredTask()));
}

}  // namespace

// ---- The lists ----

bool FactoryBase::canProduce(int productId) const {
    return GameShopUtils::getFactoryProduceItem(typeId(), productId);
}

FactoryBase::Recipes FactoryBase::factoryCraftItemsData() {
    Products products;
    for (const tessel::Json& name : meta().craftItems()) {
        const ItemMeta& product = ItemMeta::orNone(itemNamed(name.asText()));
        // A name without a recipe is logged and left out, and one that has a recipe but isn't
        // offered is left out silently.
        if (!recipeOf(product).exists())
            Log::w(fmt::format("{} has no recipe for {}", itemName(), name.asText()), LogTag::WORLD);
        else if (isOffered(product))
            products.push_back(&product);
    }
    // getItemsDataArray needs the levels in rising order to find the next one.
    std::ranges::sort(products, sortFactoryRecipeHelper);
    return getItemsDataArray(products);
}

// Keeps what the player's level allows and, as a preview, the products of the nearest level above
// it. At level 5, products of levels 3, 5, 7, 7 and 9 give all but the last. The input must be
// sorted by level, or a higher level could be taken for the nearest.
FactoryBase::Recipes FactoryBase::getItemsDataArray(const Products& craftMetas) {
    Recipes recipes;
    std::optional<int> nextLevel;
    for (const ItemMeta* product : craftMetas) {
        const int level = GameShopUtils::correctActiveEventLevel(*product);
        // Set once, by the first level above the player's, and never by a secret one.
        if (level > player().level && level < secretLevel && !nextLevel) nextLevel = level;
        // While no next level is known, the optional is empty and differs from every number, so
        // secret products drop out here. Negative levels do too.
        if (level < 0 || (level > player().level && level != nextLevel)) continue;
        recipes.push_back(std::make_shared<FactoryBaseRecipeData>(*product, getRewardsByCraftItem(*product),
                                                                  getIngredientByCraftItem(*product),
                                                                  getCraftableTime(*product), level));
    }
    // The order so far served only to find the next level; this one is for display. The projection
    // lets the pointers be compared by what they point to.
    std::ranges::sort(recipes, sortFactoryRecipeDataHelper,
                      [](const auto& recipe) -> const FactoryBaseRecipeData& { return *recipe; });
    return recipes;
}

// The alternative counts only when there is no relic, not when the relic has no parts to make. It
// is also taken without the checks for wanted parts and for the limit.
FactoryBase::Recipes FactoryBase::getRelicsCraftData(const ItemMeta* relicMeta,
                                                     const ItemMeta* relicMetaAlternative) {
    Products parts;
    if (relicMeta) {
        for (const RewardItem& cost :
             GameShopUtils::getResourceRequirements(*relicMeta).getNegativeRewardsArray())
            if (isWantedPart(cost) && !isItemLimitReached(*cost.meta)) parts.push_back(cost.meta);
    } else if (relicMetaAlternative) {
        parts.push_back(relicMetaAlternative);
    }
    // For both branches, since getItemsDataArray reads the crafting time without asking whether
    // there is a recipe.
    std::erase_if(parts, [&](const ItemMeta* part) { return !recipeOf(*part).exists(); });
    std::ranges::sort(parts, sortFactoryRecipeHelper);
    return getItemsDataArray(parts);
}

bool FactoryBase::sortFactoryRecipeHelper(const ItemMeta* left, const ItemMeta* right) {
    const auto rank = [](const ItemMeta* product) {
        // Products of one level go by id, so the order is the same each time.
        return std::pair(GameShopUtils::correctActiveEventLevel(*product), product->id);
    };
    return rank(left) < rank(right);
}

bool FactoryBase::sortFactoryRecipeDataHelper(const FactoryBaseRecipeData& left,
                                              const FactoryBaseRecipeData& right) {
    const auto rank = [](const FactoryBaseRecipeData& recipe) {
        // False comes before true, so recipes that still need an unlock go last. Then the
        // product's own required level decides, not the one corrected for events, and then the
        // name.
        return std::tuple(recipe.IsLockedByUnlock(), recipe.itemMeta->requiredLevel(),
                          std::string_view(recipe.itemMeta->itemName));
    };
    return rank(left) < rank(right);
}

// ---- One product ----

tessel::Json FactoryBase::recipeOf(const ItemMeta& product) const {
    // The first entry of the craft part is the recipe. Callers ask exists() to learn whether the
    // product can be made here.
    return product.objectStates[0]["drop"][get_craft_name()][0];
}

const ItemMeta& FactoryBase::collectedItemOf(const ItemMeta& product) {
    // A product may name another item to be collected in its place; without a name it is collected
    // itself.
    const std::string other = product.collectProduct();
    return other.empty() ? product : ItemMeta::orNone(itemNamed(other));
}

ResourceRequirements FactoryBase::getRewardsByCraftItem(const ItemMeta& craftItem) const {
    // The collect part holds what a craft gives, and the craft part, read in the next method, what
    // it takes.
    return GameShopUtils::getResourceRequirements(craftItem, get_collect_name());
}

ResourceRequirements FactoryBase::getIngredientByCraftItem(const ItemMeta& craftItem) const {
    return GameShopUtils::getResourceRequirements(craftItem, get_craft_name());
}

int64_t FactoryBase::getCraftableTime(const ItemMeta& productMeta, std::optional<int64_t> start) const {
    const int64_t usual = NumberHelper::stageLengthToTime(recipeOf(productMeta)["stage_length"].asText());
    const float time = static_cast<float>(usual) * craftableTimeMultiplier(start);
    // Limited before the cast, because a float that doesn't fit into the integer has no defined
    // result. 60000 with a multiplier of 0.5 gives 30000, and a negative time becomes 0.
    return static_cast<int64_t>(std::clamp(time, 0.0f, 1e12f));
}

float FactoryBase::craftableTimeMultiplier(std::optional<int64_t> time) {
    return BuffManager::instance().buffEffect(BuffItemBase::CRAFT_BUFF, 1, time);
}

}  // namespace wrenholt
