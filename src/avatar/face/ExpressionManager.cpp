/*
 * Turns short texts into clips of face shapes and plays them on the ClipPlayer beside the face. A
 * text is parsed once and kept by name; each play then makes a copy fitted to the face's meshes
 * and its own weights. When an expression has finished, the avatar goes back to blinking. The
 * player's atOnce and playsAtOnce carry the running clip over times when the avatar is hidden, so
 * stopping has to clear atOnce as well as put the shapes back.
 */
#include "avatar/face/ExpressionManager.h"

#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "avatar/record/UserFaceData.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/scene/ClipPlayer.h"

DESCRIBE(ExpressionManager, CSingletion<ExpressionManager>)

using engine::Clip, engine::ClipCurve, engine::ClipKey, engine::ClipPlayer;
using VantaClient::CustomRoleController;

// Two blinks in a loop of 16 s, the same for both eyes: from the face's own weight to 100 at 0.1 s
// and back by 0.3 s, again from 6.3 to 6.6 s, then rest until 16 s.
constexpr const char* BlinkingText =
    "dtbq_zhayan?1?YOUYANKAIHE:0,-1;0.1,100;0.3,-1;6.3,-1;6.4,100;6.6,-1;16,-1|"
    "ZUOYANKAIHE:0,-1;0.1,100;0.3,-1;6.3,-1;6.4,100;6.6,-1;16,-1";
// Holds 100 throughout. It bears the same name as the blinking, so CloseEyes can play it in that
// one's place.
constexpr const char* SleepingText =
    "dtbq_zhayan?1?YOUYANKAIHE:0,100;1,100|ZUOYANKAIHE:0,100;1,100";

static ClipKey KeyAt(float at, float weight) {
    ClipKey key;
    key.at = at;
    key.value.numbers[0] = weight;
    key.value.count = 1;
    return key;
}

static Result<Shared<Clip>> Parse(std::string_view text) {
    auto parts = engine::Split(engine::Trim(text), "?");
    if (parts.size() < 3)
        return engine::Failure("an expression has three parts: " + std::string(text));
    auto clip = Create<Clip>();
    clip->name = parts[0];
    clip->loop = parts[1] == "1" ? engine::ClipLoop::Loop : engine::ClipLoop::Once;
    for (const std::string& written : engine::Split(parts[2], "|")) {
        auto shape = engine::Split(written, ":");
        auto curve = Create<ClipCurve>();
        curve->field = "blendShape." + shape[0];
        for (const std::string& moment : engine::Split(shape.back(), ";")) {
            auto numbers = engine::Split(moment, ",");
            auto at = engine::ParseNumber(numbers[0]), weight = engine::ParseNumber(numbers.back());
            // One bad moment refuses the whole text. For "0.1" alone, the first and last number
            // are the same and both parse, so only the size test catches it.
            if (shape.size() != 2 || numbers.size() != 2 || !at || !weight)
                return engine::Failure("an expression has a bad curve: " + written);
            curve->keys.Add(KeyAt(float(*at), float(*weight)));
        }
        clip->curves.push_back(curve);
    }
    return clip;
}

static std::string ShapeOf(const ClipCurve& curve) {
    return curve.field.substr(curve.field.find('.') + 1);
}

// Gives the shapes of an expression the weights that the face has by itself.
static void PutBack(CustomRoleController& face, const Clip& written) {
    for (const auto& curve : written.curves)
        face.SetBlendShape(ShapeOf(*curve), face.GetBlendShapeValue(ShapeOf(*curve)), true);
}

// The same for one face: for each mesh that has the shape, with the weights that it has now.
static Shared<Clip> For(CustomRoleController& face, const Clip& written) {
    auto clip = Create<Clip>();
    clip->name = written.name;
    clip->loop = written.loop;
    for (const auto& curve : written.curves) {
        const std::string shape = ShapeOf(*curve);
        engine::ClipKeys keys;
        for (int i = 0; i < curve->keys.Count(); ++i) {
            // With an own weight of 20, the keys -1, 100, -1 become 20, 100, 20. The parsed clip
            // keeps its -1, as other faces use it too.
            float weight = curve->keys[i].value.numbers[0];
            keys.Add(
                KeyAt(curve->keys[i].at, weight == -1 ? face.GetBlendShapeValue(shape) : weight));
        }
        // Two meshes with the shape get a curve each, with equal keys; a shape that no mesh has
        // gets none.
        for (const auto& renderer : face.FaceMeshes()) {
            if (!renderer || !renderer->GetMesh() || renderer->GetMesh()->FindBlendShape(shape) < 0)
                continue;
            auto own = Create<ClipCurve>();
            own->node = renderer->ThisNode().Name();
            own->field = curve->field;
            own->keys = keys;
            clip->curves.push_back(own);
        }
    }
    return clip;
}

