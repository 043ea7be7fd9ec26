// The letter with which the game begins. It types itself, unless the player skips that. Its "onComplete" is
// called when he goes on.
#pragma once

#include <array>

#include "ui/controls/point_arrow.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class LetterWindow final : public UIWindow {
public:
    static constexpr float TYPING_SPEED = 0.035f;  // seconds for a character

    LetterWindow() : UIWindow({.resourcePath = "windows/LetterWindow.json", .needPlaySoundClose = false}) {}

private:
    struct Passage {
        Ref<TesselTextFieldJXObject> field;
        std::string text;
        size_t typed = 0;  // bytes
    };

    void initWindowResources() override;
    void initPlatformDependecies() override {}
    void initBeforeShow() override;
    void onWindowRemoveFromScene() override { stopTyping(); }

    void typeNextCharacter();
    void stopTyping();
    void offerContinue(bool isTyped);
    void onSkip();
    void onComplete(IJXObject& button);

    std::array<Passage, 3> passages_;  // header, letter, signature
    std::string timeoutID_;
    PointArrow pointArrow_;
};

}  // namespace wrenholt
