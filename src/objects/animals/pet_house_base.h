// Where pets live: one for each of its bowls. It sells them, and calls them home. The player fills the bowls,
// and whichever pet gets hungry eats from them by itself.
#pragma once

#include "objects/model/i_dependecy_object.h"
#include "objects/model/object_base.h"

namespace wrenholt {

class PetHouseBase final : public ObjectBase, public IDependecyObject {
public:
    using ObjectBase::ObjectBase;

    // ---- Its pets ----
    bool getStatus(const ItemMeta&) const override { return petsInHome_ < maxBowls(); }
    void onDependencyCreate(const ItemMeta&) override { petsInHome_++; }
    void onPetGone() { petsInHome_ = std::max(petsInHome_ - 1, 0); }
    void openPetsShop();
    void callPets();

    // ---- Its bowls ----
    int maxBowls() const { return meta().maxBowls(); }
    bool foolFood() const { return bowlsWithFood_ >= maxBowls(); }
    bool hasFood() const { return bowlsWithFood_ > 0; }
    // The first one for a number that none can have.
    Ref<IJXObject> getBowlViewByNumber(int bowlNumber) const;
    void onAddFoodAction();
    void processLocalOnAddFoodAction(GameAction& action);
    void removeFoodFromBowl();

    void processLoadedModel(const std::string& modelUrl) override;
    void loadObjectInfo(const XmlElement& element) override;
    void saveObjectInfo(XmlElement& element) const override;
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- What it tells of itself ----
    std::string actionCursor() const override { return meta().pickCursor(); }
    std::string whistleCursor() const { return meta().whistleCursor(); }
    ObjectBaseTooltipType clickTooltipType() const override;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;

private:
    void tellThatBowlsAreFull();
    void showFood() const;

    int petsInHome_ = 0;
    int bowlsWithFood_ = 0;
};

}  // namespace wrenholt
