// What there is to do for coins, diamonds and stars; tasks.yaml has it all. Each brings something once.
#include "localserver/Tasks.h"

#include "engine/data/Yaml.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Manners.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

using engine::Yaml;

// Progress is an object by task id, and each entry may have a day, a count and a mark that the
// reward was taken. Stars is a single sum.
constexpr const char *Progress = "task progress", *Stars = "task stars";
// These numbers go out as they are in task_status and guide_status, so their order is part of the
// replies.
enum { Open, Done, Taken };

static int Number(const Yaml& map, std::string_view name) {
    return engine::ToInt(map[name].AsText());
}

// One thing to be counted, from whichever part of the file. `list` tells which part, `id` is the
// key of its progress, and `chain` is filled only for steps of a chain. `told` keeps the YAML for
// fields that only the replies need.
struct Task {
    std::string list, id, kind, deed, about, name, chain;
    int need = 1, coins = 0, diamonds = 0, stars = 0;
    Yaml told;
};

// A need below 1 is raised to 1. With a need of 0 the count of 0 would already be enough, and the
// task would be done before anybody began.
static Task Read(const std::string& list, const Yaml& yaml) {
    return {.list = list,
            .id = yaml["id"].AsText(),
            .kind = yaml["kind"].AsText(),
            .deed = yaml["deed"].AsText(),
            .about = yaml["about"].AsText(),
            .name = yaml["name"].AsText(),
            .chain = "",
            .need = std::max(1, Number(yaml, "need")),
            .coins = Number(yaml, "coins"),
            .diamonds = Number(yaml, "diamonds"),
            .stars = Number(yaml, "stars"),
            .told = yaml};
}

// Read once and kept as long as the server runs, so a change to tasks.yaml shows after a restart.
static const Yaml& File() {
    static const Yaml file = Answers::File("tasks.yaml");
    return file;
}

// Puts the whole file into one flat list, once. The order counts: tasks are shown in it, and
// ListChains needs the steps of a chain to stand next to each other. Progress goes by id alone, so
// ids must differ between all the lists, and from the names of the lists too, under which their
// gifts are noted.
static const std::vector<Task>& All() {
    static const std::vector<Task> all = [] {
        std::vector<Task> tasks;
        for (const char* list : {"newer", "daily", "begin", "home"})
            for (const Yaml& yaml : File()[list]["tasks"].Items())
                tasks.push_back(Read(list, yaml));
        for (const Yaml& chain : File()["chains"].Items())
            for (const Yaml::Member& step : chain["steps"].Members()) {
                // Each step of a chain becomes a task of its own. A chain "walk" with the steps
                // 10: 50 and 100: 200 gives "walk-10", which needs 10 and brings 50 coins, and
                // "walk-100", which needs 100 and brings 200. Diamonds and stars come from the
                // chain and are the same for each step.
                Task task = Read("chains", chain);
                task.chain = task.id;
                task.id += "-" + std::string(step.key);
                task.need = engine::ToInt(std::string(step.key));
                task.coins = engine::ToInt(step.value.AsText());
                // The chain's name is a pattern, and the step's number goes into it.
                task.name = Format(task.name, step.key);
                tasks.push_back(task);
            }
        // The aims of all rooms share one list. Stages aren't tasks; StageStatus works them out
        // from their aims.
        for (const Yaml::Member& room : File()["rooms"].Members())
            for (const Yaml& stage : room.value["stages"].Items())
                for (const Yaml& aim : stage["aims"].Items())
                    tasks.push_back(Read("rooms", aim));
        return tasks;
    }();
    return all;
}

// -- How far somebody is -----------------------------------------------------------------------------------------

static int Today() { return Now() / (24 * 3600); }

