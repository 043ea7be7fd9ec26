/*
 * Turns a display object into a button by attaching a component that holds its settings, click
 * event and picture. Pointer events move that component from state to state, each with its own
 * look, and a press or a click raises the event. setup() hands that event to the templates in the
 * header, which fill it before they put on label and price.
 */
#include "ui/controls/button_helper.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/resources/resource_paths.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "display/tweens/animation_factory.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "platform/login/api_manager.h"
#include "tessel/data/numbers.h"
#include "tessel/ui/pointer.h"
#include "ui/controls/button_animation_strategy.h"
#include "ui/controls/image_item.h"

namespace wrenholt {

// What makes an object a button. A copy of the object is a button too, and does nothing until it is set up.
class ButtonInfo final : public tessel::Component {
public:
    ButtonInfo() = default;
    // The click event is not copied and isSetUp_ starts false, so the copy's own first set-up
    // decides its externalAction. Sound and animation carry over.
    ButtonInfo(const ButtonInfo& other) : Component(other), settings(other.settings) {
        settings.onDown = settings.onUp = nullptr;
    }
    std::shared_ptr<Component> copy() const override { return std::make_shared<ButtonInfo>(*this); }

    void apply(const ButtonSettings& newSettings) {
        const ButtonSettings former = std::exchange(settings, newSettings);
        if (former.animation) settings.animation = former.animation;
        if (!settings.sound) settings.sound = former.sound;
        if (settings.quickTaps) object().getOrAdd<tessel::QuickTaps>();
        if (settings.slowTaps) object().getOrAdd<tessel::SlowTaps>();
        if (settings.needsPause) object().getOrAdd<tessel::SlowTaps>().needsPause = true;
        // A custom look is applied at once on the first set-up, since it may have a child to hide,
        // as Button2FramesAnimation does.
        if (std::exchange(isSetUp_, true))
            settings.externalAction = former.externalAction;
        else if (settings.animation)
            setState(ButtonState::NORMAL);
        // If a jump is wanted and already there, it goes on undisturbed, with the parameters it
        // was made with.
        if (settings.useJumpScaleJumpAnimation == bool(attention_)) return;
        // Leaving NORMAL stops the old animation while attention_ still holds it; returning to
        // NORMAL restores the scale and starts the new one, if there is one.
        setState(ButtonState::OVER);
        attention_ = settings.useJumpScaleJumpAnimation ? makeAttention() : nullptr;
        setState(ButtonState::NORMAL);
    }

    void setState(ButtonState state) {
        static const ButtonAnimationStrategy usual;
        if (attention_ && state != ButtonState::NORMAL) attention_->stop();
        (settings.animation ? *settings.animation : usual).execute(button(), defaultScale_, state);
        if (attention_ && state == ButtonState::NORMAL) attention_->start(button());
        state_ = state;
    }

    tessel::Event<IJXObject&, float, float> onClick;
    ButtonSettings settings;
    ImageItem image;

protected:
    void added() override {
        // Measured once, when the component is added. The usual look multiplies this value, so a
        // default of 2 gives 2.1 under the pointer and 1.96 when pressed, and repeated changes
        // don't add up.
        defaultScale_ = button().getScale();
        button().onMouseOver.add(this, &ButtonInfo::over);
        button().onMouseOut.add(this, [this] { setState(ButtonState::NORMAL); });
        button().onMouseDown.add(this, &ButtonInfo::down);
        button().onMouseUp.add(this, &ButtonInfo::up);
        button().onMouseClick.add(this, &ButtonInfo::click);
    }
    void destroyed() override {
        if (attention_) attention_->stop();
    }

private:
    IJXObject& button() const { return *object().get<IJXObject>(); }
    std::shared_ptr<IAnimation> makeAttention() const {
        return GameContext::animationFactory->getAnimation(AnimationFactory::TYPE_JUMP_SCALE_JUMP_ANIMATION,
                                                           settings.animationParameters);
    }
    // Asked on both the press and the click, so that just one of them raises onClick.
    bool actsOnMouseDown() const {
        return settings.externalAction && GameContext::apiManager->platform->requireButtonHack();
    }

