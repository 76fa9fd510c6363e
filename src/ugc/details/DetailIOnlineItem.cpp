/*
 * Fills one row with a room's crowd light, line number and head count. A tap goes to
 * SceneDetailsController first and then to the callback, through which SceneDetailsView refreshes
 * all rows.
 */
#include "ugc/details/DetailIOnlineItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "room/RoomOnlineData.h"
#include "ugc/SceneDetailsController.h"

DESCRIBE(DetailIOnlineItem, Behaviour, FIELDS(green, yellow, red, select, heilineTex, num),
         METHODS(BtnClick))

void DetailIOnlineItem::SetData(const Shared<RoomOnlineData>& room, int place,
                                const Callback<int>& chosen) {
    roomOnlineData = room;
    index = place;
    action = chosen;
    int people = room ? engine::ToInt(room->online_count) : 0;
    // Exactly one light is on: 5 people give green, 6 to 15 yellow, 16 red.
    green->SetActive(people < 6);
    yellow->SetActive(people >= 6 && people <= 15);
    red->SetActive(people > 15);
    heilineTex->SetText(Translated("Line 0") + ToText(index + 1));
    ShowTranslated(num, "{0}人在里面", {ToText(people)});
    Refresh(-1);
}

void DetailIOnlineItem::Refresh(int i) { select->SetActive(i == index); }

void DetailIOnlineItem::BtnClick() {
    bool isChosen = !select->IsSwitchedOn();
    // Without a room there is no id to send and `action` may be empty, so the row only flips its
    // own mark.
    if (!roomOnlineData)
        return select->SetActive(isChosen);
    SceneDetailsController::GetInstance()->SetRoomOnlineId(
        isChosen ? std::string(roomOnlineData->room_id) : "");
    action(isChosen ? index : -1);
}
