// DongTaiProxy: what the posts on people's pages need of the server besides what the feed asks for already.
// In all of it `refused` runs if there is no answer.
#pragma once

#include "social/feed/CircleData.h"
#include "social/feed/CommentData.h"
#include "ui/mvc/BaseProxy.h"

class DongTaiProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(DongTaiProxy)

    static void GetCircleNear(const Callback<Shared<CircleList>>& action, const Callback<>& refused,
                              int page);
    static void GetCircleMine(const Callback<Shared<CircleList>>& action, const Callback<>& refused,
                              int page);
    // The ids of the goods that are to be seen on it.
    static void GetBuySameData(const std::string& post_id,
                               const Callback<std::vector<std::string>>& action);
    static void GetShow(const std::string& show_id,
                        const Callback<std::string>& action); // its JSON

    // -- What people say about a music game ---------------------------------------------------------------------
    static void GetMusicGameCommentList(const std::string& game_id,
                                        const Callback<Shared<CircleCommentList>>& action, int page,
                                        int pageSize, const Callback<>& refused);
    static void MusicGamePingLun(const std::string& game_id, const std::string& content,
                                 const Callback<>& action, const Callback<>& refused);
    static void DianZanMusicGameComment(const std::string& game_id, const std::string& comment_id,
                                        int type, const Callback<bool>& answered);
};
