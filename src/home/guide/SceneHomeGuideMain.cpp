/*
 * Runs the guide with two counters: guideindex over the tasks of SceneHomeNewGuideConfig,
 * guidecontentindex over the contents of one task. InitEntity makes the one object and TryGuide
 * starts it when the role is there. NextGuideContent runs a content's `enter` and shows its
 * message; a tap on the message or the event HomeTaskContentComplete then finds the same Step and
 * runs `tapped` or `done`, which lead on through CompleteContent. OnUpdate keeps the mask on its
 * target and calls Again when nothing moves. OnClear undoes what a content has begun.
 */
#include "home/guide/SceneHomeGuideMain.h"

#include "building/BuildObject.h"
#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "home/guide/MaskGuideForm.h"
#include "home/guide/SceneHomeGuideSteps.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "home/page/SceneHomeForm.h"
#include "home/views/ScenePreForm.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "scene/LoadController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/BaseView.h"

DESCRIBE(SceneHomeGuideMain, ManagerBase)

using brask::uikit::BaseView;
using Mox_HL::EventType;
using Mox_HL::HEventMain;
using Mox_SceneHome::SceneHomeNewGuideConfig;

SceneHomeGuideMain::~SceneHomeGuideMain() = default;

// -- Its life --------------------------------------------------------------------------------------------------------

void SceneHomeGuideMain::InitEntity() {
    // A second call keeps the object that is there and only runs Init on it again.
    if (!*instance)
        *instance = Create<Node>("SceneHomeGuideMain")->Add<SceneHomeGuideMain>();
    (*instance)->ThisNode().Persist(); // it goes along into the room
    (*instance)->Init();
}

void SceneHomeGuideMain::OnInit() {
    ManagerBase::OnInit();
    constexpr int visit = int(HomeTaskType::applyscene); // what follows needs the room
    // A saved index beyond applyscene starts at applyscene again, and a negative one at 0.
    guideindex = std::clamp(SceneHomeManager::Instance()->curguideindex, 0, visit);
}

void SceneHomeGuideMain::Listen(bool on) {
    Hearing change(this, on);
    change(EventType::HomeTaskContentComplete, &SceneHomeGuideMain::OnSetHomeTask);
    change(MoxEventType::ClickMessageCancel, &SceneHomeGuideMain::OnMessageCancel);
    change(BaseView::PageCloses, &SceneHomeGuideMain::OnPageCloses);
}

// ScenePreForm lies over the home and the room. When it closes, the user has left both.
void SceneHomeGuideMain::OnPageCloses(const Ref<Node>& page) {
    if (page->Get<ScenePreForm>())
        Clear();
}

// At home the guide ends with the home's page.
void SceneHomeGuideMain::OnMessageCancel() {
    if (!SceneHomeManager::Instance())
        Clear();
}

void SceneHomeGuideMain::OnClear() {
    ManagerBase::OnClear();
    where_ = nullptr;
    // The member is emptied before the call, so the cleanup runs once even if it leads back here.
    // Contents that began nothing get here with an empty callback.
    std::exchange(leave_, {})();
    SendMessage(GameCustomEvent::CLOSE_MASKGUIDE_VIEW);
    SetFree(true);
    // The guide may also end in the room, where the home's page can be gone.
    if (auto home = SceneHomeForm::Instance())
        home->SetGuide(false);
    Destroy(guidebox);
    *instance = nullptr;
    Destroy(&ThisNode());
}

// -- Its beginning ---------------------------------------------------------------------------------------------------

void SceneHomeGuideMain::TryGuide() {
    PlayerController::GetInstance()->CreateRole({this, &SceneHomeGuideMain::OnRole});
}

void SceneHomeGuideMain::OnRole() {
    // The role comes later than it was asked for: by then the home may be closed or the guide
    // cleared.
    auto home = SceneHomeManager::Instance();
    if (!home || clear)
        return;
    auto player = PlayerController::GetInstance();
    player->SetRolePosition({2.3f, 1.08f, 2.254f});
    player->SetRoleEuler({0, -165, 0});
    // Has to come before SetGuide below, which uses the home's form without a check.
    SendMessage(GameCustomEvent::OPEN_SCENEHOME_VIEW);
    LookFromAbove();
    SetFree(false);
    HEventMain::Send(EventType::SetHomeGuidePoint, false, -1);
    HEventMain::Send(EventType::SetHomeInput, false);
    SceneHomeForm::Instance()->SetGuide(true);
    StartRoutine(Begin());
}

// Its first words would lie over the loading page, which still fills its bar.
Routine SceneHomeGuideMain::Begin() {
    auto loading = LoadController::GetInstance();
    // No loading controller counts as loaded, so the guide can't hang here for want of one.
    co_await Until([loading] { return !loading || !loading->IsOpen(); });
    NextGuideTask();
}

