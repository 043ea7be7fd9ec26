/*
 * Gives the season's windows a shared countdown and shared ways to dress their views.
 * DeadlineWatch registers itself with the global timer and passes the remaining seconds to a
 * callback, and showSeasonTime builds on it. The other helpers find elements by joining a prefix
 * with a fixed ending, so the views must follow that naming.
 */
#include "economy/season_pass/windows/season_looks.h"

#include "core/time/global_count_down_timer.h"
#include "economy/season_pass/season_pass_manager.h"
#include "objects/model/item_meta.h"
#include "tessel/data/format.h"

namespace wrenholt {

void DeadlineWatch::start(const EntityTick& deadline, std::function<void(int64_t)> tell) {
    const auto tick = [deadline = tessel::Handle(&deadline), tell] {
        // A deadline that no longer exists counts as 0, and so does one that has passed: -3
        // becomes 0.
        tell(deadline ? std::max<int64_t>(deadline->evalSecondsToFinish(), 0) : 0);
    };
    // Removing the earlier registration first makes a second start replace the callback instead of
    // adding another.
    stop();
    GlobalCountDownTimer::instance().addMeOnTick(this, tick);
    // Without this call the text would stay stale until the timer's next tick.
    tick();
}

void DeadlineWatch::stop() {
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

void showSeasonTime(DeadlineWatch& watch, const Ref<TesselTextFieldJXObject>& text,
                    DateFormattedTimeType form) {
    const SeasonModel* season = SeasonPassManager::instance().seasonCurrentModel();
    // Stopped before the check, or an earlier countdown would write over the "00:00" of an
    // inactive season.
    watch.stop();
    if (!season->isSeasonActive()) return text->setText("00:00");
    watch.start(season->tickEntity, [=](int64_t seconds) {
        // At 0 the plain time gives way to the season's wait phrase with "00:00" in it.
        text->setText(seconds > 0 ? Date::getFormattedTimeTickString(seconds, form) : waitText(*season, 0));
    });
}

std::string waitText(const SeasonModel& season, int64_t seconds) {
    return tessel::formatText(season.descWaitKey(),
                              seconds > 0 ? Date::getFormattedTimeTickString(seconds) : "00:00");
}

void showGoldenColors(const ItemMeta& item, const Ref<IJXObject>& view, const std::string& prefix,
                      const Ref<TesselTextFieldJXObject>& name) {
    const std::string_view chosen = item.isPremiumCurrency() ? "Blue"
                                    : item.isSkinUnlock()    ? "Green"
                                                             : "Yellow";
    // All three backgrounds are set each time, because a reused view may still show the colour of
    // its last item.
    for (const auto& [background, color] :
         {std::pair{"Blue", "#1e6a82"}, {"Green", "#296c2b"}, {"Yellow", "#9c4125"}}) {
        view->getChild(prefix + background + "Background")->setActive(background == chosen);
        if (background == chosen) name->setColor(color);
    }
}

void attachWithArrows(InfiniteScrollablePanelBase& list, const Ref<IJXObject>& view,
                      const std::string& prefix) {
    list.attachPanel(view->getChild(prefix + "Anchor"));
    list.attachArrows(view->getChild(prefix + "LeftArrow"), view->getChild(prefix + "RightArrow"));
}

void showArrowBackgrounds(InfiniteScrollablePanelBase& list, const Ref<IJXObject>& view,
                          const std::string& prefix) {
    // Asked at each call, since the pass can turn golden while a window lives. With a golden pass
    // "LeftArrow" hides "...LeftArrowBackground" and hands "...LeftArrowGoldenBackground" to the
    // list.
    const bool isGold = SeasonPassManager::instance().isGoldSeasonPass();
    const auto choose = [&](const char* arrow) {
        view->getChild(prefix + arrow + (isGold ? "Background" : "GoldenBackground"))->setActive(false);
        return view->getChild(prefix + arrow + (isGold ? "GoldenBackground" : "Background"));
    };
    list.attachArrowsBackgrounds(choose("LeftArrow"), choose("RightArrow"));
}

}  // namespace wrenholt
