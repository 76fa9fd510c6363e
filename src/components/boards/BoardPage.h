// BoardPage: the base of the pages on which somebody writes or draws for a board, over the room. Whoever closes one, or is
// taken elsewhere, is asked whether their work may go.
#pragma once

#include "room/Whereabouts.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/HiddenPages.h"

class BoardPage : public Behaviour, public Whereabouts {
public:
    static Ref<Whereabouts> Touched(); // the open one, if something would be lost

    // Pages are made for 2400x1080, and scaled as a whole on screens of another shape. Upright ones have room for those
    // whose `bg` is upright there.
    void Fit(float scale); // of the screen's height

    void Ask(const Callback<>& agreed) override; // a team may take along somebody who is drawing
    void Leave(const Callback<>& left) override;
    bool IsPlace() const override { return false; }

protected:
    // `close` closes it; `mayGo` is asked before.
    BoardPage(GameCustomEvent close, const char* mayGo) : close_(close), mayGo_(mayGo) {}

    virtual bool IsTouched() const = 0; // there is something that the board doesn't have
    void Open() { isOpen_ = true; }
    bool IsOpen() const { return isOpen_; } // several fingers may tap in one frame
    void Cancel();
    void Close();
    void ForgetQuestion();
    void Enabled() override;
    void Disabled() override;

private:
    void OnAnswer(bool isSure);

    GameCustomEvent close_;
    const char* mayGo_;
    HiddenPages room_; // it shows behind the page, without its buttons
    bool isOpen_ = false;
};
