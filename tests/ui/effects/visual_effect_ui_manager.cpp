#include "ui/effects/visual_effect_ui_manager.h"

#include "display/objects/tessel_ui_jx_object.h"
#include "support/running_game.h"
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

    effects.playEffectAtObjectUI("nothing", star);
    effects.playEffectAtObjectUI("effects/levelup_fx.fbx", star);
    game.runUntil([&] { return star->children().size() == 1; });
    const Ref<IJXObject> model = star->children()[0];
    game.run(3);
    EXPECT_TRUE(star->children().empty());

    effects.playEffectAtObjectUI(VisualEffectsUI::FX_UI, star);
    EXPECT_TRUE(star->isContainsChild(model));
    effects.removeEffectFromObject(VisualEffectsUI::FX_UI, star);
    EXPECT_TRUE(star->children().empty());

    // One that went with its object is made anew.
    effects.playEffectAtObjectUI(VisualEffectsUI::FX_UI, star);
    star->destroy();
    game.run(0.1);
    effects.playEffectAtObjectUI(VisualEffectsUI::FX_UI, layer);
    game.runUntil([&] { return layer->children().size() == 1; });
    effects.removeAllEffectsFromObject(layer);
    EXPECT_TRUE(layer->children().empty());
}

}  // namespace
}  // namespace wrenholt
