// Transfer: what the main thread and the transfer thread share of one web request.
#pragma once

#include "engine/web/WebForm.h"

#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

namespace engine {

struct Transfer {
    // What to do; nobody changes it once the transfer has started.
    std::string method, address, body, contentType;
    WebForm form;
    std::vector<std::string> headers;
    float timeout = 0, silence = 0;
    long long maxSize = 0;
    bool mayRepeat = false;
    bool inBlocks = false; // the main thread takes the body away while it comes

    std::atomic<long long> received = 0, toReceive = 0, sent = 0, toSend = 0;

    std::mutex mutex; // guards the rest
    std::condition_variable changed;
    int status = 0;
    std::string statusLine;
    std::string answeredBy; // the address at the end of redirects
    std::vector<std::pair<std::string, std::string>> answerHeaders;
    std::string data;
    bool isTold = false;   // the main thread will look soon
    bool isPaused = false; // until the main thread has taken the data
    bool isFinished = false;
    std::string error; // why there is no whole answer
};

// The one thread that runs all transfers. It calls WebRequest::OnNews on the main thread.
class TransferThread {
public:
    static void Start(const std::shared_ptr<Transfer>& transfer);
    static void Stop(const std::shared_ptr<Transfer>& transfer);
    static void GoOn(const std::shared_ptr<Transfer>& transfer); // after a pause

private:
    struct Loop;
    static Loop& TheLoop();
};

} // namespace engine
