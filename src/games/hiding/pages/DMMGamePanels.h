// The panels of DMMGameForm.
#pragma once

#include "core/module/MoxForm.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace DMMGame {

class IdentityData;

// DMMIdentityCard: says what somebody is this time. To close it is to have read it. A seeker's lies before the others
// until they have hidden.
class DMMIdentityCard final : public MoxForm {
    DESCRIBED(DMMIdentityCard)

    void ShowInfor(const Shared<IdentityData>& card);
    void ShowLeft(int seconds); // to hide
    void HideForm() override;
    void Leave();                                // the game: the card covers the room's own button
    void Forget() { curidentitydata = nullptr; } // the game is over: it says nothing any more

private:
    // From the template.
    Ref<engine::Label> identitytext, identitydesc, Left;
    Ref<Node> Ok, Out;
    List<Ref<Node>> sprites; // of who hides, and who seeks
    Shared<IdentityData> curidentitydata;
};

// DMMRadioPan: short words that rise and are gone, by "AddDMMRadio".
class DMMRadioPan final : public MoxForm {
    DESCRIBED(DMMRadioPan)

    void HideForm() override;

protected:
    void Listen(bool on) override;

private:
    void AddBar(const std::string& message, const float& seconds);
    void ClearBars();

    Ref<Node> radiobar; // from the template
    List<Ref<Node>> m_bars;
};

// DMMSettlement: who was what, and who was found.
class DMMSettlement final : public MoxForm {
    DESCRIBED(DMMSettlement)

    void OpenForm() override;
    void OnClickClose();     // home
    void OnClickPlayAgain(); // with the others who want to

private:
    Ref<Node> Players, Row; // from the template
    Ref<engine::Label> Title;
};

} // namespace DMMGame
