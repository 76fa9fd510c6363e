// TextureForm: the base of the panels with other surfaces for a placed thing, which the server knows, in groups.
#pragma once

#include "core/module/MoxForm.h"
#include "core/util/Latest.h"

class BuildObject;
class BuildTextureBar;
class texturedata;
class texturepanitem;
namespace engine {
class Button;
}

class TextureForm : public MoxForm {
    DESCRIBED(TextureForm)

    virtual void ShowSpecialElement(const Ref<BuildTextureBar>& bar); // for a wall or a floor
    void CloseForm() override { HideForm(); }

    Listeners<> closed; // by the user

protected:
    void OnAwake() override;
    void Ask(const std::string& path, const Map<std::string, std::string>& about);

    Ref<BuildObject> curbuild;
    int curindex = 0;         // of the part that is covered
    bool canTakeOff_ = false; // the first one is none

private:
    void OnClickClose();
    void OnGetRefreshData(const Json& reply);
    void AddGroup(const std::string& name, List<Shared<texturedata>> surfaces);
    void ClearView();
    void AskAgain();

    Ref<Node> texturenode, nothing; // from the template
    Ref<texturepanitem> mitem;
    std::vector<Ref<texturepanitem>> mitems;
    Ref<engine::Button> failed; // asks once more
    std::string path_;          // what was asked last
    Map<std::string, std::string> about_;
    Latest asked_{this};
};
