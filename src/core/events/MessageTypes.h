// MessageTypes: the events that features share on Watcher, each with its arguments. Features keep
// their own events beside their controllers.
#pragma once

#include "core/events/Watcher.h"

// Declarations are enough here: an Event stores only a string_view and uses these types as
// template arguments. It keeps this widely shared header from pulling in the features' own
// headers.
class Ai;
class GeneralBuyComponent;
class JumpSceneComponent;
class Player;
class SceneElement;
class ScreenUIIconSet2;
class BagList;
class JsonChatDataList;
class MasterData;
class RewardData;
// The fixed underlying type makes the enum complete at this point, so it can be passed by value.
// The definition has to repeat ": int".
enum class ShowGameViewBtnType : int;
enum class UseInteractionState : int;
namespace ObjComponentConfig {
class BasketBallSaveData;
}

// Ties each event name to its argument types, so On, Off and Dispatch are checked at compile time.
// At run time only the string is the key: two constants with the same string would share one
// chain, and the table would throw where their types differ. The constants belong to no bus;
// whoever sends and whoever listens must use the same one, since each bus has its own table.
struct MessageTypes {
    // Without arguments.
    static constexpr Event<> movehandleholdup{"movehandleholdup"};
    static constexpr Event<> camerastartpos{"camerastartpos"};
    // A key of its own beside camerastartpos: names match as a whole, never by their beginning, so
    // a listener of one doesn't hear the other.
    static constexpr Event<> camerastartposDDT{"camerastartposDDT"};
    static constexpr Event<> jumphandle{"jumphandle"};
    static constexpr Event<> jumphandleEnter{"jumphandleEnter"};
    static constexpr Event<> jumphandleExit{"jumphandleExit"};
    static constexpr Event<> dancehandle{"dancehandle"};
    static constexpr Event<> VehicleOffHide{"VehicleOffHide"};
    static constexpr Event<> getoffCar{"getoffCar"};
    static constexpr Event<> SceneQuit{"SceneQuit"};
    static constexpr Event<> SceneCreateOk{"SceneCreateOk"};
    static constexpr Event<> fishThrowPoleClick{"fishThrowPoleClick"};
    static constexpr Event<> fishCollectPoleClick{"fishCollectPoleClick"};
    static constexpr Event<> fishPickUpExitController{"fishPickUpExitController"};
    static constexpr Event<> PayMoneyReturn{"PayMoneyReturn"};
    static constexpr Event<> InitNewbieGuideConfig{"InitNewbieGuideConfig"};
    static constexpr Event<> NewbieGuide_GuideEnd{"NewbieGuide_GuideEnd"};
    static constexpr Event<> OpenBagHandle{"OpenBagHandle"};
    static constexpr Event<> CloseTriggerFish{"CloseTriggerFish"};
    static constexpr Event<> NewbieGuide_GuideLine_Vehicle{"NewbieGuide_GuideLine_Vehicle"};
    static constexpr Event<> Close_CommonBuy{"Close_CommonBuy"};
    static constexpr Event<> Charge_First_Rward{"Charge_First_Rward"};
    static constexpr Event<> Close_CommonGet{"Close_CommonGet"};
    static constexpr Event<> PlayerEnterSceneOk{"PlayerEnterSceneOk"};
    static constexpr Event<> StartLearnGuiderClose{"StartLearnGuiderClose"};
    // Unlike its neighbours this one has an argument, so its listeners must take a bool; false
    // hides the button.
    static constexpr Event<bool> OpenStartLeartBut{"OpenStartLeartBut"}; // shows or hides the lessons' button
    static constexpr Event<> VehilceGuide{"VehilceGuide"};
    static constexpr Event<> RoomJoinOK{"RoomJoinOK"};
    static constexpr Event<> PlayerFootballShootAimationCall{"PlayerFootballShootAimationCall"};
    static constexpr Event<> NewSend_SceneJump{"NewSend_SceneJump"};
    static constexpr Event<> OnClickExitProp{"OnClickExitProp"};
    static constexpr Event<> ShowCommodityShowcaseUpdate{"ShowCommodityShowcaseUpdate"};
    static constexpr Event<> FireworkThrowClick{"FireworkThrowClick"};
    static constexpr Event<> FireworkOnQuit{"FireworkOnQuit"};
    static constexpr Event<> FireworkOnClickQuit{"FireworkOnClickQuit"};
    static constexpr Event<> paymentOrderInfoSure{"paymentOrderInfoSure"};
    static constexpr Event<> TriggerICONCLOSE{"TriggerICONCLOSE"};
    static constexpr Event<> SetQualityLevel{"SetQualityLevel"};
    static constexpr Event<> cancelDoubleAction{"cancelDoubleAction"};
    static constexpr Event<> WorldGuideNewUser{"WorldGuideNewUser"};
    static constexpr Event<> RevivePointEvent{"RevivePointEvent"};
    static constexpr Event<> MianRequestCom{"MianRequestCom"}; // the hub has its data

