// Unions that the player may join: those that the server suggests, or those that he has searched for.
#pragma once

#include "social/unions/windows/union_cards.h"
#include "social/unions/windows/union_language_chooser.h"
#include "ui/controls/text_input.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// Of these unions the ones that speak this language and in which more than half of the members still play.
// Those of one language stand together, the largest first.
std::vector<UnionPointer> unionsToOffer(std::vector<UnionPointer> unions, const std::string& language);

class UnionsListItemIcon : public GameItemIcon<UnionPointer> {
public:
    UnionsListItemIcon() : GameItemIcon("windows/QZUnionsListItemIcon.json", "UnionsListItemIcon") {}

private:
    void initResourcesIcon() override { setMouseOverObject(loadedView()); }
    void onRefresh() override;
    void onMouseOver() override { loadedView()->setScale(Vec3(1.05f)); }
    void onMouseOut() override { loadedView()->setScale(Vec3(1)); }
    void onMouseClick() override;

    UnionEmblemPictures emblem_{{{124, 134}, {89, 97}, {89, 97}, {111, 107}}};
    ImageItem flag_;
};

class FindUnionWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

    void alignPosition() override;

private:
    void initResources() override;
    void onRefresh() override;
    void onRemoveFromScene() override { cancelSearchOption(); }

    void toggleNameBox();
    void startSearch();
    void openSearchOptions();
    void searchCompletedHandler(const std::string& namePart);
    void cancelSearchOption();

    UnionCards<UnionsListItemIcon> unions_{*this, 5, {289, 349}};
    UnionLanguageChooser languages_{*this};
    std::optional<TextInput> name_;
    bool isPreferredUnionsList_ = true;
    EdgePins searchPin_;
};

}  // namespace wrenholt
