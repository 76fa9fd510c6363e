// Boards: what visitors left on the message boards of a scene, and the photos on its walls.
#include "config/tables/BuiltInTables.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Keeps the message board and the wall photos of each scene in World. Messages are a list whose
// new entries go in front; photos are an object from the wall's id to the picture's address.
// Reading and changing messages goes through MessagesOf, and both deleting and moving to the top
// are done by Manage. The scene's owner may manage all its messages and others just their own,
// while hanging photos is for the owner alone.
static bool IsOwner(const Question& question) {
    return IsSceneOf(question["scene_id"], *question.account);
}
// Hands out a reference into World, so that Leave and Manage replace the stored list by assigning
// to it. A scene without a list gets an empty one first, so callers can go through it at once.
static Json& MessagesOf(const Question& question) {
    Json& messages = World::Get().messages[question["scene_id"]];
    if (!messages.IsArray())
        messages = Json::Array();
    return messages;
}
// The owner of the scene, and whoever wrote it.
static bool MayManage(const Question& question, const Json& message) {
    return message["user_id"] == question.account->Id() || IsOwner(question);
}

static Json ListMessages(const Question& question) {
    Json rows = Json::Array();
    for (const Json& message : MessagesOf(question).Items()) {
        Json row = message;
        // The author is looked up anew for each listing, so the row shows them as they are now.
        // When there is no such account, the row goes out without "master".
        if (auto author = Accounts::ById(message["user_id"].AsText()))
            row.Set("master", Accounts::About(*author, question.account));
        row.Set("can_del", int(MayManage(question, message)));
        rows.Append(row);
    }
    return Json::Object({{"message_list", Page(question, rows)}});
}

static bool IsRude(const std::string& text) {
    // Being static, the words are read at the first call and kept until the server ends.
    static const Json words = BuiltInTables().value_or(Json())["vantor_shield_word"];
    // A word also counts inside a longer one, and only in the same case.
    return std::ranges::any_of(
        words.Items(), [&](const Json& row) { return text.contains(row["word"].AsText()); });
}
static Json Leave(const Question& question) {
    const std::string& text = question["message_content"];
    if (text.empty() || IsRude(text))
        return Refuse("403", "This can't stand here. Try other words");
    // The new message opens a new list and the older ones follow, which keeps the newest in front.
    Json all = Json::Array({Json::Object({{"message_id", World::Get().NewId()},
                                          {"message_content", text},
                                          {"user_id", question.account->Id()},
                                          {"create_time", ToText(Now())}})});
    for (const Json& message : MessagesOf(question).Items())
        all.Append(message);
    MessagesOf(question) = all;
    return Json::Object();
}

enum class Move { Away, ToTop };
// Splits the list in two and joins it again. From a, b, c, moving c to the top gives c, a, b, and
// deleting it gives a, b. An unknown id leaves the order as it was. A refusal returns before
// anything is assigned, so the board doesn't change.
static Json Manage(const Question& question, Move where) {
    Json first = Json::Array(), rest = Json::Array();
    for (const Json& message : MessagesOf(question).Items())
        if (message["message_id"].AsText() != question["message_id"])
            rest.Append(message);
        else if (!MayManage(question, message))
            return Refuse("403", "This isn't your message");
        else if (where == Move::ToTop)
            first.Append(message);
    for (const Json& message : rest.Items())
        first.Append(message);
    MessagesOf(question) = first;
    return Json::Object();
}
static Json Delete(const Question& question) { return Manage(question, Move::Away); }
static Json PutFirst(const Question& question) { return Manage(question, Move::ToTop); }

// -- Photos ----------------------------------------------------------------------------------------------------------

static Json ListPhotos(const Question& question) {
    Json rows = Json::Array();
    for (const auto& [wall, photo] : World::Get().photos[question["scene_id"]].Members())
        rows.Append(Json::Object({{"zujian_id", wall}, {"album_url", photo}}));
    return Json::Object({{"photo_list", rows}});
}
static Json HangPhoto(const Question& question) {
    if (!IsOwner(question))
        return Refuse("403", "This isn't your wall");
    Json& photos = World::Get().photos[question["scene_id"]];
    // A scene without photos has no object yet, and Set needs one to name the wall in.
    if (!photos.IsObject())
        photos = Json::Object();
    // Each wall holds one photo: a new one takes the place of the old.
    photos.Set(question["zujian_id"], question["album_url"]);
    return Json::Object();
}

const Answers::List boardAnswers = {
    {"scene/sceneMessageList", &ListMessages}, {"scene/sceneMessageLeave", &Leave},
    {"scene/sceneMessageDelete", &Delete},     {"scene/sceneMessageTop", &PutFirst},
    {"scene/scenePhotoList", &ListPhotos},     {"scene/scenePhotoUpload", &HangPhoto},
};
