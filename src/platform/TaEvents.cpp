/*
 * Turns what happens in the client into named analytics events with JSON properties and hands them
 * to TolvaSdk. Most functions only build the properties and go through TaEvent, which sends at
 * once when mSDKIsInit is set and otherwise keeps the event in mInitTaEventDic until SendWaiting
 * hands it over. TaEvent_af calls TolvaSdk directly and remembers on the device which steps it has
 * told. Durations come from pairs of calls that share a start time: the first sets it, the second
 * sends the difference, and sends nothing if the first never came.
 */
#include "platform/TaEvents.h"

#include "config/PhoneKeys.h"
#include "platform/TolvaSdk.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "util/GameTool.h"

using tolvasdk::TolvaSdk;

void TaEvents::TaEvent(const std::string& eventName, const Json& properties) {
    // Text is taken as finished JSON and passed on unparsed; anything else is written out here.
    std::string text = properties.IsText() ? properties.AsText() : properties.Write();
    // The platform is to get an object even for an event without properties, so null and "" both
    // become "{}".
    if (text.empty() || properties.IsNull())
        text = "{}";
    if (mSDKIsInit)
        TolvaSdk::getInstance()->taEvent(eventName, text);
    else
        AddInitTaEventDic(eventName, text);
}

void TaEvents::AddInitTaEventDic(const std::string& key, const std::string& value) {
    // Grouped by name, so the order between different names is lost: A, B, A is sent as A, A, B.
    // Within one name the order of arrival stays.
    mInitTaEventDic[key].push_back(value);
}

void TaEvents::SendWaiting() {
    // The exchange leaves the member empty before the first event goes out, so an event is handed
    // over once, and one that is added during the loop waits for the next call instead of changing
    // the map being walked.
    for (const auto& [eventName, all] : std::exchange(mInitTaEventDic, {}))
        for (const std::string& properties : all) {
            Log::Info("TaEvent " + eventName);
            TolvaSdk::getInstance()->taEvent(eventName, properties);
        }
}

void TaEvents::TaEvent_af(AppsFlyerEvent type) {
    // The first time the event is "ad_af_account_login_complete_first", later
    // "ad_af_account_login_complete"; the property "appsflyer" holds the plain name both times.
    std::string name = EnumName(type);
    TolvaSdk::getInstance()->taEvent("ad_af_" + GetTaEvent_AppsflyerList(name),
                                     Json::Object({{"appsflyer", name}}).Write());
}

// Gives the name with "_first" if the step isn't in the list yet, and adds it. The list is read
// from the device only while the member is empty.
std::string TaEvents::GetTaEvent_AppsflyerList(const std::string& eventName) {
    std::string& told = mTaEvent_AppsflyerList;
    if (told.empty())
        told = GameTool::GetString(PhoneKeys::ToldOnce);
    // The leading ";" also keeps the member from being empty, so the stored list isn't read again.
    // After one step it is ";account_login_complete;".
    if (engine::Trim(told).empty())
        told = ";";
    // Looks for the name anywhere in the text, without its ";". A new step whose name is part of
    // another's would count as told once that other one is.
    if (told.contains(eventName))
        return eventName;
    told += eventName + ";";
    // Stored while the arguments of taEvent are still being built, so the step counts as told
    // before its event goes out.
    GameTool::SetString(PhoneKeys::ToldOnce, told);
    return eventName + "_first";
}

// -- Signing in, money, sharing ------------------------------------------------------------------------

static std::string Word(std::initializer_list<const char*> words, int number) {
    // A number outside the list gives "" rather than reading past its end; callers use that for
    // values without a word.
    return number >= 0 && number < int(words.size()) ? words.begin()[number] : "";
}

static std::string Word(TaEvents::Outcome outcome) {
    // The words stand in the order of Outcome, whose value is the index: Cancel is 2 and takes the
    // third. A new outcome needs its word at the same place.
    return Word({"start", "success", "cacel", "fail"}, int(outcome));
}

void TaEvents::TaEvent_Login(const std::string& source, int type) {
    // -1 can't be an index, so it gets its word apart. The others count from 0: 3 gives the fourth
    // word, while 0 and 5 give "".
    std::string way =
        type == -1 ? "用户自己选择" : Word({"", "谷歌", "facebook", "游客", "邮箱"}, type);
    TaEvent("account_login", Json::Object({{"source", source}, {"type", way}}));
}

void TaEvents::TaEvent_Pay(const std::string& source, Outcome type, const std::string& orderId,
                           const std::string& cpOrderId, const std::string& extra,
                           const std::string& message) {
    TaEvent("PayEvent", Json::Object({{"source", source},
                                      {"type", Word(type)},
                                      {"zf_orderId", orderId},
                                      {"zf_cpOrderId", cpOrderId},
                                      {"zf_extra", extra},
                                      {"zf_message", message}}));
}

void TaEvents::TaEvent_Share(const std::string& source, Outcome type) {
    TaEvent("share", Json::Object({{"source", source}, {"type", Word(type)}}));
}

void TaEvents::pay_money_notenough(const std::string& good_id, int place,
                                   const std::string& errorCode) {
    constexpr const char *noCoins = "888886", *noDiamonds = "888888";
    // Other error codes have nothing to do with a lack of money and send nothing. "888886" is sent
    // as cost_type 1, "888888" as 2.
    if (errorCode == noCoins || errorCode == noDiamonds)
        TaEvent("pay_money_notenough", Json::Object({{"good_id", good_id},
                                                     {"place", place},
                                                     {"cost_type", errorCode == noCoins ? 1 : 2}}));
}

// -- Pages, guides and tasks ---------------------------------------------------------------------------

