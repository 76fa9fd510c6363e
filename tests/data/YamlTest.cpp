/*
 * Checks that Yaml keeps the order of keys and knows the line of each value, so that later
 * messages can name the place. Parsing gives either a file or an error that starts with the file
 * name and line.
 */
#include "engine/data/Yaml.h"
#include "engine/data/Json.h"

#include <gtest/gtest.h>

using engine::Json;
using engine::Yaml;

TEST(YamlTest, KeepsOrderAndPlaces) {
    auto file = Yaml::Parse("# a template\n"
                            "node: Shop\n"
                            "size: [12, 0.5]\n"
                            "children:\n"
                            "  - {node: Buy, text: \"#1\"}\n"
                            "  -\n",
                            "shop.yaml");
    ASSERT_TRUE(file) << file.error();
    std::string keys;
    for (const auto& [key, value] : file->Members())
        keys += key + "@" + std::to_string(value.Line()) + " ";
    EXPECT_EQ(keys, "node@2 size@3 children@5 ");
    EXPECT_EQ((*file)["children"].Items()[0]["text"].Place(), "shop.yaml:5");
    EXPECT_TRUE((*file)["children"].Items()[1].IsNone());
    EXPECT_EQ((*file)["size"].ToJson()[1].AsFloat(), 0.5f);
    EXPECT_EQ((*file)["missing"]["too"].AsText(), "");
    // Plain numbers stay texts in the Json, and AsFloat above turns them into numbers when asked.
    // The lone dash becomes null.
    EXPECT_EQ(file->ToJson().Write(), R"({"node":"Shop","size":["12","0.5"],)"
                                      R"("children":[{"node":"Buy","text":"#1"},null]})");
}

TEST(YamlTest, NamesThePlaceOfAFault) {
    struct Case {
        const char* text;
        const char* error;
    };
    for (auto [text, error] : std::initializer_list<Case>{
             {"a: 1\nb: 2\na: 3\n", "f.yaml:3: the key \"a\" stands twice"},
             {"a: 1\nb: [1, 2\n", "f.yaml:3: "},
             {"a: &x 1\nb: *x\n", "f.yaml:2: aliases are not supported"},
             {"a: 1\n[b]: 2\n", "f.yaml:2: a key must be a text"},
         }) {
        auto file = Yaml::Parse(text, "f.yaml");
        ASSERT_FALSE(file) << text;
        EXPECT_EQ(file.error().substr(0, std::string_view(error).size()), error);
    }
    EXPECT_FALSE(Yaml::Parse(std::string(100000, '['), "deep.yaml"));
}
