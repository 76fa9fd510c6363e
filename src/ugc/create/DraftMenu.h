// DraftMenu: the sheet with what one can do with one of one's own scenes: another name, who may see it, away with it.
#pragma once

class SceneListData;
namespace engine {
class Icon;
class InputField;
class Label;
} // namespace engine

class DraftMenu final : public Behaviour {
    DESCRIBED(DraftMenu)

    void Show(const Shared<SceneListData>& scene);
    void ShowStatus(); // also when that has changed while the menu is open
    void Close();

    void EditorName();
    void EditorSceneName(); // sends what was typed
    void EditorPublic();    // or private
    void OpenDelete();

private:
    Ref<engine::Label> SceneName, PublicText;
    Ref<engine::Icon> PublicIcon;
    Ref<engine::InputField> nameinput;
    Ref<Node> Menu, Naming, Public, Delete;
    Shared<SceneListData> data;
};
