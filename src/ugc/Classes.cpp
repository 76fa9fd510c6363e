/*
 * Makes the classes of the ugc folder known to the engine: the scene page, reports, saved scenes,
 * the create pages and the clothes editor. One function does it all, in four calls that take the
 * classes as template arguments, so there is no table to keep beside them. It ends by giving
 * Whereabouts a function that finds the view for editing clothes. Nothing here opens a page or
 * makes a view.
 */
#include "ugc/Classes.h"

#include "ugc/SceneDetailsController.h"
#include "ugc/cloth/PaintHitController.h"
#include "ugc/cloth/PaintManager.h"
#include "ugc/cloth/PaintObject.h"
#include "ugc/cloth/UICreateCharacterElementListPanel.h"
#include "ugc/cloth/UICreateCharacterElementTypePanel.h"
#include "ugc/cloth/UICreateClothController.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/cloth/UICreateClothProxy.h"
#include "ugc/cloth/UICreateClothStyleView.h"
#include "ugc/cloth/UICreateClothUploadView.h"
#include "ugc/cloth/UICreateToEditClothView.h"
#include "ugc/cloth/UICreateToOtherView.h"
#include "ugc/cloth/UICreateToSelectClothView.h"
#include "ugc/cloth/UIDecalView.h"
#include "ugc/cloth/UIEditAlbumView.h"
#include "ugc/cloth/UIUploadPopView.h"
#include "ugc/create/DraftMenu.h"
#include "ugc/create/DraftView.h"
#include "ugc/create/FloatingButton.h"
#include "ugc/create/UGCDraftScrollView.h"
#include "ugc/create/UGCPropView.h"
#include "ugc/create/UgcClothingView.h"
#include "ugc/create/UgcCreateController.h"
#include "ugc/create/UgcCreateForm.h"
#include "ugc/create/UgcCreateProxy.h"
#include "ugc/create/UgcGrid.h"
#include "ugc/create/UgcHotView.h"
#include "ugc/create/UgcMimicView.h"
#include "ugc/create/UgcPhotoView.h"
#include "ugc/create/UgcSceneView.h"
#include "ugc/create/UgcVideoView.h"
#include "ugc/details/DetailIOnlineItem.h"
#include "ugc/details/DetailImageItem.h"
#include "ugc/details/DetailPinLunItem.h"
#include "ugc/details/DetailPinLunPlane.h"
#include "ugc/details/DetailsPlayMateNode.h"
#include "ugc/details/SceneDetailCost.h"
#include "ugc/details/SceneDetailsView.h"
#include "ugc/details/ShowVideoImagePlane.h"
#include "ugc/report/AccusationController.h"
#include "ugc/report/AccusationView.h"
#include "ugc/saved/DeleteSceneView.h"
#include "ugc/saved/SaveSceneBuildItem.h"
#include "ugc/saved/preshowrelease.h"
#include "ugc/saved/preshowscene.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"

// A class added to one of these lists has to be declared by one of the headers above. Some share a
// header with a related class and have none of their own name in the includes, such as
// PreShowSceneRankItem, UgcCell and UGCDraftItem.
void RegisterUgcClasses() {
    engine::RegisterTypes<SceneDetailsController, SceneDetailsView, DetailIOnlineItem,
                          DetailImageItem, DetailPinLunItem, DetailPinLunPlane, DetailsPlayMateNode,
                          ShowVideoImagePlane, UgcCreateProxy>();
    engine::RegisterTypes<AccusationController, AccusationView, DeleteSceneView, preshowrelease,
                          preshowscene, PreShowSceneRankItem, SaveSceneBuildItem,
                          SceneDetailCost>();
    engine::RegisterTypes<DraftMenu, DraftView, FloatingButton, UGCDraftItem, UGCDraftScrollView,
                          UGCPropView, UgcCell, UgcClothingView, UgcCollectionView,
                          UgcCreateController, UgcCreateForm, UgcCreateView, UgcGrid, UgcHotView,
                          UgcMimicView, UgcPhotoView, UgcSceneItem, UgcSceneView, UgcVideoCell,
                          UgcVideoList, UgcVideoView, UICreateClothDataModel, UICreateClothProxy>();
    // The clothes editor's data model and proxy are not in this list but at the end of the one
    // before; look there, too, before adding a class, so that it isn't listed twice.
    engine::RegisterTypes<PaintHitController, PaintManager, PaintObject,
                          UICreateCharacterElementListPanel, UICreateCharacterElementTypePanel,
                          UICreateClothController, UICreateClothStyleView, UICreateClothUploadView,
                          UICreateToEditClothView, UICreateToOtherView, UICreateToSelectClothView,
                          UIDecalView, UIEditAlbumView, UIUploadPopView>();
    // Hands over a function and not the view itself, so the view is looked up at the time of the
    // call and needn't exist yet at registration. The return type is written out because the
    // function has to give a Ref<Whereabouts>, whatever type the view manager deals in.
    Whereabouts::Register([]() -> Ref<Whereabouts> {
        return brask::uikit::Emvc::Inst()
            ->ViewMgr()
            ->GetView(EnumUIView::UICreateToEditClothView)
            .As<Whereabouts>();
    });
}
