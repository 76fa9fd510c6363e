/*
 * Finds or makes nodes, strips copies of models down to their meshes, and changes what those
 * meshes and animators show. The finders give back a node that is there already, so calling them
 * again makes no second one. Most operations work in place and at once; destroyed things linger
 * for a while, and a changed material arrives through a callback after its fetch.
 */
#include "util/ConstantUtils.h"

#include "assets/download/Fetch.h"
#include "engine/animation/Animator.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/ui/Rectangle.h"
#include "ui/mvc/HotUpdateScripts.h"
#include "util/GameTool.h"

using engine::MeshRenderer;

// -- Nodes and behaviours --------------------------------------------------------------------------

Ref<Node> ConstantUtils::SetUIparentValue(const NodeOf& parent, const std::string& name) {
    Ref<Node> child = parent->Find(name);
    if (!child) {
        child = Create<Node>(name, parent);
        child->AddRectangle().Stretch();
        child->SetLayer(engine::Layers::UI);
    }
    // A child that was found may have been made without a rectangle, so this is asked for here
    // too, not just for new ones.
    child->AddRectangle();
    return child;
}

// The scale and turn are set after the move, so that they count relative to the new parent.
void ConstantUtils::SetUIparentValue(const NodeOf& item, const NodeOf& parent) {
    item->SetParent(parent);
    item->SetLocalScale(Vector3::One);
    item->SetLocalRotation({});
    item->SetLayer(engine::Layers::UI);
}

Ref<Node> ConstantUtils::InitParentToChild(const NodeOf& parent, const std::string& name) {
    Ref<Node> child = FindObject<Node>(name, parent);
    if (!child) {
        child = Create<Node>(name);
        child->SetParent(parent);
    }
    return child;
}

void ConstantUtils::DestroyAllChildren(const NodeOf& target) {
    // Destroyed children stay in the list for now, so the loop can walk it while it destroys them.
    for (Node* child : target->Children())
        Destroy(child);
}

void ConstantUtils::ChangeLayer(const NodeOf& node, const std::string& layerName) {
    // An unknown name gives a negative number; the node then keeps its layer and a warning is
    // logged.
    int layer = engine::Layers::Number(layerName);
    if (layer < 0)
        Log::Warning("Layer中不存在,请手动添加LayerName: " + layerName);
    else
        GameTool::SetLayer(layer, node);
}

void ConstantUtils::ADDClassBinder(const NodeOf& node, const std::string& className,
                                   const std::string& namespaceName) {
    // "Shop" in "Game.UI" becomes "Game.UI.Shop"; without a namespace it stays "Shop".
    std::string fullName = namespaceName.empty() ? className : namespaceName + "." + className;
    brask::uikit::HotUpdateScripts::AddToNode(node, fullName);
}

// -- Models ------------------------------------------------------------------------------------------

void ConstantUtils::SetMaterialRenderingMode(const Ref<engine::Material>& material,
                                             RenderingMode mode) {
    using engine::BlendFactor;
    struct Look {
        BlendFactor source, destination;
        bool writesDepth;
        std::string_view keyword;
        int queue; // -1: the shader's own
    };
    // One row for each RenderingMode, in the order of that enum, since its value is the index.
    // With an alpha of 0.25, Fade mixes a quarter of the source with three quarters of what is
    // behind. Transparent adds the source in full, as its colours are already multiplied by alpha.
    constexpr Look looks[] = {
        {BlendFactor::One, BlendFactor::Zero, true, "", -1},
        {BlendFactor::One, BlendFactor::Zero, true, "_ALPHATEST_ON", 2450},
        {BlendFactor::SourceAlpha, BlendFactor::OneMinusSourceAlpha, false, "_ALPHABLEND_ON", 3000},
        {BlendFactor::One, BlendFactor::OneMinusSourceAlpha, false, "_ALPHAPREMULTIPLY_ON", 3000},
    };
    // A number cast to the enum may lie outside the table; the material is then left as it was.
    if (int(mode) < 0 || int(mode) >= int(std::size(looks)))
        return;
    const Look& look = looks[int(mode)];
    material->SetInt("_SrcBlend", int(look.source));
    material->SetInt("_DstBlend", int(look.destination));
    material->SetInt("_ZWrite", look.writesDepth);
    material->SetInt("_Queue", look.queue);
    // All three are set, so that the keyword of an earlier mode goes off. Opaque has an empty
    // keyword, which matches none of them.
    for (std::string_view keyword : {"_ALPHATEST_ON", "_ALPHABLEND_ON", "_ALPHAPREMULTIPLY_ON"})
        material->SetKeyword(keyword, keyword == look.keyword);
    if (mode == RenderingMode::Transparent)
        material->SetFloat("_Surface", 1);
}

// Empty material slots and materials without a shader are skipped.
void ConstantUtils::UpdateShader(const NodeOf& node) {
    for (const auto& renderer : node->GetAllBelow<engine::Renderer>())
        for (const auto& material : renderer->OwnMaterials())
            if (auto shader = material ? material->GetShader() : Ref<engine::Shader>())
                material->SetShader(engine::Shader::Find(shader->Name()));
}

Ref<Node> ConstantUtils::CopyMeshGameobject(const NodeOf& model) {
    Ref<Node> copy = model->Copy();
    FindNeedComponent(copy);
    return copy;
}

// Goes down the whole tree. Mesh renderers are switched on even if they were off in the model;
// other behaviours go, so a copy runs no logic of its own.
void ConstantUtils::FindNeedComponent(const NodeOf& node) {
    for (const auto& part : node->GetAll<Behaviour>())
        if (part.Is<MeshRenderer>())
            part->SetEnabled(true);
        else
            Destroy(part);
    for (Node* child : node->Children())
        FindNeedComponent(child);
}

void ConstantUtils::AnimatorOvrrideClip(const Ref<engine::Animator>& animator,
                                        const Shared<engine::Clip>& clip) {
    constexpr const char* Reserved = "reserved";
    animator->SetClip(Reserved, clip);
    animator->Play(Reserved, 0, 0);
}

void ConstantUtils::AnimatorOvrrideClip(const Ref<engine::Animator>& animator,
                                        const Ref<engine::AnimatorGraph>& baseController,
                                        const Shared<engine::Clip>& clip) {
    // The graph comes first, since the clip is meant for the "reserved" state of this one.
    animator->SetGraph(baseController);
    AnimatorOvrrideClip(animator, clip);
}

void ConstantUtils::ChangeMaterial(const NodeOf& node, const std::string& names) {
    if (!node || names.empty())
        return;
    auto renderers = node->GetAllBelow<MeshRenderer>();
    // Names read from running materials may end in " (Instance)". They are matched to renderers by
    // position, so "wood,glass" needs exactly two meshes, wood for the first; with another count
    // nothing changes.
    auto wanted = engine::Split(engine::Replace(names, " (Instance)", ""), ",");
    if (renderers.size() != wanted.size())
        return;
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        auto worn = renderers[i]->GetMaterial();
        // A part of the name is enough: "wood (Instance)" already counts as "wood" and isn't
        // fetched again.
        if (worn && worn->Name().contains(wanted[i]))
            continue;
        // Holds its own renderer and name, as it may run after this loop has ended. The name given
        // to the material is what the check above finds on a later call.
        auto wear = [renderer = renderers[i],
                     name = wanted[i]](const Ref<engine::Material>& material) {
            if (!material)
                return;
            material->SetName(name);
            renderer->SetMaterial(material);
        };
        FetchMaterial(wanted[i], {renderers[i], wear});
    }
}
