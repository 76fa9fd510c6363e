// UgcHotView: the first tab of the create hub: a few scenes, clothes and models to begin with, and the way to all of them.
#pragma once

#include "ugc/create/UgcTabPage.h"

class ElementData;
class UgcCell;
struct UgcWork;

class UgcHotView final : public UgcTabPage {
    DESCRIBED(UgcHotView)

    void MoreScenes();
    void MoreClothes();
    void MoreModels();

protected:
    void Load() override;
    void Listen(bool on) override;

private:
    void OnLiked(const std::string& scene, const int& state);
    void ShowSceneList(const Json& reply);
    void ShowClothList(const List<Shared<ElementData>>& clothes);
    void ShowPropList(const Json& reply);
    static void Clear(const Ref<Node>& row);
    static void Add(const Ref<UgcCell>& cell, const Ref<Node>& row, const UgcWork& work);

    Ref<Node> row0, row1, row2, row3;             // two of scenes, one of clothes, one of models
    Ref<UgcCell> sceneCell, clothCell, modelCell; // to copy
};
