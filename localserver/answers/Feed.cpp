// The feed: posts, and who likes them.
#include "engine/image/Image.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/ContentFiles.h"
#include "localserver/Inbox.h"
#include "localserver/Manners.h"
#include "localserver/Reactions.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

// Answers requests about posts, and changes who likes or collects them. Handlers find posts in
// World, keep those that the asker may see, and turn them into rows with AboutPost, which fits the
// row to the reader. The shared list of posts has the newest first because Publish inserts at the
// front, and the lists here rely on that order. How far a reader has come is remembered in the
// account, under "seen_posts" and "posts_sent". The table at the end ties request paths to
// handlers.
std::string PictureOf(const Post& post) {
    return post.album_url_show.empty() ? post.album_url : post.album_url_show;
}

// The size of a post's picture, which its film has, too.
static std::pair<int, int> SizeOf(const std::string& picture) {
    // Sizes are kept until the program ends, so a picture is read and decoded once, however many
    // lists show it.
    static std::map<std::string, std::pair<int, int>> known;
    // A new picture gets an entry of 0 by 0 at once. If it can't be read or decoded, that entry
    // stays, and later calls answer 0 by 0 without trying again.
    auto [size, isNew] = known.try_emplace(picture);
    if (!isNew)
        return size->second;
    auto file = ContentFiles::Read("album/" + picture);
    // A failed read is passed on as a failed decoding, so one check covers both a missing file and
    // one that is no picture.
    if (auto image = file ? engine::Image::Decode(*file) : engine::Failure(file.error()))
        size->second = {image->Width(), image->Height()};
    return size->second;
}

Json AboutPost(const Post& post, const Shared<Account>& reader) {
    auto author = Accounts::ById(post.user_id);
    // Measured on the picture that is shown, not on album_url, which may be a film.
    const auto [width, height] = SizeOf(PictureOf(post));
    Json about =
        Json::Object({{"post_id", post.post_id},
                      {"type", post.type},
                      {"content", post.content},
                      {"album_url", post.album_url},
                      {"album_url_show", PictureOf(post)},
                      {"star_num", post.likers.size()},
                      {"comment_num", post.comments.Size()},
                      {"source", ToText(post.source)},
                      {"create_time", ToText(post.create_time)},
                      {"master", Accounts::About(*author, reader)},
                      {"stared", int(post.likers.Contains(reader->Id()))},
                      {"collected", int(post.collectors.Contains(reader->Id()))},
                      {"album_id", post.album_id.empty() ? post.post_id : post.album_id},
                      {"show_id", post.show_id},
                      {"album_wav", post.album_wav},
                      {"img_extra", post.img_extra},
                      {"rank", post.rank},
                      {"rank_type", post.type == Post::Film ? 2 : 1}, // of films, or of looks
                      {"width", width},
                      {"height", height}});
    // A post that was made outside a room, or whose room can't be found, goes out without
    // "scene_info".
    if (auto room = World::FindRoom(post.room_id))
        about.Set("scene_info", Json::Object({{"scene_id", room->scene_id},
                                              {"scene_name", room->room_name},
                                              {"scene_icon", room->room_icon}}));
    return about;
}

// -- Lists ---------------------------------------------------------------------------------------------------

// The newest first. "type" is 2 where only films are wanted.
static std::vector<Shared<Post>> Wanted(const Question& question,
                                        const std::function<bool(const Post&)>& wanted) {
    // 0 lets posts of every kind through; another number has to equal the post's type.
    int kind = engine::ToInt(question["type"]);
    std::vector<Shared<Post>> posts;
    // The order of World's posts is kept. IsFor is asked first, so the caller's condition is never
    // tried on a post that is hidden from the asker.
    for (const auto& post : World::Get().posts)
        if (post->IsFor(question.account->Id()) && (kind == 0 || post->type == kind) &&
            wanted(*post))
            posts.push_back(post);
    return posts;
}
static Json Posts(const Question& question, const std::function<bool(const Post&)>& wanted) {
    auto posts = Wanted(question, wanted);
    // Page gets the number of posts and a function that makes row i, so no rows are made here for
    // the whole list.
    return Json::Object({{"post_list", Page(question, int(posts.size()), [&](int i) {
                              return AboutPost(*posts[i], question.account);
                          })}});
}
static Json Mine(const Question& question) {
    return Posts(question, [&](const Post& p) { return p.user_id == question.account->Id(); });
}
static Json OfFollowed(const Question& question) { // and one's own
    const Account& user = *question.account;
    return Posts(question, [&](const Post& p) {
        return user.follows.Contains(p.user_id) || p.user_id == user.Id();
    });
}
static Json OfSomebody(const Question& question) {
    // Without a "uid" this is the asker, so the same request also shows one's own posts.
    auto whose = Whose(question);
    if (!whose)
        return Refuse("404", "No such person");
    // A look at one's own posts is no visit.
    if (whose != question.account)
        NoteVisit(*question.account, *whose);
    // Wanted still applies IsFor, so a visitor doesn't get posts that are hidden from them.
    return Posts(question, [&](const Post& p) { return p.user_id == whose->Id(); });
}
static Json Everybodys(const Question& question) {
    return Posts(question, [](const Post&) { return true; });
}

