/*
 * Binds the shared voice logic to one text key: volumes arriving under it go through VoicePush()
 * to Show(), which dispatches them just like the user's own.
 */
#include "games/table/LRSVoiceCtr.h"

#include "games/werewolf/LRSmessages.h"
#include "room/SharedKeys.h"

DESCRIBE(LRSVoiceCtr, GameVoice)

static constexpr const char* LRSVioce = "lrsvoice";

static void Show(const std::string& userId, float volume) {
    Watcher::Dispatch(LRSmessages::LRSyunyinvolume, userId, volume);
}

LRSVoiceCtr::LRSVoiceCtr() : GameVoice(LRSVioce, &Show) {}

void LRSVoiceCtr::Register() {
    SharedKeys::HearText(LRSVioce, [](const std::string& text, const SharedBy& by) {
        if (!by.IsOver())
            Instance()->VoicePush(text);
    });
}
