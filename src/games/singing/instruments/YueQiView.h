// YueQiView: the panel of an instrument: the keys of a piano, or a button for each sound.
#pragma once

struct CFG_Vantor_YueQiAddressData;

class YueQiView final : public Behaviour {
    DESCRIBED(YueQiView)

    void SetData(const std::string& id);                       // of vantor_yueqi_button
    void SetAct(const Callback<>& closed) { endAct = closed; } // however that happens
    void CloseView();

protected:
    void Destroyed() override;

private:
    void AddButtons(int columns);
    void AddKeys();
    Ref<Node> AddKey(const Ref<Node>& sample, std::size_t sound);

    List<Shared<CFG_Vantor_YueQiAddressData>> sounds_;
    Callback<> endAct;

    // From the template.
    Ref<Node> obj_item, tran_par, m_gangqing_parent, m_itemgangqin_1, m_itemgangqin_2;
};