// The posts of which the client says that somebody saw them: {"12": 0, "15": 0}.
static Json NoteSeen(const Question& question) {
    // Text that can't be parsed counts as an empty report, and what was seen before stays as it
    // is.
    const Json told = Json::Parse(question["exposure"]).value_or(Json());
    // Starts from the posts seen earlier, so that reports add up. Just the keys count: {"12": 0}
    // marks post 12 as seen, whatever its number is.
    Json seen = question.account->kept["seen_posts"];
    for (const auto& [id, number] : told.Members())
        seen.Set(id, 1);
    question.account->kept.Set("seen_posts", seen);
    return Json::Object();
}

// Goes on from what was sent, whatever page is asked for.
static Json GoOn(const Question& question) {
    Json& kept = question.account->kept;
    // "posts_sent" is the number of the last page sent, or 0 before the first. With three pages
    // the calls give 1, 2, 3 and then 1 again.
    const int page = kept["posts_sent"].AsInt() + 1;
    // The page is changed in a copy, because the question itself is const. The rest of the form,
    // such as "type", still counts.
    Question next = question;
    next.form["page"] = ToText(page);
    Json reply = Everybodys(next);
    // With >= an empty list whose pageMax is 0 ends the round, too, and so does a list that has
    // become shorter since the last call.
    const bool isLast = page >= reply["post_list"]["pageMax"].AsInt();
    kept.Set("posts_sent", isLast ? 0 : page);
    return reply;
}

// Goes on from what was seen, whatever page is asked for, and begins anew after the last one.
static Json Recommended(const Question& question) {
    // Without a report there are two ways: under strange manners the pages follow one another by
    // themselves, otherwise the client gets the page it asks for.
    if (question["exposure"].empty() && Manners::AreStrange())
        return GoOn(question);
    if (question["exposure"].empty())
        return Everybodys(question);
    // Has to come before the posts are chosen, or those just reported would be sent once more.
    NoteSeen(question);
    Json& kept = question.account->kept;
    // Looks into the account anew at each call. That is why the same condition lets everything
    // through once "seen_posts" has been emptied below.
    auto isNew = [&](const Post& post) { return !kept["seen_posts"].Has(post.post_id); };
    auto posts = Wanted(question, isNew);
    bool beginsAnew = posts.empty();
    // Nothing is left unseen, so the memory is emptied and the choice made again. It can still be
    // empty when no post fits the asker and the type.
    if (beginsAnew) {
        kept.Set("seen_posts", Json::Object());
        posts = Wanted(question, isNew);
    }
    // The seen posts are already left out, so what comes next is at the front. With a later page,
    // unseen posts would be skipped.
    Question first = question;
    first.form["page"] = "1";
    Json page = Page(first, int(posts.size()),
                     [&](int i) { return AboutPost(*posts[i], question.account); });
    // "total" is what remains after this page: with 25 unseen posts and 10 of them in the list, it
    // is 15. "reset" is 1 when the round has just begun anew.
    page.Set("total", posts.size() - page["list"].Size()).Set("reset", int(beginsAnew));
    return Json::Object({{"post_list", page}});
}

