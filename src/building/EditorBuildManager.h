// EditorBuildManager: holds the one object that is open for editing. Who points at another opens that; who points at
// it again, or at nothing that may be edited, closes it.
// Not in use yet: OnChangeBuildObject.
#pragma once

#include "core/module/ManagerBase.h"

class BuildObject;
class HGObject;
namespace engine {
class Material;
}

class EditorBuildManager final : public ManagerBase {
    DESCRIBED(EditorBuildManager)

    const Ref<BuildObject>& getcurbuild() const { return curbuild; }
    void SetGizm(const Ref<BuildObject>& build);
    void ClearGizm();
    void OnChangeBuildObject(); // its node has another kind of behaviour now
    static Ref<engine::Material> GetBuildMaterial();
    static Ref<Node> MakeBox(const std::string& name, const Ref<Node>& parent); // of that

    bool openeditor = false; // something was opened since its owner last cleared this
    bool ugceditor = false;  // of scenes, else of the home
    bool isClosed = false;   // nothing can be chosen

protected:
    void OnInit() override;
    void Listen(bool on) override;
    void OnClear() override;

private:
    void OnRayClickDownHGObject(const Ref<HGObject>& object);
    void OnBuildToBottom(const Ref<BuildObject>& build);

    Ref<BuildObject> curbuild;
    Ref<Node> curgobj;
};
