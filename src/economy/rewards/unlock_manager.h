// What the player has bought or won once and for all: a recipe, a building place, a skin. Each is an item of
// the type "unlock", and comes as a reward of some command.
#pragma once

#include <string_view>
#include <vector>

#include "core/startup/singleton.h"

namespace wrenholt {

class GameAction;
class XmlElement;

class UnlockManager : public Singleton<UnlockManager> {
public:
    void loadState(const GameAction& action);
    void saveState(XmlElement& unlocksData) const;

    // One that lies in the barn counts, too.
    bool hasUnlock(int unlockID) const;
    void addNewUnlock(int unlockID);
    int getUnlocksWithTaskTag(std::string_view taskTag) const;

private:
    std::vector<int> items_;
};

}  // namespace wrenholt
