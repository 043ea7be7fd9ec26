// The pop-ups, with short and with long texts.
#include "app/gallery/gallery.h"
#include "app/pieces.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "display/objects/tessel_context.h"
#include "display/views/tessel_popup_buttons_view.h"
#include "display/views/tessel_popup_notifications_view.h"
#include "display/views/text_popup_views.h"

namespace wrenholt {
namespace {

// Owns the pop-ups of the page.
struct Popups : tessel::Component {
    // A copy begins without pop-ups; those on the canvas stay with the component that made them.
    std::shared_ptr<Component> copy() const override { return std::make_shared<Popups>(); }

    // Makes a pop-up of any kind from its own arguments, puts its view on the canvas, turns it on
    // and keeps it. The reference it returns is to the pop-up itself and not to its slot in the
    // list, so it stays good when more are added, for as long as this component lives.
    template <class Popup, class... Args>
    Popup& add(const Vec2& place, Args&&... args) {
        auto popup = std::make_shared<Popup>(std::forward<Args>(args)...);
        TesselContext::canvasRoot()->addChild(popup->view());
        popup->view()->setPosition(place.x, place.y);
        popup->view()->setActive(true);
        popups.push_back(popup);
        return *popup;
    }

    std::vector<std::shared_ptr<PopupView>> popups;
};

// Long enough to need several lines, so one text tries the wrapping of every kind of pop-up that
// takes it.
constexpr const char* longHint =
    "The mill grinds wheat into flour. Bring it three sheaves and it works for ten minutes. "
    "Flour is what the bakery makes its bread from.";

}  // namespace

void showPopUps() {
    Popups& all = tessel::Object::make("popups").add<Popups>();
    all.add<TesselPopupTextView>({-700, 400}, "windows/QZPopupView.json", 860).setText("Coins");
    // The same text is given to the same layout here and in the next call, once with 860 and once
    // without, so the two can be compared.
    all.add<TesselPopupTextView>({100, 400}, "windows/QZPopupView.json", 860).setText(longHint);
    all.add<TesselPopupTextView>({-650, 100}, "windows/QZPopupView.json").setText(longHint);
    // Persian runs from right to left, which tries the order of the words and the joining of
    // letters as well as the wrapping.
    all.add<TesselPopupTextView>({650, 100}, "windows/QZPopupView.json")
        .setText(
            "آسیاب گندم را آرد می‌کند. سه دسته گندم برایش "
            "بیاورید تا ده دقیقه کار کند.");
    all.add<TesselUIPopupTextView>({0, 100}, "windows/QZUIPopupView.json").setText("The mill", longHint);
    // The same pop-up with an empty title, to show what becomes of the space above the text.
    all.add<TesselUIPopupTextView>({0, -200}, "windows/QZUIPopupView.json").setText("", longHint);
    all.add<TesselObjectBasePopupTextView>({-850, -90}).setDescriptor({"Old linden", "Fell it to win wood"});
    all.add<TesselObjectBasePopupTextView>({500, -200}).setDescriptor({"Bed", longHint});
    // The buttons below name their texts by these keys, so both have to be in the table before
    // setData().
    GameContext::text->addItemToText("answer", "Answer");
    GameContext::text->addItemToText("remove", "Remove the message");
    all.add<TesselPopupButtonsView>({-560, -400}).setData({{"answer", {}}, {"remove", {}, true}});
    all.add<TesselPopupNotificationsView>({200, -360}).setText("Not enough energy");
    // The result is kept here because two calls follow. Only this notice gets a colour; the one
    // above it shows the colour that the view has by itself.
    auto& gain = all.add<TesselPopupNotificationsView>({200, -430});
    gain.setText("+25");
    gain.setColor(0x43832C);
}

}  // namespace wrenholt
