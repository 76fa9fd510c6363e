// DECMaterialBinderUI: what a thing wears: a material that was made for it, or a photo, and a tint.
#pragma once

#include "components/lighting/MaterialBinderComponent.h"
#include "editor/components/FlodUiBase.h"
#include "proto/records/PersonList.h"

namespace engine {
class Button;
class Picture;
} // namespace engine

class DECMaterialBinderUI final : public FlodUiBase<ObjComponentConfig::MaterialBinderSaveData> {
    DESCRIBED(DECMaterialBinderUI)
    using Material = Shared<AnimatorEditor::PersonList>;

    void DataSet() override;
    void Exit() override;

protected:
    void Created() override;

private:
    // What there is for this thing; each kind of thing is asked for once.
    void HttpWeb(const Callback<List<Material>>& callback);
    void Choose(const List<Material>& materials);
    void Wear(const Material& material);
    // For the thing that is chosen now. Another one may be by the time the photo is there, or none.
    Callback<std::string> WearPhoto();
    void OnColour(Colour colour);
    void ShowState();

    Map<std::string, List<Material>> vdic; // by the ids of things
    Ref<MaterialBinderComponent> worn_;

    // From the template.
    Ref<engine::Picture> m_mainTexture_Texture, m_color;
    Ref<engine::Button> openTextureList, m_color_button;
};
