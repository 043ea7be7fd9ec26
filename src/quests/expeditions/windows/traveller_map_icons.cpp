#include "quests/expeditions/windows/traveller_map_icons.h"

#include "quests/expeditions/traveller_expedition_base.h"

namespace wrenholt {

void TravellerMapIcon::initResourcesIcon() {
    timer_.attach(getChild("TimerView"), "TimerTextView");
    getChild("CurrentCountTextView")->setActive(false);
    getChild("RequiredCountTextView")->setActive(false);
    setMouseOverObject(loadedView());
}

void TravellerMapIcon::onRefresh() {
    const TravellerExpeditionWindowData* expedition = data().get();
    if (!expedition) return;
    using enum TravellerExpeditionColor;
    using enum TravellerExpeditionIconType;
    for (const auto& [name, color] :
         {std::pair{"BonusBackView", PURPLE}, {"GrandioseBackView", YELLOW}, {"CustomBackView", WHITE}})
        getChild(name)->setActive(expedition->expeditionColor() == color);
    for (const auto& [name, type] : {std::pair{"TravellerImageView", FACE},
                                     {"AirshipImageView", TRANSPORT},
                                     {"DoneImageView", DONE_MARK}})
        getChild(name)->setActive(expedition->iconType() == type);
    timer_.start([this] { return data() ? data()->timeToFinishSec() : 0; },
                 DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
    getTextField("TitleTextView")->setText(expedition->description());
}

void TravellerMapIcon::onMouseClick() {
    scalePin(1);
    if (data()) data()->openWindow();
}

TravellerMapIcon& TravellerMapIconsContainer::createIcon(const TravellerExpeditionBase& expedition) {
    const auto [entry, isNew] = expeditionsIcons_.try_emplace(expedition.expeditionId());
    if (isNew) {
        entry->second.attachIcon(loadedView_);
        entry->second.loadIcon();
    }
    return entry->second;
}

void TravellerMapIconsContainer::setupAndRefreshIcons(
    const std::vector<TravellerExpeditionWindowData*>& expeditions) {
    for (auto& [id, icon] : expeditionsIcons_)
        if (std::ranges::count(expeditions, id, &TravellerExpeditionWindowData::id) == 0)
            icon.setVisible(false);
    for (TravellerExpeditionWindowData* data : expeditions) {
        TravellerMapIcon& icon = createIcon(data->expeditionItem);
        icon.setup(data);
        icon.setVisible(data->expeditionItem.canBeShown());
        const Vec2 share = data->iconDisplacement() / 100.0f;
        icon.view()->setPosition(share.x * loadedView_->width(), share.y * loadedView_->height());
    }
}

}  // namespace wrenholt
