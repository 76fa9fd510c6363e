/*
 * Fetches an address in a routine that looks every tenth of a second whether the answer is there,
 * then calls back once, with the body or with nothing.
 */
#include "net/http/HttpRequest.h"

#include "engine/web/WebRequest.h"

namespace brask::network {

Routine HttpRequest::Request(std::string url, Callback<std::optional<std::string>> callback,
                             float timeOutTime) {
    auto request = engine::WebRequest::Get(url);
    request->Send();
    // Counts its steps, not the clock: a limit of 0.25 allows three waits, about 0.3 seconds.
    for (float waited = 0; !request->IsDone() && waited < timeOutTime; waited += 0.1f)
        co_await Seconds(0.1);
    if (request->Succeeded()) {
        callback(request->Body());
        co_return;
    }
    if (request->IsDone())
        Log::Error("url: " + url + "|error: " + request->Error());
    else
        request->Abort();
    callback(std::nullopt);
}

} // namespace brask::network
