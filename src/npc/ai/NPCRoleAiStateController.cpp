/*
 * Works out where a person is from the clock: the time less the start of a round gives a second of
 * the route, and each frame puts them there. A hold keeps that second in mHeldAt, and letting go
 * moves the start so that the same second comes up again. Contacts hold and release them for the
 * user, messages and records for everybody else. Where clients differ about the start the latest
 * one wins, which the calibration messages spread.
 */
#include "npc/ai/NPCRoleAiStateController.h"

#include "engine/data/Encode.h"
#include "engine/physics/Collider.h"
#include "net/ServerDay.h"
#include "net/socket/Networker.h"
#include "npc/ai/Steps.h"
#include "npc/people/FigureClip.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/PlayerSync.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"
#include "server/commands/Sharing.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(NPCRoleAiStateController, SyncPositionBase)

static constexpr const char* Nobody = "0";
// They join at the end of InitCont and leave in Destroyed, so the heartbeat reaches those that are
// set up.
static PerWorld<std::vector<Ref<NPCRoleAiStateController>>> mNPCRoleAiList;

void NPCRoleAiStateController::InitCont(const Shared<Settings>& settings, const Ref<Node>& npc,
                                        const Ref<Node>& follow) {
    syncType = SyncType::Vehicle;
    keyvalue = settings->onlyId;
    // The order matters from here: Time reads mData, the route takes its home from where the
    // person stands now, and BeginDay needs the route's length or mLastTime.
    mData = settings;
    mRoleAi = npc;
    mFollow = follow;
    mClip = npc->GetOrAdd<FigureClip>();
    mRoute = NPCRoute(*settings, npc->Position());
    mLastTime = Time();
    BeginDay();
    mNPCRoleAiList->push_back(this);
}

void NPCRoleAiStateController::Destroyed() {
    std::erase(*mNPCRoleAiList, this);
    if (auto sync = PlayerSync::Instance())
        sync->RemoveSyncPositionBase(this);
}

// -- Their way -------------------------------------------------------------------------------------------------------

double NPCRoleAiStateController::Time() const {
    return mData->mIsPrivate ? Clock::Now() : ServerDay::Now();
}

// Rounds a time just as sending it as text does. Own and received starts can then be compared with
// ==, and clients that agree don't go on correcting each other.
static float AsTold(double time) { return engine::ToFloat(ToText(float(time))); }

// At midnight the count begins one round earlier, so that any stop since then is newer.
void NPCRoleAiStateController::BeginDay() {
    // With a round of 100 seconds the start is -100, so second 30 of the day is 130 after it,
    // which is 30 into the round. A stop from second 30 to 40 makes the start 10, which is later
    // than -100. Private ones begin their round when they appear.
    mStartTime = AsTold(mData->mIsPrivate ? mLastTime : -mRoute.Length());
}

void NPCRoleAiStateController::PerFrame() {
    if (!mRoleAi || !mFollow) // gone with the scene
        return Destroy(&ThisNode());
    double now = Time();
    // Only a jump back by more than half a day is midnight; a small correction of the clock leaves
    // the start alone.
    if (now < std::exchange(mLastTime, now) - ServerDay::Length / 2.)
        BeginDay();
    if (IsHeld()) {
        FaceHolder();
        mClip->Play(mGreeting); // in each frame, as their figure may come later
    } else {
        Walk();
    }
    // The contact sphere sits on this node, which isn't a child of the person and has to be moved
    // after them.
    ThisNode().SetPosition(mFollow->Position());
}

void NPCRoleAiStateController::Walk() {
    auto moment = mRoute.At(mLastTime - mStartTime);
    mRoleAi->SetPosition(moment.place);
    Steps::TurnTo(*mRoleAi, moment.way);
    mClip->Play(moment.action);
}

