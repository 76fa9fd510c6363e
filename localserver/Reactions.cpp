/*
 * Lets neighbours answer what users do, after a delay. To() looks a deed up in `reactions` and
 * puts each match into `plans_`, sorted by the time when it is due; Update() moves that time on
 * and runs what has come due. Habits use the same plans and put themselves in again after each
 * run. The static functions reach the one object through `running`, and do nothing while there is
 * none. Since a reaction runs seconds after its deed, it looks at the world again before it acts.
 */
#include "localserver/Reactions.h"

#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Chats.h"
#include "localserver/Inbox.h"
#include "localserver/Neighbours.h"
#include "localserver/Residents.h"
#include "localserver/Rooms.h"
#include "localserver/Trouble.h"
#include "localserver/World.h"

using engine::Yaml;

static Reactions* running = nullptr;

// Neighbours must be made before this, since Texts() reads from the living one. The residents are
// held by reference and have to outlive this object.
Reactions::Reactions(Residents& residents) : residents_(residents), texts_(Neighbours::Texts()) {
    running = this;
    for (const Reaction& habit : habits)
        Repeat(habit);
}

void Reactions::Update(std::uint32_t now) {
    const int pace = Trouble::Meets("people").rate;
    // The difference is unsigned, so it stays right when the clock wraps: from 4294967290 to 10 is
    // 16 ms. A pace of 10 makes 50 ms count as half a second. At a pace of 0 time still runs at
    // its normal speed, because the reactions that aren't lively need it.
    time_ += (now - std::exchange(now_, now)) / 1000. * std::max(pace, 1);
    while (!plans_.empty() && plans_.begin()->first <= time_) {
        // Taken out before it runs, because it may add plans itself, as habits do.
        auto what = plans_.extract(plans_.begin()).mapped();
        what();
        World::SaveSoon();
    }
}

// Asked anew: a word in a room may come before the next Update().
bool Reactions::AreLively() { return running && Trouble::Meets("people").rate > 0; }

void Reactions::To(Deed deed, const Event& event) {
    if (!running || (!event.to.empty() && !Neighbours::LivesHere(event.to)))
        return;
    // One deed can have several reactions, each with its own delay: Publishing plans a like after
    // 8 seconds and a comment after 15. Whether people are lively is decided here, when it
    // happens, not when the plan comes due.
    auto [first, last] = reactions.equal_range(deed);
    for (const auto& [_, reaction] : std::ranges::subrange(first, last))
        if (!reaction.isLively || AreLively())
            running->In(reaction.after, [event, what = reaction.what] { (running->*what)(event); });
}

void Reactions::In(double seconds, const std::function<void()>& what) {
    plans_.emplace(time_ + seconds, what);
}
void Reactions::Repeat(const Reaction& habit) {
    // The next turn is planned even when nobody is lively, so habits begin once the pace rises. It
    // counts from the time of Update(), not from when this one was due: a jump of 1000 seconds
    // runs a habit of 240 once, not four times.
    In(habit.after, [=, this] {
        if (AreLively())
            (this->*habit.what)({});
        Repeat(habit);
    });
}

const std::string& Reactions::Next(const Yaml& lines) {
    // Each list has its own count, kept by its address, so `lines` must be a node that stays where
    // it is, not a copy. After the last line the first comes again; the list must not be empty.
    return lines.Items()[said_[&lines]++ % lines.Items().size()].AsText();
}

// -- To what users write, and whom they follow or look at ----------------------------------------------------

static bool IsSociable(const std::string& id) { return engine::ToInt(id) % 2 == 1; }

void Reactions::Write(const std::string& from, const std::string& to, const char* kind) {
    // Both accounts must exist. A block on either side means silence, and no line is used up.
    auto writer = Accounts::ById(from), reader = Accounts::ById(to);
    if (reader->blocks.Contains(from) || writer->blocks.Contains(to))
        return;
    Json line = Json::Object(
        {{"sub_type", int(Chats::Words)}, {"content", Next(texts_[kind])}, {"extend", ""}});
    Chats::Bring(*reader, Chats::Keep(*writer, *reader, line));
}

