/*
 * Before a model's surfaces change, the model gets copies of them, along with an undo step that
 * swaps the whole list back or forth. The step refers to the same copies the caller receives, so
 * whatever is set on them afterwards belongs to it too.
 */
#include "editor/modelbuilder/SurfaceSteps.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/scene/Clock.h"

using engine::Material, engine::MeshRenderer;

SurfaceSteps::~SurfaceSteps() {
    for (const auto& material : made_)
        if (material)
            Destroy(material);
}

static void Show(const Ref<Node>& model, const std::vector<Ref<Material>>& materials) {
    if (model)
        model->Get<MeshRenderer>()->SetMaterials(materials);
}

const std::vector<Ref<Material>>& SurfaceSteps::ToChange(const Ref<Node>& model,
                                                         std::string_view value) {
    constexpr double pause = 0.7; // seconds, after which it is another step
    const double now = engine::Clock::SinceStart();
    const auto before = model->Get<MeshRenderer>()->Materials();
    const bool goesOn =
        model == model_ && value == value_ && before == materials_ && now - time_ < pause;
    // Taken on every call, so the pause counts from the latest one: calls at 0, 0.5 and 1.0
    // seconds are one step, another at 1.8 starts a new one.
    time_ = now;
    if (goesOn)
        return materials_;
    model_ = model;
    value_ = value;
    materials_.clear();
    for (const auto& material : before)
        if (material) {
            materials_.push_back(material->Copy());
            made_.push_back(materials_.back());
        }
    Show(model, materials_);
    engine::Editor::Inst()->steps.Add(
        {[=] { Show(model, before); }, [=, after = materials_] { Show(model, after); }});
    return materials_;
}
