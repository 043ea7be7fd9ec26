// What the rest of the game knows of a mini-game's manager, and what its board asks of it.
#pragma once

#include "core/data/geometry.h"
#include "core/data/parameters_collection.h"
#include "display/objects/ref.h"

namespace wrenholt {

class IJXObject;
class MiniObjectBase;

class IMiniGameManager {
public:
    virtual ~IMiniGameManager() = default;

    // Of the player.
    virtual int requiredLevel() const = 0;
    // To start a game, to play it or to take its reward. With a "type" if the game has several kinds.
    virtual void openCurrentStateWindow(const ParametersCollection& parameters = {}) = 0;
};

class IMiniGameScene {
public:
    virtual ~IMiniGameScene() = default;

    // What the board is shown on. Null on the server, where a board is nothing but data.
    virtual Ref<IJXObject> scene() = 0;
    // Whether the pointer does anything: the game's window is open, and a game is being played.
    virtual bool isGameFieldActive() const = 0;
    virtual void onObjectSelected(MiniObjectBase& piece) = 0;
    virtual void onEmptyCellSelected(const Point& cell) {}
    // The pointer was let go: so far to the right of where it was pressed, and so far up.
    virtual void onSwipe(const Vec2& way) {}
};

}  // namespace wrenholt
