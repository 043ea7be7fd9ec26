// Tabs, lists of all kinds, and the small controls that windows are made of.
#include <list>

#include "app/gallery/gallery.h"
#include "core/config/dynamic_config.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "objects/model/item_meta.h"
#include "ui/controls/checkbox.h"
#include "ui/controls/plus_minus_hold_control.h"
#include "ui/controls/progress_bar.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/controls/scrollbar_control.h"
#include "ui/controls/switch_control.h"
#include "ui/controls/text_input.h"
#include "ui/controls/uv_progress_bar.h"
#include "ui/panels/fir_paginator.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/multi_size_icons_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/gui_build_manager.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

// One cell for all four lists of the page, holding a plain string. It takes its size from the cell
// of the list if there is one, and otherwise from its text.
class WordsCell : public GameItemIcon<std::string> {
public:
    WordsCell() : GameItemIcon("windows/GalleryCell.json", "GalleryCell") {}

    // Finds the filter anywhere in the words, with upper and lower case kept apart: "ow 1" finds
    // "Row 1" and "Row 10", "row" finds neither. An empty filter lets every entry through.
    static bool onFilter(std::string_view filter, const std::string& words) {
        return words.find(filter) != words.npos;
    }
    // Without a cell it is as high as its lines.
    float realWidth() const override { return cellSize().x > 0 ? cellSize().x : 310; }
    float realHeight() const override {
        return cellSize().y > 0 ? cellSize().y : 70 + 34 * std::ranges::count(data(), '\n');
    }

private:
    void initResourcesIcon() override { setMouseOverObject(loadedView()); }
    void onRefresh() override {
        // Each direct part of the view is made 8 smaller than the cell both ways, which leaves a
        // gap between neighbours: 712 by 88 in a row of 720 by 96.
        for (const Ref<IJXObject>& part : loadedView()->children()) {
            part->setWidth(realWidth() - 8);
            part->setHeight(realHeight() - 8);
        }
        getTextField("Text")->setText(data());
        getChild("Selected")->setActive(isSelected());
    }
    // Only in an endless list does a click select; in the other lists the cell ignores it.
    void onMouseClick() override {
        if (infiniteScroll()) setSelected(true);
    }
};

// Counts from 1. A count of 0 gives an empty list, which is how the sub-tab "None" shows a list
// without entries.
std::vector<std::string> numbered(std::string_view word, int count) {
    std::vector<std::string> entries;
    for (int number = 1; number <= count; number++)
        entries.push_back(fmt::format("{}{}", word, number));
    return entries;
}

// The panels are members and are made with the page, but they have nothing to show in until the
// layout has loaded. show() then attaches each of them to its part of the view.
class ListsPage : public Singleton<ListsPage>, public tessel::Trackable, public IParentPanel {
public:
    ListsPage() {
        // The layout may come later, so the callback is wrapped in whileAlive and does not reach a
        // page that is gone.
        GuiBuildManager::instance().loadGuiView(
            "lists", ResourcePaths::getGuiUrl("windows/GalleryLists.json"),
            whileAlive(this, [this](const Ref<IJXObject>& view) { show(view); }));
    }
    bool isActive() const override { return true; }
    Ref<IJXObject> resourceView() const override { return page_; }

private:
    // page_ is set before anything else because resourceView() hands it out as the view of this
    // panel. The order of the steps below matters too: showChoices() writes to the first bar, so
    // showBars() has to come before it.
    void show(const Ref<IJXObject>& page) {
        page_ = page;
        UIContext::instance().gui->setActive(false);
        UIContext::instance().window->addChild(page);
        showTabs();
        showEndlessLists();
        showOtherLists();
        showBars();
        showChoices();
        executeWhenAddToScene.raise();
    }

