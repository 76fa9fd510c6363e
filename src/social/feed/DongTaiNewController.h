// DongTaiNewController: the feed. It opens the feed's page and loads its posts, and it is the one place through which
// people like a post, comment on it and follow who wrote it, wherever it is shown:
//
//   DongTaiNewController::GetInstance()->DianZan(post);
//
// Whatever shows posts hears what became of them: dongtaidianzan, dongtaidianzannum, dongtaipinglunnum, and
// MessageTypes::friendFollow for their authors.
#pragma once

#include "core/events/Watcher.h"
#include "core/util/Latest.h"
#include "net/http/UntilThere.h"
#include "social/feed/CircleData.h"
#include "social/feed/CommentData.h"
#include "social/feed/DongTaiMessage.h"
#include "ui/mvc/BaseController.h"
#include "ui/stack/PageChain.h"

#include <map>

class DongTainewView;

// What is answered by what one writes next: see DongTainewDetailpinlunPlane.
ENUM(DONGTAICMMENTYPE, COMMENT, REPLY1, REPLY2, REPLY3, REPLY4)

class DongTaiNewController final : public brask::uikit::BaseController {
    DESCRIBED(DongTaiNewController)

    static Ref<DongTaiNewController> GetInstance() { return instance; }

    // -- What becomes of posts, on Watcher ------------------------------------------------------------------------
    // Post, and 1 if the user likes it now. Its number of likes follows.
    static constexpr Event<std::string, int> dongtaidianzan{"dongtaidianzan"};
    static constexpr Event<std::string, int> dongtaidianzannum{"dongtaidianzannum"}; // post, likes
    // post, comments
    static constexpr Event<std::string, int> dongtaipinglunnum{"dongtaipinglunnum"};
    // post, and 1 if it is among the user's favourites
    static constexpr Event<std::string, int> PostCollected{"PostCollected"};
    // What the user has said about a post, said to one of its comments, or thinks of one: post, comment, and the reply or
    // one of SaidData::Votes. The same comments may also stand on a page below the one where they did.
    static constexpr Event<std::string, Shared<CommentData>> PostCommented{"PostCommented"};
    static constexpr Event<std::string, std::string, Shared<ReplyData>> CommentAnswered{
        "CommentAnswered"};
    static constexpr Event<std::string, std::string, int> CommentVoted{"CommentVoted"};

    // -- Between the parts of the feed's page ---------------------------------------------------------------------
    static constexpr Event<std::string> dongtaiclickimg{"dongtaiclickimg"}; // a picture was tapped
    // Whether the list goes back to its start.
    static constexpr Event<bool> doangtaishowtoprefreshormessage{"doangtaishowtoprefreshormessage"};
    static constexpr Event<> doangtaitotopfreshpost{"doangtaitotopfreshpost"}; // load it anew
    // A post was tapped.
    static constexpr Event<Shared<CircleData>, DongTaiType> dongtaibgclicktodetail{
        "dongtaibgclicktodetail"};
    // A notice leads to a post, to one of its comments, or to the reply to one.
    static constexpr Event<Shared<CircleData>, Shared<CommentData>, Shared<ReplyData>>
        dongtaimessageclicktodetail{"dongtaimessageclicktodetail"};
    // Shows the bar to write comments in, or hides it: see InputAndEmojiNode.
    static constexpr Event<bool> showinputandemoji{"showinputandemoji"};
    static constexpr Event<DONGTAICMMENTYPE, std::string, std::string> dongtaipinglunbytype{
        "dongtaipinglunbytype"};
    // All replies to this comment are wanted.
    static constexpr Event<Shared<CommentData>> dongtaipinglunclicklookmorehuifu{
        "dongtaipinglunclicklookmorehuifu"};
    static constexpr Event<int> dongtaimessagecount{"dongtaimessagecount"}; // unread notices

    void Init() override;

    // -- The page -------------------------------------------------------------------------------------------------
    void ShowOtherDongTai(const std::string& userid); // what this user has posted
    // The page gets what comes. `reload` asks anew for what is known already.
    void ShowList(DongTaiType dongTaiType, bool isfrist, bool isload, bool reload, int page);
    void AddDongTaiStatistics(const std::string& dongtaiid, int index); // a post was seen
    void Statisticsed(); // tells the server, once a page of posts is closed
    // What the user does with posts also reaches lists that a controller keeps while no page shows them.
    static void KeepUpToDate(BaseController* keeper,
                             const std::function<std::vector<Shared<CircleList>>()>& lists);
    // The same for posts that come now. Older lists hear what is new in them.
    void CatchUp(const List<Shared<CircleData>>& posts);
    static void Renew(const CircleData& post); // wherever it is shown
    // The user's own posts bear their name and head as they are now. False: it is somebody else's.
    static bool RenewAuthor(CircleData& post);
    void OpenPost(const Shared<CircleData>& post,
                  DongTaiType dongTaiType);   // from wherever it is shown
    void ShowPicture(const CircleData& post); // shows the post's picture large, or its film
    void ToUserInfo(const std::string& user_id);
    void ToPhoto();  // takes one
    void GetPhoto(); // chooses one, to post it

