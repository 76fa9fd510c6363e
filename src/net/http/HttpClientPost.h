// HttpClientPost: posts a form to any address, once. WebManager is for the API.
#pragma once

#include "core/Singleton.h"

class HttpClientPost {
public:
    // Neither is called when the server can't be reached.
    static void SendRequestAsync(const std::string& url, const Map<std::string, std::string>& form,
                                 const Callback<std::string>& callback,
                                 const Callback<std::string>& errorCallback);
};

// Tells in the log how long the API takes.
class WebByHttpManager final : public BaseManager<WebByHttpManager> {
    DESCRIBED(WebByHttpManager)

    void SendMessage(const std::string& path, Map<std::string, std::string> form);

private:
    void OnRequestComplete(const std::string& reply);
    void OnRequestError(const std::string& message);
    double tt = 0; // when the last request was sent
};
