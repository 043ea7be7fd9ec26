/*
 * Fills the server lists and switches, either from JSON or from a single host. update() can run
 * repeatedly, each time laying a newer file over what is there. The two host methods instead
 * derive every server address from one base.
 */
#include "core/config/loader_params.h"

#include "tessel/base/enums.h"

namespace wrenholt {

using tessel::Json;

namespace {

void readText(const Json& text, std::string& into) {
    if (text.isText() || text.isNumber()) into = text.asText();
}

std::vector<std::string> texts(const Json& list) {
    std::vector<std::string> result;
    for (const Json& text : list)
        if (text.isText() && !text.asText().empty()) result.push_back(text.asText());
    return result;
}

// A file that only forgets to speak of encryption must not switch it off.
bool forbids(const Json& flag) {
    // Both false and the text "FALSE" forbid it; a number such as 0 does not.
    return (flag.isBool() || flag.isText()) && tessel::equalIgnoringCase(flag.asText(), "false");
}

// Where the other servers are spoken to with encryption, so is the chat's.
std::vector<std::string> chatAddresses(const Json& list, bool isEncrypted) {
    std::vector<std::string> addresses = texts(list);
    for (std::string& address : addresses)
        if (isEncrypted && address.starts_with("ws:")) address.insert(2, "s");
    return addresses;
}

}  // namespace

void LoaderParams::update(const Json& data) {
    // Set anew by each call, so a file without the flag brings back "https:". It has to precede
    // the chat servers, which read the result.
    httpProtocol = forbids(data["https"]) ? "http:" : "https:";
    saveDataConfigToLocalStore = data["save_data_config_to_local_store"].asBool();
    readText(data["activeabtestkey"], activeABTestKey);
    readText(data["app_id"], appID);
    readText(data["top_url"], topAddress_);
    gameServers.update(texts(data["game_servers"]));
    chatServers.update(chatAddresses(data["chat_servers"], httpProtocol == "https:"));
    staticServers.update(texts(data["static_servers"]));
    configServers.update(texts(data["config_servers"]));
    authServers.update(texts(data["auth_servers"]));
}

void LoaderParams::useOwnServer(std::string_view host) {
    const std::string base = fmt::format("//{}/", host);
    estateServer_ = host;
    httpProtocol = "http:";
    topAddress_ = base;
    configServers.update({base});
    gameServers.update({base});
    authServers.update({base + "auth/"});
    staticServers.update({base + "assets/"});
    chatServers.update({fmt::format("ws:{}socket.io/?EIO=4&transport=websocket", base)});
}

void LoaderParams::visitServer(std::string_view host) {
    useOwnServer(host);
    isVisitor_ = true;
}

}  // namespace wrenholt
