#include "chat/voice/SongChannel.h"

#include "chat/voice/PersonalChatVoice.h"
#include "server/WebController.h"

static PerWorld<int> entered; // how often

void SongChannel::Enter(const Callback<bool>& joined, bool isload) {
    number_ = ++*entered;
    WebController::Instance()->GetRoomAgora(joined, isload);
}

void SongChannel::Leave() {
    if (number_ > 0 && number_ == *entered)
        PersonalChatVoice::Instance()->LeaveChannel(false); // the microphone closes with it
}
