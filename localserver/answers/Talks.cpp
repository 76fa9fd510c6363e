// What people of the world say, and what there is to do in a room; talks.yaml has both.
#include "config/tables/BuiltInTables.h"
#include "engine/data/Yaml.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

#include <algorithm>

using engine::Yaml;

static Yaml File(std::string_view part) { return Answers::File("talks.yaml")[part]; }

// A line is either plain text, which becomes the content, or a map whose fields each get "dialog_"
// before their name. The fields are set after the defaults, so a line can bring its own type or
// camera.
static Json Line(const Yaml& line, const std::string& id) {
    Json told = Json::Object({{"dialog_id", id}, {"dialog_type", "1"}, {"dialog_camera", "0"}});
    if (line.IsText())
        told.Set("dialog_content", line.AsText());
    for (const Yaml::Member& field : line.Members())
        if (field.key != "answers")
            told.Set("dialog_" + field.key, field.value.AsText());
    char letter = 'a';
    // A line with answers is of type 2, whatever its fields say. Two answers become
    // dialog_answer_a and dialog_answer_b, in the order of the file.
    for (const Yaml& answer : line["answers"].Items()) {
        told.Set("dialog_type", "2");
        told.Set(std::string("dialog_answer_") + letter++, answer.AsText());
    }
    return told;
}

static Json TellTalk(const Question& question) {
    const Yaml talk = File("talks")[question["dialog_id"]];
    if (talk.IsNone())
        return Refuse("404", "Nobody says that");
    Json lines = Json::Array();
    for (const Yaml& line : talk.Items())
        lines.Append(Line(line, question["dialog_id"] + "-" + ToText(lines.Size() + 1)));
    // Lines are numbered from 1, by how many are there already: a talk "hello" with three lines
    // has hello-1 to hello-3.
    return Json::Object({{"dialog_list", lines}});
}

// -- Tasks: each shows once those before it are done -----------------------------------------------------------------

constexpr const char* DoneTasks = "scene tasks";

static Json About(const Yaml& task) {
    // The status is 0 because what gets listed is still open. The guide is switched on by the
    // presence of a way.
    return Json::Object({{"task_id", task["id"].AsText()},
                         {"task_name", task["name"].AsText()},
                         {"task_extend", task["way"].AsText()},
                         {"guide_id", task.Has("way") ? "1" : "0"},
                         {"task_status", 0}});
}

// A task is open while it isn't done itself and the one named in its "after", if there is one, is.
// Done tasks are kept by id without their scene, so an id may not be used again in another scene.
static bool IsOpen(const Account& user, const Yaml& task) {
    const Json& done = user.kept[DoneTasks];
    return !done.Has(task["id"].AsText()) &&
           (!task.Has("after") || done.Has(task["after"].AsText()));
}

static Json ListTasks(const Question& question) {
    Json list = Json::Array();
    for (const Yaml& task : File("tasks")[question["scene_id"]].Items())
        if (IsOpen(*question.account, task))
            list.Append(About(task));
    return Json::Object({{"task_list", list}});
}

static Json CompleteTask(const Question& question) {
    Account& user = *question.account;
    // Has to stay in a variable of its own, since `tasks` and the iterator found below point into
    // it.
    const Yaml scene = File("tasks")[question["scene_id"]];
    const std::string id = question["task_id"];
    const auto& tasks = scene.Items();
    // Only an open task is found. So one that is done already, or whose turn hasn't come, is
    // refused just like an unknown one, and the coins come once.
    auto task = std::ranges::find_if(
        tasks, [&](const Yaml& one) { return one["id"].AsText() == id && IsOpen(user, one); });
    if (task == tasks.end())
        return Refuse("404", "There is nothing to do");
    Json done = user.kept[DoneTasks].IsObject() ? user.kept[DoneTasks] : Json::Object();
    user.kept.Set(DoneTasks, done.Set(id, 1));
    int coins = engine::ToInt((*task)["coins"].AsText());
    Json reply = Json::Object({{"reward", Json::Object({{"reward_jb", coins}})}});
    // The reply has room for one next task: if several come after this one, the last of them in
    // the file is told. The others still show up in ListTasks.
    for (const Yaml& next : tasks)
        if (next["after"].AsText() == id)
            reply.Set("task", About(next));
    user.Give(reply, coins, 0);
    return reply;
}

// -- Short lessons ---------------------------------------------------------------------------------------------------

static Json EndLesson(const Question& question) {
    Account& user = *question.account;
    // Unlike the tasks, finished lessons are kept as a list of ids, so it has to be searched.
    Json done = user.kept["lessons"].IsArray() ? user.kept["lessons"] : Json::Array();
    const Json tables = BuiltInTables().value();
    for (const Json& lesson : tables["vantor_guide_newer"].Items()) {
        // The lesson is looked up before the finished ones, so an unknown id gives 404 and a known
        // but finished one 409.
        if (lesson["guide_id"].AsText() != question["guide_id"])
            continue;
        for (const Json& id : done.Items())
            if (id.AsText() == question["guide_id"])
                return Refuse("409", "That lesson is over");
        // The lesson is put down as over in the same step that pays for it, and this is what the
        // check above finds the next time.
        user.kept.Set("lessons", done.Append(question["guide_id"]));
        Json reply = Json::Object();
        user.Give(reply, lesson["reward_jb"].AsInt(), lesson["reward_zs"].AsInt());
        return reply;
    }
    return Refuse("404", "No such lesson");
}

const Answers::List talkAnswers = {
    {"scene/sceneMineTimelineDialog", &TellTalk},
    {"taskscene/tasksceneList", &ListTasks},
    {"taskscene/tasksceneComplete", &CompleteTask},
    {"user/userNewerGuideComplete", &EndLesson},
};
