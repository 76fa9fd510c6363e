/*
 * Keeps an avatar for each other person in the room, from their first record until they go.
 * CreateRoomUser stores the record and queues a loader in waiting_; PerFrame, or GetAi for
 * somebody in demand, starts it through Build. Once the avatar is there, Add gives it an Ai,
 * places it, enters it in aiDic and tells the rest of the program. Meanwhile airoomuserinfo takes
 * in what SyncPush and SetUserPush bring, so a person is built from the newest state. GoOut and
 * ClearAll undo all stages, and a separate loop picks who is drawn.
 */
#include "player/others/AiController.h"

#include "assets/download/Fetch.h"
#include "avatar/AIPreLoad.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Frame.h"
#include "interaction/DoubleInteraction.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/NetWorkerFennor.h"
#include "room/RoomSync.h"
#include "room/SharedKeys.h"
#include "scene/light/LightShowControll.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CommonTool.h"
#include "util/ConstantUtils.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

#include <algorithm>
#include <array>
#include <chrono>

DESCRIBE(AiController, Singleton<AiController>)

using brask::uikit::Emvc;

// Removes the entry before its end: whoever goes may ask who is still there.
template <class V>
static V Take(Map<std::string, V>& map, const std::string& key) {
    // An unknown key gives an empty V, so callers needn't look first: GoOut tests the result,
    // while AiCreateCom simply calls it.
    V* value = map.Get(key);
    V taken = value ? std::move(*value) : V();
    map.erase(key);
    return taken;
}

void AiController::Created() {
    Singleton::Created();
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::PhotoHideOther,
                                          {this, &AiController::PhotoHideOther});
}
// Goes backwards through Created: the listener is removed while the singleton still stands.
void AiController::Destroyed() {
    Emvc::RemoveListener(GameCustomEvent::PhotoHideOther,
                         Callback<Any>{this, &AiController::PhotoHideOther});
    Singleton::Destroyed();
}

// -- People come ------------------------------------------------------------------------------------------

// Other clients may send any number, and an avatar needs a real place.
static std::optional<Protos::SyncUserPosition> ReadPlace(const std::string& bytes) {
    // All seven numbers must lie within a million of zero. The comparison is false for NaN and
    // infinity, too, so these are turned down like 2e6. One bad number drops the whole record.
    auto place = Protos::SyncUserPosition::Parse(bytes);
    if (place && std::ranges::all_of(std::array{place->X, place->Y, place->Z, place->RY, place->LX,
                                                place->LY, place->LZ},
                                     [](float number) { return std::abs(number) < 1e6f; }))
        return std::move(*place);
    Log::Warning("a damaged position: " + (place ? "out of this world" : place.error()));
    return std::nullopt;
}

// A person's own place is stored in their state under their own user id; other keys there belong
// to things they share. None if they have told nothing yet or it can't be read.
static std::optional<Protos::SyncUserPosition> ToldPlace(const Protos::RoomUserInfo& user) {
    const std::string* stored =
        user.UserState ? user.UserState->Values.Get(user.UserInfo->UserId) : nullptr;
    return stored ? ReadPlace(*stored) : std::nullopt;
}

void AiController::CreateRoomUser(const Shared<Protos::RoomUserInfo>& user, bool isfristcoming,
                                  const Shared<Protos::RoomInfo>& snapshot) {
    AddAIUserInfo(*user);
    std::string userId = user->UserInfo->UserId;
    // The former record is kept for TellNews below, which gets old and new side by side. From here
    // on everything else sees the new one.
    auto known = std::exchange(airoomuserinfo[userId], user);
    if (auto ai = Standing(userId)) { // still here after the user's lost link
        if (auto place = ToldPlace(*user))
            ai->AddSyncState(*place);
        return NetWorkerFennor::GetInstance()->TellNews(*known, *user);
    }
    // Somebody is in aipreloadDic from the moment they are queued until the avatar comes. A second
    // record in that time needs no second loader, as `built` reads the newest one from
    // airoomuserinfo.
    if (aipreloadDic.contains(userId))
        return;
    Log::Info("创建其他玩家:" + userId);
    auto loading = Create<AIPreLoad>();
    aipreloadDic[userId] = loading;
    // `before` has to be a deep copy made now: SyncPush and SetUserPush write into the shared
    // record itself, so without the copy old and new would be the same object and nothing would
    // look changed.
    auto built = [=, this, before = Protos::Clone(user)](const Ref<Node>& avatar,
                                                         const Shared<AIPreLoad>&) {
        // Goes first, also when the avatar has failed, or a later CreateRoomUser would take them
        // for still loading and return.
        aipreloadDic.erase(userId);
        if (!avatar)
            return Log::Warning("虚拟形象获取失败.............");
        // The newest record, as they may have moved or changed clothes while the avatar loaded.
        auto now = airoomuserinfo[userId];
        isComing_ = true;
        engine::Guarded("who comes", [&] { Add(avatar, *now, isfristcoming, snapshot); });
        isComing_ = false;
        if (isfristcoming)
            before->UserState = now->UserState; // told already, so it isn't news
        NetWorkerFennor::GetInstance()->TellNews(*before, *now);
    };
    // Nothing is loaded yet: the loader only starts when Build calls this.
    waiting_[userId] = {this, [=, this] { loading->Load(user, {this, built}); }};
}

