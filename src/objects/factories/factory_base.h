// A building that makes products out of ingredients. They stand in a line, of which the first
// "productsInCraft" that aren't ready are being made. The factory lists its products in "craftItems"; what
// each takes and gives stands with the product, under the factory's name:
//
//     "product_flour": {"objectStates": [{"drop": {
//         "craft_mill_factory": [{"stage_length": "1m", "items": [{"product_wheat": {"min_quantity": -3}}]}],
//         "collect_mill_factory": [{"items": [{"product_flour": {"min_quantity": 1}}]}]}}]}
//
// The line goes by the server's seconds, and a product starts in the very second in which the one before it
// ended. So the line is the same whenever it is looked at: by the client as the time goes, by the server when
// it hears of a command, or after a day away.
#pragma once

#include <array>
#include <map>

#include "objects/buildings/building_base.h"
#include "objects/factories/factory_base_recipe_data.h"
#include "objects/factories/factory_slot_item.h"
#include "objects/model/i_can_produce.h"

namespace wrenholt {

class FactoryBase : public BuildingBase, public ICanProduce {
public:
    static constexpr std::array IMPROVE_ACTIONS_POSTFIX = {"x4", "x5", "x6", "x7", "x8", "x9", "x10"};
    static constexpr const char* IMPROVE_INDICATOR = "improve_";
    static constexpr const char* CRAFT_INDICATOR = "craft_";
    static constexpr const char* COLLECT_INDICATOR = "collect_";
    static constexpr const char* TIME_LIMITED_CRAFT_SLOTS = "tlcs";

    using Slots = std::vector<std::shared_ptr<FactorySlotItem>>;
    using Recipes = std::vector<std::shared_ptr<FactoryBaseRecipeData>>;
    using Products = std::vector<const ItemMeta*>;
    using DropParamsTable = std::map<int, DropParams>;  // by the ids of items

    using BuildingBase::BuildingBase;

    void loadObjectInfo(const XmlElement& element) override;
    void saveObjectInfo(XmlElement& element) const override;
    void inheritObjectInfo(ObjectBase& replacement) override;
    void onRemove() override;

    // ---- Its line ----
    const Slots& items() const { return items_; }
    // When the places end that were won by videos.
    const std::vector<int64_t>& timeLimitedCraftSlots() const { return timeLimitedCraftSlots_; }
    // With the free places, and the buttons that add one.
    virtual Slots factoryQueueItems();
    bool hasSlotInProgress() const;

    virtual int maxCraftLineSize() const;
    int minQueueSize() const { return meta().minQueue(); }
    int timeLimitedQueueMaxSize() const { return meta().timeLimitedQueueMaxSize(); }
    int maxItemsInCraft() const { return meta().productsInCraft(); }
    bool canAddToCraft() const { return std::ssize(items_) < maxCraftLineSize(); }
    bool isItemLimitReached(const ItemMeta& itemMeta) const;

    // How many places were bought.
    int improveState() const { return extraIntData_; }
    bool canImprove() const;
    bool canAddTimeLimitedSlots() const { return hasRoomForTimeLimitedSlot() && isVideoEnable(); }
    // Empty once all are bought.
    virtual std::string currentImproveCommand() const;
    int getImproveCost() const;
    virtual float getSpeedUpCost(int64_t timeLeft) const;

    // Ends what is due and starts what may start.
    void refreshCraftDataQueue();
    // That for all on the estate, before anything changes how long products take.
    static void refreshAllCraftDataQueues();
    // Every command does this before it looks at the line.
    void catchUp();

    // ---- Its recipes (factory_recipes.cpp) ----
    virtual std::string get_craft_name() const { return CRAFT_INDICATOR + itemName(); }
    virtual std::string get_collect_name() const { return COLLECT_INDICATOR + itemName(); }
    bool canProduce(int productId) const override;
    bool isFactory() const override { return true; }

    // What the player can make, and what the next level that brings any will bring.
    virtual Recipes factoryCraftItemsData();
    // Of products that are sorted by their levels.
    virtual Recipes getItemsDataArray(const Products& craftMetas);
    // The parts that the relic still lacks; without a relic, just the other item.
    Recipes getRelicsCraftData(const ItemMeta* relicMeta, const ItemMeta* relicMetaAlternative);