// What was done for the day's tasks yesterday is over.
static Json ProgressOf(const Account& user, const std::string& list, const std::string& id) {
    // Only entries of the daily list grow old. What is over isn't deleted but answered with a
    // fresh entry for today, without count or mark, and the next Keep writes over the old one.
    // Other lists also get a day, but nobody compares it.
    const Json& progress = user.kept[Progress][id];
    bool isOver = list == "daily" && progress["day"].AsInt() != Today();
    return progress.IsObject() && !isOver ? progress : Json::Object({{"day", Today()}});
}
static void Keep(Account& user, const std::string& id, const Json& progress) {
    Json all = user.kept[Progress].IsObject() ? user.kept[Progress] : Json::Object();
    user.kept.Set(Progress, all.Set(id, progress));
}

// Never more than what is needed, so a count kept under a greater need than today's file has still
// shows as full.
static int CountOf(const Account& user, const Task& task) {
    return std::min(task.need, ProgressOf(user, task.list, task.id)["count"].AsInt());
}
// The mark is looked at first, as a task whose reward was taken still has its full count.
static int StatusOf(const Account& user, const Task& task) {
    return ProgressOf(user, task.list, task.id)["taken"].AsInt() ? Taken
           : CountOf(user, task) == task.need                    ? Done
                                                                 : Open;
}

// By default this counts what waits to be collected: done, but not taken. TakeAll passes Open to
// learn whether anything is left to do.
static int CountDone(const Account& user, std::string_view list, int status = Done) {
    return int(std::ranges::count_if(All(), [&](const Task& task) {
        return task.list == list && StatusOf(user, task) == status;
    }));
}
// The gift for a whole list is noted like a task whose id is the list's name. So the daily one can
// be had again the next day, and the others only once.
static bool HasTakenAll(const Account& user, const std::string& list) {
    return ProgressOf(user, list, list)["taken"].AsInt() == 1;
}

// Adds one to each open task that `counts` picks, then tells the person in a single message.
// Finished tasks are passed over, so their count stops at the need. The steps of a chain move
// together: after 11 deeds "walk-10" stands at 10 and "walk-100" at 11.
static void Count(Account& user, const std::function<bool(const Task&)>& counts) {
    Json days = Json::Object(), steps = Json::Object();
    std::string begun = "0";
    bool isNew = false;
    for (const Task& task : All()) {
        if (!counts(task) || StatusOf(user, task) != Open)
            continue;
        isNew = true;
        Json progress = ProgressOf(user, task.list, task.id);
        // ProgressOf has already dropped yesterday's count, so a daily task starts at 1 again.
        int count = progress["count"].AsInt() + 1;
        Keep(user, task.id, progress.Set("count", count));
        if (task.list == "daily")
            days.Set(task.id, count);
        // Steps are told by the type of their chain, so one entry stands for all its open steps.
        if (task.list == "chains")
            steps.Set(task.told["type"].AsText(), count);
        // Only a task that this very deed finishes is named; otherwise "0" goes out.
        if (task.list == "begin" && count == task.need)
            begun = task.id;
    }
    // Comes after the loop because CountDone reads what was kept in it. If nothing moved, no
    // message is sent.
    if (isNew)
        Rooms::Get().Notify(user.Id(), 9998,
                            Json::Object({{"daily_complete_num", CountDone(user, "daily")},
                                          {"achievement_complete_num", CountDone(user, "chains")},
                                          {"begin_complete_id", begun},
                                          {"daily_complete_ids", days},
                                          {"achievement_complete_ids", steps}}));
}

// For what the server itself sees happen: tasks are matched by their deed, while Report matches by
// kind. The same deed may move tasks in several lists at once.
void Tasks::Note(Account& user, const std::string& deed) {
    Count(user, [&](const Task& task) { return task.deed == deed; });
}
int Tasks::StarsOf(const Account& user) { return user.kept[Stars].AsInt(); }

static Json Report(const Question& question) {
    const std::string kind = question["task_type"];
    auto counts = [&](const Task& task) {
        // Tasks without a kind would otherwise match a report without one. A task that names
        // nothing in `about` takes any task_extend; one that does wants exactly that.
        return !task.kind.empty() && task.kind == kind &&
               (task.about.empty() || task.about == question["task_extend"]);
    };
    Count(*question.account, counts);
    const bool isSeen = kind == "9" || kind == "13" || kind == "20"; // likes, posts, follows
    // The second round asks for the status anew, so a task that the first one finished isn't
    // counted further.
    if (isSeen && Manners::AreStrange()) // it counts what it sees, and then what is reported, too
        Count(*question.account, counts);
    return Json::Object();
}

