// Whatever stands on an estate or walks about there. It covers `fieldWidth` by `fieldHeight` tiles from its
// place on, and its tiles on the map of the estate follow whenever it moves or turns.
// TODO(objects/model): everything but what its neighbours ask for
#pragma once

#include <memory>
#include <string>

#include "core/data/geometry.h"
#include "display/objects/ijx_object.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

class ObjectBaseModel;
class PseudoFogItem;
class XmlElement;

// Objects that stay as they are for a long time are drawn together.
enum class MergeType { NONE, NOT_OPENED, ALWAYS, FOG };

class ObjectBase : public tessel::Trackable, public std::enable_shared_from_this<ObjectBase> {
public:
    explicit ObjectBase(const ItemMeta& meta = ItemMeta::none()) : meta_(&meta) {}

    const ItemMeta& meta() const { return *meta_; }
    const std::string& itemName() const { return meta_->itemName; }
    const std::vector<std::string>& taskTagsAsList() const { return meta_->taskTagsAsList; }

    // Gives it its id, and what it is seen by. A new id keeps all the rest.
    void init(int objectDBID);
    // Shared with the server. What the server never hears of has a negative one.
    int objectDBID() const { return objectDBID_; }
    // Reads what the server tells of it. Attributes that are missing leave it as it is.
    virtual void loadObjectInfo(const XmlElement& element);
    // It is on the estate now, with all that was read.
    virtual void onFinishLoadObjectInfo() {}
    // Ends what is seen of it. Only the estate may ask for that.
    void destroy();
    bool destroyed() const { return gone(); }

    Ref<IJXObject> view;
    // Below the view; null while it isn't loaded.
    std::shared_ptr<ObjectBaseModel> model;
    tessel::Event<ObjectBase&> onModelLoaded;
    bool isInWorld = false;
    bool isGhost = false;  // shown, but not there yet
    bool isInDrag = false;
    bool inProcessRemoving = false;  // nothing can be done with it any more
    // What stood for it while it was covered by fog. Null if it never was.
    std::shared_ptr<PseudoFogItem> fogItem;

    int x() const { return x_; }
    int y() const { return y_; }
    float z() const { return z_; }  // above the ground
    Point getPosition2D() const { return {x_, y_}; }
    int rotation() const { return rotation_; }
    void setPosition(int x, int y, float z = 0);
    void setRotation(int degrees);
    // Puts the view where it belongs, once the object is on the estate.
    void placeView();
    tessel::Event<ObjectBase&> onPositionChanged;

    // The tiles it covers, turned by its rotation.
    int fieldWidth() const { return isTurned() ? baseHeight() : baseWidth(); }
    int fieldHeight() const { return isTurned() ? baseWidth() : baseHeight(); }
    virtual int baseWidth() const { return std::max(meta_->width, 1); }
    virtual int baseHeight() const { return std::max(meta_->height, 1); }

    virtual bool passable() const { return meta_->passable; }
    // On opened land.
    bool isInField() const;
    bool active() const { return view->active(); }

    // Under the pointer. Some are hit by their whole box, and not by what is drawn.
    bool isAllowedForSelect() const { return meta_->selectable; }
    virtual bool needHitTest() const { return true; }
    virtual bool obstacle() const { return true; }  // it hides what is behind it

    // How it is drawn together with others
    virtual MergeType merge() const { return static_cast<MergeType>(meta_->merge); }
    virtual bool hasShadow() const { return meta_->hasShadow; }
    virtual bool hasDirt() const { return meta_->hasTerrainMark; }
    virtual bool hasBed() const { return false; }  // a bed with something growing in it
    // How what lies under it is turned.
    int dirtRotation() const { return meta_->rotationModels ? 0 : (rotation_ % 360 + 360) % 360; }
    // How long it stays to be seen when it is removed, in seconds.
    virtual float removeFadeoutTime() const { return 0.8f; }

    // Whether it can be heard by itself from time to time: how likely, from 0 to 1, and with which sound.
    virtual bool hasAmbientSounds() const { return false; }
    virtual float soundAmbientChance() const { return 0; }
    virtual std::string soundAmbient() const { return {}; }

private:
    bool isTurned() const { return rotation_ % 180 != 0; }
    // Changes what decides on the covered tiles.
    template <class Change>
    void moveOnMap(Change change);

    const ItemMeta* meta_;
    int objectDBID_ = 0;
    int x_ = 0, y_ = 0;
    float z_ = 0;
    int rotation_ = 0;
};

}  // namespace wrenholt
