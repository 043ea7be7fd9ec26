/*
 * Moves the decorations of a season to the edges of the screen by the words in their names.
 * alignSeasonDecorations() settles first which groups are seen, then places the children of each
 * group. Both functions read GROUPS, so a season missing there is neither recognised nor aligned.
 */
#include "ui/windows/season_decorations.h"

#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

static constexpr std::string_view GROUPS[] = {"WinterSeason", "ValentinesSeason", "SpringSeason",
                                              "SummerSeason", "AutumnSeason",     "HalloweenSeason"};

bool isSeasonDecoration(std::string_view name) {
    return std::ranges::count(GROUPS, name) > 0;
}

void alignSeasonDecorations(const Ref<IJXObject>& layout) {
    using X = ElementHorizontalPosition;
    using Y = ElementVerticalPosition;
    // Valentine's comes in the middle of winter, and hangs its hearts where the fir was.
    if (layout->findChildByName("ValentinesSeason"))
        for (const Ref<IJXObject>& winter : layout->findAllChildsByName("WinterSeason"))
            winter->setActive(false);
    for (const std::string_view season : GROUPS)
        for (const Ref<IJXObject>& group : layout->findAllChildsByName(season))
            for (const Ref<IJXObject>& decoration : group->children()) {
                const auto says = [&](const char* word) {
                    return decoration->name().find(word) != std::string::npos;
                };
                // The left words are tested first, and without a side in the name x stays as the
                // layout has it. Upper and lower case count.
                const X x = says("Left") || says("Item1")    ? X::LeftCorner
                            : says("Right") || says("Item2") ? X::RightCorner
                                                             : X::NotChange;
                // Whatever doesn't say "Top" goes to the bottom: "SpringSeasonTopLeftPanel" lands
                // at the top left, "SpringSeasonItem2" at the bottom right.
                UiLayoutHelper::alignElementPosition(decoration, x,
                                                     says("Top") ? Y::TopCorner : Y::BottomCorner);
            }
}

}  // namespace wrenholt
