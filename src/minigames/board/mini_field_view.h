// What is seen of a board: its cells in layers, with the pieces between them. It also brings the pointer to
// the pieces. A tap counts if it ends on the piece where it began.
#pragma once

#include <functional>
#include <vector>

#include "minigames/board/mini_object_base.h"

namespace wrenholt {

class MiniFieldManager;

class MiniFieldView : public tessel::Trackable {
public:
    using Sprites = std::vector<std::unique_ptr<ImageItem>>;

    MiniFieldView(MiniFieldManager& field, const Ref<IJXObject>& place);
    ~MiniFieldView() override;

    void show(MiniObjectBase& object);
    void showLeaving(std::shared_ptr<MiniObjectBase> object);
    void startMoveAnimation(std::function<void()> onComplete);
    void endAnimations();

    // Above everything on the board, for what a game draws there.
    const Ref<IJXObject>& uiLayer() const { return uiLayer_; }
    // Those below the pieces, column by column, each from the top.
    const Sprites& backSprites() const { return backSprites_; }

private:
    Ref<IJXObject> addLayer(const Ref<IJXObject>& parent, std::string name);
    Vec2 middle() const;
    void drawBackground();
    Sprites drawSprites(const std::string& url, const Ref<IJXObject>& layer) const;
    void drawPointerTarget();
    void endMove();

    std::optional<Point> cellUnderPointer() const;  // none if the pointer does nothing
    MiniObjectBase* objectUnderPointer() const;
    void updateHighlight();
    void press(const Vec2& place);
    void onMouseClick();

    MiniFieldManager& field_;
    Ref<IJXObject> rootLayer_, interactiveLayer_, fieldLayer_, animationLayer_, uiLayer_;
    ImageItem backgroundImage_;
    Sprites backSprites_, upSprites_;

    std::vector<std::shared_ptr<MiniObjectBase>> leaving_;  // they are seen, but no longer there
    tessel::Trackable move_;                                // its tween ends the move
    std::function<void()> onMoveComplete_;

    bool isPointerOver_ = false;
    Vec2 pressedAt_{0};
    std::optional<Point> pressedCell_;
    bool isFurtherTap_ = false;  // of quick ones on that cell
    tessel::Handle<MiniObjectBase> pressed_;
    tessel::Handle<MiniObjectBase> highlighted_;
};

}  // namespace wrenholt
