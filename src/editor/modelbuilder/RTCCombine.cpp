// How the model builder makes one model of several.
#include "editor/modelbuilder/JoinMeshes.h"
#include "editor/modelbuilder/RTCFooterToolUI.h"
#include "editor/modelbuilder/RTCTip.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"

using engine::MeshRenderer;

// Counted in materials of the joined mesh, not in chosen models: 16 are accepted, 17 are refused.
constexpr std::size_t MostPieces = 16;

// A model and those that it was made of take each other's place.
static void Exchange(const Ref<Node>& joined, const std::vector<Ref<Node>>& parts, bool isJoined) {
    // The undo steps call this much later, when a node may have been destroyed, hence the tests.
    if (joined)
        joined->SetActive(isJoined);
    for (const auto& part : parts)
        if (part)
            part->SetActive(!isJoined);
}

void RTCFooterToolUI::Combine(const std::vector<Ref<Node>>& objects,
                              const Callback<bool, Ref<Node>>& callback, bool ishint) {
    std::vector<Ref<MeshRenderer>> renderers;
    for (const auto& object : objects)
        if (auto renderer = object ? object->Get<MeshRenderer>() : Ref<MeshRenderer>())
            renderers.push_back(renderer);
    std::vector<Ref<engine::Material>> materials;
    auto mesh = JoinMeshes(renderers, materials);
    // Having no materials means that there was nothing to join. That is refused without a tip,
    // even when ishint is set.
    if (materials.empty() || materials.size() > MostPieces) {
        DestroyNow(mesh);
        callback(false, {});
        if (ishint && !materials.empty())
            RTCTip::Show(1.5f, "合并模型数量过多");
        return;
    }

    // Moves the points round the mesh's own centre and later puts the node there, so nothing seems
    // to move. Points from x 2 to 6 become -2 to 2, with the node at 4. The centre must be taken
    // before the points change.
    const Vector3 centre = mesh->Bounds().Centre();
    auto points = mesh->Points();
    for (Vector3& point : points)
        point = point - centre;
    mesh->SetPoints(std::move(points));
    auto made = [=](bool isMade, const Ref<Node>& joined) {
        joined->SetPosition(centre);
        Exchange(joined, objects, true);
        // The parts were only switched off, so undoing can show them again in place of the joined
        // model.
        if (auto editor = engine::Editor::Inst())
            editor->steps.Add({[=] { Exchange(joined, objects, false); },
                               [=] { Exchange(joined, objects, true); }});
        callback(isMade, joined);
        if (ishint)
            RTCTip::Show(1.5f, "模型合并成功");
    };
    (*IRTCBuilderModelCreaat::Inst)
        ->CombineAndCreatNew(mesh, materials, Callback<bool, Ref<Node>>(made), ishint);
}