// From a corner of the room, over the walls that aren't there.
void SceneHomeGuideMain::LookFromAbove() const {
    SceneHomeManager::Instance()->sceneHomeSpawn->OpenGuideArea();
    SceneHomeManager::Instance()->heldCamera.Hold();
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    rig->SetField(60);
    Node& camera = CameraController::GetInstance()->GetCamera()->ThisNode();
    camera.SetPosition({-6.5f, 5.8f, 6.5f});
    camera.SetAngles({25, 135, 0});
}

void SceneHomeGuideMain::SetFree(bool free) const {
    for (auto event : {EventType::PreViewEnable, EventType::SetHomeMessageObj,
                       EventType::SetHomePhotoWall, EventType::SetHomeMusicBox})
        HEventMain::Send(event, free);
}

// -- From one to the next --------------------------------------------------------------------------------------------

void SceneHomeGuideMain::NextGuideTask() {
    if (guideindex >= int(SceneHomeNewGuideConfig::tasks().size()))
        return CompleteGuide();
    guidecontentindex = 0;
    NextGuideContent();
}

void SceneHomeGuideMain::NextGuideContent() {
    // Elsewhere the task is HomeTaskType(guideindex), so the order of tasks() must match the
    // values of that enum.
    const auto& task = SceneHomeNewGuideConfig::tasks()[std::size_t(guideindex)];
    if (guidecontentindex >= int(task.contents.size()))
        return OnCompleteAllContent();
    // Points into the config's table, which therefore has to stay in place while somebody is
    // guided.
    curcontent = &task.contents[std::size_t(guidecontentindex)];
    Log::Info(Format("the guide through the home: {0}, step {1}", EnumName(task.tasktype),
                     guidecontentindex));
    tries_ = 0;
    content_.Next();
    // Taken after Next and before `enter`. If `enter` calls CompleteContent, a nested
    // NextGuideContent calls Next again, this token no longer holds, and the outer call leaves the
    // newer content's message alone.
    const auto isCurrent = content_.StillWanted();
    // Found by the content's own contentindex, not its position in the list: the steps of
    // applyscene, for example, are 0, 1 and 3.
    const Step* step = StepOf(task.tasktype, curcontent->contentindex);
    if (curcontent->selecttarget && step && step->enter)
        (this->*step->enter)();
    if (isCurrent()) // `enter` may have led on already
        ShowMessage();
}

void SceneHomeGuideMain::ShowMessage() {
    // Without words the mask stays as `enter` has left it.
    if (curcontent->message.empty())
        return;
    SendMessage(GameCustomEvent::OPEN_MASKGUIDE_VIEW);
    MaskGuideForm::Instance()->SetGuildMessage({.message = curcontent->message,
                                                .offset = curcontent->messageoffest,
                                                .showmask = curcontent->showmask,
                                                .clickclose = curcontent->messageclickclose,
                                                .maskclick = curcontent->maskclick},
                                               {this, &SceneHomeGuideMain::OnClickMessage});
}

void SceneHomeGuideMain::CompleteContent() {
    // The old target goes first, so that no later frame follows it into the next content.
    where_ = nullptr;
    isPointing_ = false;
    idle_ = 0;
    // Runs before the next content's `enter`, which may set a new leave_ of its own.
    std::exchange(leave_, {})();
    SendMessage(GameCustomEvent::CLOSE_MASKGUIDE_VIEW);
    ++guidecontentindex;
    NextGuideContent();
}

void SceneHomeGuideMain::OnCompleteAllContent() {
    // Counted up before it is sent, so the server learns the task to begin with next: after task 2
    // it gets 3.
    ++guideindex;
    SendCompleteGuide();
    HEventMain::Send(EventType::CompleteHomeTask, guideindex);
    NextGuideTask();
}

void SceneHomeGuideMain::CompleteGuide() {
    *MainAccountData::guide_home = false;
    SendCompleteGuide(); // sent again, since the first one may have been lost
    Clear();
}

void SceneHomeGuideMain::SendCompleteGuide() const {
    SharedCall::Ask(
        PROTOCOLS::familyGuideSet, {{"family_guide", guideindex}},
        [index = guideindex](const Json&) { Log::Info("completehometask:" + ToText(index)); },
        &SharedCall::Ignore, Asking::Quiet);
}

// -- What the user does ----------------------------------------------------------------------------------------------

void SceneHomeGuideMain::OnClickMessage() {
    const Step* step = StepOf(HomeTaskType(guideindex), curcontent->contentindex);
    if (step && step->tapped)
        (this->*step->tapped)();
}

void SceneHomeGuideMain::OnSetHomeTask(const Any& with) {
    // The event can arrive before the first content is set, hence the check.
    const Step* step =
        curcontent ? StepOf(HomeTaskType(guideindex), curcontent->contentindex) : nullptr;
    if (step && step->done)
        (this->*step->done)(with);
}

// -- When nothing happens --------------------------------------------------------------------------------------------

