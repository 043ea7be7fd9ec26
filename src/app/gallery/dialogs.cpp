// The people of Wrenholt, each of whom speaks when he is clicked, and below them a button for each kind of
// hint and dialog.
#include "app/gallery/gallery.h"
#include "core/config/dynamic_config.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/tweens/animation_factory.h"
#include "guidance/dialogs/dialog_manager.h"
#include "ui/effects/visual_effect_ui_manager.h"
#include "ui/help/help_window_part_base.h"
#include "ui/popups/click_popups.h"
#include "ui/popups/wish_help_post_gift_control.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Opens a window with the characters and a row of buttons that try out dialogs, hints and effects.
// showDialogs registers CastWindow under this name and then shows it by the same name. The window
// first fills its Faces child, then builds a CastFilm over those faces, then connects the buttons.
// Before it is shown, the film is reset and started, so the faces fade in one by one.
constexpr Windows::Name castWindow = "GalleryCastWindow";

// The people come on one after the other.
class CastFilm final : public HelpWindowPartBase {
public:
    using HelpWindowPartBase::HelpWindowPartBase;

private:
    // Adds one fade for each child, in their order. The faces must be there by now, as later ones
    // would get no animation.
    void initResources() override {
        for (const Ref<IJXObject>& face : movie()->children())
            addAnimation({face, AnimationFactory::TYPE_FADE_APPEAR_ANIMATION, 0.15f});
    }
    // Hides all faces, so that each one stays away until its own fade begins.
    void resetView() override {
        for (const Ref<IJXObject>& face : movie()->children())
            face->setActive(false);
    }
};

class CastWindow final : public UIWindow {
public:
    CastWindow() : UIWindow({.resourcePath = "windows/GalleryCastWindow.json"}) {}

private:
    void initWindowResources() override {
        showFaces();
        // Has to follow showFaces, because init() goes through the children of Faces.
        film_.emplace(*this, getChild("Faces")).init();
        addHints();
        addButton("Dialog", [] { DialogManager::instance().startDialog(230100); });
        addButton("Message", [] { DialogManager::instance().startDialog(230101); });
        // Runs the same steps as before the window is shown, and so plays the film again.
        addButton("Film", [this] { initBeforeShow(); });
        addButton("Effect", [this] {
            VisualEffectUIManager::instance().playEffectAtObjectUI(VisualEffectsUI::FX_UI, loadedView());
        });
        addButton("Wish", [this] {
            WishHelpPostGiftControl::Create(wheat_, ResourcePaths::getUrlById(wheat_.id),
                                            getChild("Wish")->getWorldPosition())
                .accentOnHelpButton();
        });
    }
    // Relies on film_, which initWindowResources has to have filled before.
    void initBeforeShow() override {
        film_->reset();
        film_->startNextAnimation();
    }

    void showFaces() {
        const CharactersHelper& characters = CharactersHelper::instance();
        for (const int id : characters.allCharactersIDS()) {
            if (id == CharactersHelper::DEFAULT_CHARACTER_ID) continue;
            const ItemMeta& who = *characters.getCharacterById(id);
            // Taken before the new picture is added, so the first face has place 0.
            const auto place = static_cast<int>(faces_.size());
            ImageItem& picture = faces_.emplace_back();
            picture.show(characters.getCharacterIconURL(who, IconType::TaskPanel), getChild("Faces"),
                         {220, 226});
            const Ref<IJXObject> face = picture.view();
            face->setName(who.itemName);
            // Two rows of six: place 0 is at (-600, 120) and place 8 at (-120, -120). There is
            // room for twelve, as place 12 would fall on place 6.
            face->setPosition(240.0f * (place % 6 - 2.5f), place < 6 ? 120 : -120);
            setItemTooltip(face, who, {Align::UpperRight});
            // Copies the id and the line, since the handler runs when the face is clicked, after
            // this loop has ended.
            face->onMouseClick.add(this, [id, line = who.descriptionText] {
                WindowProvider::showCharacterDialogWindow(id, line);
            });
        }
    }

    // The hints are kept in members, as they have to last beyond this method. Their buttons do
    // nothing on a click.
    void addHints() {
        const std::vector<TesselChatPopupButtonItemData> buttons = {{"btnContinue", {}},
                                                                    {"btnContinue", {}, true}};
        const HintSettings above{Align::Top};
        title_.emplace(addButton("Title", [] {}), "The mill", "It grinds wheat into flour.", above);
        item_.emplace(
            addButton("Item", [] {}), [this] { return &wheat_; }, above);
        buttons_.emplace(
            addButton("Buttons", [] {}), [=] { return buttons; }, above);
    }

    // The name serves both to find the child in the layout and as the label of the button.
    Ref<IJXObject> addButton(const char* name, std::function<void()> onClick) {
        ButtonHelper::setupButton(getChild(name), this, std::move(onClick), name);
        return getChild(name);
    }

    // Dereferenced while the window is constructed, so the config must be loaded and contain this
    // item by then.
    const ItemMeta& wheat_ = *GameContext::dynamicConfig->getItemMetaByName("product_wheat");
    // A list, so the references to earlier pictures stay valid while more are added.
    std::list<ImageItem> faces_;
    std::optional<CastFilm> film_;
    std::optional<UIPopupText> title_;
    std::optional<ItemPopupText> item_;
    std::optional<PopupButtons> buttons_;
};

}  // namespace

void showDialogs() {
    WindowProvider::instance().add<CastWindow>(castWindow);
    WindowProvider::showWindow(castWindow);
}

}  // namespace wrenholt
