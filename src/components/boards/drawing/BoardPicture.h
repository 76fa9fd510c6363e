// BoardPicture: shows a picture of the album on the surface "pm" of a placed thing.
//
//   element->ThisNode().GetOrAdd<BoardPicture>()->Show(path, {this, &Board::OnShown});
#pragma once

namespace engine {
class Texture;
}

class BoardPicture final : public Behaviour {
    DESCRIBED(BoardPicture)

    enum Kind { Drawing, Coloured }; // as the room is told of it

    // `shown` is called when it is there; nobody when it can't be had or another one was asked for since.
    void Show(const std::string& path, const Callback<>& shown = {});
    void SetMeshTexture(const Ref<engine::Texture>& texture);

private:
    std::string asked_;
};
