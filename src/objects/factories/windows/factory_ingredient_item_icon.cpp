/*
 * Shows one ingredient as stock against need, coloured by whether the stock is enough, and lets a
 * tap offer ways to get more. A refresh decides which marks are visible, and a later tap on the
 * icon offers just those.
 */
#include "objects/factories/windows/factory_ingredient_item_icon.h"

#include "objects/factories/windows/item_buttons.h"
#include "quests/help/task_helper.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

void FactoryIngredientItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setMouseOverObject(imageHolder());
    setupButton("ButtonHelp", &FactoryIngredientItemIcon::showWhereItIsMade);
}

void FactoryIngredientItemIcon::onRefresh() {
    const RewardItem& cost = data().RewardItem;
    ItemButtons::show(*this, cost.meta);
    // A cost is kept as a negative quantity, so it is turned round for display: -3 is shown as
    // "/3".
    getTextField("TextRequiredQuantity")->setText("/" + tessel::numberText(-cost.requiredQuantity));
    const Ref<TesselTextFieldJXObject> stock = getTextField("TextQurrentQuantity");
    stock->setText(tessel::numberText(cost.currentQuantity()));
    stock->setColor(cost.isEnoughForApply() ? ENOUGH_COLOR : NOT_ENOUGH_COLOR);
    loadImage(data().iconBundleUrl(), {150, 150});
    setItemTooltip(imageHolder(), rewardMeta());
}

void FactoryIngredientItemIcon::onMouseClick() {
    ItemButtons::offer(*this, rewardMeta());
}

void FactoryIngredientItemIcon::showWhereItIsMade() {
    TaskHelper::handleCreate(rewardMeta().itemName, {TaskHelper::hintOf(rewardMeta())});
}

}  // namespace wrenholt
