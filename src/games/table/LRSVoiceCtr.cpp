#include "games/table/LRSVoiceCtr.h"

#include "games/table/GameVoice.h"
#include "games/werewolf/LRSmessages.h"
#include "room/SharedKeys.h"

DESCRIBE(LRSVoiceCtr, CSingletion<LRSVoiceCtr>)

static constexpr const char* LRSVioce = "lrsvoice";

static void Show(const std::string& userId, float volume) {
    Watcher::Dispatch(LRSmessages::LRSyunyinvolume, userId, volume);
}

LRSVoiceCtr::LRSVoiceCtr() : voice_(Create<GameVoice>(LRSVioce, &Show)) {}

void LRSVoiceCtr::Register() {
    SharedKeys::HearText(LRSVioce, [](const std::string& text, const SharedBy& by) {
        if (!by.IsOver())
            Instance()->voice_->Push(text);
    });
}

void LRSVoiceCtr::JoinVoice() { voice_->Join(); }
void LRSVoiceCtr::ExitVoice() { voice_->Leave(); }
void LRSVoiceCtr::OpenVoice(bool isopen, const Callback<bool>& shows) {
    voice_->Open(isopen, shows);
}
void LRSVoiceCtr::ShieldVoice(bool isshield) { voice_->Shield(isshield); }
bool LRSVoiceCtr::IsOpen() const { return voice_->IsOpen(); }
bool LRSVoiceCtr::IsShielded() const { return voice_->IsShielded(); }
