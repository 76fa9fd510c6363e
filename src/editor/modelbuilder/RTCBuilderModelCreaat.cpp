/*
 * Makes new models below m_parent and gets them ready for upload. CombineAndCreatNew builds a node
 * around a mesh that is already joined, while CombineGame looks for models that meet each other
 * and has them joined by RTCFooterToolUI. ExportObj writes one model to a file and sends its bytes
 * together with a picture. Its callback gets the reply and the description of the surfaces, or an
 * empty Json and "" when something failed.
 */
#include "editor/modelbuilder/RTCBuilderModelCreaat.h"

#include "config/account/MainAccountData.h"
#include "editor/modelbuilder/FbxExportGameModel.h"
#include "editor/modelbuilder/ModelSaving.h"
#include "editor/modelbuilder/RTCFooterToolUI.h"
#include "editor/modelbuilder/RTCModelMeshIntersect.h"
#include "editor/modelbuilder/RTCTip.h"
#include "engine/data/Cipher.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/files/Files.h"
#include "engine/modelling/EditableMesh.h"
#include "engine/web/WebForm.h"
#include "net/http/SharedCall.h"
#include "scene/materials/RTCAdvanceComponent.h"

DESCRIBE(RTCBuilderModelCreaat, Behaviour, FIELDS(m_parent))

using engine::MeshRenderer;

void RTCBuilderModelCreaat::Created() {
    *Instance = this;
    *IRTCBuilderModelCreaat::Inst = this;
}

void RTCBuilderModelCreaat::NewGuid(Node& model) { model.SetName(engine::NewGuid()); }

void RTCBuilderModelCreaat::SetParent(const Ref<Node>& model) {
    // Keeps the model where it stands in the world, whatever the place of m_parent.
    model->SetParent(m_parent, Keep::WorldPlace);
}

void RTCBuilderModelCreaat::CombineAndCreatNew(const Ref<engine::Mesh>& mesh,
                                               std::vector<Ref<engine::Material>> materials,
                                               const Callback<bool, Ref<Node>>& callback, bool) {
    auto model = Create<Node>();
    NewGuid(*model);
    SetParent(model);
    auto renderer = model->Add<MeshRenderer>();
    renderer->SetMesh(mesh);
    renderer->SetMaterials(std::move(materials));
    renderer->OwnMaterials(); // undo brings the parts back, with their own colours
    model->Add<RTCModelMeshIntersect>();
    model->Add<engine::EditableMesh>()->Own(mesh);
    callback(true, model);
}

void RTCBuilderModelCreaat::Dress(MeshRenderer& model,
                                  const std::vector<Ref<engine::Material>>& surfaces) {
    model.SetMaterials(surfaces);
    model.OwnMaterials();
    // Comes last, as the renderer must have materials of its own by then. The caller can't use
    // `surfaces` after this.
    for (const auto& surface : surfaces)
        Destroy(surface);
}

// -- Publishing ----------------------------------------------------------------------------------------------------------

Ref<Node> RTCBuilderModelCreaat::CombineGame() {
    std::vector<Ref<Node>> left, chain;
    for (Node* child : m_parent->Children())
        if (child->IsActive() && child->Get<MeshRenderer>())
            left.emplace_back(child);
    if (left.empty())
        return {};
    // Starts with the first visible model and looks for one that meets the model added last, until
    // there is none. If A meets B and B meets C, the chain becomes A, B, C.
    for (auto next = left.begin(); next != left.end();) {
        chain.push_back(*next);
        // Erasing makes `next` invalid, so the model is copied into the chain before, and the
        // search after it starts again from the front.
        left.erase(next);
        next = std::ranges::find_if(left, [&](const auto& model) {
            return model->template GetOrAdd<RTCModelMeshIntersect>()->Intersect(chain.back());
        });
    }
    // A single model is handed out itself and not as a copy, so the caller may hold one that the
    // user is still building with.
    if (chain.size() == 1)
        return chain[0];
    Ref<Node> joined;
    // Counts on the callback having run before Combine returns, since it writes to a local
    // variable.
    RTCFooterToolUI::Combine(chain, [&](bool, const Ref<Node>& model) { joined = model; }, false);
    return joined;
}

// Models are built anywhere, but a thing in a room stands where its file has its origin.
class OnOrigin {
public:
    explicit OnOrigin(const Ref<Node>& model) : model_(model), position_(model->Position()) {
        if (auto renderer = model->Get<MeshRenderer>()) {
            // A box from (2, 1, 4) to (4, 3, 6) has its centre at x 3 and z 5 and its bottom at y
            // 1, so the model moves by (-3, -1, -5). It then rests on height 0, centred over the
            // origin.
            engine::Box box = renderer->Bounds();
            if (!box.IsEmpty())
                model->SetPosition(position_ - Vector3(box.Centre().x, box.low.y, box.Centre().z));
        }
    }
    // Puts the model back on whichever way the scope is left.
    ~OnOrigin() { model_->SetPosition(position_); }

private:
    Ref<Node> model_;
    Vector3 position_;
};

void RTCBuilderModelCreaat::ExportObj(const Ref<Node>& objectdata, const std::string& imagebytes,
                                      const Callback<const Json&, std::string>& callback) {
    if (m_parent->ChildCount() == 0 || !objectdata)
        return callback(Json(), "");
    // Read now and copied into the callbacks, so it matches the model as it is exported.
    const std::string surfaces = RTCAdvanceComponent::ShaderInfo(*objectdata);
    auto failed = [callback](const Json& refusal) {
        ModelSaving::SayWhy(refusal);
        callback(Json(), "");
    };
    auto upload = [=](bool isWritten, const std::string& bytes) {
        if (!isWritten) {
            RTCTip::Show(1.5f, "保存失败");
            return failed({});
        }
        engine::WebForm form;
        form.Add("token", MainAccountData::Instance()->token)
            .AddFile("obj", bytes, "test.obj")
            .AddFile("icon", imagebytes, "text.png", "image/jpg");
        auto done = [=](const Json& reply) { callback(reply, surfaces); };
        WebManager::GetInstance()->HttpPostRequest_SendByte(PROTOCOLS::uploadElement, form, done,
                                                            failed);
    };
    // Stands before the export, and moves the model back when this method returns; the export has
    // to have read the model's place by then.
    OnOrigin there(objectdata);
    FbxExportGameModel::ExportObj(objectdata, engine::Files::DataFolder() + "/textExprot.obj", true,
                                  true, Callback<bool, std::string>(upload));
}
