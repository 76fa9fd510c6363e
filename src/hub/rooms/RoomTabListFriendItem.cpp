#include "hub/rooms/RoomTabListFriendItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "hub/HomePageData.h"
#include "net/http/SharedCall.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(RoomTabListFriendItem, Behaviour, FIELDS(icon, _name, _guanzhu), METHODS(OnClick))

void RoomTabListFriendItem::InitData(const Shared<UserRecommendList>& user) {
    userid = user->user_id;
    icon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(userid)));
    PictureLoader::ShowHead(icon, user->avatar);
    _name->SetText(engine::PeersText(user->nickname));
    ShowFollow(false);
}

void RoomTabListFriendItem::ShowFollow(bool follows) {
    isguanzhu = follows;
    ShowTranslated(_guanzhu, follows ? "已关注" : "关注");
}

void RoomTabListFriendItem::OnClick() {
    if (isguanzhu)
        return;
    ShowFollow(true);
    auto refused = [this, asked = userid](const Json&) {
        if (asked == userid)
            ShowFollow(false);
    };
    SharedCall::Ask(PROTOCOLS::friendFollowMulti, {{"uids", userid}}, &SharedCall::Ignore,
                    {this, refused}, Asking::Quiet);
}
