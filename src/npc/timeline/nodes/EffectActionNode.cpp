/*
 * Shows effects one after another at the place of a named box. OnStart checks the box and sees to
 * it that the effect on show goes when `taken` is given back; PlayEffects then downloads, places
 * and waits for each. A playMode of 1 repeats the round, any other value ends the node after the
 * first.
 */
#include "npc/timeline/nodes/EffectActionNode.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/draw/Particles.h"
#include "npc/timeline/TimeLineManager.h"

DESCRIBE(EffectActionNodeData, NodeData, FIELDS(boxName, effects, playMode, delay))
DESCRIBE(EffectActionNode, ActionNodeBase)

void EffectActionNode::OnStart(const Any&) {
    if (!TimeLineManager::GetInstance()->GetBoxDataByName(About<EffectActionNodeData>().boxName))
        return Fail("no such box");
    taken.Until({this, [this] { engine::Destroy(std::exchange(curFx, nullptr)); }});
    StartRoutine(PlayEffects());
}

Routine EffectActionNode::PlayEffects() {
    const auto& about = About<EffectActionNodeData>();
    auto box = TimeLineManager::GetInstance()->GetBoxDataByName(about.boxName);
    // Names that can't be had are taken out below.
    std::vector<std::string> effects(about.effects.begin(), about.effects.end());
    co_await Seconds(about.delay);
    do {
        // A copy, since names are erased from `effects` within the loop.
        for (const std::string& name : std::vector(effects)) {
            // Empty means no answer yet, which keeps the last effect's answer from counting for
            // this one.
            isThere_.reset();
            DownLoadController::GetInstance()->Download(
                name, Now([this](bool isThere) { isThere_ = isThere; }), DownType::SceneDef, true);
            while (!isThere_)
                co_await NextFrame();
            curFx =
                *isThere_ ? ResourceManager::GetInstance()->LoadPrefabByBundle(name) : Ref<Node>();
            auto particles = curFx ? curFx->GetBelow<engine::Particles>() : nullptr;
            if (particles) {
                curFx->SetName(name);
                curFx->SetPosition(box->pos);
                curFx->SetAngles(box->euler);
                curFx->SetLocalScale(box->scale);
                co_await Seconds(particles->duration);
                // A looping effect is shown for its duration only, as its particles might never
                // run out.
                while (particles && !particles->loops && particles->Count() > 0)
                    co_await NextFrame(); // until the last particles are gone
            } else {
                Log::Warning("a timeline's effect isn't there: " + name);
                // Later rounds don't ask for it again.
                std::erase(effects, name);
            }
            // Also removes a prefab that came without particles. curFx is emptied here, so the
            // handler from OnStart finds nothing to destroy twice.
            engine::Destroy(std::exchange(curFx, nullptr));
        }
        // Each round takes at least a frame, so an endless node can't loop within a single one.
        co_await NextFrame();
        if (effects.empty() && about.playMode == 1)
            co_return; // nothing is left to show, but an endless node doesn't end
    } while (about.playMode == 1);
    End();
}
