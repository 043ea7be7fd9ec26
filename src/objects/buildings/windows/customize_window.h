// The skins of an object, its "target", as cards. Choosing one costs nothing; some must be unlocked first.
#pragma once

#include "objects/model/customize_icon_data.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// A skin travels with its index from the window to a card, because the object is asked and told
// about skins by number, while pictures, texts and locks come from the skin itself. The window
// makes these pairs anew at each refresh and hands them to its panel of cards, which reach the
// object through the window.
struct SkinCard {
    CustomizeIconData skin;
    int index;  // among the object's skins
};

class CustomizeWindowIcon : public GameItemIcon<SkinCard> {
public:
    CustomizeWindowIcon() : GameItemIcon("windows/CustomizeWindowIcon.json", "CustomizeWindowIcon") {}

    bool isCurrentSkin() const;

private:
    void initResourcesIcon() override;
    void onRefresh() override;

    // Null when the window has no target; each use checks for that, and new ones must too.
    ObjectBase* object() const { return parentWindow()->target(); }
    void select();
    void unlock();
};

class CustomizeWindow : public UIWindow {
public:
    CustomizeWindow()
        : UIWindow({.resourcePath = "windows/CustomizeWindow.json",
                    .needPlaySoundClose = false,
                    .needCloseWindowOnShadowClick = true}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    InfiniteScrollablePanel<CustomizeWindowIcon> cards_{*this,
                                                        {.orientation = Orientation::Horizontal,
                                                         .tableSize = {1, 3},
                                                         .itemsCellSize = {218, 297},
                                                         .scrollItemsCount = 1}};
};

}  // namespace wrenholt
