// The page on which a player without a union founds one.
#pragma once

#include "social/unions/windows/membership/union_form_window_part.h"

namespace wrenholt {

class CreateUnionWindowPart : public UnionFormWindowPart {
public:
    CreateUnionWindowPart(UIWindow& parent, const Ref<IJXObject>& movie)
        : UnionFormWindowPart(parent, movie, "UnionNameText", "UnionDescriptionText") {}

private:
    void initResources() override;
    void onRefresh() override;
    std::string nameIfEmpty() const override;
    std::string descriptionIfEmpty() const override;
    URLVariables settings() const override;

    std::string title() const;
    void addCoinsButtonClickHandler();
    void createUnionButtonClickHandler();
    void createUnionDisableButtonClickHandler();

    std::string randomNumber_;  // so that not all unions have the same name
};

}  // namespace wrenholt
