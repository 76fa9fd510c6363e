// What stands behind the user's avatar on its stage, and the pose in which it stands: chosen in the editor, kept
// by the server, and shown on pages of theirs.
#include "assets/cache/ResourceManager.h"
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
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
    return CustomManager::Modelling{json ? engine::FromJson<UserModellingSet>(*json) : nullptr,
                                    studio};
}

// Somebody else may have signed in since.
UserModellingSet& CustomManager::OwnChoice() {
    if (std::exchange(ownOf_, OwnId()) != OwnId())
        own = {};
    if (!own.modelSet)
        own.modelSet = Create<UserModellingSet>();
    return *own.modelSet;
}

void CustomManager::GetUserInfo(const Callback<>& cb, const Callback<>& userinfosuccesscb,
                                const Callback<Json>& userinfoserrorcb) {
    if (!HasChanged && own.modelSet && ownOf_ == OwnId())
        return cb();
    auto take = [=, this, me = OwnId()](const Json& reply) {
        userinfosuccesscb();
        if (me != OwnId())
            return;
        auto saved = Read(reply);
        OwnChoice();
        if (!saved)
            return;
        own = *saved;
        cb();
    };
    Ask(PROTOCOLS::user_userInfo, {}, {this, take}, userinfoserrorcb, Asking::Quiet);
}

void CustomManager::GetOtherUserInfo(const std::string& ID, const Callback<>& cb) {
    other = {};
    auto take = [=, this, asked = ++otherAsked_](const Json& reply) {
        auto saved = Read(reply);
        if (!saved || asked != otherAsked_)
            return;
        other = *saved;
        cb();
    };
    Ask(PROTOCOLS::user_userInfo, {{"uid", ID}}, {this, take}, &SharedCall::Ignore, Asking::Quiet);
}

void CustomManager::SaveUserModelInfo() {
    if (ownOf_ != OwnId()) // what the server has wasn't heard of, and stays
        return;
    SharedCall::Form form{
        {"modelling", own.modelSet ? engine::ToJson(own.modelSet).Write() : "null"}};
    if (!own.Bg3DName.empty())
        form["modelling_3d"] = own.Bg3DName;
    Ask(
        PROTOCOLS::userModellingSet, form,
        [](const Json& reply) { Log::Info("背景动作保存成功 : " + reply.Write()); },
        &SharedCall::Ignore);
}

void CustomManager::ForgetUserModelInfo() {
    own = {};
    ownOf_.clear();                 // so that the server is asked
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

void CustomManager::ChangeBg(const std::string& url, const Ref<Node>& scene) {
    OwnChoice().bgpath = url;
    own.Bg3DName.clear();
    ChangeOtherBg(url, scene);
}

void CustomManager::Change3DBg(const std::string& name, const Ref<Node>& scene) {
    if (!scene)
        return;
    OwnChoice();
    own = {nullptr, name};
    ChangeOther3DBg(name, scene);
}

void CustomManager::SetUserModelInfo() {
    if (!own.Bg3DName.empty())
        ChangeOther3DBg(own.Bg3DName, renderScene);
    else if (own.modelSet)
        ChangeOtherBg(own.modelSet->bgpath, renderScene);
}

// -- How they stand ------------------------------------------------------------------------------------------------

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
    const std::string pose = elementdata->prefab_name;
    kept.anipath = pose;
    if (!VantaClient::IsAssetName(pose))
        return;
    AniController::GetInstance()->GetAinRes(
        pose, {this, [=, this](const Shared<engine::Clip>& clip) {
                   auto animator = customRole ? customRole->Get<engine::Animator>() : nullptr;
                   bool isWanted = own.modelSet && std::string(own.modelSet->anipath) == pose;
                   if (animator && clip && isWanted)
                       ConstantUtils::AnimatorOvrrideClip(animator, clip);
               }});
}
