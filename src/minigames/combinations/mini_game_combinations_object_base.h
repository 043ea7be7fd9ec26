// A piece that two of its kind are merged into. What a move brings is seen once the others have slid.
#pragma once

#include "minigames/board/mini_object_base.h"

namespace wrenholt {

class MiniGameCombinationsObjectBase final : public MiniObjectBase {
public:
    using MiniObjectBase::MiniObjectBase;

    // Null for the last of a chain.
    const ItemMeta* levelUpMeta() const;
    // Leaves the board by sliding to where the next piece comes.
    bool isMerged = false;

    void loadImage() override { showImage(meta().iconName); }
    // As it looks when the game is over.
    void loadEndMovie();
    float playMoveAnimation() override;
    void endMoveAnimation() override;
    float playRemoveAnimation() override;

private:
    void showImage(const std::string& name);
    void popIn();
    float slide();

    bool hasMoved_ = false;
};

}  // namespace wrenholt
