#include "tests/web/TestServer.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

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
    if (::bind(listener_, plain, size) != 0 || ::listen(listener_, 16) != 0 ||
        ::getsockname(listener_, plain, &size) != 0)
        throw std::runtime_error("the test server cannot listen");
    port_ = ntohs(address.sin_port);
    accepting_ = std::thread([this] {
        while (true) {
            int connection = ::accept(listener_, nullptr, nullptr);
            std::lock_guard lock(mutex_);
            if (connection < 0 || ending_) {
                ::close(connection);
                return;
            }
            connections_.push_back(connection);
            threads_.emplace_back([this, connection] { Serve(connection); });
        }
    });
}

TestServer::~TestServer() {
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

std::string TestServer::Ok(const std::string& body, const std::string& headers) {
    return "HTTP/1.1 200 OK\r\n" + headers + "Content-Length: " + std::to_string(body.size()) +
           "\r\n\r\n" + body;
}

void TestServer::Serve(int connection) {
    std::string text;
    Question question;
    std::size_t bodyStart = 0, bodySize = 0;
    char block[65536];
    while (bodyStart == 0 || text.size() < bodyStart + bodySize) {
        ssize_t got = ::recv(connection, block, sizeof block, 0);
        if (got <= 0)
            return;
        text.append(block, got);
        auto end = text.find("\r\n\r\n");
        if (bodyStart || end == std::string::npos)
            continue;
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
    question.body = text.substr(bodyStart);
    std::string answer = answer_(question);
    if (answer.empty()) {
        ::recv(connection, block, sizeof block, 0); // until somebody gives up
        return;
    }
    answer.insert(answer.find("\r\n") + 2, "Connection: close\r\n"); // one question each
    for (std::string_view left = answer; !left.empty();) {
        ssize_t sent = ::send(connection, left.data(), left.size(), MSG_NOSIGNAL);
        if (sent <= 0)
            return;
        left.remove_prefix(sent);
    }
    ::shutdown(connection, SHUT_WR);
}
