// TestServer: a web server on this machine that answers as the test says.
#pragma once

#include <atomic>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class TestServer {
public:
    struct Question {
        std::string method, path, body;
        std::map<std::string, std::string> headers; // names in lower case
    };
    // Gives the whole answer, headers included; "" never answers.
    using Answer = std::function<std::string(const Question&)>;

    explicit TestServer(Answer answer);
    ~TestServer();

    std::string Address(const std::string& path) const;
    static std::string Ok(const std::string& body, const std::string& headers = {});

private:
    void Serve(int connection);

    Answer answer_;
    int listener_;
    int port_ = 0;
    std::atomic<bool> ending_ = false;
    std::mutex mutex_;
    std::vector<int> connections_;
    std::vector<std::thread> threads_;
    std::thread accepting_;
};
