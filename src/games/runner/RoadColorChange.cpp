/*
 * Blends the road from one pair of pictures to another by means of a second copy of the road just
 * above the first. A new picture goes onto the upper copy, whose opacity rises with the song's
 * time; at the end the lower one takes the picture over and the upper turns clear again. Requests
 * come as events, while RunBallMgr calls UpdateFun in each frame of a run to move the road and
 * drive the blend.
 */
#include "games/runner/RoadColorChange.h"

#include "core/events/Hearing.h"
#include "engine/animation/Animator.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Texture.h"
#include "games/runner/GM_EventName.h"
#include "util/ConstantUtils.h"

namespace GMEditor {

DESCRIBE(RoadColorChange, Behaviour)

using engine::Material;

void RoadColorChange::Listen() {
    Hearing hears(this);
    hears(GM_EventName::RoadTextureChange, &RoadColorChange::PicChange);
    hears(GM_EventName::RoadAniChange, &RoadColorChange::AniPlay);
}

// The road ends at some distance; there it fades into the picture behind.
static void EndSoftly(Material& material) {
    material.SetShader(engine::Shader::Find("dither-fade"));
    material.SetFloat("_FadeStart", 40);
    material.SetFloat("_FadeEnd", 64);
}

void RoadColorChange::Created() {
    Listen();
    ani = Get<engine::Animator>();
    if (ThisNode().ChildCount() == 0)
        return;
    auto piece = ThisNode().Child(0);
    // The copy hangs below the piece itself, so the search over the piece finds the renderers of
    // both. The small lift keeps the two from lying in one plane, where they would flicker.
    auto above = piece->Copy(piece);
    above->SetLocalPosition({0, 0.005f, 0});
    above->SetLocalScale({1, 1, 1});
    for (const auto& renderer : piece->GetAllBelow<engine::MeshRenderer>(Inactive::Include)) {
        const bool isAbove = renderer->ThisNode().IsUnder(*above);
        bool hasSurface = false;
        for (const auto& material : renderer->OwnMaterials()) {
            if (!material)
                continue;
            EndSoftly(*material);
            for (int i = 0; i < 2; ++i) {
                if (!material->Name().contains(i == 0 ? "road1" : "road2"))
                    continue;
                hasSurface = true;
                (isAbove ? surfaces_[i].next : surfaces_[i].now) = material;
                if (isAbove)
                    ConstantUtils::SetMaterialRenderingMode(material,
                                                            ConstantUtils::RenderingMode::Fade);
            }
        }
        // Parts of the copy without a road surface would only be drawn twice in nearly the same
        // place.
        if (isAbove && !hasSurface)
            renderer->SetEnabled(false);
    }
    Show(0);
}
void RoadColorChange::Destroyed() {
    for (const auto& [name, picture] : pictures_)
        Destroy(picture);
}

void RoadColorChange::AniPlay(const bool& shines) {
    if (ani)
        ani->Play(shines ? "roadShine" : "road");
}

// -- Another look ------------------------------------------------------------------------------------------------------

void RoadColorChange::PicChange(const std::string& texturepathOne,
                                const std::string& texturepathTwo, const bool& needChange) {
    // A blend still under way is finished first, so that the lower road has its last look before
    // the upper one gets another. Next then makes pictures still on their way for the earlier
    // request unwanted.
    EndChange();
    change_.Next();
    isChanging_ = needChange;
    Load(surfaces_[0], texturepathOne);
    Load(surfaces_[1], texturepathTwo);
}

void RoadColorChange::Load(Surface& surface, const std::string& picture) {
    if (picture.empty() || !surface.now || !surface.next)
        return;
    auto came = [=, this, &surface](bool isThere, const Ref<engine::Texture>& texture) {
        if (!isThere)
            return;
        auto& look = pictures_[picture];
        if (!look) { // a copy that repeats, with smaller versions for the distance
            auto info = texture->Info();
            info.wrap = engine::TextureInfo::Wrap::Repeat;
            info.mipMaps = true;
            look = Create<engine::Texture>(info, texture->Read());
        }
        surface.next->SetTexture("_BaseMap", look);
        // This is asked when the picture arrives, not when it was requested: if the blend is over
        // by then, or none was wanted, both copies take it at once.
        if (!isChanging_)
            surface.now->SetTexture("_BaseMap", look);
    };
    StartRoutine(ConstantUtils::GetTexture(picture, change_.IfWanted(came)));
}

void RoadColorChange::UpdateFun(float way, float songTime) {
    constexpr float Seconds = 100 / 60.f;
    ThisNode().Parent()->SetPosition({0, 0, way}); // its own place is the animator's
    if (!isChanging_)
        return;
    if (!since_)
        since_ = songTime;
    // If since_ is 10 and the song is at 10.5, part is 0.3. A song that has jumped back before
    // since_ gives less than 0, which counts as 0.
    const float part = (songTime - *since_) / Seconds;
    part < 1 ? Show(std::max(part, 0.f)) : EndChange();
}

void RoadColorChange::EndChange() {
    if (!std::exchange(isChanging_, false))
        return;
    since_.reset();
    // The lower road takes the picture before the upper one turns clear, so the change of copies
    // isn't seen.
    for (const Surface& surface : surfaces_)
        if (surface.now && surface.next)
            surface.now->SetTexture("_BaseMap", surface.next->GetTexture("_BaseMap"));
    Show(0);
}

void RoadColorChange::Show(float part) {
    for (const Surface& surface : surfaces_)
        if (surface.next)
            surface.next->SetColour("_BaseColor", {1, 1, 1, part});
}

} // namespace GMEditor
