// What lies around the tiles of a location: the island with its shores, the water, the woods beyond. It
// appears as soon as its model has come, and then the player may see the place; while there is no model he
// plays on bare ground. It goes with this object.
//
// Its model has children "water", over which others named "waves" roll, if there is water at all.
#pragma once

#include <memory>
#include <vector>

#include "display/objects/ijx_object.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class Location;
class ObjectBaseModel;

class LocationScenery : public tessel::Trackable {
public:
    explicit LocationScenery(const Location& location);
    ~LocationScenery() override;

private:
    void addMouseTracks();
    void load();
    void show();
    void loadWorldShaders();
    void playLocationEffects(std::string_view state) const;
    void finish();

    const Location& location_;
    std::shared_ptr<ObjectBaseModel> model_;
    std::vector<Ref<IJXObject>> mouseTrackingPlanes_;
    bool isFinished_ = false;
};

}  // namespace wrenholt
