/*
 * Starts the test program a second time as the server and stands between it and the client as a
 * proxy. Each request that reaches the proxy goes to carry(), which decides by the weather whether
 * to drop it, pass it on or spoil the exchange. ask() makes the real transfer with libcurl.
 * start() sets server_, first from the constructor and again after each kill, and ask() uses it
 * both as the target and to find the address that it must replace in answers.
 */
#include "bad_network.h"

#include <curl/curl.h>
#include <thread>

namespace wrenholt {

using namespace tessel;

namespace {

const HttpAnswer nothing = HttpAnswer::bytes("");
constexpr long longestAnswer = 60;  // in seconds. No client waits longer

}  // namespace

// proxy_ is the last member, so program_ and server_ exist before a request can come in. start()
// has to wait for the constructor's body because it passes on host(), which asks proxy_ for its
// address.
BadNetwork::BadNetwork(std::filesystem::path data, unsigned seed)
    : data_(std::move(data)),
      random_(seed),
      proxy_([this](const HttpRequest& request) { return carry(request); }) {
    start();
}

std::string BadNetwork::host() const {
    const std::string address = proxy_.address("");
    return address.substr(address.find("//") + 2);
}

void BadNetwork::start() {
    // The program runs its own executable, and main() takes these arguments by place: with six in
    // all, the folder is arguments[3] and the known name arguments[5]. A changed order here needs
    // the same change there.
    program_.emplace(
        std::vector<std::string>{"/proc/self/exe", "--serve", "--data", data_, "--known-as", host()});
    server_ = program_->read();
}

HttpAnswer BadNetwork::ask(const HttpRequest& request) const {
    std::string body;
    CURL* call = curl_easy_init();
    // An empty Expect header keeps libcurl from sending "Expect: 100-continue" with larger bodies
    // and waiting for a reply to it.
    curl_slist* headers = curl_slist_append(nullptr, "Expect:");
    for (const char* name : {"Client-Time", "As-It-Stands"})
        headers = curl_slist_append(headers, fmt::format("{}: {}", name, request.header(name)).c_str());
    const std::string address = "http://" + server_ + request.path + "?" + request.query;
    curl_easy_setopt(call, CURLOPT_URL, address.c_str());
    // Without this libcurl may use signals for its timeouts, which does not go well with several
    // threads.
    curl_easy_setopt(call, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(call, CURLOPT_TIMEOUT, longestAnswer);
    curl_easy_setopt(call, CURLOPT_HTTPHEADER, headers);
    if (request.method == "POST") {
        // The size is given because the body may contain zero bytes. libcurl does not copy
        // POSTFIELDS, so the request must outlive the transfer.
        curl_easy_setopt(call, CURLOPT_POSTFIELDSIZE, static_cast<long>(request.body.size()));
        curl_easy_setopt(call, CURLOPT_POSTFIELDS, request.body.data());
    }
    curl_easy_setopt(call, CURLOPT_WRITEDATA, &body);
    curl_easy_setopt(
        call, CURLOPT_WRITEFUNCTION, +[](char* data, size_t one, size_t size, void* body) {
            static_cast<std::string*>(body)->append(data, size);
            // libcurl breaks off the transfer if this returns another number than the bytes it
            // handed over.
            return one * size;
        });
    const bool isAnswered = curl_easy_perform(call) == CURLE_OK;
    long status = 0;
    curl_easy_getinfo(call, CURLINFO_RESPONSE_CODE, &status);
    curl_slist_free_all(headers);
    curl_easy_cleanup(call);
    // The server sends its clients straight to itself.
    for (size_t place = body.find(server_); place != body.npos; place = body.find(server_, place))
        body.replace(place, server_.size(), host());
    return isAnswered ? HttpAnswer(static_cast<int>(status), body) : nothing;
}

HttpAnswer BadNetwork::carry(const HttpRequest& request) {
    if (weather == down) return nothing;
    if (weather == fine || request.method != "POST") return ask(request);
    // Of ten draws, 0 and 1 lose the request before the server sees it, while 2 lets the server
    // act and loses only the answer, so a client that repeats it sends something already done. 3
    // cuts the answer short, 4 kills the server, and 5 to 9 delay the answer by 0 to 19
    // thousandths.
    switch (random_() % 10) {
        case 0:
        case 1:
            return nothing;
        case 2:
            ask(request);
            return nothing;
        case 3:
            return ask(request).cutShort();
        case 4: {
            // The kill comes 0 to 2999 microseconds after the thread starts, so it can fall
            // before, during or after the server's work on the request.
            std::thread killer([this, wait = random_() % 3000] {
                std::this_thread::sleep_for(std::chrono::microseconds(wait));
                program_->signal(SIGKILL);
            });
            const HttpAnswer answer = ask(request);
            // The thread uses program_, which start() replaces. Without the join first, the signal
            // could hit the new server.
            killer.join();
            start();
            return answer;
        }
        default:
            return ask(request).after(random_() % 20 * 0.001);
    }
}

}  // namespace wrenholt
