/*
 * Fetches the file of a sound and then has the voice chat play it, to the user or to the room. The
 * scratching of the record has one fixed number, by which Rest stops it.
 */
#include "games/singing/booth/DJSound.h"

#include "assets/download/DownLoadController.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/GameDefine.h"
#include "core/world/Visit.h"

constexpr unsigned Finger = 9999999; // the sound's number

static void Start(unsigned id, const std::string& file, unsigned count, bool isForRoom,
                  const std::function<bool()>& isWanted = {}) {
    auto begin = Visit::Then([=] { // not if the user is in another room by then
        PersonalChatVoice::Instance()->StartAudioEffect(
            id, GameDefine::SetDataPath() + "audio/" + file, count, isForRoom, {});
    });
    auto play = [=](bool isThere) {
        // The question is put only after the download, when the answer may have changed.
        if (isThere && (!isWanted || isWanted()))
            begin();
    };
    DownLoadController::GetInstance()->AlAudioDown(file, Callback<bool>(play), false,
                                                   DownType::Music);
}

void DJSound::Play(const DJMusicData& sound, For whom) {
    Start(unsigned(sound.music_id), sound.music_url, 1, whom == For::Room);
}

static PerWorld<int> turns; // of the record; a sound may come late

void DJSound::Scratch(bool isForward) {
    constexpr unsigned endless = 0;
    // If this start takes number 5 and Rest then makes it 6, a file that arrives late finds 5 != 6
    // and stays silent.
    Start(Finger, isForward ? "DJpos.mp3" : "DJnag.mp3", endless, true,
          [turn = ++*turns] { return turn == *turns; });
}
void DJSound::Rest() {
    ++*turns;
    PersonalChatVoice::Instance()->StopAudioEffect(Finger);
}
