/*
 * Looks at which value a material gives for a property: the one set on it, else the default of its
 * present shader, else a general default, or 0 and null where there is none. Set values belong to
 * the material and outlast a change of shader, while defaults are looked up anew.
 */
#include "tessel/gfx/material.h"

#include <gtest/gtest.h>

namespace tessel {
namespace {

struct MaterialTest : testing::Test {
    MaterialTest() {
        shaders.add(R"({ "name": "Sea", "queue": 2450, "properties": { "_Alpha": 0.7, "_Speed": [1, 2] } })");
    }
    Shaders shaders;
};

TEST_F(MaterialTest, readsTheShadersDefaultsUntilSomethingIsSet) {
    Material material(shaders.find("Sea"));
    EXPECT_FLOAT_EQ(material.number("_Alpha"), 0.7f);
    // The shader names two numbers, and the rest are filled up with zeros.
    EXPECT_EQ(material.vector("_Speed"), Vec4(1, 2, 0, 0));
    EXPECT_EQ(material.number("_MyDstMode"), 10);
    EXPECT_EQ(material.texture("_MainTex"), nullptr);
    EXPECT_EQ(material.tiling("_MainTex"), Vec2(1));
    EXPECT_EQ(material.number("_Unknown"), 0);
    EXPECT_EQ(material.queue(), 2450);

    // Nothing was set, so alpha and queue follow the new shader at once.
    material.setShader(shaders.fallback());
    EXPECT_EQ(material.number("_Alpha"), 1);
    EXPECT_EQ(material.queue(), 3000);
}

TEST_F(MaterialTest, keepsWhatWasSetThroughAChangeOfTheShader) {
    Material material(shaders.fallback());
    // Sea has a _Speed of its own, (1, 2), which must not replace this one.
    material.set("_Speed", Vec4(3));
    material.setTiling("_MainTex", Vec2(4));
    material.setShader(shaders.find("Sea"));
    EXPECT_EQ(material.vector("_Speed"), Vec4(3));
    EXPECT_EQ(material.tiling("_MainTex"), Vec2(4));
}

TEST_F(MaterialTest, copiesRememberTheirOriginAndGoTheirOwnWay) {
    const Material original(shaders.fallback());
    // The copy in between is gone after this line, and the origin is still the first material, not
    // that copy.
    const auto copy = original.copy()->copy();
    copy->set("_Alpha", 0.5f);
    EXPECT_EQ(copy->originId(), original.id());
    EXPECT_EQ(original.number("_Alpha"), 1);
}

}  // namespace
}  // namespace tessel
