// The part of SceneHomeGuideMain for what each content does.
#include "home/guide/SceneHomeGuideSteps.h"

#include "building/BuildObject.h"
#include "building/EditorBuildManager.h"
#include "chat/panel/CommonChatMono.h"
#include "components/framework/GameComponentManager.h"
#include "core/events/Watcher.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/catalogue/HomeSceneObjListView.h"
#include "editor/catalogue/ObjViewListItem.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/templates/Template.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "home/musicbox/MusicBoxObject.h"
#include "home/page/SceneHomeForm.h"
#include "home/placed/MessagePanObject.h"
#include "home/placed/PhotoWallObject.h"
#include "home/record/SceneHomeExtendItemData.h"
#include "home/views/ScenePreForm.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "player/hud/RefreshSceneView.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"
#include "scene/RefreshSceneController.h"

using Mox_HL::EventType;
using Mox_HL::HEventMain;

// Surfaces is looked up below the home's page; steps that name it count as done when it is closed.
constexpr const char *Rubbish = "SEL00006216", *Surfaces = "Tools/scenetextureview";

// Finds what a content does. `enter` runs when the content begins, `tapped` when its message is
// clicked, `done` when HomeTaskContentComplete arrives, and `again` when the user is stuck. A pair
// without a row, such as applyscene 2, gives null, and Again passes over it. A row with a `page`
// must also have `done`, because Again calls that without a check.
const SceneHomeGuideMain::Step* SceneHomeGuideMain::StepOf(HomeTaskType task, int content) {
    using Main = SceneHomeGuideMain;
    using enum HomeTaskType;
    constexpr auto next = &Main::CompleteContent;
    static constexpr Step steps[] = {
        {.task = delte, .content = 0, .tapped = next},
        {.task = delte, .content = 1, .tapped = next},
        {.task = delte, .content = 2, .enter = &Main::PointAtRubbish},
        {.task = delte, .content = 3, .enter = &Main::PointAtDelete},

        {.task = wall, .content = 0, .enter = &Main::BeginWalls, .tapped = &Main::ShowWallSign},
        {.task = wall, .content = 1, .tapped = next},
        {.task = wall, .content = 2, .enter = &Main::PointAtWall},
        {.task = wall, .content = 3, .done = &Main::OnWallpaper, .page = Surfaces},

        {.task = floor, .content = 0, .enter = &Main::BeginFloor, .tapped = next},
        {.task = floor, .content = 1, .enter = &Main::PointAtFloor},
        {.task = floor, .content = 2, .done = &Main::OnFloor, .page = Surfaces},

        {.task = placefuration, .content = 0, .enter = &Main::BeginPlacing, .tapped = next},
        {.task = placefuration,
         .content = 1,
         .enter = &Main::PointAtKind,
         .done = &Main::OnKind,
         .again = &Main::PointAtKind},
        {.task = placefuration, .content = 2, .done = &Main::OnThing, .again = &Main::PointAtThing},
        {.task = placefuration, .content = 3, .tapped = next},
        {.task = placefuration,
         .content = 4,
         .enter = &Main::PointAtKind,
         .done = &Main::OnKind,
         .again = &Main::PointAtKind},
        {.task = placefuration, .content = 5, .done = &Main::OnThing, .again = &Main::PointAtThing},
        {.task = placefuration, .content = 6, .tapped = next},

        {.task = movefuration, .content = 0, .enter = &Main::BeginPlacing, .tapped = next},
        {.task = movefuration,
         .content = 1,
         .enter = &Main::PointAtKind,
         .done = &Main::OnKind,
         .again = &Main::PointAtKind},
        {.task = movefuration, .content = 2, .done = &Main::OnThing, .again = &Main::PointAtThing},
        {.task = movefuration, .content = 3, .tapped = &Main::OnMisplaced},
        {.task = movefuration, .content = 4, .enter = &Main::PointAtFurniture},
        {.task = movefuration,
         .content = 5,
         .enter = &Main::PointAtMover,
         .again = &Main::SelectFurniture,
         .isNeeded = true},
        {.task = movefuration, .content = 6, .tapped = next},

        {.task = applyscene, .content = 0, .enter = &Main::BeginVisit, .tapped = next},
        {.task = applyscene,
         .content = 1,
         .enter = &Main::PointAtPlay,
         .done = &Main::OnRoom,
         .again = &Main::PointAtPlay,
         .isNeeded = true},
        {.task = applyscene, .content = 3, .tapped = next},

        {.task = talk, .content = 0, .enter = &Main::PointAtStop, .tapped = next},
        {.task = talk, .content = 1, .enter = &Main::PointAtInvitation, .tapped = next},
        {.task = talk, .content = 2, .enter = &Main::PointAtNews, .tapped = next},
        {.task = talk, .content = 3, .enter = &Main::PointAtClose, .tapped = next},

        {.task = checkcomponent, .content = 0, .tapped = next},
        {.task = checkcomponent, .content = 1, .enter = &Main::LookAtMusicBox, .tapped = next},
        {.task = checkcomponent, .content = 2, .enter = &Main::LookAtBoard, .tapped = next},
        {.task = checkcomponent, .content = 3, .enter = &Main::LookAtFrame, .tapped = next},
        {.task = checkcomponent, .content = 4, .tapped = next},
    };
    auto step = std::ranges::find_if(
        steps, [=](const Step& step) { return step.task == task && step.content == content; });
    // The table is static, so the pointer stays good after the return.
    return step == std::end(steps) ? nullptr : step;
}

