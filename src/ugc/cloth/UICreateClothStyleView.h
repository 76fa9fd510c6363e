// UICreateClothStyleView: the style of a garment that is for sale, and up to three tags by which people find it.
#pragma once

#include "ui/mvc/BaseView.h"

class ElementStyleType;
class ElementTagType;
namespace engine {
class Button;
}

class UICreateClothStyleView final : public brask::uikit::BaseView {
    DESCRIBED(UICreateClothStyleView)
    UICreateClothStyleView() : BaseView({.mPrefabPath = "Create/UGCClothStyleView"}) {}

    void OnCreate() override;
    void OnActive() override;
    void OnUncovered() override {}

    void RenderStyleList(const List<Shared<ElementStyleType>>& styleData);
    void RenderTagList(const List<Shared<ElementTagType>>& tagData);

private:
    void Use();
    void Leave();
    Ref<Node> AddCell(const Ref<Node>& list, const std::string& name);

    Ref<engine::Button> mUseBtn;
    Ref<Node> mStyleList, mHotElementList, mGrid;
    Shared<ElementStyleType> selectStyle;
    std::vector<std::string> selectTags; // their ids
    bool isLeaving_ = false;
};
