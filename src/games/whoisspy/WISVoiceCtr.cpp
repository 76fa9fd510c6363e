/*
 * Wraps each user id and volume that GameVoice reports through its callback in a WISGameTalkData
 * and broadcasts it on the event bus.
 */
#include "games/whoisspy/WISVoiceCtr.h"

#include "games/whoisspy/WISRoomInfo.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(WISVoiceCtr, GameVoice)

static void Show(const std::string& userId, float volume) {
    auto talk = Create<WISGameTalkData>();
    talk->userid = userId;
    talk->volume = volume;
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Game_TalkVoiceUpdate, talk);
}

WISVoiceCtr::WISVoiceCtr() : GameVoice("GameTalkVoice", &Show) {}
