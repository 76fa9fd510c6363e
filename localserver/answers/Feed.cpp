// The feed: posts, who likes them, and what people say about them.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

static Json About(const Post& post, const Shared<Account>& reader) {
    auto author = Accounts::ById(post.user_id);
    return Json::Object({{"post_id", post.post_id},
                         {"type", 1}, // a photo
                         {"content", post.content},
                         {"album_url", post.album_url},
                         {"album_url_show", post.album_url},
                         {"star_num", post.likers.size()},
                         {"comment_num", post.comments.Size()},
                         {"create_time", ToText(post.create_time)},
                         {"master", Accounts::About(*author, reader)},
                         {"stared", int(post.likers.Contains(reader->Id()))},
                         {"collected", int(post.collectors.Contains(reader->Id()))},
                         {"width", 720},
                         {"height", 720}});
}

static Json Posts(const Question& question, const std::function<bool(const Post&)>& wanted) {
    Json rows = Json::Array();
    for (const auto& post : World::Get().posts)
        if (wanted(*post))
            rows.Append(About(*post, question.account));
    return Json::Object({{"post_list", Page(question, rows)}});
}
static Json Mine(const Question& question) {
    return Posts(question, [&](const Post& p) { return p.user_id == question.account->Id(); });
}
static Json OfFollowed(const Question& question) {
    return Posts(question,
                 [&](const Post& p) { return question.account->follows.Contains(p.user_id); });
}
static Json Everybodys(const Question& question) {
    return Posts(question, [](const Post&) { return true; });
}

static bool Toggle(List<Text>& ids, const std::string& id) {
    if (ids.Remove(id))
        return false;
    ids.push_back(id);
    return true;
}
static Json Like(const Question& question) {
    auto post = World::FindPost(question["post_id"]);
    return post ? Json::Object({{"stared", int(Toggle(post->likers, question.account->Id()))}})
                : Refuse("404", "No such post");
}
static Json Collect(const Question& question) {
    auto post = World::FindPost(question["post_id"]);
    return post ? Json::Object(
                      {{"collected", int(Toggle(post->collectors, question.account->Id()))}})
                : Refuse("404", "No such post");
}

// -- Comments ----------------------------------------------------------------------------------------

// -- Comments, on posts and on the scenes of rooms -----------------------------------------------------------

// None when there is no such post or scene.
static Json* CommentsOf(const Question& question) {
    if (auto post = World::FindPost(question["post_id"]))
        return &post->comments;
    for (const auto& room : World::Get().rooms)
        if (room->scene_id == question["scene_id"])
            return &room->comments;
    return nullptr;
}

static Json WithMaster(Json comment, const Question& question) {
    auto author = Accounts::ById(comment["user_id"].AsText());
    comment.Set("master", Accounts::About(*author, question.account));
    const Json& votes = comment["votes"];
    int likes = 0;
    for (const auto& [id, vote] : votes.Members())
        likes += vote.AsInt() == 1;
    comment.Set("zan_num", likes);
    comment.Set("stared", votes[question.account->Id()].AsInt());
    comment.Remove("votes");
    return comment;
}

static Json Comment(const Question& question) {
    Json* comments = CommentsOf(question);
    if (!comments || question["content"].empty())
        return Refuse("404", "Nothing to comment on, or nothing to say");
    Json comment = Json::Object({{"comment_id", World::Get().NewId()},
                                 {"user_id", question.account->Id()},
                                 {"content", question["content"]},
                                 {"votes", Json::Object()},
                                 {"create_time", Now()},
                                 {"replys_num", 0}});
    comments->Append(comment);
    return Json::Object({{"comment", WithMaster(comment, question)}});
}

static Json Comments(const Question& question) {
    Json rows = Json::Array();
    if (Json* comments = CommentsOf(question))
        for (int i = int(comments->Size()) - 1; i >= 0; --i) // the newest first
            rows.Append(WithMaster((*comments)[i], question));
    return Json::Object({{"comment", Page(question, rows)}});
}

// "type" is 1 to like it, 2 to dislike it, 0 for neither.
static Json Vote(const Question& question) {
    Json changed = Json::Array();
    Json* comments = CommentsOf(question);
    if (!comments)
        return Refuse("404", "No such comment");
    for (Json comment : comments->Items()) {
        if (comment["comment_id"].AsText() == question["comment_id"]) {
            Json votes = comment["votes"];
            votes.Set(question.account->Id(), engine::ToInt(question["type"]));
            comment.Set("votes", votes);
        }
        changed.Append(comment);
    }
    *comments = changed;
    return Json::Object();
}

const Answers::List feedAnswers = {
    {"circle/circleMine", &Mine},           {"circle/circleFollow", &OfFollowed},
    {"circle/circleNear", &Everybodys},     {"circle/circleRecommend", &Everybodys},
    {"circle/circlePostStar", &Like},       {"circle/circlePostCollect", &Collect},
    {"circle/circlePostComment", &Comment}, {"circle/circlePostCommentList", &Comments},
    {"scene/sceneComment", &Comment},       {"scene/sceneCommentList", &Comments},
    {"scene/sceneCommentStar", &Vote},
};
