/*
 * Leads users through guides: it shows a step when the place it belongs to is there, and reports
 * finished stages to the server. Pages offer a config to OnOpenView, which compares it with the
 * row that is due in the data model and then fills the view. UpdateUserGuide goes on to the next
 * row or, after the last one of a stage, to the server, whose reply brings the following stage.
 * For the newbie guide one timer, waits_, starts a stage anew when no view shows it. Init has to
 * run first, as it creates the model.
 */
#include "tasks/NewbieGuideController.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/download/Fetch.h"
#include "config/StartSwitches.h"
#include "config/tables/CfgManager.h"
#include "engine/gfx/Graphics.h"
#include "engine/input/Pointers.h"
#include "engine/sound/SoundSource.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tasks/guide/NewbieGuideProxy.h"
#include "tasks/guide/NewbieGuideView.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/UILoading.h"
#include "ui/stack/UIManager.h"

DESCRIBE(NewbieGuideController, brask::uikit::BaseController)

using brask::uikit::EnumViewEvent;
using brask::uikit::UIManager;
using When = NewbieGuideDataModel::When;

void NewbieGuideController::Init() {
    BaseController::Init();
    instance = this;
    auto models = brask::uikit::Emvc::Inst()->ModelMgr();
    // The model is created from its name and must be registered before GetModel can fetch it on
    // the next line.
    models->RegistAndInit(EnumGameModel::NewbieGuideDataModel, "NewbieGuideDataModel");
    mDataModel = GetModel(EnumGameModel::NewbieGuideDataModel).As<NewbieGuideDataModel>();
    using C = NewbieGuideController;
    using E = GameCustomEvent;
    // Adapts a method that takes a GuideType to a message that carries Any. Whoever sends these
    // events must put a GuideType in.
    auto ofType = [this](E event, void (C::*then)(GuideType)) {
        BindMsg(event, Callback<Any>(this, [this, then](const Any& type) {
                    (this->*then)(type.As<GuideType>());
                }));
    };
    BindMsg(E::OPEN_NewbieGuide_VIEW, {this, &C::OnOpenView});
    BindMsg(E::CLOSE_NewbieGuide_VIEW, {this, &C::OnCloseView});
    BindMsg(E::NewbieGuide_InitTriggerGuide, {this, &C::OnTriggerRange});
    BindMsg(E::NewbieGuide_InitNewbieGuide, Callback<Any>(this, [this](const Any& record) {
                // A new record replaces the whole progress. The old timer and the replies kept in
                // advance belong to the previous one and would otherwise be applied to it.
                waits_.Kill();
                mGuideStageJsonData.clear();
                mDataModel->InitUserGuide(record.As<Json>(), GuideType::NewbieGuide, When::SignIn);
            }));
    BindMsg(E::NewbieGuide_ClearTriggerGuide, Callback<Any>(this, [this](const Any&) {
                mDataModel->RemoveGuideDic(GuideType::TriggeredGuide);
            }));
    BindMsg(E::NewbieGuide_ViewShow, {this, &C::OnViewShow});
    ofType(E::NewbieGuide_UpdateUserGuide, &C::UpdateUserGuide);
    ofType(E::NewbieGuide_UpdateUserGuideStageCenter, &C::UpdateUserGuideStageCenter);
    ofType(E::NewbieGuide_EndUserGuide, &C::EndUserGuide);
    // When this is off, OnOpenView finds no guide and shows nothing.
    mIsGuide = StartSwitches::Now().IsOpenGuide;
    mIsNewbieGuide = StartSwitches::Now().IsUseNewGuide;
}

// -- What others ask -------------------------------------------------------------------------------------------------

bool NewbieGuideController::NewGuideIsUse(GuideType type) {
    // Before Init there is no model, and the answer is false.
    auto guide = mDataModel ? mDataModel->Entry(type) : nullptr;
    if (!guide || !guide->mGuideIsUse)
        return false;
    // The newbie guide counts from its start on, even between two steps. The others count just
    // while the view shows.
    return type == GuideType::NewbieGuide ? guide->mGuideIsStart : mView && mView->ViewIsShow();
}

