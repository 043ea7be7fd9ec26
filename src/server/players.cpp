#include "server/players.h"

#include "server/social/residents.h"
#include "tessel/data/digests.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr const char* playerTables[] = {
    // SQLite notices damage to its own structure, but not to a text. The digest does.
    R"(CREATE TABLE IF NOT EXISTS players (
        farm_id INTEGER PRIMARY KEY AUTOINCREMENT, saved_at INTEGER, digest TEXT, state TEXT))",
    R"(CREATE TABLE IF NOT EXISTS places (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE, location_id INTEGER, left_at INTEGER,
        digest TEXT, state TEXT, PRIMARY KEY (farm_id, location_id)))",
    // What was paid at a web portal, with the digest of its receipt.
    R"(CREATE TABLE IF NOT EXISTS portal_payments (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE, order_id TEXT, receipt TEXT,
        consume_list TEXT DEFAULT '', PRIMARY KEY (farm_id, order_id)))",
    R"(CREATE TABLE IF NOT EXISTS logins (
        name TEXT PRIMARY KEY, secret TEXT, farm_id INTEGER REFERENCES players ON DELETE CASCADE))",
    // The PaymentPlatform of the client that logged in last.
    R"(CREATE TABLE IF NOT EXISTS payment_platforms (
        farm_id INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE, name TEXT))",
    R"(CREATE TABLE IF NOT EXISTS sessions (
        id INTEGER PRIMARY KEY AUTOINCREMENT, farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        auth_key TEXT, next_key TEXT, last_key TEXT, played INTEGER, asked TEXT, remarks TEXT,
        last_item_id INTEGER))",
    R"(CREATE TABLE IF NOT EXISTS refused (
        session_id INTEGER PRIMARY KEY REFERENCES sessions ON DELETE CASCADE, sent_key TEXT, count INTEGER,
        commands TEXT))",
    // In so many minutes he has played, by the server's clock.
    R"(CREATE TABLE IF NOT EXISTS newcomers (
        farm_id INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE, heard_at INTEGER,
        minutes INTEGER DEFAULT 0))",
    // One row. Its times are in milliseconds, as are those of each session's GameTime.
    R"(CREATE TABLE IF NOT EXISTS server_time (
        now INTEGER, since_start INTEGER, machine_start TEXT, days_ahead TEXT))",
    R"(CREATE TABLE IF NOT EXISTS game_times (
        session_id INTEGER PRIMARY KEY REFERENCES sessions ON DELETE CASCADE, client_lead INTEGER,
        heard_at INTEGER, date INTEGER))",
    // The last order at each price, and what the phones' stores say was paid. A used receipt stays, so that
    // it can't come again.
    R"(CREATE TABLE IF NOT EXISTS store_orders (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE, cost TEXT, id TEXT, purchase TEXT,
        PRIMARY KEY (farm_id, cost)))",
    R"(CREATE TABLE IF NOT EXISTS receipts (
        token TEXT PRIMARY KEY, farm_id INTEGER REFERENCES players ON DELETE CASCADE, store TEXT,
        product TEXT, is_used INTEGER DEFAULT 0))",
    // The Ledger's. Its columns have the names by which the client reads them.
    R"(CREATE TABLE IF NOT EXISTS transactions (
        id INTEGER PRIMARY KEY, farm_id INTEGER REFERENCES players ON DELETE CASCADE, created_at_date INTEGER,
        transaction_type_id INTEGER, money INTEGER, before_transaction_premium INTEGER,
        add_premium_value INTEGER, item_id INTEGER, user_level INTEGER, days_in_game INTEGER, params TEXT))",
    "CREATE INDEX IF NOT EXISTS transactions_by_farm ON transactions (farm_id)",
    R"(CREATE TABLE IF NOT EXISTS cards (
        farm_id INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE, first_name TEXT DEFAULT '',
        last_name TEXT DEFAULT '', photo TEXT DEFAULT '', level INTEGER, vip_level INTEGER DEFAULT 0,
        vip_exp INTEGER DEFAULT 0, wish_items TEXT, can_be_invited INTEGER DEFAULT 1, seen_at INTEGER))",
    R"(CREATE TABLE IF NOT EXISTS ties (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        other_id INTEGER REFERENCES players ON DELETE CASCADE, status INTEGER, PRIMARY KEY (farm_id, other_id)))",
    R"(CREATE TABLE IF NOT EXISTS scores (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE, top TEXT, score INTEGER, reached_at INTEGER,
        PRIMARY KEY (farm_id, top)))",
    "CREATE INDEX IF NOT EXISTS scores_by_top ON scores (top, farm_id)",
    R"(CREATE TABLE IF NOT EXISTS contests (
        top TEXT PRIMARY KEY, rating TEXT, kind TEXT, ends_at INTEGER, is_closed INTEGER))",
    R"(CREATE TABLE IF NOT EXISTS prizes (
        id INTEGER PRIMARY KEY AUTOINCREMENT, farm_id INTEGER REFERENCES players ON DELETE CASCADE, rating TEXT,
        kind TEXT, items TEXT))",
    // Older files name the contests of this one rating as the rating itself. A file that an older server was
    // given again has both names, and each contest pays once.
    R"(UPDATE OR IGNORE scores SET top = replace(top, '_double_', '_')
       WHERE top GLOB '*mini_game_double_points_*')",
    R"(UPDATE OR REPLACE contests SET top = replace(top, '_double_', '_')
       WHERE top GLOB '*mini_game_double_points_*')",
    // For which place it is. Older files have prizes without one.
    R"(CREATE TABLE IF NOT EXISTS prize_places (
        id INTEGER PRIMARY KEY REFERENCES prizes ON DELETE CASCADE, place INTEGER))",
    // What waits in somebody's mail. It stays there when its sender is gone. Without an end it is a parcel.
    R"(CREATE TABLE IF NOT EXISTS gifts (
        id INTEGER PRIMARY KEY AUTOINCREMENT, farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        sender_id INTEGER REFERENCES players ON DELETE SET NULL, item_id INTEGER, quantity INTEGER,
        ends_at INTEGER))",
    "CREATE INDEX IF NOT EXISTS gifts_by_farm ON gifts (farm_id)",
    // When a resident last thanked for a parcel.
    R"(CREATE TABLE IF NOT EXISTS thanks (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        resident_id INTEGER REFERENCES players ON DELETE CASCADE, day INTEGER,
        PRIMARY KEY (farm_id, resident_id)))",
    // When a resident last came to the player with that errand, or they parted.
    R"(CREATE TABLE IF NOT EXISTS residents_calls (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        resident_id INTEGER REFERENCES players ON DELETE CASCADE, errand INTEGER, day INTEGER,
        PRIMARY KEY (farm_id, resident_id, errand)))",
    // What somebody has had from all others in a day, and whom he has turned down. A union counts, too, by
    // its key.
    R"(CREATE TABLE IF NOT EXISTS received (
        whose TEXT, what TEXT, day INTEGER, amount INTEGER, PRIMARY KEY (whose, what)))",
    R"(CREATE TABLE IF NOT EXISTS refusals (
        whose TEXT, other_id TEXT, what TEXT, until_day INTEGER, PRIMARY KEY (whose, other_id, what)))",
    // The last one that brought a bonus. It outlasts the tie, so that a new one brings no second bonus.
    R"(CREATE TABLE IF NOT EXISTS visits (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        host_id INTEGER REFERENCES players ON DELETE CASCADE, day INTEGER, PRIMARY KEY (farm_id, host_id)))",
    // The last one on which something could happen at his home while he was away.
    R"(CREATE TABLE IF NOT EXISTS days_at_home (
        farm_id INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE, day INTEGER))",

    // ---- Chat ----
    R"(CREATE TABLE IF NOT EXISTS chat_messages (
        id INTEGER PRIMARY KEY AUTOINCREMENT, room TEXT, farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        sent_at INTEGER, type TEXT, text TEXT, lang TEXT))",
    "CREATE INDEX IF NOT EXISTS messages_by_room ON chat_messages (room, id)",
    "CREATE INDEX IF NOT EXISTS messages_by_author ON chat_messages (farm_id)",
    // By the authors. Older files have others in a column of the messages, which nobody reads any more.
    R"(CREATE TABLE IF NOT EXISTS chat_translations (
        message_id INTEGER REFERENCES chat_messages ON DELETE CASCADE, lang TEXT, text TEXT,
        PRIMARY KEY (message_id, lang)))",
    // Who may not write where all do. Without an end it is for good.
    R"(CREATE TABLE IF NOT EXISTS chat_silences (
        farm_id INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE, ends_at INTEGER))",
    // For whoever runs the server.
    R"(CREATE TABLE IF NOT EXISTS chat_reports (
        id INTEGER PRIMARY KEY AUTOINCREMENT, farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        sender_id INTEGER REFERENCES players ON DELETE SET NULL, sent_at INTEGER, room TEXT, type TEXT,
        messages TEXT))",

    // ---- Unions ----
    // Most columns have the names by which the client reads them. A union outlasts its creator, whose id is
    // half of its key. `name_key` is the name without its capitals; `language` belongs to the number.
    R"(CREATE TABLE IF NOT EXISTS unions (
        union_id INTEGER PRIMARY KEY AUTOINCREMENT, union_creator_id INTEGER, union_name TEXT, name_key TEXT,
        union_description TEXT, union_level INTEGER, union_type INTEGER, union_priority_language INTEGER,
        language TEXT, emblem_frame INTEGER, emblem_back INTEGER, emblem_pick INTEGER, max_members INTEGER,
        total_win_cup INTEGER DEFAULT 0))",
    // Without a score he hasn't played since he came.
    R"(CREATE TABLE IF NOT EXISTS union_members (
        farm_id INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE,
        union_id INTEGER REFERENCES unions ON DELETE CASCADE, status INTEGER, score INTEGER))",
    "CREATE INDEX IF NOT EXISTS members_by_union ON union_members (union_id)",
    R"(CREATE TABLE IF NOT EXISTS union_requests (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        union_id INTEGER REFERENCES unions ON DELETE CASCADE, life_time_date INTEGER,
        PRIMARY KEY (farm_id, union_id)))",
    R"(CREATE TABLE IF NOT EXISTS union_votes (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE, candidate_id INTEGER, union_id INTEGER,
        is_like INTEGER, PRIMARY KEY (farm_id, candidate_id, union_id),
        FOREIGN KEY (candidate_id, union_id) REFERENCES union_requests ON DELETE CASCADE))",
    R"(CREATE TABLE IF NOT EXISTS union_invitations (
        farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        union_id INTEGER REFERENCES unions ON DELETE CASCADE,
        sender_id INTEGER REFERENCES players ON DELETE CASCADE, life_time_date INTEGER,
        PRIMARY KEY (farm_id, union_id)))",
    // Who wants no invitations.
    R"(CREATE TABLE IF NOT EXISTS uninvited (
        farm_id INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE))",
    R"(CREATE TABLE IF NOT EXISTS union_improvements (
        union_id INTEGER REFERENCES unions ON DELETE CASCADE, name TEXT, points INTEGER,
        PRIMARY KEY (union_id, name)))",
    R"(CREATE TABLE IF NOT EXISTS union_contests (
        contest TEXT PRIMARY KEY, rate_key TEXT, ends_at INTEGER, is_closed INTEGER DEFAULT 0))",
    // What each has earned for his union in a contest.
    R"(CREATE TABLE IF NOT EXISTS union_scores (
        contest TEXT, union_id INTEGER REFERENCES unions ON DELETE CASCADE,
        farm_id INTEGER REFERENCES players ON DELETE CASCADE, score INTEGER,
        PRIMARY KEY (contest, union_id, farm_id)))",
    R"(CREATE TABLE IF NOT EXISTS union_prizes (
        id INTEGER PRIMARY KEY AUTOINCREMENT, farm_id INTEGER REFERENCES players ON DELETE CASCADE,
        place INTEGER, items TEXT))",
    // A union as the client reads it. The contest is the one that ends next, and of two the one that began
    // last.
    R"(CREATE TEMP VIEW told_unions AS SELECT *,
        (SELECT count(*) FROM union_members AS m WHERE m.union_id = unions.union_id) AS members_count,
        (SELECT coalesce(sum(score), 0) FROM union_members AS m WHERE m.union_id = unions.union_id)
            AS total_score,
        (SELECT coalesce(sum(score), 0) FROM union_scores AS s WHERE s.union_id = unions.union_id AND contest =
            (SELECT contest FROM union_contests WHERE NOT is_closed ORDER BY ends_at, rowid DESC LIMIT 1))
            AS contest_union_like
        FROM unions)",
};

}  // namespace

