// ModelUpdateScrollView: a row of kinds or styles under which a model is published, one of which is chosen.
#pragma once

namespace engine {
class Label;
class Toggle;
} // namespace engine

struct ModelScrollData {
    enum Kind { Type = 1, Style, Third };
    std::string type_id, type_name;
    Kind type = Type;
};

class ModelUpdateItem final : public Behaviour {
    DESCRIBED(ModelUpdateItem)
    using Chosen = Callback<bool, ModelScrollData, int>; // on or off, what it is, and its place

    void SetData(const ModelScrollData& item, const Chosen& itemCallback, int index);
    void ResetData() { callback = {}; }

protected:
    void Created() override;

private:
    ModelScrollData data;
    Chosen callback;
    int m_index = 0;
    Ref<engine::Toggle> m_toggle;
    Ref<engine::Label> Label;
};

class ModelUpdateScrollView final : public Behaviour {
    DESCRIBED(ModelUpdateScrollView)

    // Each looks like `item`.
    void InitItems(const Ref<Node>& item, const std::vector<ModelScrollData>& lists,
                   const ModelUpdateItem::Chosen& callback);
    void ClickFirst(int index); // nothing beyond the list

private:
    Ref<Node> Content;
    std::vector<ModelScrollData> m_datas;
};
