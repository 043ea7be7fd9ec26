// Leads the player from one level to the next. The setting "levels" tells the experience at which the first
// one begins, and then how much each takes. Enough of it starts a celebration; the level itself rises by the
// command "level_up", which its window gives, and brings the bonus of "level_up_bonus".
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/startup/singleton.h"
#include "economy/rewards/reward_item.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameAction;
class LevelUpCelebration;
struct ItemMeta;

class LevelUpManager : public Singleton<LevelUpManager> {
public:
    LevelUpManager();
    ~LevelUpManager();

    // The experience at which this level ends.
    int64_t getExperienceRequiredForLevel(int level) const;
    // Where the player's level began, and where it ends.
    int64_t currentLevelExperience() const;
    int64_t experienceToNextLevel() const;
    // What a stored player of this level has. The table may have grown since, but nobody falls behind his
    // level.
    int64_t experienceOfStored(int64_t exp) const;
    // The last level that can be left, and the experience that it takes. Nobody has more.
    int maxLevel() const;
    int64_t maxUserExp() const { return getExperienceRequiredForLevel(maxLevel()); }
    // Whether the player has the highest level.
    bool isLevelReached() const;
    // At that level nothing counts his experience. So coins come in its place, and syrup for more of them in
    // that of tea; nobody offers him what brings nothing else.
    const ItemMeta& gainInPlaceOf(const ItemMeta& promised) const;
    bool bringsNothing(const ItemMeta& boost) const;

    // What the player gets for leaving this level.
    std::vector<RewardItem> rewards(int level) const;
    // Whether a video may be offered with it.
    bool isVideoEnable() const;

    // Whether a new level is being celebrated.
    bool isInProcess() const { return celebration_ != nullptr; }
    // After every change of the player's experience.
    void checkOnLevelUp();
    void processLocalUserLevelUp(GameAction& action);
    // Before the game is loaded anew or the player travels; it begins again afterwards.
    void stopCelebration();

private:
    std::unique_ptr<LevelUpCelebration> celebration_;
};

}  // namespace wrenholt
