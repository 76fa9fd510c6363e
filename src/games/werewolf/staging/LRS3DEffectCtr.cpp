/*
 * Stages the game's people, eyes and views: callers ask for a scene, and it moves avatars, places
 * effects and sends overlay messages. Each change of an avatar's state goes through Switch, which
 * drops the step that person still had waiting, and Then queues the one to follow. Overlays are
 * chained by Afterwards: the next link starts when an overlay reports its end, or after four
 * seconds. The ids in talker_ and prey_ don't depend on an avatar, so OnAvatar can put a new body
 * into the right pose. Reset empties these and drops what still waits.
 */
#include "games/werewolf/staging/LRS3DEffectCtr.h"

#include "assets/bundles/ResourcesMgr.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/face/ExpressionManager.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSVoteCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRSCameraCtr.h"
#include "games/werewolf/staging/LRSEffectCtr.h"
#include "games/werewolf/staging/LRSGhostCtr.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/others/AvatarOf.h"

DESCRIBE(LRS3DEffectCtr, CSingletion<LRS3DEffectCtr>)

using brask::assetmanager::ResourcesMgr;

LRS3DEffectCtr::LRS3DEffectCtr() {
    Watcher::On(LRSmessages::LRSRESETDATA, {this, &LRS3DEffectCtr::Reset});
    Watcher::On(MessageTypes::AiCreatSure, {this, &LRS3DEffectCtr::OnAvatar});
    PlayerChoice::Instance()->changed.Add({this, [this] {
                                               if (PlayerChoice::Instance()->Chosen().empty())
                                                   HidePlayerEffectGuangHuan();
                                           }});
}

void LRS3DEffectCtr::Reset(bool) {
    IsSelfDead = false;
    for (const std::string& userid : std::exchange(fallen_, {}))
        if (auto avatar = AvatarOf(userid))
            ExpressionManager::Instance()->Blink(&avatar->ThisNode());
    talker_.clear();
    prey_.clear();
    for (auto& [userid, next] : next_)
        next.Kill();
    next_.clear();
    // Forget drops what waits without calling it, so no ghost or overlay of the old game follows
    // into the next.
    eyes_.Forget();
    blood_.Forget();

    ring_.Close();
    claw_.Close();
    // Emptied before ClearWolfEffect, which then only removes the claw marks and makes nobody sit.
    hurt_.clear();
    ClearWolfEffect();
    Destroy(std::exchange(wolfsureobj, nullptr));
    Destroy(std::exchange(yuyanjiaeffect, nullptr));
}

// -- People ----------------------------------------------------------------------------------------------------------

static constexpr const char *Sits = "wolf_sit", *Lies = "wolf_lie", *Falls = "wolf_sittolie",
                            *Hurts = "wolf_sit_hurt", *StandsUp = "wolf_sittostand",
                            *Stands = "wolf_idle";

static Ref<RoleBase> FindAvatar(const std::string& userid) {
    auto avatar = AvatarOf(userid);
    if (!avatar)
        Log::Warning("ai  not   exist!");
    return avatar;
}

// Gives null for an empty id, for the fallen and for people without an avatar, and then leaves
// next_ as it was. Callers use the result to decide whether a following step makes sense.
Ref<RoleBase> LRS3DEffectCtr::Switch(const std::string& userid, const char* state, Change change) {
    auto avatar = userid.empty() || fallen_.contains(userid) ? nullptr : FindAvatar(userid);
    if (!avatar)
        return nullptr;
    next_[userid].Kill();
    avatar->SwitchState(state, change == Change::Softly ? RoleBase::Softly : 0);
    return avatar;
}

// Replaces the handle in next_ without killing the old step, so it has to come after a Switch for
// the same person, which does that.
void LRS3DEffectCtr::Then(const std::string& userid, float seconds,
                          const std::function<void()>& next) {
    next_[userid] = engine::CallLater(Ref<Object>(this), seconds, {this, next}).SetRealTime();
}

// The talker is noted even if no avatar is there yet, for OnAvatar to repeat the call. An end that
// is told of somebody else leaves the present talker noted.
void LRS3DEffectCtr::TalkPlayAni(const std::string& userid, bool isplay) {
    if (isplay)
        talker_ = userid;
    else if (talker_ == userid)
        talker_.clear();
    auto avatar = Switch(userid, isplay ? StandsUp : Sits, Change::Softly);
    // The standing pose follows when the clip for standing up is over: with a clip of 1.2 seconds,
    // 1.2 seconds later. A missing avatar or a length of 0 queues nothing.
    if (float length = avatar && isplay ? avatar->GetAnimationClipLength(StandsUp) : 0; length > 0)
        Then(userid, length, [=, this] { Switch(userid, Stands, Change::AtOnce); });
}