void Reactions::WriteBack(const Event& event) { Write(event.to, event.by, "answers"); }

void Reactions::ReturnVisit(const Event& event) {
    // Sociable are those with an odd id, so the same neighbours return visits and follows each
    // time: 1007 does, 1008 doesn't.
    if (IsSociable(event.to))
        NoteVisit(*Accounts::ById(event.to), *Accounts::ById(event.by));
}

void Reactions::FollowBack(const Event& event) {
    auto fan = Accounts::ById(event.by), followed = Accounts::ById(event.to);
    // The last check keeps a neighbour from following the same person twice.
    if (IsSociable(event.to) && fan->follows.Contains(event.to) && // they may have stopped
        !followed->follows.Contains(event.by))
        StartToFollow(*followed, *fan);
}

// -- To what they say, and to invitations --------------------------------------------------------------------

void Reactions::Answer(const Event& event) {
    // Spaces around the text and in place of punctuation let a heard word carry its own: "Hi,
    // Mia!" becomes " hi  mia  ", where " hi " is found, while " this " doesn't have it. Heard
    // words need small letters, as the text is lowered.
    std::string said = " " + engine::ToLower(event.about) + " ";
    for (char& letter : said)
        if (std::string_view(",.!?~").contains(letter))
            letter = ' ';
    for (const Yaml& about : texts_["words"].Items())
        for (const Yaml& word : about["hears"].Items())
            if (said.contains(word.AsText()))
                return residents_.Answer(event.by, Next(about["says"]), about["does"].AsText());
}

void Reactions::ComeAlong(const Event& event) {
    if (Rooms::Get().RoomOf(event.to) == event.about) // they are there already
        return;
    // They are sent first and speak afterwards, so that the words fit what came of it.
    bool comes = residents_.Visit(event.to, event.by, event.about);
    Write(event.to, event.by, comes ? "comes" : "refuses");
}

void Reactions::GiveTeamBack(const Event& event) {
    Protos::TeamTransferMasterRequest request;
    // The request is made in the neighbour's name, as the one who was given the lead, and names
    // the user as the next master.
    request.Master = event.by;
    Rooms::Get().Act(event.to, Rooms::Opcode::TeamTransferMasterRequest, request);
    Write(event.to, event.by, "follows");
}

// They come without a word: there may be seven of them.
void Reactions::TravelAlong(const Event& event) {
    residents_.Visit(event.to, event.by, event.about);
}

void Reactions::JoinTeam(const Event& event) {
    const Json invitation = Json::Parse(event.about).value_or(Json());
    const Json& about = Accounts::ById(event.to)->user_base;
    Protos::TeamJoinRequest request;
    request.TeamId = std::uint64_t(invitation["TeamId"].AsLong());
    request.TeamUserInfo.Make().Nickname = about["nickname"].AsText();
    request.TeamUserInfo->Avatar = about["avatar"].AsText();
    // A neighbour who isn't online can't act in Rooms, so they send a refusal instead of joining.
    bool comes = Rooms::Get().IsOnline(event.to);
    if (comes)
        Rooms::Get().Act(event.to, Rooms::Opcode::TeamJoinRequest, request);
    Write(event.to, event.by, comes ? "comes" : "refuses");
}

// -- Friends -------------------------------------------------------------------------------------------------

Shared<Account> Reactions::NextFriendOf(const Account& user) {
    // A follow in either direction makes a friend. The counter is shared by all users, so turns go
    // on across them: at 7, with three friends, the second one is next.
    std::vector<Shared<Account>> friends;
    for (const auto& person : World::Get().people)
        if (Neighbours::LivesHere(person->Id()) && !user.blocks.Contains(person->Id()) &&
            (user.follows.Contains(person->Id()) || person->follows.Contains(user.Id())))
            friends.push_back(person);
    return friends.empty() ? nullptr : friends[std::size_t(friends_++) % friends.size()];
}