    // Shown or hidden, on or off.
    static constexpr Event<bool> camerahandleTouch{"camerahandleTouch"};
    // Sent through this constant, a 1 is converted to true. Sent by its text, as
    // Dispatch("camerahandleenabled", 1), the type is deduced as void(int), and Find throws if
    // listeners for bool are there.
    static constexpr Event<bool> camerahandleenabled{"camerahandleenabled"};
    static constexpr Event<bool> camerascaleswitch{"camerascaleswitch"};
    static constexpr Event<bool> camerablockenable{"camerablockenable"};
    static constexpr Event<bool> camerastophandle{"camerastophandle"};
    static constexpr Event<bool> showswing{"showswing"};
    static constexpr Event<bool> Showyushebtn{"Showyushebtn"};
    static constexpr Event<bool> Showbackbtn{"Showbackbtn"};
    static constexpr Event<bool> Showrecordbtn{"Showrecordbtn"};
    static constexpr Event<bool> ShowyushebtnCheckState{"ShowyushebtnCheckState"};
    static constexpr Event<bool> showXuanZhuanbtn{"showXuanZhuanbtn"};
    static constexpr Event<bool> swimUp{"swimUp"};
    static constexpr Event<bool> swimDown{"swimDown"};
    static constexpr Event<bool> getoffIconShow{"getoffIconShow"};
    static constexpr Event<bool> cameraRefershUiGameShow{"cameraRefershUiGameShow"};
    static constexpr Event<bool> cameraRefershUiClick{"cameraRefershUiClick"};
    static constexpr Event<bool> actionExitUIGameShow{"actionExitUIGameShow"};
    static constexpr Event<bool> fishThrowPoleUI{"fishThrowPoleUI"};
    static constexpr Event<bool> fishCollectPoleUI{"fishCollectPoleUI"};
    static constexpr Event<bool> fishPickUpExitUI{"fishPickUpExitUI"};
    // The key is "FishEffect", not the constant's name. Code that sends or listens by text has to
    // use the key.
    static constexpr Event<bool> FishedEffect{"FishEffect"};
    // Here too the key differs from the constant: it is "Driving_CAR_YES_OR_NO".
    static constexpr Event<bool> IsDriving{"Driving_CAR_YES_OR_NO"};
    static constexpr Event<bool> showsShootUI{"showsShootUI"};
    static constexpr Event<bool> FireDown{"FireDown"};
    static constexpr Event<bool> FireworkOnSet{"FireworkOnSet"};
    static constexpr Event<bool> ChangRayState{"ChangRayState"};

