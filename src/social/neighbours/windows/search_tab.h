// The page of the neighbours' window where the player finds new ones: by an id, among those who are
// suggested, or by handing on his own id.
#pragma once

#include "social/neighbours/windows/neighbour_icons.h"
#include "ui/controls/checkbox.h"
#include "ui/controls/countdown_text.h"
#include "ui/controls/point_arrow.h"
#include "ui/controls/text_input.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class SearchTab : public WindowPart {
public:
    using WindowPart::WindowPart;

    // Points at a suggested player as soon as his row is there. With an empty id, at nobody.
    void accentOnItem(const std::string& socialUID);

private:
    void initResources() override;
    void initIdSearch();
    void initOwnId();
    void initSuggestions();
    void explain(const Ref<IJXObject>& element, std::string_view caption, std::string_view key);
    void onRefresh() override;
    void onRemoveFromScene() override;

    void onInvitablePlayersLoaded();
    void pointOnceShown();
    void sendRequest();
    void changeInvitable(bool isTicked);
    void copyOwnId();
    void speedUp();

    Ref<TesselTextFieldJXObject> title_, noSuggestions_;
    Ref<IJXObject> searchButton_, speedUpButton_;
    std::optional<TextInput> idInput_;
    std::optional<Checkbox> doNotInviteCheckBox_;
    ScrollablePanel<NeighboursWindowIconType2> suggestions_{
        *this, {.tableSize = {3, 1}, .itemsCellSize = {514, 137}}};
    CountdownText countdown_;

    std::string socialUID_;  // of whom it waits to point at
    PointArrow arrow_;
};

}  // namespace wrenholt
