// The player's union.
// TODO(social/unions): everything but what others ask
#pragma once

#include <string>
#include <string_view>

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/startup/singleton.h"
#include "platform/users/game_user.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// A skill that the members of a union raise together.
class UnionBuffBase {
public:
    std::string description() const { return {}; }
    int currentLevel() const { return 0; }
    bool isMaxLevel() const { return true; }
    int currentLevelEffect() const { return 0; }
    float currentLevelAsFloatEffect() const { return 1; }  // of those that are factors
    float nextLevelEffect() const { return 0; }
};

class UnionManager : public Singleton<UnionManager> {
public:
    int unionAccessLevel() const { return GameContext::dynamicConfig->UnionsSettings()["level"].asInt(); }
    bool unionsAvailable() const { return player().level >= unionAccessLevel(); }
    void openUnionWindow(ParametersCollection parameters = {}) const {
        WindowProvider::showWindow(Windows::UnionWindow, std::move(parameters));
    }

    // One without any effect for an unknown name.
    const UnionBuffBase& unionBuff(std::string_view name) const { return none_; }

private:
    UnionBuffBase none_;
};

}  // namespace wrenholt
