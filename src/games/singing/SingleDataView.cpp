#include "games/singing/SingleDataView.h"

#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/SingDataMono.h"
#include "room/RoomSync.h"
#include "util/ConstantUtils.h"

DESCRIBE(SingleDataView, brask::uikit::BaseView)

void SingleDataView::OnCreate() {
    BaseView::OnCreate();
    const bool isKtv = *MusicSingMeshSet::currentMusicMeshSet &&
                       RoomSync::GetInstance()->GetSceneType() == MSceneType::songKtv;
    OnclickSingCanvas(true, isKtv, isKtv ? ChatMusicPage::MusicA : *SingDataMono::chatMusicPage);
}

void SingleDataView::OnclickSingCanvas(bool state, bool issingle, ChatMusicPage page) {
    *SingDataMono::chatMusicPage = page;
    ConstantUtils::SetCanvasGroup(mFrameObj, state, state ? 1 : 0, 0.1f);
    if (auto panel = SingDataMono::Instance)
        panel->SetCanvasShow(issingle);
}

void SingleDataView::SetLastSiling() { mParentHolder->SetLastSibling(); }
