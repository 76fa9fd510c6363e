// textureview: other surfaces for a placed thing, part by part.
#pragma once

#include "editor/textures/TextureForm.h"

class componentitem;
namespace engine {
class InputField;
}

class textureview final : public TextureForm {
    DESCRIBED(textureview)

    void ShowElementBuild(const Ref<BuildObject>& build);
    void ShowElementBuild(const Ref<BuildObject>& build, int part) { ShowTabs(build, part, 1); }
    void ShowElementBuild(const Ref<BuildTextureBar>& bar); // only the part that it is for

protected:
    void OnAwake() override;

private:
    void ShowTabs(const Ref<BuildObject>& build, int first, int count);
    void ShowTextureEditor(int part);
    void OnSearch(const std::string& text);
    void AskFor(const std::string& text);

    Ref<Node> componentrect; // the tabs, from the template
    Ref<componentitem> tab;
    Ref<engine::InputField> search;
    std::vector<Ref<componentitem>> showcomponents;
    std::string searched_;
};
