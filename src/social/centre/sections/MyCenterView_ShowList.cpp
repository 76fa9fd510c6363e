/*
 * Fits the lists of a person's page to the user's own. Sections may have templates of their own,
 * goods are checked against the user's gender, and the rooms follow the events of OwnScenes. When
 * a room changes, the rows at hand are corrected and drawn at once, while the server is asked
 * anew. The cells show a room's status and offer more to do with it.
 */
#include "social/centre/sections/MyCenterView_ShowList.h"

#include "commerce/shop/GoodBase.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/templates/Template.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/centre/sections/OwnScenes.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/DotBetween.h"

DESCRIBE(MyCenterView_ShowList, UIFriendsHomePage_ShowList)
DESCRIBE(OwnRoomsSection, RoomsSection)
DESCRIBE(MyCenterSceneItem, RoomCell, FIELDS(Sign, Status, Visits), METHODS(OpetionViewOpen))

// Some look a little different there.
std::string MyCenterView_ShowList::TemplateOf(const std::string& section) const {
    // For a section "Rooms" this tries "UI/MyCenter/Rooms" and falls back to the template of other
    // people's pages if there is none.
    const std::string own = "UI/MyCenter/" + section;
    return engine::TemplateExists(own) ? own : UIFriendsHomePage_ShowList::TemplateOf(section);
}

void MyCenterView_ShowList::LableTypeClickFun(HomePageInfoLableType type) {
    using enum HomePageInfoLableType;
    // Just these two are counted here; the tap itself goes on to the base whatever the type.
    if (type == Concern || type == Fans)
        UIMyCenterCtr::TrackPeople(type == Fans);
    UIFriendsHomePage_ShowList::LableTypeClickFun(type);
}

// -- What taps open ------------------------------------------------------------------------------------------------

void MyCenterView_ShowList::FriendHomeJump(const std::string& userId) {
    UIMyCenterCtr::GetInstance()->OpenFriend(userId);
}

void MyCenterView_ShowList::OpenGoods(const Shared<GoodBase>& goods) {
    const std::string gender = goods->goods_gender;
    if (gender.empty()) // the user's data isn't complete yet
        return;
    // "0" fits everybody. Otherwise both must be equal: goods for "1" are refused with a hint when
    // the user's figure has gender 2.
    if (gender != "0" && gender != ToText(MainAccountData::Instance()->userMould->mould_gender))
        return Toast("与当前性别不符");
    UIFriendsHomePage_ShowList::OpenGoods(goods);
}

// -- One's own rooms -----------------------------------------------------------------------------------------------

void OwnRoomsSection::Created() {
    RoomsSection::Created();
    Watcher::On(OwnScenes::changed, {this, &OwnRoomsSection::OnChanged});
    Watcher::On(OwnScenes::deleted, {this, &OwnRoomsSection::OnDeleted});
}

// The change holds an id and the fields that are new. Take skips the rows of other scenes, so the
// whole list can be run through it. Sorting comes after, when the rows have their new values.
void OwnRoomsSection::OnChanged(const Shared<SceneListData>& change) {
    for (const auto& scene : pages_.rows)
        OwnScenes::Take(*scene, *change);
    OwnScenes::Sort(pages_.rows, [](const auto& scene) { return scene; });
    if (change->scene_sort.IsSet()) // pinning moves it on the server's pages, too
        pages_.Shrink();
    AskAnew();
    Refresh();
}

void OwnRoomsSection::OnDeleted(const Shared<SceneListData>& scene) {
    // Compared by id, since the row may be another object than the record in the event.
    std::erase_if(pages_.rows, [&](const auto& one) { return one->scene_id == scene->scene_id; });
    pages_.Shrink();
    AskAnew();
    Refresh();
}

void MyCenterSceneItem::Show(const Shared<SceneListData>& room) {
    RoomCell::Show(room);
    bool isHome = OwnScenes::IsHome(*room);
    const auto status = OwnScenes::StatusOf(*room);
    const OwnScenes::Look& look = OwnScenes::LookOf(status);
    const std::string_view icon = isHome ? "home" : look.icon;
    // Set both ways, so a sign that was hidden for an unknown status returns with a known one.
    Sign->ThisNode().Parent()->SetActive(!icon.empty());
    if (!icon.empty())
        Sign->SetIcon(icon);
    ShowTranslated(Status, isHome ? "家" : look.text);
    // The home keeps its visits unless it is private, when the note that nobody else sees it
    // matters more. Other rooms show the note for their status; public ones have none and keep the
    // visits.
    if (look.more && (!isHome || status == OwnScenes::Private))
        ShowTranslated(Visits, look.more);
    // Adds to whatever stands there by now, so it must follow the note above. A draft reads "还没做完"
    // and then where it came from.
    if (!isHome)
        Visits->SetText(
            DotBetween(Visits->Text(), engine::PeersText(Translated(room->scene_source_name))));
}

void MyCenterSceneItem::Enter() { OwnScenes::Enter(data); }

void MyCenterSceneItem::OpetionViewOpen() {
    SendMessage(GameCustomEvent::OPEN_UIMYCENTERSCENEABOUT_VIEW, data);
}
