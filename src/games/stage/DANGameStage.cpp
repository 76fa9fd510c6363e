/*
 * Runs one stage of a match: loads its scene, seats the avatars, notes who is through and lines
 * everybody up at the end. Init comes first, then LoadStage, then GenerateStage, which builds the
 * scene that LoadStage has made; from there on the events named in Listen drive it. Avatars may
 * come late or be replaced, so areSeated_, done_ and hidden_ keep what Join needs to put a new one
 * into the right state. Clear takes the stage apart and destroys it.
 */
#include "games/stage/DANGameStage.h"

#include "assets/download/DownLoadController.h"
#include "components/framework/GObjRayCheckComponent.h"
#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "components/rules/TagComponent.h"
#include "components/rules/TriggerEventComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/scene/Frame.h"
#include "games/module/MoxScene.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/DANStageSettlementScene.h"
#include "games/stage/LoopMain.h"
#include "net/http/WebManager.h"
#include "npc/timeline/TimeLineManager.h"
#include "player/CameraController.h"
#include "player/Footing.h"
#include "player/Player.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerGameComponentManager.h"
#include "player/ShownFrom.h"
#include "player/actions/AniController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/playing/DANPlayer.h"
#include "player/playing/GamePlayerManager.h"
#include "proto/clients.pb.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/document/CustomScenesData.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

