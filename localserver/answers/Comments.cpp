// Comments on posts and on the scenes of rooms, and who hears of them.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Inbox.h"
#include "localserver/Tasks.h"
#include "localserver/UserScenes.h"
#include "localserver/World.h"

// -- Whom it concerns ----------------------------------------------------------------------------------------

void TellOfPost(const Post& post, int type, const Account& by, Account& reader,
                const std::string& text, const std::string& commentId) {
    // These four are the types that a post knows. Another one makes at() below throw, so a new
    // type needs its words here.
    static const std::map<int, const char*> deeds = {{Inbox::Mention, "names you"},
                                                     {Inbox::Like, "likes your picture"},
                                                     {Inbox::Comment, "comments on your picture"},
                                                     {Inbox::Reply, "answers you"}};
    // Nobody hears of what they did themselves. This compares addresses, so both must refer to the
    // same Account object when they mean the same user.
    if (&by == &reader)
        return;
    auto notice = Create<Notice>();
    notice->kind = Inbox::Interactions;
    notice->type = type;
    notice->user_id = by.Id();
    notice->content = text;
    notice->type_desc = deeds.at(type);
    // Special takes this apart again at the spaces. Without a comment "12 " would remain, and Trim
    // makes it "12".
    notice->extend = engine::Trim(post.post_id + " " + commentId);
    notice->album_url = PictureOf(post);
    Inbox::Tell(reader, notice);
    // The task counts for whoever got the like, not for who gave it.
    if (type == Inbox::Like)
        Tasks::Note(reader, "liked");
    // Comments and answers are announced besides the notice; for mentions and likes the notice is
    // all.
    if (type == Inbox::Comment)
        Inbox::Announce(reader, Inbox::PostCommented, by, "{0} comments on your picture");
    if (type == Inbox::Reply)
        Inbox::Announce(reader, Inbox::CommentAnswered, by, "{0} answers you");
}

// Whoever made it, unless it is their home, which has a guestbook.
void TellOfRoom(const Room& room, int type, const Account& by, const std::string& text) {
    auto maker = Accounts::ById(room.user_id);
    // Nothing is told if the maker isn't found, or if they did it themselves.
    if (!maker || room.is_home || maker->Id() == by.Id())
        return;
    constexpr int scene = 4;
    auto notice = Create<Notice>();
    notice->kind = Inbox::Interactions;
    notice->type = type;
    notice->user_id = by.Id();
    notice->content = text;
    notice->type_desc = type == Inbox::Like ? "likes your room" : "comments on your room";
    notice->extend = Inbox::WayTo(room).Write();
    notice->album_url = room.room_icon;
    notice->album_type = scene;
    Inbox::Tell(*maker, notice);
    // A comment on a room leaves just the notice; a like is announced too, with the room.
    if (type == Inbox::Like)
        Inbox::Announce(*maker, Inbox::RoomLiked, by, "{0} likes your room", room);
}

// Everybody whom it names, "@Mia", and whose picture it is.
static void TellOfComment(const Post& post, const Account& by, const Json& comment) {
    const std::string text = comment["content"].AsText(), id = comment["comment_id"].AsText();
    auto author = Accounts::ById(post.user_id);
    // The author is left out here because they get the notice of the comment below, and would
    // otherwise hear of it twice. Writers who name themselves are dropped by TellOfPost.
    for (const auto& person : World::Get().people)
        if (person != author && text.contains("@" + person->user_base["nickname"].AsText()))
            TellOfPost(post, Inbox::Mention, by, *person, text, id);
    TellOfPost(post, Inbox::Comment, by, *author, text, id);
}

// -- Comments, on posts, on music games and on the scenes of rooms -----------------------------------------------------------

// None when there is no such post or scene, or it isn't for who asks.
static Json* CommentsOf(const Question& question) {
    // A post that is found settles it: if it isn't for this user the result is null, and neither
    // game nor room is tried. The pointer leads into the kept data, so what callers write through
    // it stays.
    if (auto post = World::FindPost(question["post_id"]))
        return post->IsFor(question.account->Id()) ? &post->comments : nullptr;
    if (const std::string game = question["game_id"]; !game.empty()) {
        // The list of a game comes into being when it is first asked for. For a known game emplace
        // changes nothing, so its comments remain.
        auto& comments = World::Get().gameComments;
        comments.emplace(game, Json::Array());
        return &comments[game];
    }
    auto room = UserScenes::RoomFor(*question.account, question["scene_id"]);
    return room ? &room->comments : nullptr;
}

