#include "localserver/Answers.h"

#include "engine/files/Files.h"
#include "localserver/Accounts.h"

#include <chrono>

static const std::map<std::string, Json (*)(const Question&)> functions = {
    {"user/login", &Login},           {"user/userInfoSet", &SetUserInfo},
    {"gifts/giftsSend", &SendGift},   {"upload/uploadAlbum", &Upload},
    {"upload/uploadScene/", &Upload}, {"upload/uploadElement", &Upload},
    {"upload/uploadAvatar", &Upload},
};

Result<Json> Answers::Read(const std::string& path) {
    using engine::Files;
    auto file = Files::Below(Files::ContentFolder() + "/../localserver/replies", path);
    auto text = file ? Files::Read(*file + ".json") : file;
    if (!text)
        return engine::Failure(text.error());
    return Json::Parse(engine::Replace(engine::Replace(*text, "$web", web), "$rooms", rooms));
}

Json Answers::To(const Question& question) {
    std::string path(engine::Trim(question.path));
    auto function = functions.find(path);
    if (path.ends_with('/'))
        path.pop_back();
    Result<Json> reply = function != functions.end() ? function->second(question) : Read(path);
    if (!reply) {
        Log::Warning(reply.error());
        reply = Refuse("404", "The local server has no answer to " + path);
    }
    if (!reply->Has("code"))
        reply->Set("code", "0");
    if (!reply->Has("message"))
        reply->Set("message", "");
    auto now = std::chrono::system_clock::now().time_since_epoch();
    reply->Set("t", std::chrono::duration_cast<std::chrono::seconds>(now).count());
    return *reply;
}
