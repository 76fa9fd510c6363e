/*
 * Shows a person and whether the user follows them. A tap shows the follow at once and takes it
 * back if the request is refused. InitData gets the state from MakingFriendProxy, and friendFollow
 * events keep it up to date, so a follow made elsewhere shows here too.
 */
#include "hub/rooms/RoomTabListFriendItem.h"

#include "core/events/MessageTypes.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/HomePageData.h"
#include "hub/MainController.h"
#include "net/http/SharedCall.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(RoomTabListFriendItem, Behaviour, FIELDS(icon, _name, Follow, Following),
         METHODS(OnClick, ShowPerson))

void RoomTabListFriendItem::Created() {
    Watcher::On(MessageTypes::friendFollow, {this, &RoomTabListFriendItem::OnFollowed});
}

void RoomTabListFriendItem::InitData(const Shared<UserRecommendList>& user) {
    userid = user->user_id;
    PictureLoader::ShowHead(icon, user->avatar, userid);
    _name->SetText(engine::PeersText(user->nickname));
    ShowFollow(MakingFriendProxy::IsFollowed(MakingFriendProxy::FollowNow(userid, 0)));
}

void RoomTabListFriendItem::ShowFollow(bool follows) {
    isguanzhu = follows;
    Follow->SetActive(!follows);
    Following->SetActive(follows);
}

void RoomTabListFriendItem::OnFollowed(const std::string& whom, const int& follow) {
    if (whom == userid)
        ShowFollow(MakingFriendProxy::IsFollowed(follow));
}

void RoomTabListFriendItem::ShowPerson() { MainController::GetInstance()->ToUserInfo(userid); }

void RoomTabListFriendItem::OnClick() {
    // A tap only ever follows. As ShowFollow sets isguanzhu before the request goes out, a second
    // tap ends here as well.
    if (isguanzhu)
        return;
    ShowFollow(true);
    // The card may show somebody else when the refusal comes, so it is compared with the id that
    // was asked for.
    auto refused = [this, asked = userid] {
        if (asked == userid)
            ShowFollow(false);
    };
    MakingFriendProxy::FollowAll(userid, Asking::Quiet, {}, {this, refused});
}
