// The avatars on the estate: the player's own, who does his work, and whoever else the server or the game
// brings there. They are no objects of the field, and keep their looks while another location is loaded.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/startup/singleton.h"
#include "objects/characters/game_avatar_base.h"
#include "tessel/math/vector.h"

namespace wrenholt {

class GameAction;

class AvatarManager : public Singleton<AvatarManager> {
public:
    static constexpr int DEFAULT_AVATAR_ID = 100000, TASK_SUPPLIER_AVATAR_ID = 100001;

    ~AvatarManager();

    // Reads the "heroes" of an answer.
    void loadState(const GameAction& action);
    void writeState(XmlElement& heroes) const;

    // The player's; null until the server has told of it.
    GameAvatarBase* currentAvatar() const { return currentAvatar_; }
    bool isAvatarExists() const { return currentAvatar_ != nullptr; }
    // Where the location wants him to arrive, in the middle of the screen.
    void placeOnDefaultPosition();
    void placeAt(const tessel::Vec3& place);  // on the ground of that tile
    bool hasAvatarActionInQueue() const;

    // Gives the player his tasks in the tutorial. He waits outside the map.
    GameAvatarBase* taskSupplierAvatar() const { return taskSupplierAvatar_; }
    GameAvatarBase* createTaskSupplierAvatar();

    // Those who are on the estate now.
    std::vector<GameAvatarBase*> getAllAvatars() const;
    void removeAllAvatars();

private:
    GameAvatarBase* createNewAvatar(const XmlElement& element);
    GameAvatarBase* createInstAvatar(const ItemMeta& baseMeta);
    static void show(GameAvatarBase& avatar);

    std::map<int, std::shared_ptr<GameAvatarBase>> avatars_;  // by the ids of their items
    GameAvatarBase* currentAvatar_ = nullptr;
    GameAvatarBase* taskSupplierAvatar_ = nullptr;
};

}  // namespace wrenholt