static Json WithMaster(Json comment, const Question& question) {
    auto author = Accounts::ById(comment["user_id"].AsText());
    comment.Set("master", Accounts::About(*author, question.account));
    // Only an answer to a reply has a poster_id, see Answer. It names whose reply was answered.
    if (auto answered = Accounts::ById(comment["poster_id"].AsText()))
        comment.Set("poster", Accounts::About(*answered, question.account));
    // The votes are taken out first because comment loses them below, while stared still needs
    // them.
    const Json votes = comment["votes"];
    int likes = 0, dislikes = 0;
    for (const auto& [id, vote] : votes.Members()) {
        // A vote is 1, 2 or 0. Votes of 1, 2, 1 and 0 make two likes and one dislike; the 0 counts
        // for neither.
        likes += vote.AsInt() == 1;
        dislikes += vote.AsInt() == 2;
    }
    comment.Set("zan_num", likes).Set("cai_num", dislikes);
    comment.Set("stared", votes[question.account->Id()].AsInt());
    // The votes hold the ids of those who voted, so just the sums and the asker's own vote go out.
    comment.Remove("votes");
    Json replies = Json::Array();
    // This ends after one step, since Answer puts replies below the comment and never below
    // another reply. A comment without replies gets an empty list and the number 0.
    for (const Json& reply : comment["replys"].Items())
        replies.Append(WithMaster(reply, question));
    return comment.Set("replys", replies).Set("replys_num", replies.Size());
}

static Json Comment(const Question& question) {
    constexpr const char* isNicer = "1"; // a vote that this picture is nicer than another one
    // Such a vote has no words, so it must be caught before the test below that refuses empty
    // content.
    if (question["source"] == isNicer && question["content"].empty())
        return NoteNicer(question);
    Json* comments = CommentsOf(question);
    if (comments && question["source"] == isNicer)
        return Json::Object(); // that vote again, with words that aren't kept
    if (!comments || question["content"].empty())
        return Refuse("404", "Nothing to comment on, or nothing to say");
    // There is no "replys" yet; Answer adds it with the first reply.
    Json comment = Json::Object({{"comment_id", World::Get().NewId()},
                                 {"user_id", question.account->Id()},
                                 {"content", question["content"]},
                                 {"votes", Json::Object()},
                                 {"create_time", Now()}});
    // The comment is kept before anybody is told, so the notice leads to something that is there.
    comments->Append(comment);
    if (auto post = World::FindPost(question["post_id"]))
        TellOfComment(*post, *question.account, comment);
    else if (auto room = UserScenes::RoomFor(*question.account, question["scene_id"]))
        TellOfRoom(*room, Inbox::Comment, *question.account, question["content"]);
    return Json::Object({{"comment", WithMaster(comment, question)}});
}

// As it stands below a post: with two replies, and how many there are.
static Json WithFewReplies(Json comment) {
    // WithMaster must have run before, as it sets replys_num, which stays untouched here: of five
    // replies two are sent along with the number 5. The smaller size is taken because first() may
    // not ask for more than there are.
    constexpr std::size_t most = 2;
    Json few = Json::Array();
    for (const Json& reply :
         comment["replys"].Items().first(std::min(most, comment["replys"].Size())))
        few.Append(reply);
    return comment.Set("replys", few);
}

// The newest first, or by "order_type" 1 those that people like best.
static Json Comments(const Question& question) {
    enum { Best = 1 };
    std::vector<Json> rows;
    // New comments are appended, so going backwards gives the newest first. If there is no such
    // post or scene the list is empty, not refused.
    if (Json* comments = CommentsOf(question))
        for (int i = int(comments->Size()) - 1; i >= 0; --i)
            rows.push_back(WithMaster((*comments)[i], question));
    // This sorts by zan_num, which exists only once WithMaster has made the rows.
    if (engine::ToInt(question["order_type"]) == Best)
        rows = GreatestFirst(rows, [](const Json& comment) { return comment["zan_num"].AsInt(); });
    // For posts each comment is cut to a few replies, and ListAnswers has the rest. Rooms and
    // games get all of them at once.
    return Json::Object({{"comment", Page(question, int(rows.size()), [&](int i) {
                              return question["post_id"].empty() ? rows[i]
                                                                 : WithFewReplies(rows[i]);
                          })}});
}

