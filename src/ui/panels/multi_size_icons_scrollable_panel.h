// A list whose icons are as large as their realWidth() and realHeight() say. All entries have icons, so it is
// for short lists.
//
//     MultiSizeIconsScrollablePanel<LetterIcon> letters_{*this, {.viewPortSize = {900, 500}}};
#pragma once

#include "display/views/tessel_stretchable_scroll_ui_jx_object.h"
#include "ui/panels/scroll_list.h"

namespace wrenholt {

struct MultiSizePanelSettings {
    Orientation orientation = Orientation::Vertical;
    Vec2 viewPortSize{100};
    Vec2 paddings{0};  // before the first icon and after the last one
    Vec2 deltaPosition{0};
    bool centerByOrientation = false;  // where the entries don't fill it
    FullScreenPadding fullScreen = {};
};

class MultiSizeIconsScrollablePanelBase : public ScrollListBase {
public:
    MultiSizeIconsScrollablePanelBase(IParentPanel& parent, const MultiSizePanelSettings& settings);

    // Makes icons ahead, which are taken before any other is made.
    void preloadIcons(int count);
    // Each is only seen while there is more beyond its end.
    void attachShadows(const Ref<IJXObject>& top, const Ref<IJXObject>& bottom);
    void attachButtons(const Ref<IJXObject>& toStart, const Ref<IJXObject>& toEnd);

    void scrollAtDataIndex(int index) override;
    void scrollToStart() { scrollAtDataIndex(0); }
    void scrollToEnd() { scrollAtDataIndex(itemsQuantity()); }
    bool contentInUpperPosition() const { return scrollView()->contentInUpperPosition(); }
    bool contentInLowerPosition() const { return scrollView()->contentInLowerPosition(); }

private:
    using View = TesselStretchableScrollUIJXObject;

    Ref<View> scrollView() const { return view().as<View>(); }
    void initData(int count) override { scrollView()->initData(count); }
    void fitIcon(GameItemIconBase& icon) override;
    void alignIcons() override;
    void refreshControlElements() override;

    Ref<IJXObject> topShadow_, bottomShadow_;
    Ref<IJXObject> scrollToStartButton_, scrollToEndButton_;
};

template <class Icon>
using MultiSizeIconsScrollablePanel = ScrollList<Icon, MultiSizeIconsScrollablePanelBase>;

}  // namespace wrenholt
