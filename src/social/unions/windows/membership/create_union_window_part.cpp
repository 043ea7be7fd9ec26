/*
 * Adds to the common union form what founding a union needs: a ready-made name, the price and the
 * button that pays it. The form keeps name, description and the other choices, and this class
 * supplies the texts that stand in for empty ones. On a tap the settings are checked and put into
 * the actions queue as one CREATE_UNION command. Which of two buttons is shown depends on whether
 * the player has enough coins.
 */
#include "social/unions/windows/membership/create_union_window_part.h"

#include "core/commands/game_action_processor.h"
#include "core/data/url_variables.h"
#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "tessel/data/format.h"
#include "tessel/data/random.h"
#include "tessel/data/unicode.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

void CreateUnionWindowPart::initResources() {
    UnionFormWindowPart::initResources();
    using Page = CreateUnionWindowPart;
    // Must come before the name is set, because title() ends with this number. It is drawn once
    // here, so the title stays the same as long as the page isn't set up anew.
    randomNumber_ = std::to_string(tessel::randomInt(1, 999999));
    name = LanguageHelper::getCorrectEditTextForSave(title());
    description = descriptionIfEmpty();
    getTextField("CreateUnionPriceTitleText")->setText(localized("unionPriceTitle"));
    setupButton("AddCoinsButton", &Page::addCoinsButtonClickHandler);
    setupButton("CreateUnionButton", &Page::createUnionButtonClickHandler, localized("createUnionButton"),
                {.slowTaps = true});
    setupButton("CreateUnionDisableButton", &Page::createUnionDisableButtonClickHandler,
                localized("createUnionButton"));
}

void CreateUnionWindowPart::onRefresh() {
    UnionFormWindowPart::onRefresh();
    // One of the two buttons stands for the other: the first founds the union, the second offers
    // coins.
    const bool canPay = UnionManager::isEnoughCoinsToUnionCreate();
    getTextField("UnionDescriptionText")->setActive(UnionManager::isAvailableToEditUnionDescription());
    getTextField("CreateUnionCurrentCoinsQuantityText")->setText(std::to_string(player().game_coins));
    getTextField("CreateUnionNeedCoinsQuantityText")
        ->setText("/" + std::to_string(UnionManager::unionPrice()));
    getChild("CreateUnionButton")->setActive(canPay);
    getChild("CreateUnionDisableButton")->setActive(!canPay);
}

std::string CreateUnionWindowPart::title() const {
    return localized("unionHomePanelButtonTitle") + " " + randomNumber_;
}

std::string CreateUnionWindowPart::nameIfEmpty() const {
    // Measured in the form in which it is stored, since that may be longer than what is seen. With
    // a limit of 30, a name of 30 UTF-16 units keeps the owner, and one of 31 falls back to the
    // title alone.
    const std::string withOwner =
        LanguageHelper::getCorrectEditTextForSave(player().fullName() + " " + title());
    const bool isTooLong =
        std::cmp_greater(tessel::utf16Length(withOwner), UnionManager::unionNameMaxLength());
    return isTooLong ? LanguageHelper::getCorrectEditTextForSave(title()) : withOwner;
}

std::string CreateUnionWindowPart::descriptionIfEmpty() const {
    return localized("unionDescriptionHelpText");
}

URLVariables CreateUnionWindowPart::settings() const {
    // The hint is compared in the very form in which initResources() and saveText() put it into
    // the description, so don't convert it on one side only.
    URLVariables settings = UnionFormWindowPart::settings();
    // Until the player writes something, a hint stands there.
    if (description == descriptionIfEmpty())
        settings.set("union_description", LanguageHelper::getCorrectEditTextForSave({}));
    return settings;
}

void CreateUnionWindowPart::addCoinsButtonClickHandler() {
    EnoughResourceInfoHelper::showCoinsWindow();
}

void CreateUnionWindowPart::createUnionButtonClickHandler() {
    // Asked again at the tap, because the coins may have changed since the buttons were last
    // refreshed.
    if (!UnionManager::unionsAvailable() || !UnionManager::isEnoughCoinsToUnionCreate()) return;
    if (!checkSettings()) return;
    // checkSettings() calls the same virtual settings(), so what was checked is what is sent, with
    // the hint already taken out.
    GameActionProcessor::actionsQueue().enqueueAction(Command::CREATE_UNION, settings());
}

void CreateUnionWindowPart::createUnionDisableButtonClickHandler() {
    // The settings come first, so a player with a bad name hears of that before he is asked about
    // coins. If he has enough coins by now, nothing happens.
    if (!checkSettings() || UnionManager::isEnoughCoinsToUnionCreate()) return;
    MessageBoxUtil::askAreYouSure(
        tessel::formatText(localized("notEnoughCoinsText"), UnionManager::unionPrice()),
        &EnoughResourceInfoHelper::showCoinsWindow);
}

}  // namespace wrenholt
