// HttpRequest: downloads a file within a time limit.
#pragma once

namespace brask::network {

class HttpRequest {
public:
    // For StartRoutine. The callback gets the bytes, or none when they didn't come in time.
    static Routine Request(std::string url, Callback<std::optional<std::string>> callback,
                           float timeOutTime);
};

} // namespace brask::network
