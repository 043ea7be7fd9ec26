/*
 * Runs a whole game and checks which of the three buttons of the help control are enabled, when it
 * reports a change and when it goes away. Create is called again and again, but there is one
 * control: later calls give it a new item, and the reference from an earlier call stays valid.
 */
#include "ui/popups/wish_help_post_gift_control.h"

#include "core/config/dynamic_config.h"
#include "economy/storage/shed_manager.h"
#include "support/running_game.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

TEST(WishHelpPostGiftControl, offersWhatWasAskedForAndTheItemAllows) {
    RunningGame game;
    game.start();
    game.runUntil([] { return WindowsManager::instance().openedWindows().empty(); });
    const ItemMeta& wheat = *GameContext::dynamicConfig->getItemMetaByName("product_wheat");
    const ItemMeta& bed = *GameContext::dynamicConfig->getItemMetaByName("garden_bed");
    // With one bed in the shed, the disabled buttons further down can't be put down to an empty
    // stock.
    ShedManager::instance().addItemToShed(bed, 1);
    const auto enabled = [] {
        std::string names;
        for (const std::string name : {"help", "list", "gift"})
            if (UIContext::instance().window->getChild(name + "_arrow")->enable()) names += name + " ";
        return names;
    };

    int changes = 0;
    WishHelpPostGiftControl::Create(bed, "", Vec3(0));
    auto& control = WishHelpPostGiftControl::Create(wheat, "", Vec3(0), {.gift = false});
    control.onStateChanged.add([&] { changes++; });
    game.runUntil([&] { return changes > 0; });
    game.run(0.2);
    // The control for the bed was replaced, not joined, by the one for the wheat.
    EXPECT_EQ(control.view()->children().size(), 1u);
    EXPECT_EQ(enabled(), "help list ");
    WishHelpPostGiftControl::Create(bed, "", Vec3(0));
    EXPECT_EQ(enabled(), "");

    changes = 0;
    control.hide();
    // Closing what is already hidden reports nothing, so the count stays at 1.
    WishHelpPostGiftControl::close();
    EXPECT_EQ(changes, 1);
    // Without options the gift button is back, so the earlier .gift = false held for that one call
    // only.
    WishHelpPostGiftControl::Create(wheat, "", Vec3(0));
    EXPECT_EQ(enabled(), "help list gift ");

    // It goes with its own window, and with no other.
    WindowProvider::showVuzuvuDialogWindow("Hello");
    const auto isOpen = [] {
        return WindowsManager::instance().hasOpenedWindow(Windows::AvatarMessageWindow);
    };
    game.runUntil(isOpen);
    // Created while the dialog is open, which ties the control to that dialog. The message box
    // that opens afterwards leaves it active.
    WishHelpPostGiftControl::Create(wheat, "", Vec3(0));
    MessageBoxUtil::askAreYouSure("Sure?", [] {});
    game.run(2);
    EXPECT_TRUE(control.isActive());
    WindowProvider::closeWindow(Windows::AvatarMessageWindow);
    game.runUntil([&] { return !isOpen(); });
    EXPECT_FALSE(control.isActive());
}

}  // namespace
}  // namespace wrenholt
