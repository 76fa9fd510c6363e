// LRSmessages: what the werewolf game's controllers and panels tell each other, on Watcher. Seats are 1 to 12; -1 is every
// seat.
#pragma once

#include "core/events/Watcher.h"
#include "games/werewolf/LRSTypes.h"

class LRSUser;
namespace Protos {
struct VoteResultPush;
}

class LRSmessages {
public:
    using User = Shared<LRSUser>;
    using Seat = int;
    using UserIds = List<std::string>;

    // Forget the game. True: the user leaves; false: the next one begins in the same room.
    static constexpr Event<bool> LRSRESETDATA{"LRSRESETDATA"};

    // -- Seats -------------------------------------------------------------------------------------------------------
    static constexpr Event<User, bool> LRSreadyok{"LRSreadyok"};        // took it, or left it
    static constexpr Event<std::string> LRSreadycount{"LRSreadycount"}; // "5/12"
    static constexpr Event<bool, Seat, bool> LRSshowuireadybtn{
        "LRSshowuireadybtn"}; // "sit here"; the last says nothing
    static constexpr Event<bool, Seat, SelectGouGouType> LRScloseallReadygou{
        "LRScloseallReadygou"}; // a mark
    static constexpr Event<User> LRSsetIdentity{"LRSsetIdentity"};
    static constexpr Event<bool, Seat> LRSwolfkilltip{"LRSwolfkilltip"};
    static constexpr Event<bool, Seat> LRSfayantip{"LRSfayantip"}; // talks
    static constexpr Event<std::string, float> LRSyunyinvolume{
        "LRSyunyinvolume"}; // the speaker, and how loud: 0 to 1
    static constexpr Event<Seat> LRSjingzhanghandtip{
        "LRSjingzhanghandtip"}; // wants to be sheriff; -1: nobody
    static constexpr Event<Seat, bool> LRSshowjingzhangidentityicon{"LRSshowjingzhangidentityicon"};
    static constexpr Event<bool, Seat, int> LRSshowdeadtip{"LRSshowdeadtip"};  // an LRSSeatCover
    static constexpr Event<bool, Seat> LRSyuyanjiaresult{"LRSyuyanjiaresult"}; // good?
    static constexpr Event<Seat, int> LRSshowcheckidentity{
        "LRSshowcheckidentity"}; // the user's guess

    // -- What happens ------------------------------------------------------------------------------------------------
    static constexpr Event<> LRSclosestartdaojishi{"LRSclosestartdaojishi"};
    static constexpr Event<> LRSclosewaittime{"LRSclosewaittime"};
    static constexpr Event<bool> LRSchangeday{"LRSchangeday"}; // true: night
    static constexpr Event<int> LRSdayvalue{"LRSdayvalue"};
    static constexpr Event<> LRSclosedaynightresult{"LRSclosedaynightresult"};
    static constexpr Event<int> LRSshowgameovertip{
        "LRSshowgameovertip"}; // 1 wolves win, 2 the good, 3 nobody; 0 hides it
    static constexpr Event<bool, int> LRSshowgameresultplane{"LRSshowgameresultplane"};
    static constexpr Event<bool, Shared<Protos::VoteResultPush>> LRSshowfangzhuresultplane{
        "LRSshowfangzhuresultplane"};
    static constexpr Event<bool, std::string, OperaResultPlaneType> LRSshowresulttipplane{
        "LRSshowresulttipplane"};
    static constexpr Event<bool, UserIds> LRSshowresultpingpiaotipplane{
        "LRSshowresultpingpiaotipplane"};
    static constexpr Event<> LRSupdateduijueinfo{"LRSupdateduijueinfo"}; // the story has gone on
    static constexpr Event<> LRShideduijuolane{"LRShideduijuolane"};
    static constexpr Event<bool> LRSgametip{"LRSgametip"}; // the rules
    static constexpr Event<User> LRSshowuserinfoplanes{"LRSshowuserinfoplanes"};

    // -- The user's own panels end -----------------------------------------------------------------------------------
    static constexpr Event<> LRSclosejingxaunjingzhang{"LRSclosejingxaunjingzhang"};
    static constexpr Event<> LRSclosenvoperaplane{"LRSclosenvoperaplane"};
    static constexpr Event<> LRScloseyuyanjiaoperaplane{"LRScloseyuyanjiaoperaplane"};
    static constexpr Event<> LRSclosewolfkilloperaplane{"LRSclosewolfkilloperaplane"};
    static constexpr Event<> LRSclosetalkplane{"LRSclosetalkplane"};
    static constexpr Event<> LRSclosejzvoteplane{"LRSclosejzvoteplane"};
    static constexpr Event<> LRSclosefangzhuvoteplane{"LRSclosefangzhuvoteplane"};
    static constexpr Event<> LRScloselierenplane{"LRScloselierenplane"};
    static constexpr Event<> LRStransferjzplane{"LRStransferjzplane"};

    // -- Controls and overlays ---------------------------------------------------------------------------------------
    static constexpr Event<bool> LRSShowmovehandle{"LRSShowmovehandle"};   // the joystick
    static constexpr Event<bool> LRSshowyusheanibtn{"LRSshowyusheanibtn"}; // moves to choose from
    static constexpr Event<std::string> LRSpalytalkani{"LRSpalytalkani"};  // one was chosen
    static constexpr Event<ZhenYanType, Callback<>> LRSplayspineani{"LRSplayspineani"};
    static constexpr Event<> LRShidespineani{"LRShidespineani"};
    static constexpr Event<Callback<>> LRSplaybiaoxueani{"LRSplaybiaoxueani"};
};
