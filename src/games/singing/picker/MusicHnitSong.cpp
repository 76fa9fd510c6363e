/*
 * Shows a question with a countdown and passes on one yes or no. Both buttons and the end of the
 * countdown go through Answer, while TakeBack drops the question silently.
 */
#include "games/singing/picker/MusicHnitSong.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/TimeRing.h"
#include "engine/ui/Label.h"

DESCRIBE(MusicHnitSong, Behaviour, FIELDS(Content, Ring), METHODS(Sure, Cancel))

void MusicHnitSong::StartSet(float seconds, const Callback<bool>& answer) {
    Act = answer;
    ThisNode().SetActive(true);
    Ring->RunOut(seconds);
    timer_.CountDown(int(seconds), {this, &MusicHnitSong::ShowLeft}, {this, &MusicHnitSong::Sure});
}

void MusicHnitSong::ShowLeft(const int& seconds) {
    Content->SetText(Format(Translated("({0}s) 后自动上麦"), seconds));
}

void MusicHnitSong::TakeBack() {
    timer_.Close();
    Act = {};
    ThisNode().SetActive(false);
}

void MusicHnitSong::Answer(bool sings) {
    // Copied first because TakeBack empties Act. The panel is closed before the callback runs, so
    // the callback may start a new question.
    auto answer = Act;
    TakeBack();
    answer(sings);
}
