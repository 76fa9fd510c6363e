// DJFuncController: opens the panel of a DJ booth and knows its sounds. Its songs are BoothSongs.
#pragma once

#include "net/http/UntilThere.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"

class DJMusicData final : public Record { // a sound
    DESCRIBED(DJMusicData)
    int music_id = 0;
    Text music_name, music_icon, music_url, music_volume;
};

class DJFuncProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(DJFuncProxy)
    static void LoadDJMusic(UntilThere& sounds,
                            const Callback<List<Shared<DJMusicData>>>& callback);
};

class DJFuncView final : public brask::uikit::BaseView {
    DESCRIBED(DJFuncView)
    DJFuncView() : BaseView({.mPrefabPath = "DJ/DJFuncView"}) {}
};

class DJFuncController final : public brask::uikit::BaseController {
    DESCRIBED(DJFuncController)

    static inline Ref<DJFuncController> Instance;

    void Init() override;
    void LoadMusicEffectData(); // once

    List<Shared<DJMusicData>> dJMusicDatas;
    Listeners<> soundsCame;
    Ref<DJFuncView> dJFuncView; // none while it is closed

private:
    void OpenView();
    void CloseView();

    UntilThere sounds_{this};
};