void AiController::Build(const std::string& userId) { Take(waiting_, userId)(); }

// Builds people over several frames, as a full room comes in one message.
void AiController::PerFrame() {
    using Time = std::chrono::steady_clock;
    // The time is looked at before each person, not during one: if the first takes 8 ms, the loop
    // ends after them, but one is begun in any case unless the thread was held up that long
    // before.
    constexpr std::chrono::milliseconds most{5};
    // GetAi has already built somebody in this frame, so the queue rests until the next one.
    if (builtIn_ == Clock::FrameCount())
        return;
    // The first key is copied, as Build erases the entry that holds it.
    for (auto end = Time::now() + most; !waiting_.empty() && Time::now() < end;)
        Build(std::string(waiting_.begin()->first));
}

// The order matters. The id comes first, since IsBot and FindSeat read it. The avatar is placed
// before anybody hears of it, and it is in aiDic before the callback, the count and CreateAi, so
// that whoever is told can find it and the count includes it. HideAgain comes after that, too,
// because it goes through aiDic.
void AiController::Add(const Ref<Node>& avatar, const Protos::RoomUserInfo& user,
                       bool isfristcoming, const Shared<Protos::RoomInfo>& snapshot) {
    const std::string userId = user.UserInfo->UserId;
    auto ai = avatar->Add<Ai>();
    ai->AiUserId = ai->keyvalue = userId;
    if (!ai->IsBot()) {
        ai->playerSet = avatar->GetOrAdd<PlayerSet>();
        if (LightShowControll::GetInstance()->LightShowData) // everybody waves a lamp at a concert
            ai->playerSet->AddHnadLight(true);
    }
    Place(*ai, user, snapshot);
    aiDic[userId] = ai;
    AiCreateCom(userId);
    TellCount();
    SendMessage(GameCustomEvent::CreateAi, userId);
    HideAgain();
    if (isfristcoming) // false for a new body, too: what they have set off isn't shown again
        NetWorkerFennor::GetInstance()->StartRoomAndInitAi(user, snapshot ? SetOff::Told
                                                                          : SetOff::LeftOut);
    else
        NetWorkerFennor::GetInstance()->ReconnectionRoomAndInitAi(user);
    Watcher::Dispatch(MessageTypes::AiCreatSure, ai);
}

// Puts them where they said they are, into their vehicle, or near where everybody arrives.
void AiController::Place(Ai& ai, const Protos::RoomUserInfo& user,
                         const Shared<Protos::RoomInfo>& snapshot) {
    // A seat wins over the told position. Then only the animation is taken from the record, as
    // SyncState would apply its position as well. Without a seat and a told place they land up to
    // 2 to each side of the arrival point: with that at x = 10, between 8 and 12. If there is no
    // such point either, the avatar stays where it was made.
    Node& node = ai.ThisNode();
    auto seat = snapshot ? FindSeat(ai.AiUserId, *snapshot) : std::nullopt;
    if (auto place = ToldPlace(user)) {
        node.SetPosition(seat.value_or(Vector3{place->X, place->Y, place->Z}));
        node.SetAngles({0, place->RY, 0});
        seat ? ai.SetSyncAniState(place->Ani) : ai.SyncState(*place);
    } else if (seat) {
        node.SetPosition(*seat);
    } else if (auto born = RoomSync::GetInstance()->GetAiBornPosition()) {
        node.SetPosition(born->Position() +
                         Vector3{GameTool::Random(-2.f, 2.f), 0, GameTool::Random(-2.f, 2.f)});
    }
}

