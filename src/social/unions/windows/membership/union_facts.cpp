/*
 * Writes a union's figures, texts and pictures into elements of a layout and explains them on a
 * tap. attach() must come first, once per view, since it finds the elements and sets up the taps;
 * show() may then be called for one union after another.
 */
#include "social/unions/windows/membership/union_facts.h"

#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "social/chat/chat_manager.h"
#include "social/unions/union_manager.h"
#include "tessel/font/markup.h"

namespace wrenholt {

void UnionFacts::attach(const Ref<IJXObject>& view, const Names& names) {
    // Set before the calls of explains(), which look for their elements in it.
    view_ = view;
    score_ = view->getChild<TesselTextFieldJXObject>(names.score + "Text");
    name_ = view->getChild<TesselTextFieldJXObject>(names.name);
    description_ = view->getChild<TesselTextFieldJXObject>(names.description);
    explains(names.score + "Container", "unionPointsText");
    explains("UnionMembersCountContainer", "unionMembersCountText");
    explains("UnionTypeAndMinLevelMemberContainer", "unionTypeAndMinMemberLevelText");
    // The text is read at the tap, so it belongs to the union shown last and not to the one shown
    // first.
    explainOnClick(view->getChild("PriorityLanguageFlagAnchor"), this,
                   [this] { return languageDescription_; });
}

void UnionFacts::explains(std::string_view element, const char* textKey) {
    // The key is kept as a bare pointer until the tap, so pass string literals only. Localizing is
    // left until then as well.
    explainOnClick(view_->getChild(element), this, [textKey] { return localized(textKey); });
}

// The caller chooses which count of members to show, so it isn't taken from the model.
void UnionFacts::show(const Union& unionModel, int64_t membersCount) {
    const auto write = [this](std::string_view element, const std::string& text) {
        view_->getChild<TesselTextFieldJXObject>(element)->setText(text);
    };
    emblem_.show(unionModel.emblem, view_);
    const Ref<IJXObject> flag = view_->getChild("PriorityLanguageFlagAnchor");
    flag_.show(flagUrl(unionModel), flag);
    flag->setEnable(ChatManager::instance().isChatSupported());  // it is the language of its chat
    languageDescription_ = UnionManager::getUnionPriorityLanguageDescription(unionModel);

    score_->setText(std::to_string(unionModel.totalScore));
    write("UnionMembersCountText", std::to_string(membersCount));
    write("UnionMaxMembersCountText", "/" + std::to_string(unionModel.maxMembers));
    write("UnionMembersMinLevelText", std::to_string(unionModel.unionMemberMinLevel));
    view_->getChild("OpenUnionIcon")->setActive(!unionModel.isClosedUnion());
    view_->getChild("CloseUnionIcon")->setActive(unionModel.isClosedUnion());
    showUnionText(name_, unionModel.fullUnionName);
    showUnionText(description_, unionModel.fullUnionDescription);
}

}  // namespace wrenholt
