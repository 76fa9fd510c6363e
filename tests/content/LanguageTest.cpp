// Finds the texts of code and templates that have no English yet.
#include "engine/data/Yaml.h"
#include "engine/files/Files.h"
#include "tests/World.h"

#include <set>

using engine::Files;
using engine::Yaml;

namespace {

// Gathers texts from sources, templates and the local server's data and looks them up in the
// dictionaries en.json and zh.json. Sources go through SourceTexts, a small scanner that keeps the
// literals of statements whose texts users see; YAML goes through CollectTexts or CollectNames.
// ExpectEnglish then reports what has no entry, while other tests compare the gaps in braces on
// both sides of a translation. A text counts as Chinese when it has at least one character from
// U+4E00 to U+9FA5.
bool HoldsChinese(const std::string& text) {
    return std::ranges::any_of(engine::ToUtf32(text),
                               [](char32_t c) { return c >= 0x4E00 && c <= 0x9FA5; });
}

// The Chinese literals of a source that users may see: all but those of statements which log, throw,
// tell analytics or the store, or name nodes.
class SourceTexts {
public:
    // The scan is done when the constructor returns, and found is its result. The source is held
    // by reference and has to live that long. Literals after the last semicolon are dropped, as no
    // statement ends there.
    explicit SourceTexts(const std::string& source) : source_(source) {
        while (at_ < source_.size())
            Step();
    }
    std::vector<std::string> found;

private:
    // Moves past the next end if the source goes on with start here, or to the end of the source
    // if there is no such end. An empty end is found at once, so then just start is skipped.
    bool Skip(std::string_view start, std::string_view end) {
        if (source_.compare(at_, start.size(), start) != 0)
            return false;
        auto after = source_.find(end, at_ + start.size());
        at_ = after == std::string::npos ? source_.size() : after + end.size();
        return true;
    }

    void Step() {
        // A quote as a character, plain or escaped, has to be skipped whole, or it would open a
        // literal and turn inside and outside around for the rest of the source. Comments leave
        // literalGoesOn_ alone, so literals with a comment between them still join.
        if (Skip("//", "\n") || Skip("/*", "*/") || Skip("'\"'", "") || Skip("'\\\"'", ""))
            return;
        char c = source_[at_++];
        if (c == '"')
            return ReadLiteral();
        code_ += c;
        // Space between two literals keeps them one text, as in C++. Any other character, such as
        // the comma between arguments, makes the next literal a text of its own.
        if (!std::isspace(c))
            literalGoesOn_ = false;
        if (c == ';')
            EndStatement();
    }

    void ReadLiteral() {
        if (!literalGoesOn_)
            texts_.emplace_back();
        literalGoesOn_ = true;
        // Reads up to the closing quote. Slashes in a literal are consumed here and so can't start
        // a comment in Step. An escaped n becomes a line break; after any other backslash the
        // character itself is kept, so an escaped quote doesn't end the literal.
        for (; at_ < source_.size() && source_[at_] != '"'; ++at_) {
            bool isEscape = source_[at_] == '\\' && ++at_ < source_.size();
            texts_.back() += isEscape && source_[at_] == 'n' ? '\n' : source_[at_];
        }
        ++at_;
    }

    void EndStatement() {
        // The words are looked for in the code without its literals, so a shown text that mentions
        // one of them isn't dropped. A statement here is all since the last semicolon, which
        // includes the head of a block or function before it.
        bool isShown = std::ranges::none_of(
            std::initializer_list<const char*>{"Log::", "throw ", "Failure(", "TaEvent",
                                               "taUserSet(", "ClickDot(", "MyCenterDot(", "Funnel(",
                                               "TellAnalytics(", "TellOfPage(", "ShowAd(",
                                               "TopNode(", "role->serverName", "role->partyName"},
            [&](const char* word) { return code_.contains(word); });
        if (isShown)
            std::ranges::copy_if(texts_, std::back_inserter(found), [](const std::string& text) {
                return HoldsChinese(text) && !text.contains('|'); // "meaning|value" is for authors
            });
        // Cleared for hidden statements too, or their texts would be taken for those of the next
        // one.
        texts_.clear();
        code_.clear();
    }

