// SKmessages: what the controllers and panels of the game on the starship tell each other, on Watcher. Seats are 1 to 10.
// The joystick of the room's own page, the moves to choose from and the voices' levels are LRSmessages.
#pragma once

#include "core/events/Watcher.h"
#include "games/spacewolf/SKTypes.h"

class JingGaiModel;
class SKInputData;
class SKUser;
namespace Protos {
struct SVoteResultPush;
}

class SKmessages {
public:
    using User = Shared<SKUser>;
    using UserIds = List<std::string>;
    using Seat = int;

    static constexpr Event<SKReset> SKRESETDATA{"SKRESETDATA"};

    // -- Phases ----------------------------------------------------------------------------------------------------------
    static constexpr Event<bool> SKshowmovehandle{"SKshowmovehandle"}; // the joystick
    static constexpr Event<int> SKshowdaojishi{"SKshowdaojishi"}; // 1: the next digit; 0 hides them
    static constexpr Event<eSKIdentity, List<User>> SKshowidentity{
        "SKshowidentity"}; // Def hides it
    static constexpr Event<> SKgamestart{"SKgamestart"};
    static constexpr Event<eSKIdentity> SKshowgamepronode{"SKshowgamepronode"}; // Def hides it
    static constexpr Event<bool> SKshowuserplane{"SKshowuserplane"};
    static constexpr Event<bool, bool> SKshowoperabtn{"SKshowoperabtn"}; // for the crew?
    static constexpr Event<int> SKopenresultview{"SKopenresultview"};    // an SKWinner

    // -- Seats -----------------------------------------------------------------------------------------------------------
    static constexpr Event<User, bool> SKuserinfo{"SKuserinfo"}; // took it, or left it
    static constexpr Event<bool> SKshowreadyplane{"SKshowreadyplane"};
    static constexpr Event<bool, User> SKshowreadyinfo{
        "SKshowreadyinfo"}; // false and nobody: all are empty
    static constexpr Event<std::string> SKReadyCount{"SKReadyCount"}; // "5/10"
    static constexpr Event<User> SKsetIdentity{"SKsetIdentity"};      // none: forget all
    static constexpr Event<bool, User, int> SKshowDeadOrOffine{
        "SKshowDeadOrOffine"}; // an SKSeatCover; none: every seat
    static constexpr Event<std::string> SKuserfalldown{"SKuserfalldown"};
    static constexpr Event<std::string, bool> SKcreaterolenamebyhead{"SKcreaterolenamebyhead"};
    static constexpr Event<std::string, Vector3> SKmoverolenamebyhead{
        "SKmoverolenamebyhead"}; // 0: out of sight

    // -- Meetings --------------------------------------------------------------------------------------------------------
    static constexpr Event<std::string, UserIds> SKshowbaogaoplane{
        "SKshowbaogaoplane"};                                            // "" hides it
    static constexpr Event<bool, Seat> SKshowfayantip{"SKshowfayantip"}; // talks
    static constexpr Event<Seat, int> SKshowtalktime{"SKshowtalktime"};
    static constexpr Event<bool> SKshowtalknode{"SKshowtalknode"}; // it is the user's turn
    static constexpr Event<bool> SKshowvotetime{"SKshowvotetime"};
    static constexpr Event<SKTIPSHOWTYPE, User> SKshowwaittime{"SKshowwalktime"};
    static constexpr Event<int> SKupdatewaittime{"SKupdatewaittime"};
    static constexpr Event<> SKclosewaittime{"SKclosewaittime"};
    static constexpr Event<Shared<Protos::SVoteResultPush>> SKshowvoteresult{
        "SKshowvoteresult"}; // none hides it
    static constexpr Event<bool> SKshowinput{"SKshowinput"};
    static constexpr Event<bool> SKshowinputplane{"SKshowinputplane"};
    static constexpr Event<bool> SKshowinputtopnode{"SKshowinputtopnode"};
    static constexpr Event<Shared<SKInputData>> SKshowflytext{"SKshowflytext"};
    static constexpr Event<> SKupdateinputinfo{"SKupdateinputinfo"};

    // -- What the user may do --------------------------------------------------------------------------------------------
    static constexpr Event<bool> SKshowkillbtn{"SKshowkillbtn"};
    static constexpr Event<float, float> SKkilldaojishi{
        "SKkilldaojishi"}; // seconds left, and what part that is
    static constexpr Event<bool> SKshowbapgaobtn{"SKshowbapgaobtn"};
    static constexpr Event<bool> SKshowusebtn{"SKshowusebtn"};
    static constexpr Event<bool> SKshowtongdaobtn{"SKshowtongdaobtn"};
    static constexpr Event<> SKhidealloperabtn{"SKhidealloperabtn"};
    // To the first or second vent nearby, from one place to another. False hides both.
    static constexpr Event<bool, int, Ref<JingGaiModel>, Vector3, Vector3> SKshowjinggaibtn{
        "SKshowjinggaibtn"};
    // A tap on one of them, for timelines that wait for it.
    static constexpr Event<> SKKillBtnClick{"SKKillBtnClick"}, SKPohuaiBtnClick{"SKPohuaiBtnClick"},
        SKBaogaoBtnClick{"SKBaogaoBtnClick"}, SKShiyongBtnClick{"SKShiyongBtnClick"};

    // -- Tasks. Lines are 1 to 3 -----------------------------------------------------------------------------------------
    static constexpr Event<bool> SKshowtaskplane{"SKshowtaskplane"};
    static constexpr Event<> SKhidetaskcontent{"SKhidetaskcontent"};
    static constexpr Event<int, std::string, std::string> SKtasknameandpro{
        "SKtasknameandpro"}; // "(0/1)"
    static constexpr Event<bool, int, std::string> SKshowfindimg{"SKshowfindimg"};
    static constexpr Event<bool, Vector3> SKshowtaskpickupjiantou{"SKshowtaskpickupjiantou"};
    static constexpr Event<int, int> SKtaskallpro{"SKtaskallpro"}; // done, and needed
    static constexpr Event<User> SKtaskforuserinfo{"SKtaskforuserinfo"};
    static constexpr Event<bool> SKothertaskshow{"SKothertaskshow"}; // others still watch the story
    static constexpr Event<std::string, Ref<Node>> SKdialogcreatenpc{"SKdialogcreatenpc"};

    // -- In class --------------------------------------------------------------------------------------------------------
    static constexpr Event<bool> SKshowstudentstart{"SKshowstudentstart"};
    static constexpr Event<bool, std::string> SKshowstudentquestion{"SKshowstudentquestion"};
    static constexpr Event<> SKmovestudentquestion{"SKmovestudentquestion"};
    static constexpr Event<bool> SKshowanswerbtn{"SKshowanswerbtn"};
    static constexpr Event<bool, bool> SKshowanswertip{"SKshowanswertip"}; // judged rightly?
    static constexpr Event<bool, std::string, Vector3> SKshowanswercontent{"SKshowanswercontent"};
};
