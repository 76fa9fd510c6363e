/*
 * Shows one ranking entry large, as a still picture or as a film that starts at once. Show goes by
 * the entry's type_id and keeps the id of a room for EnterRoom, which asks for the room's data and
 * enters once the reply is there.
 */
#include "social/rankings/VideoSet.h"

#include "media/album/FilmScreen.h"
#include "net/http/SharedCall.h"
#include "room/RoomDoors.h"
#include "scene/RoomSceneController.h"
#include "social/rankings/CommonRankListController.h"
#include "social/rankings/RankItem.h"
#include "social/rankings/RankView.h"
#include "social/rankings/RankingList.h"

DESCRIBE(VideoSet, Behaviour, FIELDS(Screen, Who, enterScene), METHODS(Close, EnterRoom))

void VideoSet::Show(const Shared<RankView>& entry) {
    ThisNode().SetActive(true);
    Who->SetItemData(entry);
    // Emptied for looks and films, so that the way in of a room shown before doesn't stay.
    roomId = entry->type_id == RankView::Scene ? std::string(entry->room_id) : "";
    enterScene->SetActive(!roomId.empty());
    if (entry->type_id != RankView::Video)
        return Screen->ShowPhoto(entry->Picture(), DownType::Texture);
    Screen->ShowFilm(entry->video_url, entry->Picture());
    Screen->Btn_VideoPlay();
}

void VideoSet::Close() {
    if (!ThisNode().IsSwitchedOn())
        return;
    Screen->Stop();
    ThisNode().SetActive(false);
}

void VideoSet::EnterRoom() {
    // Captures nothing of this page, since it closes the rankings itself.
    auto enter = [](const Json& reply) {
        CommonRankListController::GetInstance()->Close();
        RankingList::Hide();
        RoomSceneController::GetInstance()->RankToRefreshScene(reply["room_data"]);
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", roomId}}, Callback<Json>(enter));
}