    // -- Posts ----------------------------------------------------------------------------------------------------
    // The next ones that are recommended: the server goes on from what was seen.
    void Recommend(const Callback<Shared<CircleList>>& take, const Callback<>& refused,
                   bool isfrist, bool isload);
    void GetCircleFollow(const Callback<Shared<CircleList>>& action, const Callback<>& refused,
                         bool isload, int page);
    void GetOther(const Callback<Shared<CircleList>>& action, const Callback<>& refused,
                  const std::string& userid, bool isload, int page);
    void FollowFriend(const std::string& userid);
    void CancelFollowFriend(const std::string& userid);
    // Likes it, or no longer: at once, and taken back if the server refuses.
    void DianZan(const Shared<CircleData>& post);

    // In all of these `refused` runs if there is no answer for `action`.
    // `order_type`: 1 the best first, 2 the newest.
    void GetCircleCommentList(const std::string& post_id,
                              const Callback<Shared<CircleCommentList>>& action, int page,
                              int pageSize, int order_type, const Callback<>& refused = {});
    // The post has one comment more then, also where else it is shown.
    void DongTaiPingLun(const Shared<CircleData>& post, const std::string& content,
                        const Callback<Shared<CommentData>>& action, const Callback<>& refused);
    void GetCircleReplyList(const std::string& post_id, const std::string& comment_id,
                            const Callback<Shared<CircleReplyList>>& action, int page, int pageSize,
                            const Callback<>& refused = {});
    // `reply_id`: which reply to the comment it answers, if any. CommentAnswered tells other pages.
    void DongTaiHuiFu(const std::string& post_id, const std::string& comment_id,
                      const std::string& reply_id, const std::string& content,
                      const Callback<Shared<ReplyData>>& action, const Callback<>& refused);
    // `type`: one of SaidData::Votes. `answered` hears whether the server has agreed.
    void DianZanComment(const std::string& post_id, const std::string& comment_id, int type,
                        const Callback<bool>& answered);

    // -- Notices --------------------------------------------------------------------------------------------------
    void GetMessageCount(); // dongtaimessagecount tells
    void GetMessageList(const Callback<Shared<DongTaiMessageList>>& action, int page, int pageSize,
                        const Callback<>& refused);
    void ClickMessage(int type, const std::string& extend); // opens what it is about
    // Asks for the post of a notice. Nothing comes of it if the user has gone to a room by then.
    static void AskSpecial(const std::string& extend, const Callback<Json>& open);
    // The same, of what the server said already: a post with a comment and a reply, or without.
    void OpenSpecial(const Json& circle);

private:
    void OnOpenView(const Any& dongTaiType);
    Ref<DongTainewView> View() { return feeds_.Last(); }
    bool IsShown();
    void OpenView();
    void CloseView();
    void ForAll(const std::function<void(DongTainewView&)>& show);
    void CloseDongTai();

    Shared<CircleList>& Kept(DongTaiType kind);
    void OutdateFollowed();
    bool IsKeptOtherwise(const CircleData& post) const; // whether a kept copy has other numbers
    void Take(DongTaiType kind, bool isfrist, const Shared<CircleList>& posts);
    void Append(CircleList& kept, CircleList& more, DongTaiType kind);
    void GetCircleFind(const Callback<Shared<CircleList>>& action, const Callback<>& refused,
                       const std::string& exposure, bool isload, int defcount);
    std::string TakeStatistics();

    void TellLike(const Shared<CircleData>& post);
    void PhotoBackCallback(const bool& isok);
    void GetPhotoCallback(const bool& isok);

    static inline Ref<DongTaiNewController> instance;
    brask::uikit::PageChain<DongTainewView> feeds_;
    Shared<CircleList> cacheFindList, cacheGuanZhuList; // all that came since they were loaded anew
    double followedChanged_ = -1;  // when the user followed somebody, or posted something
    Shared<CircleList> otherList_; // of `otheruserid`
    std::map<DongTaiType, Latest> asked_;
    std::string otheruserid;                 // whose posts the page shows
    Map<std::string, int> statisticsDongTai; // seen posts, not told to the server yet; each is 0
    List<Text> exExposure;                   // seen posts that the server knows of
    Map<std::string, bool> liking_; // posts whose like is under way, and whether it is to stay
    struct Change {
        double at = 0;
        std::function<void(CircleData&)> make;
    };
    void Remember(const std::function<void(CircleData&)>& change);
    std::vector<Change> changes_; // what happened to posts, for pages that were asked for before
    UntilThere messageCount_{this};
};
