#include "games/spacewolf/SKGhostCtr.h"

#include "config/account/MainAccountData.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "room/SharedKeys.h"
#include "server/commands/Sharing.h"
#include "ui/dialogs/UniversalHnit.h"

#include <array>

DESCRIBE(SKGhostCtr, CSingletion<SKGhostCtr>)

static constexpr const char* Key = "SKGhost";

SKGhostCtr::SKGhostCtr() { Watcher::On(SKmessages::SKRESETDATA, {this, &SKGhostCtr::Reset}); }

void SKGhostCtr::Register() {
    SharedKeys::HearText(
        Key, [](const std::string& text, const SharedBy&) { Instance()->GhostSync(text); });
}

// -- The user's own ---------------------------------------------------------------------------------------------------

void SKGhostCtr::CreateGhost() {
    auto avatar = OwnPlayer();
    if (!avatar)
        return;
    if (!selfghost && (selfghost = LRSGhosts::MakeOwn()))
        Toast("你睡着了，还可以四处飘着看");
    if (!selfghost)
        return;
    Node& ghost = selfghost->ThisNode();
    ghost.SetPosition(avatar->ThisNode().Position());
    CameraController::GetInstance()->SetCharactor(&ghost);
}

void SKGhostCtr::StartPushPosi() {
    auto user = SKUserCtr::Instance()->selfUser;
    if (!user || !user->IsDead())
        return;
    // None after a lost link, or when the round begins before the vote's result has shown.
    if (!selfghost)
        CreateGhost();
    readygameTimer.Repeat(0.15f, {this, &SKGhostCtr::looppush});
}

void SKGhostCtr::StopPush() { readygameTimer.Close(); }

void SKGhostCtr::OncePush(const Ref<Node>& target) {
    if (selfghost && target)
        selfghost->ThisNode().SetPosition(target->Position());
    looppush();
}

void SKGhostCtr::looppush() {
    if (!selfghost)
        return;
    const Vector3 place = selfghost->ThisNode().Position();
    Sharing::PushText(
        Key,
        engine::Join(std::vector{OwnId(), ToText(place.x), ToText(place.y), ToText(place.z)}, ":"));
}

// -- The others' ------------------------------------------------------------------------------------------------------

void SKGhostCtr::CreateRobotGhost(const std::string& user_id, Vector3 place) {
    ghostDic.Show(user_id, place);
}

void SKGhostCtr::GhostSync(const std::string& values) {
    // Ids of bots have a colon, too, so the last three parts are the numbers.
    std::string user_id = values;
    std::array<float, 3> place{};
    for (int i = 2; i >= 0; --i) {
        const std::size_t colon = user_id.rfind(':');
        const auto number = colon == std::string::npos
                                ? std::nullopt
                                : engine::ParseNumber(user_id.substr(colon + 1));
        if (!number || !(std::abs(*number) < 1e4))
            return Log::Warning("a damaged ghost: " + values);
        place[std::size_t(i)] = float(*number);
        user_id.erase(colon);
    }
    // A message of the last game may still be on its way.
    auto user = SKUserCtr::Instance()->GetData(user_id);
    if (user && user->IsDead() && !user->isself)
        ghostDic.MoveTo(user_id, {place[0], place[1], place[2]});
}

// -- The end ----------------------------------------------------------------------------------------------------------

void SKGhostCtr::Reset(const SKReset& reset) {
    readygameTimer.Close();
    if (reset.why == SKReset::LostLink)
        return;
    ghostDic.Clear();
    if (selfghost)
        LRSGhosts::EndOwn(selfghost);
}
