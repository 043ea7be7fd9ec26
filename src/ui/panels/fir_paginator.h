// A paginator whose dots bear the numbers of their pages, with an arrow at either end:
//
//     list_.attachPaginator(std::make_unique<FirPaginator>(getChild("Pages"), list_));   // {"use": "fir
//     paginator"}
#pragma once

#include "ui/panels/paginator.h"

namespace wrenholt {

class FirPaginatorIcon : public PaginatorIcon {
public:
    using PaginatorIcon::PaginatorIcon;

private:
    void updateState(PaginatorIconState state) override;
};

class FirPaginator : public Paginator {
public:
    static constexpr int PANEL_ICON_WIDTH = 62, PANEL_ICON_HEIGHT = 58;
    static PaginatorSettings usualSettings();

    // A list with pages turns them by the arrows.
    FirPaginator(const Ref<IJXObject>& parentView, IPaginatorTarget& targetScroll,
                 const PaginatorSettings& settings = usualSettings());

    void update(int currentScrollPage) override;

private:
    Ref<IJXObject> arrowLeft_, arrowRight_;
};

}  // namespace wrenholt
