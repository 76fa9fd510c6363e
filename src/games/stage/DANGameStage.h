// DANGameStage: one stage of a match, a small game in a scene of its own: it loads, is built, played, and shows at its end
// who did well. Each kind of stage is a class in `kinds`, named after the stage's GameType: DANGameStage_Glass. It only
// says what is different there; DANGameStage_TuYa shows how.
#pragma once

#include "core/module/MoxEventType.h"
#include "games/module/GameTypes.h"
#include "games/stage/DANGameMain.h"
#include "proto/zodevadi.pb.h"

class Ai;
class TagComponent;
class ElementData;
namespace ObjComponentConfig {
class ComponentData;
class TriggerEventComponentData;
} // namespace ObjComponentConfig

namespace DANGame {
class DANGameUserData;
}

namespace Mox_HL {

class GamePlayer;
class GamePlayerManager;
class MoxScene;

class DANGameStage : public Object {
    DESCRIBED(DANGameStage)
    using DANGameUserData = DANGame::DANGameUserData;
    using ComponentData = ObjComponentConfig::ComponentData;
    using TriggerEventComponentData = ObjComponentConfig::TriggerEventComponentData;
    using Trigger = MoxEventType::GameComponentTrigger;

    enum Team : int { Nobody, Red, Blue }; // as the server counts them

    static Ref<DANGameStage> GetStage(const Protos::EStageRoom& room); // none for an unknown kind

    void Init(const Protos::ZodEvadiInfo& egg, unsigned index); // from 1 on
    // Each says whether it worked, once.
    void LoadStage(const Callback<bool>& completion);
    void GenerateStage(const Callback<bool>& completion);
    void Clear(); // it is gone afterwards

    GameType Kind() const { return GameType(stageroomdata.RoomType); }
    const Protos::EStageRoom& Room() const { return stageroomdata; }
    const Ref<MoxScene>& Scene() const { return mscene; }
    const Ref<GamePlayerManager>& Players() const { return playermanager; }

    // Whether the user plays: their avatar feels what it touches from the start to the end, or until it is out.
    static bool IsAlive();
    static void SetAlive(bool alive);

    static unsigned SharedChance(std::string_view text); // the same on all phones

protected:
    // -- What happens; overrides call the base's first ---------------------------------------------------------------
    virtual void OnInit() {}
    // Things that the stage places itself. `go` must be called, with false when they can't be had.
    virtual void OnCustomSceneElements(const Callback<bool, List<Shared<ElementData>>>& go) {
        go(true, {});
    }
    virtual void OnLoadStage() {}
    virtual void OnContinueLoad(const Callback<bool>& go) { go(true); } // must be called, too
    virtual void OnLoadGenerate() {} // the scene stands; throws when it can't be played
    virtual void OnRegEvent() { Listen(true); }
    virtual void OnDisRegEvent() { Listen(false); }
    virtual void Listen(bool on);  // see Hearing
    virtual void OnGameStart();    // all have loaded: the film before the stage runs
    virtual void OnStageStart();   // teams and seats are known: all take theirs, "3, 2, 1"
    virtual void OnStagePlaying(); // go
    virtual void OnStageCross() { StopPlaying(); } // the server grants that the user has crossed
    virtual void OnStageOut() { StopPlaying(); }   // the server grants that the user is out
    virtual void OnPlayerCrossed(const std::string& /*userId*/) {} // anybody
    virtual void OnPlayerOut(const std::string& /*userId*/) {}
    virtual void OnStageOver();
    virtual void OnStageSettlement() { ShowSettlement(); }
    virtual void OnTriggerComponent(Trigger, const Shared<ComponentData>&) {} // the user touches it
    // `isenter`: goes into its box, or with `loop` is still there.
    virtual void OnTriggerEventComponent(const TriggerEventComponentData&, bool /*isenter*/,
                                         bool /*loop*/) {}
    virtual void OnClear() {}

    // -- Where people begin ------------------------------------------------------------------------------------------
    struct Seat {
        Vector3 place;
        float yaw = 0;
    };
    // In two rows of four, where people come into the scene.
    virtual Seat SeatPoint(const DANGameUserData& user) const;
    static Vector3 SeatBeside(Vector3 place, unsigned seat); // from 1 on
    // Four places for each team, at the things with that tag. The red team looks so, the blue one the other way.
    Seat SeatOfTeam(const DANGameUserData& user, const std::string& tag, float yaw) const;
    // None without an avatar.
    virtual Ref<GamePlayer> MakePlayer(const Shared<DANGameUserData>& user);

    // -- Help for the kinds ------------------------------------------------------------------------------------------
    // The scene's things with that tag, in the order in which they were saved: the same for everybody. Without
    // `args`, those with any.
    List<Ref<TagComponent>> Tagged(const std::string& tag, const std::string& args = "") const;
    Shared<DANGameUserData> Self() const; // none while the user isn't ready
    void CameraToStart() const;           // behind the user's avatar
    void BackToSeat() const;              // after a fall, with an effect
    // The user is through, or out: the server decides. It may be asked again after a moment.
    void AskToCross() { Ask(&DANGame::DANGameMain::PlayerCrossStage); }
    void AskToBeOut() { Ask(&DANGame::DANGameMain::PlayerOutStage); }
    void HidePlayer(const std::string& userId); // works before their avatar is there, too
    static void StopPlaying(); // the user has crossed or is out: nothing steers them any more

    void ShowSettlement(); // whoever has the first place wins
    void TeamSettlement(); // the winning team does
    static void PlayWinAction(const GamePlayer& player);
    static void PlayLoseAction(const GamePlayer& player);

    Ref<DANGame::DANGameMain> gamemain;
    Ref<GamePlayerManager> playermanager;
    Ref<MoxScene> mscene;
    Ref<Node> stagenode;

private:
    void Ask(void (DANGame::DANGameMain::*question)());
    void OnChangeState(const GameState& state, const Any& data);
    bool Finishes(const std::string& userId);
    void OnPlayerCrossStage(int order, const std::string& userId);
    void OnPlayerOutStage(int order, const std::string& userId);
    void OnChangeWatcher(const Ref<GamePlayer>& player);
    void TriggerEventComponent(const Shared<TriggerEventComponentData>& data, const bool& isenter,
                               const bool& loop);
    void OnAvatar(const Ref<Ai>& ai);
    void Join(const Shared<DANGameUserData>& user);
    void EndFilm();
    void OnLineEnd(const std::string& line);
    void LoadElements(const Callback<bool>& completion);
    void LoadAudioClip(const Callback<bool>& completion);
    // By the record and the best score; none: they neither cheer nor cry.
    using Wins = std::function<std::optional<bool>(const DANGameUserData&, unsigned)>;
    void LineUp(const Wins& wins);

    Protos::EStageRoom stageroomdata;
    double askedAt_ = -1;
    std::set<std::string> done_, hidden_; // who is through or out; and isn't to be seen
    HeldCamera camera_;                   // until the film has ended
    bool areSeated_ = false;
    bool clear = false;
};

} // namespace Mox_HL
