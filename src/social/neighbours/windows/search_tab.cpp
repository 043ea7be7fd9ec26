/*
 * Gives the player three ways to new neighbours: a request to a typed id, a list of suggested
 * players with a countdown to the next ones, and his own id to hand on. Suggestions come in by
 * refresh or by event, and both paths end in onInvitablePlayersLoaded. A player to point at is
 * only remembered at first, and a frame listener waits until his row is ready. When the page
 * leaves the scene, the countdown, the remembered id and the arrow go with it.
 */
#include "social/neighbours/windows/search_tab.h"

#include "core/commands/done_at_home.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "social/neighbours/neighbors_manager.h"
#include "social/neighbours/windows/circle_tabs.h"
#include "tessel/data/unicode.h"
#include "tessel/platform/device.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_align_helper.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {
namespace {

constexpr int FONT_SIZE_FOR_TITLE_JAPANESE = 32, FONT_SIZE_FOR_JAPANESE = 18;

// Does nothing in any other language, so callers needn't ask.
void shrinkForJapanese(const Ref<TesselTextFieldJXObject>& text, int fontSize) {
    if (GameContext::text->isJapaneseLanguage())
        UIAlignHelper::changeFontSize(text, fontSize, UIAlignHelper::MinSize::forced);
}

// 0 means that there is nothing to wait for: no timer, or a manager that has found no players to
// invite.
int64_t secondsUntilOtherSuggestions() {
    const NeighborsManager& manager = NeighborsManager::instance();
    return manager.timer && !manager.noInvitablePlayersAvailable ? manager.timer->evalSecondsToFinish() : 0;
}

}  // namespace

void SearchTab::initResources() {
    title_ = getTextField("TitleText");
    shrinkForJapanese(title_, FONT_SIZE_FOR_TITLE_JAPANESE);
    initIdSearch();
    initOwnId();
    initSuggestions();
    // The listeners come last, because their handlers use the list and the texts that the steps
    // above have set up.
    GameContext::eventManager->onInvitablePlayersUpdated.add(this, &SearchTab::onInvitablePlayersLoaded);
    GameContext::framesListener->add(this, &SearchTab::pointOnceShown);
}

void SearchTab::initIdSearch() {
    const Ref<TesselTextFieldJXObject> explanation = getTextField("SendingInvitationText");
    explanation->setText(localized("nw_input_id"));
    shrinkForJapanese(explanation, FONT_SIZE_FOR_JAPANESE);
    getTextField("PlaceholderText")->setText(localized("nw_enter_id_placeholder"));
    idInput_.emplace(getTextField("InputText"), getChild("Placeholder"), getChild("ClearButton"), 0);
    searchButton_ = setupButton("SearchButton", &SearchTab::sendRequest);
    setTooltip(searchButton_, localized("send_request"), {.align = Align::UpperLeft});
}

void SearchTab::initOwnId() {
    const Ref<TesselTextFieldJXObject> explanation = getTextField("UserIdDescriptionText");
    explanation->setText(localized("nw_your_id"));
    shrinkForJapanese(explanation, FONT_SIZE_FOR_JAPANESE);
    getTextField("UserIdText")->setInput(true);
    getTextField("UserIdText")->setReadOnly(true);

    const Ref<IJXObject> copy = setupButton("CopyIdButton", &SearchTab::copyOwnId);
    setTooltip(copy, localized("copy"));
    const SocialPlatform network = GameContext::apiManager->socialPlatform();
    // The copy button shows only where the platform is NONE or LOCAL; elsewhere the id can still
    // be read in its field.
    copy->setActive(network == SocialPlatform::NONE || network == SocialPlatform::LOCAL);

    getTextField("DoNotInviteText")->setText(localized("nw_do_not_suggest_me"));
    doNotInviteCheckBox_.emplace(getChild("DoNotInviteCheckBox"))
        .onValueChanged.add(this, &SearchTab::changeInvitable);
}

void SearchTab::initSuggestions() {
    getTextField("SuggestedNeighborsText")->setText(localized("nw_suggestions", ':'));
    noSuggestions_ = getTextField("NoSuggestedNeighborsText");
    suggestions_.attachPanel(getChild("SuggestedNeighborsListAnchor"));
    countdown_.attach(getChild("TimerPanel"));
    explain(getChild("TimerText"), "TimerCaption", "time_to_reload_invitable");
    speedUpButton_ = getChild("UpdateForPremiumButton");
    ButtonHelper::setupPremiumButton(speedUpButton_, this, &SearchTab::speedUp,
                                     static_cast<float>(NeighborsManager::speedUpCost()), {90, 90});
    explain(speedUpButton_, "UpdateCaption", "reload_invitable_now");
}

