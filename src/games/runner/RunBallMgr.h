// RunBallMgr: the level that somebody hops through: it loads it, lets it run while a finger is down, and says how it
// ended. It stands at the top of the page MusicGame/RunBall.
//
// The song leads: whatever moves asks SongTime(), so that it is on the beat however long frames take.
#pragma once

#include "assets/download/DownType.h"
#include "core/util/Latest.h"
#include "engine/input/Pointers.h"
#include "games/runner/RunBallCamera.h"
#include "games/runner/RunBallLevel.h"
#include "games/runner/SongClock.h"

#include <set>

class RunBallColours;
class RunBallScore;
class RunPlayer;
namespace brask::uikit {
class BaseView;
}
namespace engine {
class TimeRing;
} // namespace engine

namespace GMEditor {

class MG_Bg_Mgr;
class RoadColorChange;
class RunBallGround;

// None: fallen or at the end. Wait: for the first drag.
ENUM(GM_Type, None, Wait, Run)

class RunBallMgr final : public Behaviour {
    DESCRIBED(RunBallMgr)

    static Ref<RunBallMgr> Instance() { return *_instance; } // none without the page
    Ref<brask::uikit::BaseView> uIRunBallView;               // the page, from its creation on

    // -- For the pages -------------------------------------------------------------------------------------------------
    void ReLoad(const std::string& game_id); // another level
    void GameReStartFun();                   // the same one from its start
    void GameRelifeFun();                    // on from where one fell
    void BackFun();                          // to the choice of songs
    void Rest(); // until a finger comes down anew; an offer to go on waits, too
    void GoOn();
    const std::string& GetGameId() const { return now_game_id; }
    bool IsOver() const; // its result shows

    // -- For what moves ------------------------------------------------------------------------------------------------
    GM_Type State() const { return gM_Type; }
    float SongTime() const { return song_.Now(); } // seconds
    const Shared<RunBallLevel>& Level() const { return level_; }
    const Ref<RunPlayer>& GetRunPlayer() const { return runPlayer; } // once the level stands
    const Ref<RunBallGround>& Ground(int entry) const { return grounds_[std::size_t(entry)]; }
    bool IsColourful() const { return SongTime() < colourful_; }

    // -- What the runner tells it --------------------------------------------------------------------------------------
    void Landed(int entry, bool isPerfect);
    void GetStar(); // shows one more
    void GameBadEnd();
    void GameWinEnd();

protected:
    void Created() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    // -- Loading: RunBallLoading.cpp -----------------------------------------------------------------------------------
    void LoadByGameId(const std::string& game_id, const std::string& roomId);
    void LoadSceneData(const Json& game);
    void LoadMusic();
    void LoadByAb(const std::string& name, DownType type);
    void LoadAvatar();
    void SetAvatar(const Ref<Node>& avatar);
    Callback<> Part();             // to be called when it is there, or can't be had
    void Fail(const char* reason); // the user reads it and is back at the songs
    void EndFun();                 // all is there: builds the track
    void CreateRoad();
    void Clear();
    Ref<Node> GetPrefab(const std::string& name, const Ref<Node>& parent);
    void TailInit(const std::string& name);
    void EffectShow(const Ref<Node>& parent, const std::string& name, const bool& showOnPar);

    // -- A run ---------------------------------------------------------------------------------------------------------
    void Listen();
    using Finger = std::optional<engine::Pointers::Finger>;
    bool IsCovered() const; // by another page
    Finger HeldFinger();    // none: all waits
    void Wait(const Finger& finger);
    void Run(const Finger& finger);
    void GameStart();
    void ShowOnly(const Ref<Node>& cover); // none: the track is free
    void ReLifeOver();                     // nobody took the offer
    void Report(bool isWon);
    void ChangeColor();
    void ColorInit();
    void ShakeFun(const bool& shakes) { camera_.Shake(shakes); }

    static inline PerWorld<Ref<RunBallMgr>> _instance;

    // From the template.
    Ref<Node> track; // takes the finger that steers
    // At most one of these shows:
    Ref<Node> waitView;      // the level is on its way
    Ref<Node> startView;     // "Hold and slide"
    Ref<Node> gameAgainView; // the offer to go on from here, while `relifeImage` runs out
    Ref<Node> gameNextView, failView;
    Ref<engine::TimeRing> relifeImage;
    List<Ref<Node>> stars; // as many show as were earned
    Ref<RunBallScore> ballScore;

    std::string now_game_id, game_token;
    Shared<RunBallLevel> level_;
    Latest loading_{this};  // what comes for an earlier level is too late
    Latest run_{this};      // so is a token for an earlier run
    int loadThingesNum = 0; // parts of the level that are still to come

    GM_Type gM_Type = GM_Type::Wait;
    float moveX = 0;         // how far the finger slid while the level waits
    std::set<int> steering_; // the fingers that came down on the track, not on a button
    SongClock song_;
    RunBallCamera camera_;
    Ref<RunBallColours> colours_;
    float colourful_ = 0; // until then in the song

    Ref<Node> mapScene, mapNode; // all of the level, and what each run has anew
    Ref<RunPlayer> runPlayer;
    Ref<RoadColorChange> roadColorChange;
    Ref<MG_Bg_Mgr> mG_Bg_Mgr;
    Ref<Node> fastRuneffectObj;            // wind, while all colours are other ones
    List<Ref<RunBallGround>> grounds_;     // by their entries
    int ahead_ = 1;                        // the one that comes next
    Map<std::string, Ref<Node>> effectdic; // one of each, which goes where it shows
};

} // namespace GMEditor
