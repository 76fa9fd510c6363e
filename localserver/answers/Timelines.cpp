// What happens in a scene by itself. timelines/<scene id>.yaml has it in words; clients get it with numbers.
#include "engine/data/Yaml.h"
#include "engine/files/Files.h"
#include "engine/math/Vector.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

#include <algorithm>

using engine::Yaml;

// Turns a scene's timelines, whose steps are named and lead to each other by name, into the
// numbered graph that clients get. TellTimelines reads the scene's file and hands each line to
// Line, which numbers the steps, looks up their kinds in the two tables here and gathers the links
// between them. ToJson and Points convert the settings along the way, and TellElement uses the
// same helpers on elements.yaml. A misspelt step or kind throws an Error with its place in the
// file, while a scene without a file simply has an empty timeline.
static const std::map<std::string, int> triggers = {
    {"Continued", 1}, {"Collider", 2}, {"Condition", 3},   {"Item", 4},     {"Talk", 5},
    {"Random", 7},    {"SPK_Task", 9}, {"FirstEnter", 10}, {"CurTask", 11}, {"ClickObj", 12}};
// "Talk" stands in both tables with different numbers, 5 as a trigger and 6 as an action, so a
// word can be looked up only once it is known whether the step waits or does something.
static const std::map<std::string, int> actions = {
    {"Teleport", 1},       {"Delay", 2},         {"CameraPath", 3},      {"CreateItem", 4},
    {"Talk", 6},           {"PlayerAnim", 7},    {"NpcPath", 9},         {"Voice", 10},
    {"Effect", 11},        {"NpcActive", 12},    {"SPK_RandomTask", 13}, {"SPK_SubmitTask", 14},
    {"ActiveSceneUI", 15}, {"CompleteTask", 16}, {"StartGuide", 17}};

// Where Below gives no path or no file stands there, the result is an empty Yaml instead of a
// failed read, so callers test with IsMap.
static Yaml File(const std::string& name) {
    auto path = engine::Files::Below(Answers::Folder() + "/timelines", name + ".yaml");
    return path && engine::Files::IsFile(*path) ? Answers::File("timelines/" + name + ".yaml")
                                                : Yaml();
}

// Missing parts count as 0 and those after the third are ignored: [1, 2] gives (1, 2, 0).
static Vector3 VectorOf(const Yaml& list) {
    const auto& parts = list.Items();
    auto part = [&](std::size_t i) {
        return i < parts.size() ? engine::ToFloat(parts[i].AsText()) : 0;
    };
    return {part(0), part(1), part(2)};
}
static Json ToJson(Vector3 v) { return Json::Object({{"x", v.x}, {"y", v.y}, {"z", v.z}}); }

static Json ToJson(const Yaml& value) {
    const auto& items = value.Items();
    auto isNumber = [](const Yaml& item) { return engine::ParseNumber(item.AsText()).has_value(); };
    // Exactly three numbers are taken for a vector wherever they stand: [1, 2, 3] becomes x, y and
    // z, but [1, 2] stays a list. This must come before the test for lists, which would catch
    // both.
    if (items.size() == 3 && std::ranges::all_of(items, isNumber))
        return ToJson(VectorOf(value));
    if (value.IsList()) {
        Json list = Json::Array();
        for (const Yaml& item : items)
            list.Append(ToJson(item));
        return list;
    }
    if (value.IsMap()) {
        Json map = Json::Object();
        for (const auto& [key, member] : value.Members())
            map.Set(key, ToJson(member));
        return map;
    }
    // Plain values arrive as text, so their spelling decides the type: "true" becomes a boolean,
    // "12" an integer, "1.5" a number and the rest strings. Integers are tried first, as 12 would
    // pass for a number too.
    const std::string& text = value.AsText();
    if (text == "true" || text == "false")
        return text == "true";
    if (auto whole = engine::ParseInteger(text))
        return *whole;
    return isNumber(value) ? Json(*engine::ParseNumber(text)) : Json(text);
}

// Handles that lead smoothly through all of them, as the editor's would.
static Json Points(const Yaml& points) {
    const auto& items = points.Items();
    // Without points this is -1 and the loop never runs, so the clamp in `place` never sees an
    // upper bound below its lower one.
    const int last = int(items.size()) - 1;
    auto place = [&](int i) { return VectorOf(items[std::size_t(std::clamp(i, 0, last))]["pos"]); };
    Json list = Json::Array();
    for (int i = 0; i <= last; ++i) {
        // Inside the path the neighbours lie two stretches apart, at the ends only one because
        // `place` clamps; so a sixth or a third of the way is about a third of one stretch. For x
        // at 0, 3 and 9 the handles are 3/3 = 1, 9/6 = 1.5 and 6/3 = 2. A single point gets 0.
        Vector3 way = (place(i + 1) - place(i - 1)) / (i == 0 || i == last ? 3.0f : 6.0f);
        Json point = Json::Object({{"handlenext", ToJson(way)},
                                   {"handleprev", ToJson(way * -1)},
                                   {"rotCurveType", 21}, // even
                                   {"posCurveType", 21}});
        // The file's own members are set last, so a handle or curve type written there replaces
        // the computed one.
        for (const auto& [key, value] : items[std::size_t(i)].Members())
            point.Set(key, ToJson(value));
        list.Append(point);
    }
    return list;
}