// This server has nothing to do for it.
static Json Accept(const Question&) { return Json::Object(); }

// -- Lists -------------------------------------------------------------------------------------------------------

static Json Money(int coins, int diamonds) {
    return Json::Object({{"reward_jb", coins}, {"reward_zs", diamonds}});
}
// What a whole list brings once nothing in it is open; TakeAll pays exactly this, so the pages
// show the true amounts.
static Json GiftFor(const std::string& list) {
    const Yaml gift = File()[list]["gift"];
    return Money(Number(gift, "coins"), Number(gift, "diamonds"));
}

// For the tasks' page and for the older one, which read different members.
static Json About(const Account& user, const Task& task) {
    // The reward is told twice, as one object and as single members, and both come from the same
    // task, so they agree. Tasks at home give their kind as type id, others the type from the
    // file.
    Json about = Json::Object(
        {{"task_id", task.id},
         {"task_type", task.kind},
         {"task_type_id", task.list == "home" ? task.kind : task.told["type"].AsText()},
         {"task_type_icon", task.told["icon"].AsText()},
         {"task_name", task.name},
         {"task_content", ""},
         {"task_need_num", task.need},
         {"task_finish_num", CountOf(user, task)},
         {"task_status", StatusOf(user, task)},
         {"task_reward", Money(task.coins, task.diamonds)},
         {"task_reward_jb", task.coins},
         {"task_reward_zs", task.diamonds},
         {"task_jump", ""},
         {"task_jump_id", task.told["way"].AsText()},
         {"task_type_prop", task.about}});
    // Left out altogether when the task is about nothing in particular.
    if (!task.about.empty())
        about.Set("type_prop", Json::Array({task.about}));
    return about;
}

static Json ListOf(const Account& user, std::string_view list) {
    Json tasks = Json::Array();
    for (const Task& task : All())
        if (task.list == list)
            tasks.Append(About(user, task));
    return tasks;
}

// Makes a list of lists, one for each chain, by watching where the chain's name changes. Steps
// a-1, a-2, b-1 become [[a-1, a-2], [b-1]].
static Json ListChains(const Account& user) {
    Json chains = Json::Array(), chain = Json::Array();
    std::string name;
    for (const Task& task : All()) {
        if (task.list != "chains")
            continue;
        // The exchange hands over the finished chain and leaves an empty one to go on with. The
        // last chain has no successor to close it, so it is added after the loop.
        if (task.chain != name && chain.Size() > 0)
            chains.Append(std::exchange(chain, Json::Array()));
        name = task.chain;
        chain.Append(About(user, task));
    }
    return chains.Append(chain);
}

// Here the steps of all chains come in one flat list, where TellChains groups them.
static Json TellBase(const Question& question) {
    const Account& user = *question.account;
    Json steps = ListOf(user, "chains");
    return Json::Object(
        {{"task", Json::Object({{"user_task",
                                 Json::Object({{"newer_reward", int(HasTakenAll(user, "newer"))},
                                               {"newer", ListOf(user, "newer")},
                                               {"daily", ListOf(user, "daily")},
                                               {"achievement", steps}})}})}});
}

// The mark for the gift is text here but a number in TellBase and TellDaily.
static Json TellNewer(const Question& question) {
    const Account& user = *question.account;
    return Json::Object({{"newer_reward", ToText(int(HasTakenAll(user, "newer")))},
                         {"final_reward", GiftFor("newer")},
                         {"task_list", ListOf(user, "newer")}});
}
// The gift is told as an object and as two single members, all from one GiftFor.
static Json TellDaily(const Question& question) {
    const Account& user = *question.account;
    Json gift = GiftFor("daily");
    return Json::Object({{"daily_reward", int(HasTakenAll(user, "daily"))},
                         {"daily_award_jb", gift["reward_jb"]},
                         {"daily_award_zs", gift["reward_zs"]},
                         {"final_reward", gift},
                         {"task_list", ListOf(user, "daily")}});
}
static Json TellChains(const Question& question) {
    return Json::Object({{"task_list", ListChains(*question.account)}});
}
static Json TellBegin(const Question& question) {
    return Json::Object({{"task_list", ListOf(*question.account, "begin")}});
}
static Json TellHome(const Question& question) {
    return Json::Object({{"task_list", ListOf(*question.account, "home")}});
}

