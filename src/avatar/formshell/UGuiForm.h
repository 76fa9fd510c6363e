// UGuiForm: the base of forms, on the top node of their templates. They fade in and out, and end when the user is taken
// into a room.
#pragma once

namespace VantaClient {

class UGuiForm : public Behaviour {
    DESCRIBED(UGuiForm)

    static constexpr float FadeTime = 0.3f;

    virtual void OnOpen(const Any& userData);
    void Close();
    void CloseNow();
    bool IsClosing() const { return isClosing_; }

protected:
    void Created() override;

private:
    bool isClosing_ = false;
};

} // namespace VantaClient
