#include "games/whoisspy/WISVoiceCtr.h"

#include "games/table/GameVoice.h"
#include "games/whoisspy/WISRoomInfo.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(WISVoiceCtr, CSingletion<WISVoiceCtr>)

static void Show(const std::string& userId, float volume) {
    auto talk = Create<WISGameTalkData>();
    talk->userid = userId;
    talk->volume = volume;
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Game_TalkVoiceUpdate, talk);
}

WISVoiceCtr::WISVoiceCtr() : voice_(Create<GameVoice>("GameTalkVoice", &Show)) {}

void WISVoiceCtr::JoinVoice() { voice_->Join(); }
void WISVoiceCtr::ExitVoice() { voice_->Leave(); }
void WISVoiceCtr::OpenVoice(bool open, const Callback<bool>& shows) {
    Log::Info(std::string("打开声音:") + (open ? "True" : "False"));
    voice_->Open(open, shows);
}
void WISVoiceCtr::ShieldVoice(bool shield) {
    Log::Info(std::string("屏蔽其他声音:") + (shield ? "True" : "False"));
    voice_->Shield(shield);
}
void WISVoiceCtr::VoicePush(const std::string& text) { voice_->Push(text); }
