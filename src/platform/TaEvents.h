// TaEvents: what the client tells analytics. Features send events of their own with TaEvent; those
// with a function here are sent by several, or measure times.
//
//   PalluPlatformSDK::GetInstance()->TaEvent("open_face_ui", Json::Object({{"place", 1}}));
//
// Not in use yet: Socketstatistics.
#pragma once

#include "proto/games/eLRSIdentity.h"
#include "proto/games/eSKIdentity.h"

class RoomData;

// The steps of a new user that advertisers hear of.
ENUM(AppsFlyerEvent, account_login_complete, create_role_complete, small_world_complete,
     novice_guidance_complete, user_home_guidance_complete, ugc_create_complete)

class TaEvents {
public:
    bool mSDKIsInit = false; // events wait until then

    // An object, or the text of one.
    void TaEvent(const std::string& eventName, const Json& properties = {});
    void AddInitTaEventDic(const std::string& key, const std::string& value); // waits
    // Known as "_first" the first time on this device.
    void TaEvent_af(AppsFlyerEvent type);

    // -- Signing in, money, sharing ------------------------------------------------------------------
    void TaEvent_Login(const std::string& source, int type); // 1 Google, 2 Facebook, 3 guest ...
    enum class Outcome { Start, Success, Cancel, Fail };
    void TaEvent_Pay(const std::string& source, Outcome type, const std::string& orderId,
                     const std::string& cpOrderId, const std::string& extra,
                     const std::string& message);
    void TaEvent_Share(const std::string& source, Outcome type);
    // `errorCode` is the server's answer to a purchase. `place`: 1 shop, 2 avatar editor.
    void pay_money_notenough(const std::string& good_id, int place, const std::string& errorCode);

    // -- Pages and taps --------------------------------------------------------------------------------
    void TaEvent_View(const std::string& viewName, bool isEnter, float time);
    void MainClickDot(const std::string& message) {
        TaEvent("main_forclick", Json::Object({{"btn_name", message}}));
    }
    void main_scene_click(const std::string& scene_name) {
        TaEvent("main_scene_click", Json::Object({{"scene_name", scene_name}}));
    }
    void main_exposure(const std::string& scene_name) {
        TaEvent("main_exposure", Json::Object({{"scene_name", scene_name}}));
    }
    void click_dongtaiimg(const std::string& dt_id) { TellPost("click_dongtaiimg", dt_id); }
    void zan_dongtai(const std::string& dt_id) { TellPost("zan_dongtai", dt_id); }
    void click_pl_dt(const std::string& dt_id) { TellPost("click_pl_dt", dt_id); }
    void pinlun_dt(const std::string& dt_id) { TellPost("pinlun_dt", dt_id); }
    void share_dt(const std::string& dt_id) { TellPost("share_dt", dt_id); }
    void dt_exposure(const std::string& dt_id) { TellPost("dt_exposure", dt_id); }
    void click_dt_tab(const std::string& tab) {
        TaEvent("click_dt_tab", Json::Object({{"tab", tab}}));
    }
    void pz_dt() { TaEvent("pz_dt"); }

    // -- Guides and tasks ------------------------------------------------------------------------------
    // `type`: 0 the step begins, 1 it is done.
    void TaEvent_NewbieGuide(const std::string& key, const std::string& source, int type);
    void TaEvent_Task(const std::string& task_type, const std::string& task_name);

    // -- Requests, downloads and the link --------------------------------------------------------------
    void TaEvent_HttpPost(const std::string& protocol);
    // What became of the attempt `times`, after `dur` seconds.
    void RequestReport(const std::string& protocol, bool isok, const std::string& message,
                       float dur, int times);
    void RequestTimeOut(const std::string& protocol) {
        TaEvent("requesttimeout", Json::Object({{"protocal", protocol}}));
    }
    void startgetcfg() { TaEvent("startgetcfg"); } // the tables are awaited
    void getcfgcom() { TaEvent("getcfgcom"); }     // and there
    void ResLoadNotExit(const std::string& downType, const std::string& content,
                        const std::string& scene_name); // "": outside rooms
    void Socketstatistics(int type); // connecting again: 1 starts, 2 has worked, 3 was cancelled

    // -- Rooms: without one, nothing is sent -----------------------------------------------------------
    void ComeInSceneDetail(const Shared<RoomData>& roomData, int source);
    // `from_type`: 1 from a page, 2 from another room.
    void ComeInRoom(const Shared<RoomData>& roomData, bool isin, int from_type = 1);
    void StartRoomLoad(const Shared<RoomData>& roomData, int from_type);
    void EndSceneLoad(const Shared<RoomData>& roomData);
    void SceneTimeStart();
    float SceneTimeEnd(const Shared<RoomData>& roomData); // gives the seconds, 0 for none
    void scene_startcreate_player();
    void scene_create_playerCom();
    void scene_Priorty1Load(bool isstart) {
        TaEvent(isstart ? "scene_Priorty1LoadStart" : "scene_Priorty1LoadEnd");
    }

    // -- Games: `votenum` is the last round, `time` the game's seconds, `exitcount` who is still there ---
    void Lrs_Game_Ready() { TaEvent("lrs_game_ready"); }
    void start_lrs_game(eLRSIdentity identity) { TellCareer("start_lrs_game", EnumName(identity)); }
    void end_lrs_game(int votenum, int result, float time, int exitcount) {
        TellResult("end_lrs_game", votenum, result, time, exitcount);
    }
    void tks_game_ready() { TaEvent("tks_game_ready"); }
    void start_tks_game(eSKIdentity identity) { TellCareer("start_tks_game", EnumName(identity)); }
    void end_tks_game(int votenum, int result, float time, int exitcount) {
        TellResult("end_tks_game", votenum, result, time, exitcount);
    }
    void TKStask(const std::string& task_name, bool isstart) {
        TaEvent(isstart ? "start_tks_task" : "end_tks_task",
                Json::Object({{"task_name", task_name}}));
    }

protected:
    void SendWaiting(); // by their names, in the order in which those came first

private:
    std::string GetTaEvent_AppsflyerList(const std::string& eventName);
    void TellPost(const char* eventName, const std::string& dt_id);
    void TellCareer(const char* eventName, const std::string& career);
    void TellResult(const char* eventName, int votenum, int result, float time, int people);

    std::string mTaEvent_AppsflyerList; // the steps told so far on this device, each with ";"
    Map<std::string, std::vector<std::string>> mInitTaEventDic;
    // When it began, in seconds since the start; 0: it doesn't run.
    double startloadtime = 0, startTime = 0, createplayertime = 0;
};
