/*
 * Turns questions about posts and music games into calls to the server, and replies into what the
 * callers work with. Lists go through AskForPage, which is told under which name the reply has
 * them; the rest goes through Ask or Vote. Nothing is kept between calls, so the callers count the
 * pages themselves.
 */
#include "social/posts/DongTaiProxy.h"

#include "social/feed/FeedCall.h"

DESCRIBE(DongTaiProxy, brask::uikit::BaseProxy)

using FeedCall::AskForPage;
using SharedCall::Ask;

// The server finds out by itself where the user is.
void DongTaiProxy::GetCircleNear(const Callback<Shared<CircleList>>& action,
                                 const Callback<>& refused, int page) {
    AskForPage(PROTOCOLS::circlecircleNear, {{"lng", 1}, {"lat", 1}, {"page", page}}, "post_list",
               action, refused, Asking::Quiet);
}
void DongTaiProxy::GetCircleMine(const Callback<Shared<CircleList>>& action,
                                 const Callback<>& refused, int page) {
    AskForPage(PROTOCOLS::circlecircleMine, {{"page", page}}, "post_list", action, refused,
               Asking::Quiet);
}

void DongTaiProxy::GetBuySameData(const std::string& post_id,
                                  const Callback<std::vector<std::string>>& action) {
    // Keeps the order of the reply and any doubles. A post without goods still runs the action,
    // with an empty list.
    auto take = [action](const Json& reply) {
        std::vector<std::string> ids;
        for (const Json& goods : reply["goods"].Items())
            ids.push_back(goods["goods_id"].AsText());
        action(ids);
    };
    // A refusal is ignored, so the action doesn't run and the caller isn't told.
    Ask(PROTOCOLS::circlePostGoods, {{"post_id", post_id}}, Callback<Json>(take),
        &SharedCall::Ignore);
}

void DongTaiProxy::GetShow(const std::string& show_id, const Callback<std::string>& action) {
    // The recording comes as a text inside the reply and is passed on unread; DongTaiItem makes a
    // record of it. Here too a refusal ends quietly.
    auto take = [action](const Json& reply) { action(reply["show"]["extend"].AsText()); };
    Ask(PROTOCOLS::showData, {{"show_id", show_id}}, Callback<Json>(take), &SharedCall::Ignore);
}

// -- What people say about a music game ----------------------------------------------------------------------------

void DongTaiProxy::GetMusicGameCommentList(const std::string& game_id,
                                           const Callback<Shared<CircleCommentList>>& action,
                                           int page, int pageSize, const Callback<>& refused) {
    // Unlike the lists of posts above, the caller also says how many comments make a page.
    AskForPage(PROTOCOLS::musicGameCommentList,
               {{"game_id", game_id}, {"page", page}, {"pageSize", pageSize}}, "comment", action,
               refused, Asking::Quiet);
}
void DongTaiProxy::MusicGamePingLun(const std::string& game_id, const std::string& content,
                                    const Callback<>& action, const Callback<>& refused) {
    // The action learns only that it worked. Nothing of the reply reaches it, so the new comment
    // has to get into a list some other way.
    Ask(
        PROTOCOLS::musicGameComment, {{"game_id", game_id}, {"content", content}},
        [action](const Json&) { action(); }, FeedCall::Undone(refused));
}
void DongTaiProxy::DianZanMusicGameComment(const std::string& game_id,
                                           const std::string& comment_id, int type,
                                           const Callback<bool>& answered) {
    // The type goes to the server as it is, and one callback with a bool stands for both outcomes.
    FeedCall::Vote(PROTOCOLS::musicGameCommentStar,
                   {{"game_id", game_id}, {"comment_id", comment_id}, {"type", type}}, answered);
}
