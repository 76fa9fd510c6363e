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

// Keeps the user's backdrop and pose, and puts them on a stage. A change is a small function that
// is run on `own` at once and also put into `choices_`; loading and saving both read the server's
// copy and run that list over it, so fields the user hasn't touched keep what the server has.
// Pictures and studios are shown straight away, while the clip of a pose comes later and is
// checked again before it is played. `isOwnKnown_` says whether `own` already rests on a reply.
DESCRIBE(CustomManager::UserModellingSet, Record,
         FIELDS(bgpath, anipath, expressname, expressdetail))

using SharedCall::Ask;
using UserModellingSet = CustomManager::UserModellingSet;

// -- On the server -------------------------------------------------------------------------------------------------

// Older clients kept both under other names.
static void TakeOlder(UserModellingSet& set, const Json& kept) {
    // A set that has its own bgpath keeps it. The older picture counts only if bgdata has text as
    // well; with bgdata empty, bgdata_save is ignored.
    if (set.bgpath.empty() && !kept["bgdata"].AsText().empty())
        set.bgpath = kept["bgdata_save"].AsText();
    if (set.anipath.empty())
        set.anipath = kept["animationdata_save"].AsText();
}

// None when the user has chosen nothing yet.
static std::optional<CustomManager::Modelling> Read(const Json& reply) {
    std::string flat = reply["user_info"]["modelling"].AsText();
    std::string studio = reply["user_info"]["modelling_3d"].AsText();
    // SaveUserModelInfo writes the word "null" for a set that isn't needed, so that word has to
    // count as nothing here.
    for (auto* text : {&flat, &studio})
        if (*text == "null")
            text->clear();
    if (flat.empty() && studio.empty())
        return std::nullopt;
    CustomManager::Modelling chosen;
    // A text that can't be read leaves the empty set which Modelling creates, so modelSet can be
    // used without a test.
    auto json = Json::Parse(flat);
    if (auto set = json ? engine::FromJson<UserModellingSet>(*json) : nullptr) {
        // Must come before the test of bgpath below: a photo under an older name also wins over
        // the studio.
        TakeOlder(*set, *json);
        chosen.modelSet = set;
    }
    if (chosen.modelSet->bgpath.empty()) // both may be kept: then the photo was chosen last
        chosen.Bg3DName = studio;
    return chosen;
}

// Runs the choices from oldest to newest, so the last one wins: photo "a", then studio "b", ends
// with an empty bgpath and Bg3DName "b". Without a saved look they start from an empty one.
static CustomManager::Modelling WithChoices(const std::optional<CustomManager::Modelling>& saved,
                                            const std::vector<CustomManager::Choice>& choices) {
    auto all = saved.value_or(CustomManager::Modelling());
    for (const auto& choice : choices)
        choice(all);
    return all;
}

// A choice may run several times and on different Modellings, so it has to set fixed values that
// it captured and not build on what it finds there.
void CustomManager::Choose(const Choice& choice) {
    choice(own);
    choices_.push_back(choice);
}

void CustomManager::GetUserInfo(const Callback<>& cb, const Callback<>& userinfosuccesscb,
                                const Callback<Json>& userinfoserrorcb) {
    // When `own` is known, `cb` runs before this returns, and userinfosuccesscb isn't called.
    if (isOwnKnown_)
        return cb();
    auto take = [=, this](const Json& reply) {
        const auto saved = Read(reply);
        isOwnKnown_ = true;
        // Choices made while the request was under way are in the list by now, so the reply
        // doesn't undo them.
        own = WithChoices(saved, choices_);
        userinfosuccesscb();
        // With nothing saved and nothing chosen there is nothing to show: userinfosuccesscb has
        // been called, `cb` is not.
        if (saved || !choices_.empty())
            cb();
    };
    Ask(PROTOCOLS::user_userInfo, {}, {this, take}, userinfoserrorcb, Asking::Quiet);
}

void CustomManager::GetOtherUserInfo(const std::string& ID, const Callback<>& cb,
                                     const Callback<Json>& refused) {
    auto take = [=, this](const Json& reply) {
        auto saved = Read(reply);
        // Someone who has chosen nothing causes neither callback, and `other` keeps its last
        // value.
        if (!saved)
            return;
        other = *saved; // for `cb` alone: pages of several people may lie over each other
        cb();
    };
    Ask(PROTOCOLS::user_userInfo, {{"uid", ID}}, {this, take}, refused, Asking::Quiet);
}

// A name without expressdetail doesn't count, since TakePose plays an expression by its detail.
static bool HasPose(const UserModellingSet& set) {
    return !set.anipath.empty() || !set.expressdetail.empty();
}

// Reads the server's copy first, runs the choices over it and sends the result. If either request
// is refused, the choices stay for the next attempt.
void CustomManager::SaveUserModelInfo(const Callback<>& saved, const Callback<Json>& refused) {
    if (choices_.empty())
        return saved();
    // Remembers how many choices go out. If 3 were sent and a fourth came meanwhile, 4 differs
    // from 3 and the whole list stays; running the first three again does no harm, as they set the
    // same values.
    auto done = [=, this, sent = choices_.size()](const Json& reply) {
        Log::Info("背景动作保存成功 : " + reply.Write());
        if (choices_.size() == sent) // and nothing more meanwhile
            choices_.clear();
        // What was sent may hold changes from another phone that `own` lacks, so the next
        // GetUserInfo has to ask again.
        isOwnKnown_ = false;
        saved();
    };
    // Takes a copy of the list, so that what is sent matches the number in `done` even if the user
    // goes on choosing.
    auto send = [=, this, choices = choices_](const Json& reply) {
        const auto [set, studio] = WithChoices(Read(reply), choices);
        // A studio without a pose sends "null" for the set. Without a studio the set goes out even
        // when it is empty, and so Read can tell the stage's own scenery, once chosen, from no
        // choice at all.
        const bool hasSet = studio.empty() || HasPose(*set);
        Ask(PROTOCOLS::userModellingSet,
            {{"modelling", hasSet ? engine::ToJson(set).Write() : "null"},
             {"modelling_3d", studio}}, // "" too, or the server keeps the last one
            {this, done}, refused);
    };
    Ask(PROTOCOLS::user_userInfo, {}, {this, send}, refused);
}

