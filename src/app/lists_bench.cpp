/*
 * Measures frame times while long lists are opened, scrolled, searched and refreshed, and prints a
 * line for each of these actions. The shop and the barn are filled with copies of real items
 * before drawing starts; neighbours and ratings are made up just before their turn. The windows
 * are measured one after another, and each must be gone before the next is opened, or its cost
 * would be counted in the wrong line. The copies are owned by the caller of the measurements,
 * because the game goes on pointing to them.
 */
#include "app/lists_bench.h"

#include <deque>

#include "app/benched_game.h"
#include "app/frame_meter.h"
#include "core/config/dynamic_config.h"
#include "core/data/xml_document.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/windows/game_shop_window.h"
#include "economy/storage/storage_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "social/ratings/rate_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// A second in which the player does something, frame by frame.
void measureList(BenchedGame& game, const char* what, const std::function<void(int frame)>& play) {
    // The action and the frame that follows are timed together, so work done directly in a click
    // or an event counts as well.
    const FrameTimes times = measureFrames(60, [&](int frame) {
        play(frame);
        game.frame();
    });
    // The widths of 28, 8 and 10 are those of the heading printed by runListsBench.
    fmt::print("{:<28}{:8.2f}{:10.2f}\n", what, times.usual, times.slowest);
}

// The pointer is put in the middle of the screen first, so that the wheel turns over the window
// opened there.
void turnWheel(int) {
    tessel::Input::instance().feedPointer(Vec2(tessel::Screen::instance().size()) * 0.5f);
    tessel::Input::instance().feedWheel(-3);
}

void refreshNowAndThen(int frame) {
    // Six refreshes in 60 frames, at 0, 10 and so on up to 50.
    if (frame % 10 == 0) WindowsManager::instance().refreshOpened();
}

// With another id and name, and with what else is to differ.
ItemMeta& addCopy(std::deque<ItemMeta>& stock, const ItemMeta& sample, int id,
                  const tessel::Json& changes = {}) {
    tessel::Json data = sample.data;
    data.set("id", id);
    data.set("itemName", fmt::format("{}_copy_{}", sample.itemName, id));
    // Applied last, so a change wins over the sample and even over the new id and name.
    for (const auto& [key, value] : changes.members())
        data.set(key, value);
    ItemMeta& copy = stock.emplace_back(data);
    // The size already includes the new copy, so the first one ends in 1. The number keeps the
    // descriptions of copies of one sample apart.
    copy.description = fmt::format("{} {}", sample.description, stock.size());
    return copy;
}

// Copies of the real decor, all on one shelf.
void stockShop(std::deque<ItemMeta>& stock, int count) {
    GameShopManager& shop = GameShopManager::instance();
    const GameShopManager::Listing samples = shop.getShopItemsByDepartments(GameShopDepartments::DECOR);
    for (int i = 0; i < count; i++) {
        // The samples are used in turn, again from the first when there are more copies than
        // samples.
        const ItemMeta& sample = samples.at(i % samples.size())->meta();
        // Mixes up the order, so that the shop has something to sort. With 1000 items the numbers
        // run 0, 101, 202 and so on to 909, then 10. Each comes once unless the count is a
        // multiple of 101.
        const auto place =
            tessel::Json::object({{"shopSubDepartment", "common"}, {"sortOrder", i * 101 % count}});
        // Ids from 5 million here and from 6 million in the barn stay apart for up to a million
        // items.
        shop.addEntries(addCopy(stock, sample, 5'000'000 + i, place));
    }
}

void measureShop(BenchedGame& game, const std::deque<ItemMeta>& stock) {
    WindowsManager& windows = WindowsManager::instance();
    // Opens in the first frame only; the other 59 show what the opening leads to.
    const auto open = [](int frame) {
        if (frame == 0) GameShopManager::openShopWindow({{"department", "decor"}});
    };
    measureList(game, "shop: opened at first", open);
    game.runUntil([&] { return windows.hasOpenedWindow(Windows::GameShopWnd); });
    auto& shop = dynamic_cast<GameShopWindow&>(*windows.getOpenedWindowInstance(Windows::GameShopWnd));
    measureList(game, "shop: scrolled", turnWheel);
    measureList(game, "shop: finds items", [&](int frame) {
        // Jumps far through the list: with 1000 items it goes to 0, 370, 740, 110, 480 and 850.
        if (frame % 10 == 0) shop.accentOnItem(stock[frame * 37 % stock.size()]);
    });
    measureList(game, "shop: after commands", refreshNowAndThen);
    shop.closeWindow();
    // The second opening is timed only after the first window has been let go.
    game.runUntil([&] { return shop.isFree(); });
    measureList(game, "shop: opened again", open);
    windows.closeAll();
}

