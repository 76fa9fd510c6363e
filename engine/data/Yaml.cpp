/*
 * Builds a tree of Yaml parts from the first document of a YAML text. The yaml-cpp parser sends
 * events to a builder, which keeps a stack of the lists and maps that are still open. A finished
 * part goes into the innermost open one, or becomes the root when none is open. Trouble in the
 * text is thrown as a YAML exception, and Parse turns it into a failed Result with file and line.
 */
#include "engine/data/Yaml.h"

#include "engine/data/Json.h"

#include <yaml-cpp/eventhandler.h>
#include <yaml-cpp/exceptions.h>
#include <yaml-cpp/parser.h>

#include <algorithm>
#include <optional>
#include <sstream>

namespace engine {

class YamlBuilder : public YAML::EventHandler {
public:
    explicit YamlBuilder(std::string_view file) : file_(std::make_shared<std::string>(file)) {}

    Yaml root;

    std::unexpected<std::string> Fail(const YAML::Mark& mark, const std::string& message) const {
        return Failure(*file_ + ":" + std::to_string(mark.line + 1) + ": " + message);
    }

    void OnDocumentStart(const YAML::Mark& mark) override { root = Make(mark, Yaml::Kind::None); }
    void OnDocumentEnd() override {}
    void OnNull(const YAML::Mark& mark, YAML::anchor_t) override {
        Add(mark, Make(mark, Yaml::Kind::None));
    }
    // The other events ignore their anchor, so an anchor alone passes and only its use by an alias
    // is refused.
    void OnAlias(const YAML::Mark& mark, YAML::anchor_t) override {
        throw YAML::ParserException(mark, "aliases are not supported");
    }
    void OnScalar(const YAML::Mark& mark, const std::string&, YAML::anchor_t,
                  const std::string& value) override {
        Yaml part = Make(mark, Yaml::Kind::Text);
        part.text_ = value;
        Add(mark, std::move(part));
    }
    void OnSequenceStart(const YAML::Mark& mark, const std::string&, YAML::anchor_t,
                         YAML::EmitterStyle::value) override {
        open_.push_back({Make(mark, Yaml::Kind::List), {}});
    }
    void OnSequenceEnd() override { Close(); }
    void OnMapStart(const YAML::Mark& mark, const std::string&, YAML::anchor_t,
                    YAML::EmitterStyle::value) override {
        open_.push_back({Make(mark, Yaml::Kind::Map), {}});
    }
    void OnMapEnd() override { Close(); }

private:
    // A list or map whose end has not come yet. In a map a set key means that the next part is its
    // value; a list leaves it unset.
    struct Open {
        Yaml part;
        std::optional<std::string> key; // read, its value to come
    };

    Yaml Make(const YAML::Mark& mark, Yaml::Kind kind) const {
        Yaml part;
        part.kind_ = kind;
        part.line_ = mark.line + 1;
        // All parts share one string with the file's name, which therefore outlives the builder.
        part.file_ = file_;
        return part;
    }

    void Close() {
        // The part leaves the stack before Add, which must find the parent at the back and not the
        // part itself.
        Yaml part = std::move(open_.back().part);
        open_.pop_back();
        YAML::Mark mark;
        // Takes the line where the part began, so that an error about a list used as a key names
        // its start and not its end.
        mark.line = part.line_ - 1;
        Add(mark, std::move(part));
    }

    void Add(const YAML::Mark& mark, Yaml part) {
        if (open_.empty()) {
            root = std::move(part);
            return;
        }
        auto& [parent, key] = open_.back();
        if (parent.IsList()) {
            parent.items_.push_back(std::move(part));
        } else if (key) {
            // Moving the text out leaves the optional set, hence the reset after it. Without that,
            // the next key would be taken for a value.
            parent.members_.push_back({*std::move(key), std::move(part)});
            key.reset();
        } else {
            // Of "a: 1" first "a" comes here and waits as the key, then "1" finds it waiting and
            // completes the member. An empty key is no text either and is refused.
            if (!part.IsText())
                throw YAML::ParserException(mark, "a key must be a text");
            if (parent.Has(part.text_))
                throw YAML::ParserException(mark, "the key \"" + part.text_ + "\" stands twice");
            key = std::move(part.text_);
        }
    }

    std::shared_ptr<const std::string> file_;
    std::vector<Open> open_;
};

Result<Yaml> Yaml::Parse(std::string_view text, std::string_view file) {
    YamlBuilder builder(file);
    try {
        std::istringstream stream{std::string(text)};
        YAML::Parser parser(stream);
        parser.HandleNextDocument(builder);
        return std::move(builder.root);
    } catch (const YAML::Exception& error) {
        // The builder stands outside the try block, so its file name is still there for the
        // message.
        return builder.Fail(error.mark, error.msg);
    }
}

const Yaml& Yaml::operator[](std::string_view key) const {
    // One empty part serves all misses, so root["a"]["b"] works even where "a" is missing or is no
    // map.
    static const Yaml none;
    auto found = std::ranges::find(members_, key, &Member::key);
    return found == members_.end() ? none : found->value;
}

bool Yaml::Has(std::string_view key) const {
    return std::ranges::find(members_, key, &Member::key) != members_.end();
}

std::string Yaml::Place() const {
    return file_ ? *file_ + ":" + std::to_string(line_) : std::string("unknown place");
}

Json Yaml::ToJson() const {
    Json json;
    switch (kind_) {
    case Kind::None: break;
    case Kind::Text: json = Json(text_); break;
    case Kind::List:
        json = Json::Array();
        for (const Yaml& item : items_)
            json.Append(item.ToJson());
        break;
    case Kind::Map:
        json = Json::Object();
        for (const Member& member : members_)
            json.Set(member.key, member.value.ToJson());
        break;
    }
    return json;
}

} // namespace engine
