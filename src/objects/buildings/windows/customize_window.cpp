/*
 * Builds a card for each skin of the target and lets the player switch to one or go on to unlock
 * it. The window numbers the cards in the order the skins are loaded, and a card compares its
 * number with the object's current skin index to know whether it is the one in use. Each card asks
 * the window for the object whenever it needs it, and does nothing if there is none.
 */
#include "objects/buildings/windows/customize_window.h"

#include "core/startup/shortcuts.h"
#include "objects/model/object_base.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

// ---- A card ----

void CustomizeWindowIcon::initResourcesIcon() {
    setImageHolder(getChild("IconImageAnchor"));
    setupButton("SelectSkinButton", &CustomizeWindowIcon::select, localized("btnSelect"));
    setupButton("OpenSkinButton", &CustomizeWindowIcon::unlock, localized("btnOpen"));
}

bool CustomizeWindowIcon::isCurrentSkin() const {
    return object() && object()->currentSkinIndex() == data().index;
}

void CustomizeWindowIcon::onRefresh() {
    if (!object()) return;
    const CustomizeIconData& skin = data().skin;
    const Size size = ObjectTypeBase::getSizeObject(object()->meta(), &skin.customizeMeta);
    loadImage(ResourcePaths::getItemBundleSpecificUrl(skin.customizeMeta.iconName), {100, 100});
    getTextField("ItemNameText")->setText(skin.description());
    getTextField("NeedLevelText")->setText(localized("customizeLvl") + std::to_string(skin.requiredLevel()));
    getTextField("ObjectSizeText")
        ->setText(fmt::format("{}x{}", static_cast<int>(size.width), static_cast<int>(size.height)));

    // A skin locked by level shows the level label and the lock, and no button. Once the level is
    // reached, one that must still be unlocked offers OpenSkinButton. With no lock left, the card
    // shows its size and either the mark of the current skin or the button to select it.
    getChild("NeedLevelVipLabel")->setActive(skin.isLockedByLevel());
    getChild("red_lock_icon")->setActive(skin.isLockedByLevel());
    getChild("BGProductYellow")->setActive(!skin.isLockedByLevel());
    getChild("OpenSkinButton")->setActive(!skin.isLockedByLevel() && skin.isLockedByUnlock());
    getChild("ObjectSizeText")->setActive(!skin.isLocked());
    getChild("ShareIconOk")->setActive(!skin.isLocked() && isCurrentSkin());
    getChild("SelectSkinButton")->setActive(!skin.isLocked() && !isCurrentSkin());
}

void CustomizeWindowIcon::select() {
    ObjectBase* target = object();
    if (!target) return;
    // Checked while the window is still open, so that a refusal leaves the player among the cards
    // to choose another.
    if (!target->canPlace(data().skin.customizeMeta))
        return UIContext::instance().showErrorMessage(view(), localized("UICustomizeWarning"));
    // Index and target are taken before closeAll, as the card may have lost its data and its
    // window afterwards.
    const int index = data().index;
    WindowsManager::instance().closeAll();
    target->changeCustomizeSkin(index);
}

void CustomizeWindowIcon::unlock() {
    if (object()) object()->openCustomizeBuildingWindow(data().skin);
}

// ---- The window ----

void CustomizeWindow::initWindowResources() {
    getTextField("DescriptionText")->setText(localized("changeSkin"));
    setupButton("OkButton", &CustomizeWindow::closeWindowHandler, localized("btnGood"));
    setupButton("ButtonClose", &CustomizeWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    cards_.attachPanel(getChild("AnchorItems"));
    cards_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
    cards_.attachArrowsBackgrounds(getChild("BGArrowLeft"), getChild("BGArrowRight"));
}

void CustomizeWindow::initBeforeShow() {
    cards_.resetPage();
    getTextField("WindowTitleText")->setText(target() ? target()->description() : "");
}

void CustomizeWindow::onRefreshWindow() {
    std::vector<SkinCard> cards;
    if (target())
        for (const CustomizeMeta& skin : CustomizeMeta::load(target()->meta().customizeSkins()))
            cards.push_back({CustomizeIconData(skin), static_cast<int>(cards.size())});
    cards_.show(std::move(cards));
}

}  // namespace wrenholt
