/*
 * Keeps one chosen language and shows it as a flag on a button, which opens and closes a strip of
 * languages. A pick in the strip goes through choose(), which stores it, closes the strip and
 * raises onChosen. attach() must come before the other calls, since they work on its button and
 * strip.
 */
#include "social/unions/windows/union_language_chooser.h"

#include "social/unions/union_manager.h"

namespace wrenholt {

void UnionLanguageFlag::initResourcesIcon() {
    UnionPriorityLanguageIcon::initResourcesIcon();
    setMouseOverObject(loadedView());
}

UnionLanguageChooser::UnionLanguageChooser(IParentPanel& page)
    : list_(page, {.orientation = Orientation::Horizontal,
                   .tableSize = {1, 3},
                   .itemsCellSize = {96, 93},
                   .scrollItemsCount = 1,
                   .centerByOrientation = true}) {
    // Picks arrive through the list's selection, so the flags need no click handlers of their own.
    list_.onSelectedDataIndexChanged.add(this, &UnionLanguageChooser::choose);
}

void UnionLanguageChooser::attach(const Ref<IJXObject>& button, const Ref<IJXObject>& strip) {
    button_ = button;
    strip_ = strip;
    ButtonHelper::setupButton(button, this, &UnionLanguageChooser::toggle);
    list_.attachPanel(strip->getChild("LanguagesListAnchor"));
    list_.attachArrows(strip->getChild("LanguagesListLeftArrow"), strip->getChild("LanguagesListRightArrow"));
    close();
}

// Whatever the settings say, there is a way back to all languages.
void UnionLanguageChooser::refresh() {
    std::vector<std::string> languages = UnionManager::unionSupportedLanguages();
    // Taken out before it is put in front, so that it doesn't stand twice when the settings name
    // it too.
    std::erase(languages, UnionTop::WORLD);
    languages.insert(languages.begin(), UnionTop::WORLD);
    list_.show(std::move(languages));
    flag_.show(flagUrl(language_), button_);
}

void UnionLanguageChooser::toggle() {
    const bool opens = !strip_->active();
    strip_->setActive(opens);
    // Raised on opening only, and after the strip is already visible.
    if (opens) onOpen.raise();
}

void UnionLanguageChooser::choose(int index) {
    // The selection may also change to an index that has no language behind it; then the old
    // choice stays.
    if (index < 0 || index >= list_.itemsQuantity()) return;
    language_ = list_.dataAt(index);
    close();
    // Comes last, so that listeners find the new language stored and the strip closed.
    onChosen.raise();
}

}  // namespace wrenholt
