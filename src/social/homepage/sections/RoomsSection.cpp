/*
 * Shows somebody's rooms as a growing list, two RoomCells to a row. Ask adds a page of rooms to
 * pages_, ShowRow deals them out to the cells, and a cell's Enter goes to its room, handing over a
 * callback that leads back to OnShut. The user is looked up in the UIFriendsHomePage_ShowList
 * above, which must be there.
 */
#include "social/homepage/sections/RoomsSection.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Numbers.h"
#include "engine/controls/ListRow.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "hub/rooms/CollectionSceneController.h"
#include "net/http/SharedCall.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(RoomsSection, GrowingList)
DESCRIBE(RoomCell, Behaviour, FIELDS(Icon, RoomName, Visits), METHODS(Enter))

void RoomsSection::Ask(const Callback<bool>& done) {
    constexpr int pageLength = 20;
    const std::string& userId = ThisNode().GetAbove<UIFriendsHomePage_ShowList>()->UserId();
    auto take = [=, this](const Json& reply) {
        const Json& rooms = reply["scene_list"];
        pages_.Add(SharedCall::Rows<SceneListData>(rooms["list"]), rooms["total"].AsInt(),
                   &SceneListData::scene_id);
        done(true);
    };
    SharedCall::Ask(
        PROTOCOLS::user_userScene,
        {{"uid", userId}, {"page", pages_.page + 1}, {"pageSize", pageLength}}, IfWanted(take),
        [=](const Json&) { done(false); }, Asking::Quiet);
}

// Matches by room_id, not by the scene_id that Ask hands to pages_.Add. An id that isn't listed
// erases nothing, but the list is still asked anew.
void RoomsSection::OnShut(const std::string& roomId) {
    std::erase_if(pages_.rows, [&](const auto& room) { return room->room_id == roomId; });
    pages_.Grow();
    AskAnew();
    Refresh();
}

void RoomsSection::ShowRow(const Ref<engine::ListRow>& row, int index) {
    // Row 3 holds rooms 6 and 7. With 7 rooms Count gives (7 + 1) / 2 = 4 rows, and in the last
    // one the second cell is switched off.
    auto room = std::size_t(index) * 2;
    std::string ids;
    for (const auto& cell : row->ThisNode().GetAllBelow<RoomCell>(Inactive::Include)) {
        cell->ThisNode().SetActive(room < pages_.rows.size());
        if (room >= pages_.rows.size())
            continue;
        ids += pages_.rows[room]->scene_id + " ";
        cell->Show(pages_.rows[room++]);
    }
    row->SetThing(ids); // one's own change places
}

void RoomCell::Show(const Shared<SceneListData>& room) {
    data = room;
    Icon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(room->scene_id)));
    PictureLoader::Show(Icon, room->scene_icon, DownType::Texture);
    ShowTranslated(RoomName, engine::PeersText(room->scene_name));
    ShowTranslated(Visits, "{0}次到访", {ConstantUtils::SetLargeNumber(room->visit_num)});
}

void RoomCell::Enter() {
    Ref<RoomsSection> list = ThisNode().GetAbove<RoomsSection>();
    // A copy, since Show may put another room into data before the callback runs. The callback
    // holds the list and not the cell, which may show something else by then.
    const std::string id = data->room_id;
    CollectionSceneController::SceneTo(id, {list, [=] { list->OnShut(id); }});
}
