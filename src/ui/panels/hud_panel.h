// The base of the panels around the estate. The rest of the game tells the panels what has changed, and
// doesn't know which of them shows it: each overrides the hooks for what it has. They do nothing here, so
// nobody needs to call them from his own; and they are called from the start of the game on, mostly before
// the layout has come.
//
//     UIContext::instance().currentTopHUD->refreshTasksIcon();
//
// Without a layout it is an empty panel, as before the game starts.
#pragma once

#include "economy/shop/iwindow_linked_object.h"
#include "ui/windows/iparent_panel.h"
#include "ui/windows/ui_entity.h"

namespace wrenholt {

class HUDPanel : public UIEntity, public IParentPanel {
public:
    explicit HUDPanel(const std::string& name, std::string guiPath = {});

    // Does nothing once it has come. What could not be loaded is tried again with the next call.
    void load();
    bool isInitialized() const { return bool(resView_); }
    Ref<IJXObject> resourceView() const override { return resView_; }
    bool isActive() const override { return view()->active(); }

    tessel::Event<> onShowHudCompleted;  // the panel has slid in, or out
    tessel::Event<> onHideHudCompleted;

    // ---- What happens around it ----
    virtual void rearrangeGuiPanel() {}          // the screen or the place is another one
    virtual void updateGuiOnChangeLocation() {}  // the player has come to another place
    virtual void updateGuiPanelsOnAction() {}    // anything of the player's state may be another one
    virtual void resetOnReload() {}              // nothing of the last state may linger
    virtual void animateGuiOnWindowsChanges(bool windowOpened) {}
    virtual void setNonWindowIconsVisibility(bool visible) {}
    // The player wants back: folds what is unfolded. False if nothing is.
    virtual bool goBack() { return false; }

    // ---- Counters, badges and icons ----
    virtual void refreshOffersPanel() {}
    virtual void refreshTasksIcon() {}
    virtual void refreshDailyIcon() {}
    virtual void updateBadges() {}
    virtual void updateGiftNewsCounter(int count, bool isNews) {}
    virtual void updateBuffs() {}
    virtual void showBuffsNotificationIcon() {}
    virtual void hideBuffsNotificationIcon() {}
    virtual void collectStorageDrop(const std::string& itemName, int64_t quantity) {}
    // How far the player's actions have come: some wait, they are on their way, the server has them.
    virtual void connectButtonSaving() {}
    virtual void connectButtonActive() {}
    virtual void connectButtonSaved() {}
    // An update of the game is near.
    virtual void setupUpdatingTimer() {}
    virtual void disableUpdatingTimer() {}

    // ---- Help points at a button ----
    virtual void accentOnCollectionsButton() {}
    virtual void accentOnGiftButton() {}
    virtual void accentOnNewsButton() {}
    virtual void accentOnChatButton() {}
    virtual void accentOnMiniGamesButton() {}
    virtual void accentOnFriendsButton() {}
    virtual void accentOnRelicsButton() {}
    virtual void accentOnRelicButtonAndLock() {}
    virtual void resetAccentOnRelicButton() {}
    virtual void accentOnShopButton() {}
    virtual void accentOnStorageButton() {}
    virtual void accentOnRatesButton() {}
    virtual void accentOnQuestBookButton(bool waitForOpen) {}
    virtual void accentOnDailyButton() {}
    virtual void accentOnVideoButton() {}
    virtual void accentOnUnionButton() {}
    Ref<IJXObject> expandFriendsPanelButtonView;
    virtual Ref<IJXObject> comboButtonx5View() const { return nullptr; }

    virtual Vec3 endPointDropBuff() const { return Vec3(0); }  // where new buffs fly to
    virtual bool isNeighboursPanelActive() const { return false; }
    virtual bool isFriendsPanelActive() const { return false; }

    // ---- Offers ----
    // One of each name.
    void addDataSource(const IWindowLinkedObject& source);
    std::vector<SpecialOfferItem> itemsData(OfferPanelType offerPanelType) const;

protected:
    // Once, when the layout is there: find the elements.
    virtual void initPanel() {}

    // Whether the player may be offered a video for a reward now.
    bool videoRewardReady() const { return videoRewardReady_; }
    // Whether the settings allow videos on the panels, and there is one.
    static bool isVideoEnable();
    virtual void updateRewardedVideoState() {}

private:
    void onLoadGUIView(const Ref<IJXObject>& guiView);
    void onRewardedVideoStateChanged();

    std::string guiPath_;
    Ref<IJXObject> resView_;
    bool isLoading_ = false;
    bool videoRewardReady_ = false;
    std::vector<tessel::Handle<const IWindowLinkedObject>> dataSources_;
};

}  // namespace wrenholt
