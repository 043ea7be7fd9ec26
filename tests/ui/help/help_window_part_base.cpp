#include "ui/help/help_window_part_base.h"

#include "display/objects/tessel_ui_jx_object.h"
#include "display/tweens/animation_factory.h"
#include "support/interface_test.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {
namespace {

// Each animation lasts half a second, and writes its letter when it starts.
struct Film : HelpWindowPartBase {
    explicit Film(UIWindow& window) : HelpWindowPartBase(window, nullptr) {
        addAnimation(scene('a'));
        addSimultaneousAnimations({});
        addSimultaneousAnimations({scene('b'), scene('c', 1)}, 2);
        addSimultaneousAnimations({scene('d')}, 0);
    }
    HelpWindowAnimationData scene(char letter, float delay = 0) {
        return {.targetView = IJXObject::make<TesselUIJXObject>("actor"),
                .type = AnimationFactory::TYPE_FADE_APPEAR_ANIMATION,
                .time = 0.5f,
                .delay = delay,
                .onStartAction = [this, letter] { seen += letter; }};
    }
    void resetView() override { seen += '|'; }

    std::string seen;
};

struct HelpFilm : InterfaceTest {
    UIWindow window{{}};
    Film film{window};
};

TEST_F(HelpFilm, playsItsStepsInTurnAndOnce) {
    film.startNextAnimation();
    frames(105);
    EXPECT_EQ(film.seen, "abc");
    frames(400);
    EXPECT_EQ(film.seen, "abcbcd");
}

TEST_F(HelpFilm, startsNothingAfterAResetAndThenBeginsAnew) {
    film.startNextAnimation();
    frames(45);
    film.reset();
    frames(200);
    film.startNextAnimation();
    film.reset();
    frames(200);
    EXPECT_EQ(film.seen, "ab|a|");
}

}  // namespace
}  // namespace wrenholt
