/*
 * Posts forms and hands the answer to callbacks. WebByHttpManager uses this for paths of the API:
 * it notes the time, adds the account's token, and logs the seconds that passed when the answer is
 * there.
 */
#include "net/http/HttpClientPost.h"

#include "config/account/MainAccountData.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"

DESCRIBE(WebByHttpManager, BaseManager<WebByHttpManager>)

using engine::WebRequest;

void HttpClientPost::SendRequestAsync(const std::string& url,
                                      const Map<std::string, std::string>& form,
                                      const Callback<std::string>& callback,
                                      const Callback<std::string>& errorCallback) {
    engine::WebForm fields;
    for (const auto& [name, value] : form)
        fields.Add(name, value);
    // The callbacks are captured as copies, as the answer comes after this method has returned.
    WebRequest::Post(url, fields)->Send([=](const Shared<WebRequest>& request) {
        // A status of 404 reaches the caller as "Request failed with status code: 404"; a failure
        // with a status below 300 goes to the log only.
        if (request->Succeeded())
            callback(request->Body());
        else if (request->Status() >= 300)
            errorCallback(Format("Request failed with status code: {0}", request->Status()));
        else
            Log::Error(url + ": " + request->Error());
    });
}

// The form is a copy, so the token doesn't get into the caller's. The account must exist by now,
// as it isn't checked.
void WebByHttpManager::SendMessage(const std::string& path, Map<std::string, std::string> form) {
    tt = Clock::SinceStart();
    form.emplace("token", MainAccountData::Instance()->token);
    HttpClientPost::SendRequestAsync(*PROTOCOLS::URL + path, form,
                                     {this, &WebByHttpManager::OnRequestComplete},
                                     {this, &WebByHttpManager::OnRequestError});
}

void WebByHttpManager::OnRequestComplete(const std::string&) {
    Log::Info(ToText(float(Clock::SinceStart() - tt)));
}
void WebByHttpManager::OnRequestError(const std::string& message) { Log::Error(message); }
