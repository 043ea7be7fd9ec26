// Things to put into a scene that shows what there is, straight from the packaged content.
#pragma once

#include "tessel/scene/object.h"
#include "tessel/ui/image.h"
#include "tessel/ui/text.h"

namespace wrenholt {

// A copy of a model: "buildings/cottage/cottage". If it has a clip "idle", that plays.
tessel::Object& place(const std::string& model, const tessel::Vec3& position, float yaw = 0);
// Looks at the ground from far away, so that all that stands there is seen alike.
void lookAtSamples();
// Where the ground is seen at a point of the canvas.
tessel::Vec3 groundAt(const tessel::Vec2& point);
std::shared_ptr<tessel::Texture> textureOf(const std::string& name);
// From the sheet that the loader's own windows use.
std::shared_ptr<tessel::Sprite> spriteOf(std::string_view name);

// An element below another, by its middle and size.
tessel::Object& element(tessel::Object& parent, const std::string& name, const tessel::Vec2& middle,
                        const tessel::Vec2& size);
tessel::Text& write(tessel::Object& parent, const std::string& text, const tessel::Vec2& middle,
                    const tessel::Vec2& size, float letters, const std::string& font = "TAHOMA");

}  // namespace wrenholt
