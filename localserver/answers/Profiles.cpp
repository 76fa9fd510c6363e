// What people tell of themselves, and what others see of it on their page.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"
#include "localserver/Inbox.h"
#include "localserver/Reactions.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

// -- What people tell ----------------------------------------------------------------------------------------

// "1991-01-31"; none for anything else, and for days to come.
static std::optional<std::chrono::year_month_day> Day(const std::string& text) {
    using namespace std::chrono;
    // Exactly three parts are needed. "1991-01" has two and is refused before any part is read as
    // a number.
    auto parts = engine::Split(text, "-");
    if (parts.size() != 3)
        return std::nullopt;
    // This makes a calendar date without checking it, so "1991-02-30" gets through here and is
    // stopped by ok() below.
    year_month_day day(year(engine::ToInt(parts[0])), month(unsigned(engine::ToInt(parts[1]))),
                       std::chrono::day(unsigned(engine::ToInt(parts[2]))));
    // ok() comes first, so that only a real calendar date is turned into a day count. "Today" is
    // the day in UTC, and a birth on that very day still passes. Years before 1900 don't.
    bool isPast =
        day.ok() && day.year() >= year(1900) && sys_days(day) <= floor<days>(system_clock::now());
    return isPast ? std::optional(day) : std::nullopt;
}

// Gives whole years, or 0 when Day can't read the text. Callers can't tell a newborn from a wrong
// date by the result, which is why WhatIsWrong asks Day itself.
int AgeOf(const std::string& birth) {
    using namespace std::chrono;
    auto born = Day(birth);
    if (!born)
        return 0;
    year_month_day today(floor<days>(system_clock::now()));
    // Pairs compare the month first and the day only within the same month. Somebody born on 29
    // February counts as older from 1 March in a common year.
    bool hadBirthday =
        std::pair(today.month(), today.day()) >= std::pair(born->month(), born->day());
    // The bool counts as 0 or 1. Born on 1991-01-31, somebody is 2024 - 1991 - 1 = 32 on
    // 2024-01-30, and 33 a day later.
    return int(today.year()) - int(born->year()) - !hadBirthday;
}

// Takes "longitude|latitude", in this order: "13.4|52.5" passes, while "52.5|100" fails at the
// second limit. The 999 lies beyond both limits, so a part that is read as 999 is refused as well.
static bool IsPlace(const std::string& gps) {
    auto parts = engine::Split(gps, "|");
    return parts.size() == 2 && std::abs(engine::ToDouble(parts[0], 999)) <= 180 &&
           std::abs(engine::ToDouble(parts[1], 999)) <= 90;
}

// Gives the first thing that is wrong as a sentence for the user, or "" when the name will do.
static std::string WhatIsWrongWithName(const Question& question) {
    constexpr std::size_t MostLetters = 20;
    std::string name(engine::Trim(question["nickname"]));
    if (name.empty())
        return "Please enter a name";
    // Counted in code points, not in bytes, so that names in scripts that need several bytes a
    // letter get the same 20. A name of 20 passes, one of 21 doesn't.
    if (engine::ToUtf32(name).size() > MostLetters)
        return Format("A name has {0} letters at most", MostLetters);
    auto owner = Accounts::ByName(name);
    // Who sends their own present name again finds themselves as its owner, and that is no clash.
    return owner && owner != question.account ? "Somebody else has this name" : "";
}

// "" when all that is told will do.
static std::string WhatIsWrong(const Question& question) {
    // Tells a field that was left out from one that was sent empty. An empty "gps" is allowed and
    // clears the place, but an empty "gender" is refused, as it is neither of the two.
    auto isTold = [&](const char* field) { return question.form.contains(field); };
    if (!question["birth"].empty() && !Day(question["birth"]))
        return "This is no birthday";
    if (isTold("gps") && !question["gps"].empty() && !IsPlace(question["gps"]))
        return "This is no place";
    if (isTold("gender") && question["gender"] != "1" && question["gender"] != "2")
        return "Please choose one of the two";
    return isTold("nickname") ? WhatIsWrongWithName(question) : "";
}

// Everything is checked before anything is changed, so a refusal leaves the account as it was.
// Only fields that were sent are touched, which lets the call for the language share this method
// with the one for the whole profile.
static Json SetInfo(const Question& question) {
    if (std::string wrong = WhatIsWrong(question); !wrong.empty())
        return Refuse("400", wrong);
    Account& account = *question.account;
    Json& user = account.user_base;
    // Taken before the loop below overwrites it, because RenameHome needs the old name next to the
    // new one.
    const std::string oldNickname = user["nickname"].AsText();
    // A look is kept in the account itself, and "mould_id" then becomes the account's own id, not
    // the id that was sent.
    if (Json look = BroughtLook(question["mould_id"]); !look.IsNull()) {
        account.user_mould = look;
        user.Set("mould_id", account.Id());
    }
    // Only these fields are taken over from the form. Others that a client sends, such as "jb" or
    // "zs", don't get into user_base. A new field of the profile has to be added here.
    for (const char* field : {"nickname", "avatar", "gender", "birth", "age", "country", "province",
                              "city", "interest", "voice", "language", "gps"})
        if (question.form.contains(field))
            user.Set(field, question[field]);
    if (question.form.contains("interest"))
        user.Set("tags", question["interest"]); // what they like is on their page
    // Stands after the loop so that the age worked out from the birthday wins over an "age" sent
    // along with it.
    if (!question["birth"].empty())
        user.Set("age", ToText(AgeOf(question["birth"])));
    // Takes off one leading slash: "/heads/3.png" is kept as "heads/3.png".
    if (std::string head = user["avatar"].AsText(); head.starts_with('/')) // a ready-made picture
        user.Set("avatar", head.substr(1));
    if (question.form.contains("nickname"))
        RenameHome(account, oldNickname);
    return Json::Object({{"user_info", user}});
}