void CustomManager::ForgetUserModelInfo() {
    choices_.clear();
    own = {};
    isOwnKnown_ = false;
    ChangeOtherBg("", renderScene); // what only the user saw goes, also when nothing was saved
}

// -- Behind them ---------------------------------------------------------------------------------------------------

static Ref<StageBackdrop> Backdrop(const Ref<Node>& scene, const char* name) {
    // Gives none without a scene or without that node, and the callers then leave that half out.
    // So they may be called while no stage exists.
    auto node = scene ? scene->FindDeep(name) : nullptr;
    return node ? node->Get<StageBackdrop>() : nullptr;
}

// Empties the studio before it shows the photo, as a stage shows one or the other. With "" both
// are empty.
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
    else
        ChangeOtherBg(chosen.modelSet->bgpath, scene);
}

void CustomManager::ChangeBg(const std::string& url, const Ref<Node>& scene) {
    // Sets both fields, because a studio name left behind would win in ShowBackdrop.
    Choose([=](Modelling& chosen) {
        chosen.modelSet->bgpath = url;
        chosen.Bg3DName.clear();
    });
    ChangeOtherBg(url, scene);
}

void CustomManager::Change3DBg(const std::string& name, const Ref<Node>& scene) {
    // Without a stage the choice isn't kept either.
    if (!scene)
        return;
    Choose([=](Modelling& chosen) {
        chosen.modelSet->bgpath = "";
        chosen.Bg3DName = name;
    });
    ChangeOther3DBg(name, scene);
}

void CustomManager::SetUserModelInfo() {
    ShowBackdrop(own, renderScene);
    // While the camera is at the face, the avatar takes neither pose nor expression from here.
    if (!camera.SeesFace())
        TakePose(testPlayer, own.modelSet);
    Watcher::Dispatch(CostomRoleStateManager::CharacterViewStateUpdate); // the lists mark it
}

// -- How they stand ------------------------------------------------------------------------------------------------

void CustomManager::TakePose(const CustomRole& customRole, const Shared<UserModellingSet>& set) {
    if (!customRole) // the user may have left the stage before this was known
        return;
    PlayPose(customRole, set);
    if (!set->expressdetail.empty())
        ExpressionManager::Instance()->PlayExpression(&customRole->ThisNode(), set->expressname,
                                                      set->expressdetail, false);
}

// Another one may be chosen before it comes.
void CustomManager::PlayPose(const CustomRole& customRole, const Shared<UserModellingSet>& set) {
    // The set is shared and may change while the clip loads, so the name asked for is kept apart
    // for the comparison below.
    const std::string pose = set->anipath;
    if (!VantaClient::IsAssetName(pose))
        return;
    AniController::GetInstance()->GetAinRes(
        pose, {this, [=, this](const Shared<engine::Clip>& clip) {
                   auto animator = customRole ? customRole->Get<engine::Animator>() : nullptr;
                   // If "a" was asked for and "b" chosen before it came, the clip of "a" is
                   // dropped. The test of the camera concerns the editor's avatar alone; others
                   // take their pose wherever it looks.
                   bool isWanted =
                       set->anipath == pose && !(camera.SeesFace() && customRole == testPlayer);
                   if (!animator || !clip || !isWanted)
                       return;
                   if (auto look = customRole->Get<RoleHeadLookAt>())
                       look->SetCanChangeAni(false); // its small moves would end the pose
                   ConstantUtils::AnimatorOvrrideClip(animator, clip);
               }});
}

void CustomManager::ChangeAni(const Shared<ElementListData>& elementdata,
                              const CustomRole& customRole) {
    if (!elementdata) {
        // Taking back clears pose and expression together, and is itself a choice to be saved,
        // even without an avatar.
        Choose([](Modelling& chosen) {
            auto& set = *chosen.modelSet;
            set.anipath = set.expressname = set.expressdetail = "";
        });
        if (!customRole)
            return;
        if (auto look = customRole->Get<RoleHeadLookAt>())
            look->SetCanChangeAni(true);
        return ExpressionManager::Instance()->StopExpression(&customRole->ThisNode());
    }
    if (!customRole)
        return;
    const std::string express = elementdata->extradata;
    // An element with extradata is an expression and leaves the chosen pose as it is; one without
    // is a pose and leaves the expression.
    if (!express.empty()) {
        const std::string name = elementdata->element_name;
        Choose([=](Modelling& chosen) {
            chosen.modelSet->expressname = name;
            chosen.modelSet->expressdetail = express;
        });
        return ExpressionManager::Instance()->PlayExpression(&customRole->ThisNode(), name, express,
                                                             false);
    }
    Choose(
        [pose = elementdata->prefab_name](Modelling& chosen) { chosen.modelSet->anipath = pose; });
    // Passes the set of `own` itself and not a copy, so that PlayPose notices a later choice.
    PlayPose(customRole, own.modelSet);
}