    // The first entry of the product's craft action. It doesn't exist if the product isn't made here.
    tessel::Json recipeOf(const ItemMeta& product) const;
    static const ItemMeta& collectedItemOf(const ItemMeta& product);
    ResourceRequirements getRewardsByCraftItem(const ItemMeta& craftItem) const;
    ResourceRequirements getIngredientByCraftItem(const ItemMeta& craftItem) const;
    // In milliseconds, if it starts now or at that second of the server.
    int64_t getCraftableTime(const ItemMeta& productMeta, std::optional<int64_t> start = {}) const;
    static float craftableTimeMultiplier(std::optional<int64_t> time = {});
    // Whether the left one comes first.
    static bool sortFactoryRecipeHelper(const ItemMeta* left, const ItemMeta* right);
    static bool sortFactoryRecipeDataHelper(const FactoryBaseRecipeData& left,
                                            const FactoryBaseRecipeData& right);

    // ---- What the player asks for (factory_commands.cpp) ----
    // One way for each ingredient, and a last one for the product.
    virtual void startCreateProduct(const ItemMeta& craftItem, std::vector<DropParams> dropParams = {});
    virtual void collectProduct(const FactorySlotItem& queueItem,
                                std::optional<DropParams> visualParams = {});
    // Either the product flies away, or the ingredients fly back.
    void removeFromQueue(const FactorySlotItem& queueItem, std::optional<DropParams> dropParams = {},
                         DropParamsTable dropParamsTable = {});
    // Whether the command is on its way.
    bool speedUpByPremium(const FactorySlotItem& queueItem);
    void improve();
    void addCraftSlotByVideo();
    void removeTimeLimitedSlot(int64_t timeForRemove);
    // What a place by video costs: its ticket comes first.
    ResourceRequirements videoSlotRequirements() const;

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- What commands do (factory_commands.cpp) ----
    virtual void processLocalCreateProduct(GameAction& action);
    void processLocalCollectProduct(GameAction& action);
    void processLocalRemoveFromQueue(GameAction& action);
    void processLocalSpeedUpByPremium(GameAction& action) override;
    void processLocalFactoryImprove(GameAction& action);
    void processLocalFactoryImproveByVideo(GameAction& action);
    void processLocalFactoryRemoveTimeLimitedSlot(GameAction& action);

    // ---- How it is seen and tapped (factory_look.cpp) ----
    Windows::Name openingWindowName() const override { return Windows::FactoryWindow; }
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    // When the camera has come to it.
    void openFactoryWindow(ParametersCollection parameters = {});

    std::string model3dPath() const override;
    std::string actionCursor() const override { return {}; }
    void playCurrentStateAnimation() override;
    void addCurrentStateEffects() override;
    void updateUI() override;

    ObjectBasePopupDescriptor getPopupDescriptor() const override { return ObjectBase::getPopupDescriptor(); }
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    void executeTooltipAction(const TooltipItemInfo& item) override;
    // Whether a drop flies into the bubble over it, or out of that.
    enum class Income { no, yes };
    DropParams getTooltipVisualParams(Income income);

protected:
    // -1 if it isn't in the line.
    int indexOf(const FactorySlotItem& slot) const;
    // Queues a command for it.
    void send(std::string_view command, URLVariables variables = {}, ParametersCollection clientParams = {});
    // Queues one that starts the product, or tells the player what he lacks.
    void sendIfPaid(std::string_view command, const ItemMeta& craftItem, std::vector<DropParams> dropParams);

private:
    friend class FactorySlotItem;

    void loadLine(const tessel::Json& line);
    tessel::Json saveLine() const;
    void addSlot(const tessel::Json& info);
    void removeSlot(const FactorySlotItem& slot);
    // The one that this variable of the command names, or null.
    FactorySlotItem* slotOf(GameAction& action, std::string_view indexName);

    void onDeadline();
    // False if nothing has ended.
    bool finishDueSlots();
    void startWaitingSlots(int64_t time);

    bool hasRoomForTimeLimitedSlot() const;
    void renewTimeLimitedPlaces();

    Slots items_;
    std::vector<tessel::Json> strangeSlots_;  // of products that aren't defined now; kept for their return
    std::vector<int64_t> timeLimitedCraftSlots_;
    Slots timeLimitedPlaces_;                      // those of them that are free
    std::weak_ptr<ObjectBaseModel> workingModel_;  // whose effect "work" plays
};

}  // namespace wrenholt
