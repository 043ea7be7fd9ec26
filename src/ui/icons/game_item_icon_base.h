// One cell of a list: of a grid, a strip, a row of tabs. An icon names its layout and the kind of data that
// it shows, finds its elements once and paints them at every refresh:
//
//     class GiftIcon : public GameItemIcon<Gift> {
//     public:
//         GiftIcon() : GameItemIcon("windows/GiftIcon.json", "GiftIcon") {}
//
//     private:
//         void initResourcesIcon() override {
//             name_ = getTextField("NameText");
//             setImageHolder(getChild("ImageAnchor"));
//             setMouseOverObject(loadedView());
//         }
//         void onRefresh() override {
//             name_->setText(data().description());
//             loadImage(data().iconBundleUrl());
//         }
//         void onMouseClick() override { setSelected(true); }
//
//         Ref<TesselTextFieldJXObject> name_;
//     };
//
// Layout and data may come in either order: no hook but the first is called until both are there. Lists keep
// their icons and give them other data, so onRefresh() writes everything that depends on it.
#pragma once

#include <optional>

#include "core/data/parameters_collection.h"
#include "ui/controls/image_item.h"
#include "ui/windows/iparent_panel.h"
#include "ui/windows/ui_entity.h"

namespace wrenholt {

class PanelBase;
class PointArrow;
class ScrollListBase;
class UIWindow;
struct DropParams;

class GameItemIconBase : public UIEntity, public IParentPanel {
public:
    // The layout lies below the folder of the interface. Its copy is called by the class and the icon's
    // index.
    GameItemIconBase(std::string resourcePath, std::string resourceClass);
    ~GameItemIconBase() override;

    // ---- For whoever holds it ----
    void attachIcon(PanelBase& panel, int iconIndex, const Vec2& cellSize);
    void attachIcon(ScrollListBase& list, const Vec2& cellSize);
    void attachIcon(const Ref<IJXObject>& parent, const Vec2& cellSize = Vec2(0));
    void setIconIndex(int iconIndex) { iconIndex_ = iconIndex; }
    void setCellSize(const Vec2& cellSize) { cellSize_ = cellSize; }
    void removeFromParent();
    void loadIcon();
    // It has no data until it is set up again.
    void desetup() { setupInited_ = false; }
    virtual void processIconWithoutData() {}
    void refresh();
    // An icon that isn't ready hears of its arrival when it is.
    void invokeOnAddToScene();
    void invokeOnRemoveFromScene();

    // ---- What it is ----
    // It has its layout and its data.
    bool initialized() const { return loadedView_ && setupInited_; }
    bool isActive() const override { return initialized(); }
    bool isOnScene() const { return isOnScene_; }
    bool visible() const { return view()->active(); }
    void setVisible(bool visible) { view()->setActive(visible); }
    bool isSelected() const;
    void setSelected(bool selected);

    const Ref<IJXObject>& loadedView() const { return loadedView_; }
    Ref<IJXObject> resourceView() const override { return loadedView_; }
    // What its picture is put into; unless it says otherwise, its whole view.
    Ref<IJXObject> imageHolder() const { return imageHolder_ ? imageHolder_ : view(); }
    const ImageItem& imageItem() const { return imageItem_; }
    const Ref<IJXObject>& onMouseOverObject() const { return mouseOverObject_; }
    // As if the player had clicked that.
    void sendMouseClick();

    // Points at its picture for so many seconds. An arrow that is there stays as it is.
    virtual void showHelpArrow();
    virtual void hideHelpArrow();

    // The room that it takes where icons of all sizes follow each other.
    virtual float realWidth() const { return cellSize_.x; }
    virtual float realHeight() const { return cellSize_.y; }

    // ---- Where it stands ----
    PanelBase* panel() const { return panel_; }
    ScrollListBase* infiniteScroll() const { return infiniteScroll_; }
    UIWindow* parentWindow() const;
    const Vec2& cellSize() const { return cellSize_; }
    // Its cell in a grid, or its entry in a list that is dragged.
    int iconIndex() const { return iconIndex_; }
    // How many entries its list has on all pages; -1 if it has none.
    int iconsCountInPanel() const;
    bool lastIconOnData() const { return iconsCountInPanel() == iconIndex_ + 1; }

    // ---- Rewards fly out of the icon that shows their item ----
    virtual std::optional<int> itemID() const { return {}; }
    // For a command's client parameters.
    virtual ParametersCollection getVisualParams() const;
    DropParams startParams() const;
    Vec3 imageGlobalPos() const;
    Size imageSize() const;

    tessel::Event<GameItemIconBase&> onLoadView;  // after the first refresh, if it has its data by then
    tessel::Event<GameItemIconBase&> onFinishRefresh;

protected:
    // ---- The hooks. Here they do nothing, so nobody needs to call them from his own ----
    // Once, when the layout is there.
    virtual void initResourcesIcon() {}
    virtual void onRefresh() {}
    virtual void onAddToScene() {}
    virtual void onRemoveFromScene() {}
    // Also after each refresh of a grid's selected icon. In a list that is dragged only when it is chosen:
    // there onRefresh() asks isSelected().
    virtual void onSelect() {}
    virtual void onUnSelect() {}
    // Of the element that setMouseOverObject() names.
    virtual void onMouseOver() {}
    virtual void onMouseOut() {}
    virtual void onMouseDown() {}
    virtual void onMouseUp() {}
    virtual void onMouseClick() {}

    // ---- For initResourcesIcon() ----
    void setImageHolder(const Ref<IJXObject>& holder) { imageHolder_ = holder; }
    void setMouseOverObject(const Ref<IJXObject>& object);

    // As large as its holder, unless a size is given.
    void loadImage(const std::string& url, const Size& size = {}, WithShadow shadow = WithShadow::no) {
        imageItem_.show(url, imageHolder(), size, shadow);
    }
    void removeImage() { imageItem_.clear(); }
    ImageItem& imageItem() { return imageItem_; }

    void onSetup();

private:
    void onLoadContainerView(const IJXObject& layout);

    std::string resourcePath_, resourceClass_;
    PanelBase* panel_ = nullptr;
    ScrollListBase* infiniteScroll_ = nullptr;
    int iconIndex_ = 0;
    Vec2 cellSize_{0};

    Ref<IJXObject> loadedView_;
    Ref<IJXObject> imageHolder_;
    Ref<IJXObject> mouseOverObject_;
    ImageItem imageItem_;
    std::unique_ptr<PointArrow> helpPointArrow_;

    bool setupInited_ = false;
    bool isOnScene_ = false;
    bool needExecuteOnAddToSceneAfterLoad_ = false;
};

// An icon with data of a kind: any value, of which it keeps its own copy. What is large or of several classes
// is given as a pointer.
template <class IconData>
class GameItemIcon : public GameItemIconBase {
public:
    using Data = IconData;
    using GameItemIconBase::GameItemIconBase;

    void setup(Data data) {
        data_.emplace(std::move(data));
        onSetup();
    }
    bool hasData() const { return data_.has_value(); }
    // What it was last set up with. The hooks can count on it.
    const Data& data() const { return data_.value(); }

    // Whether an entry stays in a list that is searched for a text. Icons that can be searched have their
    // own.
    static bool onFilter(std::string_view filterString, const Data& data) { return true; }

private:
    std::optional<Data> data_;
};

}  // namespace wrenholt
