/*
 * Runs the people who live in the rooms. The constructor reads them from residents.yaml and puts
 * each at a point of their way or on a seat; from then on Update moves them in small steps. In a
 * step Look first notes which visitors a room has and where, and Live then lets each person greet,
 * take part in an action with a visitor, walk or rest, all relying on what Look has just noted.
 * What somebody does now is kept in Person, and Show passes it on only when it has changed. All
 * times are seconds of time_, which Update takes from its caller's clock.
 */
#include "localserver/Residents.h"

#include "interaction/DoubleAction.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Figures.h"
#include "localserver/Reactions.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"

#include <cmath>
#include <numbers>

using engine::Yaml;

static constexpr double Step = 0.1; // seconds, as clients tell of theirs
// Twelve is a multiple of both 4 and 6, so a clip of either length stops at the end of a whole
// turn.
static constexpr double Round = 12; // clips that go round last so long; they take 4 or 6

// -- Who they are ------------------------------------------------------------------------------------

static Vector3 Point(const Yaml& at) {
    const auto& numbers = at.Items();
    if (numbers.size() != 3)
        throw Error(at.Place() + ": a point has three numbers");
    auto number = [&](int i) { return engine::ToFloat(numbers[i].AsText()); };
    return {number(0), number(1), number(2)};
}

static std::vector<std::string> Texts(const Yaml& list) {
    std::vector<std::string> texts;
    for (const Yaml& item : list.Items())
        texts.push_back(item.AsText());
    return texts;
}

// On the nearest thing with seats.
static void SitDown(const std::string& userId, const Room& room, Vector3 near, int place) {
    auto document = DocumentOf(room);
    if (!document)
        throw Error(document.error());
    Protos::SinglePersonActionSync seat;
    // Only seats nearer than 1.5 count, measured along the ground without the height. Each hit
    // lowers the limit, so the last one kept is the nearest.
    float nearest = 1.5f;
    for (const Json& thing : (*document)["scene_data"]["mbuilds"][0].Items()) {
        auto numbers = engine::Split(thing["pos"].AsText(), ",");
        float x = engine::ToFloat(numbers.at(0)) - near.x,
              z = engine::ToFloat(numbers.at(2)) - near.z;
        bool isSeat = thing["objcomponents"].Write().contains("SingPersonActionSave");
        if (!isSeat || std::hypot(x, z) >= nearest)
            continue;
        nearest = std::hypot(x, z);
        seat.Guid = thing["guid"].AsText();
    }
    // No Guid means that the loop found no seat near enough. The error ends the loading, so a
    // wrong point in the file shows at once.
    if (std::string(seat.Guid).empty())
        throw Error(Format("residents.yaml: {0} has no seat in {1}", userId, room.room_id));
    seat.Userid = userId;
    seat.Index = place;
    seat.Isexecute = true;
    Figures::SetState(userId, "SinglePersonActionSync_" + userId, seat.Serialize());
}

// Others belong to those who play there.
bool Residents::IsForAll(const std::string& roomId) {
    constexpr int firstGame = 50;
    auto room = World::FindRoom(roomId);
    // A room that the world doesn't know counts as one for all. So the constructor doesn't skip
    // it, and MoveIn throws for the first person listed there.
    return !room || (room->room_type < firstGame && !Rooms::IsGame(room->room_type));
}

Residents::Residents() {
    const Yaml file = Answers::File("residents.yaml");
    for (const auto& [room, about] : file.Members()) {
        if (!IsForAll(room))
            continue;
        // The reference is good only until homes_ grows again, so it mustn't outlive this round of
        // the loop.
        Home& home = homes_.emplace_back(room, Texts(about["says"]));
        for (const Yaml& person : about["people"].Items())
            MoveIn(home, person);
    }
}

void Residents::MoveIn(Home& home, const Yaml& about) {
    auto account = Accounts::ByName(about["who"].AsText());
    // The order matters: lives_ gets its entry only when the account and the room exist.
    // try_emplace fails for an id that is there already, so somebody listed twice is an error,
    // too.
    if (!account || !World::FindRoom(home.room) ||
        !lives_.try_emplace(account->Id(), home.room, about).second)
        throw Error(about.Place() + ": nobody can live there");
    Settle(home, *account, about);
}

