/*
 * Fetches particle effects by name, hangs each below a node, and starts or hides it. LoadEffector
 * sends each entry through LoadParticle, which finds or loads the holder, and then through
 * CommontPartical, which applies the entry's settings. LoadControl looks up what is bound to other
 * elements and passes it to LoadEffector. No list of loaded effects is kept: a child of that name
 * with particles on it is the sign that the effect is there.
 */
#include "components/effects/EffectorController.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "components/effects/ParticleBinderData.h"
#include "components/framework/SceneElement.h"
#include "editor/components/ModelPointData.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Particles.h"
#include "engine/scene/Tween.h"

#include <algorithm>

namespace AnimatorEditor {

using engine::Particles;

void EffectorController::LoadEffector(const std::string&, const Ref<Node>& parent,
                                      const List<Effect>& effects, bool show) {
    for (const auto& effect : effects)
        if (effect && parent)
            LoadParticle(effect->desc, parent,
                         Callback<Ref<Particles>>([=](const Ref<Particles>& particles) {
                             // Particles may be null here after a failed load; CommontPartical
                             // returns at once then.
                             CommontPartical(particles, effect, show);
                         }));
}

void EffectorController::LoadControl(const List<Effect>& effects, bool show) {
    for (const auto& control : effects) {
        const auto* bound = control ? ModelPointData::EffectorSet->Get(control->guid) : nullptr;
        // An entry is skipped when it is empty, when nothing is bound to its guid, or when the
        // element isn't in the scene.
        if (auto element = bound && *bound ? SceneElement::Find(control->guid) : nullptr)
            LoadEffector(control->guid, &element->ThisNode(), (*bound)->BinderParticles, show);
    }
}

void EffectorController::LoadParticle(const std::string& name, const Ref<Node>& parent,
                                      const Callback<Ref<Particles>>& then) {
    auto known = parent->Find(name);
    if (auto particles = known && !name.empty() ? known->Get<Particles>() : nullptr)
        return then(particles);
    auto load = [=](bool isThere) {
        // The parent may have gone during the download. The caller gets its answer all the same,
        // as null.
        if (!isThere || !parent)
            return then(nullptr);
        // Another request was quicker.
        if (auto other = parent->Find(name); other && other->Get<Particles>())
            return then(other->Get<Particles>());
        auto holder = Create<Node>(name, parent);
        // Switched off before the effect is loaded into it, so that nothing shows until a start
        // switches it on.
        holder->SetActive(false);
        auto effect = ResourceManager::GetInstance()->LoadPrefabByBundle(name, holder);
        if (!effect) {
            Destroy(holder);
            return then(nullptr);
        }
        effect->SetName(name);
        // The place moves from the effect to its holder, and the effect is set back to neutral
        // below. Otherwise both would count: an effect at x = 2 would stand at 4.
        holder->SetLocalPosition(effect->LocalPosition());
        holder->SetLocalRotation(effect->LocalRotation());
        holder->SetLocalScale(effect->LocalScale());
        effect->SetLocalPosition(Vector3::Zero); // the holder has its place already
        effect->SetLocalRotation({});
        effect->SetLocalScale(Vector3::One);
        // These particles emit nothing themselves. They mark the holder as loaded for later
        // searches and are what delayed starts are tied to.
        auto particles = holder->Add<Particles>();
        particles->emits = particles->playsAtOnce = false;
        then(particles);
    };
    DownLoadController::GetInstance()->Download(name, Callback<bool>(load), DownType::Fx, true);
}

void EffectorController::CommontPartical(const Ref<Particles>& particles, const Effect& effect,
                                         bool show) {
    if (!particles || !effect)
        return;
    Ref<Node> node = &particles->ThisNode();
    if (!show) {
        engine::KillTweens(particles); // also a start that is still to come
        return node->SetActive(false);
    }
    auto start = [node, particles, effect] {
        // Only now, as whoever asks in each frame would never see it start.
        engine::KillTweens(particles);
        // A position with Unset in all three parts means that none was given: the holder goes to
        // zero and keeps its angles and scale.
        if (effect->Fx_Position == Vector3::One * PersonList::Unset) {
            node->SetLocalPosition(Vector3::Zero);
        } else {
            node->SetLocalPosition(effect->Fx_Position);
            node->SetLocalScale(effect->Fx_Scale);
            node->SetLocalAngles(effect->FX_Rotate);
        }
        node->SetActive(true);
        float longest = 0;
        for (const auto& part : node->GetAllBelow<Particles>(Inactive::Include)) {
            part->loops = effect->isLoop;
            part->Play();
            longest = std::max(longest, part->duration);
        }
        // Meshes don't run out as particles do, so without a loop they are switched off after the
        // longest part: with parts of 1 and 3 seconds, after 3. The next start switches them on
        // again.
        for (const auto& mesh : node->GetAllBelow<engine::MeshRenderer>(Inactive::Include)) {
            mesh->SetEnabled(true);
            if (!effect->isLoop)
                engine::CallLater(particles, longest, {mesh, [mesh] { mesh->SetEnabled(false); }});
        }
    };
    // Tied to the particles, so hiding them before the delay is over cancels the start.
    engine::CallLater(particles, effect->delaytime, {particles, start});
}

} // namespace AnimatorEditor
