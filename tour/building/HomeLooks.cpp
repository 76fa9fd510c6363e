/*
 * Turns each placed thing that shows into a text, keyed by its guid, and compares two such maps.
 * Numbers are rounded before they become text, so tiny differences mostly vanish. CompareHome
 * reports a thing that is gone, one that has changed and one that is new.
 */
#include "tour/building/HomeLooks.h"

#include "components/framework/SceneElement.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"
#include "home/musicbox/MusicBoxBar3D.h"
#include "scene/document/BuildsData.h"
#include "tour/Tour.h"

#include <cmath>

static std::string Rounded(Vector3 value) {
    // Rounds to steps of 0.05: 1.23 becomes 24.6, then 25, then 1.25. Adding 0 turns a negative
    // zero into a plain one, which could otherwise read differently as text.
    auto round = [](float number) { return std::round(number * 20) / 20 + 0.f; };
    return ToText(Vector3(round(value.x), round(value.y), round(value.z)));
}

Map<std::string, std::string> HomeLooks() {
    Map<std::string, std::string> looks;
    for (const auto& thing : Node::FindBehaviours<SceneElement>()) {
        const Node& node = thing->ThisNode();
        std::string look;
        for (const auto& renderer : node.GetAllBelow<engine::Renderer>())
            for (const auto& material : renderer->Materials())
                if (material && renderer->IsEnabled() &&
                    !renderer->ThisNode()
                         .GetAbove<Mox_HL::MusicBoxBar3D>()) { // for who stands near
                    Colour colour = material->GetColour("_BaseColor");
                    look += " " + material->Name() + Rounded({colour.r, colour.g, colour.b});
                }
        // Things without a visible surface are left out, and so are those without buildsData,
        // which holds the key.
        if (!look.empty() && thing->buildsData)
            looks[thing->buildsData->guid] =
                Format("{0} at {1} facing {2} sized {3}:{4}", std::string(thing->buildsData->id),
                       Rounded(node.Position()), Rounded(node.Forward()),
                       Rounded(node.LocalScale()), look);
    }
    return looks;
}

void CompareHome(Tour& tour, const Map<std::string, std::string>& before, const std::string& who) {
    auto now = HomeLooks();
    for (const auto& [guid, look] : before)
        if (const auto* found = now.Get(guid); !found)
            tour.Miss(who + " misses " + look);
        else if (*found != look)
            tour.Miss(who + " sees " + *found + ", not " + look);
    for (const auto& [guid, look] : now)
        if (!before.contains(guid))
            tour.Miss(who + " finds " + look);
}