    const std::string& source_;
    std::size_t at_ = 0;
    std::string code_; // of this statement, without its literals
    std::vector<std::string> texts_;
    bool literalGoesOn_ = false; // "one " "text"
};

// Looks at values and never at keys. What stands under "sample" is left out with all that is below
// it.
void CollectTexts(const Yaml& part, std::vector<std::string>& found) {
    if (HoldsChinese(part.AsText()))
        found.push_back(part.AsText());
    for (const Yaml& item : part.Items())
        CollectTexts(item, found);
    for (const auto& [key, value] : part.Members())
        if (key != "sample")
            CollectTexts(value, found);
}

// A file that can't be read or parsed is reported and gives an empty object. The fields of
// LanguageTest can still be built then, and lookups find nothing.
Json Dictionary(const std::string& language) {
    auto file = Files::Read(Files::ContentFolder() + "/languages/" + language + ".json");
    auto texts = file ? Json::Parse(*file) : std::unexpected(file.error());
    if (!texts)
        ADD_FAILURE() << language << ": " << texts.error();
    return texts.value_or(Json::Object());
}

// What stands behind these keys, however deep.
void CollectNames(const Yaml& part, const std::set<std::string>& keys,
                  std::set<std::string>& found) {
    for (const Yaml& item : part.Items())
        CollectNames(item, keys, found);
    // A key that fits but holds no text, such as one with a list behind it, is searched further
    // down instead.
    for (const auto& [key, value] : part.Members())
        if (keys.contains(key) && !value.AsText().empty())
            found.insert(value.AsText());
        else
            CollectNames(value, keys, found);
}

class LanguageTest : public World {
protected:
    // Written as lines for the file.
    void ExpectEnglish(const std::string& place, const std::vector<std::string>& texts) {
        for (const std::string& text : texts)
            if (!english.Has(text) && missing_.insert(text).second)
                ADD_FAILURE() << "en.json lacks a text of " << place << ":\n    "
                              << Json(text).Write() << ": \"\",";
    }
    const Json english = Dictionary("en"), chinese = Dictionary("zh");

private:
    std::set<std::string> missing_;
};

// "{1} of {0}" gives "{0}" and "{1}". As a set it ignores order and repetition, so a translation
// may move its gaps or use one twice.
std::set<std::string> FormatItems(std::string_view text) {
    std::set<std::string> items;
    for (auto start = text.find('{'); start != text.npos; start = text.find('{', start + 1))
        items.emplace(text.substr(start, text.find('}', start) - start + 1));
    return items;
}

} // namespace

TEST_F(LanguageTest, EveryTextOfTheCodeHasItsEnglish) {
    std::string folder = Files::ContentFolder() + "/../src";
    for (const std::string& name : Files::Walk(folder))
        if ((name.ends_with(".cpp") || name.ends_with(".h")) && !name.contains("devtools/"))
            ExpectEnglish("src/" + name,
                          SourceTexts(Files::Read(folder + "/" + name).value()).found);
}

TEST_F(LanguageTest, EveryTextOfTheTemplatesHasItsEnglish) {
    for (const char* area : {"templates", "scenes"}) {
        std::string folder = Files::ContentFolder() + "/" + area;
        for (const std::string& name : Files::Walk(folder)) {
            auto file = Yaml::Parse(Files::Read(folder + "/" + name).value(), name);
            ASSERT_TRUE(file) << file.error();
            std::vector<std::string> texts;
            CollectTexts(*file, texts);
            ExpectEnglish(std::string(area) + "/" + name, texts);
        }
    }
}

TEST_F(LanguageTest, TranslationsKeepTheGaps) {
    for (const auto& [text, translation] : english.Members()) {
        EXPECT_FALSE(HoldsChinese(translation.AsText())) << text;
        EXPECT_EQ(FormatItems(text), FormatItems(translation.AsText())) << text;
    }
}

// Some texts of the code are English, for people who read Chinese too.
TEST_F(LanguageTest, EnglishTextsOfTheCodeHaveTheirChinese) {
    // Keys with Chinese in them are skipped: they are the Chinese text already and need no entry
    // in zh.json.
    for (const auto& [text, translation] : english.Members())
        if (!HoldsChinese(std::string(text))) {
            EXPECT_TRUE(chinese.Has(text)) << text;
            EXPECT_EQ(FormatItems(text), FormatItems(chinese[text].AsText())) << text;
        }
}

// Servers name things once, for all; the client looks these names up.
TEST_F(LanguageTest, WhatTheLocalServerNamesHasItsChinese) {
    std::set<std::string> names;
    for (const char* file :
         {"localserver/goods.yaml", "localserver/furniture.yaml", "localserver/homes.yaml",
          "localserver/replies/home/homeTab.json", "content/tables/vantor_state_sys.json",
          "content/tables/vantor_state_type.json", "content/tables/vantor_room_egg.json"}) {
        auto text = Files::Read(Files::ContentFolder() + "/../" + file);
        ASSERT_TRUE(text) << text.error();
        CollectNames(Yaml::Parse(*text, file).value(),
                     {"name", "state_name", "state_type_name", "room_name", "room_desc", "button"},
                     names);
    }
    auto world = Files::Read(Files::ContentFolder() + "/../localserver/world.yaml");
    // Names are taken from the rooms alone; other parts of world.yaml aren't looked at.
    CollectNames(Yaml::Parse(world.value(), "world.yaml").value()["rooms"], {"name"}, names);
    // Guards against keys that no longer fit the data, which would leave the loop below with
    // little to check.
    EXPECT_GT(names.size(), 300u);
    for (const std::string& name : names)
        EXPECT_TRUE(HoldsChinese(chinese[name].AsText())) << name;
}

// People who build read what the sky is called.
TEST_F(LanguageTest, EverySkyHasAName) {
    // The key is the file's name up to its first dot: "dusk.yaml" is looked up as "dusk".
    for (const std::string& file : Files::Walk(Files::ContentFolder() + "/materials/sky"))
        EXPECT_TRUE(english.Has(file.substr(0, file.find('.')))) << file;
}

TEST_F(LanguageTest, FindsTheTextsThatAreShown) {
    // The commented text is skipped, and so is the quote in the condition. The two halves of the
    // toast join across their comment, the log's statement is dropped, and "Hello" has no Chinese,
    // which leaves two texts.
    std::string source = R"(
        // "注释"
        if (c == '"') Toast("你好\n" // two lines
                            "世界");
        Log::Info("日志" + name);
        Show("Hello", "标题");
    )";
    EXPECT_EQ(SourceTexts(source).found, (std::vector<std::string>{"你好\n世界", "标题"}));
}