namespace Mox_HL {

DESCRIBE(DANGameStage, Object)

using DANGame::DANGameMain, DANGame::DANGameUserData;

constexpr const char* Film = "cutscenes"; // a line of the scene

// -- Its life ----------------------------------------------------------------------------------------------------------

Ref<DANGameStage> DANGameStage::GetStage(const Protos::EStageRoom& room) {
    auto kind = GameType(room.RoomType);
    // The class is looked up by name, so a kind of room needs one called Mox_HL.DANGameStage_ plus
    // its name in the enum. Without it the result is null, and the caller has to check for that.
    auto stage =
        engine::CreateNamed<DANGameStage>(Format("Mox_HL.DANGameStage_{0}", EnumName(kind)));
    if (!stage)
        Log::Error("there is no stage for rooms of the type " + ToText(int(kind)));
    return stage;
}

void DANGameStage::Init(const Protos::ZodEvadiInfo& egg, unsigned index) {
    // Stages count from 1 and the list from 0: index 3 reads StageRoom[2]. The index must lie
    // between 1 and the length of the list, as 0 would wrap around.
    stageroomdata = egg.StageRoom[index - 1];
    gamemain = DANGameMain::Instance();
    playermanager = Create<GamePlayerManager>();
    OnInit();
    OnRegEvent();
}

void DANGameStage::Clear() {
    // A second call returns here, so nothing is taken apart or destroyed twice.
    if (std::exchange(clear, true))
        return;
    OnDisRegEvent();
    EndFilm();
    if (auto settlement = DANStageSettlementScene::Instance())
        settlement->Clear();
    OnClear();
    playermanager->Clear();
    if (mscene)
        mscene->Clear();
    SendMessage(GameCustomEvent::CLOSE_DANGAME_VIEW);
    for (Ref<Object> part :
         {Ref<Object>(mscene), Ref<Object>(playermanager), Ref<Object>(stagenode)})
        Destroy(part);
    // Comes last, because the steps above still read this stage's members.
    Destroy(this);
}

void DANGameStage::Listen(bool on) {
    Hearing change(this, on);
    using S = DANGameStage;
    change(EventType::ChangeGameState, &S::OnChangeState);
    change(EventType::StageStart, &S::OnStageStart);
    change(EventType::StageCross, &S::OnStageCross);
    change(EventType::StageOut, &S::OnStageOut);
    change(EventType::StageOver, &S::OnStageOver);
    change(EventType::PlayerCrossStage, &S::OnPlayerCrossStage);
    change(EventType::PlayerOutStage, &S::OnPlayerOutStage);
    change(EventType::ChangeWatcher, &S::OnChangeWatcher);
    change(EventType::TriggerComponent, &S::OnTriggerComponent);
    change(EventType::TriggerEventComponent, &S::TriggerEventComponent);
    change(MessageTypes::AiCreatSure, &S::OnAvatar);
    // The timeline keeps its own list of listeners, apart from the events above, so the film's end
    // is added and removed by hand, with the same object and method both times.
    auto& lines = TimeLineManager::GetInstance()->OnLineEnd;
    on ? lines.Add({this, &S::OnLineEnd}) : lines.Remove({this, &S::OnLineEnd});
}

void DANGameStage::TriggerEventComponent(const Shared<TriggerEventComponentData>& data,
                                         const bool& isenter, const bool& loop) {
    OnTriggerEventComponent(*data, isenter, loop);
}

void DANGameStage::OnChangeState(const GameState& state, const Any&) {
    if (state == GameState::Start)
        OnGameStart();
    else if (state == GameState::Playing)
        OnStagePlaying();
}

// -- Loading -----------------------------------------------------------------------------------------------------------

void DANGameStage::LoadStage(const Callback<bool>& completion) {
    // Loading is a chain in which each step starts from the callback of the one before: the
    // scene's data, the stage's own elements, the scene itself, then the audio. A failure in the
    // first three tells completion false and ends the chain.
    auto came = [=, this](const Shared<CustomScenesData>& scene, const Shared<CustomSceneInfo>&) {
        TimeLineManager::GetInstance()->StartLoad(scene->scene_id, false, gamemain->m_roomdata());
        mscene = Create<MoxScene>(scene);
        LoadElements(completion);
    };
    RefreshSceneProxy::GetRoomSceneData(
        stageroomdata.RoomId,
        Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(this, came), {},
        Callback<Json>(this, [=](const Json&) { completion(false); }), Asking::Quiet);
}

void DANGameStage::LoadElements(const Callback<bool>& completion) {
    auto loaded = [=, this](bool isThere) {
        if (!isThere)
            return completion(false);
        OnLoadStage();
        LoadAudioClip(completion);
    };
    auto load = [=, this](bool isThere, const List<Shared<ElementData>>& own) {
        if (!isThere)
            return completion(false);
        mscene->SetCustomElementData(own);
        mscene->LoadScene({this, loaded});
    };
    OnCustomSceneElements({this, load});
}

// One can play without them.
void DANGameStage::LoadAudioClip(const Callback<bool>& completion) {
    // The result of the download is ignored; OnContinueLoad takes over completion either way.
    DownLoadController::GetInstance()->DownLoadMusicByList(
        {"party_win", "party_daoshu", "party_bgm"},
        {this, [=, this](bool) { OnContinueLoad(completion); }});
}

void DANGameStage::GenerateStage(const Callback<bool>& completion) {
    stagenode = Create<Node>("StageNode_" + std::string(EnumName(Kind())));
    // completion hears true only if the scene stands and Guarded reports that OnLoadGenerate went
    // through. When the scene doesn't stand, OnLoadGenerate isn't called at all.
    mscene->Generate(stagenode, {this, [=, this](bool stands) {
                                     completion(stands && engine::Guarded("building a stage", [&] {
                                                    OnLoadGenerate();
                                                }));
                                 }});
}

// -- Everybody takes their place ---------------------------------------------------------------------------------------

void DANGameStage::OnGameStart() {
    camera_.Hold();
    gamemain->ShowPeople(false);
    auto lines = TimeLineManager::GetInstance();
    // A scene without a film goes straight to the film's end, so the camera held above is given
    // back in both cases.
    lines->HasLine(Film) ? lines->StartLine(Film) : OnLineEnd(Film);
}

// The timeline reports the end of other lines too; only the film's may release the camera.
void DANGameStage::OnLineEnd(const std::string& line) {
    if (line == Film)
        camera_.GiveBack();
}
void DANGameStage::EndFilm() {
    if (auto lines = TimeLineManager::GetInstance(); lines->HasLine(Film))
        lines->EndLine(Film);
}

void DANGameStage::OnStageStart() {
    EndFilm();
    // Until this is set, OnAvatar ignores newcomers, because the loop below joins whoever is there
    // by then. Afterwards each late avatar joins through OnAvatar.
    areSeated_ = true;
    for (const auto& user : gamemain->gamemodel->useriddic.m_base_TValue())
        Join(user);
    // Follows the joins, so that the camera starts behind the avatar at its seat and not where it
    // stood before.
    CameraToStart();
    SendMessage(GameCustomEvent::OPEN_DANGAME_VIEW);
}

void DANGameStage::OnStagePlaying() {
    if (auto touches = PlayerGameComponentManager::Instance())
        touches->componentcheck->SetCheckStyle(GObjRayCheckComponent::Capsule);
}

// An avatar may come later than the stage.
void DANGameStage::OnAvatar(const Ref<Ai>& ai) {
    auto user = gamemain->gamemodel->useriddic.getDataByKey(ai->AiUserId);
    if (!areSeated_ || !user)
        return;
    // Taken before Join, which moves the avatar to its seat. If a place was known, the avatar goes
    // back there with its yaw; otherwise it stays on the seat.
    const auto place = ai->NewestPlace();
    Join(user);
    if (place) // whoever stands still doesn't tell their place again
        ai->PutTo(place->first, place->second.Angles().y);
}

// May run several times for one user: when the stage starts, when their avatar comes or is
// replaced, and before the line-up. The player object is new each time, so what must last is read
// from done_ and hidden_.
void DANGameStage::Join(const Shared<DANGameUserData>& user) {
    auto player = MakePlayer(user);
    if (!player)
        return;
    // They are known already if they have changed clothes.
    playermanager->RemovePlayer(user->UserId);
    player->mplayer ? playermanager->SetMainPlayer(player) : playermanager->AddPlayer(player);
    player->playing = !done_.contains(user->UserId);
    if (hidden_.contains(user->UserId))
        player->HideModel(true);
    else if (player->mai && !player->playing) // they would bar the way for who still plays
        player->mai->SetEnableCharacterController(false);
    Seat seat = SeatPoint(*user);
    // Somebody else's avatar is moved through its Ai, the user's own by setting its node.
    if (player->mai)
        return player->mai->PutTo(seat.place, seat.yaw);
    player->playergobj()->SetPosition(seat.place);
    player->playergobj()->SetAngles({0, seat.yaw, 0});
}

// Null while the avatar isn't there. Join then does nothing, and OnAvatar or LineUp can try again
// later. The user's own avatar doesn't come from AiController, hence the separate case.
Ref<GamePlayer> DANGameStage::MakePlayer(const Shared<DANGameUserData>& user) {
    auto record = Create<GamePlayerData>(user);
    if (user->UserId == OwnId())
        return OwnPlayer() ? Create<DANGame::DANPlayer>(OwnPlayer(), record) : nullptr;
    auto ai = AiController::GetInstance()->GetAi(user->UserId);
    return ai ? Create<DANGame::DANPlayer>(ai, record) : nullptr;
}

DANGameStage::Seat DANGameStage::SeatPoint(const DANGameUserData& user) const {
    return {SeatBeside(mscene->BornPoint(), user.Sit), 0};
}
// Rows of four, one unit apart, each row one unit further back. Seat 6 becomes index 5: across[5 %
// 4] is -0.75 and 5 / 4 is row 1, so it stands at x -0.75 and z -1 from the place. Seat 0 is
// treated as seat 1.
Vector3 DANGameStage::SeatBeside(Vector3 place, unsigned seat) {
    constexpr unsigned Row = 4;
    constexpr float across[Row] = {0.25f, -0.75f, 1.25f, -1.75f};
    seat = seat > 0 ? seat - 1 : 0;
    return place + Vector3{across[seat % Row], 0, -float(seat / Row)};
}

DANGameStage::Seat DANGameStage::SeatOfTeam(const DANGameUserData& user, const std::string& tag,
                                            float yaw) const {
    constexpr unsigned OfTeam = 4;
    const bool isBlue = user.TeamId == Blue;
    auto camps = Tagged(tag, isBlue ? "blue" : "red");
    auto points = camps.empty() ? nullptr : camps[0]->ThisNode().Find("pointnode");
    // Without a camp or points in it, the ordinary seat has to do. The qualified name picks this
    // class's SeatPoint, so a kind of stage whose own SeatPoint calls SeatOfTeam doesn't go round
    // in circles.
    if (!points || points->ChildCount() == 0)
        return DANGameStage::SeatPoint(user);
    // Seats repeat after four: Sit 6 gives (6 - 1) % 4 = 1. If the camp has fewer points, the
    // remainder below wraps again, so with 2 points index 3 lands on point 1. The blue team is
    // turned by 180 degrees.
    const int seat = int((std::max(user.Sit, 1u) - 1) % OfTeam);
    return {points->Child(seat % points->ChildCount())->Position(), isBlue ? yaw + 180 : yaw};
}

// -- The user's avatar and camera --------------------------------------------------------------------------------------

bool DANGameStage::IsAlive() {
    // Also false when there is no component manager, in which case Ask sends nothing.
    auto touches = PlayerGameComponentManager::Instance();
    return touches && touches->componentcheck->life;
}
void DANGameStage::SetAlive(bool alive) {
    if (auto touches = PlayerGameComponentManager::Instance())
        touches->componentcheck->life = alive;
}

static void Follow(const Ref<Node>& somebody) {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    if (!rig || !somebody)
        return;
    rig->SetCharactor(somebody, 0);
    rig->StartBehind();
}

void DANGameStage::CameraToStart() const {
    if (auto player = OwnPlayer())
        Follow(&player->ThisNode());
}
void DANGameStage::OnChangeWatcher(const Ref<GamePlayer>& player) {
    if (player)
        Follow(player->playergobj());
}

void DANGameStage::BackToSeat() const {
    auto player = OwnPlayer();
    auto self = Self();
    if (!player || !self)
        return;
    auto controller = PlayerController::GetInstance();
    Seat seat = SeatPoint(*self);
    // The controller stays off while the avatar is moved and is switched on again once it is at
    // the seat. A return added between the two would leave it off.
    controller->EnableCharacterController(false);
    player->ClearAllForce();
    controller->SetRolePosition(seat.place);
    controller->SetRoleEuler({0, seat.yaw, 0});
    controller->EnableCharacterController(true);
    CameraToStart();
    player->PlayEffect("tx001", 1, {0, -1.1f, 0});
}

// Lets a question through to the match only while the user is alive, and at most once a second.
// After one at 10.0, another at 10.6 is dropped and one at 11.0 goes out. Dropped questions don't
// touch askedAt_, so repeated tries don't lengthen the wait.
void DANGameStage::Ask(void (DANGameMain::*question)()) {
    constexpr double Patience = 1;
    if (!IsAlive() || Clock::SinceStart() - askedAt_ < Patience)
        return;
    askedAt_ = Clock::SinceStart();
    (gamemain.Get()->*question)();
}

void DANGameStage::HidePlayer(const std::string& userId) {
    // Noted even when the player isn't known yet: Join reads it and hides the avatar once it
    // comes.
    hidden_.insert(userId);
    if (auto player = playermanager->Find(userId))
        player->HideModel(true);
}

// Brings the avatar down from a jump, which it can't finish without a body.
static void EndLeap(Player& avatar) {
    if (!avatar.IsJump())
        return;
    auto lands = avatar.GetSyncUserPosition();
    // Only the change in height is applied to the node, whose own position may differ from the
    // synced one. If Land takes lands.Y from 3 to 1, a node at 3.5 goes to 1.5.
    const float height = lands.Y;
    Footing::Land(avatar.ThisNode(), lands);
    avatar.ThisNode().SetPosition(avatar.ThisNode().Position() + Vector3::Up * (lands.Y - height));
    avatar.EndJump();
    avatar.Stand();
}

void DANGameStage::StopPlaying() {
    // From here on Ask drops every question, since it needs IsAlive.
    SetAlive(false);
    // A handle may still be pushed at this moment, so zero movement and its release are told
    // before control is taken away.
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    PlayerController::GetInstance()->IsContorl = false;
    PlayerController::GetInstance()->EnableCharacterController(false);
    // Waits until the controller is off, because EndLeap sets the node's position itself.
    if (auto avatar = OwnPlayer())
        EndLeap(*avatar);
}

Shared<DANGameUserData> DANGameStage::Self() const {
    return gamemain->gamemodel->getmainplayerdata();
}

List<Ref<TagComponent>> DANGameStage::Tagged(const std::string& tag,
                                             const std::string& args) const {
    List<Ref<TagComponent>> found;
    auto things = GameComponentManager::Instance();
    if (!things)
        return found;
    for (const auto& component : things->GetComponentsByTag(tag, args))
        found.push_back(component.As<TagComponent>());
    // SeatOfTeam takes the first match as the camp, so the order matters and is fixed by PlaceOf
    // instead of being left to the lookup. A component without a scene element counts as 0.
    std::ranges::sort(found, {}, [&](const auto& component) {
        auto element = component->template Get<SceneElement>();
        return element ? mscene->PlaceOf(*element) : 0;
    });
    return found;
}

// -- Who is through, and the end ---------------------------------------------------------------------------------------

// False if it was known: some servers tell the user about themselves, too.
bool DANGameStage::Finishes(const std::string& userId) {
    if (auto player = playermanager->Find(userId))
        player->playing = false;
    // The id is kept even if no player is known yet, so that Join can mark a late avatar as no
    // longer playing. Because a repeated id gives false, the two callers below react once per
    // user, whether they crossed or were out.
    return done_.insert(userId).second;
}
void DANGameStage::OnPlayerCrossStage(int, const std::string& userId) {
    if (Finishes(userId))
        OnPlayerCrossed(userId);
}
void DANGameStage::OnPlayerOutStage(int, const std::string& userId) {
    if (Finishes(userId))
        OnPlayerOut(userId);
}

void DANGameStage::OnStageOver() {
    constexpr float Shown = 2; // that it is over
    // OnAvatar seats nobody from now on; LineUp joins those who are still missing.
    areSeated_ = false;
    gamemain->loopmain->AddTimeEvent(Shown, {this, [this] {
                                                 stagenode->SetActive(false);
                                                 OnStageSettlement();
                                             }});
}

void DANGameStage::ShowSettlement() {
    // Everybody with the best score cheers: with 7, 7 and 4 points the first two win and the third
    // loses. If the best is 0, nobody has won or lost.
    LineUp([](const DANGameUserData& user, unsigned best) { // several may share the first place
        return best == 0 ? std::nullopt : std::optional(user.Score == best);
    });
}
void DANGameStage::TeamSettlement() {
    // A team counts by its best single score, not by the sum. Red with 3 and 5 against blue with 4
    // gives 5 to 4, and red wins. Players without a score in the push add nothing, and the index
    // is false for red, true for blue.
    unsigned best[] = {0, 0}; // scores: the red team's, and the blue one's
    for (const auto& user : gamemain->gamemodel->useriddic.m_base_TValue())
        if (const auto* score = gamemain->curestagefinish().StageUsersScore.Get(user->UserId))
            best[user->TeamId == Blue] = std::max(best[user->TeamId == Blue], *score);
    // When they are even, nobody cheers or cries.
    LineUp([=](const DANGameUserData& user, unsigned) {
        const bool isBlue = user.TeamId == Blue;
        return best[0] == best[1] ? std::nullopt : std::optional(best[isBlue] > best[!isBlue]);
    });
}

void DANGameStage::LineUp(const Wins& wins) {
    DANStageSettlementScene::InitEntity();
    // Runs before the players are gathered, so that those joined here get a place in the line as
    // well.
    for (const auto& user : gamemain->gamemodel->useriddic.m_base_TValue())
        if (auto known = playermanager->Find(user->UserId); !known || !known->playergobj())
            Join(user); // their avatar has come late
    const auto& scores = gamemain->curestagefinish().StageUsersScore;
    std::vector<std::pair<Ref<GamePlayer>, Shared<DANGameUserData>>> players;
    for (const auto& [id, player] : playermanager->playerdic()) {
        // Whoever has no body is left out before places are given, so the places and the count
        // passed to Stand have no gaps.
        if (!player || !player->playergobj())
            continue;
        auto user = player->mplayerData->gameUserData.As<DANGameUserData>();
        const auto* score = scores.Get(id);
        // The final score goes into the user's record, because the sort, the verdict and the
        // choice of clip below all read it there.
        user->Score = score ? *score : 0;
        players.emplace_back(player, user);
    }
    // The best score comes first. Equal scores are ordered by id, also descending, so that the
    // order doesn't depend on how playerdic is walked: b with 5, a with 5, then c with 3.
    std::ranges::sort(players, std::greater(), [](const auto& player) {
        return std::pair<unsigned, std::string>(player.second->Score, player.second->UserId);
    });
    for (std::size_t place = 0; place < players.size(); ++place) {
        const auto& [player, user] = players[place];
        // Brings back whoever HidePlayer took out of sight during the stage.
        player->HideModel(false);
        player->Avatar()->HideFrom(FarCamera); // the stage's last camera may have hidden them
        DANStageSettlementScene::Instance()->Stand(*player->playergobj(), int(place),
                                                   int(players.size()));
        // The verdict has three outcomes: true cheers, false cries, and no value means standing
        // idle. The front player holds the best score thanks to the sort above.
        if (auto won = wins(*user, players.front().second->Score))
            *won ? PlayWinAction(*player) : PlayLoseAction(*player);
        else if (player->mai)
            player->mai->SetSyncAniState("idle"); // the last thing they told was that they run
        else
            player->mplayer->Stand(); // the avatar may be in a jump, or lie on the ground
    }
}

// Turns a text into a number that depends on nothing else, so clients agree on it without asking
// the server. The text "a" gives 17 * 31 + 97 = 624. Overflow simply wraps, as the type is
// unsigned, and the cast keeps letters beyond ASCII from counting as negative on some platforms.
unsigned DANGameStage::SharedChance(std::string_view text) {
    unsigned chance = 17;
    for (char letter : text)
        chance = chance * 31 + std::uint8_t(letter);
    return chance;
}

static void PlayOneOf(const GamePlayer& player, const std::vector<std::string>& clips) {
    const GameUserData& user = *player.mplayerData->gameUserData;
    // Id and score together choose the clip, so one player may react differently after another
    // result. User "a" with 5 points gives "a5", which is 624 * 31 + 53 = 19397; with three clips
    // 19397 % 3 = 2 picks the third. The list must not be empty.
    const unsigned chance = DANGameStage::SharedChance(user.UserId + ToText(user.Score));
    const std::string& clip = clips[chance % clips.size()];
    // Another's avatar needs only the clip's name, while for the user's own the clip itself is
    // fetched first.
    if (player.mai)
        return player.mai->SetSyncAniState(clip);
    // The clip comes through a callback. If it can't be had, nothing is played and the avatar
    // stays as it is.
    auto play = [avatar = player.mplayer](const Shared<engine::Clip>& came) {
        if (came)
            avatar->PlayReserved(came, ClipEnd::Stays);
    };
    AniController::GetInstance()->GetAinRes(clip, {player.mplayer, play});
}
void DANGameStage::PlayWinAction(const GamePlayer& player) {
    PlayOneOf(player, {"hurray", "clap", "dance"});
}
void DANGameStage::PlayLoseAction(const GamePlayer& player) {
    PlayOneOf(player, {"spacewolf_cry", "rejected", "frustrate"});
}

} // namespace Mox_HL