static std::optional<Vector3> PlaceOf(const std::string* vehicle) {
    if (vehicle)
        if (auto place = Protos::SyncVehicle::Parse(*vehicle))
            return Vector3{place->X, place->Y, place->Z};
    return std::nullopt;
}

// Gives the place of the vehicle, not of the single seat. The owner's state is asked first, under
// the vehicle's id, then the vehicle's own data. The search ends at the first vehicle that has the
// user among its passengers, even if its place can't be read.
std::optional<Vector3> AiController::FindSeat(const std::string& userId,
                                              const Protos::RoomInfo& snapshot) {
    for (const auto& vehicle : snapshot.Vehicles) {
        if (std::ranges::none_of(vehicle.Passengers,
                                 [&](const auto& one) { return one.UserId == userId; }))
            continue;
        for (const auto& user : snapshot.Users) // its owner's state has its place
            if (user.UserInfo->UserId == vehicle.UserId && user.UserState)
                if (auto place = PlaceOf(user.UserState->Values.Get(vehicle.VehicleId)))
                    return place;
        return PlaceOf(vehicle.Data.Get("VehicleTran"));
    }
    return std::nullopt;
}

void AiController::AddAIUserInfo(const Protos::RoomUserInfo& user) {
    std::string userId = user.UserInfo->UserId;
    if (aiUserInfoDic.contains(userId))
        return;
    // The entry is made before anything is parsed, so damaged data still leaves one with its
    // defaults. Later records don't change it: it stays until GoOut or ClearAll.
    auto info = aiUserInfoDic[userId] = Create<AIUserInfo>(userId, nullptr);
    auto ext = Protos::UserInfoExt::Parse(user.UserInfo->Ext);
    if (!ext)
        return;
    if (const std::string* profile = ext->Values.Get("userData"))
        if (auto read = Protos::UserDataBase::Parse(*profile))
            info->userDataBase = Create<Protos::UserDataBase>(std::move(*read));
    if (const std::string* look = ext->Values.Get("UserMould"))
        if (auto read = Protos::UserMould::Parse(*look))
            info->mouldGerden = int(read->MouldGerden);
}

// -- And go -------------------------------------------------------------------------------------------------

void AiController::GoOut(const std::string& userId) {
    aiUserInfoDic.erase(userId);
    airoomuserinfo.erase(userId);
    createcomdic.erase(userId);
    waiting_.erase(userId);
    if (auto loading = Take(aipreloadDic, userId))
        loading->ClearLoad();
    // Whoever never got an avatar goes silently: CreateAi wasn't sent for them, so LevelAi isn't
    // either.
    if (!aiDic.contains(userId))
        return;
    if (auto ai = Take(aiDic, userId)) {
        // They are out of aiDic by now, but the node must still exist here, as this lets go of
        // whom they carry.
        ai->ClearDestroyFront();
        Destroy(&ai->ThisNode());
    }
    TellCount();
    SendMessage(GameCustomEvent::LevelAi, userId);
}

void AiController::BuildAnew(const std::string& userId) {
    auto ai = GetAi(userId);
    auto* known = airoomuserinfo.Get(userId);
    if (!ai || !known)
        return;
    // Holds on to the record, which GoOut erases from the map. The present place is written into
    // it because SyncPush hands positions straight to a standing avatar and leaves the record as
    // it was; the new body would otherwise appear at an old place.
    auto user = *known;
    user->UserState.Make().Values[userId] = ai->GetSyncUserPosition().Serialize();
    GoOut(userId);
    CreateRoomUser(user, true);
    Build(userId); // now, or nobody would stand there for a moment
}

// Unlike GoOut, it sends neither LevelAi nor a new count. The maps are emptied before their
// contents are destroyed, so whoever asks during that finds nobody.
void AiController::ClearAll() {
    Log::Info("清除其他AI玩家");
    EndAiNumber();
    waiting_.clear();
    for (const auto& [id, ai] : std::exchange(aiDic, {}))
        if (ai)
            Destroy(&ai->ThisNode());
    for (const auto& [id, loading] : std::exchange(aipreloadDic, {}))
        loading->ClearLoad();
    aiUserInfoDic.clear();
    airoomuserinfo.clear();
    createcomdic.clear();
}

void AiController::TellCount() {
    SendMessage(GameCustomEvent::ChangeRoomRoleCount, int(aiDic.size()));
}

