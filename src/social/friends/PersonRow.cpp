#include "social/friends/PersonRow.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/friends/FollowButton.h"
#include "social/friends/PeopleList.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(PersonRow, Behaviour, FIELDS(Head, Online, ChatButton, Pin, Name, More, Follow),
         METHODS(OpenPage, Chat, PutToTop))

void PersonRow::Show(const Person& person) {
    id_ = person.id;
    name_ = person.name;
    head_ = person.avatar;
    Head->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(person.id)));
    PictureLoader::ShowHead(Head, person.avatar);
    Online->SetActive(person.isOnline);
    Name->SetText(engine::PeersText(person.name));
    More->ThisNode().SetActive(!person.more.empty() || person.fans > 0);
    if (person.more.empty() && person.fans > 0)
        ShowTranslated(More, "{0}个粉丝", {ConstantUtils::SetLargeNumber(person.fans)});
    else
        More->SetText(engine::PeersText(person.more));
    Follow->ThisNode().SetActive(person.follow >= 0);
    Follow->Show(id_, person.follow, person.source);
    ChatButton->SetActive(person.canChat);
    if (Pin)
        Pin->SetActive(person.canPin);
}

// Pages about somebody know the way back.
void PersonRow::OpenPage() {
    if (auto page = ThisNode().GetAbove<UIFriendsHomePage_ShowList>())
        return page->FriendHomeJump(id_);
    UIMyCenterCtr::GetInstance()->OpenFriend(id_);
}

void PersonRow::PutToTop() { ThisNode().GetAbove<PeopleList>()->PutToTop(id_); }

void PersonRow::Chat() {
    if (!FeatureDoor::IsOpen(GameCustomEvent::OPEN_MyMessHaoYou_VIEW))
        return FeatureDoor::SayNotOpen();
    ChatController::GetInstance()->mDataModel->SetChatData(id_, ChatDataModel::FromFriends,
                                                           ChatDataModel::Private, name_, head_);
    FeatureDoor::Open(GameCustomEvent::OPEN_MyMessHaoYou_VIEW,
                      Create<MyMessChatType>(MyMessChatType::FromPage));
}
