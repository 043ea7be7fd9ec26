// The definition of an item: one kind of thing that can stand on an estate, be stored, bought, made or won.
// It has a great many keys, and each is here under its own name:
//
//     if (meta.passable) ...               // asked for all the time, so read once
//     if (meta.isSeed()) ...               // looked up when it is asked for
//
// Reading never fails: what a definition lacks is 0, false or empty. Nothing changes while the game runs but
// the texts in the player's language.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "tessel/data/json.h"

namespace wrenholt {

struct ItemMeta {
    ItemMeta() = default;
    explicit ItemMeta(tessel::Json data) : data(std::move(data)) {}

    // What nothing has defined.
    static const ItemMeta& none() {
        static const ItemMeta none;
        return none;
    }
    static const ItemMeta& orNone(const ItemMeta* item) { return item ? *item : none(); }

    // The whole definition. Where a key has others beside it for the seasons, SeasonsManager reads them.
    tessel::Json data;

    int id = data["id"].asInt();
    std::string itemName = data["itemName"].asText();
    std::string superClass = data["superClass"].asText();  // the class of its objects, in lower_snake_case
    // Paths of pictures, for ResourcePaths::getItemBundleSpecificUrl. The big one may be missing.
    std::string iconName = data["iconName"].asText();
    std::string bigIconName = data["bigIconName"].asText();

    // The ground under an object, in tiles. 0 stands for 1.
    int width = data["width"].asInt();
    int height = data["height"].asInt();
    float elevation = data["elevation"].asFloat();          // lifts what stands on the same tile
    bool passable = data["passable"].asBool();              // people walk through it
    bool waterPassable = data["waterPassable"].asBool();    // it stands on water, and nowhere else
    bool passableForFog = data["passableForFog"].asBool();  // the opened land goes on behind it
    bool isFog = data["isFog"].asBool();                    // it is nothing but fog
    bool isGrass = data["isGrass"].asBool();                // animals walk there
    // Who may share its tiles, by item names and task tags; "all" and "self" are possible too.
    std::vector<std::string> connectingWith = texts("connectingWith");
    std::vector<std::string> notConnectingWith = texts("notConnectingWith");
    // How many of its tiles one object may share; 0: any number
    int maxConnectingTile = data["maxConnectingTile"].asInt();

    // How it is seen
    std::string modelType = data["modelType"].asText();     // ObjectBase::TYPE_3D or TYPE_2D
    bool rotationModels = data["rotationModels"].asBool();  // each rotation has one: NAMEr0, NAMEr90
    bool animated = data["animated"].asBool();
    int merge = data["merge"].asInt();  // together with others; a MergeType
    bool hasShadow = data["hasShadow"].asBool();
    bool hasTerrainMark = data["hasTerrainMark"].asBool();
    bool hasGrass = data["hasGrass"].asBool();
    bool isHighObject = data["isHighObject"].asBool();             // it hides what stands behind it
    int helpZoomIndex = data["helpZoomIndex"].orElse(-1).asInt();  // of the camera; -1: as it is
    bool highlightOnOver = data["highlightOnOver"].asBool();
    bool highlightOnQueue = data["highlightOnQueue"].asBool();

    // What can be done with it
    bool selectable = data["selectable"].asBool();                              // it can be tapped and used
    bool isAccessibleOutExtension = data["isAccessibleOutExtension"].asBool();  // on closed land, too
    bool move = data["move"].asBool();
    bool sell = data["sell"].asBool();
    std::string rotate = data["rotate"].asText();  // "0,90,180", "s90" for steps, one angle, or "0"
    bool canPlaceToShed = data["canPlaceToShed"].asBool();
    bool customizeEnabled = data["customizeEnabled"].asBool();
    bool pseudoItem = data["pseudoItem"].asBool();  // it never stands anywhere
    bool isBuilding = data["isBuilding"].asBool();
    bool buildingPlace = data["buildingPlace"].asBool();  // it stays where it is
    // Each with its "stage_length", and in "drop" what commands give and cost.
    tessel::Json objectStates = data["objectStates"];

