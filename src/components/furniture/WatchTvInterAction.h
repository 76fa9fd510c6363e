// WatchTvInterAction: a seat before a television. Whoever sits down there changes the channel, once the clip says so.
#pragma once

#include "components/furniture/CommonInter.h"

namespace engine {
class Renderer;
}

class WatchTvInterAction final : public CommonInter {
    DESCRIBED(WatchTvInterAction)

protected:
    void OnBegin(PlayerSet& avatar) override;

private:
    void ShowNext();

    Ref<engine::Renderer> TVMeshrender;
    int Curretid = 0;
};
