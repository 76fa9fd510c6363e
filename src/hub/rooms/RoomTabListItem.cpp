/*
 * Fills one card with a room: its picture, counts, tags and the heads of people inside. InitData
 * redraws the texts for each new record, but loads the picture only when the room is another one.
 * While enabled, the card listens for new counts of likes and writes them into the record that it
 * shares with others. A template may do without tagNode or friendNode, and that part is then
 * skipped.
 */
#include "hub/rooms/RoomTabListItem.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "hub/MainController.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RoomData.h"
#include "ugc/SceneLikes.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

#include <numeric>

DESCRIBE(RoomTabListItem, Behaviour,
         FIELDS(tex, _name, dianzan, human, Heart, Person, tagNode, friendNode, heads, num),
         METHODS(OnClick))
DESCRIBE(RoomTabListItemss, Behaviour)

// A count of 0 doesn't show.
static void ShowCount(const Ref<engine::Label>& text, const Ref<Node>& icon, int count) {
    icon->SetActive(count > 0);
    text->ThisNode().SetActive(count > 0);
    ConstantUtils::SetLargeNumber(text, count);
}

void RoomTabListItem::InitData(const Shared<RoomData>& room) {
    SetActive(bool(room));
    // Null hides the card but keeps roomData, so the same record coming back only needs to be
    // shown. Records are compared by pointer: one that was changed in place isn't redrawn here.
    if (!room || roomData == room)
        return;
    const bool isSameRoom = roomData && roomData->room_id == room->room_id;
    roomData = room;
    ShowTranslated(_name, engine::PeersText(room->room_name));
    ShowCount(dianzan, Heart, room->zan_num);
    ShowCount(human, Person, room->people_num);
    if (!isSameRoom) { // the same picture would fade in once more
        engine::Pointers::Forget(ThisNode());
        ShowIcon();
    }
    ShowTags();
    ShowFriends();
}

// The door is painted while its picture is on its way.
void RoomTabListItem::ShowIcon() {
    auto door = tex->ThisNode().Parent()->Get<engine::Picture>();
    const std::string id = roomData->room_id; // an id isn't always a number
    // Adds up the characters of the id, so a room gives the same number each time: "12" gives 49 +
    // 50 = 99.
    door->SetFill(engine::Theme::Current().MoodOf(std::accumulate(id.begin(), id.end(), 0)));
    PictureLoader::Show(tex, roomData->room_icon, DownType::Texture,
                        {this, &RoomTabListItem::FadeIn});
}

void RoomTabListItem::FadeIn() {
    // An older fade would still be setting the colour, so it is ended before the new one starts
    // from transparent.
    engine::KillTweens(tex);
    tex->SetColour(Colour::White.WithAlpha(0));
    engine::TweenTo(*tex, &engine::Visual::Colour, &engine::Visual::SetColour, Colour::White, 0.6f);
}

void RoomTabListItem::ShowTags() {
    if (!tagNode)
        return;
    tagNode->SetActive(roomData->room_system != 0 || roomData->room_category != 0);
    const std::pair<const char*, bool> tags[] = {{"quib", roomData->room_system == 1},
                                                 {"ugc", roomData->room_category == 1},
                                                 {"sound", roomData->room_category == 2},
                                                 {"game", roomData->room_category == 3}};
    for (const auto& [name, shows] : tags)
        if (auto tag = tagNode->Find(name))
            tag->SetActive(shows);
}

void RoomTabListItem::ShowFriends() {
    if (!friendNode)
        return;
    // A copy, because the user is erased from it below and the record's own list must stay whole.
    auto users = roomData->user_list;
    // The user may still be counted in a room that they have just left.
    const int inside =
        roomData->user_count -
        int(std::erase_if(users, [](const auto& user) { return user->user_id == OwnId(); }));
    friendNode->SetActive(inside > 0);
    // 50 still shows as a number, and 51 is the first to show as "50+".
    num->SetText(inside > 50 ? "50+" : ToText(inside));
    // Limited by both: 7 users and 5 places show 5 heads, while 3 users leave 2 places hidden. The
    // number above comes from user_count, so it can be larger than the list of users.
    int count = std::min(int(users.size()), heads->ChildCount());
    for (int i = 0; i < heads->ChildCount(); ++i) {
        heads->Child(i)->SetActive(i < count);
        if (i < count)
            PictureLoader::ShowHead(heads->Child(i)->Get<engine::Picture>(), users[i]->avatar);
    }
    heads->SetActive(count > 0);
}

void RoomTabListItem::OnClick() {
    PalluPlatformSDK::GetInstance()->main_scene_click(roomData->room_name);
    MainController::GetInstance()->JumpToScene(roomData);
}

// -- Likes, which change on the room's page -----------------------------------------------------------------------

void RoomTabListItem::Enabled() {
    Watcher::On(SceneLikes::refresh_main_dianzan, {this, &RoomTabListItem::OnLikes});
    // The card heard nothing while it was disabled, but the shared record may have got a new count
    // through another card.
    if (roomData)
        ShowCount(dianzan, Heart, roomData->zan_num);
}

void RoomTabListItem::Disabled() {
    Watcher::Off(SceneLikes::refresh_main_dianzan, {this, &RoomTabListItem::OnLikes});
    // Finishes the fade, or the picture could stay half transparent: InitData starts no new one
    // for the same room.
    engine::KillTweens(tex, engine::Tween::End::AtTarget);
}

void RoomTabListItem::OnLikes(const std::string& scene_id, const int& zan_num) {
    // Likes belong to the scene, so cards of different rooms in it all take the new count.
    if (!roomData || roomData->scene_id != scene_id)
        return;
    roomData->zan_num = zan_num;
    ShowCount(dianzan, Heart, zan_num);
}

void RoomTabListItemss::Created() {
    // Collected once, hidden cards included; a card added later won't be in items.
    items = ThisNode().GetAllBelow<RoomTabListItem>(Inactive::Include);
}