void Residents::Settle(Home& home, const Account& account, const Yaml& about) {
    Person person;
    person.id = account.Id();
    person.isInStep = about.Has("together");
    person.does = Texts(about[person.isInStep ? "together" : "does"]);
    person.sits = about.Has("sits");
    for (const Yaml& at : about["way"].Items())
        person.way.push_back(Point(at));
    // A seat replaces the way by a single point. The random choice below can then only give 0, and
    // there is no other point to walk to.
    if (person.sits)
        person.way = {Point(about["sits"])};
    person.at = Random(0, int(person.way.size()) - 1);
    person.position = person.way.at(person.at);
    person.yaw = person.turnsTo = person.looks = engine::ToFloat(about["looks"].AsText());
    // Those with a list of their own pause now and then, and Any has something to choose from even
    // if that list is empty. Those in step keep their list as it is written.
    if (!person.isInStep)
        person.does.push_back("idle");

    Figures::Enter(account, home.room);
    if (person.sits)
        SitDown(person.id, *World::FindRoom(home.room), person.position,
                engine::ToInt(about["place"].AsText()));
    Show(person);
    home.people.push_back(std::move(person));
}

// -- What they do ------------------------------------------------------------------------------------

int Residents::Random(int from, int to) { return std::uniform_int_distribution(from, to)(random_); }
// The list needs at least one entry: without one the range would be 0 to -1, which the
// distribution doesn't allow.
const std::string& Residents::Any(const std::vector<std::string>& texts) {
    return texts.at(Random(0, int(texts.size()) - 1));
}

void Residents::Update(std::uint32_t now) {
    // Calls that come too early do nothing: after a step at 5000 the next one is due at about
    // 5100. A late call makes a single step, so after a delay people are behind rather than making
    // a leap.
    if (now < (time_ + Step) * 1000)
        return;
    time_ = now / 1000.;
    WelcomeGuests();
    for (Home& home : homes_) {
        Look(home);
        if (home.people.empty() || home.seen.empty())
            continue;
        for (Person& person : home.people)
            Live(home, person);
        if (time_ < home.talks || home.says.empty())
            continue;
        // talks is 0 until somebody has been seen here. The first time round nobody speaks, and
        // only the time of the first line is set, 10 to 24 seconds ahead.
        if (home.talks > 0) { // each in turn
            const std::size_t line = home.said++;
            Figures::Say(home.people[line % home.people.size()].id,
                         home.says[line % home.says.size()]);
        }
        // After the last line there is a pause of 300 seconds: with three lines that is when said
        // is 3, 6, 9 and so on.
        const bool isAllSaid = home.said > 0 && home.said % home.says.size() == 0;
        home.talks = time_ + (isAllSaid ? 300 : Random(10, 24));
    }
}

// Height is left out: who stands on something is as near as somebody on the ground below.
static float Distance(Vector3 a, Vector3 b) { return std::hypot(a.x - b.x, a.z - b.z); }
// 0 is along z and 90 along x, which is why x comes first in atan2: from (0, 0, 0) to (1, 0, 0)
// gives 90.
float Residents::Towards(Vector3 from, Vector3 to) {
    return std::atan2(to.x - from.x, to.z - from.z) * 180 / std::numbers::pi_v<float>;
}
static std::optional<Vector3> Nearest(const std::vector<Vector3>& places, Vector3 to) {
    auto found = std::ranges::min_element(places, {}, [=](Vector3 at) { return Distance(at, to); });
    return found == places.end() ? std::nullopt : std::optional(*found);
}

// There must be somebody in the home, as the result is used without a check; callers test that
// first.
Residents::Person& Residents::NearestTo(Vector3 place, Home& home) {
    auto distance = [=](const Person& person) { return Distance(person.position, place); };
    return *std::ranges::min_element(home.people, {}, distance);
}

// It stays as short as it can be: who comes back to it has gone in a circle.
static void Extend(std::vector<Vector3>& trail, Vector3 place) {
    constexpr float step = 0.6f;
    auto near = [=](Vector3 at) { return Vector3::Distance(at, place) < step; };
    // This finds the earliest point within 0.6 of the place and cuts off all that follow it. After
    // A, B and C, coming back to A leaves just A. Near the last point nothing is cut, so who
    // stands still adds nothing.
    auto known = std::ranges::find_if(trail, near);
    if (known == trail.end())
        trail.push_back(place);
    else
        trail.erase(known + 1, trail.end());
}

