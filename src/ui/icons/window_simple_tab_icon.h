// A tab with a text. Its layout has two looks, "win_tabs_select" and "win_tabs_off", and a text for each,
// "win_tabs_selected_TextField" and "win_tabs_off_TextField". A window's own kind mostly just names a layout:
//
//     struct HelpTabIcon : WrenholtWindowSimpleTabIcon {
//         HelpTabIcon() : WrenholtWindowSimpleTabIcon("windows/HelpTab.json", "HelpTab", {.resize = false})
//         {}
//     };
//
// Its hooks have work to do: whoever has more to show calls them first.
#pragma once

#include "ui/icons/game_item_icon_base.h"
#include "ui/icons/window_tab_data.h"

namespace wrenholt {

struct TabIconSettings {
    Vec3 scaleFactor{1.05f};  // under the pointer
    bool resize = true;       // the looks are as large as the panel's cells

    // For layouts that call their parts otherwise.
    std::string select = "win_tabs_select", selectText = "win_tabs_selected_TextField";
    std::string off = "win_tabs_off", offText = "win_tabs_off_TextField";
};

// The looks.
class WindowSimpleTabIcon : public GameItemIcon<WindowTabData> {
public:
    static constexpr Vec2 CELL_SIZE{240, 84};

    explicit WindowSimpleTabIcon(std::string resourcePath = "windows/WinSimpleTabIcon.json",
                                 std::string resourceClass = "WinSimpleTabIcon",
                                 TabIconSettings settings = {})
        : GameItemIcon(std::move(resourcePath), std::move(resourceClass)), settings_(std::move(settings)) {}

    std::string lockedText() const;

protected:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onSelect() override;
    void onUnSelect() override;
    void onMouseOver() override;
    void onMouseOut() override;
    void onMouseDown() override { onMouseOut(); }

    // Of a tab that isn't selected.
    virtual void mouseOverGFX();
    virtual void mouseOutGFX();

private:
    void resizeContent();
    enum class Look { off, selected };
    void showLook(Look look);

    TabIconSettings settings_;
    Ref<IJXObject> winTabsSelect_, winTabsOff_;
    Ref<TesselTextFieldJXObject> winTabsSelectText_, winTabsOffText_;
    Vec3 tabScale_{1};
    float textMargins_ = 0;
};

// A click selects it, or tells why it is locked.
class WrenholtWindowSimpleTabIcon : public WindowSimpleTabIcon {
public:
    using WindowSimpleTabIcon::WindowSimpleTabIcon;

protected:
    void onMouseClick() override;
};

}  // namespace wrenholt
