// The draftsman's workshop: a factory with one place, in which things are researched. What is researched is
// mostly an unlock, and is no longer offered once the player has it. Each step of the workshop is a
// definition of its own. All list the research of every step, and share their recipes by a tag:
//
//     "draftsman_factory": {"factoryTag": "draftsman", "currentBuildStep": 1, "finalBuildStep": 2,
//                           "allStepsCraftItems": {"1": ["plan_sundial"], "2": ["plan_dovecote"]}}
//     "plan_sundial": {"itemType": "unlock", "objectStates": [{"drop": {
//         "craft_draftsman": [{"stage_length": "1h", "items": [{"product_stone": {"min_quantity": -4}}]}],
//         "collect_draftsman": [{"items": [{"plan_sundial": {}}]}]}}]}
//
// What waits for a plan costs {"craftable_unlock": {"min_quantity": -1, "unlocker": "plan_sundial"}}.
#pragma once

#include "objects/factories/factory_base.h"

namespace wrenholt {

class FactoryDraftsman final : public FactoryBase {
public:
    using FactoryBase::FactoryBase;

    // ---- Its steps ----
    int currentBuildStep() const override { return meta().currentBuildStep(); }
    int finalBuildStep() const override { return meta().finalBuildStep(); }
    bool isFinalBuildStep() const { return currentBuildStep() >= finalBuildStep(); }
    void completeBuild() override;

    // ---- Its place ----
    int maxCraftLineSize() const override { return 1; }
    Slots factoryQueueItems() override { return items(); }
    bool canBuySlot() const { return false; }
    // Null while it is free.
    FactorySlotItem* singleItem() const { return items().empty() ? nullptr : items().front().get(); }
    bool isSlotFinished() const { return singleItem() && singleItem()->isFinished(); }
    bool isSlotCrafting() const { return singleItem() && singleItem()->isCrafting(); }
    bool isSlotWait() const { return singleItem() && singleItem()->isWait(); }
    bool isSlotEmpty() const { return !singleItem(); }
    // In milliseconds; -1 while it is free.
    int64_t slotCraftableTime() const;

    // ---- What can be researched ----
    std::string get_craft_name() const override { return CRAFT_INDICATOR + meta().factoryTag(); }
    std::string get_collect_name() const override { return COLLECT_INDICATOR + meta().factoryTag(); }

    // The names that a definition lists up to its own step.
    static std::vector<std::string> getAllStepsProduceItems(int factoryID);
    static bool canProduceItem(int factoryID, int productID);
    // The first step that lists it, or -1.
    int getRequiredFactoryLevel(std::string_view productName) const;
    bool isFactoryLevelEnough(std::string_view productName) const {
        return currentBuildStep() >= getRequiredFactoryLevel(productName);
    }
    bool isCraftItemAvailable(const ItemMeta& craftItem) const;
    Products factoryCraftItemsAllStep() const;
    Products factoryCraftItemsNextStep() const;

    // Each is a DraftsmanFactoryBaseRecipeData: what the player's level allows, and the first thing beyond
    // it.
    Recipes factoryCraftItemsData() override;
    Recipes getItemsDataArray(const Products& craftMetas) override;

    // ---- What the player asks for ----
    Windows::Name openingWindowName() const override { return Windows::FactoryDraftsmanWindow; }
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void startCreateProduct(const ItemMeta& craftItem, std::vector<DropParams> dropParams = {}) override;
    void collectProduct(const FactorySlotItem& queueItem,
                        std::optional<DropParams> visualParams = {}) override;
    // Whether the command is on its way.
    bool trySpeedUpSlot() { return singleItem() && speedUpByPremium(*singleItem()); }

    // ---- What commands do ----
    void processLocalCreateProduct(GameAction& action) override;
    void processLocalSpeedUpByPremium(GameAction& action) override;

private:
    // Names without a recipe are left out with a line in the log.
    Products availableOf(const std::vector<std::string>& names) const;
};

}  // namespace wrenholt
