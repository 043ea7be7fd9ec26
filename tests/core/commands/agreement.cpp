// The client plays every command at once, the server later and by itself. Both must come to the same end.

#include <gmock/gmock.h>
#include <random>

#include "bad_network.h"
#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/time/random_manager.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "economy/buffs/buff_manager.h"
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/storage/storage_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/notifications/notifications_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "mix.h"
#include "objects/farm/garden_bed_base.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "server/as_it_stands.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

using namespace tessel;

// A bed that is being removed still lies in the world for a while, but is no longer the player's.
std::vector<GardenBedBase*> beds() {
    std::vector<GardenBedBase*> beds;
    for (const auto& [id, object] : GameContext::world->objects.objects)
        if (auto* bed = dynamic_cast<GardenBedBase*>(object.get()); bed && !bed->inProcessRemoving)
            beds.push_back(bed);
    return beds;
}

// What must come out the same after a new start, under names that make a difference readable. An
// item with none in store has no entry, so the two maps must agree in their keys as well as in
// their numbers.
std::map<std::string, int64_t> belongings() {
    const GameUser& player = *UserManager::instance().player();
    std::map<std::string, int64_t> has = {{"coins", player.game_coins},
                                          {"gold", player.premium},
                                          {"exp", player.exp()},
                                          {"level", player.level},
                                          {"energy", EnergyManager::instance().energy()},
                                          {"draws", RandomManager::instance().roll},
                                          {"last id", WorldObjectsManager::instance().lastItemId()}};
    for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName)
        if (const int64_t stored = StorageManager::instance().getItemQuantity(item->id)) has[name] = stored;
    // The plant is part of the key, so a bed with another plant shows as one entry missing and one
    // too many.
    for (const GardenBedBase* bed : beds())
        has[fmt::format("bed {} with {}", bed->objectDBID(), bed->plant().itemName)] = bed->state();
    has["VIP level"] = player.vipLevel;
    has["room for energy"] = EnergyManager::instance().maxEnergy();
    // The end of a buff is compared and not the time left, which would depend on the moment of
    // looking. One whose time is up is left out even if it is still marked as active.
    for (const auto& [type, buff] : BuffManager::instance().buffItems())
        if (buff->isActiveState() && buff->getTimeToFinish() > 0) has[type] = buff->finishTime();
    for (const auto& [key, isEnabled] : NotificationsManager::instance().getNotificationsSettingsData())
        has[key] = isEnabled;
    for (const Mix* feature : Mix::all())
        feature->note(has);
    return has;
}

bool celebrates() {
    return LevelUpManager::instance().isInProcess() || VipManager::instance().isInProcess();
}

// It is gone already, and only still seen.
bool somethingFades() {
    for (const auto& [id, object] : GameContext::world->objects.objects)
        if (object->inProcessRemoving) return true;
    return false;
}

struct Agreement : testing::Test, Trackable {
    // No time passes meanwhile, or what comes with it would look like a difference.
    void start() {
        game.startLoading();
        const Trackable holding;
        // The moment is taken once, when this is added, and set again as each frame begins. The
        // owner is local, so it lives no longer than start().
        Engine::instance().frameBegins.add(&holding,
                                           [time = Clock::instance().utc()] { RunningGame::setClock(time); });
        askAsItStands(holding);  // else the day's chests may be new ones, which nobody could have known of
        game.waitForEstate();
        // Added after the loading, so commands sent during it aren't counted.
        GameContext::eventManager->onCommandAddedToQueue.add(this, [this] { commands++; });
    }
    // Also for the end of a reload, when the storm was too much.
    void settle() {
        // One frame first, so that what was just done can reach the queue; otherwise the game
        // could look idle too soon.
        game.run(1 / 60.0);
        game.runUntil([] {
            if (GameActionProcessor::instance().actionInSync()) return false;
            if (LocationManager::instance().inHomeLocation()) return !beds().empty();
            // Anywhere but at home the player is sent back, and the waiting goes on. At home there
            // must be a bed, as doSomething() picks one of them.
            GameActionProcessor::actionsQueue().enqueueAction(Command::CHANGE_USER_FIELD,
                                                              {{"view_location_id", 0}});
            return false;
        });
    }

    // Buffs, VIP levels, reminders and requests. The energy is spent, so that the buffs have something to do.
    void indulge() {
        const char* const bottles[] = {"energy_speed_buff_4", "energy_max_buff_4", "energy_speed_buff_1"};
        const ItemMeta& bottle =
            *GameContext::dynamicConfig->getItemMetaByName(bottles[random() % std::size(bottles)]);
        CheatManager& console = CheatManager::instance();
        const auto luck = random() % 10;
        // Of ten draws one goes to VIP points, one to reminders and requests, two to spending
        // energy and six to a bottle: it is used if there is one, else three are added for a later
        // draw.
        if (luck == 0) {
            console.performCustomCommand("addVipPoints", {"70"});
        } else if (luck == 1) {
            NotificationsManager::setEnabledNotificationByType("max_energy_notification", random() % 2 == 0);
            NotifyManager::instance().sendGameRequest("ask_product_wheat");
        } else if (luck < 4) {
            console.performCustomCommand("addItem", {"energy", "-40"});
        } else if (StorageManager::instance().hasItemInStorage(bottle.id)) {
            BuffManager::instance().tryBuffActivate(bottle);
        } else {
            console.performCustomCommand("addItem", {bottle.itemName, "3"});
        }
    }