void Reactions::ComeBy(const Event&) { VisitUsers(AtHome); }
void Reactions::CallHome(const Event&) { VisitUsers(InHub); }

// Nobody sees guests while they furnish: who is in the hub hears of them, too. Not as a question, which would wait on the
// screen whatever they do there.
void Reactions::VisitUsers(Where where) {
    const Rooms& rooms = Rooms::Get();
    for (const auto& user : World::Get().people) {
        const std::string id = user->Id(), home = "home-" + id;
        // At home, the owner must be there and alone, so guests don't pile up. In the hub means
        // online and in no room.
        const bool isThere = where == AtHome ? rooms.PeopleIn(home) == std::vector{id}
                                             : rooms.IsOnline(id) && rooms.RoomOf(id).empty();
        auto guest = isThere && !Neighbours::LivesHere(id) ? NextFriendOf(*user) : nullptr;
        // The visit comes first, so nobody is told of a guest who didn't come. Those at home get
        // no news of it.
        if (guest && residents_.Visit(guest->Id(), id, home) && where == InHub)
            Inbox::Announce(*user, Inbox::RoomInvitation, *guest, "{0} is at your door",
                            *World::FindRoom(home));
    }
}

// As their client would ask for it.
void Reactions::AskAsFriend(const Event& event, const char* path, const std::string& content) {
    // Goes through Answers as a request with the friend as its account, so the post is changed in
    // the same way as by a user. Without a friend nothing happens, and the answer is dropped.
    if (auto who = NextFriendOf(*Accounts::ById(event.by)))
        Answers::To({.path = path,
                     .form = {{"post_id", event.about}, {"content", content}},
                     .files = {},
                     .account = who});
}
void Reactions::Like(const Event& event) { AskAsFriend(event, "circle/circlePostStar", ""); }
void Reactions::Comment(const Event& event) {
    AskAsFriend(event, "circle/circlePostComment", Next(texts_["comments"]));
}

// A picture of their room, with what they say there; each once.
void Reactions::Post(const Event&) {
    auto& posts = World::Get().posts;
    // The counter starts at 0 with each new Reactions while the posts belong to the world, so
    // remarks that already stand there under the same person and words are passed over until a new
    // one is found or none is left.
    while (auto remark = residents_.Remark(remarks_++)) {
        const auto& [who, roomId, words] = *remark;
        if (std::ranges::any_of(posts, [&](const auto& post) {
                return post->user_id == who && post->content == words;
            }))
            continue;
        auto post = Create<::Post>();
        post->post_id = World::Get().NewId();
        post->user_id = who;
        post->content = words;
        post->room_id = roomId;
        post->album_url = World::FindRoom(roomId)->room_icon;
        post->create_time = Now();
        // New posts go to the front of the list.
        posts.insert(posts.begin(), post);
        return;
    }
}

// -- What happened, after how many seconds they do something about it, and what ------------------------------

const std::multimap<Reactions::Deed, Reactions::Reaction> Reactions::reactions = {
    {Message, {3, &Reactions::WriteBack, false}},
    {Follow, {4, &Reactions::FollowBack, false}},
    {Visit, {6, &Reactions::ReturnVisit, false}},
    {Words, {1.5, &Reactions::Answer}}, // said in a room
    {IntoRoom, {3, &Reactions::ComeAlong}},
    {IntoTeam, {3, &Reactions::JoinTeam}},
    {Leadership, {2, &Reactions::GiveTeamBack}}, // they don't go anywhere by themselves
    {Departure, {1, &Reactions::TravelAlong}},   // of their team
    {Publishing, {8, &Reactions::Like}},
    {Publishing, {15, &Reactions::Comment}},
};

// Each delay must be above 0: at 0 a habit would be due again at once, and the loop in Update()
// wouldn't end. Repeat() asks AreLively() for all of them, whatever their isLively says.
const std::vector<Reactions::Reaction> Reactions::habits = {
    {240, &Reactions::ComeBy},
    {900, &Reactions::CallHome},
    {300, &Reactions::Post},
};
