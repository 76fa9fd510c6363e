// UniversalMatchComponent: a thing at which people start a race over the room's own course. Whoever walks up to it waits for
// the others; when the server says so they count down in the start area, run, and are brought back from the finish. Only
// the area that the user came to last hears the server: see MatchCommads.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "components/rules/UniversityMatchSaveData.h"
#include "core/timers/Retry.h"
#include "games/match/UniversalTriggerHandle.h"
#include "net/Begun.h"
#include "net/http/UntilThere.h"
#include "proto/paoku.pb.h"
#include "room/RoomService.h"

enum class TimeRankEnum;
class RankSyncHttp;
class ScreenUIIconSet2;

// `enter`: waits for others, `wait`: for the end of the countdown, `coming`: runs, `exit`: is about to be brought back.
ENUM(GameSegment, none, enter, wait, coming, exit)

class UniversalMatchComponent final
    : public ComponentUniBase<ObjComponentConfig::UniversityMatchSaveData>,
      public RoomService {
    DESCRIBED(UniversalMatchComponent)

    void InitComplete() override;
    void RankListRocke(const Callback<Shared<RankSyncHttp>>& callback = {}); // asks for the best

    // -- What the server says ------------------------------------------------------------------------------------------
    void PaokuPrepareResponse(const Protos::PaokuPrepareResponse& response);
    void PaokuPreparePush(const Protos::PaokuPreparePush& push);
    void PaokuLeavePush(const Protos::PaokuLeavePush& push);
    void PaokuGameStartPush(const Protos::PaokuGameStartPush&);
    void PaokuPassPush(const Protos::PaokuPassPush& push);
    void PaokuGameFinishPush(const Protos::PaokuGameFinishPush&);

    GameSegment Segment() const { return gameSegment; }
    bool IsUnderWay() const override;                                  // from the countdown on
    static inline Ref<UniversalMatchComponent> matchComponentInstance; // where the user came last

protected:
    void Created() override;
    void Destroyed() override;

private:
    using Area = Shared<ObjComponentConfig::UniversalTransform>;
    enum StartCondition { ByServer, ByIcon, ByArea };
    enum GameMode { Timed = 1, Checkpoints = 4 };

    Ref<UniversalTriggerHandle> Make(const char* name, const Area& area, const Ref<Node>& parent);
    void SetRankTransform();

    // -- Waiting -------------------------------------------------------------------------------------------------------
    void EndIfOver();
    void EnterArea();
    void LeaveArea();
    void OnRoom();
    void JionGame();
    void Leave();
    void ShowCount() const; // of those who wait
    void OfferStart();
    void AskToStart();

    // -- The race ------------------------------------------------------------------------------------------------------
    bool IsAtStart() const;
    void CreatPlayer();
    Routine GameStartFun(Begun start);
    void EndCountdown();
    void EndRace();
    void ForgetCheckpoints();
    void TellEnd();
    void ReviveNumber();
    void Finish();
    void Pass(int position, bool isThrough);
    Routine EndSendFun();

    // -- The ranking ---------------------------------------------------------------------------------------------------
    void OpenRankList();
    TimeRankEnum Result() const; // which one counts

    void Show(Ref<ScreenUIIconSet2>& icon, const char* name, const Ref<Node>& parent, Vector3 place,
              const std::string& picture, const char* otherwise,
              void (UniversalMatchComponent::*tapped)());
    static void Hide(const Ref<ScreenUIIconSet2>& icon);

    GameSegment gameSegment = GameSegment::none;
    bool isInside_ = false; // of the area where people wait
    Retry asking_{this, 3};
    UntilThere best_{this};                       // asks for the best players, for its board
    std::optional<Protos::PaokuInfo> m_paokuinfo; // the match that the server has the user in
    bool isclickGameStartIcon = false;
    int timing = 0;                             // when it began, by the server's clock
    std::optional<Ref<Behaviour>> revivePoint_; // where whoever fell then would have come out
    Ref<UniversalTriggerHandle> creatStartArea, iconArea_;
    Ref<ScreenUIIconSet2> m_clickIconUi, m_rankIconUi;
};
