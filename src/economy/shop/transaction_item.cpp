/*
 * Reads one booked transaction from a JSON object and later cuts single values out of its
 * parameter text, from which the words of a row are made.
 */
#include "economy/shop/transaction_item.h"

#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

TransactionItem::TransactionItem(const tessel::Json& data)
    : id(data["id"].asInt()),
      createdAt(data["created_at"].orElse("").write()),
      createdAtDate(data["created_at_date"].asLong()),
      transactionTypeId(data["transaction_type_id"].asInt()),
      money(data["money"].asInt()),
      beforeTransactionPremium(data["before_transaction_premium"].asLong()),
      addPremiumValue(data["add_premium_value"].asLong()),
      itemId(data["item_id"].asInt()),
      userLevel(data["user_level"].asInt()),
      daysInGame(data["days_in_game"].asInt()),
      parameters(data["params"].orElse("").write()) {}

const ItemMeta& TransactionItem::meta() const {
    return ItemMeta::orNone(itemWithId(itemId));
}

// The view points into parameters, so it must not outlive this item or a change of that string. In
// "type: bought. count: 3." the key "type:" gives "bought".
std::string_view TransactionItem::parameter(std::string_view key, char terminator) const {
    const size_t found = parameters.find(key);
    if (found == std::string::npos) return {};
    // A key that ends in a space has its separator in it already, so nothing more is skipped.
    const size_t begin = found + key.size() + (key.ends_with(' ') ? 0 : 1);
    const size_t end = parameters.find(terminator, found + key.size());
    if (end == std::string::npos || end <= begin) return {};
    return std::string_view(parameters).substr(begin, end - begin);
}

}  // namespace wrenholt
