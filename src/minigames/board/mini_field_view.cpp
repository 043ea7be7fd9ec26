/*
 * Draws a board in layers and turns the pointer's doings into calls on pieces or on the game's
 * scene. Each cell has its middle at a multiple of the cell size, which serves both to place
 * pieces and to find the cell under the pointer. A single timer stands for a whole move and
 * carries its callback, while pieces that leave are held here until their own animation is over.
 * Press, release and click work together through the state that press() notes.
 */
#include "minigames/board/mini_field_view.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/tweens/jx_tween.h"
#include "minigames/board/mini_field_manager.h"
#include "tessel/platform/input.h"
#include "tessel/ui/pointer.h"

namespace wrenholt {
namespace {

// Games' frames have more room above the cells than below.
float rootLayerHeightOffset(const MiniFieldLook& look) {
    return -6 * GameContext::resolutionProvider->scaleFactor() - look.cell.height;
}

}  // namespace

MiniFieldView::MiniFieldView(MiniFieldManager& field, const Ref<IJXObject>& place) : field_(field) {
    const MiniFieldLook& look = field.look();
    const auto columns = static_cast<float>(field.cellsInRow());
    const auto rows = static_cast<float>(field.cellsInColumn());
    rootLayer_ = addLayer(place, "MiniFieldManager_rootLayer");
    // The origin is the middle of the first cell, so the root goes left by half the distance
    // between the outer columns: 5 columns of 40 give (1 - 5) * 40 / 2 = -80, and the last one
    // lies at 80.
    rootLayer_->setPosition((1 - columns) * look.cell.width / 2,
                            rows * look.cell.height / 2 + rootLayerHeightOffset(look));
    interactiveLayer_ = addLayer(rootLayer_, "MiniFieldManager_interactiveLayer");
    drawBackground();
    drawPointerTarget();
    // The order of these layers is their order on the screen: sprites below, pieces, leaving
    // pieces, sprites above. Creating them in another order would cover the wrong things.
    backSprites_ = drawSprites(look.downSpriteBackUrl,
                               addLayer(interactiveLayer_, "MiniFieldManager_downPlaneBackLayer"));
    fieldLayer_ = addLayer(interactiveLayer_, "MiniFieldManager_fieldLayer");
    animationLayer_ = addLayer(interactiveLayer_, "MiniFieldManager_animationLayer");
    upSprites_ =
        drawSprites(look.upSpriteBackUrl, addLayer(interactiveLayer_, "MiniFieldManager_upPlaneBackLayer"));
    uiLayer_ = addLayer(rootLayer_, "MiniFieldManager_uiLayer");

    interactiveLayer_->onMouseOver.add(this, [this] { isPointerOver_ = true; });
    interactiveLayer_->onMouseOut.add(this, [this] { isPointerOver_ = false; });
    interactiveLayer_->object().getOrAdd<tessel::QuickTaps>();
    interactiveLayer_->onMouseDown.add(this, [this](IJXObject&, float x, float y) { press({x, y}); });
    interactiveLayer_->onMouseUp.add(this, [this](IJXObject&, float x, float y) {
        // Every release is passed on while the field is enabled, even one without any movement; no
        // least length is asked for here.
        if (field_.enableField()) field_.miniGameScene().onSwipe(Vec2(x, y) - pressedAt_);
    });
    interactiveLayer_->onMouseClick.add(this, &MiniFieldView::onMouseClick);
    GameContext::framesListener->add(this, &MiniFieldView::updateHighlight);
}

MiniFieldView::~MiniFieldView() {
    rootLayer_->destroy();
}

Ref<IJXObject> MiniFieldView::addLayer(const Ref<IJXObject>& parent, std::string name) {
    const Ref<IJXObject> layer = IJXObject::make<TesselUIJXObject>(std::move(name));
    parent->addChild(layer);
    return layer;
}

// ---- The cells ----

Vec2 MiniFieldView::middle() const {
    // Half of the last cell's position, as the first one is at zero. With 5 by 4 cells of 40 by 50
    // the last is at (160, -150), so the middle is (80, -75).
    return field_.positionOf({field_.cellsInRow() - 1, field_.cellsInColumn() - 1}) / 2.0f;
}

void MiniFieldView::drawBackground() {
    const MiniFieldLook& look = field_.look();
    const Size size{
        look.cell.width * static_cast<float>(field_.cellsInRow()) + 2 * look.backgroundBorder.width,
        look.cell.height * static_cast<float>(field_.cellsInColumn()) + 2 * look.backgroundBorder.height};
    backgroundImage_.show(look.fieldBackgroundUrl, interactiveLayer_, size);
    // An empty address gives no picture, and then there is nothing to place.
    if (backgroundImage_.view())
        backgroundImage_.view()->setPosition(Vec3(middle() + look.backgroundOffset, 0));
}

// The pointer meets the board between its pictures, too.
void MiniFieldView::drawPointerTarget() {
    const MiniFieldLook& look = field_.look();
    const auto target = IJXObject::make<TesselImageJXObject>("MiniFieldManager_pointerTarget");
    target->setImageType(tessel::Image::Type::filled);
    // Filled to nothing, it draws nothing, yet keeps its size for the pointer.
    target->setFillAmount(0);
    target->setWidth(look.cell.width * static_cast<float>(field_.cellsInRow()));
    target->setHeight(look.cell.height * static_cast<float>(field_.cellsInColumn()));
    interactiveLayer_->addChild(target);
    target->setPosition(Vec3(middle(), 0));
}

MiniFieldView::Sprites MiniFieldView::drawSprites(const std::string& url, const Ref<IJXObject>& layer) const {
    Sprites sprites;
    // This must come before the loop, which uses each sprite's view without asking whether there
    // is one.
    if (url.empty()) return sprites;
    for (int x = 0; x < field_.cellsInRow(); x++)
        for (int y = 0; y < field_.cellsInColumn(); y++) {
            ImageItem& sprite = *sprites.emplace_back(std::make_unique<ImageItem>());
            sprite.show(url, layer, field_.look().cellBackground);
            sprite.view()->setPosition(Vec3(field_.positionOf({x, y}), 0));
        }
    return sprites;
}

// ---- The pieces ----

void MiniFieldView::show(MiniObjectBase& object) {
    object.ui_ = std::make_unique<MiniObjectUI>("MiniObjectBaseRoot_" + std::to_string(object.typeId()));
    fieldLayer_->addChild(object.ui()->view);
    object.ui()->view->setPosition(Vec3(field_.positionOf({object.x(), object.y()}), 0));
    object.loadImage();
    // A piece that joins during a freeze has to be covered like the others.
    object.setFreezed(field_.freezeField());
}

void MiniFieldView::showLeaving(std::shared_ptr<MiniObjectBase> object) {
    // The piece may be gone before the next frame, and updateHighlight would still call the one it
    // remembers.
    if (highlighted_ == object.get()) highlighted_ = nullptr;
    const float seconds = object->playRemoveAnimation();
    // Without an animation nobody here keeps the piece, and the pointer is let go on return.
    if (seconds <= 0) return;
    animationLayer_->addChild(object->ui()->view);
    // The tween is only a clock. It knows the piece by address, to find it in the list that keeps
    // it alive for so long.
    JXTween::to(object.get(), seconds).onComplete([this, gone = object.get()] {
        std::erase_if(leaving_, [&](const auto& one) { return one.get() == gone; });
    });
    leaving_.push_back(std::move(object));
}

void MiniFieldView::startMoveAnimation(std::function<void()> onComplete) {
    float seconds = 0;
    // The move lasts as long as its slowest piece: 0.2, 0.35 and 0 seconds make 0.35.
    for (const auto& [id, object] : field_.worldObjects())
        seconds = std::max(seconds, object->playMoveAnimation());
    JXTween::killAllOf(&move_);
    // The move before this one is cut short, so its callback comes now. The new one is stored
    // first and is not lost whatever the old one does to the board.
    if (const auto before = std::exchange(onMoveComplete_, std::move(onComplete))) before();
    JXTween::to(&move_, seconds).onComplete([this] { endMove(); });
}

void MiniFieldView::endAnimations() {
    // Leaving pieces are dropped only here. When a move ends by its timer, they may finish.
    leaving_.clear();
    endMove();
}

// What leaves the board may take longer.
void MiniFieldView::endMove() {
    JXTween::killAllOf(&move_);
    for (const auto& [id, object] : field_.worldObjects())
        object->endMoveAnimation();
    // Emptied before the call, so that it comes once and the callback can start another move with
    // a callback of its own.
    if (const auto onComplete = std::exchange(onMoveComplete_, nullptr)) onComplete();
}

// ---- The pointer ----

std::optional<Point> MiniFieldView::cellUnderPointer() const {
    if (!isPointerOver_ || !field_.enableField() || !field_.miniGameScene().isGameFieldActive()) return {};
    const Vec3 pointer = interactiveLayer_->globalToLocal(Vec3(tessel::Input::instance().pointer(), 0));
    const Size& cell = field_.look().cell;
    // Rounding finds the nearest middle: with a width of 40, 50 gives 1.25 and cell 1, 70 gives
    // 1.75 and cell 2. y is turned back to count downwards. The result is not limited to the grid.
    return Point{static_cast<int>(std::lround(pointer.x / cell.width)),
                 static_cast<int>(std::lround(-pointer.y / cell.height))};
}

MiniObjectBase* MiniFieldView::objectUnderPointer() const {
    const std::optional<Point> cell = cellUnderPointer();
    return cell ? field_.getObjectAtPosition(*cell) : nullptr;
}

// In each frame, as pieces move under a pointer that rests.
void MiniFieldView::updateHighlight() {
    MiniObjectBase* object = objectUnderPointer();
    // Pieces are told only of a change. When the field stops taking the pointer, no piece is found
    // and the old highlight goes out.
    if (highlighted_ == object) return;
    if (highlighted_) highlighted_->setHighlight(false);
    highlighted_ = object;
    if (object) object->setHighlight(true);
}

// Two pieces that are tapped quickly are both meant, though they lie side by side.
void MiniFieldView::press(const Vec2& place) {
    const std::optional<Point> cell = cellUnderPointer();
    // The old cell is compared while the new one takes its place. Only a quick tap on the same
    // cell is a further one: (1, 0) twice is, (1, 0) and then (2, 0) is not.
    const bool isSameCell = std::exchange(pressedCell_, cell) == cell;
    isFurtherTap_ = isSameCell && tessel::Pointer::instance().isFurtherTap();
    pressedAt_ = place;
    pressed_ = objectUnderPointer();
}

void MiniFieldView::onMouseClick() {
    const std::optional<Point> cell = cellUnderPointer();
    if (!cell || isFurtherTap_) return;
    MiniObjectBase* object = field_.getObjectAtPosition(*cell);
    // A press that began on a piece and ends on an empty cell is no choice of that cell, so both
    // ends must be empty.
    if (!object && !pressed_) return field_.miniGameScene().onEmptyCellSelected(*cell);
    // Sliding from one piece to another does nothing. The pressed piece may have left since, so
    // its pointer is compared and never followed.
    if (object && pressed_ == object) object->executeSmartAction();
}

}  // namespace wrenholt
