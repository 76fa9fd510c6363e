/*
 * Sends web requests in two ways: as routines that report through callbacks, and as blocking calls
 * that return the answer. The routine makers each build a WebRequest and pass it to Send, which
 * waits, then calls either the callback with the body or the error callback. The blocking pair
 * sets a timeout and holds up the calling thread until SendAndWait returns.
 */
#include "util/ConstantUtils.h"

#include "engine/web/WebRequest.h"

using engine::WebForm;
using engine::WebRequest;

// The transfer ends with the routine, also when that is stopped.
struct UntilEnd {
    // Shared ownership keeps the request alive until the destructor has called Abort on it.
    Shared<WebRequest> request;
    ~UntilEnd() { request->Abort(); }
};

// The parameters are taken by value because the routine goes on after its caller has returned,
// when references could dangle.
static Routine Send(Shared<WebRequest> request, Callback<std::string> callback,
                    Callback<> error = {}) {
    // Must stand before the co_await: if the routine is destroyed while waiting, this local's
    // destructor ends the transfer. After a normal end Abort runs too, once the callback has
    // returned.
    UntilEnd end{request};
    co_await request->Send();
    if (request->Succeeded())
        callback(request->Body());
    else
        error();
}

Routine ConstantUtils::GetHttpJson(std::string url, Callback<std::string> callback,
                                   Callback<> error) {
    return Send(WebRequest::Get(std::move(url)), callback, error);
}

Routine ConstantUtils::UpdateFrom(std::string url, Fields fields, Callback<std::string> callback) {
    WebForm form;
    for (const auto& [name, value] : fields)
        form.Add(name, value);
    // The fields travel as a form here, whereas the blocking UpdateFrom sends them as a JSON
    // object.
    return Send(WebRequest::Post(std::move(url), std::move(form)), callback);
}

Routine ConstantUtils::UpdataInformation(std::string url, std::string method, std::string body,
                                         Callback<std::string> callback) {
    return Send(
        WebRequest::Make(std::move(method), std::move(url), std::move(body), "application/json"),
        callback);
}

Routine ConstantUtils::PostAccount(std::string url, std::string account, std::string code,
                                   Callback<std::string> callback) {
    return UpdateFrom(std::move(url), {{"username", account}, {"password", code}}, callback);
}

Routine ConstantUtils::DeleteData(std::string url, Callback<bool> callback) {
    return Send(
        WebRequest::Make("DELETE", std::move(url)),
        [callback](const std::string&) { callback(true); }, [callback] { callback(false); });
}

// -- At once -----------------------------------------------------------------------------------------

std::string ConstantUtils::ReadHtml(const std::string& url) {
    auto request = WebRequest::Get(url);
    request->SetHeader("Content-Type", "application/x-www-form-urlencoded");
    request->timeout = 1;
    request->SendAndWait();
    if (request->Succeeded())
        return request->Body();
    Log::Warning("http-get 失败 data:" + request->Error());
    // Failure comes back as JSON text in place of the page, so callers must look for this status
    // rather than for an empty string.
    return R"({"status":500})";
}

Result<std::string> ConstantUtils::UpdateFrom(const std::string& url, const std::string& method,
                                              const Fields& fields) {
    Json json = Json::Object();
    for (const auto& [name, value] : fields)
        json.Set(name, value);
    auto request = WebRequest::Make(method, url, json.Write(), "application/json");
    request->timeout = 1;
    request->SendAndWait();
    // Unlike ReadHtml, this keeps failure apart from any body through Result, with the request's
    // error text inside.
    if (!request->Succeeded())
        return engine::Failure(request->Error());
    return request->Body();
}