    void doSomething() {
        const char* const seeds[] = {"wheat", "wheat", "carrot", "tomato", "corn", "lavender"};
        const std::vector<GardenBedBase*> all = beds();
        // Needs at least one bed, or the remainder would be taken by zero. settle() waits for one
        // after each move.
        GardenBedBase& bed = *all[random() % all.size()];
        ActionsQueue& queue = GameActionProcessor::actionsQueue();
        const auto luck = random() % 100;
        // While something is celebrated no other move is made; its windows are closed until it is
        // over.
        if (celebrates()) {
            game.run(1);
            WindowsManager::instance().closeAll();
        } else if (luck < 2) {
            // One bed is sold and another bought, so the moves don't use up the beds.
            queue.enqueueAction(Command::SELL, {{"itemID", bed.objectDBID()}});
            buy(*GameContext::dynamicConfig->getItemMetaByName("garden_bed"));
        } else if (luck < 4) {
            // Jumps reach up to two hours here and up to 40 seconds below, in steps of a
            // millisecond.
            Clock::instance().jump(static_cast<double>(random() % 7'200'000) / 1000);
        } else if (luck < 20) {
            Clock::instance().jump(static_cast<double>(random() % 40'000) / 1000);
        } else if (luck < 25) {
            queue.enqueueAction(Command::SAVE_GAME);
        } else if (random() % 100 < 10) {
            indulge();
        } else if (random() % 100 < 5) {
            const char* const triggers[] = {"shop", "level_up", "unlisted"};
            queue.enqueueAction(Command::REGISTER_AD_VIEW,
                                {{"trigger", triggers[random() % 3]}, {"success", random() % 2}});
            game.run(1);
            WindowsManager::instance().closeAll();
            game.run(1);
        } else if (random() % 100 < std::min<size_t>(5 * Mix::all().size(), 70)) {
            // Each feature adds 5 in 100, up to 70: eight give 40, fourteen or more give 70. With
            // none the chance is 0, so the remainder is never taken by zero.
            Mix::all()[random() % Mix::all().size()]->move(random);
        } else if (bed.isWait()) {
            bed.seedPlant(*GameContext::dynamicConfig->getItemMetaByName(seeds[random() % std::size(seeds)]));
        } else if (bed.isGROW() && luck < 35) {
            // luck is 25 to 34 here, as the lower values are used up above: the five odd ones pay
            // with premium currency, the five even ones use a mixture.
            luck % 2 ? bed.speedUpByPremiumCurrency() : bed.speedUpBySpeedMixture();
        } else {
            bed.executeSmartAction();
        }
    }

    // The order matters: members are made from top to bottom and destroyed from bottom to top, so
    // the game goes before its network, and that before the folder it works in.
    TemporaryFolder data;
    BadNetwork network{data.path(), 3};
    RunningGame game{network.host()};
    // A fixed seed, so each run draws the same row of numbers.
    std::mt19937 random{1};
    int commands = 0;
};

// The storm kills the server now and then.
TEST_F(Agreement, holdsThroughAThousandMixedCommandsAndRestartsOfBoth) {
    start();
    for (int round = 1; round <= 4; round++) {
        // Rounds 1 and 3 are fine, 2 and 4 stormy.
        network.weather = round % 2 ? BadNetwork::fine : BadNetwork::stormy;
        // commands is never set back, so the rounds end at 300, 600, 900 and 1200 in all, or
        // somewhat later if a celebration is still on.
        for (int moves = 0; commands < 300 * round || celebrates(); moves++) {
            ASSERT_LT(moves, 2000) << "nothing is sent any more, or a celebration never ends";
            doSomething();
            settle();
            ASSERT_FALSE(game.wasRefused());
        }
        // Fine weather before the comparison, so that what is still on its way gets through. Then
        // what fades must be gone, and settle() waits for anything sent meanwhile.
        network.weather = BadNetwork::fine;
        game.runUntil([] { return !somethingFades(); });
        settle();
        const auto here = belongings();
        // The game ends and loads anew, so the comparison sets what the client had reckoned
        // against what it is given back.
        game.end();
        start();
        ASSERT_THAT(belongings(), testing::ContainerEq(here)) << "round " << round;
    }
    // The comparison would also hold for a play that came to nothing; these two show that it got
    // somewhere.
    EXPECT_GE(UserManager::instance().player()->level, 3);
    EXPECT_TRUE(TaskManager::instance().isTaskCompleted(2));
}

}  // namespace
}  // namespace wrenholt