    void showTabs() {
        tabs_.attachPanel(getChild("Tabs"));
        tabs_.show({{"All", "", "icon_storage"},
                    {"Harvest", "harvest", "icon_harvest", [] { return "3"; }},
                    {"Materials", "craft", "icon_materials"},
                    {"Decor", "decor", "icon_decor"},
                    {.tabText = "Boxes", .data = "misc", .tabIcon = "icon_box", .locked = true}});
        textTabs_.attachPanel(getChild("TextTabs"));
        textTabs_.show({{"Settings"}, {"Profile"}, {"Community"}});
        subTabs_.attachPanel(getChild("SubTabs"));
        // The data of a sub-tab is the number of rows it asks for: "Three" fills the list with
        // "Row 1" to "Row 3". The listener is added before show(), so that a selection made there
        // is not missed.
        subTabs_.onTabChanged.add(this, [this] { rows_.show(numbered("Row ", subTabs_.selected<int>())); });
        subTabs_.show({{"Ten thousand", 10'000}, {"Three", 3}, {"None", 0}});
    }

    void showEndlessLists() {
        rows_.attachPanel(getChild("RowsAnchor"));
        rows_.attachShadows(getChild("TopShadow"), getChild("BottomShadow"));
        // The text box is kept in search_ so that it lasts as long as the list that filters by it.
        rows_.applySearchMovie(search_.emplace(getChild("Search"), "Search"));
        // Tells how many cells were really made for how many entries, which shows whether the
        // endless list reuses its cells. It is added before the refresh below, so that the first
        // filling is counted too.
        rows_.onFinishRefreshCallback.add(this, [this] {
            getTextField("Count")->setText(
                fmt::format("{} icons for {} rows", rows_.objectsIcons().size(), rows_.itemsQuantity()));
        });
        rows_.setSelectedDataIndex(1);
        // The sub-tabs may have given the list its rows before it had an anchor, shadows or
        // search. This fills it once more with all of them in place.
        rows_.refreshPageContent();

        strip_.attachPanel(getChild("Strip"));
        strip_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
        strip_.attachPaginator(getChild("Dots"));
        // 23 entries do not divide evenly by the five columns, so the end of the strip is tried
        // with only three left over.
        strip_.show(numbered("", 23));
    }

    void showOtherLists() {
        letters_.attachPanel(getChild("Letters"));
        letters_.attachButtons(getChild("ToStart"), getChild("ToEnd"));
        // The letters have one, two, three and one lines, so they are 70, 104, 138 and 70 high.
        // Together that is 382, more than the view of 220, so there is something to scroll.
        letters_.show(
            {"Hello!", "Your pumpkins\nare ripe.", "Come and see\nthem before\nthe crows do.", "Bye!"});

        pages_.attachPanel(getChild("Pages"));
        pages_.attachPaginator(std::make_unique<FirPaginator>(getChild("Numbers"), pages_));
        // At ten to a page this makes nine full pages and a tenth with five.
        pages_.show(numbered("", 95));

        const auto text = getTextField("LongText");
        text->setText(
            "The estate has slept for many summers. Brambles have taken the orchard, the mill stands "
            "still, and swallows nest in the barn. But the well is sweet and the soil is good, and "
            "the neighbours say that they have seen a light in the old house again.");
        // The text field grows to the height its words need before the scrollbar is made, since
        // the scrollbar moves this field behind the mask and has to know its full height.
        text->setHeight(text->boundsMaxSize().y);
        scroll_.emplace(text, getChild("Mask"), getChild("Scrollbar")).onContentUpdated();
    }

    void showBars() {
        // Makes a bar for the named part and returns it, so that each caller can choose its own
        // form of init(). If no item has the name of the counter, the bar keeps the picture it
        // has.
        const auto add = [this](const char* name, const char* counter) -> ProgressBarBase& {
            ProgressBarBase& bar = bars_.emplace_back(getChild(name), ProgressBarBase::Numbers::shortForm);
            if (const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(counter))
                bar.tryUpdateImage(*item);
            return bar;
        };
        // This bar has to be the first one added: setCount() finds it with bars_.front() and moves
        // it with the stepper.
        add("green", "exp").init(count_, MOST);
        add("gold", "coins").init(1500, 2000);
        add("blue", "energy").init(9, 30);
        add("violet", "gold").init(25);
        // This bar and the next are temporary objects. They set their part of the view once, and
        // nothing changes it afterwards.
        ProgressBar(getChild("Range")).setProgress(40);
        const Ref<IJXObject> uncovered = getChild("Uncovered");
        UVProgressBar(uncovered->getChild<TesselImageJXObject>("Filler"),
                      uncovered->getChild<TesselTextFieldJXObject>("TextProgress"))
            .init(0.7f, 70);
    }

    void showChoices() {
        boxes_.emplace_back(getChild("Ticked"), true).setLabel("Only neighbours");
        boxes_.emplace_back(getChild("Unticked")).setLabel("Looking for a gift");
        switches_.emplace_back(getChild("On"), true, SwitchSettings{"On", "Off"});
        switches_.emplace_back(getChild("Off"), false, SwitchSettings{"On", "Off"});
        // The first two callbacks say whether the count may go up or down. At 18 both are true, at
        // 20 only down is left and at 0 only up. The third applies the step.
        stepper_.emplace(getChild("Stepper"))
            .setupCallbacks([this] { return count_ < MOST; }, [this] { return count_ > 0; },
                            [this](int step) { setCount(count_ + step); });
        // Writes the number for the first time, so that the text and the green bar agree with
        // count_ before any click.
        setCount(count_);
    }
    // Every change of the count goes through here, which keeps the number, its text and the green
    // bar together. bars_ must not be empty.
    void setCount(int count) {
        count_ = count;
        getTextField("TextQuantity")->setText(std::to_string(count));
        bars_.front().updateProgress(count, MOST);
    }

    static constexpr int MOST = 20;

    Ref<IJXObject> page_;
    TabRow<> tabs_{*this, 5};
    TabRow<WrenholtWindowSimpleTabIcon> textTabs_{*this, 3};
    SubTabControl<> subTabs_{*this, 3};
    InfiniteScrollablePanel<WordsCell> rows_{*this, {.tableSize = {4, 1}, .itemsCellSize = {720, 96}}};
    InfiniteScrollablePanel<WordsCell> strip_{
        *this, {.orientation = Orientation::Horizontal, .tableSize = {1, 5}, .itemsCellSize = {128, 120}}};
    MultiSizeIconsScrollablePanel<WordsCell> letters_{*this, {.viewPortSize = {310, 220}}};
    ScrollablePanel<WordsCell> pages_{*this,
                                      {.tableSize = {1, 10}, .itemsCellSize = {78, 76}, .centerByX = true}};
    std::optional<TextInput> search_;
    std::optional<ScrollbarControl> scroll_;
    // A std::list does not move its elements when it grows, so the reference that showBars() gets
    // for one bar stays good while more are added. The boxes and switches are held in the same
    // way.
    std::list<ProgressBarBase> bars_;
    std::list<Checkbox> boxes_;
    std::list<SwitchControl> switches_;
    std::optional<PlusMinusHoldControl> stepper_;
    int count_ = 18;
};

}  // namespace

// The first call builds the page in its constructor; a later call only finds it again.
void showLists() {
    ListsPage::instance();
}

}  // namespace wrenholt
