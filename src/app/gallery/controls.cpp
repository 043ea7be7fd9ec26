// Buttons in all their states, fields to write in, texts of several parts; and a button for each kind of
// message, which opens one, and for the window that is there while the game loads.
#include <list>

#include "app/gallery/gallery.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_loading_state.h"
#include "core/time/timer_helper.h"
#include "economy/rewards/reward_item.h"
#include "ui/controls/button_helper.h"
#include "ui/controls/image_item.h"
#include "ui/controls/multipart_text_field.h"
#include "ui/controls/text_input.h"
#include "ui/windows/gui_build_manager.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/scene_game_progress_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Fills a page with buttons, text fields, a text of several parts and a column of buttons that
// open messages. The singleton ControlsPage loads the layout of the message window and takes its
// buttons as templates, cloning them for each sample. Its callback show() creates the page first,
// since all the helpers place their objects through add(), which needs it. The object also owns
// the inputs and is the owner given to the click handlers, so it has to outlive the page's use.
constexpr std::string_view longText =
    "The barn is full. Sell something or build a larger one, and come back for the harvest: it will wait for "
    "you until tomorrow morning.";

// As a singleton it builds its page once; asking for the instance again adds nothing.
class ControlsPage : public Singleton<ControlsPage>, public tessel::Trackable {
public:
    // The callback writes to members, so whileAlive ties it to this object.
    ControlsPage() {
        // The layout of the message window has a button of each kind.
        GuiBuildManager::instance().loadGuiView(
            "controls", ResourcePaths::getGuiUrl("windows/QZMessageWindow.json"),
            whileAlive(this, [this](const Ref<IJXObject>& view) { show(view); }));
    }

private:
    void show(const Ref<IJXObject>& layout) {
        page_ = GameContext::gameObjectProvider->createUIEmpty("page");
        UIContext::instance().gui->addChild(page_);
        float y = 440;
        // The five rows go down from 440 in steps of 140 to -120, which leaves -260 and -360 to
        // the text fields.
        for (const char* name :
             {"OkayButton", "AskAcceptButton", "WarningCancelButton", "AskCancelButton", "FirstCostButton"}) {
            showStates(layout->getChild(name), y);
            y -= 140;
        }
        addWriting("Anna", -260);
        addWriting("", -360);
        addMessages(layout->getChild("AskAcceptButton"));
        addParts();
    }

    // One row of three clones, at x -760, -400 and -40, one for each state.
    void showStates(const Ref<IJXObject>& button, float y) {
        float x = -760;
        for (const ButtonState state : {ButtonState::NORMAL, ButtonState::OVER, ButtonState::DOWN}) {
            const Ref<IJXObject> shown = add(button->clone(), x, y);
            shown->setName("sample");
            ButtonHelper::setupButton(
                shown, this, [] { UIContext::instance().showNotification("+ 5"); }, "Harvest");
            // Only a button with an ImageAnchor gets a second label and a picture.
            if (shown->findChildByName("ImageAnchor")) {
                ButtonHelper::setupButtonLabel(shown, "25");
                ButtonHelper::setupButtonImage(
                    shown, ResourcePaths::getGuiUrl("gui_loader_embedpack1/logo_progress.png"));
            }
            // Set last, so that the state applies to the finished button with its label and
            // picture.
            ButtonHelper::setButtonState(shown, state);
            x += 360;
        }
    }

    void addMessages(const Ref<IJXObject>& button) {
        // The lambda owns y and is mutable, so each call places its button 140 below the one
        // before: seven buttons from 440 down to -400.
        auto addMessage = [&, y = 440.0f](const char* name, auto open) mutable {
            const Ref<IJXObject> shown = add(button->clone(), 620, y);
            shown->setName(name);
            ButtonHelper::setupButton(shown, this, open, name);
            y -= 140;
        };
        // The handlers run on a click, long after this method has returned, so each copies the
        // string.
        const std::string text(longText);
        addMessage("message", [text] { MessageBoxUtil::showMessage(text, "OK"); });
        addMessage("ask", [text] { MessageBoxUtil::showAsk(text, "Sell", {}, "Build"); });
        addMessage("warning", [text] { MessageBoxUtil::showWarning(text, "Yes", {}, "No"); });
        addMessage("buy", [text] {
            MessageBoxUtil::showBuySelectionMessage(text, {.requiredQuantity = -250}, {},
                                                    {.requiredQuantity = -5}, {});
        });
        addMessage("text", [text] { MessageBoxUtil::showText(text); });
        addMessage("wait", [this] {
            SceneGameProgressManager& spinner = SceneGameProgressManager::instance();
            // This object is the key under which the progress is shown, and hideProgress has to be
            // given the same one three seconds later.
            spinner.showProgress(*this, WithText::yes, "Please wait");
            TimerHelper::setTimeout([this, &spinner] { spinner.hideProgress(*this); }, 3);
        });
        addMessage("loader", [] {
            WindowProvider::showWindow(Windows::LoaderWindow);
            const auto load = [] {
                const std::string message = GameContext::text->getLoaderLoadingResourceString();
                GameContext::eventManager->onGameLoadingState.raise({message, 62.5f});
            };
            // The event follows a second after the window was asked for, so that it comes when the
            // window is there.
            TimerHelper::setTimeout(load, 1);
        });
    }

    // The hint and the field lie at the same place, one over the other. The page calls this once
    // with a text and once with an empty one, to have both cases.
    void addWriting(std::string_view text, float y) {
        const auto field = addText("field", -760, y, "#4F2D17");
        const auto hint = addText("hint", -760, y, "#B08A60");
        hint->setText("Your name");
        field->setText(text);
        inputs_.emplace_back(field, hint, nullptr, 20);
    }

    void addParts() {
        const Ref<IJXObject> line = add(GameContext::gameObjectProvider->createUIEmpty("line"), -200, -260);
        for (const char* color : {"#4F2D17", "#E2503F", "#4F2D17"}) {
            // The number is raised before it is used, so the names run from TextFieldPart_1 to
            // TextFieldPart_3. addText first puts the part on the page, and the line then takes it
            // over.
            const auto part = addText(fmt::format("TextFieldPart_{}", ++parts_), 0, 0, color);
            line->addChild(part);
        }
        line->addChild(addText("TextSimpleView", 0, 0, "#4F2D17"));
        // The count of parts has to agree with the names given above, and here also with the
        // number of strings.
        MultipartTextField(line, parts_).setText({"Only ", "3", " days left"});
    }

    Ref<TesselTextFieldJXObject> addText(std::string name, float x, float y, std::string color) {
        const TextFormat format(34, "/font/Tahoma-Bold-Ex.otf", Align::MiddleCenter, std::move(color));
        const auto text = GameContext::gameObjectProvider->createUITextField(std::move(name), format);
        text->setWidth(340);
        text->setHeight(60);
        add(text, x, y);
        return text;
    }

    // Places the object in the units of the page and returns it, so that a clone can be added and
    // kept in one expression.
    Ref<IJXObject> add(const Ref<IJXObject>& object, float x, float y) {
        page_->addChild(object);
        object->setPosition(x, y);
        return object;
    }

    Ref<IJXObject> page_;
    // A list, as its elements stay at their addresses when another is added.
    std::list<TextInput> inputs_;
    int parts_ = 0;
};

}  // namespace

void showControls() {
    ControlsPage::instance();
}

}  // namespace wrenholt
