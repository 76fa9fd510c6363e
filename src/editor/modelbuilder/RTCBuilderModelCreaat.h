// RTCBuilderModelCreaat: owns the models of the model builder: names them, makes one of several, and sends a finished one to
// the server.
#pragma once

#include "editor/modelbuilder/RTCServices.h"

class ModelDratfDataS;
namespace engine {
class MeshRenderer;
}

class RTCBuilderModelCreaat final : public Behaviour, public IRTCBuilderModelCreaat {
    DESCRIBED(RTCBuilderModelCreaat)
    static inline PerWorld<Ref<RTCBuilderModelCreaat>> Instance;

    Ref<Node> m_parent; // of all models

    void NewGuid(Node& model) override;
    // The mesh is this model's own from then on.
    void CombineAndCreatNew(const Ref<engine::Mesh>& mesh,
                            std::vector<Ref<engine::Material>> materials,
                            const Callback<bool, Ref<Node>>& callback, bool isselect) override;
    void SetParent(const Ref<Node>& model) override;
    // Uploads the model with its picture. The callback gets the reply and the model's surfaces; null when it didn't work,
    // which the user has been told.
    void ExportObj(const Ref<Node>& objectdata, const std::string& imagebytes,
                   const Callback<const Json&, std::string>& callback) override;
    // All that hang together with the first one, as one model.
    Ref<Node> CombineGame() override;

    // Shows these surfaces, which end with the model.
    static void Dress(engine::MeshRenderer& model,
                      const std::vector<Ref<engine::Material>>& surfaces);

    // Drafts.
    std::string SaveModelData(const Ref<Node>& parent);
    void ResolveModelDratfData(const Ref<Node>& parent, const Shared<ModelDratfDataS>& draft);

protected:
    void Created() override;
};
