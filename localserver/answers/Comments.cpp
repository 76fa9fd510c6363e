// Comments on posts and on the scenes of rooms, and who hears of them.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Inbox.h"
#include "localserver/World.h"

// -- Whom it concerns ----------------------------------------------------------------------------------------

void TellOfPost(const Post& post, int type, const Account& by, Account& reader,
                const std::string& text, const std::string& commentId) {
    static const std::map<int, const char*> deeds = {
        {Inbox::Mention, "names you"},
        {Inbox::Like, "likes your picture"},
        {Inbox::Comment, "says something to your picture"},
        {Inbox::Reply, "answers you"}};
    if (&by == &reader)
        return;
    auto notice = Create<Notice>();
    notice->kind = Inbox::Interactions;
    notice->type = type;
    notice->user_id = by.Id();
    notice->content = text;
    notice->type_desc = deeds.at(type);
    notice->extend = engine::Trim(post.post_id + " " + commentId);
    notice->album_url = post.album_url;
    Inbox::Tell(reader, notice);
    if (type == Inbox::Comment)
        Inbox::Announce(reader, Inbox::PostCommented, by, "{0} says something to your picture");
    if (type == Inbox::Reply)
        Inbox::Announce(reader, Inbox::CommentAnswered, by, "{0} answers you");
}

// Everybody whom it names, "@Mia", and whose picture it is.
static void TellOfComment(const Post& post, const Account& by, const Json& comment) {
    const std::string text = comment["content"].AsText(), id = comment["comment_id"].AsText();
    auto author = Accounts::ById(post.user_id);
    for (const auto& person : World::Get().people)
        if (person != author && text.contains("@" + person->user_base["nickname"].AsText()))
            TellOfPost(post, Inbox::Mention, by, *person, text, id);
    TellOfPost(post, Inbox::Comment, by, *author, text, id);
}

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
    const Json votes = comment["votes"];
    int likes = 0, dislikes = 0;
    for (const auto& [id, vote] : votes.Members()) {
        likes += vote.AsInt() == 1;
        dislikes += vote.AsInt() == 2;
    }
    comment.Set("zan_num", likes).Set("cai_num", dislikes);
    comment.Set("stared", votes[question.account->Id()].AsInt());
    comment.Remove("votes");
    Json replies = Json::Array();
    for (const Json& reply : comment["replys"].Items())
        replies.Append(WithMaster(reply, question));
    return comment.Set("replys", replies).Set("replys_num", replies.Size());
}

static Json Comment(const Question& question) {
    constexpr const char* isNicer = "1"; // than another picture, without a word
    if (question["source"] == isNicer && question["content"].empty())
        return NoteNicer(question);
    Json* comments = CommentsOf(question);
    if (comments && question["source"] == "1")
        return Json::Object(); // that picture was the nicer one of two
    if (!comments || question["content"].empty())
        return Refuse("404", "Nothing to comment on, or nothing to say");
    Json comment = Json::Object({{"comment_id", World::Get().NewId()},
                                 {"user_id", question.account->Id()},
                                 {"content", question["content"]},
                                 {"votes", Json::Object()},
                                 {"create_time", Now()}});
    comments->Append(comment);
    if (auto post = World::FindPost(question["post_id"]))
        TellOfComment(*post, *question.account, comment);
    return Json::Object({{"comment", WithMaster(comment, question)}});
}

static Json Comments(const Question& question) {
    Json rows = Json::Array();
    if (Json* comments = CommentsOf(question))
        for (int i = int(comments->Size()) - 1; i >= 0; --i) // the newest first
            rows.Append(WithMaster((*comments)[i], question));
    return Json::Object({{"comment", Page(question, rows)}});
}

static Json Change(const Question& question, const std::function<Json(Json)>& change) {
    Json changed = Json::Array();
    Json* comments = CommentsOf(question);
    bool isFound = false;
    for (const Json& comment : comments ? comments->Items() : std::span<const Json>()) {
        bool isIt = comment["comment_id"].AsText() == question["comment_id"];
        isFound |= isIt;
        changed.Append(isIt ? change(comment) : comment);
    }
    if (!isFound)
        return Refuse("404", "No such comment");
    *comments = changed;
    return Json::Object();
}

// "type" is 1 to like it, 2 to dislike it, 0 for neither.
static Json Vote(const Question& question) {
    return Change(question, [&](Json comment) {
        Json votes = comment["votes"];
        votes.Set(question.account->Id(), engine::ToInt(question["type"]));
        return comment.Set("votes", votes);
    });
}

static Json Answer(const Question& question) {
    if (engine::Trim(question["content"]).empty())
        return Refuse("400", "There is nothing to read");
    Json answer = Json::Object({{"comment_id", World::Get().NewId()},
                                {"user_id", question.account->Id()},
                                {"content", question["content"]},
                                {"votes", Json::Object()},
                                {"create_time", Now()}});
    Json reply = Change(question, [&](Json comment) {
        if (auto post = World::FindPost(question["post_id"]))
            TellOfPost(*post, Inbox::Reply, *question.account,
                       *Accounts::ById(comment["user_id"].AsText()), question["content"],
                       question["comment_id"]);
        Json answers = comment["replys"];
        return comment.Set("replys", answers.Append(answer));
    });
    return reply.Has("code") ? reply : reply.Set("comment_reply", WithMaster(answer, question));
}

static Json ListAnswers(const Question& question) {
    Json* comments = CommentsOf(question);
    for (const Json& comment : comments ? comments->Items() : std::span<const Json>())
        if (comment["comment_id"].AsText() == question["comment_id"])
            return Json::Object(
                {{"comment", Page(question, WithMaster(comment, question)["replys"])}});
    return Refuse("404", "No such comment");
}

// What a notice leads to: "12", or "12 1017" with a comment.
static Json Special(const Question& question) {
    auto parts = engine::Split(question["extend"], " ");
    auto post = World::FindPost(parts.front());
    if (!post)
        return Refuse("404", "This isn't there any more");
    Json special = Json::Object({{"post_data", AboutPost(*post, question.account)}});
    for (const Json& comment : post->comments.Items())
        if (parts.size() > 1 && comment["comment_id"].AsText() == parts[1])
            special.Set("comment", WithMaster(comment, question));
    return Json::Object({{"circle", special}});
}

const Answers::List commentAnswers = {
    {"circle/circlePostComment", &Comment},
    {"circle/circlePostCommentList", &Comments},
    {"circle/circlePostSpecial", &Special},
    {"scene/sceneComment", &Comment},
    {"scene/sceneCommentList", &Comments},
    {"scene/sceneCommentStar", &Vote},
    {"circle/circlePostCommentStar", &Vote},
    {"circle/circlePostCommentReply", &Answer},
    {"circle/circlePostCommentReplyList", &ListAnswers},
};
