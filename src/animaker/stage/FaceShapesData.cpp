/*
 * Keeps the faces of an avatar over time and puts them on it. WeightOf ties a shape to its field,
 * and reading, writing and blending weights go through it. FaceKeys holds the faces sorted by
 * time, one for each time; its binary searches rely on that order, and Set keeps it. GetFaceDate
 * blends a face for a given moment, and FaceOfShow puts a face on the avatar, passing on only the
 * weights that differ from the last one.
 */
#include "animaker/stage/FaceShapesData.h"

#include "avatar/body/CustomRoleController.h"
#include "avatar/face/ExpressionManager.h"
#include "engine/scene/ClipPlayer.h"

#include <cmath>

// The weight that shows have for a shape, or none.
static float FaceShapesData::* WeightOf(EAniBlenderShapes shape) {
    using enum EAniBlenderShapes;
    switch (shape) {
    case ZUOYANKAIHE: return &FaceShapesData::ZUOYANKAIHE;
    case YOUYANKAIHE: return &FaceShapesData::YOUYANKAIHE;
    case ZUI_A: return &FaceShapesData::ZUI_A;
    case ZUI_O: return &FaceShapesData::ZUI_O;
    case MEIMAOQINGXIE_Q: return &FaceShapesData::MEIMAOQINGXIE_Q;
    case MEIMAOQINGXIE_E: return &FaceShapesData::MEIMAOQINGXIE_E;
    default: return nullptr;
    }
}

// Blending and SetFace walk this list, so a shape added to WeightOf must be added here too, or it
// is neither blended nor shown.
static constexpr EAniBlenderShapes Shown[] = {
    EAniBlenderShapes::ZUOYANKAIHE,     EAniBlenderShapes::YOUYANKAIHE,
    EAniBlenderShapes::ZUI_A,           EAniBlenderShapes::ZUI_O,
    EAniBlenderShapes::MEIMAOQINGXIE_Q, EAniBlenderShapes::MEIMAOQINGXIE_E};

float FaceShapesData::GetFaceShapesValue(EAniBlenderShapes shape) const {
    auto weight = WeightOf(shape);
    return weight ? this->*weight : 0;
}

void FaceShapesData::SetFaceShapes(EAniBlenderShapes shape, float value) {
    if (auto weight = WeightOf(shape))
        this->*weight = value;
}

// -- FaceKeys ------------------------------------------------------------------------------------------------------

FaceShapesData FaceKeys::GetFaceDate(int time) const {
    if (faces_.empty())
        return {.time = time};
    // With keys at 10 and 20, time 15 gives part 0.5, so weights 0 and 100 become 50. At 20 next
    // is the end and that key's own weights are returned; before 10 the first key holds.
    auto next = std::ranges::upper_bound(faces_, time, {}, &FaceShapesData::time);
    FaceShapesData face = next == faces_.begin() ? *next : *std::prev(next);
    if (next != faces_.begin() && next != faces_.end()) {
        float part = float(time - face.time) / float(next->time - face.time);
        for (auto shape : Shown) {
            float from = face.GetFaceShapesValue(shape);
            face.SetFaceShapes(shape, from + (next->GetFaceShapesValue(shape) - from) * part);
        }
    }
    // Set only now, because part is computed from the key's own time.
    face.time = time;
    return face;
}

const FaceShapesData* FaceKeys::Get(int time) const {
    auto place = std::ranges::lower_bound(faces_, time, {}, &FaceShapesData::time);
    return place != faces_.end() && place->time == time ? &*place : nullptr;
}

void FaceKeys::Set(const FaceShapesData& face) {
    auto place = std::ranges::lower_bound(faces_, face.time, {}, &FaceShapesData::time);
    if (place != faces_.end() && place->time == face.time)
        *place = face;
    else
        faces_.insert(place, face);
}

bool FaceKeys::Remove(int time) {
    return std::erase_if(faces_, [time](const auto& face) { return face.time == time; }) > 0;
}

FaceKeys FaceKeys::Scaled(float factor) const {
    FaceKeys scaled;
    for (FaceShapesData face : faces_) {
        // Halves round to even in the default rounding mode: with factor 0.5, times 4 and 5 both
        // become 2, and Set lets the later key win.
        face.time = int(std::nearbyint(factor * float(face.time)));
        scaled.Set(face);
    }
    return scaled;
}

// -- FaceOfShow ----------------------------------------------------------------------------------------------------

void FaceOfShow::SetAvatar(const Ref<Node>& avatar) {
    role_ = avatar->GetBelow<VantaClient::CustomRoleController>(Inactive::Include);
    shown_.reset();
}

void FaceOfShow::SetFace(const FaceShapesData& face) {
    if (!role_)
        return;
    // Avatars begin to blink whenever a piece of their clothes comes late.
    if (auto player = role_->Get<engine::ClipPlayer>(); player && player->playsAtOnce) {
        // Clearing playsAtOnce keeps this from repeating with the next face. Forgetting shown_
        // makes the loop below send all the weights again, since the expression may have changed
        // them.
        ExpressionManager::Instance()->StopExpression(&role_->ThisNode());
        player->playsAtOnce = false;
        shown_.reset();
    }
    for (auto shape : Shown) {
        float weight = face.GetFaceShapesValue(shape);
        if (!shown_ || shown_->GetFaceShapesValue(shape) != weight)
            role_->SetBlendShape(EnumName(shape), weight, true);
    }
    shown_ = face;
}