// -- What they bring ---------------------------------------------------------------------------------------------

static Json Give(Account& user, int coins, int diamonds) {
    // The amounts go out both as numbers within the reward and as texts beside it. Nothing is
    // checked here: callers have to mark the reward as taken first.
    Json reply = Json::Object(
        {{"reward", Money(coins, diamonds)}, {"ajb", ToText(coins)}, {"azs", ToText(diamonds)}});
    user.Give(reply, coins, diamonds);
    return reply;
}
// Starts from ProgressOf, so count and day stay beside the mark. For a daily entry the mark
// thereby ends with the day.
static void Take(Account& user, const std::string& list, const std::string& id) {
    Keep(user, id, ProgressOf(user, list, id).Set("taken", 1));
}

// Makes one answer for each list, so that a task can only be taken by the path of its own list.
// The parameter refers to a variable because a text itself can't be a template argument.
template <const char* const& List>
static Json TakeOne(const Question& question) {
    Account& user = *question.account;
    std::string id = question["task_id"];
    // The id may come under either name; target_id counts only when task_id is empty.
    if (id.empty())
        id = question["target_id"];
    for (const Task& task : All()) {
        if (task.list != List || task.id != id)
            continue;
        // Open and Taken are refused alike, which is what keeps a reward from being paid twice.
        if (StatusOf(user, task) != Done)
            return Refuse("110192", "It isn't done, or you have it already");
        // With strange manners each third claim fails, the 3rd, the 6th and so on, counted over
        // all people but for each list apart. It happens before anything is marked, so asking
        // again brings the reward.
        static int claims = 0;
        if (Manners::AreStrange() && ++claims % 3 == 0)
            return Refuse("500", "Please try again");
        Take(user, task.list, id);
        // Stars are added up here and nowhere else in these answers; TakeAll and TakeGuide give
        // only coins and diamonds.
        user.kept.Set(Stars, Tasks::StarsOf(user) + task.stars);
        return Give(user, task.coins, task.diamonds)
            .Set("task_id", id)
            .Set("astar", ToText(task.stars));
    }
    return Refuse("404", "No such task");
}

template <const char* const& List>
static Json TakeAll(const Question& question) {
    Account& user = *question.account;
    // Each task has to be done, but its own reward may still be waiting: Done and Taken are both
    // good enough.
    if (CountDone(user, List, Open) > 0 || HasTakenAll(user, List))
        return Refuse("110192", "Not everything is done, or you have it already");
    // The list's name is given as list and as id, which is where HasTakenAll looks.
    Take(user, List, List);
    Json gift = GiftFor(List);
    return Give(user, gift["reward_jb"].AsInt(), gift["reward_zs"].AsInt());
}

// These have to be variables with a fixed place, as TakeOne and TakeAll take references to them.
// Their texts must be the list names used in All.
static constexpr const char *Newer = "newer", *Day = "daily", *Chains = "chains", *Begin = "begin",
                            *Home = "home";

// -- In rooms: stages, each with aims ------------------------------------------------------------------------------

static int StageStatus(const Account& user, const Yaml& stage) {
    // A taken stage is noted under its own id in the same progress as all tasks, so ids of stages
    // and rooms may not be those of any task.
    if (ProgressOf(user, "rooms", stage["id"].AsText())["taken"].AsInt())
        return Taken;
    // The aims decide: one that is open keeps the stage open, and one whose own reward was taken
    // counts as done.
    for (const Yaml& aim : stage["aims"].Items())
        if (StatusOf(user, Read("rooms", aim)) == Open)
            return Open;
    return Done;
}

