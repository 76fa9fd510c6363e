/*
 * Rewrites what the server is about to say by a table from manners.yaml, both its messages and its
 * JSON answers. Choose() loads that table into `strange` or empties it, and the rest asks whether
 * it is there: without it, Said() gives back the same content. With it, the two Say() functions
 * walk through a message or an answer and build a new one field by field, going down into nested
 * ones. What was passed in is not changed. Both Say() functions need the table, so they are
 * reached through Said().
 */
#include "localserver/Manners.h"

#include "engine/data/Yaml.h"
#include "localserver/Answers.h"
#include "proto/FieldAccess.h"

#include <optional>
#include <set>

using engine::Yaml;
using Protos::FieldDescriptor;
using Protos::Message;

namespace {
// What happens to one field of a message. Out drops it, Value puts a number in its place, Empty
// gives a nested message with nothing set by us, and Whole copies nested messages without applying
// the table to what is inside them.
struct Bend {
    enum Way { Out, Value, Empty, Whole } way = Out;
    double value = 0;
    std::set<int> topics = {}; // at which it isn't left out
};

struct Table {
    std::map<std::string, std::map<std::string, Bend, std::less<>>, std::less<>> messages;
    std::set<std::string, std::less<>> left; // of answers
    // The same of those to one path; null leaves a field out, anything else stands in its place.
    std::map<std::string, std::map<std::string, Json, std::less<>>, std::less<>> paths;
    std::map<std::string, Json, std::less<>> rows; // one more in each list of this name
};
} // namespace

static std::optional<Table> strange;

// -- Reading the table -----------------------------------------------------------------------------------------------

static Bend ReadBend(const Yaml& how, const FieldDescriptor& field) {
    // A list means Out with exceptions: with [3, 5] the field stays in messages of topics 3 and 5
    // and is dropped at others.
    const std::string& word = how.AsText();
    const bool isMessage = field.message && field.kind == Protos::FieldKind::Message;
    if (how.IsList()) {
        Bend bend;
        for (const Yaml& topic : how.Items())
            bend.topics.insert(engine::ToInt(topic.AsText()));
        return bend;
    }
    if (word == "out")
        return {};
    // "whole" is taken for every field, though it makes a difference for nested messages alone.
    // "empty" needs a single nested message; for a list or a plain field it falls through to the
    // error below.
    if (word == "whole" || (word == "empty" && isMessage))
        return {.way = word == "empty" ? Bend::Empty : Bend::Whole};
    // Numbers are digits alone, so "12" passes while "-1" and "1.5" throw. Fields that hold
    // messages refuse numbers, which is why Write has nothing to do for them.
    if (field.message || word.empty() || word.find_first_not_of("0123456789") != word.npos)
        throw Error(how.Place() + ": \"" + word + "\" is nothing for " + std::string(field.name));
    return {.way = Bend::Value, .value = engine::ToDouble(word)};
}

static Table ReadTable() {
    const Yaml file = Answers::File("manners.yaml");
    Table table;
    for (const auto& [name, fields] : file["messages"].Members()) {
        // Message and field names are held against the descriptors, so a misspelt one throws at
        // the start instead of having no effect. The names under "answers", "paths" and "rows" are
        // taken as they stand.
        const auto* message = Protos::FindMessage(name);
        if (!message)
            throw Error(fields.Place() + ": there is no message " + name);
        for (const auto& [field, how] : fields.Members()) {
            auto known = std::ranges::find(message->fields, field, &FieldDescriptor::name);
            if (known == message->fields.end())
                throw Error(how.Place() + ": " + name + " has no " + field);
            table.messages[name][field] = ReadBend(how, *known);
        }
    }
    for (const auto& [name, how] : file["answers"].Members())
        table.left.insert(name);
    for (const auto& [path, fields] : file["paths"].Members())
        for (const auto& [field, how] : fields.Members())
            table.paths[path][field] = how.AsText() == "out" ? Json() : how.ToJson();
    for (const auto& [name, row] : file["rows"].Members())
        table.rows[name] = row.ToJson();
    return table;
}

void Manners::Choose(const std::string& name) {
    if (name != "kind" && name != "strange")
        throw Error("the manners are \"kind\" or \"strange\", not \"" + name + "\"");
    // The table is read in full before it is assigned: if the file is wrong, the error leaves the
    // earlier manners in place.
    strange = name == "strange" ? std::optional(ReadTable()) : std::nullopt;
}

bool Manners::AreStrange() { return strange.has_value(); }

// With strange manners 50 becomes 20 while 10 stays 10; kind ones give what was wanted.
int Manners::MostRows(int wanted) {
    constexpr int Most = 20;
    return strange ? std::min(wanted, Most) : wanted;
}

bool Manners::AreTooMany(const std::string& rows) {
    constexpr int most = 500;
    // The limit itself still passes: 500 is fine, 501 is too many.
    return strange && engine::ToInt(rows) > most;
}

