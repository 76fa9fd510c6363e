/*
 * Runs a small HTTP proxy on the loopback address for the web pages. Gate opens the listening
 * socket and a thread that accepts connections; each accepted one gets a detached thread, which
 * reads the request's head, lets Road connect to the named server and has Carrier copy bytes both
 * ways until one side ends. Plain requests and their answers get rewritten heads, while CONNECT
 * tunnels pass untouched. The threads share two atomics: ending, which their waits check, and
 * roads, which counts the connections being served.
 */
#include "engine/browser/PageGate.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/web/OwnServers.h"

#include <curl/curl.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <thread>

namespace engine {

namespace {

constexpr std::size_t maxHead = 64 << 10;
constexpr int maxRoads = 256; // at the same time
constexpr int looksUp = 200;  // milliseconds, to see whether the program ends
constexpr long connectSeconds = 30;

std::atomic<bool> ending = false;
std::atomic<int> roads = 0;

// True also when the socket has failed or closed, since poll reports that too; the send or recv
// that follows then finds out. False means that the program ends.
bool WaitFor(int socket, short what) {
    pollfd wait{socket, what, 0};
    while (!ending)
        if (poll(&wait, 1, looksUp) > 0)
            return true;
    return false;
}

bool SendAll(int socket, std::string_view bytes) {
    while (!bytes.empty()) {
        if (!WaitFor(socket, POLLOUT))
            return false;
        // MSG_NOSIGNAL turns a closed peer into an error instead of a SIGPIPE. MSG_DONTWAIT takes
        // what fits now: of 10 bytes perhaps 4, and the loop waits again for the other 6.
        ssize_t sent = send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
        if (sent < 0 && errno != EAGAIN && errno != EINTR)
            return false;
        bytes.remove_prefix(std::size_t(std::max<ssize_t>(sent, 0)));
    }
    return true;
}

// What came, up to the end of the request's head and maybe more.
std::string ReadHead(int socket) {
    std::string head;
    char block[4096];
    while (head.find("\r\n\r\n") == head.npos) {
        ssize_t count = WaitFor(socket, POLLIN) ? recv(socket, block, sizeof block, 0) : 0;
        if (count <= 0 || head.size() > maxHead)
            return {};
        head.append(block, std::size_t(count));
    }
    return head;
}

// A head of either side, with its own first line. A connection serves one request only, since the next may be for
// another server; so both sides hear that it closes.
std::string Closing(const std::string& firstLine, std::string_view lines) {
    std::string result = firstLine + "\r\n";
    // Callers pass lines starting with the line break after the first line, so this search finds
    // the first header too. An upgrade keeps its Connection header, because that header announces
    // the upgrade to the other side.
    bool isUpgrade = ToLower(lines).contains("\r\nupgrade:");
    for (const std::string& line : Split(lines, "\r\n")) {
        std::string name = ToLower(line.substr(0, line.find(':')));
        if (!line.empty() && !name.starts_with("proxy-") && (isUpgrade || name != "connection"))
            result += line + "\r\n";
    }
    return result + (isUpgrade ? "\r\n" : "Connection: close\r\n\r\n");
}

// Up to the end of either side.
class Carrier {
public:
    Carrier(int page, int server, bool isTunnel) : ends_{page, server}, isHeadDone_(isTunnel) {}

    void Run() {
        pollfd waits[] = {{ends_[0], POLLIN, 0}, {ends_[1], POLLIN, 0}};
        while (!ending)
            if (poll(waits, 2, looksUp) > 0)
                for (int from : {0, 1})
                    if (waits[from].revents && !Carry(from))
                        return;
    }

private:
    // from is 0 for the page and 1 for the server. False ends the whole connection: at the end of
    // a stream or on a receive error, bytes is empty. While SendAll waits for a slow side, nothing
    // more is read.
    bool Carry(int from) {
        ssize_t count = recv(ends_[from], block_.data(), block_.size(), MSG_DONTWAIT);
        if (count < 0 && (errno == EAGAIN || errno == EINTR))
            return true;
        std::string_view bytes(block_.data(), std::size_t(std::max<ssize_t>(count, 0)));
        if (from == 1 && !isHeadDone_)
            return !bytes.empty() && CarryHead(bytes);
        return !bytes.empty() && SendAll(ends_[1 - from], bytes);
    }

    bool CarryHead(std::string_view bytes) {
        head_ += bytes;
        std::size_t line = head_.find("\r\n"), end = head_.find("\r\n\r\n");
        if (end == head_.npos)
            return head_.size() <= maxHead;
        isHeadDone_ = true;
        return SendAll(ends_[0], Closing(head_.substr(0, line),
                                         std::string_view(head_).substr(line, end - line)) +
                                     head_.substr(end + 4));
    }

