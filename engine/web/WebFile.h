// WebFile: reads a file of a web server from any place on, as if it lay on the device. It waits for the network, so it
// is for threads of their own.
//
//   WebFile film(address, [&] { return isStopped.load(); });
//   if (film.Open())
//       while (int size = film.Read(bytes, 4096); size > 0)
#pragma once

#include <functional>
#include <memory>
#include <string>

namespace engine {

struct Transfer;

class WebFile {
public:
    WebFile(std::string address, std::function<bool()> isStopped);
    ~WebFile();
    WebFile(const WebFile&) = delete;

    bool Open();                                            // waits for the answer
    int Status() const { return status_; }                  // 0: there is none
    long long Size() const { return size_; }                // -1 when the server doesn't tell
    const std::string& Address() const { return address_; } // where redirects have led to

    int Read(char* into, int size); // 0 at the end, -1 when there is no more though there should be
    void Seek(long long place);
    long long Place() const { return place_; }

private:
    void Ask();
    void Drop();
    bool Take(); // what has come meanwhile; false when nothing comes any more

    std::string address_;
    std::function<bool()> isStopped_;
    std::shared_ptr<Transfer> transfer_;
    std::string block_;
    std::size_t used_ = 0; // of the block
    long long place_ = 0, skip_ = 0, size_ = -1;
    int status_ = 0;
    bool hasMoved_ = false; // since it was asked
    bool hasFailed_ = false;
};

} // namespace engine
