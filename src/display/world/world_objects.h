// What stands on the estate, and what still waits there under the fog, found by ids, kinds, places and the
// names under which tasks count. It keeps its objects alive. Searches go by rising ids.
#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

class ObjectBase;
class PseudoFogItem;
struct ItemMeta;

class WorldObjects {
public:
    using Objects = std::vector<ObjectBase*>;
    using FogItems = std::vector<PseudoFogItem*>;
    // Whether it matters that the player can get there.
    enum class Land { any, opened };

    // By their ids; to be changed by the estate only.
    std::map<int, std::shared_ptr<ObjectBase>> objects;
    std::map<int, std::shared_ptr<PseudoFogItem>> objectsFogItems;

    bool Contains(const ObjectBase& obj) const;
    // An id that is taken stays with the one that has it.
    void Add(std::shared_ptr<ObjectBase> obj);
    void Remove(const ObjectBase& obj);

    // These are null or empty if there is none.
    ObjectBase* getById(int id) const;
    // Of this very class, and none that is derived from it.
    template <class Kind>
    std::vector<Kind*> getAllByClass(Land land = Land::any) const {
        static_assert(!std::is_abstract_v<Kind>, "nothing is of this very class");
        std::vector<Kind*> found;
        for (const auto& [id, object] : objects)
            if (isOfClass(*object, typeid(Kind)) && isOn(*object, land))
                found.push_back(static_cast<Kind*>(object.get()));
        return found;
    }
    ObjectBase* getFirstByTypeID(int typeID) const;
    Objects getAllByTypeID(int typeID) const;
    ObjectBase* getFirstByCoords(int x, int y) const;
    ObjectBase* getFirstByItemName(std::string_view name, Land land = Land::any) const;
    Objects getObjectsByItemName(std::string_view name, Land land = Land::any) const;
    ObjectBase* getFirstByQuestTag(std::string_view tag, Land land = Land::any) const;
    // In the order in which they came.
    Objects getObjectsByTaskTag(std::string_view tag, Land land = Land::any) const;
    int countByTaskTag(std::string_view tag) const;
    // What makes the item, yields it or leaves it behind.
    Objects getProducers(int typeId, Land land = Land::any) const;
    Objects getHighObjects() const;

    PseudoFogItem* getFirstFogObjectByItemName(std::string_view itemName) const;
    FogItems getFogObjectsByItemName(std::string_view itemName) const;
    PseudoFogItem* getFirstFogObjectsByTaskTag(std::string_view tag) const;
    FogItems getFogObjectsByTaskTag(std::string_view tag) const;
    FogItems getFogObjectsByTypeId(int metaID) const;
    FogItems getFogProducers(int typeId) const;

private:
    std::span<ObjectBase* const> tagged(std::string_view tag) const;
    static bool isOfClass(const ObjectBase& object, const std::type_info& kind);
    static bool isOn(const ObjectBase& obj, Land land);

    std::map<std::string, Objects, std::less<>> objectsByTaskTag_;
};

}  // namespace wrenholt