// Copies of the real goods.
void stockBarn(std::deque<ItemMeta>& stock, int count) {
    DynamicConfig& config = *GameContext::dynamicConfig;
    std::vector<const ItemMeta*> samples;
    // The samples are gathered before the first copy is made, so no copy serves as a sample.
    for (const auto& [name, item] : config.allItemsByName)
        if (item->isProduct()) samples.push_back(item);
    for (int i = 0; i < count; i++) {
        ItemMeta& copy = addCopy(stock, *samples.at(i % samples.size()), 6'000'000 + i);
        // The config keeps a pointer into the stock, which is why the stock is a deque and has to
        // outlive its use.
        config.allItemsById.set(copy.id, &copy);
        StorageManager::instance().addItemToStorage(copy, i + 1);
    }
}

void measureBarn(BenchedGame& game, const std::deque<ItemMeta>& stock) {
    WindowsManager& windows = WindowsManager::instance();
    const auto open = [](int frame) {
        if (frame == 0) StorageManager::instance().openStorageWindow();
    };
    measureList(game, "barn: opened at first", open);
    game.runUntil([&] { return windows.hasOpenedWindow(Windows::StorageWindow); });
    UIWindow& barn = *windows.getOpenedWindowInstance(Windows::StorageWindow);
    measureList(game, "barn: scrolled", turnWheel);
    const auto search = barn.loadedView()->getChild<TesselTextFieldJXObject>("TextInput");
    measureList(game, "barn: searched", [&](int frame) {
        // Types the first four letters of three descriptions, one letter every fifth frame. Frame
        // 35 takes item 37, since 35 / 20 is 1, and sends 15 / 5 + 1 = 4 letters. The event is
        // raised directly, without any keys.
        const std::string& name = stock[frame / 20 * 37 % stock.size()].description;
        if (frame % 5 == 0) search->onValueChanged.raise(name.substr(0, frame % 20 / 5 + 1));
    });
    measureList(game, "barn: after commands", refreshNowAndThen);
    barn.closeWindow();
    game.runUntil([&] { return barn.isFree(); });
    measureList(game, "barn: opened again", open);
    windows.closeAll();
}

void meetNeighbours(int count) {
    XmlElement friends("friends");
    for (int i = 0; i < count; i++) {
        XmlElement user = friends.addChild("friend");
        user.setAttribute("farm_id", 5000 + i);
        user.setAttribute("first_name", fmt::format("Neighbour {}", i));
        // Levels go from 1 to 30 and then start again.
        user.setAttribute("level", 1 + i % 30);
        user.setAttribute("neighbour_status", static_cast<int>(NeighbourStatus::ACTIVE));
    }
    NeighborsManager::instance().loadFriends(friends);
}

void measureNeighbours(BenchedGame& game, int count) {
    WindowsManager& windows = WindowsManager::instance();
    // The barn has only been told to close, so its window may still be open here.
    game.runUntil([&] { return windows.openedWindows().empty(); });
    meetNeighbours(count);
    measureList(game, "neighbours: opened at first", [](int frame) {
        if (frame == 0) WindowProvider::showWindow(Windows::NeighboursWindow);
    });
    game.runUntil([&] { return windows.hasOpenedWindow(Windows::NeighboursWindow); });
    measureList(game, "neighbours: scrolled", turnWheel);
    measureList(game, "neighbours: after commands", refreshNowAndThen);
    windows.closeAll();
}

void measureTop(BenchedGame& game, int count) {
    game.runUntil([] { return WindowsManager::instance().openedWindows().empty(); });
    RateItem& rate = RateManager::instance().rateItems().front();
    RateManager::openRateWindow(&rate);
    // The window asks for its own ratings first. Waiting for them keeps a late answer from
    // replacing the users made up below.
    game.runUntil([&] { return rate.rateIsOk(); });
    XmlElement users("game_users");
    for (int i = 0; i < count; i++) {
        XmlElement user = users.addChild("user");
        for (const char* name : {"farm_id", "social_id", "social_platform", "first_name"})
            user.setAttribute(name, 9000 + i);
        // Ratings fall from the count down to 1, so the users are already in order.
        user.setAttribute(rate.rateKey(), count - i);
    }
    rate.parseUserRatingData(XmlDocument::fromText(users.toString()));
    // Refreshed before it is scrolled, so that the open window can take up the new users first.
    measureList(game, "top: after commands", refreshNowAndThen);
    measureList(game, "top: scrolled", turnWheel);
}

}  // namespace

int runListsBench(int items, tessel::EngineSettings usual) {
    const BenchSettings settings(std::move(usual));
    // Declared before the game and so destroyed after it, because shop and config refer to these
    // items.
    std::deque<ItemMeta> stock, goods;
    BenchedGame game(settings);
    stockShop(stock, items);
    stockBarn(goods, items);
    game.startDrawing();
    measureFrames(180, [&](int) { game.frame(); });  // until the estate has settled
    fmt::print("{} items, ms outside OpenGL\n{:<28}{:>8}{:>10}\n", items, "", "usual", "slowest");
    measureShop(game, stock);
    // measureBarn does not wait for the shop to go, as the two measurements after it do for
    // themselves.
    game.runUntil([] { return !WindowsManager::instance().hasOpenedWindow(Windows::GameShopWnd); });
    measureBarn(game, goods);
    measureNeighbours(game, items);
    measureTop(game, items);
    return 0;
}

}  // namespace wrenholt