// The comment of that id, or the reply; with the comment that it stands below.
static Json Change(const Question& question, const std::function<Json(Json)>& change,
                   const std::function<Json(Json, const Json&)>& changeAbove = {}) {
    // The whole list is built anew and replaces the old one at the end. If the id is a comment's,
    // change gets that comment. If it is a reply's, change gets the reply, unless changeAbove is
    // given; that gets the comment above it and the reply instead.
    Json* comments = CommentsOf(question);
    bool isFound = false;
    auto isIt = [&](const Json& said) {
        bool is = said["comment_id"].AsText() == question["comment_id"];
        isFound |= is;
        return is;
    };
    Json changed = Json::Array();
    // Without comments this runs over nothing, isFound stays false, and the refusal below comes
    // before the null pointer would be written through.
    for (Json comment : comments ? comments->Items() : std::span<const Json>()) {
        if (isIt(comment)) {
            changed.Append(change(comment));
            continue;
        }
        Json replies = Json::Array();
        Json answered;
        for (const Json& reply : comment["replys"].Items()) {
            if (isIt(reply))
                answered = reply;
            // answered stays set for the replies that follow, but their ids differ, so only the
            // one that was meant is equal to it.
            replies.Append(answered == reply && !changeAbove ? change(reply) : reply);
        }
        comment.Set("replys", replies);
        // answered is an object only if a reply of this comment was meant, so other comments go
        // back as they were.
        changed.Append(changeAbove && answered.IsObject() ? changeAbove(comment, answered)
                                                          : comment);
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
        // Votes lie under the user's id, so a new one replaces the old, and nobody counts twice.
        votes.Set(question.account->Id(), engine::ToInt(question["type"]));
        return comment.Set("votes", votes);
    });
}

// To a comment, or to a reply; that stands below the same comment then.
static Json Answer(const Question& question) {
    // Trim serves the test alone; the content is kept as it was written.
    if (engine::Trim(question["content"]).empty())
        return Refuse("400", "There is nothing to read");
    // It is made before Change so that the kept reply, the notice and the result all carry the
    // same id.
    Json answer = Json::Object({{"comment_id", World::Get().NewId()},
                                {"user_id", question.account->Id()},
                                {"content", question["content"]},
                                {"votes", Json::Object()},
                                {"create_time", Now()}});
    // Only posts bring a notice. The ids of comment and answer go into it together, so for post 12
    // it reads "12 1017 1020", as Special expects it.
    auto add = [&](Json comment, const Json& answered) {
        if (auto post = World::FindPost(question["post_id"]))
            TellOfPost(*post, Inbox::Reply, *question.account,
                       *Accounts::ById(answered["user_id"].AsText()), question["content"],
                       comment["comment_id"].AsText() + " " + answer["comment_id"].AsText());
        Json answers = comment["replys"];
        return comment.Set("replys", answers.Append(answer));
    };
    Json reply = Change(
        question, [&](const Json& comment) { return add(comment, comment); },
        [&](const Json& comment, const Json& answered) {
            // This must happen before add, which puts the answer into the list as it is at that
            // moment. An answer to the comment itself goes without a poster_id.
            answer.Set("poster_id", answered["user_id"]);
            return add(comment, answered);
        });
    // Change gives back an empty object if all went well; a "code" is there only in a refusal.
    return reply.Has("code") ? reply : reply.Set("comment_reply", WithMaster(answer, question));
}

static Json ListAnswers(const Question& question) {
    // This looks at comments alone; the id of a reply finds nothing.
    Json* comments = CommentsOf(question);
    for (const Json& comment : comments ? comments->Items() : std::span<const Json>())
        if (comment["comment_id"].AsText() == question["comment_id"])
            return Json::Object(
                {{"comment", Page(question, WithMaster(comment, question)["replys"])}});
    return Refuse("404", "No such comment");
}

// What a notice leads to: "12", "12 1017" with a comment, or "12 1017 1020" with a reply to it.
static Json Special(const Question& question) {
    auto parts = engine::Split(question["extend"], " ");
    // Short ones are filled up with empty texts, so that all three parts can be read below.
    parts.resize(3);
    auto post = World::FindPost(parts[0]);
    if (!post || !post->IsFor(question.account->Id()))
        return Refuse("404", "This isn't there any more");
    Json special = Json::Object({{"post_data", AboutPost(*post, question.account)}});
    for (const Json& comment : post->comments.Items()) {
        if (comment["comment_id"].AsText() != parts[1])
            continue;
        special.Set("comment", WithFewReplies(WithMaster(comment, question)));
        // This goes through the kept replies, not the two that were sent with the comment, so a
        // later reply is found as well.
        for (const Json& reply : comment["replys"].Items())
            if (reply["comment_id"].AsText() == parts[2])
                special.Set("comment_reply", WithMaster(reply, question));
    }
    return Json::Object({{"circle", special}});
}

// Posts, games and scenes share their methods, because CommentsOf tells from the ids in the
// question which is meant.
const Answers::List commentAnswers = {
    {"circle/circlePostComment", &Comment},     {"circle/circlePostCommentList", &Comments},
    {"circle/circlePostSpecial", &Special},     {"game/musicGameComment", &Comment},
    {"game/musicGameCommentList", &Comments},   {"game/musicGameCommentStar", &Vote},
    {"scene/sceneComment", &Comment},           {"scene/sceneCommentList", &Comments},
    {"scene/sceneCommentStar", &Vote},          {"circle/circlePostCommentStar", &Vote},
    {"circle/circlePostCommentReply", &Answer}, {"circle/circlePostCommentReplyList", &ListAnswers},
};
