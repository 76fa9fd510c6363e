/*
 * Takes dead players out of play: their avatars fall and lie, the user loses control and gets a
 * ghost, and Reset raises everybody again. Killed does all of this at once, while a vote splits it
 * into KilledByVote, which takes control away, and AfterKilledByVote, which shows the fall. Others
 * go through Fall, also when their avatar is built late or the link comes back. Whoever is laid
 * down is entered in lying_, and Reset relies on that to undo it.
 */
#include "games/spacewolf/SKKillAfterCtr.h"

#include "assets/bundles/ResourcesMgr.h"
#include "avatar/face/ExpressionManager.h"
#include "config/account/MainAccountData.h"
#include "engine/physics/Physics.h"
#include "games/spacewolf/SKAniCtr.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKCameraCtr.h"
#include "games/spacewolf/SKDeathsilhouette.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKGhostCtr.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/others/AvatarOf.h"
#include "room/PlayerSync.h"

DESCRIBE(SKDeathsilhouette, Behaviour)
DESCRIBE(SKKillAfterCtr, CSingletion<SKKillAfterCtr>)

using M = SKmessages;

SKKillAfterCtr::SKKillAfterCtr() { Watcher::On(M::SKRESETDATA, {this, &SKKillAfterCtr::Reset}); }

// -- The user ---------------------------------------------------------------------------------------------------------

void SKKillAfterCtr::LoseControl() {
    PlayerController::GetInstance()->LetGo();
    PlayerController::GetInstance()->EnableCharacterController(false);
    PlayerController::GetInstance()->IsContorl = false;
    // Reset gives control back only to who is entered here, so this has to go with the lines
    // above.
    lying_[OwnId()] = OwnPlayer();
}

// Who is put to sleep in the middle of a jump comes down first.
static void SettleOnGround() {
    // Leaves out people, or the ray could end on the user's own body or on somebody below.
    const int things = engine::Physics::RayLayers & ~engine::Layers::Mask({"player", "AIPlayer"});
    const Vector3 place = PlayerController::GetInstance()->GetRolePosition();
    // Starts 0.3 above the place, so a floor level with it is still hit, and reaches 4.7 below it.
    // Without a hit the place stays as it is.
    if (auto ground = engine::Physics::CastRay(place + Vector3::Up * 0.3f, Vector3::Down, 5, things,
                                               engine::Triggers::Skip))
        PlayerController::GetInstance()->SetRolePosition(ground->point);
}

// The last that the others hear of it, also those who come back later: from now on they see a ghost.
void SKKillAfterCtr::LieDown() {
    // The order counts: ground and pose must be settled before the one push that carries them, and
    // the regular pushes end only after it.
    SettleOnGround();
    SKAniCtr::Instance()->Killed(true);
    PlayerSync::Instance()->SyncPushOnce();
    PlayerSync::Instance()->StopPush();
}

void SKKillAfterCtr::Killed() {
    KilledByVote();
    LieDown();
    // After LieDown, because the ghost starts at the avatar's position and would otherwise hang
    // where the jump was broken off.
    SKGhostCtr::Instance()->CreateGhost();
}

void SKKillAfterCtr::KilledByVote() {
    SKTaskCtr::Instance()->Dead(); // puts down what they carry
    SKBaderCtr::Instance()->Dead();
    LoseControl();
    Watcher::Dispatch(M::SKhidealloperabtn);
}

void SKKillAfterCtr::AfterKilledByVote(const Shared<SKUser>& user) {
    if (!user)
        return Log::Info("skuser not exist");
    if (auto avatar = AvatarOf(user->UserId))
        SKCameraCtr::Instance()->TargetCameraMove(&avatar->ThisNode(), 0.5f);
    if (!user->isself)
        return Fall(user->UserId);
    // The second half of what KilledByVote began; control is already gone by now.
    LieDown();
    SKGhostCtr::Instance()->CreateGhost();
    SKGhostCtr::Instance()->OncePush();
}

void SKKillAfterCtr::GoToLobby() {
    auto user = SKUserCtr::Instance()->selfUser;
    if (!user)
        return Log::Warning("自身用户信息不存在!!!!");
    auto seat = SKReadyGameCtr::Instance()->GetChairs(user->Sit);
    if (!seat)
        return;
    // The living are seated themselves. For the dead the ghost goes to the seat and is sent once,
    // and the body follows without a push.
    if (!user->IsDead())
        return PlayerController::GetInstance()->SetRolePosition(seat);
    SKGhostCtr::Instance()->OncePush(seat);
    // The avatar itself, which nobody sees.
    PlayerController::GetInstance()->SetRolePosition(seat->Position());
}

// -- The others -------------------------------------------------------------------------------------------------------

