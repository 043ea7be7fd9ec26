#include "objects/factories/windows/factory_craft_icon.h"

#include "core/data/date.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/tweens/jx_tween.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "objects/factories/windows/factory_window.h"
#include "objects/factories/windows/item_buttons.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::formatText;

void FactoryCraftIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setMouseOverObject(imageHolder());
    ingredientsPanel_.attachPanel(getChild("AnchorIngredients"));
    setupButton("ButtonCreate", &FactoryCraftIcon::create, localized("btnCreate"));
    setTooltip(getChild("ButtonCreate"), formatText(localized("clickFor"), localized("do_factoring")));
    setTooltip(getChild("IconStorage")->getChild("TextStorageQuantity"), localized("inBarnTip"));
    setTooltip(getChild("TextTime"), localized("craftTime"));
}

void FactoryCraftIcon::onRefresh() {
    for (const char* name : {"IconStorage", "WhiteIconStorage", "RedIconStorage", "PlaqueLevel",
                             "PlaqueLimitAndUnlock", "ButtonCreate", "ButtonCreateDisabled"})
        getChild(name)->setActive(false);
    ItemButtons::show(*this, nullptr);
    FactoryBaseRecipeData& recipe = *data();
    getChild("BGActive")->setActive(!recipe.IsEmpty);
    if (recipe.IsEmpty) return;

    const std::string time =
        Date::getFormattedTimeTickString(recipe.Time / 1000, DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
    getTextField("TextRecipeName")->setText(recipe.description());
    getTextField("TextTime")->setText(time);
    setTooltip(getChild("IconTimer"), formatText(localized("createProcessTime"), time));
    getChild("IconLock")->setActive(recipe.IsLocked());
    if (recipe.IsLockedByLevel())
        showLevelLock();
    else if (recipe.IsLockedByUnlock())
        showLock("craftableUnlockText");
    else
        showOffer();
    loadImage(recipe.iconBundleUrl(), {150, 150});
    ingredientsPanel_.show(recipe.ingredientsData());
    if (std::exchange(recipe.needShowHelpArrow, false)) showHelpArrow(1.5f);
}

void FactoryCraftIcon::showLevelLock() {
    getChild("PlaqueLevel")->setActive(true);
    getTextField("TextLevelNotEnough")->setText(localized("needLevel"));
    getTextField("TextLevel")->setText(tessel::numberText(data()->Level));
}

void FactoryCraftIcon::showLock(std::string_view reason) {
    getChild("IconLock")->setActive(true);
    getChild("PlaqueLimitAndUnlock")->setActive(true);
    getTextField("TextLimitAndUnlock")->setText(localized(reason));
}

void FactoryCraftIcon::showOffer() {
    const ItemMeta& item = cardItem();
    const int64_t inBarn = StorageManager::instance().getItemQuantity(item.id);
    const int64_t stock = inBarn + ShedManager::instance().getItemQuantity(item.id);
    const Ref<IJXObject> storage = getChild("IconStorage");
    storage->setActive(true);
    storage->getChild<TesselTextFieldJXObject>("TextStorageQuantity")
        ->setText(item.limited() > 0 ? fmt::format("{}/{}", stock, item.limited())
                                     : tessel::numberText(stock));
    setTooltip(storage, formatText(localized("uiShedShopIconTitle"), inBarn));
    if (item.limited() > 0 && stock >= item.limited()) return showLock("limitOver");

    const RewardItem* yield = data()->Rewards.getResourceByMeta(item);
    const auto amount = static_cast<int64_t>(yield ? yield->requiredQuantity : 0);
    const std::string label = localized(item.btnCreate().empty() ? "btnCreate" : item.btnCreate());
    const Ref<IJXObject> button = getChild("ButtonCreate");
    button->setActive(true);
    ButtonHelper::setupButtonLabel(button, amount > 1 ? fmt::format("{} x{}", label, amount) : label);
    ItemButtons::show(*this, data()->itemMeta);
}

const ItemMeta& FactoryCraftIcon::cardItem() const {
    return FactoryBase::collectedItemOf(*data()->itemMeta);
}

std::vector<const FactoryIngredientItemIcon*> FactoryCraftIcon::ingredientIcons() const {
    std::vector<const FactoryIngredientItemIcon*> icons;
    for (int cell = 0; cell < ingredientsPanel_.countVisiblesIcons(); cell++)
        icons.push_back(&ingredientsPanel_.icon(cell));
    return icons;
}

void FactoryCraftIcon::bounceStorage() {
    const auto bounce = [storage = getChild("IconStorage")] {
        JXTween::killAllOf(storage);
        JXTween::to(storage, 0.2f).scale(1, 1.08f).onComplete([storage] {
            JXTween::to(storage, 0.2f).scale(1.08f, 1);
        });
    };
    TimerHelper::setTimeout(whileAlive(this, bounce), 1.1f);
}

void FactoryCraftIcon::create() {
    if (FactoryWindow* window = FactoryWindow::opened()) window->create(*this);
}

void FactoryCraftIcon::onMouseClick() {
    if (!data()->IsEmpty) ItemButtons::offer(*this, cardItem());
}

}  // namespace wrenholt