    // Names of other items
    std::string shopProduct = data["shopProduct"].asText();            // what it yields
    std::string rewardItem = data["rewardItem"].asText();              // what it gives when it is removed
    std::string otherRewardItems = data["otherRewardItems"].asText();  // and what else, with commas
    bool canProduce = data["canProduce"].asBool();              // its class knows what; see ICanProduce
    std::string produceBuild = data["produceBuild"].asText();   // what it turns into; see ProduceBuild
    bool needCountProduce = data["needCountProduce"].asBool();  // and that counts as this, too
    std::string equivalent = data["equivalent"].asText();       // what counts as this
    std::string objectTypes = data["objectTypes"].asText();     // ids of more that does, with commas
    bool postOnCreate = data["postOnCreate"].asBool();          // the player's friends hear of the first one

    // Ids of locations with commas, or "all"; empty for the home estate
    std::string availableOnLocations = data["availableOnLocations"].asText();
    bool visibleOnFriendsFarm = data["visibleOnFriendsFarm"].asBool();

    // The names under which tasks count it: its own, its class and more.
    std::vector<std::string> taskTagsAsList = taskTags();

    // In the player's language, from the start of the game on
    std::string description;      // its name
    std::string descriptionAcc;   // the name after 1,
    std::string descriptionAcc2;  // after 2
    std::string descriptionAcc5;  // and after 5 of them
    std::string descriptionText;
    std::string descriptionTextLocked;
    std::string descriptionTextInprogress;
    std::string descriptionTextScroll;

    bool isAvailableForCurrentLocation(std::string_view locationID) const {
        if (availableOnLocations.empty()) return locationID == "0";
        return availableOnLocations == "all" || isListed(availableOnLocations, locationID);
    }
    // Networks are known by their prefixes.
    bool isAvailableForCurrentNetwork(std::string_view networkPrefix) const {
        const std::string networks = availableOnNetworks();
        return networks.empty() || networks == "all" || isListed(networks, networkPrefix);
    }
    bool isDisabledForCurrentNetwork(std::string_view networkPrefix) const {
        const std::string networks = disabledOnNetworks();
        return networks == "all" || isListed(networks, networkPrefix);
    }
    // Members of a union may place more of it.
    bool isLimitedByUnionBuff() const { return objectTypeLimit().has("union_buff_dependency"); }

    // ---- On the estate ----
    // The season's is told by SeasonsManager
    std::string modelName() const { return data["modelName"].asText(); }
    // What the model of an avatar's skin is described by
    std::string meta() const { return data["meta"].asText(); }
    float liftHeight() const { return data["liftHeight"].asFloat(); }  // while it is dragged
    float liftUpFix() const { return data["liftUpFix"].asFloat(); }    // where the model stands in its object
    float liftXFix() const { return data["liftXFix"].asFloat(); }
    float liftYFix() const { return data["liftYFix"].asFloat(); }
    float liftUpSelection() const { return data["liftUpSelection"].asFloat(); }
    bool dontShowSelection() const { return data["dontShowSelection"].asBool(); }
    // Of a building place, as "0:5,3:7": on location 0 at 5, on 3 at 7
    std::string positionPlaceX() const { return data["positionPlaceX"].asText(); }
    std::string positionPlaceY() const { return data["positionPlaceY"].asText(); }
    std::string positionPlaceZ() const { return data["positionPlaceZ"].asText(); }
    std::string defaultRotation() const { return data["defaultRotation"].asText(); }
    int defaultCreateState() const { return data["defaultCreateState"].asInt(); }
    // Its first state's time begins with it
    bool setStageAfterCreate() const { return data["setStageAfterCreate"].asBool(); }
    // Where it stands what this turns into, as "x:y:z"; empty: in the same place
    std::string produceCoords() const { return data["produceCoords"].asText(); }
    std::string produceRotation() const { return data["produceRotation"].asText(); }
    // The id of an item that it needs, as a pet its house
    int dependencyObjectType() const { return data["dependencyObjectType"].asInt(); }
    tessel::Json objectTypeLimit() const { return data["objectTypeLimit"]; }
    tessel::Json customizeSkins() const { return data["customizeSkins"]; }
    tessel::Json videoSettings() const { return data["videoSettings"]; }

