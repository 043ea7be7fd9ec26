/*
 * Fills the window of transactions and its rows. The fixed texts and both closing buttons are set
 * once with the resources, while the rows are fetched from the TransactionManager before each
 * showing. Each row has its texts formatted by the manager and only chooses the colour of the
 * price itself.
 */
#include "economy/shop/windows/transaction_window.h"

#include "core/startup/shortcuts.h"
#include "economy/shop/transaction_manager.h"

namespace wrenholt {

void TransactionWindowIcon::onRefresh() {
    const TransactionTexts texts = TransactionManager::setTransactionFormat(data());
    getTextField("NameTitle")->setText(texts.name);
    getTextField("DateTitle")->setText(texts.date);
    getTextField("BalanceTitle")->setText(texts.balance);
    const auto price = getTextField("PriceTitle");
    price->setText(texts.price);
    // A change of -50 is red; one of 20, or of 0, is green.
    price->setColor(data().addPremiumValue < 0 ? "#A9322F" : "#43832C");
}

void TransactionWindow::initWindowResources() {
    getTextField("WindowTitle")->setText(localized("uiTransactionsTitle"));
    getTextField("Description")->setText(localized("uiTransactionsDescription"));
    getTextField("NameTitle")->setText(localized("uiTransactionsBuyTitle"));
    getTextField("DateTitle")->setText(localized("uiTransactionsDateTitle"));
    getTextField("PriceTitle")->setText(localized("uiTransactionsPriceTitle"));
    getTextField("BalanceTitle")->setText(localized("uiTransactionsBalanceTitle"));
    setupButton("CloseButton", &TransactionWindow::closeWindowHandler);
    setupButton("ContinueButton", &TransactionWindow::closeWindowHandler, localized("btnGood"));
    rows_.attachPanel(getChild("ItemsAnchor"));
}

void TransactionWindow::initBeforeShow() {
    rows_.show(TransactionManager::instance().transactionItems());
    // Comes after the new rows are in, so that the list starts at its first page and not where it
    // was left.
    rows_.resetPage();
}

}  // namespace wrenholt
