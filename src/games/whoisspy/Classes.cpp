#include "games/Classes.h"

#include "games/whoisspy/UIVoiceCtr.h"
#include "games/whoisspy/UIWISController.h"
#include "games/whoisspy/WISCommads.h"
#include "games/whoisspy/WISGame.h"
#include "room/SharedKeys.h"

void GameClasses::WhoIsSpy() {
    engine::RegisterTypes<UIVoiceCtr, UIWISController, UIWISModel, UIWISProxy,
                          UPrepareResponseCommand, UPreparePushCommand, UGameStartPushCommand,
                          UVoteStartPushCommand, UVoteResponseCommand, UVotePushCommand,
                          UVoteResultPushCommand, UTalkPushCommand, UEventPushCommand,
                          UGameFinishPushCommand>();
    GameProcedure::AddGame(MSceneType::WHOISSPY,
                           []() -> Ref<GameBase> { return Create<::WhoIsSpy::WISGame>(); });
    SharedKeys::HearText("GameTalkVoice", [](auto&, auto&) {}); // which GameProcedure reads
}