// An avatar may come after its person, and anew when they change clothes: it takes up what they were at.
void LRS3DEffectCtr::OnAvatar(const Ref<Ai>& ai) {
    // For somebody who is both, the prey's pose comes second and wins. Switch still turns away the
    // fallen, so a new body doesn't get up for them here.
    if (talker_ == ai->AiUserId)
        TalkPlayAni(talker_, true);
    if (prey_ == ai->AiUserId)
        ShowPrey(prey_);
}

// Never gives null: without a bone from the controller or a node of that name it falls back to the
// avatar's own node, so callers may use the result unchecked.
static Ref<Node> FindBone(const RoleBase& avatar, const char* name) {
    auto body = avatar.ThisNode().GetBelow<VantaClient::CustomRoleController>(Inactive::Include);
    auto bone = body ? body->GetBonePos(name) : nullptr;
    if (!bone)
        bone = avatar.ThisNode().FindDeep(name);
    return bone ? bone : Ref<Node>(&avatar.ThisNode());
}

// Who has fallen stays there, whatever else is told of them: their last words come from the ghost.
void LRS3DEffectCtr::PlayDead(const std::string& userid, bool isreconnect) {
    const bool isSelf = userid == OwnId();
    if (isSelf && IsSelfDead)
        return;
    // Switch refuses whoever is in fallen_, so the id is taken out for this one move and put back
    // right after. It goes back even without an avatar, which keeps later moves off that person.
    fallen_.erase(userid); // a new body has to fall, too
    auto avatar = Switch(userid, isreconnect ? Lies : Falls, Change::AtOnce);
    fallen_.insert(userid);
    if (!avatar)
        return;
    ExpressionManager::Instance()->CloseEyes(&avatar->ThisNode());
    // Set only when an avatar was there, so a call that came too early for the user can be
    // repeated and isn't stopped by the test at the top.
    IsSelfDead = IsSelfDead || isSelf;
    // After a reconnect the user gets their ghost at once, without camera move or blood. Others
    // who lie there already still wait the three seconds below.
    if (isreconnect && isSelf)
        return RaiseGhost(userid, true);
    if (isSelf)
        LRSCameraCtr::Instance()->ToDead(FindBone(*avatar, "Head"));
    constexpr float T = 3;
    // Later calls of Switch can't cancel this step, as they turn the fallen away before they reach
    // next_. The user sees the blood overlay first and the ghost rises after it; for others it
    // rises straight away.
    Then(userid, T, [=, this] {
        Callback<> rise{this, [=, this] { RaiseGhost(userid, false); }};
        if (isSelf)
            PlayBiaoXue(rise);
        else
            rise();
    });
}

// Somebody else's ghost starts at the pelvis of the body, so there is none if their avatar has
// gone in the meantime. The reconnect flag counts only for the user's own.
void LRS3DEffectCtr::RaiseGhost(const std::string& userid, bool isreconnect) {
    if (userid == OwnId())
        LRSGhostCtr::Instance()->CreateGhost(isreconnect);
    else if (auto avatar = FindAvatar(userid))
        LRSGhostCtr::Instance()->CreateRobotGhost(userid, FindBone(*avatar, "Pelvis")->Position());
}

// -- Where one looks -------------------------------------------------------------------------------------------------

static bool IsAtTable() { return bool(LRSDataCtr::Instance()->selfUser); }

void LRS3DEffectCtr::StartCominGame() {
    if (IsAtTable())
        LRSCameraCtr::Instance()->StartCominGame();
}

void LRS3DEffectCtr::ToSelfMoveView(bool openfristcamera) {
    if (IsSelfDead || !IsAtTable())
        return;
    if (openfristcamera)
        LRSCameraCtr::Instance()->ToFristCamera();
    else
        LRSCameraCtr::Instance()->ClearFirstCamera();
}

void LRS3DEffectCtr::ThirdCameraSelf() { LRSCameraCtr::Instance()->ToPlayer(); }

