// A small scene with one of everything that the engine draws: a place to see at a glance whether models,
// water, shadows, particles, pictures, lists, fields and all scripts look as they should.
#pragma once

#include "tessel/engine.h"

namespace wrenholt {

class Showcase : public tessel::Program {
public:
    void start() override;
    void frame(float frameTime) override;

private:
    void placeCamera();
    void buildEstate();
    void buildSea();
    void buildPanel();

    tessel::Handle<tessel::Object> boat_;
};

}  // namespace wrenholt
