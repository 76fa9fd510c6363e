// DongTaiPTK: the hall where shows of posts are played, one post after another: its pictures hang on the boards, who
// performs it stands on the stage, it sounds, and an audience comes. It stands on the hall's page.
#pragma once

#include "chat/voice/SongChannel.h"
#include "core/util/Latest.h"
#include "media/shows/PTKView.h"
#include "net/http/UntilThere.h"

namespace engine {
class Animator;
class Button;
class Material;
class SoundSource;
class Texture;
class Timeline;
} // namespace engine
class CirCleShowBase;
class CircleData;
class DDTMessage;
class DongTaiData;
class RoomData;
class UIDDTView;
struct CirClePostShowData;

class DongTaiPTK final : public PTKView {
public:
    DESCRIBED(DongTaiPTK)

    Ref<UIDDTView> uIDDTView;

    // -- In and out --------------------------------------------------------------------------------------------------
    void AddData(const Shared<CircleData>& post); // in, with that one first
    void EnterDDT();                              // in
    void EnterHouse(const Shared<RoomData>& hall);
    void EnterSceneFun(); // the hall stands already, with the user in it
    void CloseFun();

    // -- Posts -------------------------------------------------------------------------------------------------------
    const List<Shared<DongTaiData>>& Posts() const { return dongTaiDatas; }
    Shared<CircleData> Post() const; // whose show is played; none while there is none
    void NextFun();
    void LastFun();
    void LoveFun();
    void CollectFun();
    void MessageFun();
    void PingLunNumRefresh(const int& num); // the user has said something

    // -- The show: DongTaiPTKShow.cpp --------------------------------------------------------------------------------
    void EnterFun(const std::string& show, const std::string& author) override;
    int CurrentTime() const { return currentTime; }
    int MaxTime() const { return MaxKeyTime; }

protected:
    void Created() override;
    void PerFrame() override;
    void Destroyed() override;
    bool LoadStr(const Json& show, const Clips& clips) override;
    void LoadSceneFromStr(const std::string&) override {} // it is played in the hall
    void OnLost(const std::string& why) override;
    void LoadFinishFun() override;

private:
    void StayOut();
    void GoBack();
    void SetUpHall();
    void OpenPanel();

    void GetNewDataFun(const Callback<>& then);
    void AddPage(const List<Shared<CircleData>>& posts);
    bool NeedWait() const;
    void Step(int way);
    Routine IEPause();          // a pause between two posts
    Routine RotateFun(int way); // the curtain closes and opens on another one
    void ShowSteps(bool open);
    void ShowPost();
    void ChangeRole();
    void TalkAbout(const std::string& post); // remembers whose comments open
    void ShowNumbers();
    void SetInPost(const std::string& id, int CirCleShowBase::* field, int value);
    void OnStared(const std::string& post, const int& stared);
    void OnLiked(const std::string& post, const int& likes);
    void OnCommented(const std::string& post, const int& comments);
    void OnCollected(const std::string& post, const int& collected);
    void ShowLoveNum();
    void ShowCollectNum();
    void ShowMessageNum();

    // Pictures on the boards.
    void PicChange();
    void PicChangeClear();
    void ShowBoard(int board, const Ref<engine::Texture>& picture);
    void SetTyple(int typle); // of the boards' animator, if there is one

    void GetMaxTime();
    void KeyMove(int time);
    void ReadMusicClip(const std::string& name);
    void ReadSong(const Callback<Ref<engine::SoundClip>>& done); // none: it can't be had
    Routine ReadPieces();
    void PlayMusic(const Ref<engine::SoundClip>& music);
    void StopMusic();

    // -- The audience: DongTaiPTKAudience.cpp ------------------------------------------------------------------------
    using Seats = List<Ref<Node>>;
    void ComeIn(); // lets an audience come in, in place of the last one
    Routine ShowHeiYiRen();
    void GetCirclePostShowDataFun();
    void ReadCirclePostShowData(const Shared<CirClePostShowData>& show);
    Routine ShowRealHuman(Shared<CirClePostShowData> show);
    void SitDown(const Ref<Node>& avatar);
    void WaitEndFun(const Shared<CirClePostShowData>& show);
    Routine ShowMessageContent(Shared<CirClePostShowData> show);
    Routine ShowPic(Shared<CirClePostShowData> show);
    void HideHeiYiRen();
    void Run(const Routine& routine); // until the audience leaves

    List<Shared<DongTaiData>> dongTaiDatas; // in the order in which they came
    int nowIndex = 0, page = 0;
    bool noNextData = false;
    bool isAsking_ = false;   // more posts are on their way
    std::string talkedAbout_; // the post whose comments were opened last
    Latest entrance_{this}, post_{this};
    Routine rotating_, pause_;

    bool isStop = true; // nobody moves
    int currentTime = 0, MaxKeyTime = 0;
    int startKey = 0; // where the show starts with its music
    double ran_ = 0;  // ticks since the show began
    Latest music_{this};
    SongChannel channel_;
    Ref<engine::SoundSource> audioSource;

    Ref<Node> hall_;
    std::vector<Ref<engine::Material>> banMaterials; // one for each board
    Ref<engine::Animator> planeAni;                  // of the boards; may be none
    Ref<engine::Timeline> mloadroad;                 // between two shows; may be none

    Seats allAudioTrans, hasAudioTrans, humanAudioTrans; // free, with a figure, with somebody
    List<Ref<Node>> heiyiItem;                           // figures to be copied
    int WaitHumanNum = 0;                                // still to sit down
    std::vector<Routine> audience_;
    std::vector<std::string> guests_; // whose avatars are on the way
    UntilThere people_{this};         // among it
    Ref<DDTMessage> dTMessage;

    // From the template.
    Ref<Node> Buttons, Side;
    Ref<engine::Button> Next, Last, Love, Collect, Retransmit, Message;
};
