// AiController: everybody else in the room: makes their avatars, moves and removes them, and draws the
// nearest ones only.
//
//   if (auto friend_ = AiController::GetInstance()->GetAi(userId))
//
// Not in use yet: SetAiCreateCom.
#pragma once

#include "core/Singleton.h"
#include "player/others/AIUserInfo.h"

class AIPreLoad;
class Ai;
namespace Protos {
struct RoomInfo;
struct RoomUserInfo;
struct SyncPush;
struct UserInfo;
} // namespace Protos
namespace engine {
struct Clip;
}

class AiController final : public Singleton<AiController> {
    DESCRIBED(AiController)

    // `isfristcoming`: they were there when the user came; then the snapshot tells where they sit.
    void CreateRoomUser(const Shared<Protos::RoomUserInfo>& user, bool isfristcoming,
                        const Shared<Protos::RoomInfo>& snapshot = {});
    void AddAIUserInfo(const Protos::RoomUserInfo& user);
    // Somebody has changed clothes, say. Some servers push all that they ever shared: what is new in it
    // comes back. A single value is news, even if it is the last one once more.
    std::string SetUserPush(const Protos::UserInfo& userInfo);
    void BuildAnew(const std::string& userId); // after they have got another body
    void GoOut(const std::string& userId);
    void ClearAll();
    // False: they have left and come again while the user had no link.
    bool HasStayed(const Protos::RoomUserInfo& user) const;
    void SyncPush(const Protos::SyncPush& push);
    void SyncPush(const std::string& text); // "1002:wave"

    // What somebody shares by that key for as long as they are here; "" for nothing.
    std::string StateOf(const std::string& userId, const std::string& key) const;
    // Whoever still waits to be built is built now. None while their clothes are being downloaded, nor of those who
    // wait while somebody else comes: who hears of that would hear of them in the middle of it.
    Ref<Ai> GetAi(const std::string& userId);
    bool IsWaiting(const std::string& userId) const { return waiting_.contains(userId); }
    Shared<AIUserInfo> GetAIUserInfo(const std::string& userId) const;
    const Map<std::string, Ref<Ai>>& All() const { return aiDic; }
    // Of all but whom the user leads, also of those whose avatar isn't there yet.
    std::vector<Vector3> Places() const;
    void SetAiCreateCom(const std::string& userId, const Callback<>& callback); // once, when built
    void AiCreateCom(const std::string& userId);

    void StartAiNumber(); // draws only those in sight, and not too many
    void EndAiNumber();
    void PhotoHideOther(const Any& hide);
    void HideAgain(); // if they are hidden: the user is with one of them, or no longer
    // See HideFrom. Whoever sits on what is `followed` belongs to the picture.
    void CameraNearOthers(Vector3 camera, std::optional<Vector3> watched = {},
                          const Ref<Node>& followed = {});
    void AiPlayAni(const std::string& clipName, const Callback<Shared<engine::Clip>>& callback);

protected:
    void Created() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    Ref<Ai> Standing(const std::string& userId) const;
    void Build(const std::string& userId);
    void Add(const Ref<Node>& avatar, const Protos::RoomUserInfo& user, bool isfristcoming,
             const Shared<Protos::RoomInfo>& snapshot);
    void Place(Ai& ai, const Protos::RoomUserInfo& user, const Shared<Protos::RoomInfo>& snapshot);
    static std::optional<Vector3> FindSeat(const std::string& userId,
                                           const Protos::RoomInfo& snapshot);
    void TellCount();
    Routine IELook();
    void Look(int most);
    void ShowOthers(); // shows or hides them, after `ishide`

    bool ishide = false; // for photos
    Routine looking_;
    Map<std::string, Callback<>> createcomdic;
    Map<std::string, Ref<Ai>> aiDic;
    Map<std::string, Shared<AIPreLoad>> aipreloadDic;
    Map<std::string, Callback<>> waiting_; // what builds them, for those who aren't begun yet
    long builtIn_ = 0;                     // the frame in which somebody was asked for
    bool isComing_ = false;                // somebody, and all are told
    Map<std::string, Shared<AIUserInfo>> aiUserInfoDic;
    Map<std::string, Shared<Protos::RoomUserInfo>> airoomuserinfo; // as of now
};
