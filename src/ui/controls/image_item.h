// Shows one picture by its address, such as an item's icon. It is a member of whoever shows it:
//
//     icon_.show(ResourcePaths::getUrlById(item.id), getChild("ItemAnchor"));
//     if (isLocked) icon_.view()->applyGreyFilter();
//
// The picture comes when it is loaded: at once, if it was shown anywhere before. Asked for the same picture
// again it changes nothing, so lists can show theirs as often as they like; another one begins without any
// effects. The picture goes with its ImageItem.
#pragma once

#include "core/data/geometry.h"
#include "display/views/tessel_image_jx_object.h"

namespace wrenholt {

enum class WithShadow { no, yes };

class ImageItem : public tessel::Trackable {
public:
    ImageItem() = default;
    ~ImageItem() override { view_->destroy(); }
    ImageItem(const ImageItem&) = delete;
    ImageItem& operator=(const ImageItem&) = delete;

    // In the middle of the parent, and as large as that unless a size is given. Without an address it shows
    // nothing.
    void show(const std::string& url, const Ref<IJXObject>& parent, const Size& size = {},
              WithShadow shadow = WithShadow::no);
    void clear();

    // Null while nothing is to be shown. Until the picture is there, it is an empty place of the same size.
    const Ref<TesselImageJXObject>& view() const { return view_; }
    const std::string& url() const { return url_; }
    bool isLoaded() const { return isLoaded_; }

    tessel::Event<> onLoad;                     // whenever it is asked for, as soon as it is there
    tessel::Event<const std::string&> onError;  // with the reason

private:
    void load();
    void take(const TesselImageJXObject& picture);

    Ref<TesselImageJXObject> view_;
    std::string url_;
    bool isLoaded_ = false;
};

}  // namespace wrenholt
