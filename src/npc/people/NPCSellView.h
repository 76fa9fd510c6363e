// NPCSellView: what the user has to spend, while somebody offers them something. It goes with the talk.
#pragma once

namespace engine {
class Label;
}

class NPCSellView final : public Behaviour {
    DESCRIBED(NPCSellView)

    static void Show(const Ref<Node>& talk);

protected:
    void Created() override;

private:
    void RefreshMoney(const Any&);

    Ref<engine::Label> txt_jb, txt_zs;
};
