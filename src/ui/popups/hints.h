// The hints of a window, an icon or a panel: the texts that explain its elements under the pointer.
//
//     setTooltip(sell_, GameContext::text->get("uiSellHint"));
//     setTooltip(timer_, [this] { return timeLeft(); }, {.align = Align::UpperRight, .autoUpdate = true});
//     setItemTooltip(imageHolder(), wheat);
//
// A control has one hint, the last that was set; so they can be set at every refresh. They end with their
// owner.
#pragma once

#include <memory>
#include <vector>

#include "display/objects/ijx_object.h"
#include "ui/popups/hint.h"

namespace wrenholt {

class PopupText;
struct ItemMeta;

class Hints {
public:
    Hints();
    ~Hints();

    void setTooltip(const Ref<IJXObject>& control, HintText text, const HintSettings& settings = {});
    // The item's name, and below it what it is for.
    void setItemTooltip(const Ref<IJXObject>& control, const ItemMeta& item,
                        const HintSettings& settings = {Align::LowerLeft, 1});
    void resetTooltip(const Ref<IJXObject>& control);
    bool isTooltipDisplayedForControl(const Ref<IJXObject>& control) const;
    // The tap that brings up a hint is no click.
    bool isClickWasSuppressedFor(const Ref<IJXObject>& clickedObj) const;

private:
    PopupText* popupOf(const Ref<IJXObject>& control) const;

    std::vector<std::unique_ptr<PopupText>> popups_;
};

}  // namespace wrenholt
