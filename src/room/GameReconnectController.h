// GameReconnectController: brings users back into a game that went on without them: at once when it still
// runs here, otherwise when they say so.
#pragma once

#include "core/timers/TimeManager.h"
#include "proto/records/MSceneType.h"
#include "ui/mvc/BaseController.h"

class GameReconnectView;
class RoomData;
namespace Protos {
struct RoomRestorePush;
struct RoomRestoreResponse;
} // namespace Protos

class GameReconnectController final : public brask::uikit::BaseController {
    DESCRIBED(GameReconnectController)

    static Ref<GameReconnectController> GetInstance() { return instance; }

    void Init() override;

    // -- The server ------------------------------------------------------------------------------------------
    void RoomRestorePush(const Protos::RoomRestorePush& push); // a game is still going on
    void RoomRestoreRequest(MSceneType type);                  // once for each link
    void RoomRestoreResponse(const Protos::RoomRestoreResponse& response);
    void ResetInGameArg(); // there is a new link

    // -- The user --------------------------------------------------------------------------------------------
    void ReconnectOpera(); // asks, if there is something to return to
    void ToGoOn();
    void ToCancel();
    void CloseView();

    void ShowTip(const std::string& text); // in half a second

private:
    using RoomDone = Callback<Shared<RoomData>>;
    void OnOpenView();
    void ShowAwaited(bool isAwaited);
    void LeaveGame();
    void GetRoomData(MSceneType type, const RoomDone& done);
    void OnRoom(const Shared<RoomData>& room);
    void OnLost(bool);
    void TellEnd();
    void CloseReadyTime1();

    static inline Ref<GameReconnectController> instance;
    Ref<GameReconnectView> reconnectview;
    MSceneType curmsceneType{};   // the game that the user may return to
    MSceneType reconnectInGame{}; // was asked for over this link
    bool isReturning_ = false;    // and the answer is to come: games ask for their next round, too
    MSceneType declined_{};       // since the last room; the server may not know yet
    Shared<brask::InGameTimer> readygameTimer_1;
};
