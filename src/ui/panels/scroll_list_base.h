// What the lists that are dragged and wheeled have in common: their icons, the selection and the search. It
// knows the entries only by their places. An index counts among those that pass the filter.
#pragma once

#include "core/time/game_frame_timer.h"
#include "display/views/scroll_area.h"

namespace wrenholt {

class TextInput;
struct ItemMeta;

// A list may be as wide or as high as the screen, whatever size that gets, less so much on either side.
struct FullScreenPadding {
    std::optional<int> x = {}, y = {};
};

class ScrollListBase : public UIEntity {
public:
    static constexpr int NONE = std::numeric_limits<int>::min();

    // The list's middle is the anchor's.
    void attachPanel(const Ref<IJXObject>& anchor);
    IParentPanel* parent() const { return parent_; }
    bool active() const { return view()->active(); }
    void setActive(bool active) { view()->setActive(active); }
    bool scrollEnabled() const { return area_->scrollEnabled(); }
    void setScrollEnabled(bool enabled);

    // ---- Icons ----
    // Those that show an entry now.
    const std::vector<GameItemIconBase*>& objectsIcons() const { return objectsIcons_; }
    GameItemIconBase* iconAt(int index) const;
    bool allIconsLoaded() const;
    // Gives them their entries again.
    void refreshPageContent();

    // ---- Scrolling ----
    int itemsQuantity() const { return static_cast<int>(shown_.size()); }
    // The first entry that has an icon.
    int currentScrollIndex() const;
    virtual void scrollAtDataIndex(int index) = 0;
    void resetPage() { scrollAtDataIndex(0); }
    // Whoever waits for the icon of scrollAtData() won't hear of it. The same happens when the window goes.
    void resetScrollToData();

    // The selection stays at its index, whatever is scrolled, searched or loaded. Icons ask isSelected() in
    // their onRefresh().
    int selectedDataIndex() const { return selectedDataIndex_; }
    void setSelectedDataIndex(int index);

    // ---- Searching ----
    // Shows what passes from its beginning; with an empty text that is everything.
    void setFilter(std::string filterString);
    enum class Refresh { now, withNextList };
    void resetFilter(Refresh refresh = Refresh::now);
    bool hasFilter() const { return !filterString_.empty(); }
    // What the player types there is the filter, in lower case.
    void applySearchMovie(TextInput& input);
    void applySearchMovieText(const std::string& text);
    void resetSearchMovieText();

    // ---- For a command's client parameters, so that its rewards fly out of their icons ----
    ParametersCollection completeVisualParams() const;
    // For icons that don't tell their item: these are the items of the entries, in their order.
    ParametersCollection getIconsStartParams(const std::vector<const ItemMeta*>& itemsMeta) const;

    tessel::Event<float> onScroll;  // with the way
    tessel::Event<int> onSelectedDataIndexChanged;
    tessel::Event<> onFinishRefreshCallback;               // an icon has got an entry, or all have
    tessel::Event<const std::string&> onSetFilterInvoked;  // with the filter; empty if it was reset

protected:
    // The icons come and go with the parent, of which the list is a member.
    ScrollListBase(IParentPanel* parent, const Ref<ScrollArea>& area);
    void place(const Vec2& position, const Vec2& size, const FullScreenPadding& fullScreen);
    ScrollIcons scrollIcons(const Vec2& cellSize);
    GameItemIconBase* adoptIcon(std::unique_ptr<GameItemIconBase> icon, const Vec2& cellSize);

    // ---- Of the entries. These count in the whole list ----
    virtual int entryCount() const = 0;
    virtual bool passesFilter(std::string_view filterString, int entry) const = 0;
    virtual std::unique_ptr<GameItemIconBase> makeIcon() const = 0;
    virtual void setupIcon(GameItemIconBase& icon, int entry) const = 0;
    int entryAt(int index) const { return shown_.at(index); }
    void onReload();
    // Calls in a later frame, when the icon that is found has its layout; with null if none is.
    void waitForIcon(std::function<GameItemIconBase*()> find, std::function<void(GameItemIconBase*)> found);

    // ---- Of the kind of list ----
    virtual int placeholdersFor(int count) const { return 0; }
    virtual void initData(int count) = 0;
    virtual void fitIcon(GameItemIconBase& icon) {}
    virtual void alignIcons() {}
    virtual void refreshControlElements() = 0;

private:
    void filter();
    void refreshContent();
    void refreshIcon(GameItemIconBase& icon);
    void lookForIcon();
    void onAddToScene();
    void onRemoveFromScene();

    IParentPanel* parent_;
    Ref<ScrollArea> area_;
    std::function<void()> resize_;
    std::vector<std::unique_ptr<GameItemIconBase>> allIcons_;
    std::vector<GameItemIconBase*> objectsIcons_;

    std::vector<int> shown_;  // the entries that pass the filter
    int boundCount_ = 0;      // how many the scroll area knows of
    std::string filterString_;
    tessel::Handle<TextInput> searchMovie_;
    int selectedDataIndex_ = NONE;

    GameFrameTimer waiting_{0};
    std::function<GameItemIconBase*()> findAwaited_;
    std::function<void(GameItemIconBase*)> scrollAtDataCompleteCallback_;
};

}  // namespace wrenholt
