/*
 * Builds two help pages as queues of timed shots. Small helpers turn lists of element names into
 * fades, and each page's initResources queues these in groups, with moves of one container between
 * them. It also notes where that container stands at first. resetView puts the container, the
 * texts and the visibility back to the opening state, so that the same queue can be shown again;
 * whatever a shot changes must therefore be undone there.
 */
#include "guidance/tutorial/windows/tools_help_pages.h"

#include "core/startup/shortcuts.h"
#include "display/tweens/animation_factory.h"
#include "tessel/data/format.h"

namespace wrenholt {
namespace {

using Shot = HelpWindowAnimationData;
using Shots = std::vector<Shot>;
using ElementNames = std::initializer_list<std::string_view>;

constexpr int APPEAR = AnimationFactory::TYPE_FADE_APPEAR_ANIMATION;
constexpr int DISAPPEAR = AnimationFactory::TYPE_FADE_DISAPPEAR_ANIMATION;
constexpr int MOVE = AnimationFactory::TYPE_MOVE_ANIMATION;
constexpr float USUAL_DELAY = 0.5f;

// The same for each of these elements of a page.
Shots forEach(const WindowPart& page, ElementNames names, Shot shot) {
    // The shot came by value and serves as a template: only its target differs from one copy to
    // the next, while type, times and callbacks are shared by all.
    Shots shots;
    for (const std::string_view name : names) {
        shot.targetView = page.movie()->getChild(name);
        shots.push_back(shot);
    }
    return shots;
}

// The delay belongs to each shot, not to the list: three names with 0.5 all wait the same half
// second and then appear together.
Shots appearing(const WindowPart& page, ElementNames names, float delay = USUAL_DELAY) {
    return forEach(page, names, {.targetView = {}, .type = APPEAR, .delay = delay});
}

Shots disappearing(const WindowPart& page, ElementNames names, float delay = USUAL_DELAY) {
    return forEach(page, names, {.targetView = {}, .type = DISAPPEAR, .time = 0.5f, .delay = delay});
}

// The first list stays in front. Callers rely on that when they take front() of the result to hang
// a callback on it.
Shots together(Shots shots, const Shots& more) {
    shots.insert(shots.end(), more.begin(), more.end());
    return shots;
}

void makeTransparent(const WindowPart& page, ElementNames names) {
    for (const std::string_view name : names)
        page.movie()->getChild(name)->setAlpha(0);
}

}  // namespace

// ---- Chopping ----

void HelpChopsWindowPart::initResources() {
    const Ref<IJXObject> hand = getChild("HandContainer");
    startHandContainerPos_ = hand->getPosition();
    // Captures by reference end with this method, but the inner callback holds only the page
    // itself, so it may run long afterwards.
    const auto stroke = [&](float time, const Vec2& shift, float delay = 0) {
        return Shot{hand, MOVE, time, shift, delay, [this] { showCount(textCounter_ + 1); }};
    };
    Shots takeAxe =
        together(appearing(*this, {"Axe", "HandContainer"}), disappearing(*this, {"ObjectBaseClickTooltip"}));
    // The front shot is the axe's. As it starts, the first text is replaced, so the words change
    // just when the axe comes; resetView brings the opening text back.
    takeAxe.front().onStartAction = [this] {
        getTextField("TextDesc1")->setText(localized("HelpToolWindowChops3Text"));
    };

    addSimultaneousAnimations(appearing(*this, {"TextDesc1", "TextDesc2", "ObjectBaseClickTooltip", "Tree"}));
    addSimultaneousAnimations(std::move(takeAxe));
    addSimultaneousAnimations(appearing(*this, {"ObjectBaseIconsTooltip"}));
    for (const Vec2 shift : {Vec2(200, -140), Vec2(-300, 20), Vec2(300, 0)})
        addAnimation(stroke(0.7f, shift));
    // The second stroke waits 0.57 seconds and the first takes 0.55, so within one group they
    // follow each other instead of pulling the hand both ways. Their shifts of -300 and 300 cancel
    // out, and the pair can be repeated without the hand drifting away.
    addSimultaneousAnimations({stroke(0.55f, {-300, 0}), stroke(0.55f, {300, 0}, 0.57f)}, 9);
    addSimultaneousAnimations(disappearing(*this, {"HandContainer"}));
}

void HelpChopsWindowPart::resetView() {
    // The position was noted in initResources, which must have run before the first reset.
    getChild("HandContainer")->setPosition(startHandContainerPos_);
    makeTransparent(*this, {"HandContainer", "Tree", "TextDesc1", "TextDesc2", "ObjectBaseIconsTooltip",
                            "ObjectBaseClickTooltip"});
    getChild("Axe")->setActive(false);
    getTextField("TextDesc1")->setText(localized("HelpToolWindowChops1Text"));
    getTextField("TextDesc2")->setText(localized("HelpToolWindowChops2Text"));
    showCount(0);
}

void HelpChopsWindowPart::showCount(int strokes) {
    // The capped value is what is kept, so further strokes change nothing: at 20 the next one asks
    // for 21, and min(21, 20) gives 20 again.
    textCounter_ = std::min(strokes, TEXT_MAX_COUNTER);
    getTextField("textCount")
        ->setText(tessel::formatText(localized("quantity_n_slash_m"), textCounter_, TEXT_MAX_COUNTER));
}

// ---- Moving ----

void HelpMoveWindowPart::initResources() {
    const Ref<IJXObject> bed = getChild("BedContainer");
    startBedContainerPos_ = bed->getPosition();
    for (const auto& [tip, key] : {std::pair{"TipStorage", "HelpToolWindowBtnStorageTip"},
                                   {"TipRotate", "HelpToolWindowBtnRotateTip"},
                                   {"TipAccept", "HelpToolWindowBtnOkTip"},
                                   {"TipDiscard", "HelpToolWindowBtnCancelTip"}})
        getChild(tip)->getChild<TesselTextFieldJXObject>("TipText")->setText(localized(key));
    // These four come and go twice in the film, so one list serves all three groups that name
    // them.
    const ElementNames buttons{"Tooltip1", "Tooltip2", "ButtonOk", "ButtonCancel"};
    // This group's text replaces the first description, so the callback is set now, though the
    // group is queued last, after the old text has faded out.
    Shots explain = appearing(*this, {"TextDesc1"}, 1);
    explain.front().onStartAction = [this] {
        getTextField("TextDesc1")->setText(localized("HelpToolWindow3Description"));
    };

    // One group for each name, so that they appear one after another; a single group would bring
    // all three at once.
    for (const std::string_view name : {"TextDesc1", "BedImage", "Hand"})
        addSimultaneousAnimations(appearing(*this, {name}));
    addAnimation({.targetView = getChild("LandscapeArrow"),
                  .type = AnimationFactory::TYPE_RISE_ANIMATION,
                  .delay = 0.75f});
    addSimultaneousAnimations(disappearing(*this, {"LandscapeArrow"}, 1));
    addSimultaneousAnimations(together(appearing(*this, buttons), disappearing(*this, {"Hand"})));
    addSimultaneousAnimations(disappearing(*this, buttons, 2.5f));
    addSimultaneousAnimations(appearing(*this, {"TextDesc2"}, 0.75f));
    addSimultaneousAnimations(appearing(*this, {"Hand"}));
    // The ways add up to nothing, 150 - 300 + 150, so the bed ends where it began. The times keep
    // its speed even: 150 in 0.75 seconds and 300 in 1.5 are both 200 a second.
    for (const auto& [time, way] : {std::pair{0.75f, 150.0f}, {1.5f, -300}, {0.75f, 150}})
        addAnimation({bed, MOVE, time, {way, 0}});
    addSimultaneousAnimations(disappearing(*this, {"TextDesc2", "TextDesc1", "Hand"}));
    addSimultaneousAnimations(
        together(together(std::move(explain), appearing(*this, buttons)),
                 appearing(*this, {"TipStorage", "TipRotate", "TipDiscard", "TipAccept"})));
}

void HelpMoveWindowPart::resetView() {
    getChild("BedContainer")->setPosition(startBedContainerPos_);
    makeTransparent(*this, {"Tooltip1", "Tooltip2", "ButtonOk", "ButtonCancel", "BedImage", "Hand",
                            "TextDesc1", "TextDesc2", "TipStorage", "TipRotate", "TipAccept", "TipDiscard"});
    // The film fades the arrow out, so its alpha must be restored as well; being inactive is what
    // hides it until its own shot.
    getChild("LandscapeArrow")->setAlpha(1);
    getChild("LandscapeArrow")->setActive(false);
    getTextField("TextDesc1")->setText(localized("HelpToolsWindow1Description"));
    getTextField("TextDesc2")->setText(localized("HelpToolsWindow2Description"));
}

}  // namespace wrenholt