static Json Line(const Yaml& line, const std::string& name, int id) {
    std::map<std::string, int> numbers = {{"start", 0}};
    // All steps get their numbers before any link is followed, since "then" may name a step that
    // comes later. The size before insertion is the next free number: "start" holds 0, so the
    // first step gets 1.
    for (const auto& [node, about] : line.Members())
        if (about.Has("wait") || about.Has("do"))
            numbers.emplace(node, int(numbers.size()));
    Json told = Json::Object({{"id", id}, {"name", name}}), nodes = Json::Array();
    Json before = Json::Array(), after = Json::Array();
    auto follow = [&](int node, const Yaml& next) {
        Json ids = Json::Array();
        auto add = [&](const Yaml& word) {
            auto found = numbers.find(word.AsText());
            if (found == numbers.end())
                throw Error(word.Place() + ": there is no step " + word.AsText());
            ids.Append(found->second);
        };
        if (next.IsText())
            add(next);
        std::ranges::for_each(next.Items(), add);
        // These two arrays are the keys and values of one dictionary and must grow together. If
        // step 1 leads to steps 2 and 3, `before` gets 1 and `after` gets [2, 3] at the same
        // position.
        before.Append(node);
        after.Append(ids);
    };
    for (const auto& [node, about] : line.Members()) {
        // "start" has a number but no kind, so it must leave here before the lookup below, which
        // would throw. It appears in the links only, not among the nodes.
        if (node == "start") {
            follow(0, about);
            continue;
        }
        if (!numbers.contains(node)) { // of the line itself
            told.Set(node, ToJson(about));
            continue;
        }
        // A step with both "wait" and "do" counts as waiting; its "do" is then left out of the
        // step.
        const bool waits = about.Has("wait");
        const std::string& word = about[waits ? "wait" : "do"].AsText();
        const auto& kinds = waits ? triggers : actions;
        auto kind = kinds.find(word);
        if (kind == kinds.end())
            throw Error(about.Place() + ": unknown: " + word);
        Json step = Json::Object({{"id", numbers[node]},
                                  {"type", waits ? 0 : 1},
                                  {"typeId", kind->second},
                                  {"isWaitInput", about.Has("needs all")}});
        // "then" goes into the links instead of the step; other settings keep their own names.
        for (const auto& [key, value] : about.Members())
            if (key == "then")
                follow(numbers[node], value);
            else if (key != "wait" && key != "do" && key != "needs all")
                step.Set(key, key == "points" ? Points(value) : ToJson(value));
        nodes.Append(step);
    }
    return told.Set("nodes", nodes)
        .Set("nextNodeDict", Json::Object({{"m_base_key", before}, {"m_base_TValue", after}}));
}

static Json TellTimelines(const Question& question) {
    const Yaml file = File(question["scene_id"]);
    if (!file.IsMap())
        return Json::Object({{"scene_timeline", ""}});
    Json lines = Json::Array(), boxes = Json::Array(), names = Json::Array();
    // The size is taken before the line is appended, so ids count from 1.
    for (const auto& [name, line] : file["lines"].Members())
        lines.Append(Line(line, name, int(lines.Size()) + 1));
    for (const auto& [name, box] : file["boxes"].Members())
        boxes.Append(ToJson(box).Set("boxName", name));
    for (const Yaml& name : file["names"].Items()) // things have them as their `guid`
        names.Append(name.AsText());
    Json document =
        Json::Object({{"lines", lines},
                      {"colliderBoxies", boxes},
                      {"idDict", Json::Object({{"m_base_key", names}, {"m_base_TValue", names}})}});
    // The document travels as a string of JSON within the JSON answer, so it is written out here.
    return Json::Object({{"scene_timeline", document.Write()}});
}

// What only a timeline brings.
static Json TellElement(const Question& question) {
    const Yaml element = File("elements")[question["element_id"]];
    if (!element.IsMap())
        return Refuse("404", "There is no such thing");
    Json components = Json::Array();
    for (const auto& [kind, settings] : element["components"].Members())
        components.Append(ToJson(settings).Set("componentkey", kind));
    return Json::Object(
        {{"element_info", Json::Object({{"element_id", question["element_id"]},
                                        {"element_name", question["element_id"]},
                                        {"element_category", "10"},
                                        {"model_prefab", element["model"].AsText()},
                                        {"model_components", components.Write()}})}});
}

const Answers::List timelineAnswers = {
    {"scene/sceneMineTimeline", &TellTimelines},
    {"scene/sceneMineTimelineElement", &TellElement},
};