void NPCRoleAiStateController::FaceHolder() {
    Ref<RoleBase> holder = IsMine()
                               ? Ref<RoleBase>(OwnPlayer())
                               : Ref<RoleBase>(AiController::GetInstance()->GetAi(mLookAtPlayerId));
    if (holder) // another user's avatar may still be on its way
        Steps::TurnTo(*mRoleAi, holder->ThisNode().Position() - mRoleAi->Position());
}

// -- The user --------------------------------------------------------------------------------------------------------

bool NPCRoleAiStateController::IsMine() const { return mLookAtPlayerId == OwnId(); }

static bool IsUser(const Ref<engine::Collider>& other) {
    auto player = OwnPlayer();
    return player && Ref<Node>(&player->ThisNode()) == Ref<Node>(&other->ThisNode());
}

// Height is left out. The cosine is compared with a straight line instead of the cosine of half
// the angle: 180 gives 0, the whole half in front; 90 gives 0.5, which is up to 60 degrees to
// either side.
bool NPCRoleAiStateController::Sees(const Node& person) const {
    auto flat = [](Vector3 way) { return Vector3{way.x, 0, way.z}.Normalised(); };
    return Vector3::Dot(flat(mRoleAi->Forward()), flat(person.Position() - mRoleAi->Position())) >
           (90 - mData->mRadiusAngle / 2) / 90;
}

// Asked for as long as the contact lasts, since the user may come into view, or somebody else may
// let go, well after entering. IsHeld keeps the greeting from starting again.
void NPCRoleAiStateController::OnTriggerStay(const Ref<engine::Collider>& other) {
    if (mRoleAi && !IsHeld() && IsUser(other) && Sees(other->ThisNode()))
        Greet();
}
void NPCRoleAiStateController::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (mRoleAi && IsMine() && IsUser(other))
        Release();
}

std::string NPCRoleAiStateController::AnyGreeting() const {
    auto greetings = engine::Split(mData->mInteractiveAction, ",");
    auto any = std::size_t(GameTool::Random(0, int(greetings.size())));
    std::string greeting(engine::Trim(greetings[any]));
    // Without a greeting they stand, instead of walking on the spot.
    return greeting.empty() ? "idle" : greeting;
}

void NPCRoleAiStateController::Greet() {
    // Read before the greeting replaces the clip; Release sends it along.
    mLastAni = mClip->Name();
    Hold(OwnId(), AnyGreeting());
    SyncRequest("NPCRoleAiState_TriggerPlayer", TextOf(mLookAtPlayerId, mGreeting));
    // From now on the record of GetSyncVehicle goes out through PlayerSync, until Release or a
    // hold by somebody else ends it.
    if (auto sync = IsShared() ? PlayerSync::Instance() : nullptr)
        sync->AddSyncPosition(this);
}

// Tells the others at once that they are free, and where they go on.
void NPCRoleAiStateController::Release() {
    if (auto sync = PlayerSync::Instance())
        sync->RemoveSyncPositionBase(this);
    // Comes before the record is made, which thereby says "0" and the new start.
    GoOn(mHeldAt);
    if (!IsShared())
        return;
    Protos::SyncRequest request;
    auto& values = request.UserState.Make().Values;
    // First, as older clients overlook it otherwise.
    values[keyvalue] = GetSyncVehicle().Serialize();
    values["NPCRoleAiState_TriggerPlayer"] = TextOf(Nobody, mLastAni);
    if (auto networker = Networker::GetInstance())
        networker->SendSurely({Network::Opcode::SyncRequest, request});
}

void NPCRoleAiStateController::Hold(const std::string& userId, const std::string& greeting) {
    // If one holder takes over from another, the second of the first stop stays. The clock has
    // gone on meanwhile, and reading it again would make them skip a part of their way.
    if (!IsHeld())
        mHeldAt = mRoute.InRound(Time() - mStartTime);
    mLookAtPlayerId = userId;
    mGreeting = greeting;
}

