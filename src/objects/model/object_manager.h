// Makes the objects of the estate, each of the class that its item names:
//
//     "garden_bed": {"superClass": "garden_bed_base", ...}       is a GardenBedBase
//
// A feature names its classes in one function of its folder, which the list in object_manager.cpp names:
//
//     void addFarmObjects(ObjectManager& kinds) {
//         kinds.add<GardenBedBase>("GardenBedBase");
//         kinds.add<FruitTreeBase>("FruitTreeBase");
//     }
//
// It also finds items by what they are and what they give.
#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/startup/singleton.h"
#include "objects/model/object_base.h"

namespace wrenholt {

class MiniObjectBase;

class ObjectManager : public Singleton<ObjectManager> {
public:
    using Metas = std::vector<const ItemMeta*>;

    ObjectManager();

    template <std::derived_from<ObjectBase> Kind>
    void add(std::string_view className) {
        kinds_[std::string(className)] = [](const ItemMeta& meta) { return std::make_shared<Kind>(meta); };
    }
    // Null if the item names no class, or one that nobody added.
    static std::shared_ptr<ObjectBase> createNewObjectBase(const ItemMeta& meta);

    // The same for the pieces of mini-games, which stand on a board.
    template <class Piece>
    void addPiece(std::string_view className) {
        pieces_[std::string(className)] = [](const ItemMeta& meta) { return std::make_shared<Piece>(meta); };
    }
    static std::shared_ptr<MiniObjectBase> createNewMiniObjectBase(const ItemMeta& meta);

    // ---- Items ----
    // All that tasks count by this name.
    static Metas getAllMetasByTaskTag(std::string_view taskTag);
    static const ItemMeta* getFirstMetaByTaskTag(std::string_view taskTag);
    // By their `superClass`.
    static Metas getAllMetasByClassName(std::string_view className);
    static const ItemMeta* getFirstMetaByClassName(std::string_view className);

    // What makes the product, yields it or leaves it behind.
    static Metas getAllProducerTypes(int productId);
    static bool canCreateItem(const ItemMeta& producer, int productId);
    static bool canGiveItemAsReward(const ItemMeta& producer, int productId);

    // What is built into this, what into that, and so on.
    static Metas getAllBuildingsStages(std::string_view buildingItemName);
    static const ItemMeta* getBuildingPreviousStage(std::string_view buildingItemName);
    // What a building is built into later, the next one first.
    static Metas getAllBuildingsFutureStages(const ItemMeta& item);

    // Logs each item that the states of a definition name though it isn't defined. Gives how many there are.
    static int checkItems();

private:
    using Make = std::function<std::shared_ptr<ObjectBase>(const ItemMeta& meta)>;

    std::map<std::string, Make, std::less<>> kinds_;
    std::map<std::string, std::function<std::shared_ptr<MiniObjectBase>(const ItemMeta&)>, std::less<>>
        pieces_;
};

}  // namespace wrenholt
