#include "localserver/Neighbours.h"

#include "engine/files/Files.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Chats.h"
#include "localserver/World.h"

using engine::Yaml;

static Neighbours* living = nullptr;

Neighbours::Neighbours() {
    auto text = engine::Files::Read(Answers::Folder() + "/neighbours.yaml");
    auto file = text ? Yaml::Parse(*text, "neighbours.yaml") : engine::Failure(text.error());
    if (!file)
        throw Error(file.error());
    texts_ = *file;
    living = this;
}

const Yaml& Neighbours::Texts() { return living->texts_; }

bool Neighbours::LivesHere(const std::string& userId) {
    auto person = Accounts::ById(userId);
    return person && person->token.empty();
}

// -- Newcomers -----------------------------------------------------------------------------------------------

// A long chat with one of them, and a word from some others.
static void WriteLetters(const Yaml& letters, Account& newcomer) {
    for (const Yaml& about : letters.Items()) {
        auto writer = Accounts::ByName(about["by"].AsText());
        const auto& lines = about["lines"].Items();
        int count = engine::ToInt(about["count"].AsText(), int(lines.size()));
        int unread = engine::ToInt(about["unread"].AsText());
        int time = Now() - 3600 * engine::ToInt(about["hours"].AsText(), 1);
        if (about.Has("friend"))
            newcomer.follows.push_back(writer->Id());
        for (int i = 0; i < count; ++i) {
            int left =
                count - i - std::max(unread, 1); // they take turns, but the end is the neighbour's
            bool isAnswer = left > 0 && left % 2 == 1;
            Json line = Json::Object({{"sub_type", int(Chats::Words)},
                                      {"content", lines[i % lines.size()].AsText()},
                                      {"extend", ""},
                                      {"create_time", time - 400 * (count - i)}});
            isAnswer ? Chats::Keep(newcomer, *writer, line) : Chats::Keep(*writer, newcomer, line);
        }
        InboxRow& row = Inbox::RowOf(newcomer, writer->Id());
        row.read = count - unread;
    }
}

static void TellNews(const Yaml& notices, Account& newcomer) {
    for (const Yaml& about : notices.Items()) {
        auto notice = Create<Notice>();
        auto number = [&](const char* field) { return engine::ToInt(about[field].AsText()); };
        notice->kind = number("kind");
        notice->type = number("type");
        if (about.Has("by"))
            notice->user_id = Accounts::ByName(about["by"].AsText())->Id();
        notice->content = about["text"].AsText();
        notice->type_desc = about["about"].AsText();
        notice->extend = about["leads"].AsText();
        notice->album_url = about["picture"].AsText();
        notice->jb = number("coins");
        notice->zs = number("diamonds");
        notice->create_time = Now() - 3600 * number("hours");
        notice->isRead = about.Has("read");
        Inbox::Tell(newcomer, notice);
    }
}

void Neighbours::Welcome(Account& newcomer) {
    if (!living)
        return;
    WriteLetters(living->texts_["letters"], newcomer);
    TellNews(living->texts_["notices"], newcomer);
}
