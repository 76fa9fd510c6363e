// CharacterCreateElementListPanel: the user's own suits. The first cell makes one of what the editor's avatar
// wears.
#pragma once

#include "avatar/editor/CharacterElementListPanel.h"

class CharacterCreateElementListPanel final : public CharacterElementListPanel {
    DESCRIBED(CharacterCreateElementListPanel)

    void ShowSuits(); // as the server has them now

protected:
    void BeforeRenderList() override;

private:
    void CreateDingzhi();
    void OnSuits();

    Ref<Node> AddBtn;
};