    // Tools and tooltips
    bool multiBuy() const { return data["multiBuy"].asBool(); }  // the next one is bought at once
    // All of its kind can be worked on at once
    bool multitoolEnabled() const { return data["multitoolEnabled"].asBool(); }
    bool speedUpByGoldEnabled() const { return data["speedUpByGoldEnabled"].asBool(); }
    bool speedUpByMixtureEnabled() const { return data["speedUpByMixtureEnabled"].asBool(); }
    // Pictures of cursors
    std::string customizeCursorTooltip() const { return data["customizeCursorTooltip"].asText(); }
    std::string chooseCursor() const { return data["chooseCursor"].asText(); }
    std::string pickCursor() const { return data["pickCursor"].asText(); }
    std::string petPickCursor() const { return data["petPickCursor"].asText(); }
    std::string multiPickCursor() const { return data["multiPickCursor"].asText(); }
    std::string whistleCursor() const { return data["whistleCursor"].asText(); }
    bool needPickCursor() const { return data["needPickCursor"].asBool(); }
    std::string tooltipItem() const { return data["tooltipItem"].asText(); }
    int tooltipLiftUpFix() const { return data["tooltipLiftUpFix"].asInt(); }
    bool dontHideTooltip() const { return data["dontHideTooltip"].asBool(); }
    std::string pickTooltip() const { return data["pickTooltip"].asText(); }  // keys of texts
    std::string waitTextKey() const { return data["waitTextKey"].asText(); }
    std::string prepareTextKey() const { return data["prepareTextKey"].asText(); }
    std::string waitRewardTextKey() const { return data["waitRewardTextKey"].asText(); }
    std::string emptyFactoryDesc() const { return data["emptyFactoryDesc"].asText(); }

    // ---- Kinds of objects ----
    // Ids of tasks, dialogs and locations
    int requiredTask() const { return data["requiredTask"].asInt(); }
    // Until then a building shows this message:
    int requiredTaskForMsg() const { return data["requiredTaskForMsg"].asInt(); }
    std::string taskMsgKey() const { return data["taskMsgKey"].asText(); }
    int requiredDialog() const { return data["requiredDialog"].asInt(); }
    int completeDialog() const { return data["completeDialog"].asInt(); }
    int taskIdForDialog() const { return data["taskIdForDialog"].asInt(); }
    int requiredLocation() const { return data["requiredLocation"].asInt(); }
    std::string requiredUnlock() const { return data["requiredUnlock"].asText(); }
    // As "0:20001", a location and an item that stands there
    std::string requiredBuilding() const { return data["requiredBuilding"].asText(); }

    // Plants, animals and wild things
    bool isSeed() const { return data["isSeed"].asBool(); }
    bool isWaterSeed() const { return data["isWaterSeed"].asBool(); }
    int harvests() const { return data["harvests"].asInt(); }
    bool forcedCantMove() const { return data["forcedCantMove"].asBool(); }
    bool isTree() const { return data["isTree"].asBool(); }
    // What the avatar does for a strike, and with what
    std::string avatarAnimation() const { return data["avatarAnimation"].asText(); }
    std::string avatarTool() const { return data["avatarTool"].asText(); }
    int needChops() const { return data["needChops"].asInt(); }
    bool createWithoutGrow() const { return data["createWithoutGrow"].asBool(); }
    float removeFadeoutTime() const { return data["removeFadeoutTime"].asFloat(); }  // in seconds
    // "factories" that can, and their "reward"
    tessel::Json canBeRemovedBy() const { return data["canBeRemovedBy"]; }
    int canBeRemovedState() const { return data["canBeRemovedState"].asInt(); }
    bool isChild() const { return data["isChild"].asBool(); }
    bool canWalk() const { return data["canWalk"].asBool(); }
    int movementsRadius() const { return data["movementsRadius"].asInt(); }
    int needFeeds() const { return data["needFeeds"].asInt(); }
    std::string feedProduct() const { return data["feedProduct"].asText(); }
    std::string petHouse() const { return data["petHouse"].asText(); }
    int maxBowls() const { return data["maxBowls"].asInt(); }
    int energyFromFood() const { return data["energyFromFood"].asInt(); }
    int timeLife() const { return data["timeLife"].asInt(); }  // in days; of a craft slot in minutes

