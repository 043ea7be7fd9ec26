// The definition of an item: one kind of thing that can stand on an estate, be stored, bought, made or won.
// Reading never fails: what a definition lacks is 0, false or empty.
// TODO(objects/model): the other keys of a definition
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "tessel/data/json.h"

namespace wrenholt {

struct ItemMeta {
    ItemMeta() = default;
    explicit ItemMeta(const tessel::Json& data)
        : id(data["id"].asInt()),
          itemName(data["itemName"].asText()),
          iconName(data["iconName"].asText()),
          bigIconName(data["bigIconName"].asText()),
          superClass(data["superClass"].asText()),
          width(data["width"].asInt()),
          height(data["height"].asInt()),
          elevation(data["elevation"].asFloat()),
          passable(data["passable"].asBool()),
          waterPassable(data["waterPassable"].asBool()),
          passableForFog(data["passableForFog"].asBool()),
          isFog(data["isFog"].asBool()),
          isGrass(data["isGrass"].asBool()),
          connectingWith(texts(data["connectingWith"])),
          notConnectingWith(texts(data["notConnectingWith"])),
          maxConnectingTile(data["maxConnectingTile"].asInt()),
          isAccessibleOutExtension(data["isAccessibleOutExtension"].asBool()),
          isHighObject(data["isHighObject"].asBool()),
          selectable(data["selectable"].asBool()),
          merge(data["merge"].asInt()),
          isBuilding(data["isBuilding"].asBool()),
          rotationModels(data["rotationModels"].asBool()),
          hasShadow(data["hasShadow"].asBool()),
          hasTerrainMark(data["hasTerrainMark"].asBool()),
          helpZoomIndex(data["helpZoomIndex"].orElse(-1).asInt()),
          shopProduct(data["shopProduct"].asText()),
          rewardItem(data["rewardItem"].asText()),
          produceBuild(data["produceBuild"].asText()),
          needCountProduce(data["needCountProduce"].asBool()),
          equivalent(data["equivalent"].asText()),
          objectTypes(data["objectTypes"].asText()),
          postOnCreate(data["postOnCreate"].asBool()),
          availableOnLocations(data["availableOnLocations"].asText()),
          visibleOnFriendsFarm(data["visibleOnFriendsFarm"].asBool()),
          data(data) {
        addTaskTag(itemName);
        addTaskTag(superClass);
        for (const std::string& tag : texts(data["taskTags"]))
            addTaskTag(tag);
    }

    // What nothing has defined.
    static const ItemMeta& none() {
        static const ItemMeta none;
        return none;
    }

    int id = 0;
    std::string itemName;
    std::string iconName;     // paths of pictures, for ResourcePaths::getItemBundleSpecificUrl
    std::string bigIconName;  // may be missing

    std::string superClass;  // the class of its objects, in lower_snake_case

    // The ground under an object, in tiles. 0 stands for 1.
    int width = 0;
    int height = 0;
    float elevation = 0;          // lifts what stands on the same tile
    bool passable = false;        // people walk through it
    bool waterPassable = false;   // it stands on water, and nowhere else
    bool passableForFog = false;  // the opened land goes on behind it
    bool isFog = false;           // it is nothing but fog
    bool isGrass = false;
    // Who may share its tiles, by item names and task tags; "all" and "self" are possible too.
    std::vector<std::string> connectingWith;
    std::vector<std::string> notConnectingWith;
    int maxConnectingTile = 0;  // how many of its tiles one object may share; 0: any number

    bool isAccessibleOutExtension = false;  // it can be used on closed land, too
    bool isHighObject = false;              // it hides what stands behind it
    bool selectable = false;                // it can be tapped and used
    int merge = 0;                          // how it is drawn together with others; a MergeType
    bool isBuilding = false;
    bool rotationModels = false;  // it has a model for each rotation
    bool hasShadow = false;
    bool hasTerrainMark = false;
    int helpZoomIndex = -1;  // how near the camera goes to show it; -1: as it is

    // Names of other items
    std::string shopProduct;        // what it yields
    std::string rewardItem;         // what it gives when it is removed
    std::string produceBuild;       // what it turns into
    bool needCountProduce = false;  // and that counts as this, too
    std::string equivalent;         // what counts as this
    std::string objectTypes;        // ids of more that does, with commas
    bool postOnCreate = false;      // the player's friends hear of the first one

    std::string availableOnLocations;  // their ids, with commas, or "all"; empty for the home estate
    bool visibleOnFriendsFarm = false;

    // The names under which tasks count it: its own, its class and more.
    std::vector<std::string> taskTagsAsList;

    // The whole definition, for what few ask, as its looks in each season.
    tessel::Json data;
    // Members of a union may place more of it.
    bool isLimitedByUnionBuff() const { return data["objectTypeLimit"].has("union_buff_dependency"); }

    // In the player's language, from the start of the game on
    std::string description;      // its name
    std::string descriptionAcc;   // the name after 1,
    std::string descriptionAcc2;  // after 2
    std::string descriptionAcc5;  // and after 5 of them
    std::string descriptionText;
    std::string descriptionTextLocked;
    std::string descriptionTextInprogress;
    std::string descriptionTextScroll;

private:
    static std::vector<std::string> texts(const tessel::Json& list) {
        std::vector<std::string> result;
        if (list.isArray())
            for (const tessel::Json& text : list)
                result.push_back(text.asText());
        return result;
    }
    void addTaskTag(const std::string& tag) {
        if (!tag.empty() && std::ranges::count(taskTagsAsList, tag) == 0) taskTagsAsList.push_back(tag);
    }
};

}  // namespace wrenholt
