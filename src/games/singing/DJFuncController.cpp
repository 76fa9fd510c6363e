/*
 * Opens and closes the booth's panel on two messages and fetches the booth's sounds. Init sets
 * Instance, creates the song queue and binds both messages; BoothSongs sends the closing one from
 * its RoomLevel. The sounds are asked for through DJFuncProxy, and soundsCame is raised once they
 * are stored.
 */
#include "games/singing/DJFuncController.h"

#include "games/singing/BoothSongs.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/BackKey.h"

DESCRIBE(DJMusicData, Record, FIELDS(music_id, music_name, music_icon, music_url, music_volume))
DESCRIBE(DJFuncProxy, brask::uikit::BaseProxy)
DESCRIBE(DJFuncView, brask::uikit::BaseView)
DESCRIBE(DJFuncController, brask::uikit::BaseController)

using namespace brask::uikit;

void DJFuncProxy::LoadDJMusic(UntilThere& sounds,
                              const Callback<List<Shared<DJMusicData>>>& callback) {
    sounds.Ask(PROTOCOLS::roomDjMusic, {}, SharedCall::Read<DJMusicData>("music_list", callback));
}

void DJFuncController::Init() {
    BaseController::Init();
    Instance = this;
    Create<BoothSongs>();
    BindMsg(GameCustomEvent::DJFuncView_Open, {this, &DJFuncController::OpenView});
    BindMsg(GameCustomEvent::DJFuncView_Close, {this, &DJFuncController::CloseView});
}

void DJFuncController::OpenView() {
    BackKey::CloseWhatYields(); // the desk takes the lower half of the screen
    UIManager::Open(dJFuncView, EnumUIView::DJFuncView);
}
void DJFuncController::CloseView() { UIManager::Close(dJFuncView); }

void DJFuncController::LoadMusicEffectData() {
    // Sounds that are already there are neither asked for nor announced again, so a caller reads
    // dJMusicDatas itself as well as listening. An empty answer leaves the next call to ask again.
    if (dJMusicDatas.empty())
        DJFuncProxy::LoadDJMusic(sounds_, {this, [this](const List<Shared<DJMusicData>>& sounds) {
                                               // Stored before the listeners run, as soundsCame
                                               // carries no data.
                                               dJMusicDatas = sounds;
                                               soundsCame();
                                           }});
}
