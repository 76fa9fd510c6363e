// TopFunctionListPanel: the avatar editor's pages as a row of tabs.
#pragma once

#include "avatar/editor/CharacterTopFunctionDefine.h"
#include "ui/older/BaseListPanel.h"

namespace engine {
class ToggleGroup;
}

class TopFunctionListPanel final : public BaseListPanel {
    DESCRIBED(TopFunctionListPanel)

    void Init(const AnyList& entries) override; // none is chosen yet
    void SwitchTopFunctionToggle(ECharacterTopFuntionType type, bool isOn);

protected:
    void RenderList(const Ref<Node>& item, const Any& data) override;

private:
    Ref<engine::ToggleGroup> ToggleGroup;
};
