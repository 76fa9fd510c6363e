/*
 * Draws one entry of a list in one of two modes, chosen by the overload of Init: a scene with its
 * status and a panel of actions, or another work with just a name, an icon and perhaps an action.
 * basedata tells the modes apart, being null for another work. Both overloads set the shared parts
 * on or off, so an entry can change from one mode to the other.
 */
#include "ugc/saved/SaveSceneBuildItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "social/centre/sections/OwnScenes.h"
#include "ugc/saved/DeleteSceneView.h"
#include "ugc/saved/preshowscene.h"
#include "ui/widgets/PictureLoader.h"
#include "ui/widgets/PressElsewhere.h"

DESCRIBE(SaveSceneBuildItem, Behaviour,
         FIELDS(mrawicon, Thing, scenesource, Pin, mstause, pubbtn, mtopbtnpan),
         METHODS(OnEnterScene, OpenTopingPan, ToppingScene, DeleteScene))

void SaveSceneBuildItem::Init(const Shared<SceneListData>& scene) {
    basedata = scene;
    mrawicon->Get<engine::Button>()->SetEnabled(true);
    mtopbtnpan->SetActive(false);
    mstause->SetActive(true);
    pubbtn->SetActive(!OwnScenes::IsHome(*scene)); // it stays, and comes first anyway
    // The order of the children must follow the status numbers: status 1 switches on child 1 and
    // no other.
    for (int i = 0; i < mstause->ChildCount(); ++i)
        mstause->Child(i)->SetActive(i == OwnScenes::StatusOf(*scene));
    ShowTranslated(scenesource,
                   scene->scene_source_name.empty() ? scene->scene_name : scene->scene_source_name);
    Thing->ThisNode().SetActive(false);
    mrawicon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(scene->scene_id)));
    PictureLoader::Show(mrawicon, scene->scene_icon, DownType::Texture);
}

void SaveSceneBuildItem::Init(const std::string& name, const std::string& icon, DownType kind,
                              const Callback<>& open) {
    basedata = nullptr;
    open_ = open;
    // OnEnterScene calls open_ without testing it, so the button has to be off when there is no
    // action.
    mrawicon->Get<engine::Button>()->SetEnabled(bool(open));
    for (const auto& ofScenes : {mstause, pubbtn, mtopbtnpan})
        ofScenes->SetActive(false);
    ShowTranslated(scenesource, name);
    // An album picture goes straight into mrawicon, while other kinds go into Thing, which lies
    // there for them alone.
    const bool isThing = kind != DownType::Album; // all of it, with room around it
    Thing->ThisNode().SetActive(isThing);
    PictureLoader::Show(isThing ? Thing : mrawicon, icon, kind);
    if (isThing)
        PictureLoader::Show(mrawicon, "", kind);
}

void SaveSceneBuildItem::OnEnterScene() {
    if (!basedata)
        open_();
    else if (preshowscene::viewstance())
        preshowscene::viewstance()->Open(basedata);
}

// Needs a scene in basedata. That holds because pubbtn, which opens the panel, is hidden for other
// works.
void SaveSceneBuildItem::OpenTopingPan() {
    mtopbtnpan->SetActive(true);
    ShowTranslated(Pin, OwnScenes::IsPinned(*basedata) ? "取消置顶" : "置顶");
}

void SaveSceneBuildItem::ToppingScene() {
    mtopbtnpan->SetActive(false);
    OwnScenes::Pin(basedata);
}

// Deletes nothing yet: DeleteSceneView asks first, and the entry is not changed here.
void SaveSceneBuildItem::DeleteScene() {
    mtopbtnpan->SetActive(false);
    if (auto question = DeleteSceneView::Instance())
        question->ShowForm(basedata);
}

void SaveSceneBuildItem::PerFrame() {
    if (mtopbtnpan->IsSwitchedOn() && PressElsewhere::Happens(*mtopbtnpan))
        mtopbtnpan->SetActive(false);
}
