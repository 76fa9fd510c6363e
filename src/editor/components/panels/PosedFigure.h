// PosedFigure: a figure that shows a pose at a thing while a panel is open.
#pragma once

class PosedFigure final : public Behaviour {
    DESCRIBED(PosedFigure)

    // One of those that everybody can do, or a clip of the server. "": it stands.
    void PlayClip(const std::string& clip);

private:
    std::string wanted_;
};
