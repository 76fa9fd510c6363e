// How RunBallMgr loads a level and builds its track.
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "avatar/CustomManager.h"
#include "engine/controls/TimeRing.h"
#include "engine/draw/Particles.h"
#include "engine/sound/SoundClip.h"
#include "games/runner/RoadColorChange.h"
#include "games/runner/RunBallColours.h"
#include "games/runner/RunBallGround.h"
#include "games/runner/RunBallMgr.h"
#include "games/runner/RunBallProxy.h"
#include "games/runner/RunPlayer.h"
#include "games/runner/backgrounds/MG_Bg_Mgr.h"
#include "ui/dialogs/UniversalHnit.h"

#include <set>

namespace GMEditor {

constexpr const char *Road = "tqmm_saidao", *Star = "tqmm_model2", *StarTaken = "tqmm_004",
                     *Wind = "tqmm_fengsu";

// -- Asking for it -----------------------------------------------------------------------------------------------------

void RunBallMgr::LoadByGameId(const std::string& game_id, const std::string&) {
    if (now_game_id.empty()) // later ones come through ReLoad
        ReLoad(game_id);
}

void RunBallMgr::ReLoad(const std::string& game_id) {
    // Clear comes first, as its Next would otherwise call off the callbacks made below for the new
    // level.
    Clear();
    now_game_id = game_id;
    gM_Type = GM_Type::Wait;
    ShowOnly(waitView);
    auto refused = [this](const Json&) { Fail("the server refuses it"); };
    RunBallProxy::GetGameDataNew(game_id, loading_.IfWanted(this, &RunBallMgr::LoadSceneData),
                                 loading_.IfWanted(refused));
}

void RunBallMgr::Clear() {
    // Replies still on their way become unwanted, so none of them counts down loadThingesNum,
    // which starts again from 0. That count alone doesn't tell a cleared page from a loaded level;
    // the empty runPlayer does, so PerFrame and GameReStartFun ask for both.
    loading_.Next();
    run_.Next();
    loadThingesNum = 0;
    song_.Pause();
    colourful_ = 0;
    // Runner, road, platforms and colours hang on this node and go with it.
    Destroy(mapScene);
    mapScene = nullptr;
    runPlayer = nullptr;
}

void RunBallMgr::Fail(const char* reason) {
    Log::Warning("level " + now_game_id + " can't be played: " + reason);
    Toast("歌曲加载失败");
    BackFun();
}

// -- Its parts ---------------------------------------------------------------------------------------------------------

Callback<> RunBallMgr::Part() {
    // The count goes up when a part is asked for and down when its callback is called; the one
    // that brings it to 0 starts the level through EndFun. So each callback must be called just
    // once: without the call the page keeps waiting, and with a second one the level starts before
    // all is there.
    ++loadThingesNum;
    return loading_.IfWanted([this] {
        if (--loadThingesNum == 0)
            EndFun();
    });
}

void RunBallMgr::LoadSceneData(const Json& game) {
    auto level = RunBallLevel::Read(game);
    if (!level)
        return Fail(level.error().c_str());
    level_ = *level;
    mapScene = Create<Node>("MusicScene");
    colours_ = mapScene->Add<RunBallColours>();

    auto all = Part(); // held until all is asked for, as parts at hand come at once
    LoadMusic();
    LoadAvatar();
    // Platforms may share a model or an effect; the sets have each name loaded once.
    std::set<std::string> models{Road, Star};
    for (const auto& entry : level_->musicTLDatas)
        models.insert(entry->modelName);
    std::set<std::string> effects{StarTaken,
                                  Wind,
                                  level_->loadMatericalOne,
                                  level_->loadMatericalTwo,
                                  level_->floorEffect,
                                  level_->floorEffectTwo,
                                  level_->floorEffectThree};
    for (const auto& entry : level_->musicTLDatas)
        effects.insert(entry->effectName);
    for (const std::string& name : models)
        LoadByAb(name, DownType::SceneDef);
    for (const std::string& name : effects)
        LoadByAb(name, DownType::Fx);
    if (level_->game_scene) {
        mG_Bg_Mgr = mapScene->Add<MG_Bg_Mgr>();
        // The result is ignored: the level starts whether or not the background came.
        auto done = Part();
        mG_Bg_Mgr->SetData(level_->game_scene, {this, [done](bool) { done(); }});
    }
    all();
}

void RunBallMgr::LoadByAb(const std::string& name, DownType type) {
    if (name.empty())
        return;
    // A failed download is logged but counted as done, so one missing model doesn't hold up the
    // level; GetPrefab gives an empty Ref for a bundle that isn't there.
    auto came = [done = Part(), name](bool isThere) {
        if (!isThere)
            Log::Error("ab包下载：" + name + "|失败");
        done();
    };
    DownLoadController::GetInstance()->Download(name, Callback<bool>(this, came), type, true);
}

void RunBallMgr::LoadMusic() {
    song_.Load(ThisNode(), {}); // ends the last level's song
    if (level_->music_url.empty())
        return;
    auto came = [this, done = Part(), song = level_->music_url](bool isThere) {
        auto clip = isThere ? ResourceManager::GetInstance()->GetAudioClip(song) : nullptr;
        if (!clip)
            Log::Error("当前场景没有音乐片段");
        // The song is handed over before done, as done may run EndFun at once, and that sets the
        // song back to its start. A missing clip is passed on as none, and the level still starts.
        song_.Load(ThisNode(), clip);
        done();
    };
    DownLoadController::GetInstance()->AlAudioDown(level_->music_url, loading_.IfWanted(came), true,
                                                   DownType::Music);
}

// It may come when the page is closed, or at another level.
void RunBallMgr::LoadAvatar() {
    auto came = [this, done = Part(), isWanted = loading_.StillWanted()](const Ref<Node>& avatar) {
        // IfWanted would drop the call and leave the avatar behind, so the question is asked here
        // and an unwanted avatar is destroyed.
        if (!isWanted())
            return Destroy(avatar);
        // Here done is not called, since EndFun can't do without a runner.
        if (!avatar)
            return Fail("there is no avatar");
        SetAvatar(avatar);
        done();
    };
    CustomManager::Instance()->CreatePlayer(Callback<Ref<Node>>(came));
}

void RunBallMgr::SetAvatar(const Ref<Node>& avatar) {
    auto runner = Create<Node>("Runner", mapScene);
    avatar->SetParent(runner, Keep::LocalPlace);
    avatar->SetLocalPosition({});
    avatar->SetLocalAngles({});
    runPlayer = runner->Add<RunPlayer>();
    runPlayer->SetAvatar(avatar);
}

// -- The track ---------------------------------------------------------------------------------------------------------

void RunBallMgr::CreateRoad() {
    // The road gets a node of its own as parent, because RoadColorChange moves the parent along
    // the track.
    auto road = GetPrefab(Road, Create<Node>("Road", mapScene));
    if (!road)
        return;
    // A value of 3 leaves the width as it is, 4.5 gives 1.5, and 2 gives 1, as the road is never
    // narrowed.
    road->SetLocalScale({std::max(level_->Number("borad_value", 3) / 3, 1.f), 1, 1});
    roadColorChange = road->Add<RoadColorChange>();
}

// Runs when the last part has come and again at a restart, so it puts back what a run has changed.
// Next drops the last run's answers, and stopping relifeImage keeps its countdown from ending in
// the new run.
void RunBallMgr::EndFun() {
    gM_Type = GM_Type::Wait;
    moveX = 0;
    run_.Next();
    song_.Jump(0);
    relifeImage->Stop();
    Watcher::Dispatch(GM_EventName::InitScore);
    for (const auto& star : stars)
        star->SetActive(false);
    if (!roadColorChange)
        CreateRoad();
    ColorInit();
    if (mG_Bg_Mgr)
        mG_Bg_Mgr->InitBg();

    Destroy(mapNode);
    mapNode = Create<Node>("MapNode", mapScene);
    grounds_.clear();
    // Entry 0 is where the runner starts, so the first landing is 1.
    ahead_ = 1;
    const auto& entries = level_->musicTLDatas;
    // Stars lie at a third, at two thirds and at the end: with 10 entries on 3, 6 and 9. With 2
    // entries third is 0, and the test of i against 0 keeps the start free, which leaves one star.
    const std::size_t count = entries.size(), third = count / 3;
    for (std::size_t i = 0; i < count; ++i) {
        auto node = Create<Node>("TaiZi", mapNode);
        auto ground = node->Add<RunBallGround>();
        ground->Init(entries[i], *level_);
        ground->SetModel(GetPrefab(entries[i]->modelName, node));
        if (i != 0 && (i == third || i == 2 * third || i == count - 1))
            ground->SetStar(GetPrefab(Star, node));
        node->SetActive(i < 7); // the others when they are near
        grounds_.push_back(ground);
    }

    runPlayer->Init(this);
    TailInit(level_->loadMatericalOne);
    // Take sets the distance that Jump adds to the runner's place, so it comes first.
    camera_.Take(*level_);
    camera_.Jump(runPlayer->ThisNode().Position());
    if (roadColorChange)
        roadColorChange->UpdateFun(0, 0);
    ShowOnly(startView);
}

// -- Models and effects ------------------------------------------------------------------------------------------------

Ref<Node> RunBallMgr::GetPrefab(const std::string& name, const Ref<Node>& parent) {
    auto resources = ResourceManager::GetInstance();
    return resources->ContainsBundle(name) ? resources->LoadPrefabByBundle(name, parent)
                                           : Ref<Node>();
}

void RunBallMgr::TailInit(const std::string& name) {
    auto& runner = runPlayer->ThisNode();
    // The old tail has to go at once: EndFun can come here twice in a row, through ColorInit and
    // by itself, and Find must not meet the old one again.
    if (auto tail = runner.Find("Tail"))
        DestroyNow(tail);
    GetPrefab(name, Create<Node>("Tail", &runner));
}

void RunBallMgr::EffectShow(const Ref<Node>& parent, const std::string& wanted,
                            const bool& showOnPar) {
    const std::string& name = wanted.empty() ? level_->floorEffect : wanted;
    // There is one effect of each name, which is moved and played again. Shown a second time
    // before it has ended, it leaves its first place.
    auto& effect = effectdic[name];
    if (!effect)
        effect = GetPrefab(name, mapNode);
    if (!effect)
        return;
    // With showOnPar the effect lies beside the node and not below it, so it stays behind when a
    // platform slides on.
    effect->SetParent(showOnPar ? parent->Parent() : parent, Keep::LocalPlace);
    effect->SetPosition(parent->Position());
    effect->SetRotation(parent->Rotation());
    effect->SetLocalScale({1, 1, 1});
    for (const auto& particles : effect->GetAllBelow<engine::Particles>())
        particles->Play();
}

} // namespace GMEditor