    // Buildings and factories
    std::string modelPath() const { return data["modelPath"].asText(); }
    // Begins the keys of its texts
    std::string customTitle() const { return data["customTitle"].asText(); }
    std::string customTitle2() const { return data["customTitle2"].asText(); }
    bool isExcavationsTitle() const { return data["isExcavationsTitle"].asBool(); }
    int currentBuildStep() const { return data["currentBuildStep"].asInt(); }
    int finalBuildStep() const { return data["finalBuildStep"].asInt(); }
    bool removeOnBuild() const { return data["removeOnBuild"].asBool(); }
    bool updateCamera() const { return data["updateCamera"].asBool(); }
    tessel::Json specialBuildings() const { return data["specialBuildings"]; }
    bool viewBuildingInBoatWnd() const { return data["viewBuildingInBoatWnd"].asBool(); }
    bool needAutoSellOffer() const { return data["needAutoSellOffer"].asBool(); }
    bool avatarMoveAnimationDisabled() const { return data["avatarMoveAnimationDisabled"].asBool(); }
    tessel::Json craftItems() const { return data["craftItems"]; }
    tessel::Json allStepsCraftItems() const { return data["allStepsCraftItems"]; }
    int productsInCraft() const { return data["productsInCraft"].asInt(); }
    int minQueue() const { return data["minQueue"].asInt(); }
    int maxImproves() const { return data["maxImproves"].asInt(); }  // how long the queue can become
    int timeLimitedQueueMaxSize() const { return data["timeLimitedQueueMaxSize"].asInt(); }
    std::string collectProduct() const { return data["collectProduct"].asText(); }
    std::string btnCreate() const { return data["btnCreate"].asText(); }
    // Ends the names of its commands
    std::string factoryTag() const { return data["factoryTag"].asText(); }
    std::string craftMarker() const { return data["craftMarker"].asText(); }
    tessel::Json exchangeItems() const { return data["exchangeItems"]; }
    std::string exchangeDepartment() const { return data["exchangeDepartment"].asText(); }
    int barnSize() const { return data["barnSize"].asInt(); }
    int additionNeighboursLimit() const { return data["additionNeighboursLimit"].asInt(); }

    // Presents, decor, trips and the shooting range
    tessel::Json gifts() const { return data["gifts"]; }
    tessel::Json feedProducts() const { return data["feedProducts"]; }
    int timeLifeTask() const { return data["timeLifeTask"].asInt(); }  // the task that ends its life
    int repeatRewardCount() const { return data["repeatRewardCount"].asInt(); }
    bool preparedRewards() const { return data["preparedRewards"].asBool(); }
    bool isChest() const { return data["isChest"].asBool(); }
    bool needOpenAnimation() const { return data["needOpenAnimation"].asBool(); }
    std::string typeOpenAnimation() const { return data["typeOpenAnimation"].asText(); }
    int jumpAnimationTime() const { return data["jumpAnimationTime"].asInt(); }
    float yoyoAnimationTime() const { return data["yoyoAnimationTime"].asFloat(); }
    float yoyoAnimationForce() const { return data["yoyoAnimationForce"].asFloat(); }
    int animationState() const { return data["animationState"].asInt(); }
    bool needShowDecorDescriptionWindow() const { return data["needShowDecorDescriptionWindow"].asBool(); }
    std::string activeOnEvent() const { return data["activeOnEvent"].asText(); }
    std::string produceOnClick() const { return data["produceOnClick"].asText(); }
    int locationId() const { return data["locationId"].asInt(); }  // where it leads to
    std::string newAvatarPositionX() const { return data["newAvatarPositionX"].asText(); }
    std::string newAvatarPositionY() const { return data["newAvatarPositionY"].asText(); }
    int shipmentOrderType() const { return data["shipmentOrderType"].asInt(); }
    std::string ammo() const { return data["ammo"].asText(); }
    int maxScore() const { return data["maxScore"].asInt(); }
    tessel::Json shootingScores() const { return data["shootingScores"]; }
    tessel::Json shootingRewards() const { return data["shootingRewards"]; }

