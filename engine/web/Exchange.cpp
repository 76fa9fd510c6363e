/*
 * Carries out one web request with libcurl and reports on it through the shared Transfer. The
 * constructor sets up the easy handle and adds it to the multi handle; from then on libcurl calls
 * the static On... functions, which fill in status, headers, body and progress. New sockets and
 * the steps of a redirect pass a check of their own before anything is sent. The loop that owns
 * the object hands the result to Finish and then destroys it. Tell wakes whoever waits for the
 * answer.
 */
#include "engine/web/Exchange.h"

#include "engine/base/MainThread.h"
#include "engine/base/Text.h"
#include "engine/data/Encode.h"
#include "engine/web/OwnServers.h"
#include "engine/web/WebRequest.h"

namespace engine {

namespace {

constexpr std::size_t blockSize = 1 << 20;
constexpr std::size_t maxHeaderSize = 256 << 10;
constexpr long maxRedirects = 10;
constexpr long connectSeconds = 30;

// Names of files go into addresses as they are, blanks and Chinese letters included.
std::string Escaped(const std::string& address) {
    // A '%' stays as it is, so an address that is already encoded isn't encoded twice. strchr
    // would also match a zero byte, but the test for 0x20 and below has caught that before.
    std::string result;
    for (unsigned char c : address)
        if (c <= 0x20 || c >= 0x7F || std::strchr("\"<>\\^`{|}", c))
            result += UrlEncode(std::string_view(reinterpret_cast<char*>(&c), 1));
        else
            result += char(c);
    return result;
}

} // namespace

// All options are set before the handle joins the multi handle. libcurl keeps `this` for its
// callbacks, so the object must stay where it is.
Exchange::Exchange(CURLM* multi, std::shared_ptr<Transfer> transfer)
    : multi_(multi), handle_(curl_easy_init()), transfer_(std::move(transfer)) {
    SetRequest();
    SetLimits();
    curl_easy_setopt(handle_, CURLOPT_PRIVATE, transfer_.get());
    curl_easy_setopt(handle_, CURLOPT_HEADERFUNCTION, &OnHeader);
    curl_easy_setopt(handle_, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(handle_, CURLOPT_WRITEFUNCTION, &OnBody);
    curl_easy_setopt(handle_, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(handle_, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle_, CURLOPT_XFERINFOFUNCTION, &OnProgress);
    curl_easy_setopt(handle_, CURLOPT_XFERINFODATA, this);
    curl_multi_add_handle(multi_, handle_);
}

Exchange::~Exchange() {
    // The handle has to leave the multi handle before its cleanup. The form and the header list go
    // last, since the handle points to them until then.
    curl_multi_remove_handle(multi_, handle_);
    curl_easy_cleanup(handle_);
    curl_mime_free(form_);
    curl_slist_free_all(headers_);
}

void Exchange::SetRequest() {
    const Transfer& order = *transfer_;
    curl_easy_setopt(handle_, CURLOPT_URL, Escaped(order.address).c_str());
    // A file in the form goes before the body, and a body before the plain fields.
    if (order.form.HasFile()) {
        form_ = curl_mime_init(handle_);
        for (const auto& field : order.form.Fields()) {
            curl_mimepart* part = curl_mime_addpart(form_);
            curl_mime_name(part, field->name.c_str());
            if (field->isOnDisk)
                curl_mime_filedata(part, field->value.c_str());
            else
                curl_mime_data(part, field->value.data(), field->value.size());
            if (field->isFile) {
                curl_mime_filename(part, field->fileName.c_str());
                curl_mime_type(part, field->contentType.c_str());
            }
        }
        curl_easy_setopt(handle_, CURLOPT_MIMEPOST, form_);
    } else if (order.method == "POST" || !order.body.empty()) {
        // libcurl doesn't copy these bytes, so they lie in a member that lives as long as the
        // handle. The size is given separately, so a zero byte doesn't end the body.
        body_ = order.body.empty() ? order.form.UrlEncoded() : order.body;
        curl_easy_setopt(handle_, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body_.size()));
        curl_easy_setopt(handle_, CURLOPT_POSTFIELDS, body_.data());
        if (!order.contentType.empty())
            AddHeader("Content-Type: " + order.contentType);
    }
    // The library asks again by itself when a connection that it used before breaks off. Whoever may ask only once
    // gets a new one, since a used one may have ended unnoticed; OnAsking sees to the rest.
    isOnce_ = order.method != "GET" && order.method != "HEAD" && !order.mayRepeat;
    curl_easy_setopt(handle_, CURLOPT_FRESH_CONNECT, isOnce_ ? 1L : 0L);
    curl_easy_setopt(handle_, CURLOPT_PREREQFUNCTION, &OnAsking);
    curl_easy_setopt(handle_, CURLOPT_PREREQDATA, this);
    if (order.method == "HEAD")
        curl_easy_setopt(handle_, CURLOPT_NOBODY, 1L);
    else if (order.method != "GET" && order.method != "POST")
        curl_easy_setopt(handle_, CURLOPT_CUSTOMREQUEST, order.method.c_str());

    AddHeader("Expect:"); // without this, large bodies wait a second for servers that don't know it
    for (const std::string& header : order.headers)
        AddHeader(header);
    curl_easy_setopt(handle_, CURLOPT_HTTPHEADER, headers_);
}

void Exchange::SetLimits() {
    const Transfer& order = *transfer_;
    curl_easy_setopt(handle_, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle_, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle_, CURLOPT_OPENSOCKETFUNCTION, &OnSocket);
    curl_easy_setopt(handle_, CURLOPT_OPENSOCKETDATA, this);
    curl_easy_setopt(handle_, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle_, CURLOPT_MAXREDIRS, maxRedirects);
    curl_easy_setopt(handle_, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle_, CURLOPT_CONNECTTIMEOUT, connectSeconds);
    if (order.timeout > 0) {
        // libcurl takes 0 for "no limit", so 0.0004 seconds, which would be cut to 0 ms, becomes
        // 1.
        curl_easy_setopt(handle_, CURLOPT_TIMEOUT_MS, std::max(1L, long(order.timeout * 1000)));
    } else {
        // With no limit on the whole, a transfer ends only after `silence` seconds below 1 byte a
        // second; a long one may go on while it moves.
        curl_easy_setopt(handle_, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(handle_, CURLOPT_LOW_SPEED_TIME, std::max(1L, long(order.silence)));
    }
    // This catches an answer that announces its size; OnBody counts the others as they come.
    if (!order.inBlocks)
        curl_easy_setopt(handle_, CURLOPT_MAXFILESIZE_LARGE, curl_off_t(order.maxSize));
}

std::string Exchange::Address() const { // of this step of a redirect
    char* address = nullptr;
    curl_easy_getinfo(handle_, CURLINFO_EFFECTIVE_URL, &address);
    return address ? address : "";
}

// Names have been looked up by now.
curl_socket_t Exchange::OnSocket(Exchange* self, curlsocktype, curl_sockaddr* place) {
    // The place is what the name was looked up to, so a name that leads to this device is refused
    // as well. libcurl then reports that it couldn't connect, and Finish gives the reason.
    self->isAtHome_ = !OwnServers::MayAsk(self->Address(), place->addr);
    return self->isAtHome_
               ? CURL_SOCKET_BAD
               : ::socket(place->family, place->socktype | SOCK_CLOEXEC, place->protocol);
}

// Called for each attempt, and for each step of a redirect.
int Exchange::OnAsking(Exchange* self, char*, char*, int, int) {
    // OnHeader clears isUnanswered_ at each status line. So a POST may follow a redirect, which is
    // an answer, but a second try with no answer in between is aborted.
    bool isAgain = std::exchange(self->isUnanswered_, true);
    return isAgain && self->isOnce_ ? CURL_PREREQFUNC_ABORT : CURL_PREREQFUNC_OK;
}

std::size_t Exchange::OnHeader(char* data, std::size_t, std::size_t size, Exchange* self) {
    std::string_view line = Trim({data, size});
    Transfer& transfer = *self->transfer_;
    std::lock_guard lock(transfer.mutex);
    if (line.starts_with("HTTP/")) { // of each answer on the way of redirects
        self->isUnanswered_ = false;
        transfer.answeredBy = self->Address();
        transfer.answerHeaders.clear();
        transfer.statusLine = line;
        // In "HTTP/1.1 404 Not Found" the blank is at 8, so ToInt gets " 404". Without a blank the
        // start is the end of the line, and the piece is empty.
        transfer.status = ToInt(line.substr(std::min(line.find(' '), line.size())).substr(0, 4));
    } else if (auto colon = line.find(':'); colon != line.npos) {
        transfer.answerHeaders.emplace_back(line.substr(0, colon), Trim(line.substr(colon + 1)));
    }
    // The sum runs over all answers of a redirect chain. Returning anything but `size` makes
    // libcurl end the transfer.
    self->headerSize_ += size;
    return self->headerSize_ <= maxHeaderSize ? size : 0;
}

std::size_t Exchange::OnBody(char* data, std::size_t, std::size_t size, Exchange* self) {
    Transfer& transfer = *self->transfer_;
    std::lock_guard lock(transfer.mutex);
    if (transfer.inBlocks) {
        // With 1,040,000 bytes waiting, 16,384 more would pass 1,048,576: the transfer pauses, and
        // libcurl brings the same bytes again after GoOn. An empty buffer takes a piece of any
        // size, or a very large one would never get in.
        if (!transfer.data.empty() && transfer.data.size() + size > blockSize) {
            transfer.isPaused = true;
            return CURL_WRITEFUNC_PAUSE;
        }
        self->Tell();
    } else if (transfer.data.size() + size > static_cast<std::size_t>(transfer.maxSize)) {
        self->isTooLarge_ = true;
        return 0;
    }
    transfer.data.append(data, size);
    return size;
}

int Exchange::OnProgress(Exchange* self, curl_off_t toReceive, curl_off_t received,
                         curl_off_t toSend, curl_off_t sent) {
    Transfer& transfer = *self->transfer_;
    transfer.toReceive = toReceive;
    transfer.received = received;
    transfer.toSend = toSend;
    transfer.sent = sent;
    return 0;
}

void Exchange::Finish(CURLcode result) {
    // Of the callbacks only OnAsking aborts this way, when a request went unanswered, so the error
    // says that nothing came back.
    if (result == CURLE_ABORTED_BY_CALLBACK)
        result = CURLE_GOT_NOTHING;
    std::lock_guard lock(transfer_->mutex);
    transfer_->isFinished = true;
    if (isTooLarge_ || result == CURLE_FILESIZE_EXCEEDED)
        transfer_->error = "the answer is too large";
    else if (isAtHome_ && result == CURLE_COULDNT_CONNECT)
        transfer_->error = "Couldn't connect to server: it isn't in the open internet";
    else if (result != CURLE_OK) // the general text: it holds no part of the address
        transfer_->error = curl_easy_strerror(result);
    Tell();
}

void Exchange::Tell() {
    transfer_->changed.notify_all();
    // One message is enough until TakeNews clears isTold, since that look sees whatever has come
    // by then. The message shares the transfer, which may outlive this exchange.
    if (!std::exchange(transfer_->isTold, true))
        MainThread::Post([transfer = transfer_] { WebRequest::OnNews(transfer); });
}

} // namespace engine
