/*
 * Fills the page of one relic from its RelicWindowIconData and acts on its single button. The
 * elements are looked up once in initResourcesIcon(), and onRefresh() then sets texts, parts,
 * rewards and button from the relic's present state. A click asks for that state again before it
 * buys the relic or queues the command for its reward.
 */
#include "economy/relics/windows/relic_craft_window_icon.h"

#include "core/data/number_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/relics/relic_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "tessel/data/numbers.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void RelicCraftWndRewardIcon::onRefresh() {
    loadImage(data().iconBundleUrl(), {55, 55});
    getTextField("TextQuantity")->setText("+" + NumberHelper::formatToShortForm(data().requiredQuantity));
    setItemTooltip(imageHolder(), *data().itemMeta);
}

void RelicCraftWindowIcon::initResourcesIcon() {
    setImageHolder(getChild("AnchorImage"));
    getTextField("TextRewardsTitle")->setText(localized("UIRewardTaskMap"));
    iconDone_ = getChild("IconDone");
    buttonMake_ = setupButton("ButtonMake", &RelicCraftWindowIcon::onMakeClick);
    scroll_.emplace(getChild("TextDescription"), getChild("TextContainerMask"), getChild("Scrollbar"), 8);
    parts_.attachPanel(getChild("AnchorPanel"));
    rewards_.attachPanel(getChild("AnchorPanelRewards"));
}

void RelicCraftWindowIcon::onRefresh() {
    const RelicItem& relic = data().relicItem;
    getTextField("TextTitle")->setText(data().description());
    loadImage(data().iconBundleUrl(), {185, 185});
    showStory();
    showProgress();
    parts_.show(data().parts());
    rewards_.show(relic.getRewards());

    // The two cases exclude each other: restoring needs an active relic, which is not completed,
    // and the reward needs a completed one. The label can therefore go by canTakeReward() alone.
    buttonMake_->setActive(data().canRestore() || relic.canTakeReward());
    ButtonHelper::setupButtonLabel(buttonMake_,
                                   localized(relic.canTakeReward() ? "btnTakeReward" : "btnRestore"));
}

// A story that is being read stays where it was scrolled to.
void RelicCraftWindowIcon::showStory() {
    const std::string& story = data().relicItem.descriptionTextScroll();
    // story_ is empty before the first refresh, so the first story always gets laid out; after
    // that only a different text does.
    if (std::exchange(story_, story) == story) return;
    const Ref<TesselTextFieldJXObject> text = getTextField("TextDescription");
    const float width = text->width();
    // Japanese text is wrapped in a narrower field, which then gets its width back: a field of 400
    // wraps at 345 and is 400 wide again.
    if (GameContext::text->isJapaneseLanguage())
        text->setWidth(width + TEXT_FIELD_WIDTH_OFFSET_FIRST_FOR_JAPANESE);
    text->setWrapAndFitText(story);
    text->setWidth(width);
    text->setHeight(text->boundsMaxSize().y);
    // Centres the text on the mask: with a mask 200 high, a text of 120 starts at 40 and one of
    // 300 at -50. The scrollbar is told afterwards, when size and place are final.
    text->setY((getChild("TextContainerMask")->height() - text->height()) / 2);
    scroll_->onContentUpdated();
    scroll_->setDefaultPosition(Align::UpperCenter);
}

void RelicCraftWindowIcon::showProgress() {
    const bool isCompleted = data().relicItem.isCompleted();
    const std::vector<RewardItem> costs = data().getResourceRequirements().getNegativeRewardsArray();
    const Ref<TesselTextFieldJXObject> ready = getTextField("TextCurrentProgress");
    const Ref<TesselTextFieldJXObject> needed = getTextField("TextRequiredProgress");
    // Counts kinds of parts, not pieces: a relic that costs only 3 shards shows 0/1 with two of
    // them and 1/1 with three.
    ready->setText(tessel::numberText(std::ranges::count_if(costs, &RewardItem::isEnoughForApply)));
    needed->setText(fmt::format("/{}", costs.size()));
    ready->setActive(!isCompleted);
    needed->setActive(!isCompleted);
    iconDone_->setActive(isCompleted);
}

void RelicCraftWindowIcon::onMakeClick() {
    const RelicItem& relic = data().relicItem;
    if (data().canRestore())
        GameShopUtils::buyPseudoItem(relic.itemMeta());
    else if (relic.canTakeReward())
        RelicManager::instance().takeReward(relic.itemMeta().itemName);
    else if (relic.isActive())
        WindowProvider::showVuzuvuDialogWindow(localized("relicsCanRestoreText"));
}

}  // namespace wrenholt
