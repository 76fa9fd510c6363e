/*
 * Is the main thread's side of a web request. Send copies the options into the Transfer, enters
 * the request in UnderWay and starts it; each message from the transfer thread then comes through
 * OnNews to TakeNews. That takes the news out under the lock and, without it, feeds the receiver
 * or keeps the body. Finish ends every request, whether it is whole, failed or aborted, and calls
 * the callback. SendAndWait goes the same way but waits for the news itself.
 */
#include "engine/web/WebRequest.h"

#include "engine/base/Create.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Text.h"
#include "engine/web/Transfer.h"

#include <unordered_map>

namespace engine {

namespace {

// Requests under way live on when everybody else has let go of them.
PerWorld<std::unordered_map<const Transfer*, Shared<WebRequest>>>& UnderWay() {
    static PerWorld<std::unordered_map<const Transfer*, Shared<WebRequest>>> requests;
    return requests;
}

float Share(long long part, long long whole) { return whole > 0 ? float(part) / float(whole) : 0; }

} // namespace

Shared<WebRequest> WebRequest::Get(std::string address) { return Make("GET", std::move(address)); }

Shared<WebRequest> WebRequest::Post(std::string address, WebForm form) {
    auto request = Make("POST", std::move(address));
    request->transfer_->form = std::move(form);
    return request;
}

Shared<WebRequest> WebRequest::Make(std::string method, std::string address, std::string body,
                                    std::string contentType) {
    auto request = Create<WebRequest>();
    auto& transfer = *request->transfer_;
    transfer.method = std::move(method);
    transfer.address = std::move(address);
    transfer.body = std::move(body);
    transfer.contentType = std::move(contentType);
    return request;
}

WebRequest::WebRequest() : transfer_(std::make_shared<Transfer>()) {}

WebRequest::~WebRequest() {
    if (isSent_ && !isDone_)
        TransferThread::Stop(transfer_);
}

void WebRequest::SetHeader(std::string_view name, std::string_view value) {
    // A line break would begin another header, and a colon in the name would move the border
    // between name and value.
    if (name.find_first_of("\r\n:") != name.npos || value.find_first_of("\r\n") != value.npos)
        throw engine::Error("a web request's header must be one line");
    transfer_->headers.push_back(std::string(name) + ": " + std::string(value));
}

bool WebRequest::IsAnyUnderWay() { return !UnderWay()->empty(); }

Wait WebRequest::Send(const Callback<Shared<WebRequest>>& done) {
    if (std::exchange(isSent_, true))
        throw engine::Error("a web request is sent only once");
    callback_ = done;
    transfer_->timeout = timeout;
    transfer_->silence = silence;
    transfer_->maxSize = maxSize;
    transfer_->mayRepeat = mayRepeat;
    // The receiver must be set before Send, as this decides whether the body comes in blocks.
    transfer_->inBlocks = bool(receiver);
    Shared<WebRequest> self(this);
    // The entry comes before the start, because OnNews finds the request only through it.
    UnderWay()->emplace(transfer_.get(), self);
    TransferThread::Start(transfer_);
    return Until([self] { return self->IsDone(); });
}

void WebRequest::SendAndWait() {
    Send();
    while (!isDone_) {
        std::unique_lock lock(transfer_->mutex);
        transfer_->changed.wait(lock, [&] { return transfer_->isTold; });
        // TakeNews locks the same mutex, so it must be free by then. The caller has to hold the
        // request, since Finish drops the entry in UnderWay while this loop still reads isDone_.
        lock.unlock();
        TakeNews();
    }
}

void WebRequest::Abort() {
    if (!isSent_ || isDone_)
        return;
    TransferThread::Stop(transfer_);
    callback_ = nullptr;
    Finish("aborted");
}

void WebRequest::OnNews(const std::shared_ptr<Transfer>& transfer) {
    auto found = UnderWay()->find(transfer.get());
    // Nothing is found for a WebFile's transfer or a request that is already done. The copy keeps
    // the request alive while Finish erases its entry.
    if (found != UnderWay()->end())
        Shared<WebRequest>(found->second)->TakeNews();
}

void WebRequest::TakeNews() {
    std::unique_lock lock(transfer_->mutex);
    bool isFinished = transfer_->isFinished;
    bool wasPaused = std::exchange(transfer_->isPaused, false);
    std::string error = transfer_->error;
    std::string data;
    // Without a receiver the data stays in the transfer until the end and is taken in one piece.
    if (receiver || isFinished)
        data = std::exchange(transfer_->data, {});
    if (isFinished && error.empty() && (transfer_->status < 200 || transfer_->status > 299))
        error = transfer_->statusLine;
    // This goes by the transfer's own error: a 404 whose body came in full is whole, so the
    // receiver gets OnComplete, though the request ends with the status line as its error.
    bool isWhole = isFinished && transfer_->error.empty();
    // Cleared under the same lock that the news was read with, so whatever comes later sends a new
    // message. The lock is then released because a receiver may call Status or Header, which take
    // it too.
    transfer_->isTold = false;
    lock.unlock();

    if (receiver) {
        // The length is told once, before the first data, or before OnComplete when the body is
        // empty.
        if ((isWhole || !data.empty()) && !std::exchange(hasLength_, true)) {
            std::string length = Header("Content-Length");
            receiver->OnLength(ToLong(length, -1));
        }
        // isDone_ is asked again after each call, since the receiver may have aborted the request
        // in it.
        if (!isDone_ && !data.empty() && !receiver->OnData(data)) {
            TransferThread::Stop(transfer_);
            return Finish("the receiver ended the transfer");
        }
        if (!isDone_ && isWhole)
            receiver->OnComplete();
    } else {
        body_ = std::move(data);
    }
    if (isDone_) // the receiver has aborted it
        return;
    // A paused transfer goes on only after the receiver has dealt with the last block, so data
    // can't pile up.
    if (isFinished)
        Finish(std::move(error));
    else if (wasPaused)
        TransferThread::GoOn(transfer_);
}

void WebRequest::Finish(std::string error) {
    // The entry in UnderWay may be the last hold on this request, so `self` keeps it until the
    // callback returns. The result is set first, for the callback to read.
    Shared<WebRequest> self(this);
    isDone_ = true;
    error_ = std::move(error);
    UnderWay()->erase(transfer_.get());
    std::exchange(callback_, nullptr)(self); // it may hold this request itself
}

int WebRequest::Status() const {
    std::lock_guard lock(transfer_->mutex);
    return transfer_->status;
}

std::string WebRequest::Header(std::string_view name) const {
    std::lock_guard lock(transfer_->mutex);
    for (const auto& [key, value] : transfer_->answerHeaders)
        if (ToLower(key) == ToLower(name))
            return value;
    return {};
}

const std::string& WebRequest::Address() const { return transfer_->address; }
long long WebRequest::ReceivedBytes() const { return transfer_->received; }

float WebRequest::Progress() const {
    // 300 of 1200 bytes give 0.25. With an unknown size it stays 0 until success makes it 1.
    return Succeeded() ? 1 : Share(transfer_->received, transfer_->toReceive);
}

float WebRequest::UploadProgress() const {
    return Succeeded() ? 1 : Share(transfer_->sent, transfer_->toSend);
}

} // namespace engine
