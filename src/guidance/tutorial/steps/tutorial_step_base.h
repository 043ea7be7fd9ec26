// The base of every step of a tutorial. A step sets its scene in onExecute(), and goes on from wait to wait:
//
//     void onExecute() override {
//         showTutorialWindow("TutorOpenTheShop");
//         pointAndLock(home.view(), home.shopButton(), AlignPointArrow::Top);
//         whenOpened<GameShopWindow>(Windows::GameShopWnd, [this](GameShopWindow&) { complete(); });
//     }
//
// Its waits, its arrow, its lock and its message end with the run, however that ends: no step takes them back
// itself. Panels and the estate stay as it leaves them (tutor_scene.h), but are set free on a reload.
#pragma once

#include <functional>
#include <optional>

#include "guidance/tutorial/pick_tool.h"
#include "guidance/tutorial/steps/tutor_scene.h"
#include "guidance/tutorial/tutor_step.h"
#include "ui/controls/point_arrow.h"
#include "ui/popups/hint.h"
#include "ui/windows/windows.h"

namespace wrenholt {

class ObjectBase;
class UIWindow;
struct ItemMeta;

class TutorialStepBase : public ITStep {
public:
    static constexpr Windows::Name TUTOR_WINDOW_NAME = Windows::TutorialWindow;

    explicit TutorialStepBase(std::string_view id) : id_(id) {}

    std::string_view id() const final { return id_; }
    void start() final;
    void restart() final { start(); }
    void stop() final;

protected:
    using Action = std::function<void()>;
    using Condition = std::function<bool()>;

    // If not, the step is complete at once.
    virtual bool canExecute() const { return true; }
    virtual void onExecute() = 0;
    // Ends the run and tells the server. The next step may have started when it returns.
    virtual void complete();
    // The run is over: takes back what only this step knows of.
    virtual void onRunEnded() {}
    virtual void onTutorialWindowShown() {}
    virtual void onTutorialWindowClosed() {}
    // What the step is about isn't there, and the player shall not wait for it.
    void completeWithout(std::string_view missing);

    // ---- The scene ----
    // Shows these panels and takes the estate out of the player's hands. The action follows when he sees it.
    void setScene(const TutorScene::Panels& panels, Action action);
    // The camera goes there as soon as it is free, and stays with the object.
    void lookAt(ObjectBase& object, float seconds = 0.8f, const Vec2& shift = Vec2(0));

    // ---- Waiting ----
    // The owner of handlers and callbacks that end with the run.
    const tessel::Trackable* run() const { return run_.get(); }
    // Once: now if it holds, or else in the first frame in which it does.
    void when(Condition condition, Action action);
    void after(float seconds, Action action);
    void everyFrame(Action action);
    // As soon as it is open and not on its way out, which may be now.
    template <class Window = UIWindow, class Callable>
    void whenOpened(Windows::Name name, Callable action) {
        when([name] { return openedWindow(name) != nullptr; },
             [name, action] { action(static_cast<Window&>(*openedWindow(name))); });
    }
    // As soon as it is on its way out, or not there at all.
    void whenClosed(Windows::Name name, Action action);
    static UIWindow* openedWindow(Windows::Name name);

    // ---- Telling ----
    // In place of what was said before. Without a character, the foreman speaks.
    void showTutorialWindow(std::string_view textKey, Align align = Align::LowerCenter,
                            const Vec2& shift = Vec2(0), const ItemMeta* character = nullptr);
    void closeTutorWindow();
    static bool isTutorWindowOpened() { return openedWindow(TUTOR_WINDOW_NAME) != nullptr; }

    // ---- Pointing: at one element and one object at a time ----
    void pointAt(const Ref<IJXObject>& element, AlignPointArrow align, const Vec2& shift = Vec2(0));
    // Of all that is in the root, or comes there later, only the element takes input. Without one nothing
    // does.
    void lock(const Ref<IJXObject>& root, const Ref<IJXObject>& element = nullptr);
    void pointAndLock(const Ref<IJXObject>& root, const Ref<IJXObject>& element, AlignPointArrow align,
                      const Vec2& shift = Vec2(0));
    void unlock();  // and the arrow goes
    // It gets an arrow and a frame, and nothing else on the estate can be tapped.
    void highlight(ObjectBase& object);
    void unhighlight();  // and nothing at all can
    static bool canShowHandToolOnObject(ObjectBase* obj);

private:
    void endRun();
    void watchTutorialWindow();

    std::string_view id_;
    std::unique_ptr<tessel::Trackable> run_;
    std::optional<PointArrow> pointArrow_;
    PickTool pickTool_;
    Ref<IJXObject> lockedRoot_, unlockedElement_;
    tessel::Handle<ObjectBase> highlighted_;
};

}  // namespace wrenholt
