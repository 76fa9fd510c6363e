/*
 * Signs up what singing needs with the engine and the room. The component and controller types
 * come first, then the hooks for things placed in a scene and for shared words, and last the kind
 * of room and the song queues. Each queue belongs to one page of the music.
 */
#include "games/Classes.h"

#include "components/framework/SceneElement.h"
#include "games/singing/DJFuncController.h"
#include "games/singing/HeadMusicUIMono.h"
#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/SingBinderComponent.h"
#include "games/singing/SingDataMono.h"
#include "games/singing/SingleDataController.h"
#include "games/singing/SingleDataView.h"
#include "games/singing/picker/GradeSystemUi.h"
#include "games/singing/picker/MusicHnitSong.h"
#include "games/singing/picker/MusicProSettlementUI.h"
#include "games/singing/picker/ReadLRCFile.h"
#include "games/singing/picker/SingItem.h"
#include "games/singing/picker/SongPicker.h"
#include "games/singing/picker/TopRankSongItem.h"
#include "room/RoomKind.h"

// The page is a template argument, so each page gets its own function without parameters, whose
// address can be registered. The queue is looked up when that function runs, not when it is
// registered.
template <ChatMusicPage page>
static Ref<RoomService> Songs() {
    return SongQueue::Of(page);
}

void GameClasses::Singing() {
    engine::RegisterTypes<SingleDataController, SingleDataView, SingDataMono, HeadMusicUIMono,
                          MusicSingMeshSet, ObjComponentConfig::SingSaveData>();
    engine::RegisterTypes<SongPicker, TopRankSongItem, SingItem, ReadLRCFile, GradeSystemUi,
                          MusicProSettlementUI, MusicHnitSong>();
    engine::RegisterTypes<DJFuncController, DJFuncProxy, DJFuncView>();
    SceneElement::WhenPlaced(&MusicSingMeshSet::OnPlaced);
    // From here on, words that a singer shares reach the stage through SetWord.
    MusicSingMeshSet::Share();
    SceneElement::Make(ComponentClass::SingSave, &SingBinderComponent::InitObject);
    RoomKind::Add(MSceneType::songKtv, {.people = RoomKind::Drawn});
    RoomService::Register(&Songs<ChatMusicPage::MusicA>);
    RoomService::Register(&Songs<ChatMusicPage::DJB>);
    RoomService::Register(&Songs<ChatMusicPage::Component>);
}