// -- What they do --------------------------------------------------------------------------------------------

void AiController::SyncPush(const Protos::SyncPush& push) {
    // Each key is tried in three ways: as the id of somebody standing, who moves; as the id of
    // somebody still to come, whose record keeps it for Place; and as a shared thing, which goes
    // to the record of whoever WhoIsAt names. What fits none of these is dropped.
    if (!push.UserState)
        return;
    for (const auto& [key, value] : push.UserState->Values)
        if (auto ai = Standing(key)) {
            if (auto place = ReadPlace(value))
                ai->AddSyncState(*place);
        } else if (auto* coming = airoomuserinfo.Get(key)) {
            (*coming)->UserState.Make().Values[key] = value;
        } else if (auto* user = airoomuserinfo.Get(SharedKeys::WhoIsAt(key, value))) {
            (*user)->UserState.Make().Values[key] = value;
        }
}

// Ask before CreateRoomUser stores the new record, or it is compared with itself. A lasting key
// that was known and is now gone means they left: with A lasting and B not, going from {A, B} to
// {A} is a stay, to {B} is not. If either state is missing, they count as having stayed.
bool AiController::HasStayed(const Protos::RoomUserInfo& user) const {
    auto* known = airoomuserinfo.Get(user.UserInfo->UserId);
    if (!known || !(*known)->UserState || !user.UserState)
        return true;
    return std::ranges::all_of((*known)->UserState->Values, [&](const auto& shared) {
        const auto& [key, value] = shared;
        return user.UserState->Values.contains(key) ||
               SharedKeys::WhoIsAt(key, value, Lasting::Yes).empty();
    });
}

std::string AiController::StateOf(const std::string& userId, const std::string& key) const {
    auto* known = airoomuserinfo.Get(userId);
    auto ext = Protos::UserInfoExt::Parse(known ? std::string((*known)->UserInfo->Ext) : "");
    const std::string* value = ext ? ext->Values.Get(key) : nullptr;
    return value ? *value : "";
}

// The news must be gathered before the merge, after which nothing would differ. With {a:1, b:2}
// known, a push of {a:1, b:3} returns {b:3}, while {a:1} alone returns {a:1}. For an unknown user
// or unreadable data the push comes back whole and nothing is stored.
std::string AiController::SetUserPush(const Protos::UserInfo& userInfo) {
    auto* known = airoomuserinfo.Get(userInfo.UserId);
    auto ext = Protos::UserInfoExt::Parse(known ? std::string((*known)->UserInfo->Ext) : "");
    auto pushed = Protos::UserInfoExt::Parse(userInfo.Ext);
    if (!known || !ext || !pushed)
        return userInfo.Ext;
    Protos::UserInfoExt news;
    for (const auto& [key, value] : pushed->Values)
        if (const std::string* before = ext->Values.Get(key);
            !before || *before != value || pushed->Values.size() == 1)
            news.Values[key] = value;
    if (ext->MergeFrom(userInfo.Ext))
        (*known)->UserInfo->Ext = ext->Serialize();
    return news.Serialize();
}

void AiController::SyncPush(const std::string& text) {
    // Splits at the last colon, so "uid:7:wave" is "uid:7" doing "wave". Text without a colon is
    // ignored.
    auto colon = text.rfind(':'); // robots' ids have one, too
    if (colon != std::string::npos)
        if (auto ai = GetAi(text.substr(0, colon)))
            ai->Do(text.substr(colon + 1));
}

Ref<Ai> AiController::GetAi(const std::string& userId) {
    if (IsWaiting(userId) && !isComing_) {
        // Tells PerFrame to build nobody else in this frame, as this one has used its time.
        builtIn_ = Clock::FrameCount();
        Build(userId);
    }
    return Standing(userId);
}
// Only looks, while GetAi may build. SyncPush and Places use it so that a mere position doesn't
// pull people out of the queue.
Ref<Ai> AiController::Standing(const std::string& userId) const {
    auto ai = aiDic.Get(userId);
    return ai ? *ai : nullptr;
}
std::vector<Vector3> AiController::Places() const {
    std::vector<Vector3> places;
    for (const auto& [userId, user] : airoomuserinfo)
        if (auto ai = Standing(userId)) {
            // People under the user's own node move along with the user and are left out. Whoever
            // has no avatar yet counts at their last told place, or not at all if there is none.
            if (!OwnPlayer() || !ai->ThisNode().IsUnder(OwnPlayer()->ThisNode()))
                places.push_back(ai->ThisNode().Position());
        } else if (auto place = ToldPlace(*user)) {
            places.push_back({place->X, place->Y, place->Z});
        }
    return places;
}
Shared<AIUserInfo> AiController::GetAIUserInfo(const std::string& userId) const {
    auto info = aiUserInfoDic.Get(userId);
    return info ? *info : nullptr;
}

