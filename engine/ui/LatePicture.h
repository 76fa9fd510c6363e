// LatePicture: a large picture that a page can do without. It is unpacked beside the running frames, so the page opens at
// once and gets it a moment later. In templates: `late-picture: boxes/confetti`.
#pragma once

#include "engine/ui/Picture.h"

namespace engine {

class LatePicture final : public Picture {
    DESCRIBED(LatePicture)

protected:
    void Created() override;

private:
    std::string name_;
};

} // namespace engine
