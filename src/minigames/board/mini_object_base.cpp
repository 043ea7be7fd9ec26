/*
 * Keeps what the rules need to know of a piece apart from its picture. The state is read from and
 * written to the short keys of a document, while the setters of flags store them first and touch
 * the picture only where there is one. Pictures are sized by the board's look and placed by its
 * positionOf(), so init() must come before anything that draws or moves the piece.
 */
#include "minigames/board/mini_object_base.h"

#include "core/data/log.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/animation_factory.h"
#include "display/tweens/jx_tween.h"
#include "minigames/board/mini_field_manager.h"
#include "platform/analytics/ab_test_manager.h"

namespace wrenholt {

using tessel::Json;

// ---- What the server tells ----

namespace {

// saveState() writes no id where there is no item, so only an id that counts as true is looked up.
const ItemMeta* itemOf(const Json& id) {
    return id.asBool() ? itemWithId(id.asInt()) : nullptr;
}

}  // namespace

void MiniObjectState::loadState(const Json& data) {
    x = data["x"].asInt();
    y = data["y"].asInt();
    bonusItem = itemOf(data["b"]);
    universalBall = data["u"].asBool();
    flickeringBall = itemOf(data["fb"]);
}

void MiniObjectState::saveState(Json& data) const {
    data.set("x", x);
    data.set("y", y);
    if (bonusItem) data.set("b", bonusItem->id);
    if (universalBall) data.set("u", true);
    if (flickeringBall) data.set("fb", flickeringBall->id);
}

Json MiniObjectBase::saveObjectInfo() const {
    Json data = Json::object({{"t", typeId()}});
    miniObjectState.saveState(data);
    return data;
}

void MiniObjectBase::init(MiniFieldManager& fieldManager, int objectDBID) {
    fieldManager_ = &fieldManager;
    objectDBID_ = objectDBID;
}

void MiniObjectBase::executeSmartAction() {
    fieldManager_->miniGameScene().onObjectSelected(*this);
}

// ---- Its looks ----

void MiniObjectBase::loadImage() {
    std::string url = ABTestManager::instance().iconName(meta());
    if (url.empty()) url = ResourcePaths::getItemBundleSpecificUrl(meta().iconName);
    ui_->image.show(url, ui_->view, fieldManager_->look().icon);
}

namespace {

void showOver(ImageItem& image, bool isShown, const std::string& path, const MiniObjectUI& ui,
              const Size& size) {
    if (isShown)
        image.show(ResourcePaths::getItemBundleSpecificUrl(path), ui.view, size);
    else
        image.clear();
}

}  // namespace

void MiniObjectBase::setSelected(bool selected) {
    // Stored even without a picture, so that selected() is right on the server too.
    selected_ = selected;
    if (ui_) showOver(ui_->selector, selected, meta().selectorImagePath(), *ui_, fieldManager_->look().cell);
}

void MiniObjectBase::setFreezed(bool freezed) {
    freezed_ = freezed;
    if (ui_) showOver(ui_->freeze, freezed, meta().freezeImagePath(), *ui_, fieldManager_->look().cell);
}

void MiniObjectBase::setHighlight(bool highlight) {
    if (highlight)
        ui_->image.view()->addOutline("#F7994077", 2, 2);
    else
        ui_->image.view()->deleteOutline();
}

void MiniObjectBase::showTip() {
    // The tip and a move would both animate this one view, so a piece in motion gets none.
    if (ui_ && !JXTween::isTweening(ui_->view))
        GameContext::animationFactory->getAnimation(AnimationFactory::TYPE_TIP_SHOW)->start(ui_->view);
}

// ---- How it moves ----

float MiniObjectBase::playMoveAnimation() {
    // Without an animation of its own the piece jumps to its cell, which takes no time.
    endMoveAnimation();
    return 0;
}

void MiniObjectBase::endMoveAnimation() {
    // The tweens end first, or one still running would carry the view away from its cell again.
    JXTween::killAllOf(ui_->view);
    ui_->view->setPosition(Vec3(fieldManager_->positionOf({x(), y()}), 0));
}

}  // namespace wrenholt