// -- The home --------------------------------------------------------------------------------------------------------

static Ref<SceneHomeSpawn> Room() { return SceneHomeManager::Instance()->sceneHomeSpawn; }
// Needs the home's page to be open; steps in the room use OnPreview instead.
static Ref<Node> OnPage(const char* path) {
    return SceneHomeForm::Instance()->ThisNode().Find(path);
}
static Ref<HomeSceneObjListView> Goods() { return OnPage("Goods")->Get<HomeSceneObjListView>(); }
static void ShowGoods(bool show) { Goods()->ThisNode().SetActive(show); }

// The choice is made by an event, so it takes the same way as other choices of things in the room.
static void Choose(const Ref<BuildObject>& build) { // none: nothing
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(build));
}

// Called at the beginning of the later tasks at home as well, because the user may have got past
// the rubbish without deleting it. If it is gone already, nothing happens.
void SceneHomeGuideMain::TakeRubbishAway() const {
    if (auto rubbish = Room()->GetBuild(1, Rubbish))
        SceneHomeManager::Instance()->RemoveItem(rubbish);
}

// Saved in the background: each task saves everything, and before going into the room another save is awaited.
void SceneHomeGuideMain::QuickSave() {
    constexpr bool tells = false, showsWaiting = false;
    auto home = SceneHomeManager::Instance();
    // The empty argument is the callback: the guide goes on without waiting for the result.
    home->SaveScene(home->About(), tells, {}, showsWaiting);
}

// -- Rubbish ---------------------------------------------------------------------------------------------------------

void SceneHomeGuideMain::PointAtRubbish() {
    auto rubbish = Room()->GetBuild(1, Rubbish);
    // A user who begins this task again may have no rubbish left; the content is then left out at
    // once.
    if (!rubbish)
        return CompleteContent();
    PointAt(rubbish, {this, [=, this] {
                          // Chosen before going on, because PointAtDelete leaves itself out when
                          // nothing is chosen.
                          Choose(rubbish);
                          CompleteContent();
                      }});
}

void SceneHomeGuideMain::PointAtDelete() {
    if (!SceneHomeManager::Instance()->buildmanager->getcurbuild())
        return CompleteContent();
    PointAt(OnPage("Tools/barswitch/Remove"), curcontent->showmask,
            {this, [this] {
                 // RecoveryBuild is told no thing, so it depends on the one chosen in the step
                 // before. The choice is dropped only afterwards.
                 SceneHomeManager::Instance()->RecoveryBuild();
                 Choose({});
                 CompleteContent();
             }});
}

// -- Walls and the floor ---------------------------------------------------------------------------------------------

static void ShowSign(const Ref<BuildTextureBar>& sign) {
    const auto& all = SceneHomeForm::Instance()->Signs();
    auto found = std::ranges::find(all, sign);
    // Sends whether there is such a sign, and its place in the list: the third of five gives true
    // and 2. A sign that isn't in the list gives false and 5, so the flag has to be read before
    // the number.
    HEventMain::Send(EventType::SetHomeGuidePoint, found != all.end(), int(found - all.begin()));
}

