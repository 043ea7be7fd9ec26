/*
 * Sums up landed goods by name and rewrites the whole list for each drop, which also starts its
 * time anew.
 */
#include "ui/hud/storage_drop_collector.h"

#include "display/tweens/jx_tween.h"

namespace wrenholt {

void StorageDropCollector::collect(const std::string& itemName, int64_t quantity) {
    items_[itemName] += quantity;
    std::string text;
    // 5 Wheat and then 3 more give one line, "+8 Wheat".
    for (const auto& [name, total] : items_)
        text += fmt::format("{}+{} {}", text.empty() ? "" : "\n", total, name);
    list_->setText(text);
    list_->setAlpha(1);
    // Otherwise the earlier fade would go on and clear the list too soon.
    JXTween::killAllOf(list_);
    JXTween::to(list_, FLUSH_TIME).delay(FLUSH_TIME).alpha(1, 0).onComplete(whileAlive(this, [this] {
        reset();
    }));
}

void StorageDropCollector::reset() {
    JXTween::killAllOf(list_);
    items_.clear();
    list_->setText("");
    list_->setAlpha(0);
}

}  // namespace wrenholt