    // One text.
    static constexpr Event<std::string> loadprogressdes{"loadprogressdes"};
    // Texts travel as std::string even when sent by name with a literal, because SentAs turns
    // whatever converts to a string into one. Listeners by name must therefore state std::string,
    // not const char*.
    static constexpr Event<std::string> VehicleTestDrive{"VehicleTestDrive"};
    static constexpr Event<std::string> NewbieGuide_Title{"NewbieGuide_Title"};
    static constexpr Event<std::string> Open_Reward{"Open_Reward"};
    static constexpr Event<std::string> RoomLeave{"RoomLeave"};
    static constexpr Event<std::string> FirebaseNotifyData{"FirebaseNotifyData"};
    static constexpr Event<std::string> ShowOtherDongtai{"ShowOtherDongtai"};
    static constexpr Event<std::string> PokerSyncResponse{"PokerSyncResponse"};
    static constexpr Event<std::string> ShowCommodityShowcase{"ShowCommodityShowcase"};
    static constexpr Event<std::string> BlockThisUser{"BlockThisUser"};
    static constexpr Event<std::string> UnBlockThisUser{"UnBlockThisUser"};

    // One number.
    static constexpr Event<float> voicevolumechange{"voicevolumechange"};
    // Not the same event as LoadWatcher's LoadProgressValue: that one has another key and lives in
    // another bus's table, so sending one never reaches listeners of the other.
    static constexpr Event<float> loadprogressvalue{"loadprogressvalue"};
    // A plain 0.5 is a double. This constant converts it to float, but
    // Dispatch("camerascalehandle", 0.5) looks for void(double) and throws when float listeners
    // exist; by text it has to be 0.5f.
    static constexpr Event<float> camerascalehandle{"camerascalehandle"};
    static constexpr Event<float> cameratargetheight{"cameratargetheight"};
    static constexpr Event<float> cameratargerotatey{"cameratargerotatey"};
    // From here on the number is an int, so a fraction sent through the constant is cut off: 2.7
    // arrives as 2.
    static constexpr Event<int> VehicleTrigger{"VehicleTrigger"};
    static constexpr Event<int> VehicleCreateClear{"VehicleCreateClear"};
    static constexpr Event<int> VehicleEnter{"VehicleEnter"};
    static constexpr Event<int> FireworkShowCountDown{"FireworkShowCountDown"};

    // A value of any kind.
    static constexpr Event<Any> PlayerMoveVelocity{"PlayerMoveVelocity"};
    // The type check ends at Any: the table sees void(Any) whatever is inside. Sender and
    // listeners must agree on the content themselves, and a change of it on one side still
    // compiles.
    static constexpr Event<Any> PlayerFootballUI{"PlayerFootballUI"};
    static constexpr Event<Any> PlayerFootballShootAimation{"PlayerFootballShootAimation"};
    static constexpr Event<Any> PlayerFootballShootJoystick{"PlayerFootballShootJoystick"};

    // One object or record.
    static constexpr Event<Ref<Player>> createplayer{"createplayer"};
    // The exact type counts. Sent by text, a Ref to a class derived from Player makes a different
    // signature and is refused; the constant fixes Ref<Player> for both sides.
    static constexpr Event<Ref<Player>> jumponplatform{"jumponplatform"};
    static constexpr Event<Ref<Player>> jumponDown{"jumponDown"};
    static constexpr Event<Ref<Ai>> AiCreatSure{"AiCreatSure"};
    // The key has an underscore that the constant lacks: "NPCGuideSendGift_Exit".
    // NPCGuideSendGiftEnter differs from its key in the same way.
    static constexpr Event<Ref<Node>> NPCGuideSendGiftExit{"NPCGuideSendGift_Exit"};
    static constexpr Event<Ref<Node>> WorldGuide{"WorldGuide"};
    static constexpr Event<Ref<Node>> WorldGuideNew{"WorldGuideNew"};
    static constexpr Event<Shared<BagList>> bag_seed_use{"bag_seed_use"};
    // Carries the same type as bag_seed_use, so a handler attached to the wrong one of the two
    // compiles without complaint.
    static constexpr Event<Shared<BagList>> BagInfoChange{"BagInfoChange"};
    static constexpr Event<Vector3> cameraPTKMove{"cameraPTKMove"};
    // Takes a Vector2 while cameraPTKMove takes a Vector3; a handler can't simply be moved from
    // one to the other.
    static constexpr Event<Vector2> cameramovehandle{"cameramovehandle"};
    static constexpr Event<Ref<GeneralBuyComponent>> GeneralBuyEvent{"GeneralBuyEvent"};
    static constexpr Event<Ref<ScreenUIIconSet2>> TQvTriggerEvent{"TQvTriggerEvent"};
    static constexpr Event<Shared<JsonChatDataList>> ChatMessageShow{"ChatMessageShow"};