bool NewbieGuideController::NewGuideJumpScene(const std::string& jumpscene) {
    auto guide = mDataModel ? mDataModel->Entry(GuideType::NewbieGuide) : nullptr;
    return guide && guide->mGuideIsUse && guide->mCFGGuide &&
           guide->mCFGGuide->guide_jump.contains(jumpscene);
}

// -- Showing a step --------------------------------------------------------------------------------------------------

// The hub's guide may begin while another tab shows: its hand would point at nothing there. The newbie guide begins such a
// stage anew instead.
static bool IsOnHiddenPage(const NewbieGuideConfig& config, const CFG_Vantor_guide& row) {
    // An empty position and "0" both mean that the step has no hand; such a step may show over a
    // hidden page.
    const bool points = !row.guide_finger_pos.empty() && row.guide_finger_pos != "0";
    return config.mGuideType != GuideType::NewbieGuide && points && config.mView &&
           !config.mView->IsActive();
}

// Called by pages that offer a place, often when nothing is due there. An offer that doesn't fit
// is dropped; one that fits but can't show yet goes to OpenLater and comes back here, through all
// the checks again.
void NewbieGuideController::OnOpenView(const Any& message) {
    auto config = message.As<Shared<NewbieGuideConfig>>();
    auto guide = config && mIsGuide ? mDataModel->Entry(config->mGuideType) : nullptr;
    if (!guide || !guide->mGuideIsUse || guide->isDone)
        return;
    const auto& row = guide->mCFGGuide;
    // The offer isn't for the row that is due. If it fits the row after it, the model moves on to
    // that one.
    if (!row || row->guide_trigge_pos != config->mguide_trigge_pos) {
        if (guide->mCFGGuideNext &&
            guide->mCFGGuideNext->guide_trigge_pos == config->mguide_trigge_pos)
            mDataModel->SetNewbieGuideNext(config);
        return;
    }
    if (config->mGuideType != GuideType::NewbieGuide &&
        !mDataModel->CheckIsTrigger(row->guide_range))
        return;
    if (mView && mView->Shows(*row, config->mView)) // a page may offer itself several times
        return;
    // Stands before the waiting below, so a step that is put off has begun as well. Each new try
    // passes here again.
    mDataModel->Begin(*guide);
    if (*UILoading::isshowloadui || IsCovered(*config) || IsOnHiddenPage(*config, *row))
        return OpenLater(config);
    // The model gets the config before the view is created or filled.
    mDataModel->SetData(config);
    waits_.Kill();
    if (!mView) {
        mView = UIManager::Inst()->PushView(EnumUIView::NewbieGuideView).As<NewbieGuideView>();
        if (!mView)
            return;
        // Without this mView would keep pointing at a destroyed view, and the next step wouldn't
        // create a new one.
        mView->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                                 {this, &NewbieGuideController::OnViewDestroyHandler});
    }
    mView->ShowAllList(config);
    // Emptied as it is called, so a config that is offered again doesn't report itself twice.
    std::exchange(config->mActive, {})(true);
}

// A room's buttons are there also behind another page, such as that for gifts. Their steps wait until it closes.
bool NewbieGuideController::IsCovered(const NewbieGuideConfig& config) const {
    const auto room = RoomSync::GetInstance()->GetRoomData();
    // Steps of other places, and those without a page, never count as covered.
    const bool isOfRoom = config.mGuideType == GuideType::MoveHandGuide ||
                          (room && room->scene_id == config.mguide_trigge_pos);
    if (!config.mView || !isOfRoom)
        return false;
    // Four points are tested, a quarter in from the edges. On a screen of 1200 by 800 they are
    // (300, 200), (300, 600), (900, 200) and (900, 600).
    const Vector2 quarter =
        Vector2(float(engine::Graphics::Width()), float(engine::Graphics::Height())) / 4;
    // A point is covered if something is there that belongs neither to the step's page nor to the
    // guide's own frame. An empty point is free.
    auto isOther = [&](Vector2 part) {
        auto over = engine::Pointers::At({quarter.x * part.x, quarter.y * part.y});
        return over && !over->IsUnder(*config.mView) && !(mView && over->IsUnder(*mView->Frame()));
    };
    // All four must be covered, so a small window over part of the screen doesn't hold the step
    // back.
    return std::ranges::all_of(std::array<Vector2, 4>{{{1, 1}, {1, 3}, {3, 1}, {3, 3}}}, isOther);
}

