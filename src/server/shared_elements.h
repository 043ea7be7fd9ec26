// Elements of an answer that tell what passes between players. Others change that while the player is away,
// so they are made from the tables for each answer, and are no part of his state. A feature's share adds its
// own in one function, which is declared below and named in shared_elements.cpp:
//
//     elements.push_back({"gifts_data", writeMail, {Command::ACCEPT_USER_GIFT}, bringMail});
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace wrenholt {

class XmlElement;
struct GameRequest;

struct SharedElement {
    std::string_view name;
    // Finds it empty, and Turn::current() there.
    void (*write)(XmlElement& element);
    // After these the client reads it, as after a login and a trip.
    std::vector<std::string_view> commands = {};
    // Before the commands of a request: gives the server's own manager what its rules need to know of it.
    void (*bring)() = nullptr;
};

using SharedElements = std::vector<SharedElement>;

void bringSharedElements();
// A state's element of such a name is not told: the shared one has all that it says.
bool isSharedElement(std::string_view name);
std::string sharedElementsAfter(const GameRequest& request);

// In the order of the alphabet.
void addGiftsElements(SharedElements& elements);
void addNeighboursElements(SharedElements& elements);
void addRatingsElements(SharedElements& elements);
void addUnionsElements(SharedElements& elements);

}  // namespace wrenholt
