// HomeSceneObjListView: the catalogue in the editor of the home. Tasks count what is placed there, and the guide to
// furnishing follows along.
// Not in use yet: Guild.
#pragma once

#include "editor/catalogue/ObjListView.h"

class ElementData;

class HomeSceneObjListView final : public ObjListView {
    DESCRIBED(HomeSceneObjListView)

    void Guild();                                                 // chooses for the user, who can't
    static void TellPlaced(const ElementData& thing, bool isSky); // to the tasks

protected:
    std::optional<int> FirstKind() const override { return 0; }
    std::optional<int> FirstPart() const override {
        return guidekey.empty() ? std::nullopt : std::optional(0);
    }
    void OnKinds() override;
    void OnThings() override;
    void OnPlaced(const Shared<ItemData>& thing, const Ref<BuildObject>& build) override;

private:
    Routine TellShown();
};
