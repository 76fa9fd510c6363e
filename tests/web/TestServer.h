// TestServer: a web server on this machine that answers as the test says. It keeps connections open after whole
// answers, as real ones do.
#pragma once

#include <atomic>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

class TestServer {
public:
    struct Question {
        std::string method, path, body;
        std::map<std::string, std::string> headers; // names in lower case
    };
    // Gives the whole answer, headers included; "" never answers, HangUp ends the connection instead.
    static constexpr const char* HangUp = "hang up";
    using Answer = std::function<std::string(const Question&)>;

    explicit TestServer(Answer answer);
    ~TestServer();

    std::string Address(const std::string& path) const;
    int Connections(); // that there were
    static std::string Ok(const std::string& body, const std::string& headers = {});

private:
    void Serve(int connection);
    static std::optional<Question> Read(int connection, std::string& text);
    static bool IsWhole(const std::string& answer);

    Answer answer_;
    int listener_;
    int port_ = 0;
    std::atomic<bool> ending_ = false;
    std::mutex mutex_;
    std::vector<int> connections_;
    std::vector<std::thread> threads_;
    std::thread accepting_;
};
