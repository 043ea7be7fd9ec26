// All limits of what the server keeps, sends, prints and does for others, so that they can be seen together.
// Each counts for whoever receives it or for all senders together, never for the sender alone: he can be
// many.
//
// What the client plays by, too, is a rule of the game and stands with its feature, as the worth of what a
// player mails in a day. How long a single name or key may be stands where it is read.
#pragma once

#include <chrono>
#include <cstddef>
#include <cstdint>

namespace wrenholt::limits {

// ---- What the process takes upon itself: connections, threads, queues, the log ----

// Together with the chat's guests and the server's own files they stay below 1,024, which is all that many
// systems let a program open.
constexpr size_t mostConnections = 500;
constexpr size_t mostReaders = 8;                    // threads that read what has come
constexpr size_t longestGameForm = size_t(4) << 20;  // of one who has played on for a while without a network
constexpr size_t mostRequests = 16 * longestGameForm;  // bytes of all that wait, and of answers nobody reads

constexpr int longestTurn = 20;          // milliseconds, until others have theirs
constexpr size_t mostAccounts = 10'000;  // farms of which it is known how much they have had of late

constexpr size_t mostChatGuests = 300;
constexpr size_t mostChatsOfAPlayer = 3;
constexpr size_t mostUnreadChat = size_t(64) << 20;  // bytes for all guests together
// All connections of a player together may say so much at once, and then one thing each second. Whoever is
// further ahead than that and the longest wait isn't heard.
constexpr std::chrono::seconds chatPace{1}, chatAtOnce{20}, longestChatWait{10};
// Between two notices to a player that there is news of his union.
constexpr std::chrono::seconds noticePace{3};

// All of it takes the process no more than this, whoever asks for whatever.
constexpr int mostThreads = 16;
constexpr size_t mostMemory = size_t(1) << 30;

constexpr size_t longestLogLine = 2000;
constexpr size_t longestLog = size_t(2) << 20;  // bytes at once, and then each day

constexpr int mostNewcomers = 1000;  // farms on which nobody has played for so long:
constexpr int minutesToStay = 10;
constexpr int latestNewcomers = 100;                // of them stay, though they have played less than others
constexpr size_t longestRefused = size_t(1) << 20;  // bytes of a player's commands that came too late
// Of these, taken from one request: those of some hours. More would keep others waiting, and he can still
// bring them himself.
constexpr int64_t refusedAtOnce = 5000;

// ---- What one player receives from others ----
// In a day, from all of them together. Those whom he knows come nowhere near.
constexpr int parcelsADay = 100, giftsADay = 100;
constexpr int64_t parcelValueADay = 1000;  // in diamonds
constexpr int mailHolds = 500;             // what he hasn't accepted yet
// Who waits for his answer: strangers who want to be neighbours, unions that invite him, and those who ask to
// be let into one union.
constexpr int requestsWaiting = 50, invitationsWaiting = 20, candidatesWaiting = 50;
// Whoever was turned down, or sent out of a union, has to wait so long.
constexpr int daysAfterRefusal = 7;
// In a room of the chat whoever has said most makes room, until everybody has so many of his last words.
constexpr int lastWordsOfEach = 5;
// With all of it a strange crowd adds so many bytes to what he reads when he comes.
constexpr size_t longestNews = 100'000;
// Clients write no more, and some languages are wordier.
constexpr size_t lettersOfMessage = 500, lettersOfTranslation = 750;

// ---- What a player's state and the players' file hold ----
// Many times what anybody ever has. More comes only from lists that somebody fills on purpose.
constexpr size_t longestState = size_t(4) << 20;
constexpr size_t longestRemarks = size_t(64) << 10;  // bytes of messages to him in one answer
constexpr int linesOfLedger = 1000;                  // the last changes of his diamonds
constexpr int paymentsKept = 1000;                   // the last, so that none of them counts twice
constexpr size_t receiptsUnused = 100, loginsOfAFarm = 100;
constexpr int reportsAbout = 20, reportsBy = 100;  // one player, for whoever runs the server

}  // namespace wrenholt::limits
