// TcpStream: a TCP connection that never waits. Bytes move in Update.
//
//   auto stream = TcpStream::Connect("127.0.0.1:7002");
//   stream->Send("hello");
//   if (!stream->Update())  // often; a failure is the end
//       ...
//   Read(stream->received); // takes away what it has read
#pragma once

#include "engine/base/Errors.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

class TcpStream {
public:
    static Result<TcpStream> Connect(const std::string& address); // numeric, with a port
    TcpStream(TcpStream&& other) noexcept;
    TcpStream& operator=(TcpStream&& other) noexcept;
    ~TcpStream();

    Result<void> Update();
    bool IsConnected() const { return isConnected_; }
    double RoundTrip() const; // seconds to the other end and back, as the system measures it
    void Send(std::string_view bytes); // with the next Update()
    Result<void> Write();              // sends at once, without Update()
    std::string received;

    // Whether the other end has all that had been given to Send() at the time of a Mark().
    std::uint32_t Mark() const { return given_; }
    bool HasArrived(std::uint32_t mark) const;

private:
    explicit TcpStream(int handle) : handle_(handle) {}
    void Read();

    int handle_;
    bool isConnected_ = false, isEnded_ = false;
    std::string outgoing_;
    std::uint32_t given_ = 0; // bytes
};

} // namespace engine
