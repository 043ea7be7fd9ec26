/*
 * Opens the speedrun window in a running game for tasks of different lengths and reads back the
 * percentages on its icons. Each round builds a task, waits for the window, checks it and closes
 * it before the next.
 */
#include "minigames/speedrun/speedrun_task.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

using tessel::Json;

Json speedrunOf(int steps) {
    constexpr int firstTask = 1900000;
    Json entry = Json::object({{"name", fmt::format("dash_of_{}", steps)}});
    for (int step = 1; step <= steps; step++) {
        const int task = firstTask + step;
        entry.child("task_ids").add(task);
        // Whole-number division: of 12 steps the first shows 8, and the last always comes to
        // exactly 100.
        entry.child("rewards").child(fmt::format("task{}", task)).set("percent", 100 * step / steps);
    }
    return entry;
}

// From left to right.
std::vector<std::string> shownPercents() {
    const Ref<IJXObject> window = WindowsManager::instance().activeWindow()->loadedView();
    // The map sorts the icons by their x. Two at the same x would merge into one, and the count
    // would fall short.
    std::map<float, std::string> percents;
    for (const Ref<IJXObject>& icon :
         window->getChild("ProgressPanelAnchorView")->findAllChildsByName("GameItemIconBaseRoot"))
        if (icon->active())
            percents[icon->x()] = icon->getChild<TesselTextFieldJXObject>("PercentTextView")->text();
    const auto texts = percents | std::views::values;
    return {texts.begin(), texts.end()};
}

// The window is the same each time.
TEST(SpeedrunWindow, hasAnIconForEachStep) {
    RunningGame game;
    game.start();
    // After 12 steps come 3, so icons left from the longer task must be hidden again.
    for (const int steps : {4, 12, 3}) {
        SpeedrunTask speedrun(speedrunOf(steps));
        speedrun.openWindow();
        game.runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::SpeedrunWindow); });
        game.run(1);
        const std::vector<std::string> percents = shownPercents();
        ASSERT_EQ(percents.size(), steps);
        EXPECT_EQ(percents.back(), "100%");
        WindowsManager::instance().closeAll();
        // The old window must be gone first, or the next round's wait could end on it.
        game.runUntil([] { return !WindowsManager::instance().activeWindow(); });
    }
}

}  // namespace
}  // namespace wrenholt
