/*
 * Keeps the bubbles in three lists: allIcons_ owns them, column_ holds those in the conversation
 * and cashedIcons_ those free for reuse. One that is sliding out is in neither of the last two.
 * push() only starts a bubble; when it has finished its refresh, alignIcons() makes room, moves
 * the older ones and shows it. Callers ask canPush() first, because alignIcons() takes the last of
 * the column for the one that has just loaded.
 */
#include "guidance/dialogs/windows/avatar_messages_panel.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/tweens/wrenholt_animation_factory.h"

namespace wrenholt {
namespace {

constexpr float LEFT_ICONS_X_CORRECTION = -130, RIGHT_ICONS_X_CORRECTION = 130;
constexpr float DELTA_Y_BEYOND_SCREEN = 100, CONTINUE_BUTTON_DELTA_Y = 10, ALPHA_CHANGE_POINT_Y = 150;
constexpr float slideTime = 0.5f, paleAlpha = 0.7f;

}  // namespace

AvatarMessagesPanel::AvatarMessagesPanel(const Ref<IJXObject>& anchor, float continueButtonHeight)
    : UIEntity("AvatarMessagesPanel"), continueButtonHeight_(continueButtonHeight) {
    anchor->addChild(view());
    view()->setActive(true);
}

// ---- The bubbles ----

bool AvatarMessagesPanel::canPush() const {
    return std::ranges::all_of(allIcons_, [](const auto& bubble) {
        return bubble->initialized() && !JXTween::isTweening(bubble->view());
    });
}

void AvatarMessagesPanel::push(const AvatarMessageBase& message) {
    Bubble& bubble = getFreeDialogView();
    // It joins the column before setup(), since the refresh that follows ends in alignIcons(),
    // which looks for it at the back.
    column_.push_back(&bubble);
    view()->addChildAtTop(bubble.view());
    bubble.setup(message);
}

void AvatarMessagesPanel::reset() {
    // The lists of plain pointers go first, then the bubbles they point to.
    column_.clear();
    cashedIcons_.clear();
    allIcons_.clear();
}

AvatarMessageIconBase& AvatarMessagesPanel::getFreeDialogView() {
    if (!cashedIcons_.empty()) {
        Bubble& free = *cashedIcons_.back();
        cashedIcons_.pop_back();
        return free;
    }
    Bubble& bubble = *allIcons_.emplace_back(std::make_unique<Bubble>());
    // The handlers are added once, when the bubble is made, so a reused one doesn't report twice.
    // They are in place before loading starts.
    bubble.onClick.add(this, [this] { onClick.raise(); });
    bubble.onFinishRefresh.add(this, &AvatarMessagesPanel::alignIcons);
    bubble.loadIcon();
    return bubble;
}

void AvatarMessagesPanel::freeIcon(Bubble& bubble) {
    bubble.setVisible(false);
    cashedIcons_.push_back(&bubble);
}

// ---- The column ----

float AvatarMessagesPanel::iconsCurrentHeight() const {
    float height = 0;
    for (const Bubble* bubble : column_)
        height += bubble->bubbleBackHeight();
    return height;
}

float AvatarMessagesPanel::belowScreenTop(float units) const {
    // Heights count upwards from the middle of the screen. With a screen 1000 high and a scale of
    // 1, 100 units give 400, and -100 gives 600, which is beyond the edge.
    const float top = static_cast<float>(GameContext::resolutionProvider->screenScaleHeight()) / 2;
    return (top - units) / view()->parent()->scaleY();
}

void AvatarMessagesPanel::dismissOldest() {
    Bubble& oldest = *column_.front();
    column_.erase(column_.begin());
    const Ref<IJXObject>& leaving = oldest.view();
    // The bubble leaves the column at once but becomes free only when the slide ends, so it isn't
    // given a new message while still in sight.
    JXTween::to(leaving, slideTime)
        .y(leaving->y(), belowScreenTop(-DELTA_Y_BEYOND_SCREEN))
        .alpha(leaving->alpha(), 0)
        .onComplete([this, &oldest] { freeIcon(oldest); });
}

// The newest bubble knows its height now.
void AvatarMessagesPanel::alignIcons() {
    // The column is centred, so keeping its top this far from the upper edge keeps its bottom
    // clear of the button. With a screen 1000 high and a button of 90 the limit is 400: four
    // bubbles of 220 reach 440, so the oldest goes, and three reach 330.
    const float maxY = belowScreenTop(continueButtonHeight_ + CONTINUE_BUTTON_DELTA_Y);
    while (column_.size() > 1 && iconsCurrentHeight() / 2 >= maxY)
        dismissOldest();

    // The panel's own middle is that of the newest one. The others stay where they are seen, and slide.
    Bubble& newest = *column_.back();
    // An older bubble of 250 and a new one of 150 make 400, from 200 down to -200. The new one
    // fills the lowest 150, so its middle is at (150 - 400) / 2 = -125.
    const float panelY = (newest.bubbleBackHeight() - iconsCurrentHeight()) / 2;
    for (const auto& bubble : allIcons_)
        bubble->view()->setY(bubble->view()->y() + view()->y() - panelY);
    view()->setY(panelY);

    float top = iconsCurrentHeight() / 2;
    for (size_t i = 0; i + 1 < column_.size(); i++) {
        const Ref<IJXObject>& older = column_[i]->view();
        const float height = column_[i]->bubbleBackHeight();
        // In that example the older one's middle is at 200 - 125 = 75, which is 75 + 125 = 200 as
        // seen from the panel. It turns pale if its upper edge is within 150 units of the screen's
        // top.
        JXTween::to(older, slideTime)
            .y(older->y(), top - height / 2 - panelY, EaseType::easeOutBack)
            .alpha(older->alpha(), top >= belowScreenTop(ALPHA_CHANGE_POINT_Y) ? paleAlpha : 1);
        top -= height;
    }
    showNewest(newest);
}

void AvatarMessagesPanel::showNewest(Bubble& bubble) {
    const DialogMessageIconOrientation side = bubble.orientation();
    const bool isLeft = side == DialogMessageIconOrientation::LEFT;
    // Its height is 0 because alignIcons() has just moved the panel's own middle to it.
    bubble.view()->setPosition(isLeft ? LEFT_ICONS_X_CORRECTION : RIGHT_ICONS_X_CORRECTION, 0);
    bubble.setVisible(true);
    GameContext::animationFactory
        ->getAnimation(WrenholtAnimationFactory::TYPE_BUBBLE_ICON_SHOW, {{"orientation", side}})
        ->start(bubble.view());
}

}  // namespace wrenholt