// In the air, or in a boat: nobody can follow them there.
static bool IsOffTheGround(const std::string& visitorId) {
    // Visitors share their position under their own id, so the id is the key as well. If it can't
    // be read they count as on the ground.
    auto told = Protos::SyncUserPosition::Parse(Rooms::Get().StateOf(visitorId, visitorId));
    if (!told)
        return false;
    const bool isAboard = !told->TrafficID.empty() && told->TrafficID != "0";
    return isAboard || told->Ani.starts_with("jump");
}

// Who is new is greeted by whoever stands nearest.
void Residents::Look(Home& home) {
    const Rooms& rooms = Rooms::Get();
    std::set<std::string> here;
    // seen still has the visitors of the last step here, so a trail goes one step after its
    // visitor. A trail begun below is kept next time, since seen is replaced at the end.
    std::erase_if(home.trails, [&](const auto& trail) { return !home.seen.contains(trail.first); });
    home.visitors.clear();
    for (const std::string& id : rooms.PeopleIn(home.room)) {
        auto place = rooms.PlaceOf(id);
        // Those who live here are in the room's list as well and mustn't count as visitors. Who
        // has no place yet is left out until there is one, and is greeted then.
        if (!place || std::ranges::count(home.people, id, &Person::id) > 0)
            continue;
        here.insert(id);
        home.visitors.push_back(*place);
        // The first place is taken even in the air, so that each visitor's trail has at least one
        // point.
        if (Trail& trail = home.trails[id]; trail.empty() || !IsOffTheGround(id))
            Extend(trail, *place);
        if (home.seen.contains(id) || home.people.empty())
            continue;
        // Pairs compare sits first, and false comes before true: somebody standing ten away is
        // chosen before somebody sitting one away. Who sits is chosen only if all do.
        auto waits = [&](const Person& one) { // who sits doesn't wave
            return std::pair(one.sits, Distance(one.position, *place));
        };
        std::ranges::min_element(home.people, {}, waits)->greets = time_ + Random(15, 30) / 10.;
    }
    // This comes last because the tests above need the old set. Who leaves and comes back is new
    // again and gets another greeting.
    home.seen = std::move(here);
}

void Residents::Say(Person& person, Vector3 to, const std::string& words, const std::string& clip) {
    Figures::Say(person.id, words);
    if (!person.asked.empty()) // their hands are full
        return;
    // If they were on their way, Rest sees later that they are short of their point and lets them
    // walk on.
    person.walks = false;
    person.turnsTo = Towards(person.position, to);
    Begin(person, clip);
}

void Residents::Answer(const std::string& visitorId, const std::string& words,
                       const std::string& clip) {
    auto place = Rooms::Get().PlaceOf(visitorId);
    for (Home& home : homes_)
        if (place && home.seen.contains(visitorId) && !home.people.empty()) {
            Person& person = NearestTo(*place, home);
            const float far = Distance(person.position, *place);
            // The visitor's own place is in the list, too, and gives one hit. Only a second one
            // means that another visitor is nearer than this person.
            auto isNearer = [&](Vector3 at) { return Distance(at, *place) < far; };
            // They talk to those who are nearer.
            if (std::ranges::count_if(home.visitors, isNearer) > 1)
                continue;
            person.greets = 0; // this is the greeting
            Say(person, *place, words, clip);
        }
}

std::optional<Residents::Words> Residents::Remark(int number) const {
    std::size_t longest = 0;
    for (const Home& home : homes_)
        longest = std::max(longest, home.says.size());
    // Counts through the first line of each home, then through the second ones. If one home has A1
    // and A2 and another B1, then 0 is A1, 1 is B1, 2 is A2 and 3 is nothing.
    for (std::size_t line = 0; line < longest; ++line)
        for (const Home& home : homes_)
            if (line < home.says.size() && number-- == 0) {
                // The first by id of those who live there, even if they are on a visit. A home
                // with lines needs somebody in lives_, as the result isn't checked.
                auto who = std::ranges::find_if(
                    lives_, [&](const auto& one) { return one.second.room == home.room; });
                return Words{who->first, home.room, home.says[line]};
            }
    return std::nullopt;
}

