/*
 * Checks how ResolutionProvider derives its scale and sizes from the screen, at the start and
 * after a resize.
 */
#include "core/startup/resolution_provider.h"

#include <gtest/gtest.h>

#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "support/temporary_folder.h"
#include "tessel/engine.h"

namespace wrenholt {
namespace {

TEST(ResolutionProvider, goesByTheNewSizeWhenItTellsOfIt) {
    tessel::TemporaryFolder folder;
    tessel::Engine engine({.screen = {.title = "test", .width = 960, .height = 541, .offscreen = true},
                           .folders = {.program = "test", .data = folder.path()}});
    TesselLocalPlatformWrapper desktop;  // shows more on large screens
    ApiManager apiManager;
    apiManager.platform = &desktop;
    GameContext::apiManager = &apiManager;

    ResolutionProvider resolution;
    // The sizes are the screen's divided by this factor: 960 / 0.5 = 1920 and 541 / 0.5 = 1082.
    EXPECT_EQ(resolution.scaleFactor(), 0.5f);
    EXPECT_EQ(resolution.screenScaleWidth(), 1920);
    EXPECT_EQ(resolution.screenScaleHeight(), 1082);

    std::vector<int> widths;
    // Reads the width inside the callback, so the new size must be in place before onResize tells
    // of it. A single entry means that it told once.
    resolution.onResize.add([&] { widths.push_back(resolution.screenScaleWidth()); });
    tessel::Screen::instance().resize(2304, 1296);
    EXPECT_EQ(widths, std::vector{2304});
    GameContext::apiManager = nullptr;
}

}  // namespace
}  // namespace wrenholt
