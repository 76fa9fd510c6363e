// ModelScrollView: the ready-made models. A tap puts a copy of one into the builder; the last one stays marked.
#pragma once

class BaseModelMessage;
namespace engine {
class Label;
class Picture;
} // namespace engine

class ModelItem final : public Behaviour {
    DESCRIBED(ModelItem)

    void SetItemData(const Shared<BaseModelMessage>& itemData);

private:
    void OnTap();

    static inline PerWorld<Ref<ModelItem>> m_itemButton; // the one that is marked

    Shared<BaseModelMessage> data;
    Ref<engine::Picture> rawIcon;
    Ref<engine::Label> m_text;
    Ref<Node> Chosen; // the mark
};

class ModelScrollView final : public Behaviour {
    DESCRIBED(ModelScrollView)

    void OnClick(const List<Shared<BaseModelMessage>>& list); // shows them

private:
    Ref<Node> m_perfabs; // what a model looks like; stands in the list, switched off
    List<Shared<BaseModelMessage>> CommonList;
};
