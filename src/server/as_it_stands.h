// With a login or a save the server also deals what is due: the day's chests, ships, campaigns. A client that
// compares its state with the server's can't know of that yet, so it asks for the state as it stands, at the
// last command. What is due then comes with the next request.
//
// It is for plays: where people play, nobody can put off what the server deals.
#pragma once

namespace tessel {
struct HttpRequest;
class Trackable;
}  // namespace tessel

namespace wrenholt {

// Every web request asks so, while the owner lives.
void askAsItStands(const tessel::Trackable& owner);

bool asksAsItStands(const tessel::HttpRequest& request);

}  // namespace wrenholt
