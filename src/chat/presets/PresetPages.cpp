/*
 * Switches two pages on and off, and fills a page again when it shows, since the voice may have
 * been changed on the other one meanwhile.
 */
#include "chat/presets/PresetPages.h"

#include "chat/presets/PresetScollView.h"
#include "chat/presets/VoicePresetEffect.h"

DESCRIBE(PresetPages, Behaviour, FIELDS(PrestCanvas_1, ParamCanvas_2),
         METHODS(ShowVoices, ShowParams))

void PresetPages::ShowVoices(const bool& shows) {
    PrestCanvas_1->ThisNode().SetActive(shows);
    if (shows)
        PrestCanvas_1->Click();
}

void PresetPages::ShowParams(const bool& shows) {
    ParamCanvas_2->ThisNode().SetActive(shows);
    if (shows)
        ParamCanvas_2->EnterCheckVolume();
}