// -- What others see -----------------------------------------------------------------------------------------

static int LikesOf(const Account& person) {
    // Adds the likes of the page to those of each post by this person: 3 on the page and posts
    // with 2 and 5 make 10. It walks through all posts of the world on each call.
    std::size_t likes = person.likers.size();
    for (const auto& post : World::Get().posts)
        if (post->user_id == person.Id())
            likes += post->likers.size();
    return int(likes);
}

// Where they are, unless they don't want to be found.
static void TellRoom(Json& about, const Account& person, const Shared<Account>& reader) {
    // Whoever is blocked by this person sees no room. Without a reader neither this check nor the
    // room's own below applies.
    bool hides = reader && person.blocks.Contains(reader->Id());
    auto room = hides ? nullptr : World::FindRoom(Rooms::Get().RoomOf(person.Id()));
    if (room && reader && !room->IsFoundBy(reader->Id()))
        room = nullptr;
    // The three fields are set even when there is no room to tell, then as "".
    about.Set("room", room ? Json(room->room_id) : "");
    about.Set("room_server", room ? Json(room->room_id) : "");
    about.Set("room_name", room ? Json(room->room_name) : "");
}

// Builds on user_base, takes out what is private, and lets the fields of Accounts::About replace
// those of the same name. The counts and flags set after that have the last word. The reader may
// be null; then the flags about the reader are 0.
Json AboutPage(const Account& person, const Shared<Account>& reader) {
    Json about = person.user_base;
    for (const char* secret : {"jb", "zs", "interest", "birth"})
        about.Remove(secret);
    for (auto [field, value] : Accounts::About(person, reader).Members())
        about.Set(field, value);
    TellRoom(about, person, reader);
    // Only posts that this reader may see are counted, so two readers can get different numbers
    // for the same person. No reader is asked for as "".
    auto posts = std::ranges::count_if(World::Get().posts, [&](const auto& post) {
        return post->user_id == person.Id() && post->IsFor(reader ? reader->Id() : "");
    });
    about.Set("is_self", int(reader && reader->Id() == person.Id()));
    about.Set("follow_num", person.follows.size());
    about.Set("fans_num", FansOf(person).size());
    about.Set("circle_num", posts);
    about.Set("scene_num", CountScenes(person, reader));
    // "zan_num" has the likes of page and posts together, "zan_num_user" those of the page alone.
    about.Set("zan_num", LikesOf(person));
    about.Set("zan_num_user", person.likers.size());
    about.Set("is_star", int(reader && person.likers.Contains(reader->Id())));
    about.Set("mould", person.user_mould);
    const auto home = World::FindRoom("home-" + person.Id()); // people of a crowd have none
    // A home that is shut gives the same "" as no home at all, so clients get no way in.
    const std::string way = home && !home->is_shut ? std::string(home->room_id) : "";
    about.Set("home_room_id", way).Set("home_scene_id", way); // clients enter by the latter
    about.Set("in_black", int(reader && person.blocks.Contains(reader->Id())));
    for (const char* choice : {"modelling", "modelling_3d"})
        about.Set(choice, person.kept[choice].AsText());
    return about;
}

static Json Info(const Question& question) {
    auto person = Whose(question);
    if (!person)
        return Refuse("404", "No such person");
    Json about = AboutPage(*person, question.account);
    if (person == question.account) {
        // AboutPage has removed these two for everybody; they are put back only for the person
        // themselves.
        for (const char* kind : {"jb", "zs"})
            about.Set(kind, person->user_base[kind]);
        TellOfSigning(*person, about);
    }
    return Json::Object({{"user_info", about}});
}

// "type" is 1 to like somebody's page, 2 to take it back.
static Json LikePage(const Question& question) {
    auto person = Accounts::ById(question["uid"]);
    // Your own page is refused in the same way as an unknown person, so nobody can like
    // themselves.
    if (!person || person == question.account)
        return Refuse("404", "No such person");
    // Removing first keeps an id in the list once at most, however often somebody likes. It also
    // does all the work of taking a like back.
    person->likers.Remove(question.account->Id());
    if (question["type"] == "1")
        person->likers.push_back(question.account->Id());
    return Json::Object();
}

// -- Visits --------------------------------------------------------------------------------------------------

void NoteVisit(const Account& visitor, Account& host) {
    constexpr int oneVisit = 600; // seconds, however often they look
    // Looks for a notice of the same visitor that is younger than 600 seconds. With one from
    // second 1000, a look at 1599 is passed over and one at 1600 is told again. Looks that are
    // passed over don't make the time longer, as they leave no notice.
    for (const auto& notice : host.notices)
        if (notice->kind == Inbox::Visits && notice->user_id == visitor.Id() &&
            notice->create_time > Now() - oneVisit)
            return;
    auto notice = Create<Notice>();
    notice->kind = Inbox::Visits;
    notice->user_id = visitor.Id();
    notice->content = "came to see your page";
    Inbox::Tell(host, notice);
    Reactions::To(Reactions::Visit, {.by = visitor.Id(), .to = host.Id()});
}

const Answers::List profileAnswers = {
    {"user/userInfoSet", &SetInfo},
    {"user/userLanguageSet", &SetInfo},
    {"user/userInfo", &Info},
    {"user/userStar", &LikePage},
};
