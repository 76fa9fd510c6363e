/*
 * Fills the panel over a show from the events of UIPTKEnterEffect and leads on from it.
 * RefreshRole brings the author and the show, RoleData the person a gift would go to, and
 * EnterAction the call that EnterFun makes once the studio was asked to open. EnterFun also hands
 * the studio OutFun as its way back, which brings the pages behind the hall back, while
 * OutFun_Change leads out of the hall itself.
 */
#include "media/studio/PTKEnterView.h"

#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/world/Visit.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "media/shows/UIDDTCtr.h"
#include "media/studio/UIPTKCtr.h"
#include "media/studio/UIPTKEnterEffect.h"
#include "proto/records/MasterData.h"
#include "scene/RoomSceneController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"
#include "util/CustomUtils.h"

DESCRIBE(UIPKGEnterView, brask::uikit::BaseView)
DESCRIBE(PTKEnterView, Behaviour, FIELDS(bg, icon, name, gift),
         METHODS(EnterFun, OutFun_Change, GiftFun))

using brask::uikit::Emvc;

// -- What it hears -------------------------------------------------------------------------------------------------

void PTKEnterView::Created() {
    using E = UIPTKEnterEffect;
    Hearing hears(this);
    hears(E::RefreshRole, &PTKEnterView::RoleFresh);
    hears(E::Show, &PTKEnterView::Show);
    hears(E::EnterAction, &PTKEnterView::SetEnterAction);
    hears(E::CloseEnter, &PTKEnterView::CloseView);
    hears(E::RoleData, &PTKEnterView::RoleChange);
}

void PTKEnterView::RoleFresh(const std::string& uid_, const std::string& playingalbum_,
                             const std::string& uidName, const std::string& playingiconUrl) {
    uid = uid_;
    playingalbum = playingalbum_;
    bg->SetActive(!playingalbum.empty()); // no show: nothing to perform
    name->SetText(engine::PeersText(uidName));
    PictureLoader::ShowHead(icon, playingiconUrl);
    // Siblings that come later are drawn over the earlier ones, so the panel moves on top with
    // every new show.
    ThisNode().Parent()->SetLastSibling();
}

// The master must not be null, as its id is read at once. On the user's own show the gift is
// hidden.
void PTKEnterView::RoleChange(const Shared<MasterData>& master) {
    otherData = master;
    gift->SetActive(master->user_id != OwnId());
}

// Of the three calls the panel keeps the middle one, for EnterFun.
void PTKEnterView::SetEnterAction(const Callback<>&, const Callback<>& in, const Callback<>&) {
    infun = in;
}

// -- What it does --------------------------------------------------------------------------------------------------

void PTKEnterView::CloseView() {
    if (auto view = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UIPKGEnterView))
        brask::uikit::UIManager::Inst()->CloseView(view);
}

void PTKEnterView::EnterFun() {
    if (playingalbum.empty() || uid.empty())
        return Log::Error("没有角色相册或角色id");
    // Opening gets the show and the author before CloseView, and OutFun is static: when the studio
    // is left, this panel need not exist any more.
    const UIPTKCtr::Opening studio{
        .show = playingalbum, .author = uid, .left = &PTKEnterView::OutFun};
    // Takes copies of the studio's data and of infun, so nothing in it reaches back into the panel
    // that closes below.
    auto enter = [studio, leaveHall = infun] {
        SendMessage(GameCustomEvent::OPEN_PTK, studio);
        leaveHall(); // comes last, or the pages to which both lead back close
    };
    CloseView();
    RoomSceneController::GetInstance()->_BackOnlyScene(Visit::Then(enter), false);
}

void PTKEnterView::OutFun() {
    RoomSceneController::GetInstance()->_BackOnlyScene({}, false);
    UIDDTCtr::BackToPages();
}

void PTKEnterView::OutFun_Change() {
    RoomSceneController::GetInstance()->_BackOnlyScene(
        [] { Watcher::Dispatch(UIDDTCtr::DDTCloseFun); }, false);
}

// Does nothing until RoleData has come, since there is nobody to give to.
void PTKEnterView::GiftFun() {
    if (otherData)
        CustomUtils::SendGift(otherData, ESendGiftType::All, "GiftView");
}