void LRS3DEffectCtr::ThirdCameraOther(const std::string& userid) {
    if (IsSelfDead || !IsAtTable())
        return;
    // Somebody without an avatar is still looked at, by way of the seat's position.
    Ref<Node> target;
    if (auto avatar = FindAvatar(userid))
        target = &avatar->ThisNode();
    else if (auto chair =
                 LRSChairCtr::Instance()->GetChairById(LRSDataCtr::Instance()->SeatOf(userid)))
        target = chair->SitPos;
    if (!target)
        return;
    auto camera = LRSCameraCtr::Instance();
    if (!LRSEventCtr::Instance()->IsNight())
        return camera->TargetCameraMove(target, 1);
    // Has to come before SetFirstToTarget, which does nothing until the view through one's own
    // eyes is running. If it runs already, this call changes nothing.
    camera->ToFristCamera();
    camera->SetFirstToTarget(target);
}

// -- Night and day ---------------------------------------------------------------------------------------------------

Callback<> LRS3DEffectCtr::Afterwards::Expect(const Ref<Object>& owner, const Callback<>& then) {
    constexpr float most = 4; // seconds, longer than any overlay
    // Finishes what the last overlay left open before the new one is taken. It is a loop because a
    // continuation may call Expect itself and leave another: each is run in turn until none is
    // left.
    while (then_)
        Come();
    // Ties the callback to this overlay. If overlay 1 reports its end after overlay 2 was
    // announced, 1 is compared with 2 and nothing happens, so it can't set off the continuation of
    // overlay 2 too early.
    int number = ++number_;
    then_ = then;
    Callback<> come{&*owner, [this, number] {
                        if (number == number_)
                            Come();
                    }};
    // The timer stands in for an overlay that never reports back. Without a continuation there is
    // nothing to wait for.
    if (then)
        late_.Start(most, come);
    return come;
}
void LRS3DEffectCtr::Afterwards::Come() {
    late_.Close();
    // Emptied before the call, because the continuation often starts the next overlay and stores
    // its own then_. Clearing it afterwards would lose that one and break the chain.
    std::exchange(then_, {})();
}
void LRS3DEffectCtr::Afterwards::Forget() {
    late_.Close();
    then_ = {};
}

void LRS3DEffectCtr::PlayZhenYan(ZhenYanType iszhenyan, const Callback<>& action) {
    // Expect goes before Dispatch: it may run an older continuation that sends overlays of its
    // own, and those have to be out before this one, or the older would replace the newer.
    auto come = eyes_.Expect(Ref<Object>(this), action);
    Watcher::Dispatch(LRSmessages::LRSplayspineani, iszhenyan, come);
}
void LRS3DEffectCtr::PlayBiaoXue(const Callback<>& action) {
    auto come = blood_.Expect(Ref<Object>(this), action);
    Watcher::Dispatch(LRSmessages::LRSplaybiaoxueani, come);
}

void LRS3DEffectCtr::ShowHouQi(bool isshow) { LRSEffectCtr::Instance()->SetShowVolume(isshow); }

void LRS3DEffectCtr::SetAwake(bool isawake) {
    // Otherwise a chain begun earlier, such as the one in FallAsleep, would go on and send its
    // next overlay over the state set here.
    eyes_.Forget();
    ShowHouQi(!isawake);
    if (isawake)
        Watcher::Dispatch(LRSmessages::LRShidespineani);
    else
        PlayZhenYan(ZhenYanType::BiYan_Xiao_loop);
}

void LRS3DEffectCtr::FallAsleep() {
    ShowHouQi(true);
    PlayZhenYan(ZhenYanType::BiYan_Xiao,
                {this, [this] { PlayZhenYan(ZhenYanType::BiYan_Xiao_loop); }});
}

static bool IsSelf(eLRSIdentity identity) { return LRSDataCtr::Instance()->IsSelf(identity); }
// Those who get a turn of their own through GodStartOpera. Wolves aren't among them: their eyes
// are dealt with in EyEDayNight and WolfOperaCom.
static bool WakesAtNight() {
    return IsSelf(eLRSIdentity::Witch_nvwu) || IsSelf(eLRSIdentity::Prophet_yuyanjia);
}

