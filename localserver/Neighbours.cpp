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

void Neighbours::Update(std::uint32_t now) {
    time_ = now / 1000.;
    while (!plans_.empty() && plans_.begin()->first <= time_) {
        auto what = plans_.extract(plans_.begin()).mapped();
        what();
        World::SaveSoon();
    }
}

void Neighbours::In(double seconds, const std::function<void()>& what) {
    plans_.emplace(time_ + seconds, what);
}

// -- What they do --------------------------------------------------------------------------------------------

static bool LivesHere(const Account& person) { return person.token.empty(); }
static bool IsSociable(const Account& person) { return engine::ToInt(person.Id()) % 2 == 1; }

void Neighbours::Answer(const std::string& reader, const std::string& writer) {
    auto from = Accounts::ById(reader), to = Accounts::ById(writer);
    if (to->blocks.Contains(reader) || from->blocks.Contains(writer))
        return;
    const auto& answers = texts_["answers"].Items();
    Json line = Json::Object({{"sub_type", int(Chats::Words)},
                              {"content", answers[answers_++ % answers.size()].AsText()},
                              {"extend", ""}});
    Chats::Bring(*to, Chats::Keep(*from, *to, line));
}

void Neighbours::HearOf(Deed deed, const Account& by, const Account& neighbour) {
    if (!living || !LivesHere(neighbour))
        return;
    const std::string user = by.Id(), id = neighbour.Id();
    if (deed == Message)
        return living->In(3, [=] { living->Answer(id, user); });
    if (!IsSociable(neighbour))
        return;
    if (deed == Visit)
        return living->In(6, [=] { NoteVisit(*Accounts::ById(id), *Accounts::ById(user)); });
    living->In(4, [=] {
        auto fan = Accounts::ById(user), followed = Accounts::ById(id);
        if (fan->follows.Contains(id) && !followed->follows.Contains(user)) // still
            StartToFollow(*followed, *fan);
    });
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
