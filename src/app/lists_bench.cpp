#include "app/lists_bench.h"

#include <deque>

#include "app/benched_game.h"
#include "app/frame_meter.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/windows/game_shop_window.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// A second in which the player does something, frame by frame.
void measureList(BenchedGame& game, const char* what, const std::function<void(int frame)>& play) {
    const FrameTimes times = measureFrames(60, [&](int frame) {
        play(frame);
        game.frame();
    });
    fmt::print("{:<28}{:8.2f}{:10.2f}\n", what, times.usual, times.slowest);
}

void turnWheel(int) {
    tessel::Input::instance().feedPointer(Vec2(tessel::Screen::instance().size()) * 0.5f);
    tessel::Input::instance().feedWheel(-3);
}

void refreshNowAndThen(int frame) {
    if (frame % 10 == 0) WindowsManager::instance().refreshOpened();
}

// Copies of the real decor, all on one shelf.
void stockShop(std::deque<ItemMeta>& stock, int count) {
    GameShopManager& shop = GameShopManager::instance();
    const GameShopManager::Listing samples = shop.getShopItemsByDepartments(GameShopDepartments::DECOR);
    for (int i = 0; i < count; i++) {
        const ItemMeta& sample = samples.at(i % samples.size())->meta();
        tessel::Json data = sample.data;
        data.set("id", 5'000'000 + i);
        data.set("itemName", fmt::format("{}_copy_{}", sample.itemName, i));
        data.set("shopSubDepartment", "common");
        data.set("sortOrder", i * 101 % count);
        ItemMeta& copy = stock.emplace_back(data);
        copy.description = fmt::format("{} {}", sample.description, i);
        shop.addEntries(copy);
    }
}

void measureShop(BenchedGame& game, const std::deque<ItemMeta>& stock) {
    WindowsManager& windows = WindowsManager::instance();
    const auto open = [](int frame) {
        if (frame == 0) GameShopManager::openShopWindow({{"department", "decor"}});
    };
    measureList(game, "shop: opened at first", open);
    game.runUntil([&] { return windows.hasOpenedWindow(Windows::GameShopWnd); });
    auto& shop = dynamic_cast<GameShopWindow&>(*windows.getOpenedWindowInstance(Windows::GameShopWnd));
    measureList(game, "shop: scrolled", turnWheel);
    measureList(game, "shop: finds items", [&](int frame) {
        if (frame % 10 == 0) shop.accentOnItem(stock[frame * 37 % stock.size()]);
    });
    measureList(game, "shop: after commands", refreshNowAndThen);
    shop.closeWindow();
    game.runUntil([&] { return shop.isFree(); });
    measureList(game, "shop: opened again", open);
    windows.closeAll();
}

}  // namespace

int runListsBench(int items, tessel::EngineSettings usual) {
    const BenchSettings settings(std::move(usual));
    std::deque<ItemMeta> stock;
    BenchedGame game(settings);
    stockShop(stock, items);
    game.startDrawing();
    measureFrames(180, [&](int) { game.frame(); });  // until the estate has settled
    fmt::print("{} items, ms outside OpenGL\n{:<28}{:>8}{:>10}\n", items, "", "usual", "slowest");
    measureShop(game, stock);
    // TODO(economy/storage/windows): the same for the barn
    return 0;
}

}  // namespace wrenholt