    // A callback for when the receiver is done.
    static constexpr Event<Callback<>> openloadui{"openloadui"};
    // Each listener is handed the callback, so two listeners that both call it run it twice. With
    // no listener, Send returns early and the callback is never run; a sender that waits for it
    // would wait forever. Dispatch returning means only that the listeners have returned, not that
    // the callback has run.
    static constexpr Event<Callback<>> closeloadui{"closeloadui"};
    static constexpr Event<Callback<>> RefreshScene_Back{"RefreshScene_Back"};

    // Several arguments.
    static constexpr Event<std::string, int> friendFollow{""}; // user id, follow state
    // The user id comes first and the state second, as in friendFollow. RoomLeave has only a text,
    // so a handler of one doesn't fit the other.
    static constexpr Event<std::string, int> roomoffline{"roomoffline"}; // user id, offline
    static constexpr Event<std::string, std::string> loadprogressdesdownload{
        "loadprogressdesdownload"};
    // user id, name
    static constexpr Event<std::string, std::string> UpdateUserNickName{"UpdateUserNickName"};
    // The signed-in user has changed.
    static constexpr Event<bool, Shared<MasterData>> UpdateUserInfoByRoleAvatar{
        "UpdateUserInfoByRoleAvatar"};
    // Both axes are floats, so swapping them compiles and shows only in the movement. The order
    // has to be the same in the sender and in every listener.
    static constexpr Event<float, float> movehandle{"movehandle"}; // stick axes
    // Has the same signature as movehandle; only the key keeps drags and the stick apart.
    static constexpr Event<float, float> camerahandle{"camerahandle"}; // drag axes
    // on water, under water
    static constexpr Event<bool, bool> waterStateChange{"waterStateChange"};
    // Two bools that the compiler can't tell apart: with (false, true) the horn is off and the
    // light on.
    static constexpr Event<bool, bool> VehicleOtherhandle{"VehicleOtherhandle"}; // horn, light
    // bool and int convert into each other, so a swapped call compiles: sending (5, true) arrives
    // as shown = true and id = 1. Shown goes first.
    static constexpr Event<bool, int> closeUniversal_but{"closeUniversal_but"}; // shown, id
    // button, shown
    static constexpr Event<ShowGameViewBtnType, bool> ShowgameviewSomeBtn{"ShowgameviewSomeBtn"};
    // back to normal, offset
    static constexpr Event<bool, Vector3> camerachangeoffset{"camerachangeoffset"};
    // leaves the team
    static constexpr Event<Ref<JumpSceneComponent>, bool> JumpScene{"JumpScene"};
    static constexpr Event<bool, Shared<ObjComponentConfig::BasketBallSaveData>> basketballShowUi{
        "basketballShowUi"};
    // The state is a scoped enum, which doesn't convert to or from bool, so swapped arguments fail
    // to compile here.
    static constexpr Event<bool, UseInteractionState> ComponentInteractionState{
        "ComponentInteractionState"};
    // user id
    static constexpr Event<Ref<Node>, std::string> NPCGuideSendGiftEnter{"NPCGuideSendGift_Enter"};
    // The first argument is an Any, so nothing checks what is to be shown; the callback takes no
    // arguments and can't report which item was confirmed.
    static constexpr Event<Any, Callback<>> Open_CommonGet{"Open_CommonGet"}; // confirmed
    // confirmed
    static constexpr Event<Any, Callback<>> Open_CommonGet_Shop{"Open_CommonGet_Shop"};
    // Same signature as Open_CommonGet_Shop, but the callback tells of closing, not of confirming.
    // Swapping the two events compiles and changes when the sender goes on.
    static constexpr Event<Any, Callback<>> Open_CommonGet_Shop2{"Open_CommonGet_Shop2"}; // closed
    // Names its record type instead of Any, so the compiler refuses any unrelated content.
    static constexpr Event<Shared<RewardData>, Callback<>> Open_CommonGet_Reward{
        "Open_CommonGet_Reward"};
    // Dispatch(Task_Update_num, 2, 5) reaches listeners as daily = 2 and achievements = 5.
    // Task_Update_num_reduce has the same signature under its own key, so hearing both takes two
    // calls of On.
    static constexpr Event<int, int> Task_Update_num{"Task_Update_num"}; // daily, achievements
    // daily, achievements
    static constexpr Event<int, int> Task_Update_num_reduce{"Task_Update_num_reduce"};
    // unread messages, notifications
    static constexpr Event<int, int> MessageNoread{"MessageNoread"};
    // unread messages, notifications
    static constexpr Event<int, int> MessageNoreadUpdate{"MessageNoreadUpdate"};
    static constexpr Event<Json, Json> UpdateTaskComplete{"UpdateTaskComplete"};
    // bought, failed
    static constexpr Event<Any, Callback<>, Callback<Json>> Open_CommonBuy{"Open_CommonBuy"};
    // The two callbacks differ in type: success brings nothing, failure brings a Json. A listener
    // has to keep that order even if it uses only one of them.
    static constexpr Event<Any, Callback<>, Callback<Json>> Open_CommonBuy_Shop{
        "Open_CommonBuy_Shop"};
    // Here both callbacks have the same type, so the compiler can't notice when they are swapped;
    // the order is up to sender and listener.
    static constexpr Event<std::string, Callback<>, Callback<>> AddFriend_EnterFriend{
        "AddFriend_EnterFriend"};
    // Three floats and then a bool, all convertible into one another, so a wrong order compiles.
    // Leaving one out doesn't, as the constant fixes the number of arguments at four.
    static constexpr Event<float, float, float, bool> VehicleShowmovehandle{
        "VehicleShowmovehandle"};
    // Four ints with nothing but their position to tell them apart. A change of order has to be
    // made in the senders and in every listener at once, as neither the compiler nor the table
    // would notice it.
    static constexpr Event<int, int, int, int> Money_Update{"Money_Update"};

    // On the loading bus only.
    static constexpr Event<Ref<SceneElement>, std::string> SceneElementCreateOk{
        "SceneElementCreateOk"};

    // Used by nobody yet; the first user gives them their arguments.
    static constexpr Event<> cameraRotateOffset{"cameraRotateOffset"};
    static constexpr Event<> cameraPositionOffset{"cameraPositionOffset"};
    static constexpr Event<> setPlayerPosComplete{"setPlayerPosComplete"};
    static constexpr Event<> InteractionVehicleState{"InteractionVehicleState"};
    static constexpr Event<> PaymentState{"PaymentState"};
    static constexpr Event<> NewbieGuide_Update{"NewbieGuide_Update"};
    static constexpr Event<> PlayerFootballShoot{"PlayerFootballShoot"};
    static constexpr Event<> SceneDetailBuy{"SceneDetailBuy"};
    static constexpr Event<> PlayMate_InputFieldEndEdit{"PlayMate_InputFieldEndEdit"};
    static constexpr Event<> PlayMate_ChatWorld{"PlayMate_ChatWorld"};
    static constexpr Event<> PlayMate_ChatTeam{"PlayMate_ChatTeam"};
};