// No finger ever sees a hint that needs a pointer.
void SearchTab::explain(const Ref<IJXObject>& element, std::string_view caption, std::string_view key) {
    setTooltip(element, localized(key));
    getTextField(caption)->setText(localized(key));
}

// With a full circle only the request by id is closed and the title says why. The suggestions and
// the player's own id stay.
void SearchTab::onRefresh() {
    const bool hasRoom = NeighborsManager::instance().canAddNeighbour();
    title_->setText(localized(hasRoom ? "nw_add_neighbours" : "nw_limit_reached_extended_text"));
    searchButton_->setActive(hasRoom);
    idInput_->setEnabled(hasRoom);
    getTextField("UserIdText")->setText(player().shortID);
    // The box says "do not suggest me", so it is the reverse of the flag.
    doNotInviteCheckBox_->setValue(!player().canBeInvited);
    onInvitablePlayersLoaded();
}

// To read them may start a search, which a closed window isn't worth.
void SearchTab::onInvitablePlayersLoaded() {
    if (parent().isFree()) return;
    suggestions_.show(NeighborsManager::instance().invitablePlayers());
    noSuggestions_->setText(emptyCircleText("have_no_invitables"));
    // Asked of the list after show(), so the text appears exactly when the list has nothing in it.
    noSuggestions_->setActive(suggestions_.itemsData().empty());
    // Passed as a function, so the countdown can read the remaining time again as it runs.
    countdown_.start(secondsUntilOtherSuggestions, DateFormattedTimeType::MISS_SEC);
}

void SearchTab::onRemoveFromScene() {
    countdown_.stop();
    // Otherwise an id still waiting would raise the arrow when the page is opened again for
    // something else.
    socialUID_.clear();
    arrow_.hide();
}

// Only notes the id, as the rows may not exist yet; pointOnceShown does the rest. A later call
// replaces an id that is still waiting.
void SearchTab::accentOnItem(const std::string& socialUID) {
    socialUID_ = socialUID;
}

// Runs with the frames and returns at once while no id waits.
void SearchTab::pointOnceShown() {
    if (socialUID_.empty()) return;
    const NeighboursWindowIconType2* row = suggestions_.findIconWithData(
        [this](const GameUser* user) { return user->profile().socialUID == socialUID_; });
    // No row yet, or one not built yet: the id stays, and the next frame tries again.
    if (!row || !row->initialized()) return;
    // Cleared as soon as the row is found, so that the arrow is raised once and not at every
    // frame.
    socialUID_.clear();
    arrow_.showOnToDisplayElement(row->imageHolder(), AlignPointArrow::Left,
                                  {.shift = {60, 0}, .untilTap = true, .parent = movie()});
}

void SearchTab::sendRequest() {
    // Blanks around the id are dropped, so " 42 " is sent as "42" and blanks alone send nothing.
    const std::string id(tessel::trimmed(idInput_->text()));
    if (!id.empty()) NeighborsManager::instance().sendNeighbourhoodRequest(id);
}

void SearchTab::changeInvitable(bool isTicked) {
    // Box and flag are opposites at rest, so they are equal only just after the player's tap. With
    // the flag true, a tick gives true and true and goes on to set the flag to false. A value set
    // by onRefresh leaves them different and stops here.
    if (isTicked != player().canBeInvited) return;
    // Puts the box back to the opposite of the flag, so if this raises the event again, the test
    // above ends it.
    if (isOnlyDoneAtHome(Command::SET_INVITABLE_FLAG)) return doNotInviteCheckBox_->setValue(!isTicked);
    NeighborsManager::instance().setInvitableStatus(!isTicked);
}

void SearchTab::copyOwnId() {
    tessel::Device::instance().setClipboard(player().shortID);
    MessageBoxUtil::showMessage(localized("copied"));
}

void SearchTab::speedUp() {
    NeighborsManager::instance().speedupInvitableRefresh(speedUpButton_->getWorldPosition());
}

}  // namespace wrenholt
