// The two pages of the neighbours' window that list the player's circle: his neighbours, and the requests.
#pragma once

#include "social/neighbours/windows/neighbour_icons.h"
#include "ui/controls/text_input.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// What a list without entries says, unless the server may still bring some.
const std::string& emptyCircleText(std::string_view key);

class CircleTabBase : public WindowPart {
public:
    using WindowPart::WindowPart;

protected:
    void attachList(std::string_view anchor);

    InfiniteScrollablePanel<NeighboursWindowIconType1> list_{
        *this, {.tableSize = {4, 1}, .itemsCellSize = {1134, 137}, .maskViewPortShift = {0, -44}}};
};

class NeighboursTab : public CircleTabBase {
public:
    using CircleTabBase::CircleTabBase;

private:
    void initResources() override;
    void onRefresh() override;
    void onChangeSearchTextHandler();
    void onAddSlotButtonClickHandler();

    Ref<TesselTextFieldJXObject> title_, noNeighbours_;
    std::optional<TextInput> search_;
};

class RequestsTab : public CircleTabBase {
public:
    enum class Tab { UNDEFINED, IN, OUT };

    using CircleTabBase::CircleTabBase;

private:
    void initResources() override;
    void onRefresh() override;

    Ref<TesselTextFieldJXObject> title_, noRequests_;
    SubTabControl<> subTabs_{*this, 2};
};

}  // namespace wrenholt
