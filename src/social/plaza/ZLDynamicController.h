// ZLDynamicController: the plaza where the user's friends stand, each as they feel. Rooms of its kind lead there.
#pragma once

#include "social/plaza/PlazaRecords.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class UntilThere;
class ZLDynamicView;
enum class Asking;
struct CFG_Vantor_State_Sys;

class ZLDynamicDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(ZLDynamicDataModel)

    // None for a state that isn't known.
    static Shared<CFG_Vantor_State_Sys> StateOf(const FruendList& person);
};

class ZLDynamicProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(ZLDynamicProxy)

    static void GetFriendList(const Callback<Shared<FriendClassListInfo>>& act,
                              const Callback<Json>& refused, Asking how);
    static void GetUserCommentList(UntilThere& board, const std::string& uid,
                                   const Callback<List<Shared<CommentList>>>& act);
    static void AddLeaveMessage(const std::string& uid, const std::string& text,
                                const Callback<>& success, const Callback<>& refused);
    static void PostMyselfState(int state_id, const std::string& state_content,
                                const Callback<>& success, const Callback<>& refused);
    static void UsetPoke(const std::string& uid);
};

class ZLDynamicController final : public brask::uikit::BaseController {
    DESCRIBED(ZLDynamicController)

    static Ref<ZLDynamicController> GetInstance() { return instance; }
    static void Register(); // lets people into rooms that are the plaza

    void Init() override;
    void Leave(); // to the hub

    Ref<ZLDynamicView> zLDynamicView; // none while the plaza is closed

private:
    void Enter();
    void OnOpen();
    void Close();
    void Turn(bool isWide);

    static inline Ref<ZLDynamicController> instance;
};
