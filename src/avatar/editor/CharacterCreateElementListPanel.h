// CharacterCreateElementListPanel: the user's own suits. The first cell makes one of what the editor's avatar
// wears.
#pragma once

#include "avatar/editor/CharacterElementListPanel.h"

class CharacterCreateElementListPanel final : public CharacterElementListPanel {
    DESCRIBED(CharacterCreateElementListPanel)

protected:
    void BeforeRenderList() override;
    void RenderList(const Ref<Node>& item, const Any& data) override;

private:
    void CreateDingzhi();

    Ref<Node> AddBtn;
};
