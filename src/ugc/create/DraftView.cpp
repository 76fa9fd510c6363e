/*
 * Shows the user's scenes in two lists, two scenes to a row. The toggles choose the source,
 * ShowList draws what showdatas holds for it, and InitDraftData fetches a list that is not there
 * yet. Changes and deletions that OwnScenes reports are worked into the lists at hand, while
 * RefreshDraftItem drops both and fetches the current one again. A tap on a cell goes to
 * OwnScenes, and its other button goes up to the page, which owns the one menu.
 */
#include "ugc/create/DraftView.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/module/MoxEventType.h"
#include "engine/base/Numbers.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "home/manager/SceneHomeManager.h"
#include "net/http/Pages.h"
#include "social/centre/sections/OwnScenes.h"
#include "ugc/create/DraftMenu.h"
#include "ugc/create/UgcCreateController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UgcSceneItem, Behaviour, FIELDS(mrawicon, mnum, Status), METHODS(OnClick, ClickEditor))
DESCRIBE(DraftView, MoxForm, FIELDS(list, Unpublished, Published, nothing, failed, menu),
         METHODS(OnClickBack, InitDraftData))

using engine::ListRow, engine::ListView;

// -- A scene -------------------------------------------------------------------------------------------------------

static const char* StatusText(const SceneListData& scene) {
    if (OwnScenes::IsHome(scene))
        return "你的家";
    switch (OwnScenes::StatusOf(scene)) {
    case OwnScenes::Public: return "对所有人开放";
    case OwnScenes::Checked: return "审核中";
    default: return "只有你看得到";
    }
}

void UgcSceneItem::Show(const Shared<SceneListData>& scene) {
    data = scene;
    mrawicon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(scene->scene_id)));
    PictureLoader::Show(mrawicon, scene->scene_icon, DownType::Texture);
    mnum->SetText(engine::PeersText(Translated(scene->scene_name)));
    ShowTranslated(Status, StatusText(*scene));
}

// The user's home leads back here, too, like the editor.
void UgcSceneItem::OnClick() {
    if (OwnScenes::IsHome(*data))
        SceneHomeManager::SetCloseBack(&UgcCreateController::ComeBack);
    // The callback empties the close-back again, so that the one set above for the home does not
    // linger.
    OwnScenes::Edit(data, OwnScenes::From::CreateHub, [] { SceneHomeManager::SetCloseBack({}); });
}
void UgcSceneItem::ClickEditor() { ThisNode().GetAbove<DraftView>()->OpenMenu(data); }

// -- The page ------------------------------------------------------------------------------------------------------

void DraftView::OnAwake() {
    for (auto [toggle, index] : {std::pair(Unpublished, int(Drafts)), {Published, int(Released)}})
        toggle->changed.Add({this, [=, this](bool isOn) {
                                 // A toggle also reports that it was switched off, and that must
                                 // not select its list.
                                 if (isOn)
                                     OnClickType(index);
                             }});
    list->Start(0, this, &DraftView::OnGetItemByIndex);
}

void DraftView::Listen(bool on) {
    Hearing change(this, on);
    change(MoxEventType::RefreshDraftItem, &DraftView::OnRefreshDraftItem);
    change(OwnScenes::changed, &DraftView::OnChanged);
    change(OwnScenes::deleted, &DraftView::OnDeleted);
}

void DraftView::ShowForm(const Any&) {
    OpenForm();
    // Goes together with emptying showdatas: a reply to an earlier request must not fill the new,
    // empty map with old scenes.
    lists_.Next();
    showdatas = {};
    // Silently, since OnClickType is called right below; it has to run even if this toggle was on
    // already, and should not run twice.
    Unpublished->SetOnSilently(true);
    OnClickType(Drafts);
}

void DraftView::OpenMyScene() {
    Published->SetOnSilently(true);
    OnClickType(Released);
}

void DraftView::CloseForm() {
    if (!Visible())
        return;
    lists_.Next();
    menu->Close();
    HideForm();
}

void DraftView::OpenMenu(const Shared<SceneListData>& scene) { menu->Show(scene); }

// -- Its lists -----------------------------------------------------------------------------------------------------

void DraftView::OnClickType(int index) {
    source = index;
    list->SetCount(0); // resets how far the last list was scrolled
    ShowList();
    // Get tells a list that was never fetched from one that came back empty, so an empty list is
    // not asked for again at each change of tab.
    if (!showdatas.Get(source))
        InitDraftData();
}

void DraftView::InitDraftData() {
    // The reply is filed under the source it was asked for, not the one now open. If the user
    // moves from Drafts (0) to Released (1) before it comes, it lands under 0 and ShowList still
    // draws 1.
    auto take = [this, asked = source](const Json& scenes) {
        showdatas[asked] = SharedCall::Rows<SceneListData>(scenes);
        ShowList();
    };
    auto refused = [this, asked = source] {
        // Leaving a tab and coming back before its reply sends a second request. If one of the two
        // fails after the other has filled the list, the scenes stay and no failure shows.
        if (asked == source && !showdatas.Get(asked)) // asked for twice
            failed->SetActive(true);
    };
    failed->SetActive(false);
    Pages::ReadAll(
        {PROTOCOLS::sceneUgcUserList, {{"source", source}, {"page", 1}}, "scene_list.list"},
        lists_.IfWanted(take), Asking::Busy, lists_.IfWanted(refused));
}

void DraftView::OnRefreshDraftItem() {
    lists_.Next();
    showdatas = {};
    OnClickType(source);
}

void DraftView::OnChanged(const Shared<SceneListData>& change) {
    for (auto& [which, scenes] : showdatas)
        for (const auto& scene : scenes)
            OwnScenes::Take(*scene, *change);
    // After the loop, because the menu may hold one of the very objects just updated.
    menu->ShowStatus();
    ShowList();
}

void DraftView::OnDeleted(const Shared<SceneListData>& scene) {
    for (auto& [which, scenes] : showdatas)
        std::erase_if(scenes, [&](const auto& one) { return one->scene_id == scene->scene_id; });
    ShowList();
}

constexpr int ScenesInRow = 2;

void DraftView::ShowList() {
    const auto* scenes = showdatas.Get(source);
    // Rounds up, so that an odd scene gets a row of its own: 5 scenes make (5 + 2 - 1) / 2 = 3
    // rows. A list not fetched yet makes none.
    list->SetCount(scenes ? (int(scenes->size()) + ScenesInRow - 1) / ScenesInRow : 0);
    list->Refresh();
    // Only for a list that has come and is empty; while it is still awaited, this stays hidden.
    nothing->SetActive(scenes && scenes->empty());
    failed->SetActive(false);
}

Ref<ListRow> DraftView::OnGetItemByIndex(const Ref<ListView>& rows, int index) {
    // Needs the list of the current source in showdatas; ShowList asks for rows only when it is
    // there.
    const auto& scenes = *showdatas.Get(source);
    auto row = rows->NewRow("item");
    auto scene = std::size_t(index) * ScenesInRow;
    // Includes hidden cells, or one that was hidden for want of a scene could not be shown again.
    // With 5 scenes, row 2 starts at scene 4 and its second cell is hidden.
    for (const auto& cell : row->ThisNode().GetAllBelow<UgcSceneItem>(Inactive::Include)) {
        cell->ThisNode().SetActive(scene < scenes.size());
        if (scene < scenes.size())
            cell->Show(scenes[scene++]);
    }
    return row;
}
