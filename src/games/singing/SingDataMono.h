// SingDataMono: the panel that picks songs and controls the one that is sung.
#pragma once

ENUM(ChatMusicPage, None, MusicA, DJB, Component) // whose queue of songs

class SingDataMono final : public Behaviour {
    DESCRIBED(SingDataMono)

    static inline Ref<SingDataMono> Instance; // none while there is no panel

    void UpdataHeadUI();
    void UpDataSingList();
};
