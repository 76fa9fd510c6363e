// preshowrelease: the panel that makes one of the user's own scenes public, under a name and among scenes of its kind, or
// private again.
#pragma once

#include "core/module/MoxForm.h"
#include "proto/records/SceneListData.h"

namespace engine {
class DropDown;
class InputField;
} // namespace engine

class preshowrelease final : public MoxForm {
    DESCRIBED(preshowrelease)
    using Types = List<Shared<SceneTypesData>>;
    using Styles = List<Shared<SceneStypleIDData>>;

    void ShowForm(const Any& args = {}) override; // the scene
    void SetPub(bool pub);                        // which of the two it asks
    void SetTypeStyle(const Types& types, const Styles& styles);

    void PubingScene();
    void PringScene();
    void CloseForm() override { HideForm(); }

private:
    Callback<bool> WhenDone();

    Shared<SceneListData> builddata;
    Types types_;
    Styles styles_;
    // From the template.
    Ref<Node> pubview, priview;
    Ref<engine::DropDown> dropdown, styledropdown;
    Ref<engine::InputField> nameinput, descinput;
};
