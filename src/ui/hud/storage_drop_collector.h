// The list of what has lately gone into the storage: "+5 Wheat", a line for each item. It adds up while drops
// keep landing, and fades a few seconds after the last.
#pragma once

#include "display/views/tessel_text_field_jx_object.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class StorageDropCollector : public tessel::Trackable {
public:
    // In seconds: so long it stays, and as long it fades.
    static constexpr float FLUSH_TIME = 3;

    // The field is its own from now on, and should grow upwards.
    explicit StorageDropCollector(const Ref<TesselTextFieldJXObject>& list) : list_(list) { reset(); }

    void collect(const std::string& itemName, int64_t quantity);
    void reset();
    // 0 while it is empty.
    float alpha() const { return list_->alpha(); }

private:
    Ref<TesselTextFieldJXObject> list_;
    tessel::OrderedMap<std::string, int64_t> items_;
};

}  // namespace wrenholt
