// Errors: a programmer's mistake throws Error; an expected failure is returned as a Result.
#pragma once

#include <expected>
#include <source_location>
#include <stdexcept>
#include <string>

namespace engine {

class Error : public std::runtime_error {
public:
    explicit Error(const std::string& message,
                   std::source_location place = std::source_location::current());

    // "engine/scene/Node.cpp:120", the place that threw.
    const std::string& Place() const { return place_; }

private:
    std::string place_;
};

// Reading through a Ref or Shared that holds nothing.
class EmptyReference : public Error {
public:
    using Error::Error;
};

// A value or an outcome that users may meet in a normal run, with a message for the log.
template <class T>
using Result = std::expected<T, std::string>;

inline std::unexpected<std::string> Failure(std::string message) {
    return std::unexpected<std::string>(std::move(message));
}

} // namespace engine
