// What the player can do about an item that he has tapped in a list: four buttons around its picture, to be
// shown where it comes from, to ask friends for it, to wish for it and to give it away.
//
//     WishHelpPostGiftControl::Create(wheat, url, imageHolder()->getWorldPosition(), {.gift = quantity > 0});
//
// A button that wasn't asked for, or that the item doesn't allow, is pale and does nothing. Every other one
// closes it, and so does a click beside it. There is one for the whole game.
#pragma once

#include "core/startup/singleton.h"
#include "ui/controls/point_arrow.h"
#include "ui/windows/iparent_panel.h"

namespace wrenholt {

struct ItemMeta;

struct WishHelpPostGiftButtons {
    bool help = true;
    bool social = true;
    bool wish = true;
    bool gift = true;
};

class WishHelpPostGiftControl final : public Singleton<WishHelpPostGiftControl>,
                                      public UIEntity,
                                      public IParentPanel {
public:
    // The place is in pixels from the lower left.
    static WishHelpPostGiftControl& Create(const ItemMeta& itemMeta, const std::string& imageUrl,
                                           const Vec3& globalPos,
                                           const WishHelpPostGiftButtons& buttons = {});
    static void close();

    // What an item allows. False without one.
    static bool getStatusHelpButtonVisibility(const ItemMeta* item);
    static bool getStatusSocialButtonVisibility(const ItemMeta* item);
    static bool getStatusWishButtonVisibility(const ItemMeta* item);
    static bool getStatusGiftButtonVisibility(const ItemMeta* item);

    bool isActive() const override { return active_; }
    Ref<IJXObject> resourceView() const override { return loadedView_; }
    const ItemMeta* itemMeta() const;
    void hide();
    // An arrow points at it until the control hides.
    void accentOnHelpButton();

    tessel::Event<> onStateChanged;  // it is shown, has another item, or is hidden

private:
    friend class Singleton<WishHelpPostGiftControl>;
    WishHelpPostGiftControl();

    void load();
    void onLoadView(const Ref<IJXObject>& loadedView);
    void updateControl();
    void enableButton(const std::string& name, bool enabled);
    void align();
    void showAccent();

    void askForHelp();
    void askFriends();
    void wish();
    void give();

    int itemId_ = 0;
    std::string imageUrl_;
    Vec3 globalPos_{0};
    WishHelpPostGiftButtons asked_;
    std::string windowName_;  // of the one that it stands over

    Ref<IJXObject> loadedView_;
    ImageItem imageItem_;
    PointArrow pointArrow_;
    bool isLoading_ = false;
    bool active_ = false;
    bool isAccented_ = false;
};

}  // namespace wrenholt