// Of the floor, or of a wall that can be seen.
static Ref<BuildTextureBar> Sign(bool isWall) {
    // One test serves both: for a wall, isfloor() must be false (false != true), for the floor it
    // must be true (true != false). The first sign that fits is taken, so the result can change
    // when walls are hidden or shown.
    for (const auto& sign : SceneHomeForm::Instance()->Signs())
        if (sign->m_mbuild && !sign->m_mbuild->hide() &&
            sign->m_mbuild->mbuildata->elementData->isfloor() != isWall)
            return sign;
    return {};
}

static void OpenSurfaces(const Ref<BuildTextureBar>& sign) {
    SceneHomeForm::Instance()->OnClickTextureItem(sign);
}

// Saves the tidy room, to which a user who leaves now comes back.
void SceneHomeGuideMain::BeginWalls() {
    // Has to come before the save, or the rubbish would be saved too.
    TakeRubbishAway();
    QuickSave();
}

void SceneHomeGuideMain::ShowWallSign() {
    ShowSign(Sign(true));
    CompleteContent();
}

void SceneHomeGuideMain::PointAtWall() {
    auto sign = Sign(true);
    // Without a sign the target is null and never shows; as this step has no `again`, the guide
    // goes on after its waiting time.
    PointAt(sign ? Ref<Node>(&sign->ThisNode()) : nullptr, false, {this, [=, this] {
                                                                       // The page is opened before the content changes,
                                                                       // since the next content counts as stuck while that
                                                                       // page is closed.
                                                                       OpenSurfaces(sign);
                                                                       CompleteContent();
                                                                   }});
}

// The other walls get the wallpaper or colour that was chosen for one.
void SceneHomeGuideMain::OnWallpaper(const Any& with) {
    auto home = SceneHomeForm::Instance();
    // Looked up anew rather than kept from PointAtWall, so it is the first wall with a sign that
    // can be seen now.
    auto chosen = Sign(true);
    // `with` is empty when Again calls this after the page was closed; the colour is then tried
    // instead.
    const auto cover = with.TryAs<Shared<texturedata>>();
    for (const auto& sign : home->Signs()) {
        const auto& wall = sign->m_mbuild;
        if (!wall || sign == chosen || wall->mbuildata->elementData->isfloor())
            continue;
        // A wallpaper comes before a colour. With neither, the other walls stay as they are.
        if (cover && *cover)
            home->OnApplyBuildTextureBar(wall, SceneHomeForm::ByGuide, *cover);
        else if (chosen && chosen->m_mbuild->maincolor)
            home->OnApplyBuildColor(wall, *chosen->m_mbuild->maincolor);
    }
    // Walls and floor end alike, and this also goes on to the next content.
    OnFloor({});
}

void SceneHomeGuideMain::BeginFloor() {
    // The sign of the wall was hidden at the end of the last task; from here the floor's sign
    // shows.
    ShowSign(Sign(false));
    ShowGoods(false);
    TakeRubbishAway();
    QuickSave();
}

void SceneHomeGuideMain::PointAtFloor() {
    auto sign = Sign(false);
    PointAt(sign ? Ref<Node>(&sign->ThisNode()) : nullptr, false, {this, [=, this] {
                                                                       OpenSurfaces(sign);
                                                                       CompleteContent();
                                                                   }});
}

void SceneHomeGuideMain::OnFloor(const Any&) {
    Choose({});
    HEventMain::Send(EventType::SetHomeInput, false);
    HEventMain::Send(EventType::SetHomeGuidePoint, false, 0);
    // Must stay last: it runs the next content's `enter` at once. After the walls that is
    // BeginFloor, whose sign would be hidden again if the event above came later.
    CompleteContent();
}

// -- Furniture -------------------------------------------------------------------------------------------------------

// What the server is told, and which kind of the catalogue has it.
static std::pair<const char*, int> Wanted(Mox_SceneHome::HomeTaskType task, int content) {
    // The number is a place among the chips that are switched on, counted from 0. In
    // placefuration, contents 1 and 2 give the bed and 4 and 5 the sofa, both from the first chip;
    // movefuration takes the shelf from the fourth.
    if (task == Mox_SceneHome::HomeTaskType::movefuration)
        return {"shelf", 3};
    return {content < 3 ? "bed" : "sofa", 0};
}

