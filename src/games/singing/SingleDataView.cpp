/*
 * Sets which kind of singing the panel serves when its page is created, and shows or hides that
 * page.
 */
#include "games/singing/SingleDataView.h"

#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/SingDataMono.h"
#include "room/RoomSync.h"
#include "util/ConstantUtils.h"

DESCRIBE(SingleDataView, brask::uikit::BaseView)

static bool IsKtv() {
    // The room's type alone isn't enough: without a stage, the page treats it like any other room.
    return *MusicSingMeshSet::currentMusicMeshSet &&
           RoomSync::GetInstance()->GetSceneType() == MSceneType::songKtv;
}

void SingleDataView::OnCreate() {
    BaseView::OnCreate();
    // A karaoke room starts on MusicA; elsewhere the page chosen earlier is written back
    // unchanged.
    OnclickSingCanvas(true, IsKtv() ? ChatMusicPage::MusicA : *SingDataMono::chatMusicPage);
}

void SingleDataView::OnclickSingCanvas(bool state, ChatMusicPage page) {
    *SingDataMono::chatMusicPage = page;
    ConstantUtils::SetCanvasGroup(mFrameObj, state, state ? 1 : 0, 0.1f);
    if (auto panel = SingDataMono::Instance)
        panel->SetCanvasShow(IsKtv()); // the karaoke's buttons, even if a booth stands in its room
}

void SingleDataView::SetLastSiling() { mParentHolder->SetLastSibling(); }