Players::Players(const std::filesystem::path& folder) : Database(folder / fileName) {
    for (const char* table : playerTables)
        run(table);
}

std::optional<Player> Players::get(std::string_view farmID) {
    for (const Json& row : run("SELECT * FROM players WHERE farm_id = ?", {farmID})) {
        Player player{row["farm_id"].asText(), row["saved_at"].asLong(), row["state"].asText()};
        if (sha256(player.state) != row["digest"].asText()) throw DamagedFile(file());
        return player;
    }
    return {};
}

void Players::put(const Player& player) {
    run("UPDATE players SET saved_at = ?, digest = ?, state = ? WHERE farm_id = ?",
        {player.savedAt, sha256(player.state), player.state, player.farmID});
}

Player Players::add(int64_t time) {
    const std::vector<Json> rows = run(R"(INSERT INTO players (farm_id)
        SELECT max(coalesce(max(seq), 0), ?) + 1 FROM sqlite_sequence WHERE name = 'players' RETURNING farm_id)",
                                       {Residents::LAST_FARM_ID});
    const Player player{rows.at(0)["farm_id"].asText(), time};
    put(player);
    return player;
}

void Players::remove(std::string_view farmID) {
    // Unions have these, too, so they don't go by themselves.
    run("DELETE FROM received WHERE whose = ?", {farmID});
    run("DELETE FROM refusals WHERE ? IN (whose, other_id)", {farmID});
    run("DELETE FROM players WHERE farm_id = ?", {farmID});
}

void Players::keepLast(std::string_view table, std::string_view farmID, int most) {
    run(fmt::format(R"(DELETE FROM {0} WHERE farm_id = ?1 AND rowid <=
                       (SELECT rowid FROM {0} WHERE farm_id = ?1 ORDER BY rowid DESC LIMIT 1 OFFSET ?2))",
                    table)
            .c_str(),
        {farmID, most});
}

void Players::tell(Notice notice) {
    const bool isTold = std::ranges::any_of(notices_, [&](const Notice& known) {
        return known.farmID == notice.farmID && known.type == notice.type;
    });
    if (!isTold) notices_.push_back(std::move(notice));
}

}  // namespace wrenholt