void SceneHomeGuideMain::BeginPlacing() {
    // The catalogue may still be hidden from the floor's task.
    ShowGoods(true);
    TakeRubbishAway();
    QuickSave();
}

void SceneHomeGuideMain::PointAtKind() {
    const auto [key, kind] = Wanted(HomeTaskType(guideindex), curcontent->contentindex);
    Goods()->SetGuide(key);
    // If the catalogue couldn't be loaded, the finger goes to its failure notice, and a tap there
    // loads it again. The content stays the same until a kind is chosen.
    if (auto failed = OnPage("Goods/Bar/All/Failed"); failed->IsActive())
        return PointAt(failed, false, {Goods(), &ObjListView::Load});
    Goods()->ShowKinds();
    Ref<Node> chip;
    int left = kind;
    // Chips that are switched off aren't counted. For kind 3 `left` goes 3, 2, 1, 0 and the fourth
    // one is taken; after that it is below 0 and no other chip fits.
    for (Node* one : OnPage("Goods/Bar/All/Head/Kinds/Viewport/Content")->Children())
        if (one->IsSwitchedOn() && left-- == 0)
            chip = one;
    // The tap only switches the chip on; the content ends in OnKind when the event comes. If there
    // is no chip yet, nothing is pointed at and `again` tries later.
    PointAt(chip, false, [chip] { chip->Get<engine::Toggle>()->SetOn(true); });
}

void SceneHomeGuideMain::OnKind(const Any&) {
    // First to the content for the thing, which has no `enter`, and then the pointing: the other
    // way round CompleteContent would wipe the new target.
    CompleteContent();
    PointAtThing();
}

static Ref<engine::ListRow> FirstThing() {
    auto list = OnPage("Goods/Bar/All/mrect")->Get<engine::ListView>();
    // Null until the list has started and has a row, so callers must check.
    return list->IsStarted() && list->Count() > 0 ? list->Row(0) : nullptr;
}

void SceneHomeGuideMain::PointAtThing() {
    // If it happens while a thing is wanted, the kind's event arrives at OnThing, which comes back
    // here and then points at the thing.
    if (!OnPage("Goods/Bar/Kind/Open")->IsActive()) // the user is back at all kinds
        return PointAtKind();
    // With an empty list nothing is pointed at; OnThing tries again when the event comes, or Again
    // does after its waiting time.
    if (auto row = FirstThing())
        PointAt(Ref<Node>(&row->ThisNode()), true, {this, &SceneHomeGuideMain::PlaceThing});
}

// Either more things came into the list, or the chosen one stands in the room.
void SceneHomeGuideMain::OnThing(const Any& with) {
    if (with.Is<Ref<BuildObject>>())
        Stands(with.As<Ref<BuildObject>>());
    else
        PointAtThing();
}

void SceneHomeGuideMain::PlaceThing() {
    auto row = FirstThing();
    if (!row)
        return; // the list changed: the guide points again
    const auto thing = row->Get<ObjViewListItem>()->Data();
    const Json& structure = thing->elementData->family_structure;
    // Without a structure of its own the thing goes the catalogue's usual way, and OnThing hears
    // when it stands.
    if (structure.IsNull())
        return Goods()->OnClickGobjItem(thing);
    const auto [key, kind] = Wanted(HomeTaskType(guideindex), curcontent->contentindex);
    auto stands = [=, this](const Ref<BuildObject>& build) {
        // Nothing was built: the content stays, and `again` points at the list once more.
        if (!build)
            return;
        HomeSceneObjListView::TellPlaced(*thing->elementData, false);
        Stands(build);
    };
    // Loading takes time. IfWanted drops the result if the guide has moved on meanwhile, so a late
    // shelf can't complete another content.
    Room()->LoadExtendBuild(key, engine::FromJson<SceneHomeExtendItemData>(structure),
                            "wall_indoor", content_.IfWanted(stands));
}

void SceneHomeGuideMain::Stands(const Ref<BuildObject>& build) {
    // Before CompleteContent, since the contents that follow need targetbuild and guidebox.
    if (HomeTaskType(guideindex) == HomeTaskType::movefuration)
        SetGuideFuraton(build);
    Choose({});
    CompleteContent();
}

// -- To its place ----------------------------------------------------------------------------------------------------