void TaEvents::TaEvent_View(const std::string& viewName, bool isEnter, float time) {
    TaEvent(
        "open_ui",
        Json::Object({{"ui_name", viewName}, {"ui_state", isEnter ? 1 : 2}, {"duration", time}}));
}

void TaEvents::TellPost(const char* eventName, const std::string& dt_id) {
    TaEvent(eventName, Json::Object({{"dt_id", dt_id}}));
}

void TaEvents::TaEvent_NewbieGuide(const std::string&, const std::string& source, int type) {
    TaEvent("complete_novice_guidance",
            Json::Object({{"guide_step", source}, {"type", Word({"进入", "完成"}, type)}}));
}

void TaEvents::TaEvent_Task(const std::string& task_type, const std::string& task_name) {
    TaEvent("game_task", Json::Object({{"task_type", task_type}, {"task_name", task_name}}));
}

// -- Requests, downloads and the link ------------------------------------------------------------------

void TaEvents::TaEvent_HttpPost(const std::string& protocol) {
    TaEvent("request_report_start", Json::Object({{"protocal", protocol}}));
}

void TaEvents::RequestReport(const std::string& protocol, bool isok, const std::string& message,
                             float dur, int times) {
    // The duration is kept to three decimals: 0.12341 seconds are sent as 0.123.
    TaEvent("request_report",
            Json::Object({{"protocal", protocol},
                          {"result", isok ? 1 : 2},
                          {"message", message},
                          {"duration", engine::ToFloat(engine::ToFixed(dur, 3))}}));
    // A first failure is told by the report alone; from the second attempt on, each failure also
    // sends "requesttimeout" after it.
    if (times >= 2 && !isok)
        RequestTimeOut(protocol);
}

void TaEvents::ResLoadNotExit(const std::string& downType, const std::string& content,
                              const std::string& scene_name) {
    TaEvent("resource_err",
            Json::Object({{"content", content},
                          {"type", downType},
                          {"scene_name", scene_name.empty() ? "非场景" : scene_name}}));
}

void TaEvents::Socketstatistics(int type) {
    std::string eventName =
        Word({"", "socketreconnect_start", "socketreconnect_ok", "socketreconnect_cancel"}, type);
    // Type 0 and numbers outside the list have no event name, and nothing is sent for them.
    if (!eventName.empty())
        TaEvent(eventName);
}

// -- Rooms ---------------------------------------------------------------------------------------------

// Ends a measurement.
static float SecondsSince(double& start) {
    // Setting the start to 0 lets a measurement be told only once. Callers check for 0 first,
    // since the difference would otherwise be the whole time since the start of the client.
    return float(Clock::SinceStart() - std::exchange(start, 0));
}

void TaEvents::ComeInSceneDetail(const Shared<RoomData>& room, int source) {
    if (room)
        TaEvent("open_details",
                Json::Object({{"scene_name", room->room_name}, {"source", source}}));
}

void TaEvents::ComeInRoom(const Shared<RoomData>& room, bool isin, int from_type) {
    if (!room)
        return;
    // Entering sends "scene_in" and then, through StartRoomLoad, "start_scene_load". Leaving sends
    // "scene_out" and doesn't touch a load that is being measured.
    TaEvent(isin ? "scene_in" : "scene_out",
            Json::Object({{"scene_name", room->room_name}, {"inorout", isin ? 1 : 2}}));
    if (isin)
        StartRoomLoad(room, from_type);
}

void TaEvents::StartRoomLoad(const Shared<RoomData>& room, int from_type) {
    if (!room)
        return;
    // A load that was never ended is overwritten here, so the next EndSceneLoad measures from the
    // latest start.
    startloadtime = Clock::SinceStart();
    TaEvent("start_scene_load",
            Json::Object({{"scene_name", room->room_name}, {"from_type", from_type}}));
}

// Begun at 12.0 and ended at 14.5, a load is sent with 2.5, and a second call sends nothing. The
// name and type are those of the room given here; it isn't compared with the one that
// StartRoomLoad got.
void TaEvents::EndSceneLoad(const Shared<RoomData>& room) {
    if (room && startloadtime != 0)
        TaEvent("end_scene_load", Json::Object({{"scene_name", room->room_name},
                                                {"duration", SecondsSince(startloadtime)},
                                                {"type", EnumName(MSceneType(room->room_type))}}));
}

void TaEvents::SceneTimeStart() { startTime = Clock::SinceStart(); }

float TaEvents::SceneTimeEnd(const Shared<RoomData>& room) {
    // Without a room the measurement goes on, so a later call with one still gets the full time.
    if (!room || startTime == 0)
        return 0;
    float seconds = SecondsSince(startTime);
    TaEvent("scene_duration",
            Json::Object({{"scene_name", room->room_name}, {"duration", seconds}}));
    return seconds;
}

void TaEvents::scene_startcreate_player() {
    createplayertime = Clock::SinceStart();
    TaEvent("scene_startcreate_player");
}

void TaEvents::scene_create_playerCom() {
    // Unlike the room's times, this start isn't cleared: another call measures from the same
    // scene_startcreate_player.
    if (createplayertime != 0)
        TaEvent("scene_create_playerCom",
                Json::Object({{"duration", float(Clock::SinceStart() - createplayertime)}}));
}

// -- Games ---------------------------------------------------------------------------------------------

void TaEvents::TellCareer(const char* eventName, const std::string& career) {
    TaEvent(eventName, Json::Object({{"career", career}}));
}

void TaEvents::TellResult(const char* eventName, int votenum, int result, float time, int people) {
    TaEvent(
        eventName,
        Json::Object(
            {{"votenum", votenum}, {"gameresult", result}, {"time", time}, {"people", people}}));
}
