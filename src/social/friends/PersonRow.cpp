/*
 * Shows one person on a row and keeps it up to date. Show copies the person into person_, and the
 * rest works from that copy: the two handlers change it and redraw only the part concerned, and
 * taps take the id from it. Both handlers compare ids first, since a row hears news about other
 * people too.
 */
#include "social/friends/PersonRow.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/base/Numbers.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/friends/FollowButton.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/friends/PeopleList.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "ui/widgets/GenderSign.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(PersonRow, Behaviour, FIELDS(Head, Online, Kind, ChatButton, Pin, Name, More, Follow),
         METHODS(OpenPage, Chat, PutToTop))

void PersonRow::Created() {
    Watcher::On(MessageTypes::friendFollow, {this, &PersonRow::OnFollowed});
    Watcher::On(FriendsHomePageProxy::Told, {this, &PersonRow::OnTold});
}

void PersonRow::Show(const Person& person) {
    person_ = person;
    Head->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(person.id)));
    ShowName();
    Online->SetActive(person.isOnline);
    // Kind and Pin may be absent from a template, so they are tested; the other fields are used
    // without a test.
    if (Kind)
        GenderSign::Show(Kind, person.gender);
    ShowMore();
    // 0 is a real state, in which neither follows the other, so only a value below 0 hides the
    // button.
    Follow->ThisNode().SetActive(person.follow >= 0);
    Follow->Show(person.id, person.follow, person.source);
    ChatButton->SetActive(person.canChat);
    if (Pin)
        Pin->SetActive(person.canPin);
}

void PersonRow::ShowName() {
    PictureLoader::ShowHead(Head, person_.avatar);
    Name->SetText(engine::PeersText(person_.name));
}

void PersonRow::ShowMore() {
    const auto& [more, fans] = std::tie(person_.more, person_.fans_num);
    // Text wins over the count. Without text, 12 fans show as a count, while 0 or the unset -1
    // hides the line.
    More->ThisNode().SetActive(!more.empty() || fans > 0);
    if (more.empty() && fans > 0)
        ShowTranslated(More, "{0}个粉丝", {ConstantUtils::SetLargeNumber(fans)});
    else
        More->SetText(engine::PeersText(more));
}

void PersonRow::OnFollowed(const std::string& whom, const int& follow) {
    // Below 0 no count was given, and adding a fan to -1 would make it look like a known 0.
    if (whom != person_.id || person_.fans_num < 0)
        return;
    // Going from 0 to 1 adds a fan, from 1 to 3 changes nothing, and from 3 to 2 takes one away.
    MakingFriendProxy::SetFollow(person_, follow);
    ShowMore();
}

void PersonRow::OnTold(const std::string& whom, const std::string& name, const std::string& head) {
    if (whom != person_.id)
        return;
    person_.name = name;
    person_.avatar = head;
    ShowName();
}

// Pages about somebody open the next one so that it leads back to them.
void PersonRow::OpenPage() {
    if (auto page = ThisNode().GetAbove<UIFriendsHomePage_ShowList>())
        return page->FriendHomeJump(person_.id);
    UIMyCenterCtr::GetInstance()->OpenFriend(person_.id);
}

// The row must lie beneath a PeopleList, which asks the server and then moves the row.
void PersonRow::PutToTop() { ThisNode().GetAbove<PeopleList>()->PutToTop(person_.id); }

void PersonRow::Chat() {
    // Asks the button and not person_, whose follow stays as it was given on rows without a count
    // of fans.
    const int follow = Follow->Follow();
    // With 0 or 2 the user doesn't follow them, so they are strangers; 1, 3 and the -1 of a
    // friends list are not.
    const bool isStranger = follow >= 0 && !MakingFriendProxy::IsFollowed(follow);
    ChatController::Open(person_.id,
                         isStranger ? ChatDataModel::FromStrangers : ChatDataModel::FromFriends,
                         person_.name, person_.avatar);
}
