/*
 * Reads the block of one platform out of a comma-separated text. parse() hands an empty table to
 * readBlock(), which looks for the platform's line, takes title and update notice from it through
 * readHeader(), and then adds a game for each line below until the block ends. The field readers
 * throw an ArgumentError on a value they can't use; parse() turns it into the table's error text
 * and keeps what was read until then.
 */
#include "economy/offers/promotions/promo_table.h"

#include <fmt/format.h>

#include "core/data/date.h"
#include "tessel/base/enums.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/data/numbers.h"
#include "tessel/data/unicode.h"

namespace wrenholt {
namespace {

using Fields = std::vector<std::string>;

// Positions counted from 0, in the order of the text, so a column put in between shifts those
// after it. A game's line needs 0 to 11; the platform's line is read at 0 and at 12 to 14.
enum Column : size_t {
    PLATFORM_COLUMN_NUMBER,
    ID_COLUMN_NUMBER,
    NAME_COLUMN_NUMBER,
    IS_ENABLED_COLUMN_NUMBER,
    VERSION_COLUMN_NUMBER,
    IMAGE_LINK_COLUMN_NUMBER,
    HORIZONTAL_IMAGE_LINK_COLUMN_NUMBER,
    APP_LINK_COLUMN_NUMBER,
    IS_PLAYER_PAYER_COLUMN_NUMBER,
    LEVEL_COLUMN_NUMBER,
    DATE_START_COLUMN_NUMBER,
    DATE_FINISH_COLUMN_NUMBER,
    TITLE_LOCALIZATION_NUMBER,
    UPDATE_NOTIFICATION_ENABLED_NUMBER,
    UPDATE_DATE_NUMBER,
};

// Trimmed, and always at least one.
Fields piecesOf(std::string_view text, char separator) {
    Fields pieces;
    for (size_t start = 0, end = 0; start <= text.size(); start = end + 1) {
        // Without a further separator the piece runs to the end of the text. "a,b" gives "a" and
        // "b", "a," gives "a" and an empty piece, and an empty text gives one empty piece.
        end = std::min(text.find(separator, start), text.size());
        pieces.emplace_back(tessel::trimmed(text.substr(start, end - start)));
    }
    return pieces;
}

int numberField(const std::string& field) {
    if (const auto number = tessel::readNumber<int>(field)) return *number;
    throw tessel::ArgumentError(fmt::format("\"{}\" is no number", field));
}

bool flagField(const std::string& field) {
    if (tessel::equalIgnoringCase(field, "true")) return true;
    if (tessel::equalIgnoringCase(field, "false")) return false;
    throw tessel::ArgumentError(fmt::format("\"{}\" is neither True nor False", field));
}

// Gives back the text itself, checked but not converted, as a reference to the argument, which
// must therefore outlive its use.
const std::string& dateField(const std::string& field) {
    if (field.empty() || Date::parse(field)) return field;
    throw tessel::ArgumentError(fmt::format("\"{}\" is no date", field));
}

void readHeader(Fields fields, PromoTable& table) {
    // A short platform line is filled up with empty fields, which read as no title and no
    // announcement, and the indexes below stay in range.
    fields.resize(UPDATE_DATE_NUMBER + 1);
    const std::string& announces = fields[UPDATE_NOTIFICATION_ENABLED_NUMBER];
    table.title = fields[TITLE_LOCALIZATION_NUMBER];
    table.updateNotificationEnabled = !announces.empty() && flagField(announces);
    table.updateDate = Date::parse(dateField(fields[UPDATE_DATE_NUMBER]));
}

PromoData readGame(const Fields& fields) {
    if (fields.size() <= DATE_FINISH_COLUMN_NUMBER) throw tessel::ArgumentError("a game has too few columns");
    // The values must stand in the order of PromoData's members, since they are assigned by
    // position.
    return {numberField(fields[ID_COLUMN_NUMBER]),
            fields[NAME_COLUMN_NUMBER],
            flagField(fields[IS_ENABLED_COLUMN_NUMBER]),
            numberField(fields[VERSION_COLUMN_NUMBER]),
            fields[IMAGE_LINK_COLUMN_NUMBER],
            fields[HORIZONTAL_IMAGE_LINK_COLUMN_NUMBER],
            fields[APP_LINK_COLUMN_NUMBER],
            flagField(fields[IS_PLAYER_PAYER_COLUMN_NUMBER]),
            numberField(fields[LEVEL_COLUMN_NUMBER]),
            dateField(fields[DATE_START_COLUMN_NUMBER]),
            dateField(fields[DATE_FINISH_COLUMN_NUMBER])};
}

bool beginsWithOneOf(std::string_view link, std::initializer_list<std::string_view> starts) {
    return std::ranges::any_of(starts, [&](std::string_view start) {
        return tessel::equalIgnoringCase(link.substr(0, start.size()), start);
    });
}

bool isPictureAddress(std::string_view link) {
    // A picture without a web address must be a plain path: "images/a.png" passes, a colon or ".."
    // does not. An empty link passes too.
    return beginsWithOneOf(link, {"http://", "https://"}) ||
           (link.find(':') == link.npos && link.find("..") == link.npos);
}

void addGame(PromoData game, PromoTable& table) {
    // A link that does not fit costs just this game, while a field that can't be read ends the
    // whole table.
    if (isWebOrStoreAddress(game.appLink) && isPictureAddress(game.imageLink) &&
        isPictureAddress(game.horizontalImageLink))
        table.games->push_back(std::move(game));
    else
        tessel::logWarning("The promotion {} is left out for its links", game.id);
}

void readBlock(std::string_view text, std::string_view platform, PromoTable& table) {
    for (const std::string& line : piecesOf(text, '\n')) {
        const Fields fields = piecesOf(line, ',');
        if (table.games) {
            // The block ends at the next platform's line, at a blank line or at one without an id.
            // The size is tested before the id is looked up, as a blank line has a single field.
            if (!fields[PLATFORM_COLUMN_NUMBER].empty() || fields.size() < 2 ||
                fields[ID_COLUMN_NUMBER].empty())
                return;
            addGame(readGame(fields), table);
        } else if (fields[PLATFORM_COLUMN_NUMBER] == platform) {
            readHeader(fields, table);
            // The list is made after the header was read, so an error in the header leaves the
            // table without games, not with an empty list.
            table.games.emplace();
        }
    }
    if (!table.games) throw tessel::ArgumentError(fmt::format("there is no line for {}", platform));
}

}  // namespace

PromoTable PromoTable::parse(std::string_view text, std::string_view platform) {
    PromoTable table;
    try {
        readBlock(text, platform, table);
    } catch (const tessel::ArgumentError& error) {
        table.error = error.what();
    }
    return table;
}

bool isWebOrStoreAddress(std::string_view link) {
    return beginsWithOneOf(link, {"http://", "https://", "market://", "itms-apps://"});
}

}  // namespace wrenholt
