// Exchange: libcurl's side of one transfer. It lives on the transfer thread.
#pragma once

#include "engine/web/Transfer.h"

#include <curl/curl.h>

namespace engine {

class Exchange {
public:
    Exchange(CURLM* multi, std::shared_ptr<Transfer> transfer);
    ~Exchange();
    Exchange(const Exchange&) = delete;
    Exchange& operator=(const Exchange&) = delete;

    CURL* Handle() const { return handle_; }
    void Finish(CURLcode result);

private:
    void SetRequest();
    void SetLimits();
    void AddHeader(const std::string& line) {
        headers_ = curl_slist_append(headers_, line.c_str());
    }
    std::string Address() const;
    void Tell(); // with the transfer's lock held

    static curl_socket_t OnSocket(Exchange* self, curlsocktype, curl_sockaddr* place);
    static int OnAsking(Exchange* self, char*, char*, int, int);
    static std::size_t OnHeader(char* data, std::size_t, std::size_t size, Exchange* self);
    static std::size_t OnBody(char* data, std::size_t, std::size_t size, Exchange* self);
    static int OnProgress(Exchange* self, curl_off_t toReceive, curl_off_t received,
                          curl_off_t toSend, curl_off_t sent);

    CURLM* multi_;
    CURL* handle_;
    std::shared_ptr<Transfer> transfer_;
    curl_slist* headers_ = nullptr;
    curl_mime* form_ = nullptr;
    std::string body_;
    std::size_t headerSize_ = 0;
    bool isTooLarge_ = false;
    bool isAtHome_ = false; // the address leads to this device or the home, where it mustn't
    bool isOnce_ = false;
    bool isUnanswered_ = false; // what was sent last
};

} // namespace engine
