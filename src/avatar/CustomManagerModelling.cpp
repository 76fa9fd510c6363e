// What stands behind the user's avatar on its stage, and the pose in which it stands: chosen in the editor, kept
// by the server, and shown on pages of theirs.
#include "assets/cache/ResourceManager.h"
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/StageBackdrop.h"
#include "avatar/face/ExpressionManager.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/SaveData.h"
#include "config/account/MainAccountData.h"
#include "engine/animation/Animator.h"
#include "net/http/SharedCall.h"
#include "player/actions/AniController.h"
#include "util/ConstantUtils.h"

DESCRIBE(CustomManager::UserModellingSet, Record,
         FIELDS(bgpath, anipath, expressname, expressdetail))

using SharedCall::Ask;
using UserModellingSet = CustomManager::UserModellingSet;

// -- On the server -------------------------------------------------------------------------------------------------

// Older clients kept both under other names.
static void TakeOlder(UserModellingSet& set, const Json& kept) {
    if (set.bgpath.empty() && !kept["bgdata"].AsText().empty())
        set.bgpath = kept["bgdata_save"].AsText();
    if (set.anipath.empty())
        set.anipath = kept["animationdata_save"].AsText();
}

// None when the user has chosen nothing yet.
static std::optional<CustomManager::Modelling> Read(const Json& reply) {
    std::string flat = reply["user_info"]["modelling"].AsText();
    std::string studio = reply["user_info"]["modelling_3d"].AsText();
    for (auto* text : {&flat, &studio})
        if (*text == "null")
            text->clear();
    if (flat.empty() && studio.empty())
        return std::nullopt;
    auto json = Json::Parse(flat);
    auto set = json ? engine::FromJson<UserModellingSet>(*json) : nullptr;
    if (set)
        TakeOlder(*set, *json);
    if (set && !set->bgpath.empty()) // chosen after the studio
        studio.clear();
    return CustomManager::Modelling{set, studio};
}

// Somebody else may have signed in since.
UserModellingSet& CustomManager::OwnChoice() {
    if (std::exchange(ownOf_, OwnId()) != OwnId())
        own = {};
    if (!own.modelSet) {
        auto& none = *(own.modelSet = Create<UserModellingSet>());
        none.bgpath = none.anipath = none.expressname = none.expressdetail = nullptr;
    }
    return *own.modelSet;
}

// What the user has chosen since stays, also to have none: that is "", and set.
static void FillUp(CustomManager::Modelling& own, const CustomManager::Modelling& saved) {
    UserModellingSet& chosen = *own.modelSet;
    const auto kept = saved.modelSet ? saved.modelSet : Create<UserModellingSet>();
    if (!chosen.bgpath.IsSet()) {
        chosen.bgpath = kept->bgpath;
        own.Bg3DName = saved.Bg3DName;
    }
    if (!chosen.anipath.IsSet())
        chosen.anipath = kept->anipath;
    if (!chosen.expressdetail.IsSet()) {
        chosen.expressname = kept->expressname;
        chosen.expressdetail = kept->expressdetail;
    }
}

static bool HasPose(const UserModellingSet& set) {
    return !set.anipath.empty() || !set.expressdetail.empty();
}
static bool HasChosen(const CustomManager::Modelling& own) {
    return !own.Bg3DName.empty() || !own.modelSet->bgpath.empty() || HasPose(*own.modelSet);
}

void CustomManager::GetUserInfo(const Callback<>& cb, const Callback<>& userinfosuccesscb,
                                const Callback<Json>& userinfoserrorcb) {
    if (knownOf_ == OwnId())
        return cb();
    auto take = [=, this, me = OwnId()](const Json& reply) {
        if (me != OwnId())
            return userinfosuccesscb();
        const bool isKnown = std::exchange(knownOf_, me) == me; // it was asked twice
        const auto saved = Read(reply);
        OwnChoice();
        if (!isKnown)
            FillUp(own, saved.value_or(Modelling()));
        userinfosuccesscb();
        if (saved || isKnown || HasChosen(own)) // maybe just now
            cb();
    };
    Ask(PROTOCOLS::user_userInfo, {}, {this, take}, userinfoserrorcb, Asking::Quiet);
}

void CustomManager::GetOtherUserInfo(const std::string& ID, const Callback<>& cb,
                                     const Callback<Json>& refused) {
    auto take = [=, this](const Json& reply) {
        auto saved = Read(reply);
        if (!saved)
            return;
        other = *saved; // for `cb` alone: pages of several people may lie over each other
        cb();
    };
    Ask(PROTOCOLS::user_userInfo, {{"uid", ID}}, {this, take}, refused, Asking::Quiet);
}

