#include "games/singing/instruments/RoomMusicPlayPushCommand.h"

#include "config/tables/CfgManager.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"

DESCRIBE(RoomMusicPlayPushCommand, ICommads)

void RoomMusicPlayPushCommand::Handle(const Protos::RoomMusicPlayPush& push) {
    auto avatar = AiController::GetInstance()->GetAi(push.UserId);
    auto sound = CfgManager::Instance().dic_vantor_yueqi_music.Get(push.MusicID);
    if (!avatar || !sound)
        return;
    avatar->PlayYueQiMusic(engine::ToInt(push.MusicID));
    avatar->curClipname
        .clear(); // the same key may come twice, and who has a place there tells no moves
    avatar->SetSyncAniState((*sound)->action_url);
}
