/*
 * Turns a question into its JSON reply: a function listed for the path comes first, and a reply
 * file is read when there is none. Files go through text replacement, parsing and the filling in
 * of people, while functions return their replies ready. Both ways meet in To, which adds the
 * common fields and turns a failed read into a refusal.
 */
#include "localserver/Answers.h"

#include "engine/files/Files.h"
#include "localserver/Accounts.h"
#include "localserver/World.h"

using engine::Files;

static const Answers::List* const areas[] = {
    &accountAnswers,    &bagAnswers,        &boardAnswers,        &boxAnswers,     &feedAnswers,
    &fishingAnswers,    &friendAnswers,     &giftAnswers,         &lookAnswers,    &messageAnswers,
    &moderationAnswers, &musicBoxAnswers,   &onlineRewardAnswers, &ownRoomAnswers, &partyAnswers,
    &roomAnswers,       &sceneGoodsAnswers, &scoreAnswers,        &screenAnswers,  &shopAnswers,
    &songAnswers,       &uploadAnswers,     &voiceAnswers,
};

std::string Answers::Folder() { return Files::ContentFolder() + "/../localserver"; }

// With the people that it names.
static Json Fill(const Json& json, const Shared<Account>& reader) {
    // A name that nobody has stays as the text it was.
    if (json.IsText() && json.AsText().starts_with('$')) {
        auto person = Accounts::ByName(json.AsText().substr(1));
        return person ? Accounts::About(*person, reader) : json;
    }
    if (json.IsArray()) {
        Json filled = Json::Array();
        for (const Json& item : json.Items())
            filled.Append(Fill(item, reader));
        return filled;
    }
    if (!json.IsObject())
        return json;
    Json filled = Json::Object();
    for (auto [key, value] : json.Members())
        filled.Set(key, Fill(value, reader));
    return filled;
}

Result<Json> Answers::Read(const std::string& path, const Shared<Account>& reader) {
    auto file = Files::Below(Folder() + "/replies", path);
    auto text = file ? Files::Read(*file + ".json") : file;
    if (!text)
        return engine::Failure(text.error());
    // The addresses go in while the file is still text, so they also work in the middle of a
    // string, and Fill no longer meets "$web" as somebody's name.
    auto json = Json::Parse(engine::Replace(engine::Replace(*text, "$web", web), "$rooms", rooms));
    return json ? Fill(*json, reader) : json;
}

static Json (*FindFunction(const std::string& path))(const Question&) {
    for (const auto* area : areas)
        if (auto found = area->find(path); found != area->end())
            return found->second;
    return nullptr;
}

Json Answers::To(const Question& question) {
    auto function = FindFunction(question.path);
    Result<Json> reply = function ? function(question) : Read(question.path, question.account);
    if (!reply) {
        Log::Warning(reply.error());
        reply = Refuse("404", "The local server has no answer to " + question.path);
    }
    // Fills a gap only: a code that a function has set stays, while the time below is written
    // anew.
    if (!reply->Has("code"))
        reply->Set("code", "0");
    if (!reply->Has("message"))
        reply->Set("message", "");
    reply->Set("t", Now());
    return *reply;
}

Json Page(const Question& question, const Json& rows, const char* name) {
    int all = int(rows.Size());
    int size = std::clamp(engine::ToInt(question["pageSize"]), 0, 500);
    if (size == 0)
        size = 20;
    // The limit lies past the last page, so a number that is too big gives an empty page and can't
    // overflow the products below. 45 rows in pages of 20 make 3 pages, the last with rows 40 to
    // 44; a request for page 900 becomes page 4.
    int page = std::clamp(engine::ToInt(question["page"]), 1, all / size + 2);
    Json some = Json::Array();
    for (int i = (page - 1) * size; i < std::min(all, page * size); ++i)
        some.Append(rows[i]);
    return Json::Object({{"page", page},
                         {"pageSize", size},
                         {"pageMax", (all + size - 1) / size},
                         {"total", all},
                         {name, some}});
}
