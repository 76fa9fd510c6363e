/*
 * Fills the inbox of a new account with letters and notices from neighbours.yaml. The constructor
 * reads the file and makes itself known through `living`; Welcome() then writes the letters as
 * chats and passes the notices to Inbox::Tell(). Whether the account has a past decides for both
 * which entries it gets and how old they look.
 */
#include "localserver/Neighbours.h"

#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Chats.h"
#include "localserver/World.h"

using engine::Yaml;

static Neighbours* living = nullptr;

Neighbours::Neighbours() : texts_(Answers::File("neighbours.yaml")) { living = this; }

// Needs a Neighbours to have been made before; Welcome() is the one that checks for it.
const Yaml& Neighbours::Texts() { return living->texts_; }

bool Neighbours::LivesHere(const std::string& userId) {
    auto person = Accounts::ById(userId);
    return person && person->token.empty();
}

// -- Newcomers -----------------------------------------------------------------------------------------------

// Who comes for the first time finds what is addressed to newcomers, as of now.
static std::vector<Yaml> ThoseFor(const Account& newcomer, const Yaml& all) {
    std::vector<Yaml> found;
    for (const Yaml& about : all.Items())
        if (newcomer.HasPast() || about.Has("newcomers"))
            found.push_back(about);
    return found;
}
static int TimeOf(const Account& newcomer, const Yaml& about) {
    // With a past, "hours: 5" puts it 18000 seconds back, and no "hours" means one hour. Without a
    // past everything is from now.
    return newcomer.HasPast() ? Now() - 3600 * engine::ToInt(about["hours"].AsText(), 1) : Now();
}

// A long chat with one of them, and a word from some others.
static void WriteLetters(const Yaml& letters, Account& newcomer) {
    for (const Yaml& about : ThoseFor(newcomer, letters)) {
        auto writer = Accounts::ByName(about["by"].AsText());
        const auto& lines = about["lines"].Items();
        int count = engine::ToInt(about["count"].AsText(), int(lines.size()));
        int unread = engine::ToInt(about["unread"].AsText());
        const int time = TimeOf(newcomer, about);
        if (about.Has("friend"))
            newcomer.follows.push_back(writer->Id());
        for (int i = 0; i < count; ++i) {
            // They take turns, but the end is the neighbour's.
            int left = count - i - std::max(unread, 1);
            // Counted from the end, so that the unread lines are all the neighbour's. With 5 lines
            // and 1 unread, `left` runs 4, 3, 2, 1, 0 and the newcomer has the second and the
            // fourth. With 2 unread it runs 3, 2, 1, 0, -1: the newcomer has the first and the
            // third, and the last two are the neighbour's.
            bool isAnswer = left > 0 && left % 2 == 1;
            Json line = Json::Object({{"sub_type", int(Chats::Words)},
                                      {"content", lines[i % lines.size()].AsText()},
                                      {"extend", ""},
                                      {"create_time", time - 400 * (count - 1 - i)}});
            isAnswer ? Chats::Keep(newcomer, *writer, line) : Chats::Keep(*writer, newcomer, line);
        }
        InboxRow& row = Inbox::RowOf(newcomer, writer->Id());
        // A number of messages, not a flag: 5 lines with 1 unread give 4.
        row.read = count - unread;
    }
}

// Tell() keeps one visit or follow for each person, so of two such entries by the same neighbour
// the later one in the file stays, whatever their hours.
static void TellNews(const Yaml& notices, Account& newcomer) {
    for (const Yaml& about : ThoseFor(newcomer, notices)) {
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
        notice->create_time = TimeOf(newcomer, about);
        notice->isRead = newcomer.HasPast() && about.Has("read");
        Inbox::Tell(newcomer, notice);
    }
}

void Neighbours::Welcome(Account& newcomer) {
    if (!living)
        return;
    WriteLetters(living->texts_["letters"], newcomer);
    TellNews(living->texts_["notices"], newcomer);
}