// The last steps of who falls are still on their way: they end in them. What comes later, such as the place of a
// restarted client, doesn't move them.
void SKKillAfterCtr::Fall(const std::string& userid) {
    constexpr float late = 0.5f;
    auto ai = AiController::GetInstance()->GetAi(userid);
    if (!ai)
        return;
    // Entered at once and not after the delay, so that a Reset in between still gets them up.
    lying_[userid] = ai;
    // Set before the fall is played, while IsStopUpdata follows only after the delay: the pose is
    // fixed now, the place half a second later.
    ai->IsAnimatorStopUpdata = true;
    ai->SwitchState(SKAniCtr::Falls);
    ExpressionManager::Instance()->CloseEyes(&ai->ThisNode());
    falling_.After(late, [this, ai, userid] {
        // The avatar may have gone during the delay.
        if (!ai)
            return;
        ai->IsStopUpdata = true;
        // They fell before, and have come back into the room.
        if (const auto* bed = beds_.Get(userid))
            ai->PutTo(bed->first, bed->second);
        else
            beds_[userid] = {ai->ThisNode().Position(), ai->ThisNode().Angles().y};
    });
}

static void Show(const SKUser& user, bool isshow) {
    auto steps = SKEventCtr::Instance();
    // Who fell in round 2 is seen until the alarm of that round; in the meeting and from round 3
    // on only isshow brings them up.
    bool liesHere = !steps->IsMeeting() && int(user.DeadRound) == steps->GetRound();
    if (auto avatar = AvatarOf(user.UserId))
        avatar->ThisNode().SetActive(isshow || liesHere);
}

void SKKillAfterCtr::ShowDeadPlayer(bool isshow) {
    for (const auto& [userid, user] : SKUserCtr::Instance()->userDic)
        if (user->IsDead())
            Show(*user, isshow);
}

void SKKillAfterCtr::CreateAi(const std::string& userid) {
    auto user = SKUserCtr::Instance()->GetData(userid);
    if (!user || !user->IsDead())
        return;
    // Also for those who get hidden right after, since Fall enters them in lying_ and Reset then
    // shows them again.
    Fall(userid);
    Show(*user, false);
}

void SKKillAfterCtr::CreateDeathsilhouette(const List<std::string>& userIds) {
    for (const std::string& userid : userIds) {
        auto avatar = AvatarOf(userid);
        // One mark for each user: a second call leaves the first where it is.
        if (!avatar || sKDeathsilhouetteDic.contains(userid))
            continue;
        auto mark = brask::assetmanager::ResourcesMgr::LoadAndInst("scene/Skrxjy");
        if (!mark)
            continue;
        auto silhouette = sKDeathsilhouetteDic[userid] = mark->GetOrAdd<SKDeathsilhouette>();
        silhouette->SetPosition(avatar->ThisNode().Position() + Vector3::Up * 0.1f);
        mark->SetAngles({0, avatar->ThisNode().Angles().y, 0});
    }
}

// -- Back in the game, and out of it ----------------------------------------------------------------------------------

void SKKillAfterCtr::Reconnect() {
    // Those who fell earlier still have their beds, as a lost link doesn't clear these, and are
    // put back there.
    for (const auto& [userid, user] : SKUserCtr::Instance()->userDic)
        if (user->IsDead() && !user->isself)
            Fall(userid);
    ShowDeadPlayer(false);
    auto user = SKUserCtr::Instance()->selfUser;
    if (user && user->IsDead()) {
        // Unlike Killed, no last push goes out and nothing is settled on the ground: the fall is
        // not news, only the user's own client has to catch up.
        LoseControl();
        SKAniCtr::Instance()->Killed(false);
        PlayerSync::Instance()->StopPush();
        SKGhostCtr::Instance()->StartPushPosi();
    }
    // After StartPushPosi, because for a dead user GoToLobby moves the ghost, which must exist by
    // then.
    if (user && SKEventCtr::Instance()->IsMeeting())
        GoToLobby(); // after a restart of the client the avatar stands elsewhere
}

// All who lie there get up, not only those with records: these may be gone by now.
void SKKillAfterCtr::Reset(const SKReset& reset) {
    if (reset.why == SKReset::LostLink)
        return;
    // Before anything is raised: a fall still waiting would freeze an avatar that has just got up,
    // and leave a bed for the next game.
    falling_.Close();
    beds_.clear();
    for (const auto& [userid, mark] : std::exchange(sKDeathsilhouetteDic, {}))
        if (mark)
            Destroy(&mark->ThisNode());
    for (const auto& [userid, avatar] : std::exchange(lying_, {})) {
        if (!avatar)
            continue;
        avatar->ThisNode().SetActive(true);
        avatar->SwitchState("idle");
        ExpressionManager::Instance()->Blink(&avatar->ThisNode());
        // Others only need their updates back. Just the user's own avatar gets past this, to
        // regain what LoseControl took.
        if (auto ai = avatar.As<Ai>()) {
            ai->IsStopUpdata = ai->IsAnimatorStopUpdata = false;
            continue;
        }
        PlayerController::GetInstance()->EnableCharacterController(true);
        PlayerController::GetInstance()->IsContorl = true;
    }
}
