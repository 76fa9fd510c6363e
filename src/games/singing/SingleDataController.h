// SingleDataController: opens the panel of who sings, in karaoke rooms by itself, and knows what was sung in the room.
#pragma once

#include "core/util/Latest.h"
#include "games/singing/SongQueue.h"
#include "ui/mvc/BaseController.h"

class SingleDataView;

class SingleDataController final : public brask::uikit::BaseController {
    DESCRIBED(SingleDataController)

    static inline Ref<SingleDataController> Instance;

    void Init() override;
    void OpenInKtv(); // where there is a stage, and the user has arrived

    std::vector<SongQueue::Song> Hostlist;               // what people of this room sang
    void UpdataHistoryData(const SongQueue::Song& song); // somebody wants to sing it
    void GetMusicList();                                 // asks for them anew
    Listeners<bool> musicListTold;                       // whether the server said which

    Ref<SingleDataView> singleDataView; // none while it is closed

private:
    void OpenView();
    void CloseView();
    void OnMusicList(const Json& reply);

    Latest asked_{this}; // for what was sung
};
