/*
 * Lets clients exchange SocketIO packets over WebSockets, with one thread running one io_context
 * for them. welcome() hands a connection's socket to that thread, where a Talk is made and its
 * coroutine live() shakes hands, greets, reads packets and passes events to the host. The map of
 * open talks has no lock, so emit(), dismiss() and the other functions that look up a guest have
 * to be called on that thread. Cutting a talk just closes its socket: live() then gets an error,
 * takes the guest off the map and tells the host that he left.
 */
#include "tessel/net/socket_server.h"

#include "tessel/base/log.h"
#include "tessel/data/coding.h"
#include "tessel/net/full_house.h"
#include "tessel/net/http_listener.h"
#include "tessel/net/socket_packet.h"
#include "tessel/net/web_socket.h"

namespace tessel {
namespace {

constexpr size_t longestMessage = size_t(256) << 10;
constexpr int mostAtTheDoor = 64;

}  // namespace

// The context comes first and so is destroyed last, as the guard and the talks' sockets and timers
// refer to it. The guard keeps run() from returning while there are no guests.
struct SocketServer::Talks {
    asio::io_context context{1};
    asio::executor_work_guard<Executor> stays = asio::make_work_guard(context);
    std::map<Guest, std::shared_ptr<Talk>> open;
    Guest last = 0;
};

class SocketServer::Talk : public std::enable_shared_from_this<Talk> {
    using Kind = SocketPacket::Kind;

public:
    Talk(SocketServer& server, Guest guest, HttpRequest request)
        : server_(server), guest_(guest), request_(std::move(request)) {}

    // Holds itself by self, since the map's pointer goes before the last line has run. A parting
    // packet and an exception both lead to the steps after the loop.
    Task<> live(int socket) {
        const auto self = shared_from_this();
        try {
            // The listener has read the request already, so its head is put together again for the
            // WebSocket's handshake to parse.
            std::string head = fmt::format("GET {}?{} HTTP/1.1\r\n", request_.path, request_.query);
            for (const auto& [name, value] : request_.headers)
                head += fmt::format("{}: {}\r\n", name, value);
            socket_->allowSilence(server_.pingInterval_ + server_.pingTimeout_);
            socket_->limitQueue(server_.limits_.mostUnread);
            co_await socket_->accept(socket, head + "\r\n");
            greet();
            asio::co_spawn(timer_.get_executor(), ping(), asio::detached);
            while (read(SocketPacket::read(co_await socket_->read(longestMessage)))) {
                // The host may have called rest() while it handled the packet. Taking the value
                // out makes it count once. A cut cancels this wait, which then throws and so ends
                // the loop.
                if (rest_ == Span(0)) continue;
                resting_.expires_after(std::exchange(rest_, Span(0)));
                co_await resting_.async_wait(awaited);
            }
        } catch (const std::exception&) {
            // He has left without a word, as most do.
        }
        // Set before the timers are cancelled: ping() looks at it when it wakes, and a reminder
        // whose time was already up gets no error to stop it.
        hasEnded_ = true;
        timer_.cancel();
        reminder_.cancel();
        socket_->cut();
        server_.talks_->open.erase(guest_);
        if (hasCome_ && server_.host_.left) guarded([this] { server_.host_.left(guest_); });
    }

    void write(const SocketPacket& packet) { socket_->write(packet.write()); }
    void dismiss() {
        write({Kind::disconnected});
        socket_->end();
    }
    // Leaves the map alone, so it may be called while going through it. The guest is removed when
    // live() resumes.
    void cut() {
        isCut_ = true;
        socket_->cut();
        resting_.cancel();
    }
    void rest(Span time) { rest_ = time; }
    void setName(const std::string& name) { name_ = name; }
    bool isCut() const { return isCut_; }
    // A stranger has had the longer to say who he is, the earlier he came. Of the others, whoever was here
    // first stays.
    Occupant occupant() const {
        // Guests 3 and 7 give 3 and 7 as strangers, but -3 and -7 once they have names: the sign
        // turns the order round.
        const auto number = static_cast<int64_t>(guest_);
        return {name_, name_.empty() ? number : -number};
    }
    void remind(Span time, std::function<void()> call) {
        reminder_.expires_after(time);
        reminder_.async_wait([self = shared_from_this(), call = std::move(call)](const Failure& ended) {
            if (!ended && !self->hasEnded_) guarded(call);
        });
    }
    // A cut guest counts as 0, or limitUnread() might pick him again before live() has removed
    // him.
    size_t unread() const { return isCut_ ? 0 : socket_->unsentSize(); }

private:
    void greet() {
        write({Kind::greeting, "",
               Json::object({{"sid", sid_},
                             {"upgrades", Json::array()},
                             {"pingInterval", server_.pingInterval_.count()},
                             {"pingTimeout", server_.pingTimeout_.count()},
                             {"maxPayload", longestMessage}})});
    }

    // False once the guest has taken leave.
    bool read(const SocketPacket& packet) {
        if (packet.kind == Kind::connected && !std::exchange(hasCome_, true)) {
            // Sent before the host hears of him, so that it precedes whatever the host emits from
            // came().
            write({Kind::connected, "", Json::object({{"sid", sid_}})});
            if (server_.host_.came) guarded([this] { server_.host_.came(guest_, request_); });
        }
        if (packet.kind == Kind::event && hasCome_ && server_.host_.said) {
            guarded([&] { server_.host_.said(guest_, packet.name, packet.data); });
        }
        return packet.kind != Kind::closing && packet.kind != Kind::disconnected;
    }