void LRS3DEffectCtr::EyEDayNight() {
    // The roles part only when the first overlay is over: wolves go on to ZhenYan_Da, the others
    // to FallAsleep. The view moves then too, except for the dead and those who only watch.
    PlayZhenYan(ZhenYanType::BiYan_Da, {this, [this] {
                                            if (IsSelf(eLRSIdentity::Wolf))
                                                PlayZhenYan(ZhenYanType::ZhenYan_Da);
                                            else
                                                FallAsleep();
                                            ToSelfMoveView(true);
                                        }});
}

// At the end of the night all sit, also the wolves' prey, whom the witch saw lying: the day tells who went out.
void LRS3DEffectCtr::SitUp() {
    // Cleared first, so that an avatar that comes later isn't laid down again. The fallen keep
    // lying, since Switch passes them over.
    prey_.clear();
    for (const auto& [userid, user] : LRSDataCtr::Instance()->userDic)
        Switch(userid, Sits, Change::AtOnce);
}

void LRS3DEffectCtr::EyeDayLight(const Callback<>& action) {
    if (!WakesAtNight()) {
        ShowHouQi(false);
        return PlayZhenYan(ZhenYanType::ZhenYan_Xiao, action);
    }
    // Witch and seer get two overlays, and people sit up between them. The action is handed to the
    // second, so it runs once, at the very end.
    PlayZhenYan(ZhenYanType::BiYan_Da, {this, [this, action] {
                                            SitUp();
                                            ShowHouQi(false);
                                            PlayZhenYan(ZhenYanType::ZhenYan_Da, action);
                                        }});
}

void LRS3DEffectCtr::WakeAtOnce() {
    SitUp();
    SetAwake(true);
}

void LRS3DEffectCtr::WolfOperaCom() {
    PlayZhenYan(ZhenYanType::BiYan_Da,
                {this, [this] {
                     // Read when the overlay is over, not at the call, and emptied with it, so the
                     // same prey isn't seated again by a later round.
                     std::string prey = std::exchange(LRSVoteCtr::Instance()->wolfkilluserid, "");
                     if (!prey.empty())
                         Switch(prey, Sits, Change::AtOnce);
                     FallAsleep();
                 }});
}

void LRS3DEffectCtr::GodStartOpera(const std::string& targetid) {
    if (!WakesAtNight())
        return;
    // The target is copied into the callback, which runs after this call has returned. An empty
    // one makes nobody lie down.
    PlayZhenYan(ZhenYanType::BiYan_Da, {this, [this, targetid] {
                                            ShowHouQi(false);
                                            if (IsSelf(eLRSIdentity::Witch_nvwu))
                                                ShowPrey(targetid);
                                            PlayZhenYan(ZhenYanType::ZhenYan_Da);
                                        }});
}

void LRS3DEffectCtr::ShowPrey(const std::string& userid) {
    // Noted before the avatar is looked for. SitUp, NvEasterAni and Reset empty it again.
    prey_ = userid;
    // Without an avatar, OnAvatar does it later.
    if (userid == OwnId() || AiController::GetInstance()->GetAi(userid))
        Switch(userid, Lies, Change::AtOnce);
}

// -- What wolves do --------------------------------------------------------------------------------------------------

static void PlaceAt(const Ref<Node>& effect, const RoleBase& avatar) {
    const Node& at = avatar.ThisNode();
    // The user sees it from behind their eyes, so it has to be ahead.
    const bool isSelf = OwnPlayer() == &avatar;
    effect->SetPosition(at.Position() + at.Forward() * (isSelf ? 2.f : 0.f));
    effect->SetRotation(at.Rotation());
}
static Ref<Node> ClawMarks() {
    return ResourcesMgr::LoadAndInst("Effect/LRS/4.27langzhua_texiao_loop");
}

void LRS3DEffectCtr::PlayWolf(const std::string& userid) {
    auto avatar = FindAvatar(userid);
    if (!avatar)
        return;
    auto user = LRSDataCtr::Instance()->GetData(userid);
    // Only the move depends on who it is: the user and known wolves don't flinch, but get the claw
    // marks like anybody else. Somebody without data counts as no wolf.
    if (userid != OwnId() && !(user && user->identity == eLRSIdentity::Wolf)) {
        Switch(userid, Hurts, Change::Softly);
        hurt_.insert(userid);
    }
    if (auto marks = ClawMarks()) {
        PlaceAt(marks, *avatar);
        // Marks add up: three votes for one person leave three here, until ClearWolfEffect.
        wolfeffect.push_back(marks);
    }
}

