// UgcClothingView: the create hub's tab with clothes to paint; UgcCollectionView shows them with their prices.
#pragma once

#include "ugc/create/UgcTabPage.h"

class ElementData;
class UgcGrid;
struct UgcWork;

class UgcClothingView : public UgcTabPage {
public:
    DESCRIBED(UgcClothingView)

    void OpenForm() override;
    void OnClickCreate() { Create(); }

    static void Create();                                 // the user chooses what to paint
    static void Choose(const Shared<ElementData>& cloth); // paints this one

protected:
    void Load() override;
    virtual std::vector<UgcWork> Works(const List<Shared<ElementData>>& clothes) const;

private:
    void ShowList(const List<Shared<ElementData>>& clothes);
    void ShowLeftover(const int& pieces);

    Ref<UgcGrid> mUGCList;
};

class UgcCollectionView final : public UgcClothingView {
    DESCRIBED(UgcCollectionView)

protected:
    std::vector<UgcWork> Works(const List<Shared<ElementData>>& clothes) const override;
};
