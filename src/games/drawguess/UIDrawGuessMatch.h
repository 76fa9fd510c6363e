// UIDrawGuessMatch: what the page of a draw-and-guess match shows. The match isn't there yet; scripts may call these.
// Not in use yet: SetView.
#pragma once

class DrawGuessMatchView;

class UIDrawGuessMatch final : public Behaviour {
    DESCRIBED(UIDrawGuessMatch)

    void OnShow(const Ref<DrawGuessMatchView>& view) { mView = view; }
    void SetView() {}
    void OnHide() {}
    void CloseBtnFun() {}
    void Btn_ZhiDingFun() {} // keep it on top

private:
    Ref<DrawGuessMatchView> mView;
};