    Task<> ping() {
        const auto self = shared_from_this();
        Failure ended;
        for (;;) {
            timer_.expires_after(server_.pingInterval_);
            co_await timer_.async_wait(asio::redirect_error(awaited, ended));
            if (hasEnded_) co_return;
            write({Kind::ping});
        }
    }

    // What the host throws stops here. From read() it would end the guest's talk, and from a
    // timer's handler it would leave the thread's function and end the program.
    template <class Call>
    static void guarded(Call call) {
        try {
            call();
        } catch (...) {
            logException("A guest's message was not handled");
        }
    }

    SocketServer& server_;
    const Guest guest_;
    const HttpRequest request_;
    const std::string sid_ = makeGuid();
    std::shared_ptr<WebSocket> socket_ = std::make_shared<WebSocket>(server_.talks_->context);
    Timer timer_{server_.talks_->context};
    Timer resting_{server_.talks_->context};
    Timer reminder_{server_.talks_->context};
    Span rest_{0};
    std::string name_;
    bool isCut_ = false;
    bool hasCome_ = false;
    bool hasEnded_ = false;
};

SocketServer::SocketServer(Host host, SocketLimits limits, Span pingInterval, Span pingTimeout)
    : host_(std::move(host)),
      limits_(limits),
      pingInterval_(pingInterval),
      pingTimeout_(pingTimeout),
      talks_(std::make_unique<Talks>()) {
    thread_ = std::thread([this] { talks_->context.run(); });
}

// The cuts are posted, as the map belongs to the thread. With the guard gone, run() returns once
// the last coroutine is through, so left() may still be called during join(), and what it uses
// must live until then.
SocketServer::~SocketServer() {
    run([this] {
        for (const auto& [guest, talk] : talks_->open)
            talk->cut();
        talks_->stays.reset();
    });
    thread_.join();
}

void SocketServer::welcome(const HttpRequest& request, HttpConnection& connection) {
    connection.endAfterwards();
    if (atTheDoor_ >= mostAtTheDoor) return;
    atTheDoor_++;
    // The socket is taken over now and not inside the call, which runs later, when the connection
    // may be gone.
    run([this, request, socket = connection.handOver()] {
        atTheDoor_--;
        makeRoom();
        const Guest guest = ++talks_->last;
        const auto talk = talks_->open[guest] = std::make_shared<Talk>(*this, guest, request);
        asio::co_spawn(talks_->context, talk->live(socket), asio::detached);
    });
}

void SocketServer::makeRoom() {
    std::vector<Talk*> here;
    std::vector<Occupant> all;
    for (const auto& [guest, talk] : talks_->open) {
        if (talk->isCut()) continue;  // as good as gone
        here.push_back(talk.get());
        all.push_back(talk->occupant());
    }
    // The numbers are places in all, which here matches one to one. With a limit of 256, 255 may
    // stay, which leaves a place for the newcomer.
    for (const size_t number : whoHasToLeave(all, limits_.mostGuests - 1))
        here[number]->cut();
}

// As long as nobody has more than his share, all together have no more than they may.
void SocketServer::limitUnread(const Talk& talk) {
    // By default 64 MiB / 256 = 256 KiB. Up to that share the sum needn't be worked out.
    if (talk.unread() <= limits_.mostUnread / limits_.mostGuests) return;
    const auto unread = [](const auto& each) { return each.second->unread(); };
    size_t sum = 0;
    for (const auto& each : talks_->open)
        sum += unread(each);
    if (sum > limits_.mostUnread) std::ranges::max_element(talks_->open, {}, unread)->second->cut();
}

void SocketServer::run(std::function<void()> call) {
    asio::post(talks_->context, std::move(call));
}

void SocketServer::emit(Guest guest, std::string_view event, const Json& data) {
    const auto talk = talks_->open.find(guest);
    if (talk == talks_->open.end()) return;
    talk->second->write({SocketPacket::Kind::event, std::string(event), data});
    limitUnread(*talk->second);
}

void SocketServer::dismiss(Guest guest) {
    const auto talk = talks_->open.find(guest);
    if (talk != talks_->open.end()) talk->second->dismiss();
}

bool SocketServer::isReading(Guest guest) const {
    const auto talk = talks_->open.find(guest);
    return talk != talks_->open.end() && talk->second->unread() < longestMessage;
}

void SocketServer::setName(Guest guest, const std::string& name) {
    const auto talk = talks_->open.find(guest);
    if (talk != talks_->open.end()) talk->second->setName(name);
}

// Takes effect after the packet being handled, or after the next one if none is. Another call
// before that replaces the time.
void SocketServer::rest(Guest guest, std::chrono::milliseconds time) {
    const auto talk = talks_->open.find(guest);
    if (talk != talks_->open.end()) talk->second->rest(time);
}

void SocketServer::remind(Guest guest, std::chrono::milliseconds time, std::function<void()> call) {
    const auto talk = talks_->open.find(guest);
    if (talk != talks_->open.end()) talk->second->remind(time, std::move(call));
}

}  // namespace tessel
