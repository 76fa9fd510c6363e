// DialogsPage: gives life to the test page that opens every dialog, toast and sign of waiting.
#pragma once

class DialogsPage final : public Behaviour {
    DESCRIBED(DialogsPage)

    void Created() override;
    void Destroyed() override;

    void ShowChinese(bool on);
    void ShowToast();
    void ShowPrompt();
    void ShowTip();
    void Ask();
    void ShowNotice();
    void Wait();
    void Connect();

    int yes = 0, no = 0; // answers to the question

private:
    Routine IEWait();
};
