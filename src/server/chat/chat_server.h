// The chat: rooms in which players write to each other, over the same port as everything else. It speaks
// socket.io; every event has one JSON object.
//
// From a client:
//
//     joinServer               userId, userFirstName*, userLastName*, userPhotoUrl*, userLevel,
//                              userUnionCreatorId, userUnionId, userUnionName*, rooms, historyTimestamp,
//                              gamePlatform, chatKey: LoginInfo::chatKey(). Without it nobody is let in
//     joinRoom, leaveRoom      room
//     messageSendToServer      room, message, messageType, lang
//     translationSendToServer  messageId, room, lang, translation
//
// To a client:
//
//     joinedTheServer
//     meJoinRoom               room, usersOnline, usersInRoom, data*: the messages so far, oldest first
//     youJoinRoom, youLeftRoom room, userId
//     messageSendFromServer    room, data*: a message. Its author gets it too
//     sendTranslationToUsers   room, messageId, lang, translation
//     serviceMessageFromServer data*: serviceMessageType, serviceJson, date
//
// What has a * is base64, of a text or of JSON. A message has messageId, messageType, date, userId,
// userFirstName*, userLastName*, userPhotoUrl*, userLevel, userUnionCreatorId, userUnionId, userUnionName*,
// message, lang and translations.
//
// A room is a language with a room type behind it ("InternationalMain"), or a union: the farm id of its
// creator, "_" and its id.
#pragma once
