/*
 * Reads a file from a web server block by block. Ask starts a request at place_, Take waits for
 * the next block, and Read copies out of it and asks anew when the connection breaks. place_ is
 * the reader's position in the file, used_ how much of the block is spent, and skip_ how many
 * coming bytes to throw away. Seek stays within the block or the running request if it can;
 * otherwise it drops the request, and the next Read makes a new one.
 */
#include "engine/web/WebFile.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/web/Transfer.h"

#include <chrono>
#include <cstring>

namespace engine {

static constexpr float Silence = 15;             // seconds until a server counts as gone
static constexpr long long ShortWay = 512 << 10; // bytes that are read faster than asked for anew

WebFile::WebFile(std::string address, std::function<bool()> isStopped)
    : address_(std::move(address)), isStopped_(std::move(isStopped)) {}

WebFile::~WebFile() { Drop(); }

void WebFile::Drop() {
    if (auto transfer = std::exchange(transfer_, nullptr))
        TransferThread::Stop(transfer);
    block_.clear();
    used_ = 0;
}

void WebFile::Ask() {
    Drop();
    transfer_ = std::make_shared<Transfer>();
    transfer_->method = "GET";
    transfer_->address = address_;
    transfer_->silence = Silence;
    transfer_->inBlocks = true;
    if (place_ > 0)
        transfer_->headers.push_back("Range: bytes=" + ToText(place_) + "-");
    status_ = 0;
    hasMoved_ = false;
    TransferThread::Start(transfer_);
}

static long long SizeIn(const Transfer& answer) {
    // From "bytes 1000-4999/5000" it takes the 5000 after the slash. The Content-Length of a 206
    // would be that of the part only.
    for (const auto& [name, value] : answer.answerHeaders)
        if (answer.status == 206 && ToLower(name) == "content-range")
            return ToLong(value.substr(value.find('/') + 1), -1);
        else if (answer.status == 200 && ToLower(name) == "content-length")
            return ToLong(value, -1);
    return -1;
}

bool WebFile::Take() {
    std::unique_lock lock(transfer_->mutex);
    while (transfer_->data.empty() && !transfer_->isFinished) {
        if (isStopped_())
            return false;
        // Waiting in short steps lets isStopped_ be asked even while nothing comes.
        transfer_->changed.wait_for(lock, std::chrono::milliseconds(50));
    }
    block_ = std::exchange(transfer_->data, {});
    used_ = 0;
    hasFailed_ = !transfer_->error.empty() || transfer_->status < 200 || transfer_->status > 299;
    if (status_ == 0) {
        status_ = transfer_->status;
        // A size once known stays when a later answer tells none.
        size_ = std::max(size_, SizeIn(*transfer_));
        // 200: the server gives no parts but all of it, so what lies before is passed over.
        skip_ = status_ == 200 ? place_ : 0;
        address_ = transfer_->answeredBy.empty() ? address_ : transfer_->answeredBy;
    }
    if (std::exchange(transfer_->isPaused, false))
        TransferThread::GoOn(transfer_);
    return !block_.empty();
}

bool WebFile::Open() {
    Ask();
    Take();
    return status_ >= 200 && status_ <= 299;
}

int WebFile::Read(char* into, int size) {
    if (size_ >= 0 && place_ >= size_)
        return 0;
    if (!transfer_)
        Ask();
    while (used_ == block_.size()) {
        if (!Take()) {
            bool isOver = !hasFailed_ || status_ == 416; // 416: nothing lies beyond this place
            // It asks again only if bytes were read since the last request; otherwise a server
            // that fails each time would be asked forever.
            if (isOver || isStopped_() || !hasMoved_)
                return isOver && !isStopped_() ? 0 : -1;
            Ask(); // the connection broke off on the way
            continue;
        }
        if (status_ >= 300)
            return -1;
        // With skip_ at 1,500,000 and a block of 1,000,000, the whole block is passed over and the
        // loop takes the next, where used_ starts at 500,000.
        auto skipped = std::min(skip_, (long long)block_.size());
        skip_ -= skipped;
        used_ = std::size_t(skipped);
    }
    auto count = std::min(std::size_t(size), block_.size() - used_);
    std::memcpy(into, &block_[used_], count);
    used_ += count;
    place_ += (long long)count;
    hasMoved_ = true;
    return int(count);
}

void WebFile::Seek(long long place) {
    long long way = place - place_;
    place_ = place;
    // With 600 bytes left in the block, a way of 500 stays inside it, and one of 5000 sets skip_
    // to 4400. A skip_ still pending would be overwritten, so then the request is dropped.
    if (way >= 0 && way <= (long long)(block_.size() - used_))
        used_ += std::size_t(way);
    else if (way > 0 && way <= ShortWay && transfer_ && skip_ == 0) {
        skip_ = way - (long long)(block_.size() - used_);
        used_ = block_.size();
    } else
        Drop();
}

} // namespace engine
