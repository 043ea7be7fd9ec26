/*
 * Works out size, rotation, permissions and state times from the item's definition, where the skin
 * in use may override size and rotation.
 */
#include "objects/model/object_type_base.h"

#include "core/data/number_helper.h"
#include "guidance/cheats/cheat_manager.h"

namespace wrenholt {

void ObjectTypeBase::setSkinIndex(int skinIndex) {
    currentSkinIndex_ = skinIndex;
    // The skin is kept as a parsed copy, so index and copy have to change together.
    skin_ = skinAt(skinIndex);
}

std::optional<CustomizeMeta> ObjectTypeBase::skinAt(int index) const {
    if (!meta_->customizeEnabled) return {};
    const tessel::Json data = meta_->customizeSkins()[index];
    return data.exists() ? std::optional<CustomizeMeta>(data) : std::nullopt;
}

Size ObjectTypeBase::getSizeObject(const ItemMeta& meta, const CustomizeMeta* skin) {
    // The skin's width wins if positive, then the item's, but at least 1: a skin with 0 on an item
    // with 3 gives 3.
    const int width = skin && skin->width > 0 ? skin->width : std::max(meta.width, 1);
    const int height = skin && skin->height > 0 ? skin->height : std::max(meta.height, 1);
    return {static_cast<float>(width), static_cast<float>(height)};
}

bool ObjectTypeBase::canMove() const {
    return meta_->move || CheatManager::instance().mapGenerationMode();
}

bool ObjectTypeBase::canSell() const {
    return meta_->sell || CheatManager::instance().mapGenerationMode();
}

const std::string& ObjectTypeBase::allowedRotation() const {
    return skin() && !skin()->rotate.empty() ? skin()->rotate : meta_->rotate;
}

int64_t ObjectTypeBase::timeForState(int state) const {
    // A state without a "stage_length" takes 0.
    const tessel::Json length = meta_->objectStates[state]["stage_length"];
    return length.exists() ? NumberHelper::stageLengthToTime(length.asText()) : 0;
}

}  // namespace wrenholt