void Residents::Live(Home& home, Person& person) {
    static const std::vector<std::string> greetings = {"Hi there!", "Hello!", "Oh, hello!",
                                                       "Welcome!", "Hey, come in!"},
                                          knocks = {"Knock, knock!", "Here I am!",
                                                    "Hi! I was just around the corner."};
    if (person.greets > 0 && time_ > person.greets) {
        person.greets = 0;
        // There is a nearest visitor: Update leaves out homes where seen is empty, and Look fills
        // seen and visitors together.
        Say(person, *Nearest(home.visitors, person.position),
            Any(person.host.empty() ? greetings : knocks), "wave");
    }
    // This comes before walking and resting: while a visitor asks for something it clears walks
    // and moves until ahead, so that neither of them starts anything.
    DoTogether(home, person);
    if (!person.host.empty())
        Accompany(home, person);
    // Who sits stays as Settle has shown them; only the words and answers above go out.
    if (person.sits)
        return;
    if (person.walks)
        Walk(home, person);
    else
        Rest(home, person);
    constexpr float mostTurn = 36; // in a step
    // The remainder lies between -180 and 180, so they turn the shorter way: from 350 to 10 it is
    // 20, not -340. A half turn takes five steps.
    float turn = std::remainder(person.turnsTo - person.yaw, 360.f);
    person.yaw += std::clamp(turn, -mostTurn, mostTurn);
    Show(person);
}

// They say yes after a moment, unless they sit. Clients bring the two together: there they go on. Whoever was carried off
// stays a little.
void Residents::DoTogether(const Home& home, Person& person) {
    // There is no event for a request: each step reads again what the visitor shares, and an
    // invitation holds as long as it stands there. asked, wanted, answers and isHeld remember
    // between steps how far it has come.
    enum Word { Invite, Accept, Refuse = 3 };
    constexpr int lasting = int(DoubleAction::PrincessEmbrace);
    constexpr const char *key = "PushDoublePersonAction", *nobody = "567";
    auto tell = [&](const std::string& whom, int what, Word word) {
        Protos::SendPlayerInter answer;
        answer.SendUserID = person.id;
        answer.BeinterUserID = whom;
        answer.ActionType = what;
        answer.Type = word;
        Figures::Share(person.id, key, answer.Serialize());
    };
    auto asks = [&](const std::string& visitor) { // and for what; -1: they don't
        auto told = Protos::SendPlayerInter::Parse(Rooms::Get().StateOf(visitor, key));
        return told && told->Type == Invite && told->BeinterUserID == person.id ? told->ActionType
                                                                                : -1;
    };
    // One visitor at a time, the first by id; others have to wait until that one lets go.
    if (person.asked.empty()) {
        auto visitor =
            std::ranges::find_if(home.seen, [&](const std::string& id) { return asks(id) >= 0; });
        if (visitor == home.seen.end())
            return;
        person.asked = *visitor;
        person.wanted = -1;
    }
    auto place = Rooms::Get().PlaceOf(person.asked);
    const int what = asks(person.asked);
    if (what < 0 || !place) { // the visitor has let go, or is gone
        // Whoever was held is now the guest of that visitor for 15 seconds, unless they are on a
        // visit already.
        if (std::exchange(person.isHeld, false) && person.host.empty()) {
            person.host = person.asked;
            person.leaves = time_ + 15;
        }
        person.asked.clear();
        // Makes Show send the place again even if nothing has changed here, since clients may have
        // moved the person meanwhile.
        person.last.clear();
        return tell(nobody, 0, Refuse);
    }
    // Any change of the action starts the wait anew, and so does the first one, as wanted was -1.
    // The answer is due a second later.
    if (std::exchange(person.wanted, what) != what) { // a new wish, maybe right after another one
        person.isHeld = false;
        person.answers = time_ + 1;
    }
    person.walks = false;
    person.clip = "idle";
    person.until = time_ + 1;
    person.turnsTo = Towards(person.position, *place);
    // answers goes back to 0 once the reply is out, so each wish gets one reply, however long the
    // visitor goes on asking.
    const bool answers = person.answers > 0 && time_ >= person.answers, agrees = !person.sits;
    // Who is held follows the visitor in each step. Who has just agreed is put 0.7 from the
    // visitor on the line between them: with the visitor at 0 and the person at 3 that is 0.7.
    if (person.isHeld)
        person.position = Beside(person.asked, 90, 1); // where clients leave whom they let go
    else if (answers && agrees)
        person.position = *place + (person.position - *place).Normalised() * 0.7f;
    if (!answers)
        return;
    person.answers = 0;
    person.isHeld = agrees && what >= lasting;
    tell(person.asked, what, agrees ? Accept : Refuse);
    if (!agrees && Reactions::AreLively())
        Figures::Say(person.id, "Maybe later. I only just sat down!");
}

