// The canvas of UiTest with the game's frames and events, for display objects.
#pragma once

#include "core/startup/game_event_manager.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "support/frames.h"
#include "tessel/base/log.h"
#include "tessel/ui/ui_test.h"

namespace wrenholt {

struct DisplayTest : tessel::UiTest {
    Frames frames;
    Ref<IJXObject> root = canvas.object().add<TesselUIJXObject>();

    DisplayTest() { GameContext::eventManager = &GameEventManager::instance(); }
    ~DisplayTest() override { GameContext::eventManager = nullptr; }

    // A picture, at a place from its parent's centre.
    Ref<IJXObject> addPicture(std::string name, const Ref<IJXObject>& parent, const Vec2& position,
                              const Vec2& size) {
        auto view = IJXObject::make<TesselUIJXObject>(std::move(name));
        view->object().add<tessel::Image>();
        view->setPosition(position.x, position.y);
        view->setWidth(size.x);
        view->setHeight(size.y);
        parent->addChild(view);
        return view;
    }
    // A second one at the same place is no hasty one.
    void click(const Vec2& pixel) {
        if (tessel::Pointer::instance().isFurtherTapAt(pixel)) rest();
        move(pixel);
        press();
        release();
    }
};

// The lines that are logged as long as this lives.
class LogLines {
public:
    LogLines() {
        before_ = tessel::setLogHandler([this](const tessel::LogLine& line) { lines.push_back(line.text); });
    }
    ~LogLines() { tessel::setLogHandler(before_); }

    std::vector<std::string> lines;

private:
    tessel::LogHandler before_;
};

}  // namespace wrenholt