void SceneHomeGuideMain::SetGuideFuraton(const Ref<BuildObject>& build) {
    targetbuild = build;
    Node& node = build->ThisNode();
    node.SetPosition({-2.5f, 0, 0.85f});
    node.SetAngles({0, 0, 0});
    // Measured while the thing stands straight, because the box gets this size but not the 40
    // degrees of the next line.
    const Vector3 size = build->GetCenterBound().Size();
    node.SetAngles({0, 40, 0});
    guidebox = engine::BuildTemplate("Guide/LineCube", &SceneHomeManager::Instance()->ThisNode());
    // A flat thing still gets a box that can be seen: a depth of 0.3 becomes 0.5, while 0.8 stays.
    guidebox->SetLocalScale({size.x, size.y, std::max(size.z, 0.5f)});
    guidebox->SetPosition({-3.6f, size.y / 2, -3.7f}); // beside the chosen thing's tools
}

void SceneHomeGuideMain::OnMisplaced() {
    Goods()->SetGuide("");
    CompleteContent();
}

void SceneHomeGuideMain::PointAtFurniture() {
    // There is no target if the content for placing was given up; the contents about moving it are
    // then left out one by one.
    if (!targetbuild)
        return CompleteContent();
    PointAt(targetbuild, {this, [this] {
                              ShowGoods(false);
                              SelectFurniture();
                              CompleteContent();
                              // Started after CompleteContent, so that the routine's token belongs
                              // to the content for moving. Started earlier, it would be out of
                              // date at once.
                              StartRoutine(ICheckGuideMove());
                          }});
}

// Chooses nothing first: choosing the same thing again would close it.
void SceneHomeGuideMain::SelectFurniture() {
    Choose({});
    if (targetbuild && !targetbuild->isTakenAway)
        Choose(targetbuild);
    // Again has cleared the old target before it calls this, so the pointing has to be set anew.
    PointAtMover();
}

void SceneHomeGuideMain::PointAtMover() {
    if (!targetbuild)
        return CompleteContent();
    // No tap is given: the finger only shows the tool, and ICheckGuideMove ends the content when
    // the thing has arrived.
    PointAt(OnPage("Tools/Room/baritemprfab/point"), false, {});
}

// If the user copies the thing, the guide goes on with the copy.
void SceneHomeGuideMain::TakeCopy() {
    auto home = SceneHomeManager::Instance();
    auto chosen = home && home->buildmanager ? home->buildmanager->getcurbuild() : nullptr;
    auto kind = [](const Ref<BuildObject>& build) {
        return build->mbuildata->elementData->element_id;
    };
    // Only another thing with the same element_id takes over. Choosing a different piece of
    // furniture leaves the target as it was.
    if (chosen && targetbuild && chosen != targetbuild && kind(chosen) == kind(targetbuild))
        targetbuild = chosen;
}

Routine SceneHomeGuideMain::ICheckGuideMove() {
    constexpr float near = 0.5f;
    auto away = [this] {
        // Height is left out, as the box's position lies half its height above the floor. From
        // (-2.5, 0.85) to (-3.6, -3.7) the way is about 4.68, so the loop doesn't end before the
        // user has moved something.
        Vector3 way = targetbuild->ThisNode().Position() - guidebox->Position();
        return Vector2{way.x, way.z}.Length();
    };
    const auto isCurrent = content_.StillWanted();
    // Kept so that the guide can go back to the first thing if its copy is deleted.
    const auto first = targetbuild;
    // The order of the tests matters: away() uses targetbuild and may only run once that is known
    // to be set.
    while (isCurrent() && targetbuild && !targetbuild->isTakenAway && away() > near) {
        co_await EndOfFrame();
        TakeCopy();
        // If the first thing has been deleted too, the loop's own test ends the waiting.
        if (targetbuild && targetbuild->isTakenAway) // the copy may have been deleted
            targetbuild = first;
    }
    if (targetbuild) {
        const Vector3 place = guidebox->Position();
        // Within 0.5 is close enough for the user; here the thing is set exactly into the box, but
        // at height 0 instead of the box's middle.
        targetbuild->ThisNode().SetPosition({place.x, 0, place.z});
        targetbuild->ThisNode().SetAngles(guidebox->Angles());
    }
    // The member is emptied along with it, so OnClear doesn't hold on to a destroyed box.
    Destroy(std::exchange(guidebox, nullptr));
    Choose({});
    // If the loop ended because the guide had moved on, completing here would skip a content that
    // the user hasn't seen.
    if (isCurrent())
        CompleteContent();
}