    // What is spread over a location
    std::string spreadRotations() const { return data["spreadRotations"].asText(); }
    int defaultSpreadState() const { return data["defaultSpreadState"].asInt(); }
    std::string relatedSpreadObjectsPool() const { return data["relatedSpreadObjectsPool"].asText(); }
    int relatedSpreadCount() const { return data["relatedSpreadCount"].asInt(); }
    std::string relatedSpreadPositionX() const { return data["relatedSpreadPositionX"].asText(); }
    std::string relatedSpreadPositionY() const { return data["relatedSpreadPositionY"].asText(); }

    // ---- Characters and dialogs ----
    int sex() const { return data["sex"].asInt(); }
    std::string skin() const { return data["skin"].asText(); }    // parts, with commas
    std::string skinM() const { return data["skinM"].asText(); }  // the same for a man and a woman
    std::string skinF() const { return data["skinF"].asText(); }
    float walkSpeed() const { return data["walkSpeed"].asFloat(); }  // 0 is as usual
    float runSpeed() const { return data["runSpeed"].asFloat(); }
    std::string clickSounds() const { return data["clickSounds"].asText(); }  // names, with commas
    std::string workSounds() const { return data["workSounds"].asText(); }
    std::string ambientSounds() const { return data["ambientSounds"].asText(); }
    std::string iconFullCharacter() const { return data["iconFullCharacter"].asText(); }
    std::string iconTaskpanelName() const { return data["iconTaskpanelName"].asText(); }
    std::string iconTutorName() const { return data["iconTutorName"].asText(); }
    std::string iconBigName() const { return data["iconBigName"].asText(); }
    std::string iconTaskWindowName() const { return data["iconTaskWindowName"].asText(); }
    tessel::Json messages() const { return data["messages"]; }
    tessel::Json rewards() const { return data["rewards"]; }
    bool bigDialog() const { return data["bigDialog"].asBool(); }
    std::string hideWinExclusionNames() const { return data["hideWinExclusionNames"].asText(); }
    int showCompleteWindowByNextLocationId() const {
        return data["showCompleteWindowByNextLocationId"].asInt();
    }

    // Ships, relics, pets and mini-games
    std::string customerGroup() const { return data["customerGroup"].asText(); }
    int shipmentCustomerPoints() const { return data["shipmentCustomerPoints"].asInt(); }
    std::string pointsName() const { return data["pointsName"].asText(); }
    int boatId() const { return data["boatId"].asInt(); }
    bool isRelic() const { return data["isRelic"].asBool(); }
    std::string draftsmanTab() const { return data["draftsmanTab"].asText(); }
    bool allowedToCraft() const { return data["allowedToCraft"].asBool(); }
    std::string mainReward() const { return data["mainReward"].asText(); }
    tessel::Json petsShopItems() const { return data["petsShopItems"]; }
    std::string canOpenMiniGame() const { return data["canOpenMiniGame"].asText(); }
    std::string selectorImagePath() const { return data["selectorImagePath"].asText(); }
    std::string freezeImagePath() const { return data["freezeImagePath"].asText(); }
    bool isPremiumCell() const { return data["isPremiumCell"].asBool(); }
    std::string iconFinishName() const { return data["iconFinishName"].asText(); }
    std::string levelUpObject() const { return data["levelUpObject"].asText(); }

