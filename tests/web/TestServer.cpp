/*
 * Serves HTTP on a free loopback port with plain sockets. One thread accepts connections and
 * starts another for each, which reads a question, passes it to the test's answer function and
 * sends back what that returns. Answer functions thus run outside the test's thread, possibly
 * several at once. The mutex guards the lists of connections and threads, and the destructor wakes
 * and joins every thread before it closes the sockets.
 */
#include "tests/web/TestServer.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/web/OwnServers.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

TestServer::TestServer(Answer answer)
    : answer_(std::move(answer)), listener_(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    // The port is 0 at bind, so the system picks one; getsockname then writes it into `address`.
    if (::bind(listener_, plain, size) != 0 || ::listen(listener_, 16) != 0 ||
        ::getsockname(listener_, plain, &size) != 0)
        throw std::runtime_error("the test server cannot listen");
    port_ = ntohs(address.sin_port);
    // Requests refuse loopback addresses unless they are on this list.
    engine::OwnServers::Add(Address(""));
    accepting_ = std::thread([this] {
        while (true) {
            int connection = ::accept(listener_, nullptr, nullptr);
            std::lock_guard lock(mutex_);
            // The destructor's shutdown ends a waiting accept. A connection that slips in at that
            // moment is closed here and gets no thread.
            if (connection < 0 || ending_) {
                ::close(connection);
                return;
            }
            // Stays in the list after it has been served: Connections counts it, and its
            // descriptor is closed in the destructor.
            connections_.push_back(connection);
            threads_.emplace_back([this, connection] { Serve(connection); });
        }
    });
}

// The order matters. Once the accepting thread has been joined, nobody adds to the lists, so they
// can be walked without the lock. Shutting the connections down wakes threads that wait in recv,
// and closing comes after the joins, so that no thread uses a number the system has given out
// again.
TestServer::~TestServer() {
    engine::OwnServers::Remove(Address(""));
    ending_ = true;
    ::shutdown(listener_, SHUT_RDWR);
    accepting_.join();
    for (int connection : connections_)
        ::shutdown(connection, SHUT_RDWR);
    for (std::thread& thread : threads_)
        thread.join();
    for (int connection : connections_)
        ::close(connection);
    ::close(listener_);
}

std::string TestServer::Address(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(port_) + path;
}

int TestServer::Connections() {
    std::lock_guard lock(mutex_);
    return int(connections_.size());
}

// `headers` is pasted in as it stands, so each line in it must end with "\r\n".
std::string TestServer::Ok(const std::string& body, const std::string& headers) {
    return "HTTP/1.1 200 OK\r\n" + headers + "Content-Length: " + std::to_string(body.size()) +
           "\r\n\r\n" + body;
}

// One question after the other, as real servers take them.
void TestServer::Serve(int connection) {
    // Outlives a single question, since one read may already bring the start of the next.
    std::string text;
    while (auto question = Read(connection, text)) {
        std::string answer = answer_(*question);
        if (answer == HangUp)
            break;
        if (answer.empty()) {
            char byte;
            ::recv(connection, &byte, 1, 0); // until somebody gives up
            return;
        }
        for (std::string_view left = answer; !left.empty();) {
            // send may take just a part, hence the loop. MSG_NOSIGNAL turns a client that has left
            // into an error instead of a signal that ends the process.
            ssize_t sent = ::send(connection, left.data(), left.size(), MSG_NOSIGNAL);
            if (sent <= 0)
                return;
            left.remove_prefix(sent);
        }
        // An answer to HEAD may state a length without having a body, so it isn't measured.
        if (question->method != "HEAD" && !IsWhole(answer))
            break; // its end is where the connection ends
    }
    ::shutdown(connection, SHUT_RDWR);
}

// None when the connection ends. `text` holds what has come of the next one.
std::optional<TestServer::Question> TestServer::Read(int connection, std::string& text) {
    Question question;
    std::size_t bodyStart = 0, bodySize = 0;
    char block[65536];
    while (true) {
        auto end = text.find("\r\n\r\n");
        // A bodyStart of 0 means that the headers aren't complete yet; afterwards it is at least
        // 4.
        if (bodyStart == 0 && end != std::string::npos) {
            bodyStart = end + 4;
            auto lines = engine::Split(text.substr(0, end), "\r\n");
            auto words = engine::Split(lines[0], " ");
            question.method = words.at(0);
            question.path = words.at(1);
            for (std::size_t i = 1; i < lines.size(); ++i) {
                auto colon = lines[i].find(": ");
                question.headers[engine::ToLower(lines[i].substr(0, colon))] =
                    lines[i].substr(colon + 2);
            }
            bodySize = engine::ToInt(question.headers["content-length"]);
        }
        if (bodyStart && text.size() >= bodyStart + bodySize)
            break;
        ssize_t got = ::recv(connection, block, sizeof block, 0);
        if (got <= 0)
            return std::nullopt;
        text.append(block, got);
    }
    question.body = text.substr(bodyStart, bodySize);
    // What remains belongs to the next question.
    text.erase(0, bodyStart + bodySize);
    return question;
}

// Compares the stated length with the bytes after the blank line. "Content-Length: 100" followed
// by "half" gives 4 against 100, so the connection ends and the client sees a cut answer. Without
// a stated length it is false, too.
bool TestServer::IsWhole(const std::string& answer) {
    constexpr std::string_view Name = "content-length: ";
    auto body = answer.find("\r\n\r\n") + 4;
    std::string head = engine::ToLower(answer.substr(0, body));
    auto length = head.find(Name);
    return length != head.npos &&
           answer.size() - body == std::strtoul(&head[length + Name.size()], nullptr, 10);
}