static Json Liked(const Question& question) {
    std::vector<Shared<Post>> liked;
    // The rows follow the order of the posts, not the order in which they were liked, and
    // "create_time" is the time of the post.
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
// -- What people do with them --------------------------------------------------------------------------------

static Shared<Post> Asked(const Question& question) { // none when it isn't for who asks
    // A post that doesn't exist and one that is hidden from the asker both give null, so callers
    // answer them alike and don't reveal which it was.
    auto post = World::FindPost(question["post_id"]);
    return post && post->IsFor(question.account->Id()) ? post : nullptr;
}

// Gives the new state, true when the id is in the list now. From {5, 8}, toggling 5 leaves {8} and
// gives false; toggling it again leaves {8, 5} and gives true.
static bool Toggle(List<Text>& ids, const std::string& id) {
    if (ids.Remove(id))
        return false;
    ids.push_back(id);
    return true;
}
static Json Like(const Question& question) {
    auto post = Asked(question);
    if (!post)
        return Refuse("404", "No such post");
    bool isLiked = Toggle(post->likers, question.account->Id());
    // The author hears of a new like, but not of one taken back.
    if (isLiked)
        TellOfPost(*post, Inbox::Like, *question.account, *Accounts::ById(post->user_id), "", "");
    // The likers are counted after the toggle, so the number already includes this change.
    return Json::Object({{"stared", int(isLiked)}, {"star_num", post->likers.size()}});
}
static Json Collect(const Question& question) {
    auto post = Asked(question);
    // The toggle happens while the reply is being built, and just when there is a post.
    return post ? Json::Object(
                      {{"collected", int(Toggle(post->collectors, question.account->Id()))}})
                : Refuse("404", "No such post");
}

static Json GoodsOn(const Question& question) {
    auto post = Asked(question);
    if (!post)
        return Refuse("404", "No such post");
    // A post without goods gives an empty array, which is no error.
    Json goods = Json::Array();
    for (const Text& id : post->goods)
        goods.Append(Json::Object({{"goods_id", id}}));
    return Json::Object({{"goods", goods}});
}

// Makes a post of something in the album. "public" is 0 for one's own eyes.
static Json Publish(const Question& question) {
    constexpr int FromGallery = 7;
    const Account& user = *question.account;
    // The first entry with this id makes the post and ends the loop. Coming out of the loop means
    // that the album has no such entry.
    for (const Json& entry : user.kept["album"].Items()) {
        if (entry["album_id"].AsText() != question["album_id"])
            continue;
        auto post = Create<Post>();
        post->post_id = World::Get().NewId();
        post->user_id = user.Id();
        post->content = question["content"];
        post->album_url = entry["album_url"].AsText();
        // Needs album_url, which was set just before. An entry of type "2" with an address is a
        // film, without one a show, and any other entry is a photo.
        post->type = entry["type"].AsText() != "2" ? Post::Photo
                     : post->album_url.empty()     ? Post::Show // nobody filmed it
                                                   : Post::Film;
        post->album_id = question["album_id"];
        post->show_id = entry["show_id"].AsText();
        // The sound belongs to the show, so it is looked up by the show_id set above.
        post->album_wav = user.kept["shows"][post->show_id]["wav"].AsText();
        post->img_extra = question["img_extra"];
        post->album_url_show = entry["album_url_show"].AsText();
        post->source = engine::ToInt(question["source"]);
        // A picture from the gallery gets no room, so AboutPost adds no scene to it.
        if (post->source != FromGallery)
            post->room_id = Rooms::Get().RoomOf(user.Id());
        // Everything but "0" makes it public, also when the client leaves the field out.
        post->isPublic = question["public"] != "0";
        post->create_time = Now();
        auto& posts = World::Get().posts;
        // At the front, because the lists and NewestPost take the first posts for the newest.
        posts.insert(posts.begin(), post);
        // Nobody reacts to a post that is for one's own eyes.
        if (post->isPublic)
            Reactions::To(Reactions::Publishing, {.by = user.Id(), .about = post->post_id});
        return Json::Object({{"post_id", post->post_id}});
    }
    return Refuse("404", "There is no such picture in the album");
}

// A show gets its film later.
static Json Update(const Question& question) {
    // Looked up without Asked, since being allowed to see a post isn't enough here: it must be
    // one's own.
    auto post = World::FindPost(question["post_id"]);
    if (!post || post->user_id != question.account->Id())
        return Refuse("404", "This post isn't yours to change");
    if (question["video"].empty())
        return Refuse("400", "There is no film");
    // The address and the type change together, so from now on the post counts as a film in lists
    // that want films and in its "rank_type".
    post->album_url = question["video"];
    post->type = Post::Film;
    return Json::Object();
}

const Answers::List feedAnswers = {
    {"circle/circleMine", &Mine},         {"circle/circleFollow", &OfFollowed},
    {"circle/circleNear", &Everybodys},   {"circle/circleRecommend", &Recommended},
    {"circle/circlePostStar", &Like},     {"circle/circlePostCollect", &Collect},
    {"circle/circlePostGoods", &GoodsOn}, {"circle/circlePublish", &Publish},
    {"circle/circleUpdate/", &Update},    {"report/postExposureReport", &NoteSeen},
    {"user/userCircle", &OfSomebody},     {"user/userLike", &Liked},
};
