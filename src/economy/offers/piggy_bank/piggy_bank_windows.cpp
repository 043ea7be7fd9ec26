/*
 * Shows how much energy the piggy bank holds and sells it once there is enough, with a second
 * window that explains how it works. initWindowResources sets up the buttons, initOffer asks for
 * the newest amount, and refreshOffer draws everything from the offer's present state. The payment
 * itself and the placing of the buttons come from OfferWindow.
 */
#include "economy/offers/piggy_bank/piggy_bank_windows.h"

#include "core/commands/game_action_processor.h"
#include "core/data/math_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/analytics/analytics.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void PiggyBankOfferActionWindow::initWindowResources() {
    using Window = PiggyBankOfferActionWindow;
    // The price tag sits on the buy button, and refreshOffer uses it without asking whether it is
    // there, so it must be made here.
    price_.emplace(getChild("BuyButton"));
    setupButton("CloseButton", &Window::closeHandler);
    // Remembered as the layout has it, before placeButtons is first called; each refresh hands
    // over this same position.
    defaultButtonPositionX_ =
        setupButton("BuyButton", &Window::onBuyButtonHandler, {}, {.externalAction = true})->x();
    setupButton("GetFreeButton", &Window::onBuyButtonHandler, localized("btnFree"));
    setupButton("GetButton", &Window::onBuyButtonHandler, localized("btnGet2"))->setActive(false);
    ButtonHelper::setupButton(getChild("InfoButton"), this, [] {
        WindowProvider::showWindow(Windows::PiggyBankOfferHowToUseActionWindow);
    });
}

void PiggyBankOfferActionWindow::initOffer() {
    Analytics::trackWindowOpen(fmt::format("{}:{}", windowName(), offer().id()), "open");
    turn(getChild("BankRays"));
    // The answer tells what the player's latest work has added.
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
}

void PiggyBankOfferActionWindow::refreshOffer() {
    // An offer that has ended stays open only for its last chance.
    if (!offer().isActiveOfferStatus() && !isLastChance()) return closeHandler();
    // The rounded amount is both shown and compared, so the number and the picture agree. With a
    // minimum of 100 and a maximum of 300, 99.4 shows as 99 and empty, 99.6 as 100 and for sale,
    // and 300 as full.
    const int stored = MathHelper::RoundToInt(offer().news().storedEnergyAmount);
    getTextField("TitleText")->setText(isLastChance() ? localized("lastChanceToBuy") : offer().description());
    getTextField("StoredAmountText")->setText(std::to_string(stored));

    const bool isSold = stored >= offer().meta().bankMinValueToBuy();
    if (!isSold)
        showBank("piggyBankEmpty", BANK_ICON_EMPTY);
    else if (stored < offer().meta().bankMaxValue())
        showBank("piggyBankBuyable", BANK_ICON_BUYABLE);
    else
        showBank("piggyBankFull", BANK_ICON_FULL);

    // Below the minimum there are no ways to pay, so placeButtons gets an empty set and no price
    // is drawn.
    const Ways ways = isSold ? setupWaysToPay() : Ways();
    placeButtons(ways, defaultButtonPositionX_);
    if (ways.price) price_->show(offer(), ways.price->quantity, ways.price->iconPath);
}

// The pictures are the icons of ordinary items, looked up by name. itemNamed may find none, so
// orNone stands between it and the icon's name.
void PiggyBankOfferActionWindow::showBank(std::string_view textKey, std::string_view pictureItem) {
    getTextField("DescriptionText")->setWrapAndFitText(localized(textKey));
    bankIcon_.show(
        ResourcePaths::getItemBundleSpecificUrl(ItemMeta::orNone(itemNamed(pictureItem)).iconNameFull()),
        getChild("BankIconAnchor"), BANK_ICON_SIZE);
}

// Each pair is a text field of the layout and the key of its text, so a new line of help needs
// both.
void PiggyBankOfferHowToUseActionWindow::initWindowResources() {
    for (const auto& [field, key] : {std::pair{"TitleText", "piggyBankInfo"},
                                     {"DescriptionText", "piggyBankDescriptionInfoText"},
                                     {"SpendEnergyText", "piggyBankInfoSpend"},
                                     {"SaveEnergyText", "piggyBankInfoSave"},
                                     {"BuySafeText", "piggyBankInfoBuySafe"}})
        getTextField(field)->setText(localized(key));
    setupButton("ContinueButton", &PiggyBankOfferHowToUseActionWindow::closeWindowHandler,
                localized("pressToContinue"));
}

}  // namespace wrenholt