void NPCRoleAiStateController::GoOn(double second) {
    mLookAtPlayerId = Nobody;
    // Held at second 30 and let go at 500, the start becomes 470; at 501 they are at second 31.
    mStartTime = AsTold(Time() - second);
}

// -- What others see -------------------------------------------------------------------------------------------------

void NPCRoleAiStateController::SyncRequest(const std::string& key, const std::string& value) const {
    if (!IsShared())
        return;
    Protos::State state;
    state.Values[key] = value;
    NetworkController::GetInstance()->SyncPushRequest(state);
}

// Receivers split this at "|" and drop it unless there are three parts, so neither the id nor a
// clip's name may contain one.
std::string NPCRoleAiStateController::TextOf(const std::string& userId,
                                             const std::string& animation) const {
    return Format("{0}|{1}|{2}", keyvalue, userId, animation);
}

// While the user holds them the start moves on with the clock. In whole seconds, as each change is sent.
float NPCRoleAiStateController::StartTime() const {
    // Held at second 30, the start is 15 while the clock shows 45.0 to 45.9, and 16 from 46 on.
    return IsHeld() && IsMine() ? AsTold(std::floor(Time()) - mHeldAt) : mStartTime;
}

Protos::SyncVehicle NPCRoleAiStateController::GetSyncVehicle() {
    auto rounded = [](float number) { return std::round(number * 1000) / 1000; };
    Vector3 place = mRoleAi->Position(), angles = mRoleAi->Angles();
    auto moment = mRoute.At(IsHeld() ? mHeldAt : Time() - mStartTime);
    Protos::SyncVehicle record;
    record.X = rounded(place.x);
    record.Y = rounded(place.y);
    record.Z = rounded(place.z);
    record.RX = rounded(angles.x);
    record.RY = rounded(angles.y);
    record.RZ = rounded(angles.z);
    // Whole seconds, as in StartTime: a receiver takes the start from HI and gets the held second
    // back, here 45 - 15 = 30.
    record.HI = float(std::floor(Time()));
    // SetSyncPosition insists on these four parts, though it reads just the first two.
    record.WH =
        Format("{0}|{1}|{2}|{3}", mLookAtPlayerId, StartTime(), moment.state, float(moment.wait));
    return record;
}

// A time of day; one that is still to come was yesterday's. Impossible ones are refused, since the latest counts for
// everybody.
static std::optional<float> ReadStart(const std::string& text) {
    auto start = engine::ParseNumber(text);
    if (!start || std::abs(*start) > 2 * ServerDay::Length)
        return std::nullopt;
    // With a day of 86400 seconds and the clock at 10, a start of 86390 becomes -10.
    bool isFromYesterday = *start > ServerDay::Now() + ServerDay::Length / 2.;
    return float(isFromYesterday ? *start - ServerDay::Length : *start);
}

// If two hold them at the same time, all clients agree on who stays: also when one of the two had no link.
bool NPCRoleAiStateController::GivesWayTo(const std::string& userId) {
    // First, so that a holder who has left the room can't win.
    LetGoOfWhoLeft();
    // The smaller id stays, compared as text: "10" comes before "9". Equal ids give way, so a
    // repeated message does no harm.
    if (IsHeld() && mLookAtPlayerId < userId)
        return false;
    // The user has lost them: their records must stop, or they would go on claiming the hold. The
    // caller enters the new holder.
    if (IsMine())
        if (auto sync = PlayerSync::Instance())
            sync->RemoveSyncPositionBase(this);
    return true;
}

