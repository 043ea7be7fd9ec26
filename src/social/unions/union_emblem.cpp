/*
 * Keeps the three numbers of a union's emblem within the pictures that exist and turns them into
 * addresses. A setter stores its number and then has all three checked against the limits of
 * UnionManager, while the address methods just put the current numbers into file names.
 */
#include "social/unions/union_emblem.h"

#include <algorithm>

#include "core/resources/resource_paths.h"
#include "social/unions/union_manager.h"

namespace wrenholt {

// The int& lets the file name be checked against its argument when compiled, as number is passed
// to fmt::format as an lvalue.
static std::string pictureUrl(fmt::format_string<int&> name, int number) {
    return ResourcePaths::getGuiUrl("unions/" + fmt::format(name, number));
}

void UnionEmblem::setBorderIndex(int index) {
    borderIndex_ = index;
    checkSet();
}

void UnionEmblem::setBackgroundIndex(int index) {
    backgroundIndex_ = index;
    checkSet();
}

void UnionEmblem::setImageIndex(int index) {
    imageIndex_ = index;
    checkSet();
}

// With a last index of 9, -3 becomes 0 and 12 becomes 9. Since all three are checked, picking a
// frame also corrects a background or picture that the constructor took unchecked.
void UnionEmblem::checkSet() {
    const auto keepWithin = [](int& index, int last) { index = std::min(std::max(index, 0), last); };
    keepWithin(borderIndex_, UnionManager::unionEmblemBorderMaxIndex());
    keepWithin(backgroundIndex_, UnionManager::unionEmblemBackgroundMaxIndex());
    keepWithin(imageIndex_, UnionManager::unionEmblemImageMaxIndex());
}

std::string UnionEmblem::borderUrl() const {
    return pictureUrl("emblem_border_{}.png", borderIndex_);
}

// It goes by the frame's number, so frame 3 uses "emblem_mask_3.png".
std::string UnionEmblem::maskUrl() const {
    return pictureUrl("emblem_mask_{}.png", borderIndex_);
}

std::string UnionEmblem::backgroundUrl() const {
    return pictureUrl("emblem_background_{}.png", backgroundIndex_);
}

std::string UnionEmblem::bottomImageUrl() const {
    return pictureUrl("emblem_image_{}_part_2.png", imageIndex_);
}

std::string UnionEmblem::topImageUrl() const {
    return pictureUrl("emblem_image_{}.png", imageIndex_);
}

}  // namespace wrenholt
