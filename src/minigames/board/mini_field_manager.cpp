/*
 * Keeps a board's pieces in a map by id, and passes on to a view, if there is one, whatever should
 * be seen. Pieces come in through registerObject, from loadState or createObject, and the map is
 * changed at once, while the view only catches up. Loading first checks all the data and then
 * merges it into the pieces already there, so those that stay keep their views and can move from
 * where they are shown.
 */
#include "minigames/board/mini_field_manager.h"

#include <set>

#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "minigames/board/mini_field_view.h"
#include "objects/model/object_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

MiniFieldManager::MiniFieldManager(IMiniGameScene& scene, int cellsInRow, int cellsInColumn,
                                   const MiniFieldLook& look)
    : scene_(scene), cellsInRow_(cellsInRow), cellsInColumn_(cellsInColumn), look_(look) {
    // A scene without a place to draw in leaves the view null; all later calls to it are guarded
    // by that.
    if (const Ref<IJXObject> place = scene.scene()) view_ = std::make_unique<MiniFieldView>(*this, place);
}

// Defined here because the view's type is complete in this file, which unique_ptr needs to delete
// it. The view is the last member and so goes first, while the pieces still exist.
MiniFieldManager::~MiniFieldManager() = default;

bool MiniFieldManager::hasPlaceFor(const MiniObjectBase& object) const {
    return object.x() >= 0 && object.y() >= 0 && object.x() < cellsInRow_ && object.y() < cellsInColumn_;
}

// ---- What the server tells ----

std::string MiniFieldManager::faultOf(const Json& objectsData) const {
    // A trial run on pieces that are thrown away again, so that damaged data is found before the
    // real board is touched. An empty answer means no fault. loadState relies on what is checked
    // here: it parses ids and uses items without asking again.
    if (!objectsData.isObject()) return "it has no pieces";
    std::set<Point> taken;
    for (const auto& [name, data] : objectsData.members()) {
        const auto id = tessel::readNumber<int>(name);
        const ItemMeta* meta = itemWithId(data["t"].asInt());
        const auto object = meta ? ObjectManager::createNewMiniObjectBase(*meta) : nullptr;
        if (!id || *id < 0) return fmt::format("\"{}\" is no id", name);
        if (!object) return fmt::format("piece {} is of type {}", name, data["t"].asText());
        object->loadObjectInfo(data);
        if (!hasPlaceFor(*object)) return fmt::format("piece {} has no place there", name);
        // insert() gives false if the cell is taken: a second piece at (2, 0) is refused, whatever
        // its id.
        if (!taken.insert({object->x(), object->y()}).second)
            return fmt::format("piece {} stands on another one", name);
    }
    return {};
}

bool MiniFieldManager::loadState(const Json& objectsData) {
    if (const std::string fault = faultOf(objectsData); !fault.empty()) {
        Log::w("A mini-game's board is damaged: " + fault);
        clearField();
        return false;
    }
    // An id whose type has changed stands for another piece: the old one is dropped here and made
    // anew below.
    bool isChanged = std::erase_if(worldObjects_, [&](const auto& entry) {
        return objectsData[std::to_string(entry.first)]["t"].asInt() != entry.second->typeId();
    });
    for (const auto& [name, data] : objectsData.members()) {
        const int id = tessel::parseNumber<int>(name);
        if (MiniObjectBase* known = getObject(id)) {
            // Only a changed cell counts. If the data confirms what is there already, a running
            // move is not started over.
            const Point before{known->x(), known->y()};
            known->loadObjectInfo(data);
            isChanged |= before != Point{known->x(), known->y()};
            continue;
        }
        auto object = ObjectManager::createNewMiniObjectBase(*itemWithId(data["t"].asInt()));
        object->init(*this, id);
        // Before registerObject, as the view places the new piece by its x and y.
        object->loadObjectInfo(data);
        registerObject(std::move(object));
        isChanged = true;
    }
    // A move that is still being shown may go on, if this is where it ends.
    if (isChanged) startMoveAnimation();
    return true;
}

Json MiniFieldManager::saveState() const {
    Json data = Json::object();
    for (const auto& [id, object] : worldObjects_)
        data.set(std::to_string(id), object->saveObjectInfo());
    return data;
}

// ---- Pieces ----

MiniObjectBase* MiniFieldManager::getObject(int id) const {
    const auto found = worldObjects_.find(id);
    return found == worldObjects_.end() ? nullptr : found->second.get();
}

MiniObjectBase* MiniFieldManager::getObjectAtPosition(const Point& cell) const {
    // Searches by id from the lowest, so if two pieces share a cell, the one with the smaller id
    // is found.
    for (const auto& [id, object] : worldObjects_)
        if (object->x() == cell.x && object->y() == cell.y) return object.get();
    return nullptr;
}

FieldMatrix MiniFieldManager::getFieldMatrix() const {
    FieldMatrix matrix(cellsInRow_, cellsInColumn_);
    // Pieces that wait outside of the grid are left out, as set() ignores cells it does not
    // contain.
    for (const auto& [id, object] : worldObjects_)
        matrix.set(object->x(), object->y(), id);
    return matrix;
}

MiniObjectBase* MiniFieldManager::createObject(const ItemMeta& meta, int id, const Point& cell) {
    auto object = ObjectManager::createNewMiniObjectBase(meta);
    // The caller answers for the cell: neither the grid's bounds nor a piece already there are
    // looked at.
    if (!object || getObject(id)) return nullptr;
    object->init(*this, id);
    object->setPosition(cell.x, cell.y);
    // A copy is passed on, so the local pointer is still good for the return value.
    registerObject(object);
    return object.get();
}

void MiniFieldManager::registerObject(std::shared_ptr<MiniObjectBase> object) {
    object->isInWorld_ = true;
    if (view_) view_->show(*object);
    worldObjects_[object->objectDBID()] = std::move(object);
}

void MiniFieldManager::removeObject(MiniObjectBase& object) {
    // The extracted entry keeps the piece alive to the end of this method. After that the caller's
    // reference may be dead, unless the view or somebody else holds the piece.
    auto entry = worldObjects_.extract(object.objectDBID());
    if (entry.empty()) return;
    object.isInWorld_ = false;
    object.setSelected(false);
    if (view_) view_->showLeaving(std::move(entry.mapped()));
}

void MiniFieldManager::clearField() {
    // First, while the pieces are still there: ending a move goes through all of them, and its
    // callback may still look at the board.
    endAnimations();
    worldObjects_.clear();
}

// ---- What is seen ----

void MiniFieldManager::startMoveAnimation(std::function<void()> onComplete) {
    if (view_) view_->startMoveAnimation(std::move(onComplete));
}

void MiniFieldManager::endAnimations() {
    if (view_) view_->endAnimations();
}

Vec2 MiniFieldManager::positionOf(const Point& cell) const {
    // Rows count downwards while y grows upwards, hence the minus. With cells of 40 by 50, cell
    // (2, 3) lies at (80, -150).
    return {look_.cell.width * static_cast<float>(cell.x), -look_.cell.height * static_cast<float>(cell.y)};
}

void MiniFieldManager::setFreezeField(bool freeze) {
    // Kept for pieces that are shown later, which take it over. Ending the freeze also lets the
    // board take the pointer again, even if that was turned off before.
    freezeField_ = freeze;
    for (const auto& [id, object] : worldObjects_)
        object->setFreezed(freeze);
    setEnableField(!freeze);
}

}  // namespace wrenholt