// -- Into the room ---------------------------------------------------------------------------------------------------

static Ref<Node> OnPreview(const char* path) {
    auto preview = ScenePreForm::Instance();
    // Null without the preview's form. PointAt takes that as a control that isn't there yet, so
    // its callers needn't check.
    return preview ? preview->ThisNode().Find(path) : nullptr;
}

void SceneHomeGuideMain::BeginVisit() {
    // The catalogue was opened for the furniture and would otherwise still be showing.
    ShowGoods(false);
    TakeRubbishAway();
    QuickSave();
}

void SceneHomeGuideMain::PointAtPlay() {
    PointAt(OnPreview("toppan/previewpan/playbtn"), true,
            {this, [this] {
                 // Sent already before the user goes into the room. OnCompleteAllContent sends the
                 // same number later, after it has counted guideindex up.
                 HEventMain::Send(EventType::CompleteHomeTask, guideindex + 1);
                 // The content isn't completed here; OnRoom does that when the home has been left.
                 ScenePreForm::Instance()->ReadyPreView();
             }});
}

void SceneHomeGuideMain::OnRoom(const Any&) {
    // The event can also come while the home is still there. It is then ignored, and as the step
    // is needed, the guide keeps pointing at the play button.
    if (!SceneHomeManager::Instance())
        CompleteContent();
}

// -- What is there ---------------------------------------------------------------------------------------------------

void SceneHomeGuideMain::PointAtStop() {
    // OnRole sent this at home; it is sent once more for the room.
    SetFree(false);
    PointAt(OnPreview("toppan/closepreviewpan/stopbtn"), true,
            {this, &SceneHomeGuideMain::CompleteContent});
}

// The drawer with the room's settings has the invitation. Without a room the step is left out.
void SceneHomeGuideMain::PointAtInvitation() {
    auto room = *CommonChatMono::Instance;
    if (!room)
        return CompleteContent();
    room->OpenRoomInfo(true);
    // Set along with the opening, so the drawer is closed again by CompleteContent or, if the user
    // leaves now, by OnClear.
    leave_ = {room, [room] { room->OpenRoomInfo(false); }};
    PointAt(room->ThisNode().FindDeep("InviteFriends"), true,
            {this, &SceneHomeGuideMain::CompleteContent});
}
void SceneHomeGuideMain::PointAtNews() {
    auto page = RefreshSceneController::GetInstance()->refreshSceneView;
    // A hidden button counts as missing, and the content is then left out at once instead of after
    // the waiting time.
    auto button =
        page ? page->getrefreshview()->ThisNode().FindDeep("channelBtn", engine::Inactive::Skip)
             : nullptr;
    if (!button)
        return CompleteContent();
    PointAt(button, true, {this, &SceneHomeGuideMain::CompleteContent});
}
void SceneHomeGuideMain::PointAtClose() {
    auto button = OnPreview("toppan/closepreviewpan/closebtn");
    if (!button)
        return CompleteContent();
    PointAt(button, true, {this, &SceneHomeGuideMain::CompleteContent});
}

// Shows the first thing of kind T in the room through its own camera while the message explains
// it; a tap on the message goes on. If the room has no such thing, the content is left out before
// a camera is switched, so there is nothing to undo.
template <class T>
void SceneHomeGuideMain::LookAt() {
    SetFree(false);
    auto things = Mox_HL::GameComponentManager::Instance();
    auto thing = things ? things->ThisNode().GetBelow<T>() : nullptr;
    if (!thing)
        return CompleteContent();
    thing->ShowCamera(true);
    // Switches the camera back when the content ends or the guide is cleared; without it the view
    // would stay on the thing.
    leave_ = {thing, [thing] { thing->ShowCamera(false); }};
}
void SceneHomeGuideMain::LookAtMusicBox() { LookAt<Mox_HL::MusicBoxObject>(); }
void SceneHomeGuideMain::LookAtBoard() { LookAt<MessagePanObject>(); }
void SceneHomeGuideMain::LookAtFrame() { LookAt<Mox_HL::PhotoWallObject>(); }
