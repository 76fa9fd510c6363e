// Yaml: a part of a YAML file, as templates and themes are written in. Every part knows its file
// and line for messages. Reading never fails: what is missing reads as an empty part.
#pragma once

#include "engine/base/Errors.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Json;

class Yaml {
public:
    enum class Kind { None, Text, List, Map };
    struct Member;

    // A key that stands twice in one map is an error. Errors begin with "file:line: ".
    static Result<Yaml> Parse(std::string_view text, std::string_view file);

    Kind GetKind() const { return kind_; }
    bool IsNone() const { return kind_ == Kind::None; }
    bool IsText() const { return kind_ == Kind::Text; }
    bool IsList() const { return kind_ == Kind::List; }
    bool IsMap() const { return kind_ == Kind::Map; }

    // A plain or quoted value as it stands; numbers are texts here.
    const std::string& AsText() const { return text_; }
    const std::vector<Yaml>& Items() const { return items_; }
    const std::vector<Member>& Members() const { return members_; } // in the file's order
    const Yaml& operator[](std::string_view key) const;
    bool Has(std::string_view key) const;

    int Line() const { return line_; }
    std::string Place() const; // "theme.yaml:12"

    Json ToJson() const; // values stay texts, as Json reads numbers from them

private:
    friend class YamlBuilder;

    Kind kind_ = Kind::None;
    int line_ = 0;
    std::shared_ptr<const std::string> file_;
    std::string text_;
    std::vector<Yaml> items_;
    std::vector<Member> members_;
};

struct Yaml::Member {
    std::string key;
    Yaml value;
};

} // namespace engine