    // ---- The shop ----
    bool shoppable() const { return data["shoppable"].asBool(); }
    std::string shopDepartment() const { return data["shopDepartment"].asText(); }
    std::string shopSubDepartment() const { return data["shopSubDepartment"].asText(); }
    int sortOrder() const { return data["sortOrder"].asInt(); }
    std::string iconNameFull() const { return data["iconNameFull"].asText(); }
    tessel::Json iconPathForNetwork() const { return data["iconPathForNetwork"]; }
    // ABTestManager may know better, as of the next three
    int requiredLevel() const { return data["requiredLevel"].asInt(); }
    int level() const { return data["level"].asInt(); }
    std::string paymentCost() const { return data["paymentCost"].asText(); }
    tessel::Json abtest() const { return data["abtest"]; }
    bool paymentItem() const { return data["paymentItem"].asBool(); }  // costs real money
    std::string shoppableTimeStart() const { return data["shoppableTimeStart"].asText(); }
    std::string shoppableTimeEnd() const { return data["shoppableTimeEnd"].asText(); }
    std::string shoppableNewItemTimeStart() const { return data["shoppableNewItemTimeStart"].asText(); }
    std::string shoppableNewItemTimeEnd() const { return data["shoppableNewItemTimeEnd"].asText(); }
    // See isAvailableForCurrentNetwork()
    std::string availableOnNetworks() const { return data["availableOnNetworks"].asText(); }
    std::string disabledOnNetworks() const { return data["disabledOnNetworks"].asText(); }
    bool newItem() const { return data["newItem"].asBool(); }
    std::string showIf() const { return data["showIf"].asText(); }  // conditions
    int showIfTask() const { return data["showIfTask"].asInt(); }
    std::string showIfTaskGroup() const { return data["showIfTaskGroup"].asText(); }
    std::string hideIf() const { return data["hideIf"].asText(); }
    std::string hideIfTask() const { return data["hideIfTask"].asText(); }
    std::string hideIfItem() const { return data["hideIfItem"].asText(); }
    std::string requiredForSell() const { return data["requiredForSell"].asText(); }
    std::string conditionReceivingItem() const { return data["conditionReceivingItem"].asText(); }
    std::string activeEventLevel() const { return data["activeEventLevel"].asText(); }
    int limited() const { return data["limited"].asInt(); }  // how many there can be; below 1: any number
    int pseudoLimited() const { return data["pseudoLimited"].asInt(); }  // how many can be bought
    bool needHideOnLimited() const { return data["needHideOnLimited"].asBool(); }
    int nextBuyTimeLength() const { return data["nextBuyTimeLength"].asInt(); }  // in hours
    int saleSplash() const { return data["saleSplash"].asInt(); }                // per cent
    std::string shopBanner() const { return data["shopBanner"].asText(); }
    std::string shopButtonText() const { return data["shopButtonText"].asText(); }
    std::string onlyTextOnShopButton() const { return data["onlyTextOnShopButton"].asText(); }
    bool needShopOpenButton() const { return data["needShopOpenButton"].asBool(); }
    std::string panelTextKey() const { return data["panelTextKey"].asText(); }
    bool panelHorizontalText() const { return data["panelHorizontalText"].asBool(); }
    bool woodPanelBack() const { return data["woodPanelBack"].asBool(); }
    std::string topSalesLabel() const { return data["topSalesLabel"].asText(); }
    std::string topSalesKey() const { return data["topSalesKey"].asText(); }
    bool noVipSplash() const { return data["noVipSplash"].asBool(); }
    bool showVipReward() const { return data["showVipReward"].asBool(); }
    bool showManyReward() const { return data["showManyReward"].asBool(); }
    bool showContentTooltip() const { return data["showContentTooltip"].asBool(); }
    tessel::Json specialTooltipForObjects() const { return data["specialTooltipForObjects"]; }
    std::string onSellOfferText() const { return data["onSellOfferText"].asText(); }
    std::string baseShop() const { return data["baseShop"].asText(); }
    bool needExtraShopIcon() const { return data["needExtraShopIcon"].asBool(); }
    std::string extraShopIconDescKey() const { return data["extraShopIconDescKey"].asText(); }
    std::string extraShopHelperHandler() const { return data["extraShopHelperHandler"].asText(); }
    tessel::Json requiredForBuildings() const { return data["requiredForBuildings"]; }

