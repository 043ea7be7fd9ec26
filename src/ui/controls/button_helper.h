// Makes a button of any display object: it grows under the pointer, shrinks when it is pressed, sounds, and
// calls a method. Windows, icons and panels mostly say so by their own setupButton("NAME", ...).
//
//     ButtonHelper::setupButton(buy_, this, &Offer::buy, GameContext::text->get("btnBuy"));
//     ButtonHelper::setupButton(row, this, [this, id] { choose(id); }, {}, {.sound = Sounds::none});
//     ButtonHelper::setupPremiumButton(speedUp_, this, &Offer::speedUp, 25);
//
// A layout's button has its text in a child "TextButton", some have another one in "TextButton2", and its
// small picture in "ImageAnchor". Setting up the same button again replaces what it calls and says; so a list
// can do it at every refresh. A button needs no tidying up: it ends with its display object, and falls silent
// with the owner.
#pragma once

#include "core/data/geometry.h"
#include "core/data/parameters_collection.h"
#include "core/sound/sounds.h"
#include "display/objects/ijx_object.h"

namespace wrenholt {

class ButtonAnimationStrategy;
class ButtonInfo;

enum class ButtonState { DOWN, OVER, NORMAL };

struct ButtonSettings {
    // Unless said, the one it had; at first the usual click.
    std::optional<Sounds::Name> sound = {};
    bool withoutSoundOver = false;
    // Calls on the press, not on the click, where the platform needs that to let a player leave the game.
    // What the first set-up says stays.
    bool externalAction = false;
    // How it looks when it is pressed; the first one stays. None is the usual one.
    std::shared_ptr<const ButtonAnimationStrategy> animation = {};
    // Jumps now and then to be seen; with the parameters of that animation.
    bool useJumpScaleJumpAnimation = false;
    // Hears every tap, however quick, as one that turns pages. Never with a price, nor where the next tap may
    // mean something else. Once said, it stays.
    bool quickTaps = false;
    // Takes something from the player, so nobody gets through to it who taps on without a pause. With a
    // currency on it, which setupButtonImage() shows, it needs no word of this.
    bool slowTaps = false;
    // The same, where a tap on something else may bring it, or change what it takes: it hears none within
    // half a second of any.
    bool needsPause = false;
    ParametersCollection animationParameters = {};
    // When it is pressed, and when it is let go, wherever the pointer is by then.
    std::function<void()> onDown = {}, onUp = {};
};

class ButtonHelper {
public:
    static constexpr std::string_view DEFAULT_LABEL_NAME_FIELD = "TextButton";
    static constexpr std::string_view DEFAULT_LABEL2_NAME_FIELD = "TextButton2";
    static constexpr std::string_view DEFAULT_LABEL_IMAGE_FIELD = "ImageAnchor";

    // The handler takes the button and the pointer's place on it, or less. Without a label the text stays.
    template <class Owner, class Handler>
    static void setupButton(const Ref<IJXObject>& button, Owner* owner, Handler onClick,
                            std::string_view label = {}, const ButtonSettings& settings = {}) {
        if (!button) return;
        OnClick& event = setup(button, settings);
        event.clear();
        event.add(owner, std::move(onClick));
        if (!label.empty()) setupButtonLabel(button, label);
    }
    // One whose click calls nobody: it is there to be held.
    static void setupButtonExt(const Ref<IJXObject>& button, const ButtonSettings& settings) {
        if (button) setup(button, settings).clear();
    }
    // With a price in coins or in the premium currency.
    template <class Owner, class Handler>
    static void setupCoinsButton(const Ref<IJXObject>& button, Owner* owner, Handler onClick, float cost,
                                 const Size& icon = {}) {
        setupButton(button, owner, std::move(onClick));
        setupPrice(button, "coins", cost, icon);
    }
    template <class Owner, class Handler>
    static void setupPremiumButton(const Ref<IJXObject>& button, Owner* owner, Handler onClick, float cost,
                                   const Size& icon = {}) {
        setupButton(button, owner, std::move(onClick));
        setupPrice(button, "gold", cost, icon);
    }

    // Colours that aren't given stay.
    static void setupButtonLabel(const Ref<IJXObject>& button, std::string_view label,
                                 std::string_view labelName = DEFAULT_LABEL_NAME_FIELD,
                                 std::string_view textColor = {}, std::string_view outlineColor = {});
    // As large as its anchor, unless a size is given.
    static void setupButtonImage(const Ref<IJXObject>& button, const std::string& imagePath,
                                 const Size& size = {}, const Vec2& shift = Vec2(0),
                                 std::string_view anchorName = DEFAULT_LABEL_IMAGE_FIELD);
    static void setButtonState(const Ref<IJXObject>& button, ButtonState state);
    // From now on it is none.
    static void cleanUpButton(const Ref<IJXObject>& button);

private:
    using OnClick = tessel::Event<IJXObject&, float, float>;

    static OnClick& setup(const Ref<IJXObject>& button, const ButtonSettings& settings);
    static void setupPrice(const Ref<IJXObject>& button, std::string_view currency, float cost,
                           const Size& icon);
};

}  // namespace wrenholt