static bool IsBusy() {
    auto isOpen = [](const auto& question) { // an answered question is still there, invisible
        return engine::CanvasGroup::At(question->ThisNode()).alpha > 0;
    };
    // While one of these lies over the screen the user can't follow the guide, so that time
    // doesn't count as idle.
    return Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask") ||
           Node::FindInWorld("LoadView") ||
           std::ranges::any_of(Node::FindBehaviours<HintBillboard>(), isOpen);
}

// Something didn't come, or the user has closed what the guide needs.
bool SceneHomeGuideMain::IsWaiting() const {
    if (!curcontent)
        return false;
    const Step* step = StepOf(HomeTaskType(guideindex), curcontent->contentindex);
    // Such a step waits for the user's choice on a page of the home, so it is stuck only when that
    // page is closed.
    if (step && step->page) {
        auto home = SceneHomeForm::Instance();
        return !home || !home->ThisNode().Find(step->page)->IsActive();
    }
    auto mask = MaskGuideForm::Instance();
    // With a target, waiting means that it can't be seen now; without one, that the mask isn't
    // showing either.
    return where_ ? !isPointing_ : !mask || !mask->Visible();
}

void SceneHomeGuideMain::OnUpdate() {
    ManagerBase::OnUpdate();
    if (where_)
        Follow();
    constexpr float patience = 2.5f; // seconds after all has come
    // A single frame with progress or with something in the way starts the count from 0 again.
    idle_ = IsWaiting() && !IsBusy() ? idle_ + Clock::FrameTime() : 0;
    if (idle_ < patience)
        return;
    idle_ = 0;
    Again();
}

void SceneHomeGuideMain::Again() {
    const Step* step = StepOf(HomeTaskType(guideindex), curcontent->contentindex);
    constexpr int enough = 2;
    if (step && step->page) // the user has closed that page: what they chose counts
        return (this->*step->done)({});
    // With `again` the first two calls retry and the third gives up, so a content that stays stuck
    // is left after about 3 x 2.5 = 7.5 seconds. Without `again` it is left at the first call.
    // Needed steps retry without end.
    if (!step || !step->again || (++tries_ > enough && !step->isNeeded))
        return CompleteContent();
    // If the retry finds no target, the old one mustn't be followed any longer.
    where_ = nullptr;
    (this->*step->again)();
}

// -- Pointing --------------------------------------------------------------------------------------------------------

void SceneHomeGuideMain::Point(const Where& where, bool dims, const Callback<>& tap) {
    // Opened first, because Follow and the target functions use the form's instance.
    SendMessage(GameCustomEvent::OPEN_MASKGUIDE_VIEW);
    where_ = where;
    tap_ = tap;
    dims_ = dims;
    // Makes Follow set up the mask and its click afresh instead of only moving the old hole.
    isPointing_ = false;
    Follow();
}

void SceneHomeGuideMain::PointAt(const Ref<Node>& control, bool dims, const Callback<>& tap) {
    auto where = [control]() -> std::optional<Hole> {
        // A control that is gone, switched off or faded out gives no hole; Follow hides the mask
        // and shows it again once the control is back.
        if (!control || !control->IsActive() || engine::CanvasGroup::At(*control).alpha < 0.01f)
            return {};
        const auto& area = control->Rectangle();
        return Hole{area.AreaIn(MaskGuideForm::Instance()->ThisNode()).Size(),
                    engine::Canvas::ToPixel(*control, area.Area().Centre())};
    };
    Point(where, dims, tap);
}

void SceneHomeGuideMain::PointAt(const Ref<BuildObject>& thing, const Callback<>& tap) {
    auto where = [thing]() -> std::optional<Hole> {
        constexpr float size = 200;
        auto camera = engine::Camera::Main();
        if (!thing || thing->isTakenAway || !camera)
            return {};
        Vector3 pixel = camera->WorldToScreen(thing->GetCenterBound().Centre());
        // z is the depth before the camera; at or behind it there is no place on the screen to
        // point at.
        if (pixel.z <= 0)
            return {};
        return Hole{{size, size}, Vector2(pixel)};
    };
    Point(where, false, tap);
}

// Compares the target now with the last frame: still there moves the hole, still missing does
// nothing, just lost hides the mask, and just found sets mask and click. The click is thus set
// once for each appearance, not every frame.
void SceneHomeGuideMain::Follow() {
    auto mask = MaskGuideForm::Instance();
    auto hole = where_();
    if (hole && isPointing_)
        return mask->MoveMask(hole->size.x, hole->size.y, hole->pixel.x, hole->pixel.y);
    if (bool(hole) == isPointing_)
        return;
    isPointing_ = bool(hole);
    if (!hole)
        return mask->HideMask();
    mask->SetMask({}, hole->size.x, hole->size.y, hole->pixel.x, hole->pixel.y, dims_);
    if (tap_)
        mask->SetGuildClick(MaskGuideForm::Pointer::Hand,
                            {this, [this] {
                                 // Cleared before the tap runs, since the tap may already set the
                                 // next target, which would otherwise be wiped.
                                 where_ = nullptr;
                                 auto tap = tap_; // a copy: it sets the next one
                                 tap();
                             }});
}
