/*
 * Fetches a song in a chain of requests, where each answer starts the next: the library is
 * prepared, then the whole song or its clip is requested, then the words with the song's
 * krc_token. IfWanted wraps each answer and each retry, so a chain that is no longer wanted stops.
 * Zego() is asked again at each step, since the voices can end in between; the chain then starts
 * over.
 */
#include "games/singing/FetchSong.h"

#include "chat/voice/PersonalChatVoice.h"
#include "engine/scene/Tween.h"

void FetchSong(const Latest& asked, const std::string& songId, SongPart part,
               const Callback<Shared<PointSingInfo>, std::string, Shared<SongKrcData>>& got) {
    constexpr float pause = 0.5f;
    auto voice = PersonalChatVoice::Instance();
    auto again = [=, &asked] { FetchSong(asked, songId, part, got); };
    auto* library = voice->Zego();
    // Tries again after each pause, without a limit. If the voices join after 1.2 seconds, the try
    // at 1.5 finds them.
    if (!library || !library->IsJoinVoice()) // the voices of the room are on their way
        return void(engine::CallLater(voice, pause, asked.IfWanted(again)));

    auto getWords = [=, &asked](const Shared<PointSingInfo>& info, const std::string& resourceId,
                                bool isThere) {
        // Missing words don't fail the song: it is handed over with null for them.
        auto take = [=](bool hasWords, const Shared<SongKrcData>& words) {
            got(info, resourceId, hasWords ? words : nullptr);
        };
        if (!isThere)
            got(nullptr, "", nullptr);
        else if (auto* there = voice->Zego())
            there->GetKRCLyric(info->krc_token, asked.IfWanted(take));
        else // the voices have ended meanwhile
            again();
    };
    auto getSong = [=, &asked](bool, const List<Shared<SingGroupStruct>>&) {
        auto* there = voice->Zego();
        if (!there)
            again();
        else if (part == SongPart::Clip)
            there->RequestAccompanimentClip(songId, SongQuality::Normal, asked.IfWanted(getWords),
                                            true);
        else
            there->RequestAccompaniment(songId, SongQuality::Normal, asked.IfWanted(getWords),
                                        true);
    };
    library->CreatMusic(asked.IfWanted(getSong));
}
