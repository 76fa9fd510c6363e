/*
 * Runs two small described records through the reflection layer: from JSON and back, through a
 * deep copy, and by names given as strings. The DESCRIBE lists say which members take part, so a
 * field added to a class also has to be named there. FromText feeds the JSON tests; the by-name
 * test starts from a record it creates directly.
 */
#include "engine/base/Type.h"
#include "tests/World.h"

using namespace engine;

namespace records {

// Cross follows Merry = 4 and is therefore 5; the tests rely on both numbers when JSON is written
// and when "5" is parsed.
ENUM(Mood, Calm, Merry = 4, Cross)

class Comment : public Record {
    DESCRIBED(Comment)
    Text text;
    int stars = 0;
};
DESCRIBE(Comment, Record, FIELDS(text, stars))

class Post : public Comment {
    DESCRIBED(Post)
    Mood mood = Mood::Calm;
    float share = 0.5f;
    List<Shared<Comment>> comments;
    List<int> numbers;
    Map<std::string, Shared<Comment>> byName;
    Shared<Comment> best;
    // JSON knows this field as "default", without the trailing underscore.
    long long default_ = 1; // a reserved word
    int Count() const { return int(comments.size()); }
    void Like(int times) { stars += times; }
    std::string Title() { return "Post " + text; }

private:
    int secret = 3;
};
// JSON lists the base's fields first, then these in this order, then Count. Being write-only,
// Count shows up in the output but SetField refuses it, while the private secret goes both ways.
DESCRIBE(Post, Comment, FIELDS(mood, share, comments, numbers, byName, best, default_, secret),
         WRITE_ONLY(Count), METHODS(Like, Title))

class TypeTest : public World {
protected:
    static Shared<Post> FromText(const char* text) {
        return FromJson<Post>(Json::Parse(text).value());
    }
};

TEST_F(TypeTest, GoesThroughJson) {
    // Numbers arrive as strings here and are converted, the null comment keeps its place in the
    // list, and the unknown key is passed over.
    auto post = FromText(R"({"text": "hi", "stars": "12", "mood": "Merry", "share": "0.25",
        "comments": [{"text": "a"}, null, {"stars": 2}], "byName": {"li": {"text": "b"}},
        "default": 5000000000, "secret": 9, "unknown": {"x": 1}})");
    EXPECT_EQ(post->stars, 12);
    EXPECT_EQ(post->mood, Mood::Merry);
    EXPECT_EQ(post->comments.size(), 3u);
    EXPECT_FALSE(post->comments[1]);
    EXPECT_EQ(post->byName["li"]->text, "b");
    EXPECT_EQ(ToJson(post).Write(),
              R"({"text":"hi","stars":12,"mood":4,"share":0.25,)"
              R"("comments":[{"text":"a","stars":0},null,{"text":null,"stars":2}],"numbers":null,)"
              R"("byName":{"li":{"text":"b","stars":0}},"best":null,"default":5000000000,)"
              R"("secret":9,"Count":3})");

    EXPECT_FALSE(FromText("[1]"));
    // An empty list counts as set, whereas a missing one stays unset and is written as null.
    auto odd = FromText(R"({"stars": "many", "comments": 5, "numbers": []})");
    EXPECT_EQ(odd->stars, 0);
    EXPECT_TRUE(odd->numbers.IsSet());
    EXPECT_EQ(log.size(), 2u) << "a warning for each value that can't be read";
}

TEST_F(TypeTest, CopiesRecordsInside) {
    auto post = FromText(R"({"comments": [{"text": "a"}], "best": {"stars": 5}, "secret": 9})");
    auto copy = Clone(post);
    EXPECT_EQ(ToJson(copy), ToJson(post));
    copy->comments[0]->text = "changed";
    copy->best->stars = 0;
    EXPECT_EQ(post->comments[0]->text, "a");
    EXPECT_EQ(post->best->stars, 5);
}

TEST_F(TypeTest, IsUsedByName) {
    auto post = Create<Post>();
    EXPECT_EQ(post->GetType().Name(), "records.Post");
    EXPECT_TRUE(post->GetType().Is(Comment::StaticType()));
    EXPECT_TRUE(CallMethod(*post, "Like", 2));
    EXPECT_TRUE(CallMethod(*post, "Like", "3")) << "texts from templates fit";
    EXPECT_EQ(post->stars, 5);
    // An argument that can't be converted throws, but a method that doesn't exist just gives an
    // empty result.
    EXPECT_THROW((void)CallMethod(*post, "Like", "often"), Error);
    EXPECT_FALSE(CallMethod(*post, "Dislike"));
    EXPECT_TRUE(SetField(*post, "text", "x"));
    EXPECT_EQ(CallMethod(*post, "Title")->As<std::string>(), "Post x");
    EXPECT_TRUE(SetField(*post, "mood", "Cross"));
    EXPECT_EQ(GetField(*post, "mood").As<Mood>(), Mood::Cross);
    EXPECT_FALSE(SetField(*post, "mood", "Odd"));
    EXPECT_FALSE(SetField(*post, "Count", 3));
    EXPECT_FALSE(GetField(*post, "nothing").HasValue());

    RegisterTypes<Post>();
    EXPECT_EQ(Type::Find("records.Post"), &Post::StaticType());
    // Registering Post doesn't register its base. This holds as long as nothing else in the test
    // program registers Comment.
    EXPECT_EQ(Type::Find("records.Comment"), nullptr);
    EXPECT_EQ(EnumName(Mood::Cross), "Cross");
    EXPECT_EQ(ParseEnum<Mood>("5"), Mood::Cross);
    EXPECT_EQ(ParseEnum<Mood>("cross"), std::nullopt);
}

} // namespace records