void CustomManager::SaveUserModelInfo(const Callback<>& saved, const Callback<Json>& refused) {
    if (ownOf_ != OwnId()) // what the server has wasn't heard of, and stays
        return saved();
    if (knownOf_ != OwnId()) // or a new pose would cost them the backdrop from before
        return GetUserInfo({}, {this, [=, this] { SaveUserModelInfo(saved, refused); }}, refused);
    const bool hasSet = own.modelSet && (own.Bg3DName.empty() || HasPose(*own.modelSet));
    Ask(
        PROTOCOLS::userModellingSet,
        {{"modelling", hasSet ? engine::ToJson(own.modelSet).Write() : "null"},
         {"modelling_3d", own.Bg3DName}}, // also without one, or the last one stayed
        [=](const Json& reply) {
            Log::Info("背景动作保存成功 : " + reply.Write());
            saved();
        },
        refused);
}

void CustomManager::ForgetUserModelInfo() {
    own = {};
    ownOf_.clear();
    knownOf_.clear();               // so that the server is asked
    ChangeOtherBg("", renderScene); // it may know of none
}

// -- Behind them ---------------------------------------------------------------------------------------------------

static Ref<StageBackdrop> Backdrop(const Ref<Node>& scene, const char* name) {
    auto node = scene ? scene->FindDeep(name) : nullptr;
    return node ? node->Get<StageBackdrop>() : nullptr;
}

void CustomManager::ChangeOtherBg(const std::string& url, const Ref<Node>& scene) {
    if (auto studio = Backdrop(scene, "Bj3D"))
        studio->ShowStudio("");
    if (auto sheet = Backdrop(scene, "bj"))
        sheet->ShowPhoto(url);
}

void CustomManager::ChangeOther3DBg(const std::string& name, const Ref<Node>& scene) {
    if (auto sheet = Backdrop(scene, "bj"))
        sheet->ShowPhoto("");
    if (auto studio = Backdrop(scene, "Bj3D"))
        studio->ShowStudio(name);
}

void CustomManager::ShowBackdrop(const Modelling& chosen, const Ref<Node>& scene) {
    if (!chosen.Bg3DName.empty())
        ChangeOther3DBg(chosen.Bg3DName, scene);
    else if (chosen.modelSet)
        ChangeOtherBg(chosen.modelSet->bgpath, scene);
}

void CustomManager::ChangeBg(const std::string& url, const Ref<Node>& scene) {
    OwnChoice().bgpath = url;
    own.Bg3DName.clear();
    ChangeOtherBg(url, scene);
}

void CustomManager::Change3DBg(const std::string& name, const Ref<Node>& scene) {
    if (!scene)
        return;
    OwnChoice().bgpath = "";
    own.Bg3DName = name;
    ChangeOther3DBg(name, scene);
}

void CustomManager::SetUserModelInfo() {
    ShowBackdrop(own, renderScene);
    if (!SeesFace())
        TakePose(testPlayer, own.modelSet);
    Watcher::Dispatch(CostomRoleStateManager::CharacterViewStateUpdate); // the lists mark it
}

// -- How they stand ------------------------------------------------------------------------------------------------

void CustomManager::TakePose(const CustomRole& customRole, const Shared<UserModellingSet>& set) {
    if (!customRole || !set) // the user may have left the stage before this was known
        return;
    PlayPose(customRole, set);
    if (!set->expressdetail.empty())
        ExpressionManager::Instance()->PlayExpression(&customRole->ThisNode(), set->expressname,
                                                      set->expressdetail, false);
}

// Another one may be chosen before it comes.
void CustomManager::PlayPose(const CustomRole& customRole, const Shared<UserModellingSet>& set) {
    const std::string pose = set->anipath;
    if (!VantaClient::IsAssetName(pose))
        return;
    AniController::GetInstance()->GetAinRes(
        pose, {this, [=, this](const Shared<engine::Clip>& clip) {
                   auto animator = customRole ? customRole->Get<engine::Animator>() : nullptr;
                   bool isWanted = std::string(set->anipath) == pose &&
                                   !(SeesFace() && customRole == testPlayer);
                   if (!animator || !clip || !isWanted)
                       return;
                   if (auto look = customRole->Get<RoleHeadLookAt>())
                       look->SetCanChangeAni(false); // its small moves would end the pose
                   ConstantUtils::AnimatorOvrrideClip(animator, clip);
               }});
}

void CustomManager::ChangeAni(const Shared<ElementListData>& elementdata,
                              const CustomRole& customRole) {
    UserModellingSet& kept = OwnChoice();
    if (!elementdata) {
        kept.anipath = kept.expressname = kept.expressdetail = "";
        if (!customRole)
            return;
        if (auto look = customRole->Get<RoleHeadLookAt>())
            look->SetCanChangeAni(true);
        return ExpressionManager::Instance()->StopExpression(&customRole->ThisNode());
    }
    if (!customRole)
        return;
    if (!elementdata->extradata.empty()) {
        kept.expressname = elementdata->element_name;
        kept.expressdetail = elementdata->extradata;
        return ExpressionManager::Instance()->PlayExpression(
            &customRole->ThisNode(), elementdata->element_name, elementdata->extradata, false);
    }
    kept.anipath = elementdata->prefab_name;
    PlayPose(customRole, own.modelSet);
}