    int ends_[2];
    bool isHeadDone_; // of the server's answer
    std::string head_;
    std::string block_ = std::string(64 << 10, 0);
};

// A connection to the server of an address, or what to tell the page instead.
class Road {
public:
    // The constructor does all the connecting and blocks meanwhile. CONNECT_ONLY makes curl stop
    // once the connection stands, so that Serve can use the bare socket.
    Road(const std::string& server, bool isTunnel) : server_("http://" + server) {
        curl_easy_setopt(handle_, CURLOPT_URL, server_.c_str());
        curl_easy_setopt(handle_, CURLOPT_CONNECT_ONLY, 1L);
        curl_easy_setopt(handle_, CURLOPT_HTTPPROXYTUNNEL, 1L);
        const char* proxy = std::getenv("https_proxy");
        if (proxy && isTunnel)
            curl_easy_setopt(handle_, CURLOPT_PROXY, proxy);
        curl_easy_setopt(handle_, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle_, CURLOPT_CONNECTTIMEOUT, connectSeconds);
        curl_easy_setopt(handle_, CURLOPT_OPENSOCKETFUNCTION, &OnSocket);
        curl_easy_setopt(handle_, CURLOPT_OPENSOCKETDATA, this);
        // curl calls OnProgress only with progress switched on; a nonzero answer from it aborts
        // the connecting when the program ends.
        curl_easy_setopt(handle_, CURLOPT_NOPROGRESS, 0L);
        curl_easy_setopt(handle_, CURLOPT_XFERINFOFUNCTION, &OnProgress);
        if (curl_easy_perform(handle_) == CURLE_OK)
            curl_easy_getinfo(handle_, CURLINFO_ACTIVESOCKET, &socket_);
    }
    Road(const Road&) = delete;
    // The socket belongs to the handle and closes with it, so a Road must outlive the Carrier that
    // uses it.
    ~Road() { curl_easy_cleanup(handle_); }

    int Socket() const { return int(socket_); } // -1: none
    std::string Refusal() const {
        return isAtHome_
                   ? "HTTP/1.1 403 Forbidden\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"
                   : "HTTP/1.1 502 Bad Gateway\r\nContent-Length: 0\r\n"
                     "Connection: close\r\n\r\n";
    }

private:
    // curl calls this after the name lookup, for each address it tries, so the check sees the
    // address about to be connected to and not just a name. CURL_SOCKET_BAD makes that try fail.
    static curl_socket_t OnSocket(Road* self, curlsocktype, curl_sockaddr* place) {
        self->isAtHome_ = !OwnServers::MayAsk(self->server_, place->addr);
        return self->isAtHome_
                   ? CURL_SOCKET_BAD
                   : ::socket(place->family, place->socktype | SOCK_CLOEXEC, place->protocol);
    }
    static int OnProgress(void*, curl_off_t, curl_off_t, curl_off_t, curl_off_t) { return ending; }

    std::string server_;
    CURL* handle_ = curl_easy_init();
    curl_socket_t socket_ = CURL_SOCKET_BAD;
    bool isAtHome_ = false;
};

void Serve(int page) {
    std::string request = ReadHead(page);
    std::size_t line = request.find("\r\n"), end = request.find("\r\n\r\n");
    auto words = Split(std::string_view(request).substr(0, std::min(line, request.size())), " ");
    if (words.size() != 3)
        return;
    bool isTunnel = words[0] == "CONNECT";
    constexpr std::string_view scheme = "http://";
    if (!isTunnel && !words[1].starts_with(scheme))
        return;
    std::string_view place = std::string_view(words[1]).substr(isTunnel ? 0 : scheme.size());
    // For the place host/a?b the server is host and the path /a?b; for host?b the path is ?b and
    // gets its slash below. A tunnel's host:443 stays whole.
    std::string_view server = place.substr(0, place.find_first_of("/?"));
    Road road(std::string(server), isTunnel);
    if (road.Socket() < 0) {
        SendAll(page, road.Refusal());
        return;
    }
    // The server itself expects the path alone.
    std::string_view path = place.substr(server.size());
    std::string first =
        words[0] + " " + (path.starts_with('/') ? "" : "/") + std::string(path) + " " + words[2];
    bool goesOn = isTunnel
                      ? SendAll(page, "HTTP/1.1 200 OK\r\n\r\n")
                      : SendAll(road.Socket(),
                                Closing(first, std::string_view(request).substr(line, end - line)));
    // ReadHead may have read past the head; those bytes, such as the start of a body, go first to
    // keep the order.
    if (goesOn && SendAll(road.Socket(), std::string_view(request).substr(end + 4)))
        Carrier(page, road.Socket(), isTunnel).Run();
}

void Listen(int door) {
    while (WaitFor(door, POLLIN)) {
        int page = accept4(door, nullptr, nullptr, SOCK_CLOEXEC);
        if (page < 0)
            continue;
        if (roads >= maxRoads) {
            close(page);
            continue;
        }
        // Counted before the thread starts, so that Gate's destructor can't miss one that hasn't
        // run yet. The count drops last, after the socket is closed.
        ++roads;
        std::thread([page] {
            Serve(page);
            close(page);
            --roads;
        }).detach();
    }
}

struct Gate {
    Gate() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        door = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof place;
        auto* name = reinterpret_cast<sockaddr*>(&place);
        // The port in place is 0, so the system picks a free one, and getsockname reads it back
        // for the address.
        if (bind(door, name, size) != 0 || listen(door, 64) != 0 ||
            getsockname(door, name, &size) != 0) {
            Log::Error(std::string("web pages have no way to the network: ") + strerror(errno));
            return;
        }
        address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port));
        thread = std::thread(&Listen, door);
    }
    // The listener is joined first, since it alone adds to roads; after that the count can only
    // fall.
    ~Gate() {
        ending = true;
        if (thread.joinable())
            thread.join();
        while (roads > 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        close(door);
    }

    int door;
    std::string address;
    std::thread thread;
};

} // namespace

// The static Gate is made once, even with several callers at a time; after a failure the address
// stays empty and opening isn't tried again.
const std::string& PageGate::Address() {
    static Gate gate;
    return gate.address;
}

} // namespace engine
