// DANOverForm: how everybody did in a whole match, beside the podium. From here one goes home, or plays again.
#pragma once

#include "core/module/MoxForm.h"

namespace engine {
class Label;
}

class DANOverForm final : public MoxForm {
    DESCRIBED(DANOverForm)

    void ShowForm(const Any& args = {}) override;
    void OnGameQuit();
    void OnGameAgain();

private:
    Ref<Node> List, Row; // from the template
    Ref<engine::Label> Title;
};
