// UIChangeName: the field for a new nickname, with a dice for those who can't think of one.
#pragma once

namespace engine {
class InputField;
}

class UIChangeName final : public Behaviour {
    DESCRIBED(UIChangeName)

    void OnShow(); // shows the user's name, or the one that was refused last

    void Sure();
    void Cancel();
    void Random();

    // Chinese characters, Latin letters and digits, up to the width of six Chinese characters.
    static std::string Filter(const std::string& name);

protected:
    void Created() override;

private:
    void OnInput(const std::string& text);
    void Close(bool isConfirmed);

    Ref<engine::InputField> minputField;
    std::string changeName; // what the filter has let through
};