void Residents::Walk(Home& home, Person& person) {
    constexpr float stride = 2 * Step; // as fast as the legs of "walk" go
    constexpr float shoulders = 0.8f;
    Vector3 goal = person.way[person.at];
    Vector3 way = goal - person.position;
    float left = way.Length();
    // The last step ends exactly on the point. It also keeps a way of length 0 out of the
    // division.
    Vector3 next = left <= stride ? goal : person.position + way * (stride / left);
    auto inTheWay = Nearest(home.visitors, next);
    // The last condition lets them walk away from a visitor who is already too close; without it
    // they would be stuck there. walks stays true, so who waits tries again in the next step.
    if (inTheWay && Distance(*inTheWay, next) < shoulders &&
        Distance(*inTheWay, next) < Distance(*inTheWay, person.position)) {
        person.clip = "idle"; // lets the visitor pass
        return;
    }
    person.clip = "walk";
    person.turnsTo = Towards(person.position, goal);
    person.position = next;
    person.walks = left > stride;
    if (!person.walks)
        Begin(person, "idle");
}

void Residents::Rest(Home& home, Person& person) {
    constexpr float near = 2.5f;
    if (time_ > person.until) {
        if (Distance(person.position, person.way[person.at]) > 0.1f) { // somebody stopped them
            person.walks = true;
            return;
        }
        // Two times out of three they walk on, otherwise they do something here.
        if (person.way.size() > 1 && Random(0, 2) > 0) {
            // They go up and down their way, not round: at the last point back, at the first one
            // forward, and in between either way by chance.
            bool isBack = person.at + 1 == person.way.size() || (person.at > 0 && Random(0, 1));
            person.at += isBack ? -1 : 1;
            person.walks = true;
            return;
        }
        if (person.isInStep) {
            // The turn comes from the clock alone, so all with the same list choose the same clip.
            // At 30 seconds it is turn 2, the third clip of three, and until becomes 36 in place
            // of what Begin has set.
            const auto turn = std::size_t(time_ / Round);
            Begin(person, person.does[turn % person.does.size()]);
            person.until = double(turn + 1) * Round;
        } else
            Begin(person, Any(person.does));
        person.turnsTo = person.looks;
    }
    auto visitor = Nearest(home.visitors, person.position);
    // Only who is idle turns to a visitor; a dance or another clip keeps its direction.
    if (person.clip == "idle" && visitor && Distance(*visitor, person.position) < near)
        person.turnsTo = Towards(person.position, *visitor);
}

// Some clips end by themselves; the others go round.
void Residents::Begin(Person& person, const std::string& clip) {
    static const std::map<std::string, double> once = {
        {"wave", 2.3}, {"clap", 2.4}, {"bow", 2.3}, {"hurray", 2.1}, {"think", 3}};
    auto length = once.find(clip);
    person.clip = clip;
    // Begun at 10, a wave ends at 12.3, idle somewhere from 13 to 19, and any other clip at 22.
    person.until = time_ + (length != once.end() ? length->second
                            : clip == "idle"     ? Random(3, 9)
                                                 : Round);
}

// -- What others see and hear ------------------------------------------------------------------------

void Residents::Show(Person& person) {
    std::string now = ToText(person.position) + person.clip + ToText(person.yaw);
    if (now == person.last)
        return;
    person.last = now;
    Figures::Show(person.id, person.position, person.yaw, person.clip);
}
