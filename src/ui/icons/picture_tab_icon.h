// A tab that is a picture without words, on the plates "TabOn" and "TabOff". Its picture stands in the
// "TabIconAnchor", and its badge is "NotificationPanel".
#pragma once

#include "ui/icons/window_simple_tab_icon.h"

namespace wrenholt {

class PictureTabIcon : public WrenholtWindowSimpleTabIcon {
protected:
    PictureTabIcon(std::string resourcePath, std::string resourceClass, Size pictureSize)
        : WrenholtWindowSimpleTabIcon(std::move(resourcePath), std::move(resourceClass)),
          pictureSize_(pictureSize) {}

private:
    enum class Look { off, on };

    void initResourcesIcon() override;
    void onRefresh() override;
    void onSelect() override { show(Look::on); }
    void onUnSelect() override { show(Look::off); }
    void mouseOverGFX() override { show(Look::on); }
    void mouseOutGFX() override { show(Look::off); }
    void onMouseDown() override;
    void show(Look look);

    Size pictureSize_;
};

}  // namespace wrenholt