void LRS3DEffectCtr::PlayWolfAni(const std::string&) {
    // Only the user's own avatar strikes; the target isn't needed.
    Switch(OwnId(), "wolf_kill", Change::AtOnce);
}

void LRS3DEffectCtr::PlayWolfSure(const std::string& userid) {
    auto avatar = Switch(userid, Falls, userid == OwnId() ? Change::AtOnce : Change::Softly);
    if (!avatar)
        return;
    // One object serves for repeated calls and is only moved. The timer below sets it to null as
    // it destroys it, so a later call loads a new one.
    if (!wolfsureobj)
        wolfsureobj = ClawMarks();
    if (wolfsureobj)
        PlaceAt(wolfsureobj, *avatar);
    claw_.Start(2, {this, [this] { Destroy(std::exchange(wolfsureobj, nullptr)); }});
}

void LRS3DEffectCtr::PlayWolfHurtDone(const std::string& userid) {
    Switch(userid, Sits, Change::Softly);
}

// Also ends the moves of those who were hurt: a vote may be taken back, or its result lost with the link.
void LRS3DEffectCtr::ClearWolfEffect() {
    for (const auto& marks : std::exchange(wolfeffect, {}))
        Destroy(marks);
    // Seats only those whose clip is still the hurt one. Whoever has since stood up to talk or
    // fallen keeps that pose.
    for (const std::string& userid : std::exchange(hurt_, {}))
        if (auto ai = AiController::GetInstance()->GetAi(userid); ai && ai->curClipname == Hurts)
            PlayWolfHurtDone(userid);
}

// -- What witch and seer do ------------------------------------------------------------------------------------------

void LRS3DEffectCtr::PlayYuYanJia(const std::string& userid) {
    auto avatar = FindAvatar(userid);
    if (!avatar)
        return;
    if (!yuyanjiaeffect)
        yuyanjiaeffect = ResourcesMgr::LoadAndInst("Effect/LRS/4.27yuyan_guanghuan");
    if (!yuyanjiaeffect)
        return;
    yuyanjiaeffect->SetActive(true);
    yuyanjiaeffect->SetPosition(avatar->ThisNode().Position());
    // The ring is hidden, not destroyed, so the next look of the seer reuses it.
    ring_.Start(3, {this, [this] {
                        if (yuyanjiaeffect)
                            yuyanjiaeffect->SetActive(false);
                    }});
}

static constexpr float Gesture = 2; // seconds

void LRS3DEffectCtr::YuYanJiaPlayAni() {
    // A fallen user has no gesture and so no return to the seat. If another move comes within the
    // two seconds, its Switch cancels the return.
    if (Switch(OwnId(), "wolf_predict_hand", Change::AtOnce))
        Then(OwnId(), Gesture, [this] { Switch(OwnId(), Sits, Change::AtOnce); });
}
void LRS3DEffectCtr::NvPlayAni(bool isduyao) {
    if (Switch(OwnId(), isduyao ? "wolf_witch_kill" : "wolf_witch_help", Change::AtOnce))
        Then(OwnId(), Gesture, [this] { Switch(OwnId(), Sits, Change::AtOnce); });
}
void LRS3DEffectCtr::NvEasterAni(const std::string& userid) {
    // Without this, a new avatar of the saved person would be laid down again by OnAvatar.
    prey_.clear();
    Switch(userid, "wolf_lietosit", Change::AtOnce);
}
void LRS3DEffectCtr::NvDuTargetAni(const std::string& userid) {
    // Doesn't enter the person in fallen_, so SitUp can still seat them; only PlayDead makes it
    // last.
    Switch(userid, Falls, Change::AtOnce);
}

// -- Who is chosen ---------------------------------------------------------------------------------------------------

void LRS3DEffectCtr::PlayerEffectGuangHuan(const std::string& userid) {
    auto avatar = FindAvatar(userid);
    if (!avatar)
        return;
    // Loaded at first use and kept: choosing somebody else moves the same ring.
    if (!guanghuangeffect)
        guanghuangeffect = ResourcesMgr::LoadAndInst("Effect/LRS/4.22guanghuan");
    if (!guanghuangeffect)
        return;
    guanghuangeffect->SetActive(true);
    guanghuangeffect->SetPosition(avatar->ThisNode().Position() + Vector3::Up * 0.06f);
}
void LRS3DEffectCtr::HidePlayerEffectGuangHuan() {
    if (guanghuangeffect)
        guanghuangeffect->SetActive(false);
}