    void over() {
        if (!settings.withoutSoundOver) GameContext::sound->playSound(Sounds::buttonOver);
        setState(ButtonState::OVER);
    }
    // What the owner does comes last: it may be the end of the button.
    void down(IJXObject& button, float x, float y) {
        setState(ButtonState::DOWN);
        // Copied first, because raising onClick may destroy this component or replace its
        // settings.
        const auto onDown = settings.onDown;
        if (actsOnMouseDown()) onClick.raise(button, x, y);
        if (onDown) onDown();
    }
    void up() {
        // If the pointer left while the button was held, the state is already NORMAL and has to
        // stay so.
        if (state_ == ButtonState::DOWN) setState(ButtonState::OVER);
        if (const auto onUp = settings.onUp) onUp();
    }
    void click(IJXObject& button, float x, float y) {
        setState(ButtonState::NORMAL);
        GameContext::sound->playSound(settings.sound.value_or(Sounds::buttonClick));
        if (!actsOnMouseDown()) onClick.raise(button, x, y);
    }

    bool isSetUp_ = false;
    Vec3 defaultScale_ = Vec3(1);
    ButtonState state_ = ButtonState::NORMAL;
    std::shared_ptr<IAnimation> attention_;
};

ButtonHelper::OnClick& ButtonHelper::setup(const Ref<IJXObject>& button, const ButtonSettings& settings) {
    ButtonInfo& info = button->object().getOrAdd<ButtonInfo>();
    info.apply(settings);
    return info.onClick;
}

void ButtonHelper::setupButtonLabel(const Ref<IJXObject>& button, std::string_view label,
                                    std::string_view labelName, std::string_view textColor,
                                    std::string_view outlineColor) {
    const auto field = button->findChildByName(labelName).as<TesselTextFieldJXObject>();
    field->setText(label);
    if (!textColor.empty()) field->setColor(textColor);
    if (!outlineColor.empty()) field->setOutlineColor(outlineColor);
}

void ButtonHelper::setupButtonImage(const Ref<IJXObject>& button, const std::string& imagePath,
                                    const Size& size, const Vec2& shift, std::string_view anchorName) {
    auto* info = button->object().get<ButtonInfo>();
    const Ref<IJXObject> anchor = button->getChild(anchorName);
    // The picture is kept in the component, so a button must be set up before it is given an image
    // or a price.
    if (!info || !anchor) return;
    info->image.show(imagePath, anchor, size);
    info->image.view()->setPosition(shift.x, shift.y);
    button->object().getOrAdd<tessel::SlowTaps>();  // it shows what a tap costs
}

void ButtonHelper::setupPrice(const Ref<IJXObject>& button, std::string_view currency, float cost,
                              const Size& icon) {
    // A float such as 0.1f is about 0.1000000015 as a double; times 100 it rounds to 10, and 10 /
    // 100 gives a plain 0.1 to print.
    const double rounded = std::nearbyint(static_cast<double>(cost) * 100) / 100;
    setupButtonLabel(button, tessel::numberText(rounded));
    setupButtonImage(button, ResourcePaths::getUrlByResourceName(currency), icon);
}

void ButtonHelper::setButtonState(const Ref<IJXObject>& button, ButtonState state) {
    if (auto* info = button->object().get<ButtonInfo>()) info->setState(state);
}

void ButtonHelper::cleanUpButton(const Ref<IJXObject>& button) {
    // Settings and click event go with the component. A later set-up adds a new one, which takes
    // the scale it finds then as its default.
    if (auto* info = button->object().get<ButtonInfo>()) button->object().remove(*info);
}

}  // namespace wrenholt