void ExpressionManager::PlayExpression(const Ref<Node>& avatar, const std::string& name,
                                       const std::string& text, bool forceReplay) {
    auto face = avatar->GetBelow<CustomRoleController>(Inactive::Include);
    if (!face || text.empty())
        return Log::Warning("不满足表情播放条件!");
    auto blink = [face] { Instance()->Blink(&face->ThisNode()); };
    // The cast matters: isdigit is undefined for negative values, which a plain char can have in
    // UTF-8 text.
    if (std::isdigit(std::uint8_t(text[0]))) {
        StopExpression(avatar);
        auto data = Create<VantaClient::UserFaceData>();
        data->face_blendshape = text;
        return face->ChangeFace(VantaClient::FaceType::Face, data, {face, blink},
                                {.istemple = true});
    }
    auto player = face->Get<ClipPlayer>();
    if (!player) {
        player = face->ThisNode().Add<ClipPlayer>();
        // Added only together with a new player, so that repeated plays don't pile up handlers.
        player->finished.Add({face, [=](const std::string&) {
                                  player->atOnce = "";
                                  blink();
                              }});
    }
    if (player->IsPlaying(name) && !forceReplay)
        return;
    // Only the first text under a name is parsed; a later, different one is ignored. A text that
    // fails isn't kept.
    if (!mLoadedAniDataDic.contains(name)) {
        auto clip = Parse(text);
        if (!clip)
            return Log::Warning(clip.error());
        mLoadedAniDataDic[name] = *clip;
    }
    // Ends the last expression, whose shapes would stay. A face set without a clip keeps its shapes while it blinks.
    if (name != Blinking)
        StopExpression(avatar);
    else
        for (const auto& [other, written] : mLoadedAniDataDic)
            if (player->atOnce == written->name)
                PutBack(*face, *written);
    auto clip = For(*face, *mLoadedAniDataDic[name]);
    player->AddClip(clip)->Play(clip->name);
    player->atOnce = clip->name; // who was hidden meanwhile goes on with it
}

// What stands for the whole body far away can't close its eyes.
static void SetSleeps(CustomRoleController& face, bool sleeps) {
    // Stores the new state and leaves if it is the old one, so the level is forced only on a
    // change.
    if (std::exchange(face.sleeps, sleeps) == sleeps)
        return;
    if (auto levels = face.Get<engine::DetailLevels>())
        levels->Force(sleeps ? 0 : -1);
}

void ExpressionManager::Blink(const Ref<Node>& avatar) {
    PlayExpression(avatar, Blinking, BlinkingText, true); // the eyes may be others by now
    auto face = avatar->GetBelow<CustomRoleController>(Inactive::Include);
    if (face)
        SetSleeps(*face, false);
    if (auto player = face ? face->Get<ClipPlayer>() : nullptr)
        player->playsAtOnce = true; // begins again whenever they are shown
}

// In place of blinking, which would begin whenever they are shown again.
void ExpressionManager::CloseEyes(const Ref<Node>& avatar) {
    // Blink goes first: it makes the player if there is none and sets playsAtOnce, but it also
    // marks the face as awake, which is turned round below.
    Blink(avatar);
    auto face = avatar->GetBelow<CustomRoleController>(Inactive::Include);
    if (face)
        SetSleeps(*face, true); // clothes that come later look at this, too
    // Left out of mLoadedAniDataDic, where Blink would find it under the shared name and never
    // open the eyes.
    if (auto player = face ? face->Get<ClipPlayer>() : nullptr)
        player->AddClip(For(*face, **Parse(SleepingText)))->Play(Blinking);
}

void ExpressionManager::StopExpression(const Ref<Node>& avatar) {
    auto face = avatar->GetBelow<CustomRoleController>(Inactive::Include);
    auto player = face ? face->Get<ClipPlayer>() : nullptr;
    if (!player)
        return;
    player->Stop();
    player->atOnce = "";
    // Goes through every expression loaded so far, so it needn't know which one was playing.
    for (const auto& [name, written] : mLoadedAniDataDic)
        PutBack(*face, *written);
    // Walks a copy, since SetBlendShape may change the face's own values meanwhile.
    for (const auto& [shape, weight] : Map(face->blendValues()))
        face->SetBlendShape(shape, weight, false);
}
