// CharacterElementItem: a cell of CharacterElementList: putting it on shows what it costs.
#pragma once

class CharacterElementList;
class ElementListData;

class CharacterElementItem final : public Behaviour {
    DESCRIBED(CharacterElementItem)

    void InitData(const Shared<ElementListData>& data);
    void SetActive(bool show) { ThisNode().SetActive(show); }

private:
    void OnToggle(bool isOn);

    Shared<ElementListData> m_ElementData;
};

// CharacterElementItemss: a row of them.
class CharacterElementItemss final : public Behaviour {
    DESCRIBED(CharacterElementItemss)

    void SetActive(int column, bool show) { items.at(column)->SetActive(show); }
    void InitData(int column, const Shared<ElementListData>& data);

protected:
    void Created() override;

private:
    std::vector<Ref<CharacterElementItem>> items;
};
