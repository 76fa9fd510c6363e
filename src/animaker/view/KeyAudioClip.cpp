/*
 * Turns pieces of music into their saved form and back, finds and decodes their sound, and puts
 * new ones into a show. A piece doesn't know when it plays: that follows from the lengths of those
 * before it, which InsertMusicAt adds up. Its own start and end are times within the sound.
 */
#include "animaker/view/KeyAudioClip.h"

#include "config/account/MainAccountData.h"
#include "engine/web/WebRequest.h"

DESCRIBE(SaveKeyAudioClip, Record, FIELDS(startTime, endTime, index, continueTime, path, allTime))
DESCRIBE(KeyAudioClip, Record)

KeyAudioClip::KeyAudioClip(const Ref<engine::SoundClip>& clip, const std::string& address)
    : audioClip(clip), endTime(clip->Length()), path(address), alltime(clip->Length()) {}
KeyAudioClip::KeyAudioClip(float silence) : endTime(silence), alltime(silence) {}
KeyAudioClip::KeyAudioClip(const SaveKeyAudioClip& saved)
    : startTime(float(saved.startTime)), endTime(float(saved.endTime)), index(saved.index),
      continueTime(float(saved.continueTime)), path(saved.path), alltime(float(saved.allTime)) {}

Shared<SaveKeyAudioClip> KeyAudioClip::Saved() const {
    auto saved = Create<SaveKeyAudioClip>();
    saved->startTime = startTime;
    saved->endTime = endTime;
    saved->index = index;
    saved->continueTime = continueTime;
    saved->path = path;
    saved->allTime = alltime;
    return saved;
}

// Keeps only what follows the last "/music/", so "old/music/a.mp3" and "a.mp3" both lead to the
// same file under the present `cdn_url`.
std::string KeyAudioClip::Address(std::string_view path) {
    constexpr std::string_view Folder = "/music/";
    const auto folder = path.rfind(Folder);
    const auto name = folder == path.npos ? path : path.substr(folder + Folder.size());
    return Format("{0}{1}{2}", MainAccountData::Instance()->cdn_url, Folder, name);
}

// A failed request and a sound that can't be decoded end alike, in a log entry and null.
Ref<engine::SoundClip> KeyAudioClip::Read(const std::string& name,
                                          const engine::WebRequest& answer) {
    auto clip = answer.Succeeded() ? engine::SoundClip::Decode(name, answer.Body())
                                   : engine::Failure(answer.Error());
    if (!clip)
        Log::Error(answer.Address() + ": " + clip.error());
    return clip.value_or(nullptr);
}

void InsertMusicAt(List<Shared<KeyAudioClip>>& pieces, const Shared<KeyAudioClip>& piece,
                   float at) {
    constexpr float Frame = 1 / 60.0f;
    float from = 0;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const auto found = pieces[i];
        // How far into this piece `at` lies; it must be taken before `from` moves on to the
        // piece's end.
        const float offset = at - from;
        from += found->Length();
        if (from - at <= Frame) // it is over by then
            continue;
        const auto place = pieces.begin() + long(i);
        // Within a frame of its start the piece stays whole, and the new one goes before it.
        // Together with the check above, this leaves no half shorter than a frame.
        if (offset <= Frame) {
            pieces.insert(place, piece);
            return;
        }
        // Both halves are copies, so whoever shares the old piece sees no change. If it plays 2 to
        // 12 of its sound from second 5 of the show, `at` 9 gives an offset of 4 and the halves 2
        // to 6 and 6 to 12.
        auto before = Create<KeyAudioClip>(*found), after = Create<KeyAudioClip>(*found);
        before->endTime = after->startTime = found->startTime + offset;
        *place = before;
        pieces.insert(place + 1, {piece, after});
        return;
    }
    // Without the silence the new piece would start right behind the last one: if that ends at 10
    // and `at` is 14, 4 seconds are filled.
    if (at - from > Frame)
        pieces.push_back(Create<KeyAudioClip>(at - from));
    pieces.push_back(piece);
}