    // Offers and adverts
    std::string offerWindowName() const { return data["offerWindowName"].asText(); }
    int offerPanelType() const { return data["offerPanelType"].asInt(); }
    std::string offerAction() const { return data["offerAction"].asText(); }
    bool isTimeOffer() const { return data["isTimeOffer"].asBool(); }
    bool inActionList() const { return data["inActionList"].asBool(); }
    bool firstPlace() const { return data["firstPlace"].asBool(); }
    bool canDiscount() const { return data["canDiscount"].asBool(); }
    bool forceWindowShowed() const { return data["forceWindowShowed"].asBool(); }
    std::string topOfferIcon() const { return data["topOfferIcon"].asText(); }
    std::string timeHelpKey() const { return data["timeHelpKey"].asText(); }
    std::string descEventKey() const { return data["descEventKey"].asText(); }
    std::string illustrationPath() const { return data["illustrationPath"].asText(); }
    int dailyProfit() const { return data["dailyProfit"].asInt(); }
    int totalProfit() const { return data["totalProfit"].asInt(); }
    std::string questName() const { return data["questName"].asText(); }
    std::string payQuestOfferShop() const { return data["payQuestOfferShop"].asText(); }
    std::string payQuestOfferFullShop() const { return data["payQuestOfferFullShop"].asText(); }
    std::string triggerName() const { return data["triggerName"].asText(); }
    std::string adsType() const { return data["adsType"].asText(); }
    bool canGetForAds() const { return data["canGetForAds"].asBool(); }
    bool canGetForSurvey() const { return data["canGetForSurvey"].asBool(); }
    bool needShowVideoButton() const { return data["needShowVideoButton"].asBool(); }
    bool dontShowWhenVideoDisable() const { return data["dontShowWhenVideoDisable"].asBool(); }
    bool isAdvertisingSubscription() const { return data["isAdvertisingSubscription"].asBool(); }
    tessel::Json advertisingSubscriptionTriggers() const { return data["advertisingSubscriptionTriggers"]; }
    tessel::Json itemTypeCreating() const { return data["itemTypeCreating"]; }
    bool isEnergyBank() const { return data["isEnergyBank"].asBool(); }
    int bankMinValueToBuy() const { return data["bankMinValueToBuy"].asInt(); }
    int bankMaxValue() const { return data["bankMaxValue"].asInt(); }

    // ---- Storage, rewards and drops ----
    std::string itemType() const { return data["itemType"].asText(); }
    std::string storageDepartment() const { return data["storageDepartment"].asText(); }
    bool notShowInStorage() const { return data["notShowInStorage"].asBool(); }
    bool notShowInRewards() const { return data["notShowInRewards"].asBool(); }
    bool currencyForShop() const { return data["currencyForShop"].asBool(); }
    bool isProduct() const { return data["isProduct"].asBool(); }
    bool isBaseMaterial() const { return data["isBaseMaterial"].asBool(); }
    bool isAnimalProduct() const { return data["isAnimalProduct"].asBool(); }
    bool isPlantProduct() const { return data["isPlantProduct"].asBool(); }
    bool isFruitTreeProduct() const { return data["isFruitTreeProduct"].asBool(); }
    bool isWildProduct() const { return data["isWildProduct"].asBool(); }
    bool isBuildingProduct() const { return data["isBuildingProduct"].asBool(); }
    bool isFood() const { return data["isFood"].asBool(); }
    int calories() const { return data["calories"].asInt(); }
    int weight() const { return data["weight"].asInt(); }
    bool canTrip() const { return data["canTrip"].asBool(); }
    std::string freeTripFrom() const { return data["freeTripFrom"].asText(); }
    std::string openOnLocations() const { return data["openOnLocations"].asText(); }
    std::string canBeGotAtLocations() const { return data["canBeGotAtLocations"].asText(); }
    bool isLootbox() const { return data["isLootbox"].asBool(); }
    bool isLootboxForKeys() const { return data["isLootboxForKeys"].asBool(); }
    int taskId() const { return data["taskId"].asInt(); }  // is completed by getting it
    std::string vuzuvuSingleMessage() const { return data["vuzuvuSingleMessage"].asText(); }
    bool showStorageWindowOnApply() const { return data["showStorageWindowOnApply"].asBool(); }
    bool isRandomGift() const { return data["isRandomGift"].asBool(); }
    bool noDrop() const { return data["noDrop"].asBool(); }
    bool screenDrop() const { return data["screenDrop"].asBool(); }
    std::string dropIcon3dType() const { return data["dropIcon3dType"].asText(); }
    int dropSplitParts() const { return data["dropSplitParts"].asInt(); }
    bool dontSplitDropAtComboPick() const { return data["dontSplitDropAtComboPick"].asBool(); }
    bool isForLevelUpWindow() const { return data["isForLevelUpWindow"].asBool(); }
    bool isDecor() const { return data["isDecor"].asBool(); }
    bool isAnimal() const { return data["isAnimal"].asBool(); }
    bool isFruitTree() const { return data["isFruitTree"].asBool(); }
    bool isDialog() const { return data["isDialog"].asBool(); }