// -- Messages --------------------------------------------------------------------------------------------------------

static void Say(const Message& from, Message& to);

namespace {
struct Write {
    double value;

    void operator()(const Protos::MessageList&) const {} // no number fits, see ReadBend
    void operator()(Protos::AnyNested&) const {}
    template <class T>
    void operator()(T& to) const {
        // The order of these cases matters: a string has begin() too, and so has a map, so each
        // must be caught before the plain list. In lists and maps the number replaces the entries
        // that are there; an empty one stays empty.
        if constexpr (std::is_arithmetic_v<T>)
            to = T(value);
        else if constexpr (std::is_base_of_v<std::string, T>)
            to = ToText(value);
        else if constexpr (requires { to.begin()->second; })
            for (auto&& entry : to)
                (*this)(entry.second);
        else if constexpr (requires { to.begin(); })
            for (auto&& entry : to)
                (*this)(entry);
    }
};

struct Copy {
    const FieldDescriptor& field;
    bool isWhole;

    void One(const Message& from, Message& to) const {
        // Going back through Say() applies the table to the nested message under its own name, at
        // any depth.
        isWhole ? to.MergeFrom(from) : Say(from, to);
    }
    template <class T>
    void operator()(const T& from, T& to) const {
        to = from;
    }
    void operator()(const Protos::AnyNested& from, Protos::AnyNested& to) const {
        // A nested message that isn't set stays unset, so the copy doesn't claim to have one.
        if (from)
            One(*from.GetMessage(), to.MakeMessage(*field.message));
    }
    void operator()(const Protos::MessageList& from, const Protos::MessageList& to) const {
        for (std::size_t i = 0; i < from.size(); ++i)
            One(from[i], to.Add());
    }
};
} // namespace

static int TopicOf(const Message& message) {
    // Topic is looked up by name in the text form, since this works for messages of any type.
    // Without a readable text the topic is 0.
    auto text = Json::Parse(message.ToText());
    return text ? (*text)["Topic"].AsInt() : 0;
}

static void Say(const Message& from, Message& to) {
    const auto& kind = from.GetDescriptor();
    const auto known = strange->messages.find(kind.name);
    for (const FieldDescriptor& field : kind.fields) {
        const Bend* bend = nullptr;
        if (known != strange->messages.end())
            if (auto found = known->second.find(field.name); found != known->second.end())
                bend = &found->second;
        // A field with exceptions that is kept here goes on as an ordinary copy.
        if (bend && bend->way == Bend::Out && !bend->topics.contains(TopicOf(from)))
            continue;
        Protos::VisitField(field, Copy(field, bend && bend->way == Bend::Whole), from, to);
        // Written after the copy, because in a list the number needs the copied entries to land
        // in.
        if (bend && bend->way == Bend::Value)
            Protos::VisitField(field, Write(bend->value), to);
        if (bend && bend->way == Bend::Empty)
            Protos::ValueIn<Protos::AnyNested>(field, to).MakeMessage(*field.message);
    }
}

engine::Shared<Message> Manners::Said(const Message& message) {
    auto said = message.GetDescriptor().Make();
    if (strange)
        Say(message, *said);
    else
        said->MergeFrom(message);
    return said;
}

// -- Answers ---------------------------------------------------------------------------------------------------------

using Fields = std::map<std::string, Json, std::less<>>;

// `bent` is handed down unchanged, so a field of that name is bent at every depth of the answer,
// not just at the top. The same goes for the names in `left` and `rows`.
static Json Say(const Json& answer, const Fields& bent) {
    if (answer.IsArray()) {
        Json said = Json::Array();
        for (const Json& item : answer.Items())
            said.Append(Say(item, bent));
        return said;
    }
    if (!answer.IsObject())
        return answer;
    Json said = Json::Object();
    for (auto [name, value] : answer.Members()) {
        const auto own = bent.find(name);
        // 0 stays, since it says that there is none.
        const bool isBent = own != bent.end() && value != 0;
        // A "list" without rows is left out altogether, and this comes before the extra row is
        // added, so it doesn't get one. An empty array of another name does.
        const bool isEmpty = name == "list" && value.IsArray() && value.Size() == 0;
        if (strange->left.contains(name) || isEmpty || (isBent && own->second.IsNull()))
            continue;
        // A value from the table goes in as it is, without another pass through Say(); if it is an
        // array, it can still get the extra row.
        Json inner = isBent ? own->second : Say(value, bent);
        if (auto row = strange->rows.find(name); row != strange->rows.end() && inner.IsArray())
            inner.Append(row->second);
        said.Set(name, std::move(inner));
    }
    return said;
}

Json Manners::Said(const std::string& path, const Json& answer) {
    if (!strange)
        return answer;
    // A path that the table doesn't know has no bends of its own, but the names left out, the
    // empty lists and the extra rows still apply.
    const auto known = strange->paths.find(path);
    return Say(answer, known == strange->paths.end() ? Fields() : known->second);
}