// Serves for a stage and for the room as a whole, as both have an id, a reward and a text. The
// status is passed in because the two get it in different ways.
static Json AboutStage(const Account& user, const Yaml& stage, int status) {
    Json aims = Json::Array();
    for (const Yaml& aim : stage["aims"].Items()) {
        const Task task = Read("rooms", aim);
        // About leaves the content empty, and the guide shows the name there.
        aims.Append(About(user, task).Set("task_content", task.name));
    }
    return Json::Object({{"guide_status", status},
                         {"task_target", Number(stage, "id")},
                         {"reward", Money(Number(stage, "coins"), Number(stage, "diamonds"))},
                         {"reward_desc", stage["about"].AsText()},
                         {"task_list", aims}});
}

static Json TellGuide(const Question& question) {
    const Account& user = *question.account;
    const Yaml room = File()["rooms"][question["type"]];
    if (room.IsNone())
        return Json::Object(); // nothing to do there
    Json stages = Json::Array();
    int done = 0;
    for (const Yaml& stage : room["stages"].Items()) {
        int status = StageStatus(user, stage);
        // Counts stages that are done and those already taken.
        done += status != Open;
        stages.Append(AboutStage(user, stage, status));
    }
    bool isTaken = ProgressOf(user, "rooms", room["id"].AsText())["taken"].AsInt();
    // With stages Taken, Done and Open, 2 of 3 are finished and the room stays open. Once all are,
    // its own reward can be had, even if those of the stages haven't been.
    Json guide = AboutStage(user, room, isTaken ? Taken : done == int(stages.Size()) ? Done : Open);
    guide.Set("task_num", int(stages.Size())).Set("task_num_finish", done);
    // The name task_list is used on two levels: outside it holds the room, and within the room it
    // holds the stages, in place of what AboutStage put there.
    return Json::Object({{"task_list", guide.Set("task_list", stages)}});
}

static Json TakeGuide(const Question& question) {
    Account& user = *question.account;
    // Works from the same reply that people are shown, so status and reward can't differ from it.
    // The question therefore needs the room's type as well as the goal.
    const Json guide = TellGuide(question)["task_list"];
    // The room is a goal like its stages, so both go through one loop.
    std::vector<Json> targets = {guide};
    for (const Json& stage : guide["task_list"].Items())
        targets.push_back(stage);
    for (const Json& target : targets) {
        if (target["task_target"].AsText() != question["target_id"])
            continue;
        if (target["guide_status"].AsInt() != Done)
            return Refuse("110192", "It isn't done, or you have it already");
        // The goal is compared as a number made from the id, but kept under the text of the
        // question. Ids of stages and rooms must therefore be plain numbers: "07" would be told as
        // 7, and its mark never found again.
        Take(user, "rooms", question["target_id"]);
        return Give(user, target["reward"]["reward_jb"].AsInt(),
                    target["reward"]["reward_zs"].AsInt());
    }
    return Refuse("404", "No such goal");
}

const Answers::List taskAnswers = {
    {"task/taskUser", &TellBase},
    {"task/taskNewer", &TellNewer},
    {"task/taskDaily", &TellDaily},
    {"task/achievementList", &TellChains},
    {"task/taskBegin", &TellBegin},
    {"task/taskHome", &TellHome},
    {"task/taskNewerReceive", &TakeOne<Newer>},
    {"task/taskDailyReceive", &TakeOne<Day>},
    {"task/achievementReceive", &TakeOne<Chains>},
    {"task/taskBeginReceive", &TakeOne<Begin>},
    {"task/taskHomeReceive", &TakeOne<Home>},
    {"task/taskNewerComplete", &TakeAll<Newer>},
    {"task/taskDailyComplete", &TakeAll<Day>},
    {"task/taskBeginComplete", &TakeAll<Begin>},
    {"task/taskHomeComplete", &TakeAll<Home>},
    {"task/taskFlush", &Accept},
    {"task/taskRecordTest", &Accept},
    {"task/taskRecordForClient", &Report},
    {"task/taskGuide", &TellGuide},
    {"task/taskGuideReceive", &TakeGuide},
};
