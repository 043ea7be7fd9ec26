// Opens and closes windows by their names, with what they want to know:
//
//     WindowProvider::showWindow(Windows::BuildingWindow, {{"target", barn}});
//     WindowProvider::closeWindow(Windows::BuildingWindow);
//
// Whether the window opens at once or has to wait, the WindowsManager decides. One that is open takes the new
// parameters. Nobody gets hold of the window itself.
//
// It also has the catalogue, which says how each window is made.
#pragma once

#include <functional>
#include <map>
#include <memory>

#include "core/data/parameters_collection.h"
#include "core/startup/singleton.h"
#include "ui/windows/windows.h"

namespace wrenholt {

class UIWindow;

enum class PaymentType;

// One text, which is shown large, or several, which are shown as a conversation.
struct CharacterLines {
    CharacterLines(std::string text) : texts{std::move(text)} {}
    CharacterLines(const char* text) : texts{text} {}
    CharacterLines(std::vector<std::string> texts) : texts(std::move(texts)) {}
    CharacterLines(std::initializer_list<std::string> texts) : texts(texts) {}

    std::vector<std::string> texts;
};

class WindowProvider : public Singleton<WindowProvider> {
public:
    static void showWindow(Windows::Name windowName, ParametersCollection parameters = {});
    static void closeWindow(Windows::Name windowName);

    // A character of the game says something, as soon as nobody else speaks. The callback runs when the
    // player has read it.
    static void showCharacterDialogWindow(int characterId, const CharacterLines& lines,
                                          std::function<void()> onClose = {});
    // The same by the foreman, and by the harbour master.
    static void showVuzuvuDialogWindow(const CharacterLines& lines, std::function<void()> onClose = {});
    static void showRurerodedDialogWindow(const CharacterLines& lines, std::function<void()> onClose = {});
    static void showPirateDialogWindow(const std::string& text, int pirateID,
                                       std::function<void()> onClose = {}) {
        showCharacterDialogWindow(pirateID, text, std::move(onClose));
    }
    // Where money of this kind is sold. Not before the player has learnt to play.
    static void showGameShopWindow(PaymentType type);

    // ---- The catalogue ----
    template <class Window>
    void add(Windows::Name name) {
        windowCreators_[std::string(name)] = [] { return std::make_unique<Window>(); };
    }
    bool has(Windows::Name name) const { return windowCreators_.contains(name); }
    std::vector<std::string> names() const;
    // A new window each time. Null for an unknown name.
    std::unique_ptr<UIWindow> GetInstanceByName(const std::string& name) const;
    // Those that are made ready while the game loads.
    std::vector<Windows::Name> preloadingWindowNamesList() const;

private:
    friend class Singleton<WindowProvider>;
    WindowProvider();

    std::map<std::string, std::function<std::unique_ptr<UIWindow>()>, std::less<>> windowCreators_;
};

}  // namespace wrenholt
