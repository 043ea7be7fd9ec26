#include "ui/effects/visual_effect_ui_manager.h"

#include "display/objects/tessel_ui_jx_object.h"
#include "display/world/world.h"
#include "objects/model/object_base.h"
#include "support/running_game.h"
#include "ui/windows/ui_align_helper.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

TEST(VisualEffectUIManager, playsAnEffectToItsEndAndUsesItAgain) {
    RunningGame game;
    game.start();
    VisualEffectUIManager& effects = VisualEffectUIManager::instance();
    const auto star = IJXObject::make<TesselUIJXObject>("star");
    const Ref<IJXObject> layer = UIContext::instance().popups;
    UIContext::instance().window->addChild(star);

    int ends = 0;
    EXPECT_FALSE(effects.playEffectAtObjectUI("nothing", star));
    effects.playEffectAtObjectUI("effects/levelup_fx.fbx", star)->onAnimationComplete.add([&] { ends++; });
    game.runUntil([&] { return star->children().size() == 1; });
    const Ref<IJXObject> model = star->children()[0];
    game.run(3);
    EXPECT_TRUE(star->children().empty());

    effects.playEffectAtObjectUI(VisualEffectsUI::FX_UI, star);
    EXPECT_TRUE(star->isContainsChild(model));
    effects.removeEffectFromObject(VisualEffectsUI::FX_UI, star);
    EXPECT_TRUE(star->children().empty());

    // One that went with its object is made anew.
    effects.playEffectAtObjectUI(VisualEffectsUI::FX_UI, star)->onAnimationComplete.add([&] { ends += 10; });
    star->destroy();
    game.run(0.1);
    EXPECT_EQ(ends, 11);
    effects.playEffectAtObjectUI(VisualEffectsUI::FX_UI, layer);
    game.runUntil([&] { return layer->children().size() == 1; });
    effects.removeAllEffectsFromObject(layer);
    EXPECT_TRUE(layer->children().empty());
}

TEST(VisualEffectUIManager, onlyAStickyEffectGoesWithItsObject) {
    RunningGame game;
    game.start();
    ObjectBase& bed = *GameContext::world->objects.getFirstByItemName("garden_bed");
    game.runUntil([&] { return bed.model != nullptr; });
    const Ref<IJXObject> layer = UIContext::instance().popups;
    const auto seenAt = [&] { return UIAlignHelper::worldToUiPoint(bed.center3d()); };

    for (const auto sticky : {VisualEffectUI::Sticky::no, VisualEffectUI::Sticky::yes}) {
        VisualEffectUI& effect =
            *VisualEffectUIManager::instance().playEffectAtObjectUI(VisualEffectsUI::FX_UI, layer);
        effect.snapToObject(bed, {}, sticky);
        game.runUntil([&] { return layer->children().size() == 1; });
        game.run(0.1);
        const Vec3 first = seenAt();
        bed.setPosition(bed.x() + 4, bed.y());
        game.run(0.1);
        const Vec3 expected = sticky == VisualEffectUI::Sticky::yes ? seenAt() : first;
        EXPECT_LT(glm::distance(layer->children()[0]->getPosition(), expected), 1);
        effect.complete();
    }
}

}  // namespace
}  // namespace wrenholt
