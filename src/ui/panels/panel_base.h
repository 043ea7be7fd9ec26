// A grid of icons of one class. It makes and owns them, places them, tells them when its window comes and
// goes, and knows which one is selected. What they show is left to the panels that derive from it; most lists
// are a ScrollablePanel.
//
// The first cell's middle is the panel's origin, and the rows go down from there.
#pragma once

#include <memory>
#include <vector>

#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

struct PanelSettings {
    Table tableSize;
    Vec2 itemsCellSize{0};
    Vec2 panelCorrection{0};  // moves the whole grid
    // Has the middle of the icons that are shown at the origin.
    bool centerByX = false, centerByY = false;
    int direction = 1;         // with -1 the columns go to the left, the first one beside the origin
    int scrollItemsCount = 0;  // by how many entries a panel with pages turns; unless said, by a whole page
    std::string name = "Panel";
};

class PanelBase : public UIEntity {
public:
    explicit PanelBase(PanelSettings settings);
    // The icons come and go with the parent, of which the panel is a member.
    PanelBase(IParentPanel& parent, PanelSettings settings);

    const PanelSettings& settings() const { return settings_; }
    // These count from the next alignIcons() on.
    void setPanelCorrection(const Vec2& correction) { settings_.panelCorrection = correction; }
    void setCenterByX(bool center) { settings_.centerByX = center; }
    void setCenterByY(bool center) { settings_.centerByY = center; }
    void setItemsCellSize(const Vec2& size);
    IParentPanel* parent() const { return parent_; }
    bool active() const { return view()->active(); }
    void setActive(bool active) { view()->setActive(active); }

    // One for each cell, row by row.
    const std::vector<std::unique_ptr<GameItemIconBase>>& objectsIcons() const { return objectsIcons_; }
    // Places the grid by the icons that are shown, and shows it.
    virtual void alignIcons();
    void onAddToScene();
    void onRemoveFromScene();

    // An icon is selected by its setSelected().
    GameItemIconBase* selectedIcon() const { return selectedIcon_; }
    virtual void resetSelectedIcon();

    // One more cell. A panel may grow so beyond its table.
    void addItemToPanel(std::unique_ptr<GameItemIconBase> icon);

protected:
    int cellCount() const { return static_cast<int>(objectsIcons_.size()); }
    // Into its cell. Panels whose icons stand elsewhere, as in anchors of the layout, have their own.
    virtual void placeIcon(GameItemIconBase& icon);

    virtual void setSelectedIcon(GameItemIconBase* icon) { selectedIcon_ = icon; }
    virtual void onIconRefreshComplete() {}
    // How many entries there are to show, if the panel knows.
    virtual int iconsCount() const { return -1; }

private:
    friend class GameItemIconBase;

    PanelSettings settings_;
    IParentPanel* parent_ = nullptr;
    std::vector<std::unique_ptr<GameItemIconBase>> objectsIcons_;
    GameItemIconBase* selectedIcon_ = nullptr;
};

// A panel that knows the class of its icons.
template <std::derived_from<GameItemIconBase> Icon, std::derived_from<PanelBase> Base = PanelBase>
class Panel : public Base {
public:
    using Base::Base;

    // Puts it under the anchor. The first time it makes its icons, with these arguments.
    template <class... Arguments>
    void attachPanel(const Ref<IJXObject>& anchor, Arguments&&... arguments) {
        anchor->addChild(this->view());
        createPanelPage(arguments...);
    }
    template <class... Arguments>
    void createPanelPage(Arguments&&... arguments) {
        if (this->cellCount() > 0) return;
        while (this->cellCount() < this->settings().tableSize.itemsPerTable())
            this->addItemToPanel(std::make_unique<Icon>(arguments...));
        this->alignIcons();
    }

    Icon& icon(int cell) const { return static_cast<Icon&>(*this->objectsIcons().at(cell)); }
    Icon* selectedIcon() const { return static_cast<Icon*>(Base::selectedIcon()); }

    // An icon is selected. A list with pages tells of the same one again at each refresh: whoever refreshes
    // it here asks first whether it is another one.
    tessel::Event<Icon&> selectedIconHandlerCallback;

protected:
    void setSelectedIcon(GameItemIconBase* icon) override {
        Base::setSelectedIcon(icon);
        if (icon) selectedIconHandlerCallback.raise(*selectedIcon());
    }
};

}  // namespace wrenholt
