// DANMatchForm: the page on which people wait for a match: who is there, and how many are still missing.
#pragma once

#include "core/module/MoxForm.h"

class Ai;
namespace engine {
class Label;
}

class DANMatchForm final : public MoxForm {
    DESCRIBED(DANMatchForm)

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void OnClickBack(); // out of the match

protected:
    void Listen(bool on) override;

private:
    void OnPlayerReady(bool, const std::string&) { Refresh(); }
    void OnAvatar(const Ref<Ai>&) { Refresh(); } // now their picture is known
    void Refresh();

    Ref<Node> Waiting, Places, Place; // from the template
    Ref<engine::Label> Title;
};
