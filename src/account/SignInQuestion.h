// SignInQuestion: the dialog of SignInWatch.
#pragma once

namespace engine {
class Label;
}

// SignInWatch keeps one at a time, calls Show again for new texts, and destroys it in End.
class SignInQuestion final : public Behaviour {
    DESCRIBED(SignInQuestion)

    void Show(const std::string& title, const std::string& more); // translated

    void OnAgain();
    void OnBack();

private:
    Ref<engine::Label> Title, More, Back;
};