// Of several records the last one counts.
void NPCRoleAiStateController::SetSyncPosition(const Protos::SyncVehicle& record) {
    auto parts = engine::Split(record.WH, "|");
    auto start = parts.size() == 4 ? ReadStart(parts[1]) : std::nullopt;
    // One NaN or infinity among the four numbers makes the whole sum not finite.
    if (!start || !IsShared() ||
        !std::isfinite(record.HI + Vector3{record.X, record.Y, record.Z}.LengthSquared()))
        return;
    bool isFree = parts[0] == Nobody, isOwn = parts[0] == OwnId();
    // A free record can't end the user's own hold, and a record in the user's name is passed over
    // while anybody holds them. Anybody else has to win by GivesWayTo. The start must not be
    // touched before this.
    if (isFree ? IsMine() : isOwn ? IsHeld() : !GivesWayTo(parts[0]))
        return;
    mStartTime = *start;
    // The record doesn't name the greeting, so each client picks its own. For "0" this frees them.
    if (parts[0] != mLookAtPlayerId)
        Hold(parts[0], AnyGreeting());
    if (!IsHeld())
        return;
    // Replaces what Hold took from this client's clock by the holder's own second, so that all
    // walk on from the same point.
    mHeldAt = mRoute.InRound(record.HI - mStartTime);
    mRoleAi->SetPosition({record.X, record.Y, record.Z});
    if (isOwn) // the user's client was restarted while it held them
        Release();
}

void NPCRoleAiStateController::NPCRoleAiState_TriggerPlayer(const std::string& userId,
                                                            const std::string& animation) {
    // The user's own hold is already in place when its message comes back.
    if (!IsShared() || userId == OwnId())
        return;
    if (userId != Nobody) {
        if (GivesWayTo(userId))
            Hold(userId, animation);
    } else if (IsHeld() && !IsMine()) {
        // Release sends a record too, and either may arrive first: after the record nobody holds
        // them and this is skipped; before it, the record's start replaces this one. The clip
        // isn't needed, as the route decides.
        GoOn(mHeldAt);
    }
}

// -- Who comes later -------------------------------------------------------------------------------------------------

void NPCRoleAiStateController::NPCRoleAiState_CalibrationRequest(const std::string& startTime) {
    auto start = ReadStart(startTime);
    // Only who has a later start answers. An asker with -100 hears from a client with 10, while
    // equal ones stay silent.
    if (start && *start < StartTime())
        SyncRequest("NPCRoleAiState_CalibrationPush",
                    Format("{0}|{1}|{2}", keyvalue, StartTime(),
                           engine::ToBase64(GetSyncVehicle().Serialize())));
}

void NPCRoleAiStateController::NPCRoleAiState_CalibrationPush(const std::string& startTime,
                                                              const std::string& record) {
    auto start = ReadStart(startTime);
    if (!start || *start == StartTime())
        return;
    // The sender is behind: it gets this client's start in return. As each answer needs a strictly
    // later start, the exchange comes to an end.
    if (*start < StartTime())
        return NPCRoleAiState_CalibrationRequest(startTime);
    auto bytes = engine::FromBase64(record);
    if (auto read = bytes ? Protos::SyncVehicle::Parse(*bytes) : engine::Failure(bytes.error()))
        SetSyncPosition(*read);
}

void NPCRoleAiStateController::LetGoOfWhoLeft() {
    const auto& others = RoomSync::GetInstance()->ListRoomUserInfo;
    if (IsHeld() && !IsMine() && std::ranges::none_of(others, [&](const auto& user) {
            return user->UserInfo->UserId == mLookAtPlayerId;
        }))
        GoOn(mHeldAt);
}

void NPCRoleAiStateController::UpdateNPCRoleAiList(std::uint64_t) {
    // Goes through a copy, so that the list may change while they update.
    for (const auto& npc : std::vector(*mNPCRoleAiList))
        if (npc)
            npc->UpdateServerTime();
}

void NPCRoleAiStateController::UpdateServerTime() {
    LetGoOfWhoLeft();
    // Asks once for each time that SetCalibration sets it.
    if (std::exchange(mIsCalibration, false))
        SyncRequest("NPCRoleAiState_CalibrationRequest", Format("{0}|{1}", keyvalue, StartTime()));
}