void NewbieGuideController::OpenLater(const Shared<NewbieGuideConfig>& config) {
    // Noted now, because later an empty mView could mean either that the page has closed or that
    // there never was one. Without a page the step is still tried again.
    const bool hasPage = bool(config->mView);
    // The page may stay covered: after a while the stage begins anew.
    if (config->mGuideType == GuideType::NewbieGuide)
        BeginAgainIn(20);
    engine::CallLater(this, 0.2f, {this, [=, this] {
                                       if (!hasPage || config->mView) // its page may have closed
                                           OnOpenView(config);
                                   }});
}

void NewbieGuideController::OnCloseView() {
    // Closing the view in the middle of a carrying step must also put the helper down and give
    // control back.
    UIManager::Close(mView);
    SetEndMoveHandle();
}
void NewbieGuideController::OnViewDestroyHandler() {
    // Lets the next step push a new view. If none comes within five seconds, the stage is begun
    // again.
    mView = nullptr;
    BeginAgainIn(5);
}
void NewbieGuideController::OnViewShow(const Any& show) {
    if (mView)
        mView->SetViewShow(show.As<bool>());
}

// -- Going on --------------------------------------------------------------------------------------------------------

void NewbieGuideController::Complete(const std::string& guideId, bool skips,
                                     const Callback<Json>& done, const Callback<Json>& failed) {
    GetProxy(EnumgGameProxy::NewbieGuideProxy)
        .As<NewbieGuideProxy>()
        ->UserGuideComplete(guideId, done, failed, skips);
}

// Common end of a stage, whether its reply has just come or was kept in advance. The next stage
// then has 20 seconds to show before the timer steps in.
void NewbieGuideController::OnStage(const Json& reply, GuideType type, const std::string& stage) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent_NewbieGuide(EnumName(type),
                                                                   "GuideStage_" + stage, 1);
    mDataModel->UpdateUserGuideStage(reply, type, When::Playing);
    BeginAgainIn(20);
}

void NewbieGuideController::UpdateUserGuide(GuideType type) {
    auto guide = mDataModel->Entry(type);
    if (!guide || !guide->mGuideIsUse || !guide->mCFGGuide)
        return;
    BeginAgainIn(20);
    const auto row = guide->mCFGGuide;
    // Within a stage the next row is known from the table, so the server isn't asked.
    if (!row->guide_id_next.empty() && row->guide_id_next != "0")
        return mDataModel->UpdateUserGuide(type);
    const std::string stage = row->guide_stage, last = row->guide_id;
    auto& early = mGuideStageJsonData[type];
    // UpdateUserGuideStageCenter may have reported this stage already. Then its reply is used,
    // once, and no second request is sent.
    if (const Json* known = early.Get(last)) {
        // Copied first, since erasing the entry would leave `known` pointing at nothing.
        Json reply = *known;
        early.erase(last);
        return OnStage(reply, type, stage);
    }
    // Until the answer comes, OnOpenView doesn't show this step again and the timer doesn't
    // restart the stage.
    guide->isDone = true;
    Report(type, stage, last, 0);
}

// Whether that step is still due: the user may have skipped the rest.
bool NewbieGuideController::IsAt(GuideType type, const std::string& step) const {
    auto guide = mDataModel->Entry(type);
    return guide && guide->mGuideIsUse && guide->mCFGGuide && guide->mCFGGuide->guide_id == step;
}

// What the user has done they needn't do again: only the server is told once more. If it doesn't want to hear of it,
// they are free.
void NewbieGuideController::Report(GuideType type, const std::string& stage,
                                   const std::string& last, int attempt) {
    // Replies can come after the guide was left or has moved on; they must not change a later
    // step.
    auto told = [=, this](const Json& reply) {
        if (IsAt(type, last))
            OnStage(reply, type, stage);
    };
    auto refused = [=, this](const Json& refusal) {
        constexpr int Enough = 3;
        if (!IsAt(type, last))
            return;
        // Attempts count from 0, so the third refusal, with attempt at 2, ends it.
        if (refusal.IsNull() || attempt + 1 >= Enough) // null: no answer, and the user gave up
            return mDataModel->Leave(type);
        // Three seconds are long enough for the user to skip the guide, hence another look before
        // telling again.
        engine::CallLater(this, 3, {this, [=, this] {
                                        if (IsAt(type, last))
                                            Report(type, stage, last, attempt + 1);
                                    }});
    };
    Complete(last, false, {this, told}, {this, refused});
}

