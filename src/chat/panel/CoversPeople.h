// CoversPeople: while its node shows, the list of who is in the room doesn't, which would look out above it.
//
//   /Down: {at: bottom, size: [fill, fit], CoversPeople: }
#pragma once

class CoversPeople final : public Behaviour {
    DESCRIBED(CoversPeople)

protected:
    void Enabled() override;
    void Disabled() override;
};
