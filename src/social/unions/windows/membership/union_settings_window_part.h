// The settings of the player's union, which all its members see and its owner may change, and the way out of
// it. What is changed and not saved is gone once the page is left.
#pragma once

#include "social/unions/windows/membership/union_form_window_part.h"

namespace wrenholt {

class UnionSettingsWindowPart : public UnionFormWindowPart {
public:
    UnionSettingsWindowPart(UIWindow& parent, const Ref<IJXObject>& movie)
        : UnionFormWindowPart(parent, movie, "UnionSettingsNameText", "UnionSettingsDescriptionText") {}

private:
    void initResources() override;
    void onAddToScene() override;
    void onRefresh() override;
    bool mayEdit() const override;
    std::string nameIfEmpty() const override;
    std::string descriptionIfEmpty() const override;

    bool checkUnionParametersChanges() const;
    void leaveUnionButtonClickHandler();
    void dissolveUnionButtonClickHandler();
    void saveChangesButtonClickHandler();
};

}  // namespace wrenholt