// Set it before they are built, as Add runs it once and forgets it. A second one for the same id
// replaces the first, and GoOut drops it.
void AiController::SetAiCreateCom(const std::string& userId, const Callback<>& callback) {
    createcomdic[userId] = callback;
}
void AiController::AiCreateCom(const std::string& userId) { Take(createcomdic, userId)(); }

void AiController::AiPlayAni(const std::string& clipName,
                             const Callback<Shared<engine::Clip>>& callback) {
    auto came = [=](const Shared<engine::Clip>& clip) {
        // A clip that can't be had ends here: the callback isn't called.
        if (clip)
            callback(clip);
    };
    FetchClip(clipName, {this, came});
}

// -- Who is drawn --------------------------------------------------------------------------------------------

void AiController::StartAiNumber() {
    // Ends a loop that may still run, so that there is never more than one.
    EndAiNumber();
    looking_ = StartRoutine(IELook());
}
void AiController::EndAiNumber() { StopRoutine(looking_); }

Routine AiController::IELook() {
    // Read once, so a changed setting counts from the next StartAiNumber on.
    const int most = CustomUtils::GetESettingHuman();
    while (true) {
        co_await RealSeconds(0.2f);
        Look(most);
    }
}

void AiController::Look(int most) {
    auto camera = CameraController::GetInstance()->GetCamera();
    auto player = OwnPlayer();
    // People out of sight come last, but may be drawn, too: they may be in sight a moment later.
    std::vector<std::pair<std::pair<bool, float>, Ref<Ai>>> seen;
    for (const auto& [id, ai] : aiDic) {
        // Those without a finished avatar take none of the places.
        if (!ai || !ai->IsRunning() || ai->InLoading())
            continue;
        Vector3 position = ai->ThisNode().Position();
        bool isAside = !ConstantUtils::IsInView(position + Vector3{0, 1.4f, 0}, camera);
        float distance = camera ? (camera->ThisNode().Position() - position).Length() : 0;
        seen.push_back({{isAside, distance}, ai});
        if (!player)
            continue;
        if (CommonTool::CheckSector(position, player->ThisNode().Position(),
                                    ai->ThisNode().Forward(), 4, 80))
            ai->StartLookTarget(player);
        else
            ai->EndLookToTarget();
    }
    // Pairs compare the flag first, then the distance. With room for two, people in view at 9 and
    // 3 and one aside at 1 sort as 3, 9, 1, and the one aside is left out although nearest.
    std::ranges::sort(seen, {}, [](const auto& one) { return one.first; });
    for (std::size_t i = 0; i < seen.size(); ++i)
        seen[i].second->LeaveOut(int(i) >= most);
}

void AiController::CameraNearOthers(Vector3 camera, std::optional<Vector3> watched,
                                    const Ref<Node>& followed) {
    for (const auto& [id, ai] : aiDic) {
        if (!ai)
            continue;
        const Node& person = ai->ThisNode();
        // For somebody aboard, HideFrom gets a point just above their own position instead of the
        // watched one. Without a watched point nothing is replaced.
        const bool isAboard = watched && followed && person.IsUnder(*followed);
        ai->HideFrom(camera, isAboard ? person.Position() + Vector3::Up : watched);
    }
}

void AiController::PhotoHideOther(const Any& hide) {
    const bool hides = hide.As<bool>();
    // Without a change, it would show people whom a game hides.
    if (std::exchange(ishide, hides) != hides)
        ShowOthers();
}

void AiController::HideAgain() {
    // Does nothing while nobody is hidden, since ShowOthers would then switch on everybody, also
    // those a game hides.
    if (ishide)
        ShowOthers();
}

// Whoever hugs or carries the user stays visible.
void AiController::ShowOthers() {
    auto together = DoubleInteraction::GetInstance();
    for (const auto& [id, ai] : aiDic)
        if (ai)
            ai->ThisNode().SetActive(!ishide || together->IsWith(ai));
}
