/*
 * Shows a random line of encouragement in a bubble when a move fails near the end of a level.
 * trySay fades it in and sets a timeout, fadeOut ends it early or on time, and hide clears it at
 * once and notes when. attach must come first.
 */
#include "minigames/doubles/windows/doubles_word.h"

#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/tweens/jx_tween.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/random.h"

namespace wrenholt {

static constexpr float fadeSeconds = 0.5f;

void DoublesWord::attach(const Ref<IJXObject>& bubble) {
    bubble_ = bubble;
    bubble_->setActive(false);
}

void DoublesWord::trySay() {
    constexpr int64_t shortTime = 60, pause = 10000;
    DoublesGameManager& doubles = DoublesGameManager::instance();
    // A negative time means no bubble has been hidden yet, so the first needs no wait.
    const bool isDue = lastTime_ < 0 || tessel::Clock::instance().utc() - lastTime_ >= pause;
    if (bubble_->active() || !isDue || !doubles.isPlayState() ||
        doubles.playTick().evalSecondsToFinish() > shortTime)
        return;
    bubble_->getChild<TesselTextFieldJXObject>("MessageLabel")
        ->setText(localized(fmt::format("VuzuvusMotivation{}_text", tessel::randomInt(1, 10))));
    bubble_->setAlpha(0);
    bubble_->setActive(true);
    JXTween::killAllOf(bubble_);
    JXTween::to(bubble_, fadeSeconds).alpha(0, 1);
    // With the half second of fading out, the bubble is seen for ten seconds.
    timeout_ = TimerHelper::setTimeout(whileAlive(this, [this] { fadeOut(); }), 9.5f);
}

void DoublesWord::fadeOut() {
    if (!bubble_->active()) return;
    TimerHelper::clearTimeout(timeout_);
    JXTween::killAllOf(bubble_);
    // Starts from the present alpha, so a click halfway through the fade-in causes no jump.
    JXTween::to(bubble_, fadeSeconds).alpha(bubble_->alpha(), 0).onComplete(whileAlive(this, [this] {
        hide();
    }));
}

void DoublesWord::hide() {
    // Only a visible bubble sets the time, so hiding it again doesn't lengthen the wait.
    if (bubble_->active()) lastTime_ = tessel::Clock::instance().utc();
    TimerHelper::clearTimeout(timeout_);
    JXTween::killAllOf(bubble_);
    bubble_->setActive(false);
}

}  // namespace wrenholt
