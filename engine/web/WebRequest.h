// WebRequest: one question to a web server. Everything here happens on the main thread; the
// transfer itself runs beside the frames.
//
//   auto request = WebRequest::Post(address, WebForm().Add("mobile", phone));
//   request->timeout = 15;
//   co_await request->Send();                      // in a routine, or
//   request->Send({this, &LoginProxy::OnCode});    // void OnCode(Shared<WebRequest> request)
//   if (request->Succeeded())
//       Show(request->Body());
#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Routine.h"
#include "engine/web/WebForm.h"

namespace engine {

struct Transfer;

// Takes an answer piece by piece instead of in one body, as large files need.
class WebReceiver : public Record {
public:
    virtual void OnLength(long long length) = 0; // -1 when the server doesn't tell
    // Blocks of up to 1 MiB. False ends the request as failed.
    virtual bool OnData(std::string_view block) = 0;
    virtual void OnComplete() = 0; // only after a whole answer
};

class WebRequest : public Record {
public:
    static constexpr long long LongestText = 16 << 20; // a maxSize for what is read as a whole

    static Shared<WebRequest> Get(std::string address);
    static Shared<WebRequest> Post(std::string address, WebForm form);
    static Shared<WebRequest> Make(std::string method, std::string address, std::string body = {},
                                   std::string contentType = {});
    WebRequest();
    ~WebRequest() override;

    // To be set before sending.
    float timeout = 0;             // seconds for the whole transfer; 0 waits while data comes
    float silence = 60;            // and then ends after so many seconds without any
    long long maxSize = 256 << 20; // of the body, unless a receiver takes it
    Shared<WebReceiver> receiver;
    bool mayRepeat = false; // a POST that does no harm if it arrives twice: it shares connections
    void SetHeader(std::string_view name, std::string_view value);

    // `done` is called once, whatever the outcome, unless its receiver is gone or it was aborted.
    Wait Send(const Callback<Shared<WebRequest>>& done = {});
    void SendAndWait(); // holds the frame until the answer is there: give it a short timeout
    void Abort();       // a routine that waits goes on

    static bool IsAnyUnderWay(); // tests wait for the answers that nobody shows
    bool IsDone() const { return isDone_; }
    // The whole answer is there, with a status from 200 to 299.
    bool Succeeded() const { return isDone_ && error_.empty(); }
    const std::string& Error() const { return error_; } // "HTTP/1.1 404 Not Found"
    int Status() const;                                 // 0 before there is an answer
    std::string Header(std::string_view name) const;
    const std::string& Body() const { return body_; }
    std::string TakeBody() { return std::move(body_); } // a long one; there is none afterwards
    const std::string& Address() const;

    long long ReceivedBytes() const;
    float Progress() const; // 0 to 1, of receiving
    float UploadProgress() const;

private:
    friend class Exchange;
    static void OnNews(const std::shared_ptr<Transfer>& transfer);
    void TakeNews();
    void Finish(std::string error);

    std::shared_ptr<Transfer> transfer_;
    Callback<Shared<WebRequest>> callback_;
    std::string body_;
    std::string error_;
    bool isSent_ = false;
    bool hasLength_ = false;
    bool isDone_ = false;
};

} // namespace engine
