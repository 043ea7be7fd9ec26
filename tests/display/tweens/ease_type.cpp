/*
 * Checks the easing curves against known values on the way from 0 to 1 and at their ends. The
 * numbers of the enum count as much as the shapes, since curves are also picked by number here.
 */
#include "display/tweens/ease_type.h"

#include <gtest/gtest.h>

namespace wrenholt {
namespace {

TEST(EaseType, goesItsOwnWay) {
    struct Way {
        EaseType type;
        float atQuarter, atThreeFifths;
    };
    const Way ways[] = {
        {EaseType::linear, 0.25f, 0.6f},
        {EaseType::yoyo, 0.6658f, 2.9701f},
        {EaseType::easeOutBack, 0.81741f, 1.0994f},
        {EaseType::easeInOutBack, -0.099682f, 0.91007f},
        {EaseType::easeInBack, -0.064137f, -0.029028f},
        {EaseType::easeOutQuad, 0.4375f, 0.84f},
        {EaseType::easeInQuad, 0.0625f, 0.36f},
        {EaseType::easeInOutQuad, 0.125f, 0.68f},
        {EaseType::easeInSine, 0.07612f, 0.41221f},
        {EaseType::easeInExpo, 0.0055243f, 0.0625f},
        {EaseType::easeOutExpo, 0.82322f, 0.98438f},
        {EaseType::easeInQuart, 0.0039062f, 0.1296f},
        {EaseType::easeOutQuart, 0.68359f, 0.9744f},
        {EaseType::easeOutBounce, 0.47266f, 0.7725f},
        {EaseType::easeInBounce, 0.027344f, 0.09f},
        {EaseType::easeInOutSine, 0.14645f, 0.65451f},
        {EaseType::pingPong, 0.5f, 0.90451f},
    };
    for (int number = 0; const Way& way : ways) {
        SCOPED_TRACE(number);
        // The rows stand in the order of the enum, so a value inserted or moved there fails here.
        EXPECT_EQ(static_cast<int>(way.type), number++);
        EXPECT_NEAR(ease(0, 1, 0.25f, way.type), way.atQuarter, 1e-3);
        EXPECT_NEAR(ease(0, 1, 0.6f, way.type), way.atThreeFifths, 1e-3);
        // At 1 the end comes out exactly, even for yoyo, which stands near 2.97 at 0.6.
        EXPECT_EQ(ease(10, 20, 1, way.type), 20);
    }
    for (int number = 17; number <= static_cast<int>(EaseType::spring); number++) {
        SCOPED_TRACE(number);
        EXPECT_NEAR(ease(0, 1, 0, static_cast<EaseType>(number)), 0, 1e-3);
        // Taken just short of 1, with room for curves that are not quite there yet.
        EXPECT_NEAR(ease(0, 1, 0.9999f, static_cast<EaseType>(number)), 1, 0.02);
    }
    // A number that no curve has gives the start.
    EXPECT_EQ(ease(10, 20, 0.5f, static_cast<EaseType>(99)), 10);
}

}  // namespace
}  // namespace wrenholt
