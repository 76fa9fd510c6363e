/*
 * Offers the scenes that can stand on a new area. RefreshList only stores them, so it has to run
 * before OpenForm, which counts them and starts the list. A tap goes from the row to ClickItem,
 * which checks the price and sends the chosen scene out as an event; nothing is bought here.
 */
#include "home/page/AreaUnlockView.h"

#include "config/account/MainAccountData.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "home/page/SceneHomeForm.h"
#include "ui/dialogs/PromptController.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(AreaUnlockView, SidePanel, FIELDS(arearectmain), METHODS(ClickHide))
DESCRIBE(AreaSceneItem, Behaviour, FIELDS(Icon, Name, moneytext), METHODS(OnSelected))

// -- Coming and going ------------------------------------------------------------------------------------------------

void AreaUnlockView::OpenForm() {
    SidePanel::OpenForm();
    arearectmain->Start(int(showdatas.size()), this, &AreaUnlockView::OnGetScene);
}

// Slides the panel out, while CloseForm ends a running slide and hides it at once through the base
// class.
void AreaUnlockView::HideForm() {
    if (Visible())
        SlideOut();
}
void AreaUnlockView::CloseForm() {
    StopSliding();
    SidePanel::HideForm();
}

void AreaUnlockView::ClickHide() {
    HideForm();
    // Only closing without a choice brings the boxes of the locked areas back; ClickItem leaves
    // them to whoever hears its event.
    SceneHomeForm::Instance()->ContinueShowLockAreaBox();
}

// -- The scenes --------------------------------------------------------------------------------------------------------

void AreaUnlockView::RefreshList(const Scenes& scenes) { showdatas = scenes; }

Ref<engine::ListRow> AreaUnlockView::OnGetScene(const Ref<engine::ListView>& list, int index) {
    if (index < 0 || index >= int(showdatas.size()))
        return {};
    auto row = list->NewRow("item");
    row->Get<AreaSceneItem>()->Init(this, showdatas[std::size_t(index)]);
    return row;
}

void AreaUnlockView::ClickItem(const Shared<Mox_SceneHome::family_scene>& scene) {
    // Having exactly the price is enough: 50 buys a scene for 50, 49 opens the prompt and leaves
    // the panel open.
    if (MainAccountData::Instance()->userBase->zs < engine::ToInt(scene->scene_zs))
        return PromptController::Instance()->OpenPhotoGraph("钻石不足");
    HideForm();
    Watcher::Dispatch(MoxEventType::SelctAreaScene, scene);
}

void AreaSceneItem::Init(const Ref<AreaUnlockView>& panel,
                         const Shared<Mox_SceneHome::family_scene>& scene) {
    panel_ = panel;
    scene_ = scene;
    PictureLoader::Show(Icon, scene->scene_icon, DownType::Texture);
    ConstantUtils::SetMultipleLanguageText(Name, scene->scene_name);
    moneytext->SetText(MainAccountData::MoneyNumShow(std::string(scene->scene_zs)));
    // Hides the label's parent, so a free scene shows no price at all rather than 0.
    moneytext->ThisNode().Parent()->SetActive(engine::ToInt(scene->scene_zs) > 0);
}

void AreaSceneItem::OnSelected() { panel_->ClickItem(scene_); }