    // Gifts and collections
    bool freeGift() const { return data["freeGift"].asBool(); }
    std::string freeGiftType() const { return data["freeGiftType"].asText(); }
    int freeGiftLevel() const { return data["freeGiftLevel"].asInt(); }
    int freeGiftPlayedDays() const { return data["freeGiftPlayedDays"].asInt(); }
    bool unionFreeGift() const { return data["unionFreeGift"].asBool(); }
    tessel::Json count() const { return data["count"]; }  // how many can be sent, first of all
    bool giftFromBarn() const { return data["giftFromBarn"].asBool(); }
    int giftOnLocation() const { return data["giftOnLocation"].asInt(); }
    bool giftForHidden() const { return data["giftForHidden"].asBool(); }
    bool isForOpenOnly() const { return data["isForOpenOnly"].asBool(); }
    bool requestable() const { return data["requestable"].asBool(); }
    int hiddenDecor() const { return data["hiddenDecor"].asInt(); }
    bool isCollection() const { return data["isCollection"].asBool(); }
    bool isFlowerCollection() const { return data["isFlowerCollection"].asBool(); }

    // Buffs, the season pass and stickers
    bool isBuff() const { return data["isBuff"].asBool(); }
    std::string buffType() const { return data["buffType"].asText(); }
    tessel::Json buffItems() const { return data["buffItems"]; }
    float effect() const { return data["effect"].asFloat(); }
    std::string effectText() const { return data["effectText"].asText(); }
    int timeActivation() const { return data["timeActivation"].asInt(); }
    bool canProlong() const { return data["canProlong"].asBool(); }
    std::string payment() const { return data["payment"].asText(); }
    int offerWaitTime() const { return data["offerWaitTime"].asInt(); }
    tessel::Json offerCallbackTime() const { return data["offerCallbackTime"]; }
    int completeWaitTime() const { return data["completeWaitTime"].asInt(); }
    bool dynamicBuff() const { return data["dynamicBuff"].asBool(); }
    bool isSkinUnlock() const { return data["isSkinUnlock"].asBool(); }
    bool isPremiumCurrency() const { return data["isPremiumCurrency"].asBool(); }
    bool isFree() const { return data["isFree"].asBool(); }
    bool isSeasonPassReward() const { return data["isSeasonPassReward"].asBool(); }

private:
    // Of a text with commas; blanks count.
    static bool isListed(std::string_view list, std::string_view entry) {
        while (true) {
            const size_t comma = list.find(',');
            if (list.substr(0, comma) == entry) return true;
            if (comma == list.npos) return false;
            list.remove_prefix(comma + 1);
        }
    }
    std::vector<std::string> texts(const char* key) const {
        std::vector<std::string> result;
        if (const tessel::Json list = data[key]; list.isArray())
            for (const tessel::Json& text : list)
                result.push_back(text.asText());
        return result;
    }
    std::vector<std::string> taskTags() const {
        std::vector<std::string> tags;
        const auto add = [&](const std::string& tag) {
            if (!tag.empty() && std::ranges::count(tags, tag) == 0) tags.push_back(tag);
        };
        add(itemName);
        add(superClass);
        for (const std::string& tag : texts("taskTags"))
            add(tag);
        return tags;
    }
};

}  // namespace wrenholt
