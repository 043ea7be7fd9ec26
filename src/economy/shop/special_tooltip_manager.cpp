/*
 * Keeps a list of offers for each item name and has the objects of that name update themselves
 * when their list changes. canShow() decides on entry and again on each refresh, so an offer that
 * has run out goes at the next refresh. The lists hold handles, so an entry that is gone reads as
 * null and has to be skipped or dropped.
 */
#include "economy/shop/special_tooltip_manager.h"

#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "economy/shop/ishop_item.h"
#include "objects/model/object_base.h"

namespace wrenholt {
namespace {

void updateStatusObjectBase(std::string_view itemName) {
    if (!GameContext::world3D) return;
    for (const auto& object : GameContext::world->objects.getObjectsByItemName(itemName))
        object->updateStatus();
}

auto isNamesakeOf(const IShopItem& offer) {
    // The name is copied into the predicate, and null handles match nothing.
    return [name = offer.name()](const tessel::Handle<IShopItem>& other) {
        return other && other->name() == name;
    };
}

}  // namespace

bool SpecialTooltipManager::canShow(const IShopItem& shopItem) {
    // Being visible isn't enough: the player must also be able to get it by purchase, video or
    // survey.
    return shopItem.inActionList() && shopItem.canViewInShopNow() &&
           (shopItem.canBuy() || shopItem.canGetForAds() || shopItem.canGetForSurvey());
}

void SpecialTooltipManager::addItem(IShopItem& offer) {
    if (!canShow(offer)) return deleteItem(offer);
    for (const tessel::Json& item : offer.specialTooltipForObjects()) {
        Offers& offers = tooltipForObjects_[item.asText()];
        // A namesake is replaced where it stands: B added again to A, B, C keeps the second place.
        if (const auto known = std::ranges::find_if(offers, isNamesakeOf(offer)); known != offers.end())
            *known = &offer;
        else
            offers.emplace_back(&offer);
        updateStatusObjectBase(item.asText());
    }
}

void SpecialTooltipManager::deleteItem(const IShopItem& offer) {
    for (const tessel::Json& item : offer.specialTooltipForObjects())
        if (std::erase_if(tooltipForObjects_[item.asText()], isNamesakeOf(offer)) > 0)
            updateStatusObjectBase(item.asText());
}

// Only the lists shrink and no key is removed, so the loop over the map stays valid.
void SpecialTooltipManager::refreshSpecialTooltip() {
    for (auto& [itemName, offers] : tooltipForObjects_)
        if (std::erase_if(offers, [](const auto& offer) { return !offer || !canShow(*offer); }) > 0)
            updateStatusObjectBase(itemName);
}

// Returns a filtered copy; the null handles stay in the stored list until a refresh.
SpecialTooltipManager::Offers SpecialTooltipManager::tooltipForObjects(std::string_view itemName) const {
    const auto found = tooltipForObjects_.find(itemName);
    Offers offers = found == tooltipForObjects_.end() ? Offers() : found->second;
    std::erase_if(offers, [](const auto& offer) { return !offer; });
    return offers;
}

}  // namespace wrenholt