// Follows the rows up to the one whose next is "0". The limit of 1000 ends the walk if rows lead
// in a circle. A null row comes back as null, and the callers then do nothing.
static Shared<CFG_Vantor_guide> LastOfStage(Shared<CFG_Vantor_guide> row) {
    for (int steps = 0; row && row->guide_id_next != "0" && steps < 1000; ++steps)
        row = CfgManager::Instance().GetGuide(row->guide_id_next);
    return row;
}

// Reports the stage as finished while the user is still in the middle of it. The steps go on as
// before; the reply waits under the id of the last row until UpdateUserGuide gets there.
void NewbieGuideController::UpdateUserGuideStageCenter(GuideType type) {
    auto guide = mDataModel->Entry(type);
    auto last = guide && guide->mGuideIsUse ? LastOfStage(guide->mCFGGuide) : nullptr;
    if (!last)
        return;
    Complete(last->guide_id, false, {this, [this, type, id = last->guide_id](const Json& reply) {
                                         mGuideStageJsonData[type][id] = reply;
                                     }});
}

// Finishes the current stage without showing the rest of its steps. This doesn't go through
// OnStage, so no stage event is sent.
void NewbieGuideController::EndUserGuide(GuideType type) {
    auto guide = mDataModel->Entry(type);
    auto last = guide && guide->mGuideIsUse ? LastOfStage(guide->mCFGGuide) : nullptr;
    if (!last)
        return;
    // Jumps to the last row now, so that IsAt recognises the reply as still wanted.
    guide->mCFGGuide = last;
    auto done = [=, this](const Json& reply) {
        if (!IsAt(type, last->guide_id))
            return;
        mDataModel->UpdateUserGuideStage(reply, type, When::Playing);
        if (type == GuideType::UserHomeGuide)
            PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent_af(
                AppsFlyerEvent::user_home_guidance_complete);
    };
    Complete(last->guide_id, false, {this, done});
}

// The guide ends even if the server refuses, since the user doesn't want it.
void NewbieGuideController::UserGuideCompleteAll(GuideType type) {
    auto guide = mDataModel->Entry(type);
    if (!guide || !guide->mGuideIsUse)
        return;
    waits_.Kill();
    OnCloseView();
    // Read before Leave gives the guide up. With no row due, the id from the user's record serves.
    const std::string id =
        guide->mCFGGuide ? guide->mCFGGuide->guide_id : guide->mUserGuide->guide_id;
    mDataModel->Leave(type);
    // The true tells the server that the rest was skipped. Its reply updates the record and no
    // longer decides whether the guide ends.
    Complete(id, true,
             {this, [this](const Json& reply) { mDataModel->SetRecord(reply["user_guide"]); }});
}

void NewbieGuideController::LeaveItsRoom() {
    // Concerns just a newbie guide whose step names a room to go to; others go on. No completion
    // is sent from here.
    if (!mDataModel->CheckIsGuide(GuideType::NewbieGuide) ||
        mDataModel->GuideJumpRoomId(GuideType::NewbieGuide).empty())
        return;
    waits_.Kill();
    mDataModel->Leave(GuideType::NewbieGuide);
}

// -- When nobody shows it --------------------------------------------------------------------------------------------

void NewbieGuideController::OnStepLeft() { BeginAgainIn(10); }

// Each call replaces the wait before it, so one timer runs at most, and any progress pushes the
// restart back. Other guides have no such timer.
void NewbieGuideController::BeginAgainIn(float seconds) {
    waits_.Kill();
    if (!NewGuideIsUse(GuideType::NewbieGuide) || (mView && mView->ViewIsShow()))
        return;
    // Everything is checked again when the time is up, since a step may have appeared meanwhile.
    // It then sets itself anew, until a view shows or the guide is no longer in use.
    waits_ = engine::CallLater(this, seconds, {this, [this] {
                                                   if (!NewGuideIsUse(GuideType::NewbieGuide) ||
                                                       (mView && mView->ViewIsShow()))
                                                       return;
                                                   OnNobodyShows();
                                                   BeginAgainIn(20);
                                               }});
}

