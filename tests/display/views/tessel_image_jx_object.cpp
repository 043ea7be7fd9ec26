/*
 * Checks what an image makes of its texture, colour and effects, and its change into a flat model.
 * Effects are read from the number of vertices in the mesh, 4 for each copy of the picture.
 */
#include "display/views/tessel_image_jx_object.h"

#include "display/objects/display_test.h"
#include "display/objects/tessel_3d_jx_object.h"
#include "support/near.h"
#include "support/offscreen_screen.h"

namespace wrenholt {
namespace {

using namespace tessel;

struct ImageTest : DisplayTest {
    OffscreenScreen screen;
    Shaders shaders;
    Ref<TesselImageJXObject> image = IJXObject::make<TesselImageJXObject>("coins");

    ImageTest() {
        root->addChild(image);
        image->SetTexture(std::make_shared<Texture>("coins", Bitmap::filled(64, 32, {})));
    }
    size_t vertices() const { return image->object().get<Image>()->mesh().vertices.size(); }
};

TEST_F(ImageTest, takesThePicturesSizeAndItsPlace) {
    EXPECT_EQ(image->width(), 64);
    image->SetTexture(nullptr);
    // Taking the texture away keeps the size that it gave.
    EXPECT_EQ(image->height(), 32);
    image->setFittable(true);
    EXPECT_EQ(image->width(), 1000);

    image->setColor("nonsense");
    EXPECT_EQ(image->color(), "#FFFFFFFF");
    image->setFillAmount(0.5f);
    // The amount counts only for a filled image, so the first call shows no effect.
    EXPECT_EQ(image->fillAmount(), 1);
    image->setImageType(TesselImageJXObject::ImageType::filled);
    image->setFillAmount(0.5f);
    EXPECT_EQ(image->clone().as<TesselImageJXObject>()->fillAmount(), 0.5f);
}

TEST_F(ImageTest, keepsItsShadowApartFromItsOutline) {
    image->addOutline("#FF0000", 2, 2);
    // 5 * 4: the picture and four copies for the outline. The shadow doubles all that to 40, and
    // without the outline only the picture and its shadow are left, 8.
    EXPECT_EQ(vertices(), 20);
    image->addShadow("#000000");
    EXPECT_EQ(vertices(), 40);
    image->deleteOutline();
    EXPECT_EQ(vertices(), 8);
    image->resetShadow();
    image->resetShadow();
    EXPECT_EQ(vertices(), 4);
}

TEST_F(ImageTest, standsOnTheEstate) {
    shaders.add(R"({"name": "Nimbrel Works/Unlit/AlphaShader"}
        vec4 paint(vec2 uv, vec4 color) { return color; })");
    const auto model = image->toModel3D(100).as<Tessel3DJXObject>();
    ASSERT_TRUE(model && !model->active());
    // A square of 100, though the texture is 64 by 32.
    EXPECT_TRUE(near(model->mesh()->box().size(), {100, 100, 0}));
    EXPECT_EQ(model->sourceMaterials()[0]->texture("_MainTex")->name(), "coins");
}

}  // namespace
}  // namespace wrenholt
