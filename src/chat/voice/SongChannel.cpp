#include "chat/voice/SongChannel.h"

#include "chat/voice/ChatVoiceSystem.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "net/http/SharedCall.h"

static PerWorld<int> entered; // counts entries, to know the last one

// A channel of the user's own.
static void GetRoomAgora(const Callback<bool>& callback, bool isload) {
    constexpr const char* studio = "XHTe08102399hba"; // a room for such channels
    SharedCall::Form form = {{"room_id", "[]"}, {"source", "2"}, {"room_id_origin", studio}};
    SharedCall::Ask(
        PROTOCOLS::roomagora, form,
        [callback](const Json& reply) {
            if (!callback.IsAlive()) // the page is gone, and the user may talk elsewhere by now
                return;
            Json way = reply;
            way.Set("room_im", 2); // the service that has the songs
            ChatVoiceSystem::ChangeSDKFun(way, OwnId(), false, callback);
        },
        [callback](const Json&) { callback(false); }, SharedCall::BusyIf(isload));
}

void SongChannel::Enter(const Callback<bool>& joined, bool isload) {
    number_ = ++*entered;
    GetRoomAgora(joined, isload);
}

void SongChannel::Leave() {
    if (number_ > 0 && number_ == *entered)
        PersonalChatVoice::Instance()->LeaveChannel();
}
