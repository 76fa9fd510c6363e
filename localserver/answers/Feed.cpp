// The feed: posts, and who likes them.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Inbox.h"
#include "localserver/World.h"

Json AboutPost(const Post& post, const Shared<Account>& reader) {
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
            rows.Append(AboutPost(*post, question.account));
    return Json::Object({{"post_list", Page(question, rows)}});
}
static Json Mine(const Question& question) {
    return Posts(question, [&](const Post& p) { return p.user_id == question.account->Id(); });
}
static Json OfFollowed(const Question& question) {
    return Posts(question,
                 [&](const Post& p) { return question.account->follows.Contains(p.user_id); });
}
static Json OfSomebody(const Question& question) {
    auto whose = Whose(question);
    if (!whose)
        return Refuse("404", "No such person");
    if (whose != question.account)
        NoteVisit(*question.account, *whose);
    return Posts(question, [&](const Post& p) { return p.user_id == whose->Id(); });
}
static Json Liked(const Question& question) {
    std::vector<Shared<Post>> liked;
    for (const auto& post : World::Get().posts)
        if (post->likers.Contains(question.account->Id()))
            liked.push_back(post);
    return Json::Object({{"like_list", Page(question, int(liked.size()), [&](int i) {
                              return Json::Object(
                                  {{"like_type", 1},
                                   {"like_id", liked[i]->post_id},
                                   {"create_time", liked[i]->create_time},
                                   {"like_info", AboutPost(*liked[i], question.account)}});
                          })}});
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
    if (!post)
        return Refuse("404", "No such post");
    bool isLiked = Toggle(post->likers, question.account->Id());
    if (isLiked)
        TellOfPost(*post, Inbox::Like, *question.account, *Accounts::ById(post->user_id), "", "");
    return Json::Object({{"stared", int(isLiked)}});
}
static Json Collect(const Question& question) {
    auto post = World::FindPost(question["post_id"]);
    return post ? Json::Object(
                      {{"collected", int(Toggle(post->collectors, question.account->Id()))}})
                : Refuse("404", "No such post");
}

const Answers::List feedAnswers = {
    {"circle/circleMine", &Mine},       {"circle/circleFollow", &OfFollowed},
    {"circle/circleNear", &Everybodys}, {"circle/circleRecommend", &Everybodys},
    {"circle/circlePostStar", &Like},   {"circle/circlePostCollect", &Collect},
    {"user/userCircle", &OfSomebody},   {"user/userLike", &Liked},
};
