/*
 * Handles two kinds of ghosts: the user's own, whose place is sent to the others, and those of the
 * others, placed by the texts that come in under the shared key. LRSGhosts holds and moves them,
 * while the code here checks the user records before a ghost is pushed or follows a message. The
 * own ghost has to exist before its place can be sent, so StartPushPosi makes it where it is
 * lacking.
 */
#include "games/spacewolf/SKGhostCtr.h"

#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "player/PlayerController.h"
#include "room/SharedKeys.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(SKGhostCtr, CSingletion<SKGhostCtr>)

static constexpr const char* Key = "SKGhost";

SKGhostCtr::SKGhostCtr() : ghosts_(Key, LRSGhosts::Shares::Height) {
    Watcher::On(SKmessages::SKRESETDATA, {this, &SKGhostCtr::Reset});
}

void SKGhostCtr::Register() {
    SharedKeys::HearText(
        Key, [](const std::string& text, const SharedBy&) { Instance()->GhostSync(text); });
}

// -- The user's own ---------------------------------------------------------------------------------------------------

void SKGhostCtr::CreateGhost() {
    auto avatar = OwnPlayer();
    // Asked before MakeOwn, since afterwards there is a ghost in any case and the hint would come
    // up on each call.
    const bool isNew = !ghosts_.Own();
    if (avatar && ghosts_.MakeOwn(avatar->ThisNode().Position()) && isNew)
        Toast("你睡着了，还可以四处飘着看");
}

void SKGhostCtr::StartPushPosi() {
    auto user = SKUserCtr::Instance()->selfUser;
    if (!user || !user->IsDead())
        return;
    // None after a lost link, or when the round begins before the vote's result has shown.
    if (!ghosts_.Own())
        CreateGhost();
    ghosts_.StartPush();
}

void SKGhostCtr::OncePush(const Ref<Node>& target) {
    // Without a target, or without a ghost, nothing is moved, but the push still goes out.
    if (auto ghost = target ? ghosts_.Own() : nullptr)
        ghost->SetPosition(target->Position());
    ghosts_.Push();
}

// -- The others' ------------------------------------------------------------------------------------------------------

void SKGhostCtr::CreateRobotGhost(const std::string& user_id, Vector3 place) {
    ghosts_.Show(user_id, place);
}

void SKGhostCtr::GhostSync(const std::string& values) {
    auto shared = ghosts_.Read(values);
    // A message of the last game may still be on its way.
    auto user = shared ? SKUserCtr::Instance()->GetData(shared->userId) : nullptr;
    if (user && user->IsDead() && !user->isself)
        ghosts_.MoveTo(user->UserId, shared->place);
}

// -- The end ----------------------------------------------------------------------------------------------------------

void SKGhostCtr::Reset(const SKReset& reset) {
    // A lost link only ends the sending and leaves the ghosts for the return; any other reason
    // clears them.
    reset.why == SKReset::LostLink ? ghosts_.StopPush() : ghosts_.Clear();
}