// What can't be done, such as a gift to somebody who isn't there, is left out in the end.
void NewbieGuideController::OnNobodyShows() {
    constexpr int Enough = 3;
    const auto guide = mDataModel->Entry(GuideType::NewbieGuide);
    // Outside a room, or while the server's answer is awaited, this round passes without touching
    // the stage.
    if (!RoomSync::GetInstance()->IsInRoom() || guide->isDone)
        return;
    // Once `again` has reached 3, the stage is reported as finished. If that brings no answer, the
    // next round of the timer comes here and tries it again.
    if (guide->again >= Enough)
        EndUserGuide(GuideType::NewbieGuide);
    else
        mDataModel->BeginStageAgain(GuideType::NewbieGuide);
}

// -- Guides that begin by themselves ---------------------------------------------------------------------------------

void NewbieGuideController::OnTriggerRange(const Any& range) {
    InitTriggerGuide(CfgManager::Instance().CFG_Vantor_guideCheck(range.As<std::string>()));
}

void NewbieGuideController::InitTriggerGuide(const Shared<CFG_Vantor_guide>& row) {
    if (!row || !mDataModel->CheckIsTrigger(row->guide_range))
        return;
    auto type = engine::ParseEnum<GuideType>(row->guide_range);
    // A name that is no GuideType is ignored, and a guide that already has an entry isn't begun a
    // second time.
    if (!type || mDataModel->Entry(*type))
        return;
    // This guide starts from a table row and not from a server reply, so its record is put
    // together here.
    auto record = Create<UserGuide>();
    record->guide_id = row->guide_id;
    record->guide_stage = row->guide_stage;
    // One above the row's own stage, as text: "3" gives "4".
    record->guide_stage_max = ToText(engine::ToInt(row->guide_stage) + 1);
    record->guide_task_open = engine::ToInt(row->guide_task_id);
    mDataModel->InitTriggerGuide(record, *type, When::Playing);
}

// -- Sounds and effects of steps -------------------------------------------------------------------------------------

static void EndSoon(const Ref<Node>& node) {
    constexpr float Lasts = 2;
    // The wait belongs to the node itself, so the plain pointer is used just while the node
    // exists.
    engine::CallLater(node, Lasts, {node, [node = node.Get()] { Destroy(Ref<Node>(node)); }});
}
static void SayFailed(const std::string& name) { Log::Warning("ab包下载：" + name + "|失败"); }

void NewbieGuideController::PlaySource(const std::string& clip) {
    // The download may take a while, so the player is looked up when it ends and not when it
    // starts. The name is copied, since the caller's string may be gone by then.
    auto came = [clip](bool isThere) {
        auto sound = isThere ? ResourceManager::GetInstance()->GetAudioClip(clip) : nullptr;
        if (!sound || !OwnPlayer())
            return SayFailed(clip);
        // The sound gets a node of its own at the player's position, which EndSoon removes after
        // two seconds; longer clips are cut off there.
        auto node = Create<Node>(clip);
        node->SetPosition(OwnPlayer()->ThisNode().Position());
        auto source = node->Add<engine::SoundSource>();
        source->SetClip(sound);
        source->Play();
        EndSoon(node);
    };
    DownLoadController::GetInstance()->AlAudioDown(clip, Callback<bool>(came), true,
                                                   DownType::Music);
}

void NewbieGuideController::PlayFx(const std::string& fx) {
    auto came = [fx](const Ref<Node>& node) {
        // The copy already exists when this runs. If the player has gone, it is destroyed, or it
        // would stay in the scene with nobody to end it.
        if (!node || !OwnPlayer())
            return Destroy(node);
        node->SetName(fx);
        node->SetPosition(OwnPlayer()->ThisNode().Position());
        EndSoon(node);
    };
    FetchCopy(fx, DownType::Fx, Callback<Ref<Node>>(came));
}
