// AniController: what avatars can do on request. It has the panel to choose from, and gets clips by their
// names for everybody:
//
//   AniController::GetInstance()->PlayAni("disco");                          // the user's avatar does it
//   AniController::GetInstance()->GetAinRes("disco", {this, &Npc::OnClip});  // none when there is no such clip
#pragma once

#include "core/events/Watcher.h"
#include "proto/records/Action_SysList.h"
#include "ui/mvc/BaseController.h"

class CustomSceneInfo;
class PreAniLandScapeView;
namespace engine {
class Animator;
class AnimatorGraph;
struct Clip;
} // namespace engine
namespace VantaClient {
class CustomRoleController;
}

ENUM(AniType, none, daily, emotion, dance, active, funny)
ENUM(AniFromType, def, lrs) // ordinary rooms, or games in which one sits

class AniController final : public brask::uikit::BaseController {
    DESCRIBED(AniController)
    using Actions = List<Shared<Action_SysList::Action_Sys>>;

    static constexpr Event<> GetList2DataCom{"GetList2DataCom"}; // a list of actions has come
    static constexpr Event<AniType> ListRefused{"ListRefused"};
    static constexpr Event<std::string> LRSpalytalkani{"LRSpalytalkani"}; // the clip, in a game

    static Ref<AniController> GetInstance() { return instance; }

    void Init() override;

    // -- For the panel ---------------------------------------------------------------------------------
    const Actions* GetSysData(AniType type); // none yet: GetList2DataCom tells when to ask again
    void SetAniType(const std::string& name) { anitype = name; }
    void SetInHome(const Shared<CustomSceneInfo>& info);

    AniType lastAniType = AniType::daily; // where the panel opens
    int lastIndex = 0;

    // -- Clips -------------------------------------------------------------------------------------------
    // The user's avatar does it as soon as it is there; the busy sign shows until then. False while it
    // walks, which the user is told.
    bool PlayAni(const std::string& clip);
    void GetAinRes(const std::string& clip, const Callback<Shared<engine::Clip>>& action);
    // Once on any animator; `complayer` runs at its end.
    Shared<engine::Clip> PlayAction(const Ref<engine::AnimatorGraph>& graph,
                                    const Ref<engine::Animator>& animator,
                                    const Shared<engine::Clip>& clip, const Callback<>& complayer);

    // -- Faces, for photos and films -----------------------------------------------------------------------
    void PlayEmoji(const std::string& face_blendshape); // not in games
    void PlayEmoji(const std::string& face_blendshape,
                   const Ref<VantaClient::CustomRoleController>& avatar);
    void EmojiReload(); // the user's own again
    void EmojiReload(const Ref<Node>& avatar);

    std::string curActionName; // last chosen
    std::string anitype;
    int ishome = 0;

private:
    void OpenAni(const Any& origin);
    void CloseAni();
    void LeaveRoom();
    void OnClip(const std::string& clip);

    static inline Ref<AniController> instance;
    Ref<PreAniLandScapeView> _preAniLandScapeView;
    Map<AniType, Actions> vantorDic;
    std::set<AniType> asked_;
    AniFromType fromType = AniFromType::def;
    bool isplayedemojied = false;
};
