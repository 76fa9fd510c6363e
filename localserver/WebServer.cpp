#include "localserver/WebServer.h"

#include "engine/data/Encode.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/ContentFiles.h"

#include <httplib.h>

// The library's own reading of forms ends at 8 KB.
static void ReadForm(const std::string& body, Question& question) {
    for (const std::string& field : engine::Split(body, "&"))
        if (auto equals = field.find('='); equals != field.npos)
            question.form[engine::UrlDecode(field.substr(0, equals))] =
                engine::UrlDecode(field.substr(equals + 1));
}

static void ReadParts(const httplib::ContentReader& read, Question& question) {
    std::vector<httplib::MultipartFormData> parts;
    read(
        [&](const httplib::MultipartFormData& part) {
            parts.push_back(part);
            return true;
        },
        [&](const char* data, std::size_t size) {
            parts.back().content.append(data, size);
            return true;
        });
    for (auto& part : parts)
        if (part.filename.empty())
            question.form[part.name] = part.content;
        else
            question.files[part.name] = {part.filename, part.content_type, part.content};
}

static Question Read(const httplib::Request& request, const httplib::ContentReader& read) {
    Question question;
    bool isOfApi = request.path.starts_with("/api/");
    question.path = request.path.substr(isOfApi ? 5 : 1);
    if (request.is_multipart_form_data()) {
        ReadParts(read, question);
    } else {
        std::string body;
        read([&](const char* data, std::size_t size) {
            body.append(data, size);
            return true;
        });
        ReadForm(body, question);
    }
    return question;
}

static Json Answer(Question question) {
    question.account = Accounts::ByToken(question["token"]);
    try {
        Json reply = Answers::To(question);
        Accounts::Save();
        return reply;
    } catch (const engine::EmptyReference&) { // the answer needs an account
        return Refuse("999999", "Please sign in again");
    } catch (const std::exception& error) {
        Log::Error(question.path + ": " + error.what());
        return Refuse("500", error.what());
    }
}

WebServer::WebServer(std::mutex& lock, int port) : server_(std::make_unique<httplib::Server>()) {
    server_->Post(".*", [&lock](const httplib::Request& request, httplib::Response& response,
                                const httplib::ContentReader& read) {
        Question question = Read(request, read);
        std::lock_guard held(lock);
        response.set_content(Answer(std::move(question)).Write(), "application/json");
    });
    server_->Get("/content/(.*)",
                 [&lock](const httplib::Request& request, httplib::Response& response) {
                     std::lock_guard held(lock);
                     if (auto file = ContentFiles::Read(request.matches[1]))
                         response.set_content(*file, "application/octet-stream");
                     else
                         response.status = 404;
                 });
    constexpr const char* loopback = "127.0.0.1";
    if (port == 0)
        port = server_->bind_to_any_port(loopback);
    else if (!server_->bind_to_port(loopback, port))
        port = -1;
    if (port < 0)
        throw Error("the web server finds no free port");
    Answers::web = Format("http://{0}:{1}", loopback, port);
    thread_ = std::thread([this] { server_->listen_after_bind(); });
}

WebServer::~WebServer() {
    server_->stop();
    thread_.join();
}
